/*
 * Runs the payment, balance and order pages against a stubbed backend. Handlers record what
 * arrives in `receipts` and `walletPayments`, which the tests then compare, and `isDown` decides
 * whether a receipt is accepted. The order counter runs on across tests, so the first test, which
 * expects the ids 77 and 78, must stay ahead of tests that place orders.
 */
import { expect, test, vi } from 'vitest'
import { flush, openApp, screenText, tap } from '../../../test/app'
import { stubBackend } from '../../../test/stub-backend'
import { currentPage } from '@/platform/navigation'

const receipts: object[] = []
let isDown = true
let orders = 0
const walletPayments: unknown[] = []
const month = { total: 3 }
const at = stubBackend({
  paths: {
    'GET pmz/user/getUser': () => ({ balance: 3, state: 1, paymentCode: 1 }),
    'GET pmz/app/getSelect': () => [{ dictId: 1, dictName: 'open' }],
    'POST pmz/pmzGiftOrder/saveDistributor': () => ({ id: 77 + orders++ }),
    'POST pmz/pmzUserOrder/balancePay'({ orderId }) {
      // Recorded before the error is returned, so attempts can be counted although none of them
      // succeeds.
      walletPayments.push(orderId)
      return new Response('', { status: 502 })
    },
    'POST pmz/pmzUserOrder/pay': () => null,
    'POST pmz/pmzUserOrder/applePay'(receipt) {
      if (isDown) return new Response('', { status: 502 })
      receipts.push(receipt)
      return null
    },
    'GET /phone/app-store': () => Response.json({ cents: 1000 }),
    'POST /phone/app-store': () => Response.json({}),
    'GET /phone/app-store/receipt': () => Response.json({ transactionIdentifier: 't1', transactionReceipt: 'r1' }),
    'POST pmz/pmzUserOrder/getUserInfo': () => ({ articleEarnings: 8.5 }),
    'POST pmz/pmzArticleEarnings/selectPageEarnings': () => ({
      ...month,
      list: [
        { userName: '小雨', title: '睡前故事', paymentMode: 1, paymentState: 1, earnings: 5, updateTime: '' },
        { userName: '', title: '提现', paymentMode: 4, paymentState: 1, earnings: 3, updateTime: '' },
        { userName: '', title: '提现', paymentMode: 4, paymentState: 2, earnings: 1, updateTime: '' },
      ],
    }),
  },
})

test('an iPhone with Apple payments sends its receipt until the backend has accepted it', async () => {
  // Lasts until `vi.restoreAllMocks` at the end; otherwise the later tests would run as an iPhone
  // too.
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('iPhone')
  // The price of 10 yuan equals the 1000 cents that the stubbed store reports.
  const order = { as: 1, at, query: { goldAmount: '100', price: '10' } }
  const receipt = { transactionId: 't1', payload: 'r1' }
  const sent: object[] = []
  for (const [page, orderId] of [
    ['/pages-pmz/billinquiry/qianbao', '77'],
    ['/pages-pmz/aboutPerson/jinbi', '78'],
  ]) {
    isDown = true
    await openApp('/pages-pmz/aboutPerson/giftpay', order)
    expect(screenText()).toContain('App 内购买')
    expect(screenText()).not.toContain('支付宝')
    await tap('确认支付')
    await tap('确认购买')
    await flush(500)
    // The refused receipt must not be recorded: the list is still empty in the first round and
    // holds just order 77 in the second.
    expect(receipts).toEqual(sent)
    isDown = false
    await openApp(page, { as: 1, query: { type: '3' } })
    // The first opening delivers the waiting receipt; the second proves that an accepted receipt
    // isn't sent again.
    await openApp(page, { as: 1, query: { type: '3' } })
    sent.push({ ...receipt, orderId })
    expect(receipts).toEqual(sent)
  }

  // Apple has no product with this price, so the user can't pay.
  await openApp('/pages-pmz/aboutPerson/giftpay', { as: 1, query: { goldAmount: '60', price: '6' } })
  expect(screenText()).not.toContain('确认支付')
  vi.restoreAllMocks()
})

test('a payment without a response is never repeated before the user has checked their balance', async () => {
  await openApp('/pages-pmz/aboutPerson/giftpay', { as: 1, query: { goldAmount: '10', price: '1' } })
  await tap('确认支付')
  // The sixth digit completes the code, with no further button to tap.
  for (const digit of '202612') await tap(digit)
  await flush(100)
  expect(screenText()).toContain('请先核对余额')
  await tap('确认支付')
  await tap('先不支付')
  expect(walletPayments).toHaveLength(1)
})

test('a balance lists income, spending and refused withdrawals', async () => {
  await openApp('/pages-pmz/billinquiry/qianbao', { as: 1, query: { type: '1' } })
  // The `s` flag lets the dots cross line breaks, so the pattern also checks the order: income as
  // +5, the withdrawal as -3, and the refused one as 1 without a sign.
  expect(screenText()).toMatch(/8\.50.*小雨 睡前故事.*\+5.*提现.*-3.*提现1/s)
  expect(screenText()).not.toContain('充值')
})

test('an order for a child can be paid for six hours', async () => {
  await openApp('/pages-pmz/aboutPerson/pay', { as: 1, query: { newobj: { buyPrice: 18, price: 18 } } })
  expect(screenText()).toContain('05:59:59')
  // Moving the clock doesn't fire timers, so the following `flush` lets the countdown notice that
  // the six hours are over.
  vi.setSystemTime(Date.now() + 6 * 3600_000)
  await flush(1000)
  expect(screenText()).toContain('支付已超时')
  await flush(2000)
  expect(currentPage().route).not.toContain('pay')
})
