/*
 * Drives `allowNotifications` through the whole app, first in a browser tab and then as an
 * installed app. The stubbed backend records the last `message16` it was sent, which tells whether
 * the app reports notifications as on (1) or off (0).
 */
import { expect, test, vi } from 'vitest'
import { flush, openApp, screenText, tap } from '../../test/app'
import { stubBackend } from '../../test/stub-backend'
import { storage } from '../platform/storage'
import { allowNotifications } from './notifications'

const QUESTION = '应用想给您发送通知'

test('an installed app asks for notifications once, and only a refusal counts as one', async () => {
  let message16: unknown
  const backend = stubBackend({
    paths: { 'POST vqapp/member/updateYinTiShi': (data) => void (message16 = data.message16) },
  })
  // Would grant the permission at once. It must stay uncalled, because the user refuses the app's
  // own question first.
  const requestPermission = vi.fn(async () => 'granted')
  vi.stubGlobal('Notification', { permission: 'default', requestPermission })
  await openApp('/pages/tabbar/home', { as: 1, at: backend })
  await flush(1000)
  await allowNotifications()
  expect(screenText()).not.toContain(QUESTION)

  // From here on the app counts as installed. The copy inherits everything else from the real
  // `navigator`.
  vi.stubGlobal('navigator', Object.create(navigator, { standalone: { value: true }, onLine: { value: true } }))
  const loadSwitch = async () => {
    document.dispatchEvent(new Event('visibilitychange'))
    await flush(500)
    return message16
  }
  // The browser has withdrawn an earlier permission.
  storage.set('permission:notifications', 'granted')
  // Not awaited, as the promise stays pending until the question is answered.
  void allowNotifications()
  await flush(500)
  // While the question is open, the switch is still 1: no answer is not a refusal.
  expect([screenText().includes(QUESTION), await loadSwitch()]).toEqual([true, 1])
  await tap('不允许')
  await flush(500)
  void allowNotifications()
  await flush(500)
  expect([screenText().includes(QUESTION), await loadSwitch()]).toEqual([false, 0])
  expect(requestPermission).not.toHaveBeenCalled()
})
