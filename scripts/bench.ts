/**
 * Measures the performance that users notice, and prints each value with its limit. `npm run bench -- start animations`
 * runs only these two.
 */

import { spawn } from 'node:child_process'
import { availableParallelism } from 'node:os'
import type { CDPSession, Page } from 'playwright-core'
import { PASSWORD, phoneOf } from '../backend/seed/people'
import { startTestApp } from '../journeys/phone'
import { ancestors } from './bench-ancestors'
import { conversation } from './bench-conversation'
import { dating } from './bench-dating'
import { feeds } from './bench-feeds'
import { start } from './bench-start'
import { animations } from './bench-animations'
import { square } from './bench-square'
import { videoFeed } from './bench-videos'
import { provideBrowsers } from './browsers.mjs'

/**
 * Values and limits are text to print; nothing here compares them. A row without a limit is
 * printed without the parentheses.
 */
type Row = readonly [what: string, value: string, limit?: string]
type TestApp = Awaited<ReturnType<typeof startTestApp>>
/**
 * The labels of the rows say "four times slower" in words, so they have to change together with
 * this number.
 */
const CPU_SLOWDOWN = 4
/** Each measurement needs several cores, for the browser's scripts and graphics. */
const MAX_PARALLEL = Math.ceil(availableParallelism() / 3)
/** How long `fixedWork` takes on the machine for which the limits were set, in ms. */
const REFERENCE_MS = 150
/**
 * Generates the same 200,000 pseudo-random numbers on every call, so that only the machine's speed
 * changes the time. The products stay below 2^53 and are therefore exact. Sorting strings and
 * converting JSON add typical work for memory and processor.
 */
function fixedWork() {
  const started = performance.now()
  let seed = 1
  const numbers = Array.from({ length: 200_000 }, () => String((seed = (seed * 48_271) % 2_147_483_647)))
  numbers.sort()
  JSON.parse(JSON.stringify(numbers))
  return performance.now() - started
}
/** How many times slower this machine is than the one for which the limits were set. */
const slowness =
  Number(process.env.SLOWNESS) || Math.max(1, Math.min(...Array.from({ length: 15 }, fixedWork)) / REFERENCE_MS)
/** Limits for times, processor load and frame rates depend on the machine, those for sizes don't. */
const adjustLimit = (limit: string) =>
  limit.replace(/^[\d.]+(?= (ms|s|%|frames\/s))/, (value, unit) =>
    String(Number((unit === 'frames/s' ? Number(value) / slowness : Number(value) * slowness).toPrecision(2))),
  )

const TIMEOUT_MS = 300_000

/**
 * Returns the session so that the caller can later set the rate back to 1 through it.
 */
const slowDown = async (phone: Page): Promise<CDPSession> => {
  const session = await phone.context().newCDPSession(phone)
  await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  return session
}

/**
 * Averages the gaps between animation frames: 16.7 ms on average gives 60 frames/s. The first two
 * gaps are dropped because they include the start of the measurement, so `ms` must span more than
 * two frames.
 */
async function frameRate(phone: Page, ms: number) {
  const gaps = await phone.evaluate(
    (ms) =>
      new Promise<number[]>((resolve) => {
        const gaps: number[] = []
        const end = performance.now() + ms
        let last = performance.now()
        requestAnimationFrame(function next(now) {
          gaps.push(now - last)
          last = now
          if (now < end) requestAnimationFrame(next)
          else resolve(gaps.slice(2))
        })
      }),
    ms,
  )
  return `${(1000 / (gaps.reduce((sum, gap) => sum + gap, 0) / gaps.length)).toFixed(0)} frames/s`
}

