/*
 * Lets two people pay for offerings at one altar and checks that each sees what the other gave.
 * The steps depend on their order: the cousin looks for the grandson's finished rite, and he then
 * returns to look for hers. Both phones talk to the same app, which the hooks start and close.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Page } from 'playwright-core'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

/**
 * Opens the altar from the home tab. The guide is marked as seen before the app's code runs, so
 * that it can't cover the buttons. The hall has to be available to this person already, which is
 * why the cousin chooses it first.
 */
async function enter(phone: Page) {
  await phone.addInitScript(() => location.host && localStorage.setItem('kvr_huaientang_guide_seen', 'true'))
  await phone.goto(testApp.address + '/#/pages-kvr/tabbar/index')
  await phone.getByRole('button', { name: '怀恩堂' }).click()
  await phone.getByRole('button', { name: '林启文' }).click()
}

test("two relatives hold rites at the same altar and see each other's offerings", async () => {
  const [grandson, cousin] = await Promise.all([testApp.phone(1), testApp.phone(12)])
  await enter(grandson)
  await grandson.getByRole('button', { name: '供品' }).first().click()
  await grandson.getByRole('checkbox', { name: '白菊' }).click()
  await grandson.getByRole('checkbox', { name: '清茶' }).click()
  await grandson.getByRole('button', { name: '去付款 ￥5.7' }).click()
  await grandson.getByRole('radio', { name: '代金券支付' }).click()
  await grandson.getByRole('button', { name: '支付￥5.7' }).click()
  await grandson.getByText('请输入支付密码').waitFor()
  await grandson.keyboard.type('202612')
  await grandson.getByRole('textbox', { name: '祭文' }).fill('爷爷，院里的桂花今年开得很好。')
  await grandson.getByRole('button', { name: '发送' }).click()

  // The cousin has created a hall herself, so she has to choose this one first.
  await cousin.goto(testApp.address + '/#/pages-kvr/quib/user/qiehuan')
  await cousin.getByRole('tab', { name: '亲友怀恩堂' }).click()
  await cousin.locator('.hall-card', { hasText: '林启文' }).getByRole('radio').click()
  await cousin.getByText('设置成功').waitFor()
  await enter(cousin)
  // The two offerings of one payment appear as a single entry, and opening it shows the text sent
  // with them.
  await cousin.getByText('林知远 敬献白菊、清茶').first().click()
  await cousin.getByText('爷爷，院里的桂花今年开得很好。').waitFor()
  await cousin.goBack()
  await cousin.getByRole('button', { name: '香炉' }).click()
  await cousin.getByRole('button', { name: '购买' }).click()
  await cousin.getByRole('radio', { name: '微信支付' }).click()
  await cousin.getByRole('button', { name: '支付￥1' }).click()
  await cousin.getByRole('button', { name: '确认支付' }).click()
  // The field for the text appears after the payment, so waiting for it ensures that the rite
  // exists before the grandson looks.
  await cousin.getByRole('textbox', { name: '祭文' }).waitFor()

  // Leaves the altar and enters it again.
  await grandson.goBack()
  await grandson.getByRole('button', { name: '林启文' }).click()
  await grandson.getByText('叶小满 敬献檀香').first().waitFor()
  expect(await grandson.getByText('林知远 敬献白菊、清茶').count()).toBeGreaterThan(0)
  // The list of rites must not cover the brazier.
  await grandson.getByRole('button', { name: '火盆' }).click()
  await grandson.getByRole('checkbox', { name: '黄纸' }).waitFor()
})
