import { afterAll, expect, test } from 'vitest'
import { DOCTOR } from 'records/zvra/providers'
import { seededPerson } from '../seed/people'
import { openBackends } from '../testing'
import { advise } from './advice'
import { providers } from './providers'

const backends = openBackends()
afterAll(() => backends.app.close())

const ask = (question: string, attachments = {}) => {
  const answer = advise(question, attachments)
  return typeof answer === 'string' ? { text: answer, then: undefined } : answer
}

test('only emergencies are sent to 120', () => {
  for (const question of [
    '胸口疼，出冷汗',
    '爸爸突然说话不清，嘴歪了',
    '孩子误服了降压药',
    '喘不上气怎么办',
    '孩子高烧41度抽了',
    '我头很晕，眼前发黑',
    '老人嘴巴歪了，右边胳膊没力气',
    '奶奶摔倒后叫不应',
    '鼻血一直止不住',
    '他吃了一瓶安眠药',
  ])
    expect(ask(question).text, question).toContain('请现在就拨打 120')
  for (const question of [
    '孩子肚子疼',
    '上午抽了血，报告怎么看',
    '晚上腿抽筋',
    '发烧38度要吃药吗',
    '颈椎病看什么科？',
    '血糖高，还能吃水果吗？',
    '推荐医生',
  ])
    expect(ask(question).text, question).not.toContain('请现在就拨打 120')
})

test("the medical advisor quotes doctors, recommends suitable ones, and says what it can't answer", () => {
  expect(ask('血糖高，还能吃水果吗？').text).toContain('《血糖高，水果还能吃吗》')
  const { then } = ask('我有高血压请帮我推荐医生')
  const { map, list } = (then as { data: { map: { str: string }; list: { zvraKeshiDTO: unknown }[] } }).data
  expect(map.str).toBe('高血压')
  expect(list.every(({ zvraKeshiDTO }) => JSON.stringify(zvraKeshiDTO).includes('高血压'))).toBe(true)
  expect(ask('量子力学是什么').text).toContain('没有找到可靠的内容')
  expect(ask('', { img: '/uploads/x.jpg' }).text).toContain('看不懂图片')
})

test('the medical advisor quotes users as soon as they are doctors', async () => {
  const article = { title: '喝醋根治阑尾炎', content: '阑尾炎不用去医院。', category2Id: '101', status: 1 }
  expect(await (await backends.logIn(16)).request('zvra/article', article)).toMatchObject({ code: 0 })
  const isQuoted = () => ask('阑尾炎怎么根治').text.includes('喝醋')
  expect(isQuoted()).toBe(false)
  const { id: _, ...doctor } = providers.first({ type: DOCTOR })!
  providers.add({ ...doctor, personId: seededPerson(16).id })
  expect(isQuoted()).toBe(true)
})

test('the medical advisor is free and continues the same conversation', async () => {
  const { token } = await backends.logIn(2)
  const socket = backends.open('vaxi-api/gpt-websocket', token)
  socket.send({ str: '推荐医生', type: '1', flage: 1, requestId: '7' })
  await expect.poll(() => socket.frames.at(-1), { timeout: 5000 }).toBe('[DONE]')
  expect(socket.frames[0].output.requestId).toBe('7')
  expect(socket.frames.at(-2)).toMatchObject({ code: 0, data: { list: expect.any(Array) } })
})
