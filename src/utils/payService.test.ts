import { beforeEach, expect, test, vi } from 'vitest'
import { requestPayment } from '@/platform/payment'
import { payBy, payOrder } from './payService'

vi.mock('@/platform/dialogs', () => ({ toast: vi.fn(), hideLoading: vi.fn() }))
vi.mock('@/platform/payment', () => ({ requestPayment: vi.fn(async () => undefined) }))

const order = { money: '9.90', role: '0', type: '3', params: { days: 7 } }
let orders: { number: string; paid: boolean }[]
let answerIsLost: boolean

beforeEach(() => {
  orders = []
  answerIsLost = false
  vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) => {
    const answer = (code: number, data: unknown, msg = '') => new Response(JSON.stringify({ code, data, msg }))
    if (url.endsWith('createOrder')) {
      orders.push({ number: String(orders.length + 1), paid: false })
      return answer(0, orders.at(-1)!.number)
    }
    const { orderNumber, payType } = JSON.parse(body)
    const bought = orders.find(({ number }) => number === orderNumber)!
    if (bought.paid) return answer(500, null, '订单已支付')
    if (payType !== '5') return answer(0, { payinfo: `pay ${orderNumber}` })
    bought.paid = true
    if (answerIsLost) throw new TypeError('network')
    return answer(0, null, '支付成功')
  })
})

test('a lost answer never makes anyone pay twice', async () => {
  answerIsLost = true
  expect(await payOrder('dvq', order as never, 5, { password: '123456' })).toBe('failed')
  expect(await payOrder('dvq', order as never, 5, { password: '123456' })).toBe('paid')
  expect(orders).toHaveLength(1)

  answerIsLost = false
  expect(await payOrder('dvq', order as never, 5, { password: '123456' })).toBe('paid')
  expect(orders).toHaveLength(2)
})

test('a cancelled payment can be taken up again', async () => {
  vi.mocked(requestPayment).mockRejectedValueOnce({ errMsg: 'requestPayment:fail cancel' })
  expect(await payOrder('zvra', order as never, 2)).toBe('failed')
  expect(await payOrder('zvra', order as never, 2)).toBe('paid')
  expect(vi.mocked(requestPayment).mock.calls).toEqual([
    ['wxpay', 'pay 1'],
    ['wxpay', 'pay 1'],
  ])
})

test('the platform gets its text from either place, and a new price charges nothing', async () => {
  const answer = { code: 0, msg: '', message: '', map: undefined }
  const ask = (data: string | { payinfo: string } | null) => payBy(3, async () => ({ ...answer, data }))
  expect([await ask('pay me'), await ask({ payinfo: 'pay me too' })]).toEqual(['paid', 'paid'])
  expect(vi.mocked(requestPayment).mock.calls.slice(-2)).toEqual([
    ['alipay', 'pay me'],
    ['alipay', 'pay me too'],
  ])
  const refusal = { ...answer, code: 500, data: null, map: { money: '500.00' } }
  expect(await payBy(3, async () => refusal)).toEqual({ newPrice: '500.00' })
})
