import { beforeEach, expect, test, vi } from 'vitest'
import { actionSheet, toast } from '@/platform/dialogs'
import { fateOf, requestPayment } from '@/platform/payment'
import { storage } from '@/platform/storage'
import { payAt, payBy, payOrder } from './payService'

vi.mock('@/platform/dialogs', () => ({ toast: vi.fn(), hideLoading: vi.fn(), actionSheet: vi.fn() }))
vi.mock('@/platform/payment', () => ({ requestPayment: vi.fn(), fateOf: vi.fn() }))

const [WECHAT, ALIPAY, COINS, TRANSFER] = [2, 3, 5, 4]
const order = { money: '9.90', role: '0', type: '3', params: { days: 7, shopId: '1' } }
const pay = (payType: number, more: object = {}) =>
  payOrder('dvq', { ...order, ...more } as never, payType, { words: '7天', prove: payType === TRANSFER ? 'a' : '' })
let orders: { number: string; paidBy?: string; waits?: boolean }[]
let [lost, offline] = [0, false]
const bills = new Set<string>()
/** The payment apps, and what each was to take. */
const asked = () => vi.mocked(requestPayment).mock.calls.map((call) => call.slice(0, 2))

beforeEach(() => {
  localStorage.clear()
  vi.clearAllMocks()
  storage.set('userid', { vqUserId: '1' })
  orders = []
  bills.clear()
  ;[lost, offline] = [0, false]
  vi.mocked(fateOf).mockImplementation(async (bill) => {
    if (offline || lost-- > 0) throw { errMsg: 'request:fail' }
    return bills.has(String(bill)) ? 'paid' : 'unpaid'
  })
  vi.mocked(requestPayment).mockImplementation(async (_provider, bill) => {
    bills.add(String(bill))
    if (lost-- > 0) throw { errMsg: 'request:fail' }
  })
  vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) => {
    if (offline) throw new TypeError('network')
    const answer = (code: number, data: unknown, msg = '') => new Response(JSON.stringify({ code, data, msg }))
    if (url.endsWith('createOrder')) {
      orders.push({ number: String(orders.length + 1) })
      return answer(0, orders.at(-1)!.number)
    }
    const { orderNumber, payType, prove } = JSON.parse(body)
    // Only a transfer is proved.
    if (Boolean(prove) !== (payType === '4')) return answer(500, null, '参数错误')
    const bought = orders.find(({ number }) => number === orderNumber)!
    function charge() {
      if (bought.paidBy || bills.has(`pay ${orderNumber}`)) return answer(500, null, '订单已支付')
      if (bought.waits) return answer(500, null, '转账凭证正在审核中')
      if (payType === '2' || payType === '3') return answer(0, { payinfo: `pay ${orderNumber}` })
      if (payType === '4') bought.waits = true
      else bought.paidBy = payType
      return answer(0, null, '支付成功')
    }
    const reply = charge()
    if ((bought.paidBy || bought.waits) && lost-- > 0) throw new TypeError('network')
    return reply
  })
})

test.each([
  ['an app, then another one', WECHAT, ALIPAY],
  ['an app, then coins', WECHAT, COINS],
  ['an app, then a transfer', ALIPAY, TRANSFER],
  ['coins, then an app', COINS, WECHAT],
  ['a transfer, then an app', TRANSFER, ALIPAY],
])('who got no answer pays once: %s', async (_ways, first, then) => {
  lost = 2
  expect(await pay(first)).toBe('failed')
  lost = 0
  // The price list is read anew.
  expect(await pay(then, { money: '19.90' })).toBe('paid')
  expect([orders.length, vi.mocked(requestPayment).mock.calls.length]).toEqual([
    1,
    first === COINS || first === TRANSFER ? 0 : 1,
  ])

  // The next time is another purchase.
  expect(await pay(then)).toBe('paid')
  expect(orders).toHaveLength(2)
})

test.each([
  ['an app', WECHAT],
  ['coins', COINS],
  ['a transfer', TRANSFER],
])('who wants another term by then reads what was paid, and chooses: %s', async (_way, way) => {
  lost = 2
  expect(await pay(way)).toBe('failed')
  lost = 0
  const month = { money: '19.90', params: { days: 30, shopId: '1' } }
  vi.mocked(actionSheet).mockResolvedValueOnce(-1)
  expect(await pay(ALIPAY, month)).toBe('failed')
  expect(vi.mocked(actionSheet).mock.lastCall![1]!.note).toContain('7天 ¥9.90')
  expect(orders).toHaveLength(1)
  vi.mocked(actionSheet).mockResolvedValueOnce(0)
  expect(await pay(ALIPAY, month)).toBe('paid')
  expect(orders).toHaveLength(2)
})

test('a transfer whose proof got no answer is asked about, not proved once more', async () => {
  orders.push({ number: '1' })
  const prove = () => payAt('dvq', '1', TRANSFER, { prove: 'a' })
  lost = 2
  expect([await prove(), await prove()]).toEqual(['failed', 'paid'])
})

test('only a transfer is settled by a review', async () => {
  const answer = { code: 500, data: null, msg: '您的资料正在审核中，暂不能使用金币支付', message: '', map: undefined }
  expect(await payBy('dvq', 'membership', COINS, async () => answer)).toBe('failed')
})

test('one lost answer is asked for at once; without a line nothing is taken', async () => {
  lost = 1
  expect(await pay(COINS)).toBe('paid')
  lost = 2
  expect(await pay(WECHAT)).toBe('failed')
  offline = true
  expect(await pay(COINS)).toBe('failed')
  expect(toast).toHaveBeenLastCalledWith(expect.stringContaining('不会重复扣款'))
  expect(orders.filter(({ paidBy }) => paidBy)).toHaveLength(1)
})

test('a cancelled payment goes on with the same order, in any way', async () => {
  vi.mocked(requestPayment).mockRejectedValueOnce({ errMsg: 'requestPayment:fail cancel' })
  expect(await pay(WECHAT)).toBe('failed')
  expect(await pay(ALIPAY)).toBe('paid')
  expect(asked()).toEqual([
    ['wxpay', 'pay 1'],
    ['alipay', 'pay 1'],
  ])
})

test('what another phone has paid while the payment app was open is paid', async () => {
  vi.mocked(requestPayment).mockImplementationOnce(async () => {
    orders[0].paidBy = '5'
    throw { errMsg: 'requestPayment:fail' }
  })
  expect(await pay(ALIPAY)).toBe('paid')
})

test('the platform gets its text from either place, and a new price charges nothing', async () => {
  const answer = { code: 0, msg: '', message: '', map: undefined }
  const ask = (data: string | { payinfo: string } | null) => payBy('vq', 'a', 3, async () => ({ ...answer, data }))
  expect([await ask('pay me'), await ask({ payinfo: 'pay me too' })]).toEqual(['paid', 'paid'])
  expect(asked().slice(-2)).toEqual([
    ['alipay', 'pay me'],
    ['alipay', 'pay me too'],
  ])
  const refusal = { ...answer, code: 500, data: null, map: { money: '500.00' } }
  expect(await payBy('vq', 'a', 3, async () => refusal)).toEqual({ newPrice: '500.00' })
})
