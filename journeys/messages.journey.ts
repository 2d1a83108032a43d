/*
 * Follows a chat message from a master to the customer's messages tab, with both phones open at
 * the same time. The customer's page isn't reloaded, so the new text has to arrive over the live
 * connection.
 */
import { afterAll, beforeAll, test } from 'vitest'
import { openTown } from './phone'

let town: Awaited<ReturnType<typeof openTown>>
beforeAll(async () => void (town = await openTown()))
afterAll(() => town.close())

test('what a master writes appears in the messages tab of the customer at once, and is read by opening it', async () => {
  const [customer, master] = [await town.phone(1), await town.phone(4)]
  await customer.goto(town.address + '/#/pages/tabbar/shopping')
  // Locators are looked up anew at each use, so `row` stays valid while the list changes or is
  // replaced by another area.
  const row = customer.getByRole('button', { name: /周大勇/ })
  await row.getByText('可以的，多半是阀芯老化').waitFor()

  await master.goto(town.address + '/#/pages-vq/message/leave')
  await master.getByText('林知远').click()
  await master.getByPlaceholder('发消息...').fill('我到楼下了[微笑]')
  await master.getByRole('button', { name: '发送', exact: true }).click()
  await row.getByText('我到楼下了').waitFor()
  await row.getByRole('img', { name: '[微笑]' }).waitFor()

  // Another area in between doesn't mix with this one.
  await customer.getByRole('button', { name: '寻医问诊' }).click()
  await customer.getByText('顾怀仁').waitFor()
  await row.waitFor({ state: 'detached' })
  await customer.getByRole('button', { name: '生活服务' }).click()
  await row.click()
  // The list may still be in the document with the same text, so search only the page that has the
  // message box.
  const conversation = customer.locator('.page', { has: customer.getByPlaceholder('发消息...') })
  await conversation.getByText('我到楼下了').waitFor()
  await customer.goBack()
  await row.getByText('新消息').waitFor({ state: 'detached' })
})
