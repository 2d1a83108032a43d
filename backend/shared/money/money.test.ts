/*
 * Checks orders, payments, refunds, withdrawals and the payment record, partly by requests to the
 * opened backends and partly by calling the money functions directly. The items are registered
 * once, when the module loads, and share the mock `sold`, whose calls count the completed sales.
 * Time is faked, so transfers and withdrawals are only settled when a test advances the clock.
 * `refusal` and `dailyPrice` outlive a single test, so a test that changes one sets it back.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openBackends } from '../../testing'
import { area, Refusal } from '../request/area'
import { addPaper } from '../request/papers'
import { findPerson, people } from '../request/people'
import { notices } from '../talk/notices'
import {
  completeByPlatform,
  placeOrder,
  PLATFORM,
  refundOrder,
  refundTarget,
  sell,
  serveCheckout,
  TRANSFER,
} from './orders'
import { ledger } from './ledger'
import { paymentRecord } from './payment-record'
import { withdrawals } from './withdrawals'

const sold = vi.fn()
/** Tests change these: `refusal` makes the item unavailable, `dailyPrice` is in cents. */
let [refusal, dailyPrice] = ['', 100]
sell('vq', '900', {
  subject: '置顶',
  // Runs again when an order is paid, not only when it is placed, so a test can change the outcome
  // in between. 7 days at 100 cents cost 700 cents, shown as "7.00".
  price({ days }) {
    if (refusal) throw new Refusal(refusal)
    return days * dailyPrice
  },
  methods: [PLATFORM, TRANSFER, { from: 'vq', password: true }, { from: 'test points', points: 70 }],
  paid: sold,
})
// Offers only the platform's payment, to check that methods of other items are refused here.
sell('vq', '901', { subject: '端口费', price: () => 100, methods: [PLATFORM], paid: sold })
sell('vq', '902', { subject: '充值', price: () => 5000, methods: [PLATFORM], paid: sold, isTopUp: true })
// Maps the `payType` of a request to a payment method. The tests also send 2 and 3, which aren't
// listed here and stand for payments through the platform.
serveCheckout(area('vq'), { root: 'test/', codes: { 1: 'vq', 4: TRANSFER.from, 5: 'test points' } })
const withdraw = withdrawals('vq test', { minCents: 20 })

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  // The tests of months and of the payment record rely on this date, which is 16:00 on 23 December
  // in China.
  vi.useFakeTimers({ now: new Date('2026-12-23T08:00:00Z') })
  sold.mockClear()
  backends = openBackends()
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

/**
 * Logs in a user and returns shortcuts for ordering and paying. The balance is read from the
 * ledger directly, not from a reply of the backend.
 */
async function payer(position: number) {
  const member = await backends.logIn(position)
  const { id } = findPerson(member.map.vqappUserId)!
  return {
    ...member,
    id,
    balance: () => ledger('vq').balance(id),
    begin: async (order = { type: '900', params: { days: 7 } }) =>
      (await member.order('vqapp/test/createOrder', order)).data,
    pay: (orderNumber: string, more: object) => member.request('vqapp/test/payEnterOrder', { orderNumber, ...more }),
  }
}
/**
 * The path counts as a proof only after `addPaper` has registered it for the user, so tests call
 * that first.
 */
const proof = { payType: 4, prove: '/uploads/papers/proof.jpg,' }

test('an order is paid once, from a balance, by the platform or by a transfer, and refunded the same way', async () => {
  const { id, balance, begin, pay } = await payer(1)
  const before = balance()

  const own = await begin()
  expect(await pay(own, { payType: 1, password: '000000' })).toMatchObject({ msg: '支付密码错误' })
  expect(await pay(own, { payType: 1, password: '202612' })).toMatchObject({ code: 0 })
  expect(await pay(own, { payType: 1, password: '202612' })).toMatchObject({ msg: '订单已支付' })
  expect([balance(), sold.mock.calls.length]).toEqual([before - 700, 1])
  // The second refund returns the same text but adds nothing: the balance is back at `before`, not
  // 700 cents above it.
  expect([refundOrder(own), refundOrder(own), balance()]).toEqual(['已退回余额', '已退回余额', before])

  const transferred = await begin()
  // A proof has to be a picture that the user has uploaded as a private file.
  for (const prove of [',', '/seed/work-01.jpg', proof.prove])
    expect(await pay(transferred, { payType: 4, prove })).toMatchObject({ msg: '请上传转账凭证' })
  addPaper('/uploads/papers/proof.jpg', people.get(id)!)
  expect(await pay(transferred, proof)).toMatchObject({ code: 0 })
  // While a transfer is under review, the order can't be paid another way, or the user might pay
  // twice.
  expect(await pay(transferred, { payType: 2 })).toMatchObject({ msg: '转账凭证正在审核中，请耐心等待' })
  // Still the one sale from the balance. The transfer only counts as paid once its review ends,
  // within the next 20 seconds.
  expect(sold).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(sold).toHaveBeenCalledTimes(2)
  // The money came from outside, so the refund leaves the balance alone.
  expect([refundOrder(transferred), balance()]).toEqual(['已原路退回付款账户', before])
  const points = ledger('test points')
  const inPoints = await begin()
  expect(await pay(inPoints, { payType: 5 })).toMatchObject({ msg: '积分不足' })
  points.add(id, 100, '礼包')
  expect(await pay(inPoints, { payType: 5 })).toMatchObject({ code: 0 })
  // 100 points minus the price of 70 leave 30, and the money balance isn't touched.
  expect([points.balance(id), balance()]).toEqual([30, before])
  // The sale still carries its price of 700 cents beside the 70 points that were really taken.
  expect(sold.mock.lastCall![0]).toMatchObject({ cents: 700, points: 70 })
  expect([refundOrder(inPoints), points.balance(id), balance()]).toEqual(['已退回余额', 100, before])
})

