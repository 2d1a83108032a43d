import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openTown } from './phone'

let town: Awaited<ReturnType<typeof openTown>>
beforeAll(async () => void (town = await openTown()))
afterAll(() => town.close())

const button = (phone: Page, name: string) => phone.getByRole('button', { name, exact: true })
const open = (phone: Page, path: string) => phone.goto(`${town.address}/#/pages-vq/article/${path}`)

test('an article survives a restart and a dead line, is published once, and comes back with a comment', async () => {
  const [writer, reader] = [await town.phone(16), await town.phone(2)]
  const text = '第一次独立上门修空调，手心全是汗'
  await open(writer, 'teachyou?type=1')
  await writer.getByText('去发帖').click()
  await writer.getByPlaceholder('说点什么').fill(text)
  await writer.reload()
  await writer.getByText('1000').waitFor()
  expect(await writer.getByPlaceholder('说点什么').inputValue()).toBe(text)
  await town.stopServer()
  await button(writer, '发布').click()
  await writer.getByText('网络异常，请重试').waitFor()
  await town.startServer()
  await writer.waitForTimeout(600)
  await button(writer, '发布').click()
  await writer.getByText('发布成功').waitFor()

  await open(reader, 'teachyou?type=1')
  const row = reader.locator('.article-row', { hasText: text })
  await row.getByText(text).click()
  await reader.getByText('0条评论').waitFor()
  await button(reader, '收藏').last().click()
  await reader.getByPlaceholder('说点什么吧...').fill('谁都有第一次，稳住！')
  await reader.keyboard.press('Enter')
  await reader.getByText('1条评论').waitFor()

  await open(writer, 'workExperience?type=0')
  await writer.getByText(text).last().click()
  await writer.getByText('谁都有第一次，稳住！').click()
  await writer.getByPlaceholder('回复：苏婉清').fill('谢谢鼓励')
  await writer.keyboard.press('Enter')
  await writer.getByText('回复: 苏婉清').waitFor()

  // The feed below has heard of it all without loading anew.
  await button(reader, '返回').last().click()
  await row.getByText('已收藏').waitFor()
  expect(await row.locator('footer span').textContent()).toBe('1')
  expect(await row.count()).toBe(1)
})

test('a question that waited for its payment comes back and is asked once', async () => {
  const phone = await town.phone(1)
  const asked: string[] = []
  phone.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => {
      if (String(payload).includes('"str"')) asked.push(JSON.parse(String(payload)).str)
    }),
  )
  await open(phone, 'edit')
  const field = phone.getByPlaceholder('发消息...')
  for (const [turn, question] of ['你好', '谢谢', '您好'].entries()) {
    await field.fill(question)
    await phone.keyboard.press('Enter')
    await phone.locator('.answer').nth(turn).waitFor()
    await field.waitFor()
  }
  const question = '招聘启事怎么写？A&B+1%'
  await field.fill(question)
  await phone.keyboard.press('Enter')
  await button(phone, '去充值').click()
  await button(phone, '立即支付').click()
  await phone.getByText('请输入支付密码').waitFor()
  await phone.keyboard.type('202612')
  await phone.locator('.answer').nth(3).waitFor()
  expect(asked.filter((text) => text === question)).toHaveLength(1)
  expect(await phone.getByText(question, { exact: true }).count()).toBe(1)
})
