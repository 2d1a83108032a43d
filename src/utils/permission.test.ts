/*
 * Opens pages in the running app and checks which ones the permission guard lets through for
 * guests, for users who are no longer single and for blocked accounts. The tests put the profile
 * and the account status into the storage, where the guard reads them at each navigation.
 */
import type { OwnProfile } from 'contract/lnq/profiles'
import { expect, test } from 'vitest'
import { isGuest } from '@/common/session'
import { currentPage, navigateTo } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { flush, openApp, screenText, tap } from '../../test/app'
import { refreshBlockedStatus } from './permission'

const SECURITY = '/pages/seting/anquan/anquan'
/**
 * The wait outlasts the 100 ms after which `openLogin` navigates.
 */
const open = async (url: string) => {
  const opened = await navigateTo(url)
  await flush(400)
  return opened
}

test('guests have to log in for the dating tabs and the medical records', async () => {
  await openApp(SECURITY)
  expect(await open('/pages-qf/healthfile/healthArchive')).toBe(false)
  // The pattern for medical records exempts `ruzhu` from the other doctor pages.
  expect(await open('/pages-qf/doctor/ruzhu?type=8')).toBe(true)
  expect(await open('/pages/seting/qiehuan/qiehuan')).toBe(false)
  expect(await open('/pages-lnq/mine/mine?from=1')).toBe(false)
  expect(screenText()).toContain('请先登录')
  expect(currentPage().route).toBe('/pages/login/login')
})

test('users who are no longer single read why profiles stay closed', async () => {
  await openApp(SECURITY)
  // The guard checks this before the login, so it applies to guests, too.
  storage.set('userInfo', { isSingle: '2' } as OwnProfile)
  expect(await open('/pages-lnq/index/userDetail/index?userId=7')).toBe(false)
  expect(screenText()).toContain('您已脱单')
  await tap('知道了')
})

test('a frozen account can only appeal or log out, and a banned one is logged out', async () => {
  await openApp(SECURITY, { as: 5 })
  // The quotes are intended: the guard has to read `"2"` as 2, a frozen account.
  storage.set('accountStatus', '"2"')
  expect(await open('/pages/seting/qiehuan/qiehuan')).toBe(false)
  expect(screenText()).toContain('当前账号已被冻结')
  await tap('知道了')
  await flush(400)
  expect(currentPage().route).toBe('/pages-lnq/mine/mine')
  await tap('设置')
  expect(screenText()).toContain('退出登录')

  // Loads the profile again, which overwrites the frozen status.
  await refreshBlockedStatus()
  expect(await open('/pages/seting/qiehuan/qiehuan')).toBe(true)

  storage.set('accountStatus', 3)
  storage.set('userInfo', { userId: '7' } as OwnProfile)
  // Only the banned account may vanish from this list. Account 8 stays available.
  storage.set('multiAccounts', JSON.stringify([{ userId: '7' }, { userId: '8' }]))
  await open('/pages/seting/qiehuan/qiehuan')
  await tap('确定')
  expect(isGuest()).toBe(true)
  expect(storage.get('multiAccounts')).toBe('[{"userId":"8"}]')
  // `forceLogout` opens the login page after 1500 ms.
  await flush(2000)
  expect(currentPage().route).toBe('/pages/login/login')
  expect(await open('/pages/login/zhuce')).toBe(true)
})
