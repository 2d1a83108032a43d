/*
 * Runs the money flows of the `pmz` area through their routes: top-up, coin purchase, gift
 * exchange, withdrawal and Apple receipts. The backends are opened once, so the tests share their
 * data. Each test therefore logs in people of its own and compares amounts with a reading taken at
 * its start. The steps within a test build on one another and can't be reordered.
 */
import { expect, test } from 'vitest'
import { seededPerson } from '../seed/people'
import { openBackends } from '../testing'
import { demandOrders } from '../vq/demand/order'

const { logIn, payOnPhone, app } = openBackends()
const PAY_PASSWORD = '202612'
const [WECHAT, ALIPAY, CARD] = [1, 2, 3]

/**
 * Logs in the person at `position`. `call` returns the data of a successful answer and otherwise
 * its message, which is why refusals are matched as strings below. `callAny` gives the whole
 * answer and reaches paths outside 'pmz'.
 */
async function parent(position: number) {
  const { request: callAny, map } = await logIn(position)
  const call = async (path: string, data: object = {}) => {
    const { code, data: answer, message } = await callAny('pmz/' + path, data)
    return code === '200' ? answer : message
  }
  return {
    id: map.pmzUserId as string,
    call,
    callAny,
    user: () => call('user/getUser'),
    async pay(order: object) {
      const { orderStr } = await call('alipay/getModelOrderInfoSign', { ...order, paymentMode: ALIPAY })
      await payOnPhone(orderStr)
    },
  }
}
/**
 * Adding eight hours and then reading the UTC parts gives the month in UTC+8 in whatever time zone
 * the test runs. At 20:00 UTC on 31 January the month is already February.
 */
const now = new Date(Date.now() + 8 * 3600_000)
const month = { year: now.getUTCFullYear(), month: now.getUTCMonth() + 1, pageNo: 1, pageSize: 10 }

test('a payment tops up the wallet, which buys coins at the price of the pack', async () => {
  const me = await parent(12)
  const { balance, giftCoin } = await me.user()
  const { id: orderId } = await me.call('pmzUserOrder/save', { price: '12.00', type: ALIPAY, orderType: 4 })
  const topUp = { orderId, type: 4, money: '12.00' }
  expect(await me.call('pmzUserOrder/topUp', topUp)).toContain('确认中')
  // The wallet must not pay for its own top-up, even with the right password.
  expect(await me.call('pmzUserOrder/balancePay', { ...topUp, payPassword: PAY_PASSWORD })).not.toMatchObject({
    code: '200',
  })
  await me.pay(topUp)
  await me.call('pmzUserOrder/topUp', topUp)
  // The `topUp` call after the payment only confirms it. If it credited the order again, the
  // balance would rise by 24 instead of 12.
  expect(Number((await me.user()).balance)).toBe(Number(balance) + 12)

  const { id } = await me.call('pmzGiftOrder/saveDistributor', { price: '10', renqizhi: null, earnings: null })
  const pack = { orderId: id, type: 17, money: '10', coinNum: '100', payPassword: PAY_PASSWORD }
  // Each variant spoils one field of a purchase that succeeds unchanged a few lines later, so the
  // spoiled field must be the cause of the refusal.
  for (const wrong of [{ coinNum: '5000' }, { money: '1' }, { payPassword: '000000' }])
    expect(await me.call('pmzUserOrder/balancePay', { ...pack, ...wrong })).not.toMatchObject({ code: '200' })
  expect((await me.user()).giftCoin).toBe(giftCoin)
  expect(await me.call('pmzUserOrder/balancePay', pack)).toMatchObject({ code: '200' })
  expect((await me.user()).giftCoin).toBe(giftCoin + 100)
  const { list } = await me.call('pmzUserOrder/selectPage', month)
  // The newest entry comes first. The array pattern also fixes the length, so the refused attempts
  // must not appear as payments.
  expect(list).toMatchObject([
    { text: '100金币', price: '10.00', type: 3 },
    { text: '余额充值', price: '12.00', orderType: 4, type: ALIPAY },
  ])
})

