import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { pageText, startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

const say = async (phone: Page, text: string) => {
  await phone.getByPlaceholder('发消息...').fill(text)
  // The app ignores a second tap within half a second.
  await phone.waitForTimeout(600)
  await phone.getByRole('button', { name: '发送', exact: true }).click()
}
const pull = async (phone: Page, distance: number) => {
  const handle = phone.getByRole('heading', { name: '在招职位' })
  // `hover` waits until the element is visible and no longer moves.
  await handle.hover({ position: { x: 10, y: 10 } })
  const { x, y } = (await handle.boundingBox())!
  await phone.mouse.down()
  await phone.mouse.move(x + 10, y + 10 + distance, { steps: 4 })
  await phone.mouse.up()
}

test('a job seeker finds a position, views the company, applies and sends a résumé', async () => {
  const [seeker, employer] = [await testApp.phone(2), await testApp.phone(3)]
  await seeker.goto(testApp.address + '/#/pages-vq/tabbar/index?tab=enterprise')
  await seeker.getByPlaceholder('搜索职位').fill('产品经理')
  await seeker.getByRole('button', { name: '搜索', exact: true }).click()
  await seeker.getByText('图书编辑').waitFor({ state: 'hidden' })
  await seeker.locator('article:visible', { hasText: '苏州禾木青科技有限公司' }).click()

  // The drawer follows the direction of the swipe, even if it is short.
  await seeker.getByText('公司信息').click()
  await pull(seeker, -30)
  await seeker.getByText('客服专员').waitFor()
  await pull(seeker, 30)
  await seeker.getByText('客服专员').waitFor({ state: 'hidden' })
  await seeker.goBack()

  await seeker.getByRole('button', { name: '申请职位' }).click()
  await say(seeker, '您好，我对产品经理很感兴趣')

  await employer.goto(testApp.address + '/#/pages/article/enter')
  await employer.getByText('企业管理中心').click()
  await employer.getByRole('button', { name: '消息', exact: true }).click()
  await pageText(employer, '您好，我对产品经理很感兴趣').click()
  await say(employer, '方便发一份简历吗？')
  await pageText(seeker, '方便发一份简历吗？').waitFor()

  // Restart the server, so that both phones have to reconnect.
  await testApp.withoutServer()

  // Open the chat again: the button only works if the reply was there when the chat connected.
  await seeker.goBack()
  await seeker.getByPlaceholder('发消息...').waitFor({ state: 'detached' })
  await seeker.getByRole('button', { name: '申请职位' }).click()
  await pageText(seeker, '方便发一份简历吗？').waitFor()
  await seeker.getByRole('button', { name: '发简历' }).click()
  await employer.getByRole('button', { name: '同意', exact: true }).click()
  await pageText(employer, '苏婉清.pdf').waitFor()
  await pageText(seeker, '苏婉清.pdf').waitFor()
  for (const phone of [seeker, employer]) {
    for (const text of ['您好，我对产品经理很感兴趣', '方便发一份简历吗？', '苏婉清.pdf']) {
      const found = phone.locator('.page').getByText(text, { exact: true })
      expect(await found.filter({ visible: true }).count()).toBe(1)
    }
  }
  await employer.getByText('点击可预览附件简历').click()
  await expect.poll(() => employer.url()).toContain('/pages-vq/message/yulan')
})
