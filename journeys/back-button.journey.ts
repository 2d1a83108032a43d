import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestApp, untilStill } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

const TIMES = [1, 2, 3]
const button = (phone: Page, name: string) => phone.getByRole('button', { name, exact: true }).last()
/** Waits until the app no longer takes the next tap for a double tap. */
const pause = (phone: Page) => phone.evaluate(() => new Promise((resolve) => setTimeout(resolve, 500)))
async function open(phone: Page, page: string) {
  await pause(phone)
  await phone.evaluate((page) => void (location.hash = page), page)
}
const route = (phone: Page) => new URL(phone.url()).hash.slice(1).split('?')[0]
async function waitForHomeTab(phone: Page) {
  await phone.locator('.page:not([inert])').getByRole('button', { name: 'Kelvaro' }).waitFor()
  await phone.waitForURL('**/tabbar/home')
}
/** Goes back and checks whether the text is still visible. The page has to stay open. */
async function back(phone: Page, { text, stays = true }: { text: string; stays?: boolean }) {
  const page = route(phone)
  await phone.goBack()
  await phone
    .getByText(text)
    .last()
    .waitFor({ state: stays ? 'visible' : 'hidden' })
  await untilStill(phone)
  expect(await phone.getByText(text).last().isVisible()).toBe(stays)
  expect(route(phone)).toBe(page)
}

test('the back button closes only the topmost overlay, and dialogs that it opens stay until answered', async () => {
  const phone = await testApp.phone(1)
  await phone.goto(testApp.address + '/#/pages/tabbar/home')
  await waitForHomeTab(phone)

  // A recorded video: going back asks whether to discard it.
  await open(phone, '/pages-pmz/tabbar/oxjurisdiction')
  await button(phone, '拍摄').click()
  await phone.getByText(/^[1-9][\d.]+s$/).waitFor()
  await button(phone, '暂停').click()
  await button(phone, '下一步').waitFor()
  for (const _ of TIMES) {
    await back(phone, { text: '已拍摄的内容将不会保留' })
    await back(phone, { text: '已拍摄的内容将不会保留', stays: false })
    await button(phone, '关闭').click()
    await button(phone, '取消').click()
  }
  await phone.goBack()
  await button(phone, '退出').click()
  await waitForHomeTab(phone)

  // An unsaved article: going back asks whether to save it as a draft.
  await open(phone, '/pages-pmz/story/story')
  await phone.getByLabel('标题', { exact: true }).fill('第一次骑车')
  for (const _ of TIMES) {
    await back(phone, { text: '是否保存草稿箱？' })
    await back(phone, { text: '是否保存草稿箱？', stays: false })
  }
  await phone.goBack()
  await button(phone, '不保存').click()
  await waitForHomeTab(phone)

  // Unsaved changes: going back asks whether to discard them.
  await open(phone, '/pages-lnq/mine/editPersonalProfile/editPersonalProfile')
  await phone.getByLabel('微信号').fill('novaru_2026')
  for (const _ of TIMES) {
    await back(phone, { text: '离开后，填写的内容不会保留' })
    await back(phone, { text: '离开后，填写的内容不会保留', stays: false })
    expect(await phone.getByLabel('微信号').inputValue()).toBe('novaru_2026')
    await phone.getByText('学历').first().click()
    await phone.getByRole('button', { name: '确定', exact: true }).last().waitFor()
    await back(phone, { text: '确定', stays: false })
  }
  await phone.goBack()
  await button(phone, '离开').click()
  await waitForHomeTab(phone)

  await open(phone, '/pages-lnq/mine/systemSetting/accountsSecurity/accountsSecurity')
  for (const _ of TIMES) {
    await phone.getByText('添加我的微信号').first().click()
    await button(phone, '修改').click()
    await phone.getByPlaceholder('请输入微信号').waitFor()
    await untilStill(phone)
    await back(phone, { text: '取消', stays: false })
    await pause(phone)
  }
  await phone.goBack()
  await waitForHomeTab(phone)

  // After submitting, going back leads to the profile tab, not to the form.
  for (const time of TIMES) {
    await open(phone, '/pages-lnq/index/report/index?type=advice')
    await phone.getByPlaceholder('请详细描述您遇到的问题').fill(`第${time}条建议`)
    const chosen = phone.waitForEvent('filechooser')
    await button(phone, '添加').click()
    await phone.getByText('从相册中选择').click()
    if (time === 1) {
      // A permission dialog stays open until it is answered.
      await back(phone, { text: '不允许' })
      await button(phone, '允许').click()
    }
    await (await chosen).setFiles('public/static/logo.png')
    await phone.getByPlaceholder('请输入您的手机号').fill('13800000001')
    await button(phone, '提交').click()
    await phone.waitForURL('**/report/success')
    await phone.goBack()
    await phone.waitForURL('**/mine/mine')
    await phone.goBack()
    await waitForHomeTab(phone)
  }
})

test('a page that loads slowly opens after another tap on the page, but not after switching to another tab', async () => {
  const phone = await testApp.phone(1)
  await phone.goto(testApp.address + '/#/pages/tabbar/my')
  let arrive = () => {}
  const hang = async (page: string) => {
    const arrival = new Promise<void>((resolve) => (arrive = resolve))
    await phone.route('**/assets/**', (code) => arrival.then(() => code.continue()))
    await phone.getByText(page).click()
    await phone.getByText('加载中').waitFor()
  }
  await hang('编辑资料')
  await phone.mouse.click(200, 600)
  arrive()
  await phone.waitForURL('**/pages/user/userInfo')
  await phone.goBack()

  await hang('我的收藏')
  await button(phone, '首页').click()
  await waitForHomeTab(phone)
  arrive()
  await phone.waitForTimeout(1000)
  await waitForHomeTab(phone)
})
