/*
 * Plays one side of a conversation through the pages and the other through direct requests and a
 * socket. What the page shows is compared with the history that the backend returns to the other
 * user, so a message that only looks sent is noticed. The first test covers a lost connection, the
 * second a refusal after the user was removed from a group.
 */
import { expect, test } from 'vitest'
import { flush, openApp, otherUsers, screenText, tap, type, withoutNetwork } from '../../../test/app'

const [LIN, YE] = [1, 12]
/**
 * The tests know users only by position, so the id is read from the answer to a login.
 */
const idOf = async (position: number) => (await otherUsers().logIn(position)).map.xwUserId as string

test('two relatives write to each other, and unsent messages can be sent later', async () => {
  await openApp('/pages-kvr/message/message', { as: LIN })
  await tap('叶小满')
  expect(screenText()).toMatch(/叶小满[^]*小禾的新年衣服买了吗/)
  for (const line of document.querySelectorAll('.chat-view .line'))
    expect(line.querySelector('.user-face')).toBeTruthy()
  await type('发送消息', '周六几点到？')
  await tap('发送')
  const ye = await otherUsers().logIn(YE)
  const yeSocket = otherUsers().open(`vaxi-api/qpapi/chat/${await idOf(YE)}`, ye.token)
  // Read as the other user, so it shows what was really stored and not what the sender's page
  // displays.
  const history = async () =>
    (await ye.request('qpapi/chat/privateHistory', { friendId: await idOf(LIN), limit: 10 })).data
  expect((await history()).at(-1).payload.text).toBe('周六几点到？')

  const reply = { messageId: 'x', type: 'text', payload: { text: '十点' }, receiverId: await idOf(LIN) }
  yeSocket.send(reply)
  await flush()
  expect(screenText()).toContain('十点')

  await withoutNetwork(async () => {
    await type('发送消息', '路上小心')
    await tap('发送')
    await flush(4000)
  })
  expect(screenText()).toContain('发送失败')
  // The reply is still the newest stored message, so the one marked as failed hasn't reached the
  // backend.
  expect((await history()).at(-1).payload.text).toBe('十点')
  await flush(4000)
  await tap('发送失败')
  await tap('重新发送')
  await flush(4000)
  expect((await history()).at(-1).payload.text).toBe('路上小心')
  expect(document.querySelector('[aria-label=发送失败]')).toBeNull()
})

test("line breaks are kept, and a removed member reads why messages can't be sent", async () => {
  const ye = await otherUsers().logIn(YE)
  await ye.request('GET qpapi/qinyouqun/createQun', { userid: '', list: JSON.stringify([await idOf(LIN)]) })
  const [{ id }] = (await ye.request('qpapi/qinyouqun/searchByUserId')).data
  await openApp('/pages-kvr/qin/qinyouqun', { as: LIN, query: { shuju: id } })
  await flush(500)
  await type('发送消息', '周六聚餐')
  // The event has to be cancelable. Otherwise defaultPrevented would stay false even if the page
  // suppressed the key, and the check below would prove nothing.
  const enter = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true })
  document.querySelector('textarea')!.dispatchEvent(enter)
  expect(enter.defaultPrevented).toBe(false)
  await tap('发送')
  await flush(500)
  expect((await ye.request('qpapi/chat/history', { groupId: id, last: 0 })).data).toHaveLength(1)

  await ye.request('GET qpapi/qinyouqun/deleteByUser', { userId: await idOf(LIN), qunId: id })
  await type('发送消息', '几点？')
  await tap('发送')
  await flush(500)
  // The page was open during the removal. After the refused message the input field is gone, and
  // the message can be deleted but not sent again.
  expect(screenText()).toContain('您已不在该群聊中')
  expect(document.querySelector('textarea')).toBeNull()
  await tap('发送失败')
  expect(screenText()).not.toContain('重新发送')
  await tap('删除')
  expect(screenText()).not.toContain('几点？')

  await ye.request('GET qpapi/qinyouqun/addQunUser', { qunId: id, userId: JSON.stringify([await idOf(LIN)]) })
  // The page isn't reopened after the user is added again, so it has to bring back the input field
  // by itself within this time.
  await flush(5000)
  await type('发送消息', '我回来了')
  await tap('发送')
  await flush(500)
  // Two and not three: 周六聚餐 and 我回来了 are stored, while 几点？ was refused and then deleted on the
  // page.
  expect((await ye.request('qpapi/chat/history', { groupId: id, last: 0 })).data).toHaveLength(2)
})