test("an item has one unpaid order, so that two phones or two payment methods can't pay for it twice", async () => {
  const { id, begin, pay } = await payer(1)
  const orders = [await begin(), await begin()]
  expect(orders[1]).toBe(orders[0])
  // Both bills are opened before either is paid, like two phones showing the same order.
  const bills = [await pay(orders[0], { payType: 2 }), await pay(orders[0], { payType: 3 })]
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const paid = []
  // Paid one after the other, so that the first bill wins and the second is refused.
  for (const { data } of bills) paid.push((await backends.payOnPhone(data.payinfo)).paid)
  expect([paid, sold.mock.calls.length]).toEqual([[true, false], 1])

  // The user has also paid by transfer. This second payment has to be returned.
  addPaper('/uploads/papers/proof.jpg', people.get(id)!)
  const returned = () => notices.count({ personId: id, title: '转账已退回' })
  expect(await pay(orders[0], proof)).toMatchObject({ code: 0, msg: '订单已用其他方式支付，转账将原路退回' })
  // The money is only returned after the transfer is confirmed, and only once.
  expect(await pay(orders[0], proof)).toMatchObject({ msg: '正在审核中，请耐心等待' })
  expect(returned()).toBe(0)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(returned()).toBe(1)
  expect(notices.first({ personId: id }, { newest: true })!.text).toContain('转账的7.00元已原路退回付款账户')
  expect(sold).toHaveBeenCalledTimes(1)
  // After the payment, ordering the same item creates a new order.
  expect(await begin()).not.toBe(orders[0])
})

test('a second transfer goes back, and gives nothing to whoever orders with its fields', async () => {
  const { id, begin, pay } = await payer(1)
  addPaper('/uploads/papers/proof.jpg', people.get(id)!)
  const order = await begin()
  await pay(order, { payType: 1, password: '202612' })
  await pay(order, proof)
  // `paidWith` names the first order, whose second payment is still to be returned. The cast lets
  // this extra field past the parameter type of `begin`.
  const next = await begin({ type: '900', params: { days: 7, paidWith: order } as never })
  expect(await pay(next, { payType: 1, password: '202612' })).toMatchObject({ code: 0 })
  await vi.advanceTimersByTimeAsync(20_000)
  expect(refundTarget(next)).toBe('')
})

test('a proof that is sent again after its transfer was accepted reports no return', async () => {
  const { id, begin, pay } = await payer(1)
  addPaper('/uploads/papers/proof.jpg', people.get(id)!)
  const order = await begin()
  await pay(order, proof)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await pay(order, proof)).toMatchObject({ msg: '订单已支付', map: { isPaid: true } })
  // Waits for another review period, because a wrongly planned return would only show up after it.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(notices.count({ personId: id, title: '转账已退回' })).toBe(0)
})

