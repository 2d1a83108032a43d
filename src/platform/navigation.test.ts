/*
 * Checks how pages open, close and return by comparing the page stack, the URL hash and the screen
 * after each step. Most tests open the app at the login page, which leaves the home tab below it
 * in the stack. Opening resolves once the stack has changed, while the history, animations and the
 * lock against double taps settle later, so many steps are followed by `flush`.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { back, flush, openApp, screenText, tap, type } from '../../test/app'
import {
  closePage,
  currentPage,
  intercept,
  navigateBack,
  navigateTo,
  pageStack,
  refreshPage,
  reLaunch,
  redirectTo,
  switchTab,
} from './navigation'

const routes = () => pageStack().map(({ route }) => route)
const HOME = '/pages/tabbar/home'
const LOGIN = '/pages/login/login'

test('only registered pages open, and others change nothing', async () => {
  await openApp(LOGIN)
  // The second path differs from `LOGIN` only in its case. Routes are looked up exactly, so it is
  // refused as well.
  for (const path of ['/pages/nowhere', '/pages/Login/login']) expect(await navigateTo(path)).toBe(false)
  expect(await switchTab(LOGIN)).toBe(false)
  expect(routes()).toEqual([HOME, LOGIN])
  expect(screenText()).toContain('欢迎来到Novaru')
})

test("each page gets its own query, and records aren't part of the URL", async () => {
  await openApp(LOGIN)
  const proof = { phone: '13800000001', codepass: '1234' }
  await navigateTo('/pages/seting/anquan/loginPwd/password?from=a%26b' as string, { proof, step: 2, none: undefined })
  // The history is updated without being awaited, so the hash can lag behind the stack.
  await flush(400)
  expect(currentPage().query).toEqual({ from: 'a&b', proof, step: '2' })
  expect(location.hash).toContain('from=a%26b&step=2')
  expect(location.hash).not.toContain('1380')
  await navigateTo('/pages/seting/anquan/loginPwd/password')
  expect(
    pageStack()
      .slice(-2)
      .map(({ query }) => query.step),
  ).toEqual(['2', undefined])
})

test('records in an external URL are parsed, and other texts stay unchanged', async () => {
  await openApp(LOGIN)
  const form = encodeURIComponent('{"id":17,"name":"a&b"}')
  // Only valid JSON is parsed: `{a` stays text, and so does the plain `2`. The number in the
  // record becomes `'17'`, but those in the list stay numbers.
  await navigateTo(`/pages/seting/anquan/loginPwd/password?form=${form}&list=[1,2]&title="创业"&note={a&step=2`)
  expect(currentPage().query).toEqual({
    form: { id: '17', name: 'a&b' },
    list: [1, 2],
    title: '创业',
    note: '{a',
    step: '2',
  })
})

test('a name that looks like a record stays a string, also in a URL', async () => {
  await openApp(LOGIN)
  const query = { name: '[1]', text: '"好"', note: '{a' }
  await navigateTo('/pages/seting/anquan/loginPwd/password' as string, query)
  await flush(400)
  expect(currentPage().query).toEqual(query)
  // Passes no query objects, so the texts must come back from the hash alone, without `[1]`
  // turning into a list.
  expect(await redirectTo(location.hash.slice(1))).toBe(true)
  expect(currentPage().query).toEqual(query)
})

test('tabs stay open, other pages are closed, and the lowest page leads to the home tab', async () => {
  await openApp(LOGIN)
  const home = pageStack()[0].instance
  const end = vi.fn()
  currentPage().onEnd(end)
  await switchTab(HOME)
  expect(end).toHaveBeenCalledOnce()
  expect(pageStack()[0].instance).toBe(home)
  // Also ends the hidden tabs, so the login page is the only one left. Going back then has nothing
  // to uncover and opens the parent page instead.
  await reLaunch(LOGIN)
  await flush()
  navigateBack()
  await flush()
  expect(routes()).toEqual([HOME])
  await redirectTo(LOGIN)
  expect(routes()).toEqual([LOGIN])
})

test('an interceptor can prevent a page from opening, and a double tap opens it once', async () => {
  await openApp(LOGIN)
  let closed = true
  // Interceptors stay registered, so `closed` switches this one off later.
  intercept(({ path }) => !(closed && path === '/pages/login/zhuce'))
  await tap('去注册')
  expect(currentPage().route).toBe(LOGIN)
  closed = false
  await flush(1000)
  // Not awaited, so that the second tap comes while the URL is still locked by the first.
  void tap('去注册')
  await tap('去注册')
  await flush(400)
  expect(routes()).toEqual([HOME, LOGIN, '/pages/login/zhuce'])
  await back()
  expect(currentPage().route).toBe(LOGIN)
})

test('the input stays while another page is open', async () => {
  await openApp(LOGIN)
  await type('手机号', '13800000002')
  await tap('去注册')
  await back()
  expect(document.querySelector<HTMLInputElement>('input[placeholder="手机号"]')?.value).toBe('13800000002')
})

test('a page closed by a back gesture is not animated again', async () => {
  await openApp(LOGIN)
  // The same URL is ignored until 500 ms after loading, so the second round needs the waits of
  // 1000 ms to open the page again.
  for (const isGesture of [false, true]) {
    await navigateTo('/pages/login/zhuce')
    await flush(1000)
    const closed = currentPage()
    const event = new PopStateEvent('popstate', { state: history.state })
    window.dispatchEvent(Object.assign(event, { hasUAVisualTransition: isGesture }))
    expect(currentPage().route).toBe(LOGIN)
    expect(closed.moving).toBe(isGesture ? '' : 'out')
    await flush(1000)
  }
})

test('a page can handle the back button itself', async () => {
  await openApp(LOGIN)
  await navigateTo('/pages-vq/tabbar/index')
  await flush(400)
  await back()
  // By default, going back would have stopped at the login page.
  expect(routes()).toEqual([HOME])
})

test('the back button closes a dialog before its page', async () => {
  await openApp('/pages-lnq/news/chatFrame/chatFrame?id=1&type=teacher&name=xiaozhushou', { as: 1 })
  const press = async () => {
    dispatchEvent(new PopStateEvent('popstate', { state: history.state }))
    await flush(400)
  }
  await tap('表情')
  const chat = currentPage()
  // The first press finds an open overlay and closes only that. The second finds none and reaches
  // the page.
  await press()
  expect(document.querySelector('[aria-label="表情"]')?.ariaExpanded).toBe('false')
  expect(currentPage()).toBe(chat)
  await press()
  expect(currentPage().route).toBe(HOME)
})

test("listeners of a component are removed with it, and an error in one doesn't affect others", async () => {
  await openApp(LOGIN)
  const page = currentPage()
  // `fail` is declared below, so the arrow function looks it up only when the listener runs.
  const [block, faulty, other] = [vi.fn(), vi.fn().mockImplementation(() => fail()), vi.fn()]
  const fail = () => {
    throw new Error('gone')
  }
  const report = vi.spyOn(globalThis, 'reportError').mockImplementation(() => {})
  // Stands in for a component: listeners added inside the scope are tied to its disposal.
  const scope = effectScope()
  scope.run(() => {
    page.onShow(block)
    page.onEnd(block)
  })
  page.onShow(faulty)
  page.onShow(other)
  // Runs the `onEnd` listener at once and drops the `onShow` one, so the single call of `block`
  // comes from here and not from the page's return.
  scope.stop()
  expect(block).toHaveBeenCalledOnce()
  await navigateTo('/pages/login/zhuce')
  await flush(400)
  await back()
  expect([block, faulty, other].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1])
  expect(report).toHaveBeenCalledOnce()
  expect(location.hash).toBe('#' + LOGIN)
  report.mockRestore()
})

test('a page can be closed while others are above it', async () => {
  await openApp(LOGIN)
  const page = currentPage()
  await navigateTo('/pages/login/zhuce')
  await flush(400)
  // The second call must do nothing. The page's index is then -1, and `splice(-1, 1)` would remove
  // the top page instead.
  for (let time = 0; time < 2; time++) closePage(page)
  expect(routes()).toEqual([HOME, '/pages/login/zhuce'])
})

test('an error during a refresh is shown, and the page moves back', async () => {
  await openApp(LOGIN)
  const page = currentPage()
  // Hooks are read from `$options` at each call. A rejected promise goes to the registry's
  // `showError`, so the refresh still ends.
  page.instance!.$options.onPullDownRefresh = () => Promise.reject({ msg: '系统繁忙' })
  await refreshPage(page)
  expect(screenText()).toContain('系统繁忙')
  expect(page.isRefreshing).toBe(false)
})

test('sheets and dialogs use the colours and text size of the page below', async () => {
  const look = () =>
    ['--accent', '--page-text-size'].map((name) => document.documentElement.style.getPropertyValue(name))
  await openApp('/pages/login/login')
  const common = look()
  await navigateTo('/pages-lnq/mine/systemSetting/aboutUs/aboutUs')
  // The values are read from the root's inline style, so `var()` comes back as written, not
  // resolved.
  expect(look()).toEqual(['#ce1373', 'var(--dating-text-size)'])
  navigateBack()
  await flush(1000)
  expect(look()).toEqual(common)
})
