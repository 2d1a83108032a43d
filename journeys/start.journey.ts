/*
 * Checks how the app starts and keeps its state when the server, the network, the cache or the
 * app's own files fail. The tests share one app but take fresh phones, so storage and history
 * begin anew in each. Failures come from two sides: stopping the server affects every phone,
 * whereas intercepted routes affect a single one. Tests that stop the server therefore must not
 * run concurrently with others.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { seededPerson } from '../backend/seed/people'
import { pushMessage } from '../backend/shared/talk/notices'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

test('a login survives a restart of app and server, and a failed login keeps what was typed', async () => {
  const phone = await testApp.phone()
  await phone.goto(testApp.address + '/#/pages/login/login')
  await phone.getByPlaceholder('手机号').fill('13800000002')
  await phone.getByPlaceholder('密码').fill('Novaru2026')
  await phone.getByText('我已阅读并同意').click()

  await testApp.withoutServer(async () => {
    await phone.getByRole('button', { name: '登录', exact: true }).click()
    await phone.getByText('网络异常，请重试').waitFor()
  })
  expect(await phone.getByPlaceholder('手机号').inputValue()).toBe('13800000002')

  // Keeps the second tap clearly apart from the failed one, as quick repeated taps may count as
  // one.
  await phone.waitForTimeout(600)
  await phone.getByRole('button', { name: '登录', exact: true }).click()
  await phone.getByRole('button', { name: '确认' }).click()
  await phone.getByRole('button', { name: 'Lunetta' }).waitFor()

  await testApp.withoutServer()
  await phone.reload()
  // Asks the server with the stored token, because the page alone could show a name that it had
  // saved. The answer proves that the token is still valid after the restart.
  const me = await phone.evaluate(async () => {
    const token = JSON.parse(localStorage.getItem('access_token')!)
    return (await (await fetch('/vaxi-api/vj/userInfo', { headers: { token } })).json()).data.nickname
  })
  expect(me).toBe('苏婉清')
})

test('a push message that arrived while the app was closed appears after the start', async () => {
  const phone = await testApp.phone(2)
  await phone.goto('about:blank')
  // Called directly in the test's process while the phone shows a blank page, so no open app can
  // receive it.
  pushMessage(seededPerson(2).id, '陈医生', '更正：每天半片', { type: '3' })
  await phone.goto(testApp.address)
  await phone.getByText('更正：每天半片').waitFor()
})

test('an interrupted start shows a message and continues once the connection is back', async () => {
  // The connection breaks at the first request for any code, for shared code, or for the code of the opened page.
  for (const [lost, place, button] of [
    [/assets/, '/', '缘分情感 Lunetta'],
    [/assets\/shared/, '/', '缘分情感 Lunetta'],
    [/assets\/pages/, '/#/pages/login/login', '登录'],
  ] as const) {
    const phone = await testApp.phone()
    let isDown = false
    await phone.route('**/*', (route) => {
      // Once down, the connection stays down: the first matching request and all later ones are
      // aborted. With the last pattern, shared code still loads, and the break comes at the first
      // page file.
      isDown ||= lost.test(route.request().url())
      return isDown ? route.abort() : route.continue()
    })
    // Returns as soon as the navigation is committed. Waiting for the load event would depend on
    // the very requests that are aborted.
    await phone.goto(testApp.address + place, { waitUntil: 'commit' })
    await phone.getByText('网络异常，正在重新连接…').waitFor()
    await phone.unrouteAll()
    await phone.getByRole('button', { name: button, exact: true }).waitFor()
    await phone.context().close()
  }
})

test('an app that was opened before also starts offline', async () => {
  const phone = await testApp.phone()
  await phone.goto(testApp.address)
  await phone.getByRole('button', { name: 'Lunetta' }).waitFor()
  // The start page is cached in the background. Going offline before it is stored would leave
  // nothing to start from.
  await phone.waitForFunction(() => caches.match('/', { cacheName: 'start' }))
  await phone.goto('about:blank')
  await testApp.withoutServer(async () => {
    await phone.goto(testApp.address)
    // Offline, either the planets or the message for a failed start may appear. Once the server is
    // back, the planets have to be there in both cases.
    await phone.locator('.planet, #stranded').first().waitFor()
  })
  await phone.getByRole('button', { name: 'Lunetta' }).waitFor()
})

test('a saved picture that the phone has deleted is loaded from its original URL', async () => {
  const phone = await testApp.phone()
  await phone.goto(testApp.address + '/#/pages/login/login')
  // Until the service worker controls the page, requests for saved pictures would bypass it.
  await phone.waitForFunction(() => navigator.serviceWorker.controller)
  const width = (address: string) =>
    phone.evaluate(async (src) => {
      const picture = Object.assign(new Image(), { src })
      // Decoding rejects for a picture that can't be loaded. The error is dropped because the
      // width of 0 already tells the result.
      await picture.decode().catch(() => undefined)
      return picture.naturalWidth
    }, address)
  // Nothing is saved under this name, so the first address falls back to its `from` parameter, and
  // the second has no fallback.
  expect(await width('/saved/gone?from=%2Ffavicon.png')).toBeGreaterThan(0)
  expect(await width('/saved/gone')).toBe(0)
  // `from` may only load pictures, or a link to the app could lead to another site.
  await phone.goto(testApp.address + '/saved/gone?from=%2Fhybrid%2Fhtml%2Fpost%2Findex.html').catch(() => undefined)
  expect(phone.url()).not.toContain('hybrid/html/post/index')
})