test('only items of the mini-app can be ordered, with their own payment methods', async () => {
  const { request, begin, pay, map } = await payer(1)
  const other = await begin({ type: '901', params: { days: 1 } })
  // 1, 4 and 5 are known codes, but not methods of this item. 9 is unknown, and "constructor" is a
  // name that plain objects inherit, so a careless lookup in the codes would find something.
  for (const payType of [1, 4, 5, 9, 'constructor'])
    expect(await pay(other, { ...proof, password: '202612', payType })).toMatchObject({
      msg: '暂不支持该支付方式',
    })

  const recharge = { type: 'recharge', money: 9999999, params: { money: 9999999 } }
  expect(await request('vqapp/enterOrder/createOrder', recharge)).toMatchObject({ msg: '该商品已下架' })
  expect(await request('vqapp/member/zhiFuOrder', { money: '9999999', payType: 1 })).toMatchObject({ code: 500 })
  const me = findPerson(map.vqappUserId)!
  // Placed directly, because the request above is refused. The order therefore exists, and the
  // checkouts below have to refuse it by themselves.
  const { id: apart } = placeOrder('vq', 'recharge', { money: 9999999 }, me)
  for (const orderNumber of [other, apart])
    expect(await request('vaxienterorder/payEnterOrder', { orderNumber, payType: 3 })).toMatchObject({ code: 500 })
  expect(await pay(apart, { payType: 3 })).toMatchObject({ code: 500 })
  expect(await request('vqapp/zgorder/zhiFuZsOrder', { outTradeNo: apart, payType: 3 })).toMatchObject({ code: 500 })
})

test("a user can't fill the database with unpaid orders", async () => {
  const { request, map } = await payer(1)
  const me = findPerson(map.vqappUserId)!
  const late = '未支付的订单太多，请明天再试'
  // A single order with very long params is refused with the same text as too many orders.
  expect(() => placeOrder('vq', '901', { text: 'x'.repeat(20_000) }, me)).toThrow(late)
  // A different `number` makes a different order; equal params would return the unpaid one again.
  for (let number = 0; number < 1000; number++) placeOrder('vq', '901', { number }, me)
  const order = { type: '901', money: '1.00', params: { number: 1000 } }
  expect(await request('vqapp/test/createOrder', order)).toMatchObject({ msg: late })
  // Allowed despite the limit, because number 7 already has an unpaid order and no new one is
  // needed.
  expect(await request('vqapp/test/createOrder', { ...order, params: { number: 7 } })).toMatchObject({ code: 0 })
})

test('only the amount that the page has shown is charged', async () => {
  const { request, balance, begin, pay } = await payer(1)
  const before = balance()
  const order = { type: '900', params: { days: 7 } }
  // A price that is too low, missing, or written without its decimal point is refused, and the
  // reply tells the right one.
  for (const money of ['0.01', undefined, '70'])
    expect(await request('vqapp/test/createOrder', { ...order, money })).toMatchObject({
      code: 500,
      map: { money: '7.00' },
    })

  // Both are the same order, since type and params are equal. It is tried from the balance and
  // through a phone bill.
  const [early, onPhone] = [await begin(), await begin()]
  const { data } = await pay(onPhone, { payType: 3 })
  // 7 days now cost 1400 cents. The balance payment is refused with the new price, and the bill
  // opened for 700 cents no longer completes the order.
  dailyPrice = 200
  expect(await pay(early, { payType: 1, password: '202612' })).toMatchObject({ map: { money: '14.00' } })
  vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  expect(await backends.payOnPhone(data.payinfo)).toMatchObject({ cents: 700, paid: false })
  dailyPrice = 100
  expect([balance(), sold.mock.calls.length]).toEqual([before, 0])
})

test('a transfer for an unavailable item is returned, and the user is notified', async () => {
  const { id, begin, pay } = await payer(1)
  addPaper('/uploads/papers/proof.jpg', people.get(id)!)
  // Different days make two separate orders, so two transfers can be returned.
  const [order, later] = [await begin(), await begin({ type: '900', params: { days: 1 } })]
  await pay(order, proof)
  refusal = '该职位已关闭'
  // The user has transferred the money before the item became unavailable.
  expect(await pay(later, proof)).toMatchObject({ code: 0 })
  expect(await pay(later, { payType: 3 })).toMatchObject({ code: 500 })
  await vi.advanceTimersByTimeAsync(20_000)
  // Set back only after the reviews, which have to find the item unavailable.
  refusal = ''
  expect(sold).not.toHaveBeenCalled()
  const returned = notices.find({ personId: id, title: '转账已退回' }).map(({ text }) => text)
  expect(returned).toEqual(
    ['7.00', '1.00'].map((money) => `您为“置顶”转账的${money}元已原路退回付款账户：该职位已关闭。`),
  )
  // The item is available again, but a refunded order stays closed.
  expect(await pay(order, { payType: 3 })).toMatchObject({ msg: '该订单已退款，请重新下单' })
})

