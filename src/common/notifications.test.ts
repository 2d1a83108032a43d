import { expect, test, vi } from 'vitest'
import { flush, openApp, screenText, tap } from '../../test/app'
import { storage } from '../platform/storage'
import { requset } from '../utils/requset'
import { allowNotifications } from './notifications'
import { userId } from './session'

const QUESTION = '应用想给您发送通知'

test('an installed app asks for notifications once, and only a refusal counts as one', async () => {
  const requestPermission = vi.fn(async () => 'granted')
  vi.stubGlobal('Notification', { permission: 'default', requestPermission })
  await openApp('/pages/tabbar/home', { as: 1 })
  await flush(1000)
  await allowNotifications()
  expect(screenText()).not.toContain(QUESTION)

  vi.stubGlobal('navigator', Object.create(navigator, { standalone: { value: true } }))
  const loadSwitch = async () => {
    document.dispatchEvent(new Event('visibilitychange'))
    await flush(500)
    return (await requset({ url: 'member/selectMember', data: { userid: userId('vq') } })).data?.message16
  }
  // The browser has withdrawn an earlier permission.
  storage.set('permission:notifications', 'granted')
  void allowNotifications()
  await flush(500)
  expect([screenText().includes(QUESTION), await loadSwitch()]).toEqual([true, 1])
  await tap('不允许')
  await flush(500)
  void allowNotifications()
  await flush(500)
  expect([screenText().includes(QUESTION), await loadSwitch()]).toEqual([false, 0])
  expect(requestPermission).not.toHaveBeenCalled()
})
