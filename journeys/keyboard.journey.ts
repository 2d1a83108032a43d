/*
 * Drives the app through its keyboard alone where it matters: logging in, ordering a repair,
 * changing a setting and sending an emoji. `keyboardOf` wraps a phone, and its `press` and `type`
 * first call `reach`, which presses Tab until the wanted control has the focus. A control that Tab
 * can't get to therefore fails the test, even if a tap would work. The tests of the file share one
 * server and its data, and leave for `about:blank` between steps so that the app starts afresh.
 */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { PASSWORD, phoneOf } from '../backend/seed/people'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

const MAX_STOPS = 80

function keyboardOf(phone: Page) {
  async function reach(name: string) {
    // Runs inside the page, so it can't use variables from outside and gets `name` as an argument.
    // It returns 0 if nothing matches, which keeps `waitForFunction` waiting, and otherwise 'seen'
    // or 'reached'.
    const isThere = (name: string) => {
      const stops = [
        ...document.querySelectorAll<HTMLInputElement>(
          'button, input, textarea, [tabindex="0"], .van-tree-select__item',
        ),
      ]
      // Elements without a box, such as those under `display: none`, don't count. Names match by
      // their beginning, so “确认” also finds a button called “确认支付”.
      const called = stops.filter(
        (stop) =>
          stop.getClientRects().length &&
          [stop, ...stop.querySelectorAll('textarea')].some(({ ariaLabel, placeholder, textContent }) =>
            [ariaLabel, placeholder, textContent].some((text) => text?.trim().startsWith(name)),
          ),
      )
      return called.length && (called.includes(document.activeElement as HTMLInputElement) ? 'reached' : 'seen')
    }
    await phone.waitForFunction(isThere, name)
    // The check comes before the key press: if the focus is already on a match, no Tab is sent.
    // The limit ends the search when the focus circles without meeting the control.
    for (let stop = 0; stop < MAX_STOPS; stop++) {
      if ((await phone.evaluate(isThere, name)) === 'reached') return
      await phone.keyboard.press('Tab')
    }
    throw new Error(`“${name}” can't be reached with the Tab key`)
  }
  const press = async (name: string, key = 'Enter') => {
    await reach(name)
    await phone.keyboard.press(key)
  }
  const type = async (name: string, text: string) => {
    await reach(name)
    await phone.keyboard.type(text)
  }
  return { reach, press, type }
}

test('a user can log in, order a repair and change a setting with the keyboard alone', async () => {
  const phone = await testApp.phone()
  const { reach, press, type } = keyboardOf(phone)

  await phone.goto(testApp.address + '/#/pages/login/login')
  await phone.getByPlaceholder('手机号').waitFor()
  // `phoneOf` counts from 0 but `testApp.phone` from 1, so this is the user that
  // `testApp.phone(2)` would log in.
  await type('手机号', phoneOf(1))
  await type('密码', PASSWORD)
  await press('我已阅读并同意', 'Space')
  await press('登录')
  await press('确认')
  await phone.waitForURL('**/tabbar/home')

  // A change of the hash alone wouldn't reload the document, and the app would keep its state.
  await phone.goto('about:blank')
  await phone.goto(testApp.address + '/#/pages-vq/xuqiu/dingdan?id=301&name=空调维修')
  await phone.getByPlaceholder('请输入姓名').waitFor()
  await type('请输入姓名', '苏婉清')
  await type('请输入手机号码', phoneOf(1))
  await press('请选择上门地址')
  await phone.getByText('平江路', { exact: true }).last().waitFor()
  await press('平江路')
  await press('请选择上门时间')
  // Today may have no time slots left, so select the next day.
  const today = await phone.locator('.van-sidebar-item').first().innerText()
  await reach(today)
  await phone.keyboard.press('ArrowDown')
  await phone.keyboard.press('Enter')
  await press('18:00-20:00')
  await press('确定')
  await press('立即下单并支付')
  await press('支付宝')
  await press('确定')
  await press('确认支付')
  await phone.getByText('支付成功').waitFor()

  await phone.goto('about:blank')
  await phone.goto(testApp.address + '/#/pages/seting/set')
  await press('隐私设置')
  await phone.getByRole('heading', { name: '隐私设置' }).waitFor()
  await press('返回')
  // Going back has to return the focus to the button that opened the page, or keyboard users would
  // lose their place.
  await phone.locator('[role=button]:focus', { hasText: '隐私设置' }).waitFor()

  await phone.goto('about:blank')
  await phone.goto(testApp.address + '/#/pages/seting/fontSize')
  await press('超大')
  await press('确定')
  await phone.getByText('新字号重启后生效').waitFor()
  // The app would take an immediate key press for a double one.
  await phone.waitForTimeout(500)
  await press('确定')
  await phone.getByText('应用已退出').waitFor()
})

test('the focus skips hidden lists, and scrolls the emoji panel to the focused emoji', async () => {
  const phone = await testApp.phone(16)
  const { press } = keyboardOf(phone)

  await phone.goto(testApp.address + '/#/pages-frs/tabbar/index')
  await press('寻投')
  await phone.locator('.pager article').last().waitFor()
  // The values are only labels for where each key press lands: first on the tab “首页”, then on the
  // list.
  for (const _ of ['首页', 'the last of the list']) await phone.keyboard.press('Shift+Tab')
  await phone.locator('.pager article:focus').waitFor()
  // Focusing something in a hidden list would make the browser scroll it into view and shift the
  // pager sideways. The first list must still be at the left edge.
  expect(await phone.locator('.pager .van-swipe-item').first().boundingBox()).toMatchObject({ x: 0 })

  await phone.goto('about:blank')
  await phone.goto(
    testApp.address + '/#/pages-lnq/event/emotionTeacher/emotionalTeacherDialogue/emotionalTeacherDialogue',
  )
  await press('表情')
  await press('[福]')
  // The emoji is on the second page of the panel, so the second dot becomes active once the panel
  // has followed the focus.
  await phone.locator('.emoji-panel .van-swipe__indicator--active:nth-child(2)').waitFor()
  await press('发送')
  // No `reach` here: the keys go to whatever has the focus, so sending must leave it in the
  // message box.
  await phone.keyboard.type('新年好')
  await phone.keyboard.press('Enter')
  await phone.getByRole('log').getByText('新年好').waitFor()
})