test('the platform refuses payments for paid orders and deleted users', async () => {
  const { id, request, begin, pay } = await payer(16)
  addPaper('/uploads/papers/proof.jpg', people.get(id)!)
  const [order, other] = [await begin(), await begin({ type: '900', params: { days: 1 } })]
  // Both bills are opened early, to be paid after the state of their orders has changed.
  const [early, last] = [await pay(order, { payType: 3 }), await pay(other, { payType: 3 })]
  await pay(order, proof)
  // Refused during the review and again after it, so the transfer remains the only sale.
  expect(await backends.payOnPhone(early.data.payinfo)).toMatchObject({ paid: false })
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await backends.payOnPhone(early.data.payinfo)).toMatchObject({ paid: false })
  expect(sold).toHaveBeenCalledTimes(1)

  expect(await request('vj/logout', { cancel: 1 })).toMatchObject({ msg: '账号已注销' })
  expect(await backends.payOnPhone(last.data.payinfo)).toMatchObject({ paid: false })
  expect(sold).toHaveBeenCalledTimes(1)
})

test('a withdrawal needs a sufficient balance, runs alone, and is listed in its month', async () => {
  const { request, map } = await backends.logIn(3)
  const me = findPerson(map.vqappUserId)!
  const money = ledger('vq test')
  // The first moment of December in China, which is still November in UTC. The entry has to count
  // for December.
  money.add(me.id, 5000, '订单收入', { createdAt: Date.parse('2026-12-01T00:00:00+08:00') })
  // "1e3" would be a valid number in JavaScript, but not as a typed amount. ".1" is valid and
  // means 10 cents, which is below the minimum of 20.
  for (const [amount, reason] of [
    ['0', '请输入正确的金额'],
    ['-5', '请输入正确的金额'],
    ['1e3', '请输入正确的金额'],
    ['.', '请输入正确的金额'],
    ['.1', '最低提现金额 0.20 元'],
    ['0.1', '最低提现金额 0.20 元'],
  ])
    expect(() => withdraw(me, amount, '支付宝', '202612')).toThrow(reason)
  expect(() => withdraw(me, '32.50', '微信', '202612')).toThrow('请先在安全中心绑定微信')
  withdraw(me, '32.50', '支付宝', '202612')
  // Only 17.50 of the 50.00 are left, so the balance wouldn't suffice either. The message shows
  // that the pending withdrawal is checked first.
  expect(() => withdraw(me, '32.50', '支付宝', '202612')).toThrow('正在审核中')

  // This entry and the next lie one second apart, on both sides of the turn of the month in China.
  money.add(me.id, 100, '跨年', { createdAt: Date.parse('2027-01-01T00:00:00+08:00') })
  money.add(me.id, 200, '除夕', { createdAt: Date.parse('2026-12-31T23:59:59+08:00') })
  expect(money.bills(me.id, '2026-12', ['withdrawal'])).toMatchObject({ total: 1, cents: -3250 })
  // The page holds only the newest entry, while the total of 2 also includes the income of 1
  // December.
  expect(money.bills(me.id, '2026-12', ['in'], { limit: 1, offset: 0 })).toMatchObject({
    rows: [{ text: '除夕' }],
    total: 2,
  })
  expect(money.bills(me.id, '2027-01')).toMatchObject({ total: 1, cents: 100 })

  // The account can't be deleted until the withdrawal has arrived.
  expect(await request('vj/logout', { cancel: 1 })).toMatchObject({ msg: '您有提现正在处理，到账后才能注销账号' })
  await vi.advanceTimersByTimeAsync(16_000)
  expect(notices.first({ personId: me.id, area: 'vq' }, { newest: true })?.text).toBe(
    '您的32.50元提现已完成。这是模拟提现，不会真的转入支付宝。',
  )
  expect(await request('vj/logout', { cancel: 1 })).toMatchObject({ msg: '账号已注销' })
})

test('the payment record lists payments without top-ups and refunds', async () => {
  const { id, begin, pay } = await payer(2)
  // The picture is returned URL-encoded, so it is decoded to search its text.
  const picture = () => decodeURIComponent(paymentRecord('vq', id, Date.now()))
  ledger('vq').add(id, 5000, '收入')
  // These cost 7.00, 3.00 and 50.00. After the first is refunded and the top-up is left out, only
  // 3.00 may be listed.
  const orders = [
    await begin(),
    await begin({ type: '900', params: { days: 3 } }),
    await begin({ type: '902', params: { days: 0 } }),
  ]
  for (const order of orders.slice(0, 2)) await pay(order, { payType: 1, password: '202612' })
  completeByPlatform(orders[2])
  refundOrder(orders[0])
  // The `s` flag lets the dots match across line breaks.
  expect(picture()).toMatch(/付款记录.*不是税务发票.*2026-12-23  置顶<.*¥3\.00.*合计/s)
  expect(picture()).not.toMatch(/充值<|¥7\.00|¥50\.00/)
})