test('a received gift can be exchanged once, and its value withdrawn with the password', async () => {
  const [me, stranger] = [await parent(1), await parent(2)]
  const { list } = await me.call('pmzVideoGift/selectPage', { userId: me.id, pageNo: 1, pageSize: 10 })
  // Picks a gift with a status of 0 or none, as only such a gift can still raise the earnings.
  const gift = list.find(({ status }: { status: number }) => !status)
  const earned = async () => Number((await me.call('pmzUserOrder/getUserInfo')).pmzVideoGiftEarnings)
  const before = await earned()
  expect(await stranger.call('pmzVideoGift/update', { id: gift.id, status: 1 })).toContain('不存在')
  await me.call('pmzVideoGift/update', { id: gift.id, status: 1 })
  // The repetition is deliberate: the earnings are read after both calls, so a second credit would
  // show.
  await me.call('pmzVideoGift/update', { id: gift.id, status: 1 })
  const after = before + Number(gift.earnings)
  expect(await earned()).toBeCloseTo(after)

  const cardNumber = '6222021234567890123'
  // The card has to be added before the withdrawals, since a form with an unknown card number is
  // refused below.
  await me.callAny('vj/userBankCard/add', {
    cardHolderName: '林知远',
    cardNumber,
    cardType: '工商银行',
    phone: '13800000001',
  })
  const form = {
    earningsType: 1,
    withdrawalMoney: '5',
    withdrawType: CARD,
    bankCard: cardNumber,
    payPassword: PAY_PASSWORD,
  }
  // A wrong password is answered with data that has its own code, while the faulty forms below
  // give a plain message.
  expect(await me.call('pmzBuyerWithdrawal/save', { ...form, payPassword: '111111' })).toMatchObject({ code: '91004' })
  for (const wrong of [{ withdrawalMoney: '0.5' }, { withdrawalMoney: '4999' }, { bankCard: '1' }, { earningsType: 7 }])
    expect(await me.call('pmzBuyerWithdrawal/save', { ...form, ...wrong })).toEqual(expect.any(String))
  expect(await earned()).toBeCloseTo(after)
  expect(await me.call('pmzBuyerWithdrawal/save', form)).toMatchObject({ withdrawalId: expect.any(String) })
  // The same form is refused while the first request waits, so the earnings drop by 5 and not by
  // 10.
  expect(await me.call('pmzBuyerWithdrawal/save', form)).toContain('审核')
  expect(await earned()).toBeCloseTo(after - 5)
  // Orders in progress are another reason to keep the account.
  for (const field of ['personId', 'providerPerson']) demandOrders.remove({ [field]: seededPerson(1).id })
  expect((await me.callAny('vj/logout', { cancel: 1 })).msg).toContain('提现正在处理')
  expect(await me.call('pmzBuyerWithdrawal/selectList', { withdrawType: CARD })).toMatchObject([
    { state: 0, bankCard: cardNumber, withdrawalMoney: '5.00', handleTime: null },
  ])
  // Withdrawals and exchanged gifts share this list, newest first. The withdrawal has no gift and
  // is recognised by `giftId` '0'.
  const bills = await me.call('pmzVideoGift/selectPageEarnings', month)
  expect(bills.list[0]).toMatchObject({ status: 3, giftId: '0', giftName: '提现', earnings: '5.00' })
  expect(bills.list[1]).toMatchObject({ status: 1, id: gift.id, createName: gift.createName })
  expect(await stranger.call('pmzBuyerWithdrawal/selectList', { withdrawType: CARD })).toEqual([])
  expect(await stranger.call('pmzBuyerWithdrawal/save', { ...form, withdrawType: WECHAT })).toContain('绑定')
})

test("Apple's receipt pays one order with its price", async () => {
  const me = await parent(11)
  const order = async (price: string) => (await me.call('pmzUserOrder/save', { price, type: 4, orderType: 4 })).id
  const [method, headers] = ['POST', { 'content-type': 'application/json' }]
  // Buys once and returns a function that presents this one receipt for an order of choice, so a
  // test can reuse it. Without `order`, `JSON.stringify` drops the field and the purchase isn't
  // tied to an order.
  async function buy(order?: string) {
    const body = JSON.stringify({ product: 'iosyue2', order })
    const bought = await app.fetch(new Request('http://app/phone/app-store', { method, headers, body }))
    const { transactionReceipt: payload, transactionIdentifier: transactionId } = await bought.json()
    return (orderId: string) => me.call('pmzUserOrder/applePay', { payload, transactionId, orderId })
  }
  const balance = async () => Number((await me.user()).balance)
  const before = await balance()
  const redeem = await buy()
  // The price differs, so the receipt is refused. It must not be used up by this, because it pays
  // the order of 10 next.
  expect(await redeem(await order('100'))).toBe('苹果支付凭证无效')
  const paid = await order('10')
  // Repeating the receipt for the same order succeeds again without a second credit, whereas
  // another order of the same price is refused.
  expect([await redeem(paid), await redeem(paid)]).toEqual([null, null])
  expect(await redeem(await order('10'))).toBe('苹果支付凭证无效')
  expect(await balance()).toBe(before + 10)

  // A receipt that was bought for one order can't pay another one.
  const own = await order('10')
  const redeemOwn = await buy(own)
  const { id: coinsAtThisPrice } = await me.call('pmzGiftOrder/saveDistributor', { price: '10' })
  // Both orders cost 10, so only the receipt's tie to `own` can explain the refusal. The failed
  // attempt must leave it usable.
  expect([await redeemOwn(coinsAtThisPrice), await redeemOwn(own)]).toEqual(['苹果支付凭证无效', null])
  expect(await balance()).toBe(before + 20)

  // The order was already paid from the wallet, so Apple's payment is added to the wallet.
  const { id: coins } = await me.call('pmzGiftOrder/saveDistributor', { price: '10' })
  const fromWallet = { orderId: coins, type: 17, money: '10', coinNum: '100', payPassword: '202612' }
  expect(await me.call('pmzUserOrder/balancePay', fromWallet)).toMatchObject({ code: '200' })
  const redeemLate = await buy()
  expect([await redeemLate(coins), await redeemLate(coins)]).toEqual([null, null])
  // The coins took 10 from the wallet and Apple's payment put 10 back, once despite two calls: 20
  // - 10 + 10 = 20.
  expect(await balance()).toBe(before + 20)
})
