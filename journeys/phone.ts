import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium, type Browser, type CDPSession, type Page } from 'playwright-core'
import { onTestFailed } from 'vitest'
import { phoneOf, PASSWORD } from '../backend/seed/people'
import { startServer } from '../backend/server'
import { chromiumPath } from '../scripts/browsers.mjs'

/** Starts the app with fresh data on a free port, and a browser to open it in. */
export async function startTestApp() {
  const data = mkdtempSync(join(tmpdir(), 'novaru-'))
  const options = { port: 0, host: '127.0.0.1', data }
  let server = await startServer(options)
  const { port } = server
  const browser: Browser = await chromium.launch({
    executablePath: chromiumPath(),
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  })
  const address = `http://127.0.0.1:${port}`

  return {
    address,
    /**
     * Opens a new browser context with its own storage. `user` is the number of a test user, from 1; without it, the
     * user is a guest.
     */
    async phone(user?: number): Promise<Page> {
      const context = await browser.newContext({
        viewport: { width: 390, height: 844 },
        deviceScaleFactor: 2,
        hasTouch: true,
        locale: 'zh-CN',
        geolocation: { latitude: 31.3009, longitude: 120.5811 },
        permissions: ['geolocation', 'camera', 'microphone'],
      })
      const page = await context.newPage()
      page.setDefaultTimeout(30_000)
      const printPage = async () => {
        const content = await page.ariaSnapshot().catch(String)
        console.error(`Page of user ${user ?? '(guest)'}: ${page.url()}\n${content}`)
      }
      // `onTestFailed` only works in tests, but the benchmarks and `npm run look` open phones, too.
      if (process.env.VITEST) onTestFailed(printPage)
      // The TypeScript loader adds calls of `__name`, a function that doesn't exist in the page.
      await page.addInitScript('globalThis.__name = (value) => value')
      await page.addInitScript(() => location.host && localStorage.setItem('privacyAgreed', 'true'))
      // The app ignores taps on a pop-up that has just opened, as they may belong to a double tap.
      await page.addInitScript(() => {
        const observer = new MutationObserver(() => (document.documentElement.dataset.askedAt = `${performance.now()}`))
        observer.observe(document, { attributeFilter: ['aria-modal'], subtree: true })
      })
      const tapsCount = () => performance.now() - Number(document.documentElement.dataset.askedAt) > 400
      const popup = page.locator('[aria-modal=true]').first()
      await page.addLocatorHandler(popup, async () => void (await page.waitForFunction(tapsCount)), {
        noWaitAfter: true,
      })
      if (user) await logIn(page, address, phoneOf(user - 1))
      return page
    },
    /** Stops the server while `work` runs, and restarts it even if `work` throws. */
    async withoutServer(work = async () => {}) {
      await server.close()
      try {
        await work()
      } finally {
        server = await startServer({ ...options, port })
      }
    },
    async close() {
      await browser.close()
      await server.close()
      rmSync(data, { recursive: true, force: true })
    },
  }
}

async function logIn(page: Page, address: string, username: string) {
  await page.goto(address + '/#/pages/login/login')
  // The login registers the phone with this cookie for push messages.
  await page.waitForFunction(() => document.cookie.includes('device='))
  await page.evaluate(
    async ({ username, password }) => {
      const body = JSON.stringify({ username, password, type: 'mima', codepass: '' })
      const { data, map } = await (await fetch('/vaxi-api/vj/login', { method: 'POST', body })).json()
      const { frsUserId, lnqUserId, pmzUserId, xwUserId, vqappUserId } = map
      localStorage.setItem(
        'userid',
        JSON.stringify({ frsUserId, lnqUserId, pmzUserId, kvrUserId: xwUserId, vqUserId: vqappUserId }),
      )
      localStorage.setItem('access_token', JSON.stringify(data))
    },
    { username, password: PASSWORD },
  )
  // Leave the page, so that the app restarts with the new session.
  await page.goto('about:blank')
}

/** Waits until all animations have ended, except endless ones. */
export const untilStill = (phone: Page) =>
  phone.waitForFunction(async () => {
    // Animations may start a few frames later.
    for (let frame = 0; frame < 3; frame++) {
      const moving = document.getAnimations().filter(({ playState }) => playState === 'running')
      if (moving.some(({ effect }) => effect!.getComputedTiming().endTime !== Infinity)) return false
      await new Promise(requestAnimationFrame)
    }
    return true
  })

/** Finds a text on the current page. Ignores notifications, which may show the same text. */
export const pageText = (phone: Page, text: string) =>
  phone.locator('.page').getByText(text).filter({ visible: true }).last()

/** Swipes up or to the right. `ms` is the duration. */
export async function flick(session: CDPSession, { pixels = 240, ms = 96, toTheRight = false } = {}) {
  // Send as many events as a real screen, or the browser would think that the finger has stopped.
  const steps = Math.ceil(ms / 16)
  const at = Date.now() / 1000
  // The browser calculates the speed from these timestamps, so a busy machine doesn't change it.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', step: number) => {
    const distance = (pixels * step) / steps
    const point = toTheRight ? { x: 100 + distance, y: 600 } : { x: 150, y: 600 - distance }
    const touchPoints = type === 'touchEnd' ? [] : [point]
    return session.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: at + (ms * step) / steps / 1000 })
  }
  await touch('touchStart', 0)
  for (let step = 1; step <= steps; step++) await touch('touchMove', step)
  await touch('touchEnd', steps + 0.2)
}
