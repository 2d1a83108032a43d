import { expect, test } from 'vitest'
import { openApp, others, pass, screenText, tap, type, withoutNetwork } from '../../../test/app'

const [LIN, YE] = [1, 12]
const idOf = async (position: number) => (await others().logIn(position)).map.xwUserId as string

test('two relatives write to each other; what finds no line stays as unsent, and goes out later', async () => {
  await openApp('/pages-kvr/message/message', { as: LIN })
  await tap('叶小满')
  expect(screenText()).toMatch(/叶小满[^]*小禾的新年衣服买了吗/)
  await type('发送消息', '周六几点到？')
  await tap('发送')
  const ye = await others().logIn(YE)
  const line = others().open(`vaxi-api/qpapi/chat/${await idOf(YE)}`, ye.token)
  const history = async () => (await ye.ask('qpapi/chat/privateHistory', { friendId: await idOf(LIN), limit: 10 })).data
  expect((await history()).at(-1).payload.text).toBe('周六几点到？')

  const answer = { messageId: 'x', type: 'text', payload: { text: '十点' }, receiverId: await idOf(LIN) }
  line.send(answer)
  await pass()
  expect(screenText()).toContain('十点')

  await withoutNetwork(async () => {
    await type('发送消息', '路上小心')
    await tap('发送')
    await pass(4000)
  })
  expect(screenText()).toContain('发送失败')
  expect((await history()).at(-1).payload.text).toBe('十点')
  await pass(4000)
  await tap('发送失败')
  await tap('重新发送')
  await pass(4000)
  expect((await history()).at(-1).payload.text).toBe('路上小心')
  expect(document.querySelector('[aria-label=发送失败]')).toBeNull()
})