async function firstScreen(testApp: TestApp): Promise<Row[]> {
  const phone = await testApp.phone()
  const session = await phone.context().newCDPSession(phone)
  await session.send('Network.enable')
  // The event with the URL comes before the one with the final size, which has only the request's
  // id. Remembering the ids of scripts, styles and the document connects the two.
  const code = new Set<string>()
  let bytes = 0
  session.on('Network.responseReceived', ({ requestId, response }) => {
    if (/\.(js|css)$|\/$/.test(response.url)) code.add(requestId)
  })
  // Adds the bytes as transferred, so compressed files count with their compressed size. Files
  // still loading when the splash screen appears are not included.
  session.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (code.has(requestId)) bytes += encodedDataLength
  })
  // Block pictures: once the splash screen's picture has loaded, the app preloads further code.
  await phone.route(/\.(jpg|png)/, () => {})
  await phone.goto(testApp.address, { waitUntil: 'commit' })
  await phone.locator('.splash').waitFor()
  return [['Code before the first screen', `${(bytes / 1000).toFixed(0)} kB`, '150 kB']]
}

async function pages(testApp: TestApp): Promise<Row[]> {
  const phone = await testApp.phone()
  await phone.goto(testApp.address + '/#/pages/login/login')
  await phone.getByText('去注册').waitFor()
  /** Opens and closes the registration page several times. Returns the opening times, in ms. */
  const openRepeatedly = (rounds: number) =>
    phone.evaluate(async (rounds) => {
      // Checks once per frame for the exact number of pages in the document: two while
      // registration lies over login, one after going back.
      const waitForPages = async (pages: number) => {
        while (document.querySelectorAll('.page').length !== pages) await new Promise(requestAnimationFrame)
      }
      const times: number[] = []
      while (times.length < rounds) {
        const started = performance.now()
        // A different URL each time, because the app ignores a second tap on the same link.
        location.hash = `/pages/login/zhuce?fromcode=${Math.round(started)}`
        await waitForPages(2)
        // Waits one more frame, so that the time includes showing the new page and not just adding
        // it to the document.
        await new Promise(requestAnimationFrame)
        times.push(performance.now() - started)
        // The page must be gone before the next round, otherwise the count of two would no longer
        // mean that a new page has opened.
        history.back()
        await waitForPages(1)
      }
      return times
    }, rounds)
  const session = await slowDown(phone)
  // An unmeasured first round, so that loading the page's code doesn't count.
  await openRepeatedly(1)
  // The third of five sorted times is the median, which a single slow round can't distort.
  const [, , median] = (await openRepeatedly(5)).sort((a, b) => a - b)

  await session.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  const heap = async () => {
    await session.send('HeapProfiler.collectGarbage')
    return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6
  }
  // Let the browser compile the code before measuring memory.
  await openRepeatedly(30)
  // Read before the hundred rounds; the second reading happens while the result is put together,
  // after them.
  const before = await heap()
  await openRepeatedly(100)
  return [
    ['From a tap to the opened page', `${median.toFixed(0)} ms`, '100 ms'],
    ['Memory after a hundred pages', `${before.toFixed(1)} → ${(await heap()).toFixed(1)} MB`, 'flat'],
  ]
}

async function planets(testApp: TestApp): Promise<Row[]> {
  const phone = await testApp.phone(1)
  await phone.goto(testApp.address + '/#/pages/tabbar/home')
  const planet = phone.getByRole('button', { name: 'Novaru' })
  await planet.waitFor()
  await phone.waitForTimeout(1500)
  await slowDown(phone)
  const measure = async (what: string, ms: number): Promise<Row> => [
    `${what}, processor four times slower`,
    await frameRate(phone, ms),
    '60 frames/s',
  ]
  const turning = await measure('Turning orbit', 3000)
  // Without `force`, Playwright would wait for the planet to stand still, but it keeps moving on
  // its orbit.
  await planet.click({ force: true })
  const openingFlight = await measure('Flight into a planet', 1500)
  const home = phone.locator('.way-home').first()
  await home.waitFor()
  await phone.waitForTimeout(2500)
  await home.dispatchEvent('click')
  const flightHome = await measure('Flight home', 2200)
  // Planets in a moving orbit show that the flight home is over, so the last measurement covers
  // only their spreading out.
  await phone.locator('.orbit.moving .planet').first().waitFor()
  return [turning, openingFlight, flightHome, await measure('Planets spreading out', 1800)]
}

