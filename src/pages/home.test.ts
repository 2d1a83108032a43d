/*
 * Plays through the start of the app and the use of its home tab: the start page, notices, planets
 * that open mini-apps, updates and the ways back. Each test opens the app, drives it with taps and
 * navigation, and lets time pass with `flush` before it checks the route, the page stack or the
 * visible text. Some tests swap `globalThis.fetch` for a while and put the saved function back
 * themselves. The planet switches are an object shared with the backend and are changed in place.
 */
import { expect, test, vi } from 'vitest'
import { endSession } from '@/common/session'
import {
  currentPage,
  navigateBack,
  navigateTo,
  pageStack,
  reLaunch,
  switchTab,
  systemBack,
} from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { planets as open } from '../../backend/shared/switches'
import { flush, openApp, screenText, tap } from '../../test/app'

const HOME = '/pages/tabbar/home'
/**
 * Reads the state of the current page's instance through a cast, so the type checker won't notice
 * if the home page renames `visiblePlanets` or `centreIndex`.
 */
const home = () => currentPage().instance as unknown as { visiblePlanets: { name: string }[]; centreIndex: number }
const planetsShown = () => home().visiblePlanets
const centralPlanet = () => planetsShown()[home().centreIndex].name

test('the start page opens the home tab once, and other pages stay open', async () => {
  await openApp('/pages/seting/guanyu')
  await reLaunch('/pages/fanye')
  // Pins the delay to exactly three seconds: the start page is still there after 2999 ms and gone
  // one millisecond later.
  await flush(2999)
  expect(currentPage().route).toBe('/pages/fanye')
  await flush(1)
  expect(currentPage().route).toBe(HOME)

  await reLaunch('/pages/fanye')
  await flush(1000)
  // The start page is left after one of its three seconds. The 5000 ms that follow go past its
  // deadline, so a timer that was still active would replace the opened page.
  await navigateTo('/pages/seting/xinxi/userxieyi')
  await flush(5000)
  expect(currentPage().route).toBe('/pages/seting/xinxi/userxieyi')

  const backend = globalThis.fetch
  // Every request is rejected while the start page is shown, so the home tab has to open without
  // any response.
  globalThis.fetch = vi.fn().mockRejectedValue(new TypeError('no network'))
  await reLaunch('/pages/fanye')
  await flush(3000)
  globalThis.fetch = backend
  expect(currentPage().route).toBe(HOME)
  // The services backend has responded before, so all mini-apps stay visible.
  expect(planetsShown()).toHaveLength(7)
})

test('a notice has to be confirmed once before the home tab can be used', async () => {
  await openApp('/pages/seting/guanyu', { as: 4 })
  await reLaunch('/pages/fanye')
  await flush(5000)
  expect(screenText()).toContain('欢迎来到Novaru')
  await tap('确认')
  expect(currentPage().route).toBe(HOME)

  // The confirmation given above has to outlast a second start.
  await reLaunch('/pages/fanye')
  await flush()
  expect(screenText()).not.toContain('欢迎来到Novaru')
})

test('closed planets say so, some need a login, and others open and are in the centre afterwards', async () => {
  endSession()
  // The change stays in the shared object until it is set to true again below, where the relaunch
  // shows the home tab anew.
  Object.assign(open, { Pimzel: false })
  await openApp(HOME)
  await tap('儿童视频 Pimzel')
  expect(screenText()).toContain('敬请期待！')

  Object.assign(open, { Pimzel: true })
  await reLaunch(HOME)
  await flush()
  await tap('缘分情感 Lunetta')
  expect(currentPage().route).toBe('/pages/login/login')
  navigateBack()
  await flush(1000)

  await tap('服务招聘 Novaru')
  // This tap comes while the first planet is still opening and must have no effect: the route
  // checked below belongs to Novaru, not to Dorsena.
  await tap('学习教育 Dorsena')
  await flush(1400)
  expect(currentPage().route).toBe('/pages-vq/tabbar/index')
  await flush(5000)
  // Mini-apps store this when they close, so that the home tab plays an animation.
  storage.set('homeReturnAnim', { index: -1, list: 'dataList', size: 320, name: 'Faroshi', t: Date.now() })
  await switchTab(HOME)
  await flush()
  expect(centralPlanet()).toBe('Faroshi')
  expect(storage.get('homeReturnAnim')).toBe('')
})

test('a guest who opens the knowledge tab has to log in first', async () => {
  await openApp('/pages/tabbar/my')
  await tap('知识')
  // Home lies below the login page, so going back from the login doesn't lead to the tab that
  // requires it.
  expect(pageStack().map(({ route }) => route)).toEqual([HOME, '/pages/login/login'])
})

test('leaving the home tab cancels an opening animation', async () => {
  await openApp(HOME)
  await tap('服务招聘 Novaru')
  // No time passes between the tap and this switch, so the animation is still pending when the tab
  // is left.
  await switchTab('/pages/tabbar/my')
  await flush(5000)
  expect(pageStack().map(({ route }) => route)).toEqual(['/pages/tabbar/my'])
})

test('a new version is offered until it is installed or the app is closed', async () => {
  await openApp('/pages/seting/guanyu')
  const backend = globalThis.fetch
  globalThis.fetch = async (url, init) => {
    if (!String(url).endsWith('AppVersion/appversion')) return backend(url, init)
    // The answer depends on the request: `updateType` 1 gets the text "true", and other values get
    // the number 1.
    return Response.json({
      code: 200,
      data: { is_update: JSON.parse(String(init?.body)).updateType === 1 ? 'true' : 1 },
    })
  }
  await reLaunch(HOME)
  await flush(300)
  globalThis.fetch = backend
  // Going back must not dismiss the offer, so the update page is still the current one afterwards.
  systemBack()
  await flush(500)
  expect(currentPage().route).toBe('/pages/app-update')
  await tap('立即升级')
  expect(currentPage().route).toBe(HOME)
})

test.each(['vq', 'frs', 'qf', 'dvq'])(
  "the phone's back button leads from pages-%s to the home tab",
  async (miniApp) => {
    await openApp('/pages/tabbar/my', { as: 1 })
    await navigateTo(`/pages-${miniApp}/tabbar/index`)
    await flush(500)
    systemBack()
    await flush(500)
    // Compares the whole stack: neither the mini-app's page nor the tab that was opened first may
    // remain below home.
    expect(pageStack().map(({ route }) => route)).toEqual([HOME])
  },
)
