/*
 * Tests that a payment isn't repeated when the phone never learns that it succeeded.
 * `withLostResponses` lets requests reach the server but hides the answers. The app is then
 * reopened, or a second tab is used, and the same purchase is tried with another payment method,
 * which has to end in the notice that it was already paid.
 */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

const ALREADY_PAID = '上次已支付成功'
const tap = (phone: Page, name: string) => phone.getByRole('button', { name, exact: true }).last().click()
const choose = (phone: Page, name: string) => phone.getByRole('radio', { name }).last().click()

async function withLostResponses(phone: Page, paths: string, work: () => Promise<void>) {
  await phone.route(paths, async (route) => {
    // The server handles the request in full, then the phone sees a network error. If the request
    // itself fails, the phone sees the same.
    await route.fetch().catch(() => undefined)
    await route.abort()
  })
  await work()
  // Keep the answers hidden until the app shows its notice, or a request sent after the first
  // failure could still tell it the result.
  await phone.getByText('不会重复扣款').waitFor()
  await phone.unroute(paths)
}

test('a payment with a lost response is recognised after a restart and in another tab', async () => {
  const phone = await testApp.phone(1)
  const topUp = async (phone: Page, method: string) => {
    await phone.goto(testApp.address + '/#/pages-vq/user/chongzhi')
    await phone.getByPlaceholder('请输入金额').fill('10')
    await choose(phone, method)
    await tap(phone, '立即支付')
  }
  const countTopUps = async () => {
    await phone.goto('about:blank')
    await phone.goto(testApp.address + '/#/pages-vq/user/money')
    await phone.getByText('余额充值').first().waitFor()
    return phone.getByText('10.00').count()
  }
  // The list may hold other entries with this amount, so only the difference counts.
  const before = await countTopUps()
  await phone.goto('about:blank')
  await topUp(phone, '支付宝')
  await phone.getByRole('button', { name: '确认支付' }).waitFor()
  await withLostResponses(phone, '**/phone/pay*', () => tap(phone, '确认支付'))
  await phone.goto('about:blank')
  await topUp(phone, '微信支付')
  await phone.getByText(ALREADY_PAID).waitFor()
  // Two attempts, but one new entry: the second attempt must not have charged the user.
  expect(await countTopUps()).toBe(before + 1)

  const shop = '/#/pages-pmz/aboutPerson/giftpay?goldAmount=100&price=10'
  await phone.goto('about:blank')
  await phone.goto(testApp.address + shop)
  await choose(phone, '钱包')
  await tap(phone, '确认支付')
  await phone.getByText('请输入支付密码').waitFor()
  // Covers the payment and the request to close it, so the phone learns the result from neither.
  const paymentPaths = '**/{balancePay,requests/close}'
  await withLostResponses(phone, paymentPaths, () => phone.keyboard.type('202612'))
  // A tab in the same context shares the storage and the login with the first, which stays open.
  const tab = await phone.context().newPage()
  await tab.goto(testApp.address + shop)
  await choose(tab, '支付宝')
  await tap(tab, '确认支付')
  await tab.getByText(ALREADY_PAID).waitFor()
})
