/*
 * Shows messages in the running app and checks by the screen text how those with and without a
 * subject are shown, removed and replaced.
 */
import { expect, test } from 'vitest'
import { flush, openApp, screenText, tap } from '../../test/app'
import { removeMessages, showMessage } from './messages'

test("a message disappears with its subject, and the one below isn't shown again", async () => {
  await openApp('/pages/tabbar/home')
  await flush(1000)
  const show = (text: string, about?: string) => showMessage({ title: '', text, hint: '', about, open() {} })
  show('您好')
  await flush(10)
  show('附近有新的订单', '7')
  await flush(500)
  expect(screenText()).toContain('附近有新的订单')
  // The message without a subject stays in the list, so the drawer must still show it, although
  // its banner must not return.
  removeMessages('7')
  await flush(1000)
  expect(screenText()).not.toMatch(/附近有新的订单|您好/)
  await tap('查看收到的消息')
  expect(screenText()).toContain('您好')
  expect(screenText()).not.toContain('附近有新的订单')
  // The newest message about a subject replaces the earlier one.
  for (const text of ['师傅已接单', '师傅退回了您的订单']) show(text, '8')
  await flush(10)
  expect(screenText()).toContain('师傅退回了您的订单')
  expect(screenText()).not.toContain('师傅已接单')
})
