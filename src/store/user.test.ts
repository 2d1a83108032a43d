/*
 * Checks the user store through its actions and through localStorage, with a new Pinia and an
 * emptied storage before each test so that nothing saved by one test reaches the next.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { useUserStore } from './user'

beforeEach(() => {
  localStorage.clear()
  setActivePinia(createPinia())
})

// Saved values may be text or real numbers and booleans: '2' gives level 2, while 3 and 'abc'
// match none of the levels 0 to 2 and fall back to 0.
test.each([
  ['2', 'true', 2, true],
  [3, 'false', 0, false],
  ['abc', true, 0, true],
])("the text size is %j if the system's is %j", (size, follow, level, follows) => {
  localStorage.setItem('fontSizeValue', JSON.stringify(size))
  localStorage.setItem('followSystem', JSON.stringify(follow))
  const store = useUserStore()
  store.initFontSize()
  expect([store.fontSizeValue, store.followSystem]).toEqual([level, follows])
})

test('values of another app on the same origin are ignored', () => {
  localStorage.setItem('access_token', 'eyJhbGciOi.x.y')
  expect(useUserStore().isLogin).toBe(false)
})

test('contact data can be requested again after three hours', () => {
  vi.useFakeTimers()
  const store = useUserStore()
  store.setContactApply(7, 'tel', true)
  // One millisecond before the limit the request still counts. At exactly 10,800,000 ms it no
  // longer does.
  vi.advanceTimersByTime(10_800_000 - 1)
  expect([store.isContactApplyWithinThreeHours(7, 'tel'), store.hasAppliedContact(7, 'wechat')]).toEqual([true, false])
  vi.advanceTimersByTime(1)
  expect(store.isContactApplyWithinThreeHours('7', 'tel')).toBe(false)
  expect(store.hasAppliedContact('7', 'tel')).toBe(true)
})

test('logging out deletes all personal data, but not the text size', () => {
  const store = useUserStore()
  store.setToken('t')
  store.setUserInfo({ nickName: '小雨', userId: '1', passwordStatus: '2' })
  store.markVideoWatchedToday(7)
  store.setFontSize(1)
  expect([store.hasPassword, store.hasWatchedVideoToday('7')]).toEqual([true, true])
  store.forgetUser()
  expect([store.isLogin, store.userInfo, store.hasPassword, store.hasWatchedVideoToday(7)]).toEqual([
    ...[false, null, false, false],
  ])
  // Only setFontSize's key may be left, so forgetUser has to remove the personal keys and not save
  // empty values under them.
  expect(Object.keys(localStorage)).toEqual(['fontSizeValue'])
})