test("the login page of a public network doesn't replace open pages", async () => {
  const phone = await testApp.phone()
  await phone.goto(testApp.address + '/#/pages/login/login')
  await phone.getByPlaceholder('手机号').fill('13800000002')
  // Like a hotel's login page, this answers every request successfully with HTML, even those for
  // scripts. Checking for failed requests alone wouldn't notice it.
  await phone.route('**/*', (route) => route.fulfill({ contentType: 'text/html', body: '<p>Welcome to our hotel</p>' }))
  // Changing the hash inside the page keeps the document, and with it the typed number that is
  // checked below.
  await phone.evaluate(() => (location.hash = '#/pages/seting/guanyu'))
  await phone.getByText('网络异常，请重试').waitFor()
  expect(await phone.getByPlaceholder('手机号').inputValue()).toBe('13800000002')
})

test('a URL entered during or after the start opens its page, and back returns to the previous one', async () => {
  const phone = await testApp.phone()
  const visit = (path: string) => phone.goto(`${testApp.address}/#/pages/${path}`)
  await phone.goto(testApp.address, { waitUntil: 'commit' })
  await visit('login/login')
  await phone.getByText('去注册').waitFor()
  expect(await phone.locator('.splash').count()).toBe(0)

  await visit('login/zhuce')
  await phone.getByText('去登录').waitFor()
  // An unknown page leads back to the one before it and must not leave an entry in the history, or
  // the next step back would not reach the login page.
  await visit('nowhere')
  await phone.waitForURL('**/login/zhuce')
  await phone.goBack()
  await phone.getByText('去登录').waitFor({ state: 'detached' })
  expect(phone.url()).toContain('/pages/login/login')
  // The app ignores opening the same page again within half a second.
  await phone.waitForTimeout(500)
  await phone.goForward()
  await phone.getByText('去登录').waitFor()

  await visit('tabbar/my')
  // While the history goes back to its first entry, the URL is briefly that of the old page.
  await phone.waitForFunction(() => history.state?.depth === 0 && location.hash.endsWith('/tabbar/my'))
  await phone.reload()
  await phone.waitForURL('**/tabbar/my')

  // The back button first closes the map.
  await visit('user/fujinzhiwei')
  await phone.getByText('动手去选择').click()
  const map = phone.getByText('选择位置')
  await map.waitFor()
  await phone.goBack()
  await map.waitFor({ state: 'detached' })
  await phone.waitForURL('**/user/fujinzhiwei')
})

test('at the first start a link opens after the user has agreed to the privacy policy', async () => {
  const phone = await testApp.phone()
  // Runs before the app's code on each load, so the phone counts as new.
  await phone.addInitScript(() => localStorage.removeItem('privacyAgreed'))
  await phone.goto(testApp.address + '/#/pages/login/login')
  await phone.getByText('同意并继续').waitFor()
  expect(await phone.context().cookies()).toEqual([])
  await phone.getByText('同意并继续').click()
  await phone.getByText('去注册').waitFor()
  // The link was the first page opened, yet going back leads to the home tab instead of out of the
  // app.
  await phone.goBack()
  await phone.waitForURL('**/tabbar/home')
})

test('an open app restarts with the requested page if the server has a new version without the old files', async () => {
  const phone = await testApp.phone()
  await phone.goto(testApp.address + '/#/pages/login/login')
  await phone.getByText('去注册').waitFor()
  let replaced = true
  // A navigation request shows that the app has reloaded itself. From then on the files are served
  // again, as if the new version had arrived. Without a reload they stay missing and the test
  // fails.
  phone.on('request', (request) => request.isNavigationRequest() && (replaced = false))
  await phone.route('**/assets/*', (route) => (replaced ? route.fulfill({ status: 404 }) : route.continue()))
  await phone.getByText('去注册').click()
  await phone.getByText('去登录').waitFor()
})

test('the app can be added to the home screen', async () => {
  const phone = await testApp.phone()
  await phone.goto(testApp.address + '/#/pages/login/login')
  await phone.getByText('去注册').waitFor()
  // Only dark pages, such as the home tab, have a dark status bar.
  expect(await phone.locator('meta[name=theme-color]').getAttribute('content')).toBe('#ffffff')
  // Installability can only be asked through the DevTools protocol, which ties this test to
  // Chromium.
  const session = await phone.context().newCDPSession(phone)
  const { installabilityErrors } = await session.send('Page.getInstallabilityErrors')
  // Expected, because test browsers have no permanent storage.
  expect(installabilityErrors.map(({ errorId }) => errorId)).toEqual(['in-incognito'])
})
