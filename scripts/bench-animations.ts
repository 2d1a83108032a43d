/*
 * Measures how much processor time screens use while nobody touches them. Each screen is loaded
 * afresh and left to settle; then the processor time of the browser's processes is read before and
 * after several short pauses. The difference divided by the length of the pause is the share of a
 * core, and the median of the rounds is reported beside the limit.
 */
import type { Page } from 'playwright-core'

/** How long to wait until everything is loaded and the opening animation of the altar is over, in ms. */
const SETTLE_TIME_MS = 20_000
const SECONDS = 3
const ROUNDS = 3

/**
 * A page is either a fixed path or a function that finds the path once the app is open. Limits are
 * percentages of one core.
 */
const SCREENS: [what: string, page: string | ((phone: Page) => Promise<string>), limit: number][] = [
  ['Planets', '/pages/tabbar/home', 20],
  ['Home tab of Kelvaro', '/pages-kvr/tabbar/index', 10],
  ['Home tab of Dorsena', '/pages-dvq/tabbar/index', 5],
  ['Altar', silentAltarUrl, 2.5],
]

/** Turns the music off and returns the URL of an altar. */
function silentAltarUrl(phone: Page) {
  // Runs inside the app's page, because it needs the token in that page's storage and fetches
  // relative to its address.
  return phone.evaluate(async () => {
    const token = JSON.parse(localStorage.getItem('access_token')!)
    const request = async (path: string) => (await fetch('/vaxi-api/qpapi/' + path, { headers: { token } })).json()
    await request('user/updateYinyue?yinyue=1')
    const halls = (await request('JST/queryJiSiTangRecord?userid=&name=&type=0')).data
    return `/pages-kvr/jisi/jisi1?type=1&citangID=${halls[0].ji_si_tang_id}`
  })
}

/** Measures the processor time of permanent animations. */
export async function animations(phone: Page, appUrl: string): Promise<[string, string, string][]> {
  // Process information is offered to a session of the whole browser, not to one of a single page.
  const session = await phone.context().browser()!.newBrowserCDPSession()
  const cpuTime = async () => {
    const { processInfo } = await session.send('SystemInfo.getProcessInfo')
    // `cpuTime` is a running total in seconds, so only differences mean something. Renderers of
    // other open pages are counted too.
    return processInfo.reduce((sum, process) => sum + (/renderer|GPU/.test(process.type) ? process.cpuTime : 0), 0)
  }
  const rows: [string, string, string][] = []
  for (const [what, page, limit] of SCREENS) {
    await phone.goto(`${appUrl}/#/pages/tabbar/home`)
    const path = typeof page === 'string' ? page : await page(phone)
    // Going from one hash to another would keep the running app; leaving it first forces a full
    // load.
    await phone.goto('about:blank')
    await phone.goto(`${appUrl}/#${path}`)
    await phone.waitForTimeout(SETTLE_TIME_MS)
    const loads: number[] = []
    for (let round = 0; round < ROUNDS; round++) {
      const before = await cpuTime()
      await phone.waitForTimeout(SECONDS * 1000)
      // 0.15 s of processor time in 3 s gives 0.05, reported as 5.0 %.
      loads.push(((await cpuTime()) - before) / SECONDS)
    }
    const median = loads.sort((a, b) => a - b)[Math.floor(ROUNDS / 2)]
    rows.push([`${what} at rest`, `${(median * 100).toFixed(1)} % of a core`, `${limit} %`])
  }
  return rows
}
