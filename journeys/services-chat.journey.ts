/*
 * Plays a chat between two people on two phones, including a server failure and an absence of one
 * of them. The conversation is built up step by step, so later checks rely on earlier messages.
 * The hooks open and close the town that both phones use, while the test itself stops and restarts
 * its server.
 */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openTown } from './phone'

let town: Awaited<ReturnType<typeof openTown>>
beforeAll(async () => void (town = await openTown()))
afterAll(() => town.close())

const send = async (phone: Page) => {
  // Two taps within half a second count as one.
  await phone.waitForTimeout(600)
  await phone.getByRole('button', { name: '发送', exact: true }).click()
}
const say = async (phone: Page, text: string) => {
  await phone.getByPlaceholder('发消息...').fill(text)
  await send(phone)
}
const times = (phone: Page, text: string) => phone.getByText(text, { exact: true }).count()

test('a job seeker and an employer talk and exchange WeChat ids, whatever happens to the line', async () => {
  const [seeker, employer] = [await town.phone(2), await town.phone(3)]
  await seeker.goto(town.address + '/#/pages-vq/message/leavetab')
  await seeker.getByText('用户界面设计师').click()
  await seeker.getByPlaceholder('发消息...').waitFor()

  // The route and its query are both in the hash, so the search part of the URL would be empty.
  // For `#/a?x=1` the split leaves `x=1`.
  const query = new URLSearchParams(new URL(seeker.url()).hash.split('?')[1])
  const author = await seeker.evaluate(() => JSON.parse(localStorage.getItem('userid')!).vqUserId)
  // The employer opens the same conversation from the other side: the author is the seeker's id,
  // and the operation id is taken over from the seeker's page.
  const seat = new URLSearchParams({ author, shenfen: '3', toshenfen: '5', operationId: query.get('operationId')! })
  const conversation = `${town.address}/#/pages-vq/message/privateChat?${seat}`
  await employer.goto(conversation)
  await say(seeker, '好的，稍后发您')
  await employer.getByText('好的，稍后发您').waitFor()

  // What is written while the server is down stays in its field, and arrives once when it is sent again.
  await town.stopServer()
  await say(seeker, '明天下午可以面试')
  await seeker.getByText('消息发送失败，请重试').waitFor()
  expect(await seeker.getByPlaceholder('发消息...').inputValue()).toBe('明天下午可以面试')
  await town.startServer()
  await send(seeker)
  await employer.getByText('明天下午可以面试').waitFor()
  // One on each phone means that the repeated message was neither lost nor doubled.
  expect([await times(seeker, '明天下午可以面试'), await times(employer, '明天下午可以面试')]).toEqual([1, 1])

  // The question waits for the one who is away, and its card changes in place on both phones.
  const back = seeker.url()
  // Leaving the app closes its connections, so the request arrives while the seeker is away.
  await seeker.goto('about:blank')
  await employer.getByRole('button', { name: '交换微信' }).click()
  await employer.getByText('已向对方发起交换微信请求').waitFor()
  await seeker.goto(back)
  await seeker.getByRole('button', { name: '同意', exact: true }).click()
  await seeker.getByText('陈国栋的微信号').waitFor()
  await employer.getByText('wanqing_design').waitFor()
  expect(await times(employer, '已向对方发起交换微信请求')).toBe(0)
  expect(await employer.getByRole('button', { name: '复制微信号' }).count()).toBe(1)
})
