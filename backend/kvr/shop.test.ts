/*
 * Tests purchases for a hall from the order to the offering or building, with vouchers and with
 * payments through the platform. Each test gets new backends, so balances and owned buildings
 * start from the same state. Refusals are tried before the successful purchase, and balances and
 * rites are compared afterwards to show that the refused attempts left nothing behind.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openBackends } from '../testing'
import { ritesOf } from './offerings'

type Caller = Awaited<ReturnType<ReturnType<typeof openBackends>['logIn']>>
let backends: ReturnType<typeof openBackends>
/**
 * Destructuring an empty array just declares the three callers. They are undefined until
 * beforeEach logs them in.
 */
let [lin, ye, stranger] = [] as Caller[]
let hall = ''
beforeEach(async () => {
  backends = openBackends()
  ;[lin, ye, stranger] = await Promise.all([1, 12, 16].map(backends.logIn))
  hall = (await lin.request('qpapi/JST/queryJiSiTangRecord', { userid: '', name: '', type: 0 })).data[0].ji_si_tang_id
})
afterEach(() => backends.app.close())

const balancesOf = async (caller: Caller) => (await caller.request('qpapi/tgy/tgyMoneySum')).data
const loadRites = () => ritesOf({ altarId: hall }).map(({ item }) => item)
const VOUCHER = { payType: '8', password: '202612' }
const ALIPAY = { payType: '2' }

test("offerings cost the backend's price, once, and need the user's own password", async () => {
  const before = loadRites()
  // The later properties win, so a test can replace the goods or leave out the password. The price
  // sent is always 0 and must have no effect.
  const buy = (things: string[], more: object, caller = lin) =>
    caller.request('qpapi/JST/addItemOrder', {
      jiSiTangId: hall,
      money: 0,
      goods: things.map((itemid) => ({ itemid, itemnum: 1 })),
      ...more,
    })
  expect(await buy(['apples'], { ...VOUCHER, password: '000000' })).toMatchObject({ msg: '支付密码错误' })
  expect(await buy(['apples'], { payType: '8' })).toMatchObject({ code: 400 })
  // "constructor" exists on every plain object, so a careless lookup by name would find something
  // for it. The same goes for the item id below.
  for (const payType of ['3', '5', 'constructor', undefined])
    expect(await buy(['apples'], { ...VOUCHER, payType })).toMatchObject({ msg: '暂不支持该支付方式' })
  expect(await buy(['apples'], ALIPAY, stranger)).toMatchObject({ msg: '只有成员和他们的亲友可以进入' })
  // An empty basket, an item from the other shop and an unknown item are all refused.
  for (const things of [[], ['deity-apples'], ['constructor']])
    expect(await buy(things, VOUCHER)).toMatchObject({ code: 400 })
  expect(await buy(['apples'], { ...VOUCHER, goods: [{ itemid: 'apples', itemnum: -1 }] })).toMatchObject({ code: 400 })
  // None of the attempts so far may have cost anything.
  expect(await balancesOf(lin)).toMatchObject({ voucher: 22 })
  expect(loadRites()).toEqual(before)

  // The basket contains wine, which the reply reports as youjiu.
  expect(await buy(['apples', 'wine'], VOUCHER)).toMatchObject({ code: 200, map: { youjiu: 1 } })
  // The two items cost 5.9 together, which leaves 16.1 of the 22.
  expect(await balancesOf(lin)).toMatchObject({ voucher: 22 - 3 - 2.9 })
  expect(loadRites()[0]).toContain('平安果、米酒')
  const [spent] = (await lin.request('qpapi/tgy/userMoneyLogJingBin')).data
  expect(spent).toMatchObject({ text: '供奉：平安果、米酒', emoji: 2, price: 5.9 })
})

test('a light that is paid through the platform burns after the payment, at the price that was shown', async () => {
  const things = (await lin.request('qpapi/Item/getLXZ')).data
  const candle = things.find(({ type }: { type: number }) => type === 6)
  const buy = (money: number) =>
    ye.request('qpapi/JST/addItemOrder', {
      ...ALIPAY,
      jiSiTangId: hall,
      goodsId: candle.id,
      goodsNum: 3,
      goods: null,
      money,
    })
  // The refusal contains the right price, so that the app can show it: three candles at 2.00 each.
  expect(await buy(0.01)).toMatchObject({ code: 400, map: { money: '6.00' } })
  const before = loadRites()
  const { map } = await buy(candle.price * 3)
  // Placing the order isn't enough; the candles must not burn before the payment.
  expect(loadRites()).toEqual(before)
  expect(await backends.payOnPhone(map.bizContent)).toMatchObject({ cents: 600, paid: true })
  // Paying the same order a second time must not add another offering.
  await backends.payOnPhone(map.bizContent)
  expect(loadRites()).toHaveLength(before.length + 1)
})

test('managers buy a building for their hall once, and can switch between buildings', async () => {
  const states = async () =>
    (await lin.request('qpapi/JST/queryBuilding', { jiSiTangId: hall })).data.map(
      ({ state }: { state: number }) => state,
    )
  const buy = (caller: Caller, more: object = VOUCHER) =>
    caller.request('qpapi/JST/addItemOrderBuilding', {
      jiSiTangId: hall,
      ciTangId: '',
      goodsId: '2',
      money: 18,
      ...more,
    })
  const use = (caller: Caller, building: string) =>
    caller.request('qpapi/JST/updateBuilding', { jiSiTangId: hall, building })
  // 0 is a building that isn't owned, 1 an owned one and 2 the one in use. After the purchase and
  // the switch below, building 2 changes from 0 to 2 and building 3 from 2 to 1.
  expect(await states()).toEqual([1, 0, 2, 0])
  expect(await buy(ye, ALIPAY)).toMatchObject({ msg: '暂无权限！' })
  expect(await use(lin, '2')).toMatchObject({ msg: '请先购买该建筑' })
  // This order is placed while the building can still be bought and left open. Once the vouchers
  // have paid for the building, the payment for this order must fail.
  const unpaidOrder = await buy(lin, ALIPAY)
  expect(await buy(lin)).toMatchObject({ code: 200 })
  expect(await buy(lin)).toMatchObject({ msg: '已拥有该建筑，无需再次购买' })
  expect(await backends.payOnPhone(unpaidOrder.map.bizContent)).toMatchObject({ paid: false })

  expect(await use(ye, '2')).toMatchObject({ msg: '暂无权限！' })
  expect(await use(lin, '2')).toMatchObject({ code: 200 })
  expect(await states()).toEqual([1, 2, 1, 0])
})

test('a friend who joins by an invitation counts once', async () => {
  const count = async () => (await lin.request('qpapi/userTask/requiredInvitesCount')).data
  expect(await count()).toEqual({ requiredInvites: 2, userAgentCount: 4 })
  const badges = (await lin.request('qpapi/userTask/getUserBadges')).data
  // With four friends, the first two of the five badges are lit.
  expect(badges.map(({ faGuang }: { faGuang: number }) => faGuang)).toEqual([1, 1, 0, 0, 0])
  expect((await stranger.request('qpapi/userTask/requiredInvitesCount')).data).toEqual({
    requiredInvites: 1,
    userAgentCount: 0,
  })
})
