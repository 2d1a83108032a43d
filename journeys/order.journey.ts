/*
 * Plays a repair order through to the end on two phones: the customer orders and pays, the master
 * takes the job, buys the phone number and requests the final payment, and the customer settles
 * it. The order of steps matters, as each phone waits for what the other has just done. On the
 * way, the master taps twice and loses the server once, and the last check makes sure that the
 * income was booked a single time.
 */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

/**
 * Playwright refuses to click if several elements match. `last` takes the one that comes last in
 * the document, for example when a pop-up repeats a label of the page.
 */
const tap = (phone: Page, name: string) => phone.getByRole('button', { name, exact: true }).last().click()
const choose = (phone: Page, text: string) => phone.getByText(text, { exact: true }).last().click()

test('a customer orders a repair and a master completes it; a lost connection or a double tap charges nobody twice', async () => {
  const [customer, master] = [await testApp.phone(2), await testApp.phone(4)]
  await customer.goto(testApp.address + '/#/pages-vq/xuqiu/dingdan?id=301&name=空调维修')
  await customer.getByPlaceholder('请输入姓名').fill('苏婉清')
  await customer.getByPlaceholder('请输入手机号码').fill('13800000002')
  await customer.getByPlaceholder('请选择上门地址').click()
  await choose(customer, '平江路')
  await customer.getByPlaceholder('请选择上门时间').click()
  // Counts from 0, so this is the third day. Unlike today, its time slots can't have passed
  // already.
  await customer.locator('.van-sidebar-item').nth(2).click()
  await choose(customer, '18:00-20:00')
  await choose(customer, '确定')
  await tap(customer, '立即下单并支付')
  await choose(customer, '支付宝')
  await choose(customer, '确定')
  await tap(customer, '确认支付')
  await customer.getByText('支付成功').waitFor()

  await customer.goto('about:blank')
  await customer.goto(testApp.address + '/#/pages-vq/xuqiu/order')
  // The time slot chosen above serves to recognise the order in each list from here on.
  await customer.locator('.order-card', { hasText: '18:00-20:00' }).click()
  await customer.getByText('等待抢单中...').waitFor()
  await master.goto(testApp.address + '/#/pages-vq/master/index')
  await choose(master, '抢单信息')
  await master.locator('.order-card', { hasText: '18:00-20:00' }).click()
  await master.getByText('订单备注').waitFor()
  await tap(master, '立即抢单')
  // The customer's page was open before the master took the order, so it has to update by itself.
  await customer.getByText('订单师傅处理中').waitFor()
  await master.getByText('订单备注').waitFor({ state: 'detached' })

  await master.goto('about:blank')
  await master.goto(testApp.address + '/#/pages-vq/master/order')
  await master.locator('.order-card', { hasText: '18:00-20:00' }).click()
  await tap(master, '点击获取电话')
  await choose(master, '积分支付')
  await master.getByRole('button', { name: '立即支付' }).dblclick()
  // The number that the customer entered in the order becomes visible to the master after the
  // payment.
  await master.getByRole('button', { name: '13800000002' }).first().waitFor()

  await tap(customer, '线上支付')
  await tap(master, '作业结束，收银')
  await master.getByPlaceholder('请输入').fill('180')
  // The request for payment fails while the server is down. The message must appear before the
  // restart, or the tap might still get through.
  await testApp.withoutServer(async () => {
    await tap(master, '发起收款')
    await master.getByText('网络异常，请重试').waitFor()
  })
  // The app ignores a second tap on a button within half a second.
  await master.waitForTimeout(600)
  await tap(master, '发起收款')
  await tap(customer, '结算订单')
  await choose(customer, '支付宝')
  await tap(customer, '立即支付')
  await tap(customer, '确认支付')
  await customer.locator('.order-card', { hasText: '18:00-20:00' }).getByText('待评价').first().waitFor()

  await master.goto('about:blank')
  await master.goto(testApp.address + '/#/pages-vq/user/money')
  const income = master.getByText('上门服务收入：空调维修')
  await income.first().waitFor()
  // `count` doesn't wait, hence the wait for the first entry. A repeated booking would make it 2.
  expect(await income.count()).toBe(1)
})