/**
 * Logs in once, then lets 16 loops send requests for three seconds, each loop waiting for its
 * answer before asking again. 4,500 answers would give 1,500 a second.
 */
async function backend({ address }: TestApp): Promise<Row[]> {
  const login = await fetch(address + '/vaxi-api/vj/login', {
    method: 'POST',
    body: JSON.stringify({ username: phoneOf(0), password: PASSWORD, type: 'mima' }),
  })
  const { data: token } = (await login.json()) as { data: string }
  const started = Date.now()
  let count = 0
  await Promise.all(
    Array.from({ length: 16 }, async () => {
      while (Date.now() - started < 3000) {
        await (await fetch(address + '/vaxi-api/vj/userInfo', { headers: { token } })).text()
        count++
      }
    }),
  )
  return [['Requests to the local backend', `${Math.round(count / 3)} a second`]]
}

/** Measurements by name, slowest first. */
const measures: Record<string, (testApp: TestApp) => Promise<readonly Row[]>> = {
  animations: async (testApp) => animations(await testApp.phone(1), testApp.address),
  videos: async (testApp) => videoFeed(await testApp.phone(2), testApp.address, slowDown),
  start: (testApp) => start(() => testApp.phone(), testApp.address, slowDown),
  pages,
  square: async (testApp) => square(await testApp.phone(1), testApp.address),
  feeds: async (testApp) => feeds(await testApp.phone(2), testApp.address, slowDown),
  ancestors: async (testApp) => ancestors(await testApp.phone(2), testApp.address, slowDown, frameRate),
  dating: async (testApp) => dating(await testApp.phone(2), testApp.address),
  conversation: async (testApp) => conversation(await testApp.phone(2), testApp.address, slowDown, frameRate),
  planets,
  firstScreen,
  backend,
}

/**
 * Starts an app of its own for the measurement. An error, also from an unknown name, ends the
 * process with a nonzero code, which the parent process reports.
 */
async function measure(name: string) {
  const testApp = await startTestApp()
  for (const [what, value, limit] of await measures[name](testApp))
    console.log(`${what}: ${value}${limit ? `  (${adjustLimit(limit)})` : ''}`)
  await testApp.close()
}

/** Runs a measurement in its own process, because the data of one would slow down the others. */
const runInProcess = (name: string) =>
  new Promise<void>((resolve) => {
    // A single name makes the child measure directly instead of starting further processes. It
    // inherits Node's options, and SLOWNESS spares it from timing the machine again while other
    // measurements are running.
    const run = spawn(process.execPath, [...process.execArgv, process.argv[1], name], {
      stdio: 'inherit',
      env: { ...process.env, SLOWNESS: String(slowness) },
      timeout: TIMEOUT_MS,
    })
    // A failure sets the exit code of the whole run but still resolves, so that the remaining
    // measurements go on.
    run.on('close', (code) => {
      if (code) process.exitCode = 1
      if (code) console.log(`${name}: measurement failed`)
      resolve()
    })
  })

provideBrowsers()
const [firstName, ...more] = process.argv.slice(2)
// One name is measured in this process. With none or several, this process only hands out the
// work.
if (firstName && !more.length) await measure(firstName)
else {
  if (slowness > 1)
    console.log(`This machine is ${slowness.toFixed(1)} times slower than usual; the limits allow for it.`)
  const waiting = firstName ? [firstName, ...more] : Object.keys(measures)
  const runNext = async () => {
    // The loops share one list. `shift` removes a name before anything is awaited, so no two loops
    // get the same one. With 12 cores, four loops run side by side.
    for (let next = waiting.shift(); next; next = waiting.shift()) await runInProcess(next)
  }
  await Promise.all(Array.from({ length: MAX_PARALLEL }, runNext))
}
