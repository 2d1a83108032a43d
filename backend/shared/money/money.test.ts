import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openBackends } from '../../testing'
import { area } from '../request/area'
import { giveBack, sell, till } from './orders'
import { personBy } from '../request/people'
import { purse } from './purse'
import { withdrawals } from './withdrawals'

const sold = vi.fn()
sell('vq', 'test', { subject: '置顶', price: ({ days }) => days * 100, points: 70, paid: sold })
till(area('vq'), {
  root: 'test/',
  balance: { code: '1', purse: 'vq', password: true },
  points: { code: '5', purse: 'test points' },
  transfers: ['4'],
})
const withdraw = withdrawals('test', { least: 20 })

let town: ReturnType<typeof openBackends>
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-12-23T08:00:00Z') })
  sold.mockClear()
  town = openBackends()
})
afterEach(() => {
  town.backend.close()
  vi.useRealTimers()
})

test('an order is paid once, from a balance, by the platform or by a transfer, and its money goes back where it came from', async () => {
  const lin = await town.logIn(1)
  const balance = () => purse('vq').balance(personBy(lin.map.vqappUserId)!.id)
  const begin = async () =>
    (await lin.ask('vqapp/test/createOrder', { type: 'test', money: 1, params: { days: 7 } })).data
  const pay = (orderNumber: string, more: object) => lin.ask('vqapp/test/payEnterOrder', { orderNumber, ...more })
  const before = balance()

  const own = await begin()
  expect(await pay(own, { payType: 1, password: '000000' })).toMatchObject({ msg: '支付密码错误' })
  expect(await pay(own, { payType: 1, password: '202612' })).toMatchObject({ code: 0 })
  expect(await pay(own, { payType: 1, password: '202612' })).toMatchObject({ msg: '订单已支付' })
  expect([balance(), sold.mock.calls.length]).toEqual([before - 700, 1])
  expect([giveBack(own), giveBack(own), balance()]).toEqual(['已退回余额', '已退回余额', before])

  const transferred = await begin()
  expect(await pay(transferred, { payType: 4, prove: ',' })).toMatchObject({ msg: '请上传转账凭证' })
  expect(await pay(transferred, { payType: 4, prove: '/seed/work-01.jpg,' })).toMatchObject({ code: 0 })
  expect(await pay(transferred, { payType: 2 })).toMatchObject({ msg: '转账凭证正在审核中，请耐心等待' })
  expect(sold).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(sold).toHaveBeenCalledTimes(2)
  expect([giveBack(transferred), balance()]).toEqual(['已原路退回付款账户', before])
  const inPoints = await begin()
  expect(await pay(inPoints, { payType: 5 })).toMatchObject({ msg: '积分不足' })
  const points = purse('test points')
  points.add(personBy(lin.map.vqappUserId)!.id, 100, '礼包')
  expect(await pay(inPoints, { payType: 5 })).toMatchObject({ code: 0 })
  expect([points.balance(personBy(lin.map.vqappUserId)!.id), balance()]).toEqual([30, before])
  expect(await pay(await begin(), { payType: 9 })).toMatchObject({ msg: '暂不支持该支付方式' })
})

test('a withdrawal takes what is there, one at a time, and stands among the bills of its month', async () => {
  const { map } = await town.logIn(1)
  const me = personBy(map.vqappUserId)!
  const money = purse('test')
  money.add(me.id, 5000, '订单收入', { createdAt: Date.parse('2026-12-01T00:00:00+08:00') })
  for (const [amount, reason] of [
    ['0', '请输入正确的金额'],
    ['-5', '请输入正确的金额'],
    ['1e3', '请输入正确的金额'],
    ['0.1', '最低提现金额 0.20 元'],
  ])
    expect(() => withdraw(me, amount, 'alipay', '202612')).toThrow(reason)
  withdraw(me, '32.50', 'alipay', '202612')
  expect(() => withdraw(me, '32.50', 'alipay', '202612')).toThrow('正在审核中')

  money.add(me.id, 100, '跨年', { createdAt: Date.parse('2027-01-01T00:00:00+08:00') })
  money.add(me.id, 200, '除夕', { createdAt: Date.parse('2026-12-31T23:59:59+08:00') })
  expect(money.bills(me.id, '2026-12', ['withdrawal'])).toMatchObject({ total: 1, cents: -3250 })
  expect(money.bills(me.id, '2026-12', ['in'], { limit: 1, offset: 0 })).toMatchObject({
    rows: [{ text: '除夕' }],
    total: 2,
  })
  expect(money.bills(me.id, '2027-01')).toMatchObject({ total: 1, cents: 100 })
})
