/*
 * Runs the app as seeded person 4 and follows one push message while the page is hidden, shown,
 * and hidden and shown again. Speech is mocked, so a check can pair the number of spoken calls
 * with the text on the screen.
 */
import { expect, test, vi } from 'vitest'
import { flush, openApp, screenText } from '../../test/app'
import { seededPerson } from '../../backend/seed/people'
import { pushMessage } from '../../backend/shared/talk/notices'

test('a message that arrives in the background is read aloud once, and shown when the user returns', async () => {
  const speak = vi.fn()
  vi.stubGlobal('speechSynthesis', { speak })
  vi.stubGlobal('SpeechSynthesisUtterance', class {})
  // Both properties change before the event is sent, because the event alone wouldn't alter what
  // the page reports.
  const setHidden = async (isHidden: boolean) => {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
    vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(isHidden ? 'hidden' : 'visible')
    document.dispatchEvent(new Event('visibilitychange'))
    await flush(1000)
  }
  await openApp('/pages/tabbar/home', { as: 4 })
  await setHidden(true)
  pushMessage(seededPerson(4).id, '新订单', '附近有新的订单', { type: '3' }, { aloud: '您有新的订单' })
  await flush(1000)
  expect([speak.mock.calls.length, screenText().includes('附近有新的订单')]).toEqual([1, false])
  await setHidden(false)
  expect([speak.mock.calls.length, screenText().includes('附近有新的订单')]).toEqual([1, true])
  // The message was confirmed, so it isn't shown again.
  await flush(10_000)
  // Hiding and returning once more gives a repeated delivery the chance to appear.
  await setHidden(true)
  await setHidden(false)
  expect(screenText()).not.toContain('附近有新的订单')
})
