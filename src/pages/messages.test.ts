/*
 * Follows one chat message from a master to the customer whose message tab is already open. A
 * second user logs in beside the app, requests a session with the customer and sends a line
 * through a websocket. The customer's row is then checked before and after it is opened.
 */
import { expect, test } from 'vitest'
import { back, flush, openApp, otherUsers, screenText, tap } from '../../test/app'

test("a master's message appears in the customer's message tab immediately, and opening it marks it as read", async () => {
  await openApp('/pages/tabbar/shopping', { as: 1 })
  await flush(500)
  const zhou = await otherUsers().logIn(4)
  const { data: customer } = await otherUsers()
    .logIn(1)
    .then(({ map }) => ({ data: map.vqappUserId }))
  // The customer is addressed by `vqappUserId`, which a separate login as that user provides.
  const seat = { fromType: 4, toType: 5, toMemberId: customer }
  const { sessionId } = (await zhou.request('vqapp/chat/getSession', seat)).data
  const line = otherUsers().open(`vaxi-api/vqapp/websocket/chatLog/${zhou.map.vqappUserId}/${sessionId}`, zhou.token)
  line.send({ flag: 0, title: '我到楼下了[微笑]', content: '我到楼下了[微笑]' })
  await flush()
  // Searches the document again on each call, because the row disappears and returns when the
  // group of chats changes.
  const row = () =>
    [...document.querySelectorAll<HTMLElement>('.chat-row')].find((row) => row.textContent!.includes('周大勇'))
  expect(row()?.textContent).toContain('我到楼下了')
  // The code in brackets has to become a picture that keeps the code as its alternative text.
  expect(row()?.querySelector('[alt="[微笑]"]')).toBeTruthy()
  expect(row()?.textContent).toContain('新消息')

  await tap('寻医问诊')
  expect(screenText()).toContain('顾怀仁')
  expect(row()).toBeUndefined()
  await tap('生活服务')
  row()!.click()
  await flush(600)
  expect(screenText()).toContain('我到楼下了')
  await back()
  expect(row()?.textContent).not.toContain('新消息')
})
