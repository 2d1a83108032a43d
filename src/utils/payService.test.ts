/*
 * Checks how `payWithRequest` translates backend responses into results, toasts and stored
 * attempts. The dialogs and the payment app are mocked, while the purchase logic and the storage
 * are real, so a test can see whether an attempt is kept for later.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { toast } from '@/platform/dialogs'
import { requestPayment } from '@/platform/payment'
import { storage } from '@/platform/storage'
import { payWithRequest } from './payService'

vi.mock('@/platform/dialogs', () => ({ toast: vi.fn(), hideLoading: vi.fn(), confirm: vi.fn() }))
vi.mock('@/platform/payment', () => ({ requestPayment: vi.fn(), closePayment: vi.fn() }))
// Simulates a backend that doesn't know whether a request was processed.
vi.mock('./client', async (load) => ({ ...(await load<object>()), closeRequest: async () => undefined }))

const [ALIPAY, BALANCE] = [3, 1]
const purchase = { area: 'vq', thing: 'a' } as const
const response = { code: 0, msg: '', message: '', map: undefined, data: null }
beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  // Attempts are stored per payer, so a user has to be logged in.
  storage.set('userid', { vqUserId: '1' })
})

test('payment apps get their bill from either field', async () => {
  for (const data of ['pay me', { payinfo: 'pay me' }])
    expect(await payWithRequest(purchase, ALIPAY, async () => ({ ...response, data }))).toBe('paid')
  expect(vi.mocked(requestPayment).mock.calls).toEqual([
    ['alipay', 'pay me'],
    ['alipay', 'pay me'],
  ])
})

// The first three texts also contain “已支付”, but somebody else or another order is meant. Only
// `isPaid` in `map` makes a refusal “settled”.
test.each([
  ['其他师傅已支付信息费，您来晚了', undefined, 'failed'],
  ['您有已支付未完成的订单，请先完成后再下单', undefined, 'failed'],
  ['您已支付过会员，请勿重复购买', undefined, 'failed'],
  ['订单已支付', { isPaid: true }, 'settled'],
  ['价格已变为500.00元，请确认后再支付', { money: '500.00' }, { newPrice: '500.00' }],
])('the refusal “%s” is shown and is no success', async (msg, map, result) => {
  for (const payType of [ALIPAY, BALANCE])
    expect(await payWithRequest(purchase, payType, async () => ({ ...response, code: 500, msg, map }))).toEqual(result)
  expect(vi.mocked(toast).mock.calls).toEqual([[msg], [msg]])
  // A clear refusal leaves nothing to look up later, so the attempt is deleted.
  expect(storage.get('paymentAttempts')).toEqual([])
})

test('an unknown code in the data shows its message, and the payment may have succeeded', async () => {
  // This code isn't among the known refusals, and the text mentions neither password nor balance,
  // so the outcome is unclear and the attempt has to stay.
  const data = { code: '70001', msg: '银行处理中' }
  expect(await payWithRequest(purchase, BALANCE, async () => ({ ...response, data }) as never)).toBe('failed')
  expect(vi.mocked(toast).mock.calls).toEqual([['银行处理中']])
  expect(storage.get('paymentAttempts')).toHaveLength(1)
})
