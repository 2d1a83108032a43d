import type { CDPSession, Page } from 'playwright-core'
import { PASSWORD, phoneOf } from '../backend/seed/people'
import { openTown } from '../journeys/phone'
import { ancestors } from './bench-ancestors'
import { altar } from './bench-altar'
import { conversation } from './bench-conversation'
import { dating } from './bench-dating'
import { feeds } from './bench-feeds'
import { opening } from './bench-opening'
import { square } from './bench-square'
import { feedOfVideos } from './bench-videos'

/** What a person feels, measured: prints a table with the limits. */
const SLOWER = 4
const town = await openTown()
const rows: { what: string; value: string; limit: string }[] = []
const row = (what: string, value: string, limit = '') => rows.push({ what, value, limit })

async function firstScreen() {
  const phone = await town.phone()
  const session = await phone.context().newCDPSession(phone)
  await session.send('Network.enable')
  const code = new Set<string>()
  let bytes = 0
  session.on('Network.responseReceived', ({ requestId, response }) => {
    if (/\.(js|css)$|\/$/.test(response.url)) code.add(requestId)
  })
  session.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (code.has(requestId)) bytes += encodedDataLength
  })
  await phone.goto(town.address)
  await phone.locator('.splash').waitFor()
  row('Code before the first screen', `${(bytes / 1000).toFixed(0)} kB`, '150 kB')
  await phone.context().close()
}

const slow = async (phone: Page): Promise<CDPSession> => {
  const session = await phone.context().newCDPSession(phone)
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
  return session
}

async function openingPages() {
  const phone = await town.phone()
  await phone.goto(town.address + '/#/pages/login/login')
  const link = phone.getByText('去注册')
  await link.click()
  await phone.getByText('去登录').click()
  await phone.waitForTimeout(800)
  const session = await slow(phone)
  const times: number[] = []
  for (let round = 0; round < 5; round++) {
    times.push(
      await phone.evaluate(
        () =>
          new Promise<number>((resolve) => {
            const button = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === '去注册')!
            const started = performance.now()
            const look = () =>
              document.querySelectorAll('.page').length > 1
                ? requestAnimationFrame(() => resolve(performance.now() - started))
                : requestAnimationFrame(look)
            button.click()
            look()
          }),
      ),
    )
    await phone.getByText('去登录').click()
    await phone.waitForTimeout(900)
  }
  row('From a tap to the opened page', `${times.sort((a, b) => a - b)[2].toFixed(0)} ms`, '100 ms')

  await session.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  const heap = async () => {
    await session.send('HeapProfiler.collectGarbage')
    return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6
  }
  const visit = async (times: number) => {
    for (let round = 0; round < times; round++) {
      await link.click()
      await phone.getByText('去登录').click()
      await phone.waitForTimeout(520)
    }
  }
  // By then the browser has compiled what it will.
  await visit(30)
  const before = await heap()
  await visit(100)
  row('Memory after a hundred pages', `${before.toFixed(1)} → ${(await heap()).toFixed(1)} MB`, 'flat')
  await phone.context().close()
}

/** How often the screen is drawn while something moves. */
async function frames(phone: Page, ms: number) {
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

async function openingOnMobileLine() {
  for (const [what, value, limit] of await opening(() => town.phone(), town.address, slow)) row(what, value, limit)
}

async function planets() {
  const phone = await town.phone(1)
  await phone.goto(town.address + '/#/pages/tabbar/home')
  const planet = phone.getByRole('button', { name: 'Novaru', exact: true })
  await planet.waitFor()
  await phone.waitForTimeout(1500)
  await slow(phone)
  const measure = async (what: string, ms: number) =>
    row(`${what}, processor four times slower`, await frames(phone, ms), '60 frames/s')
  await measure('Turning orbit', 3000)
  await planet.click({ force: true })
  await measure('Way into a planet', 1500)
  const home = phone.locator('.way-home').first()
  await home.waitFor()
  await phone.waitForTimeout(2500)
  await home.dispatchEvent('click')
  await measure('Flight home', 2200)
  // Until then everything stands still.
  await phone.locator('.orbit.moving .planet').first().waitFor()
  await measure('Planets spreading out', 1800)
  await phone.context().close()
}

async function longConversation() {
  const phone = await town.phone(2)
  for (const [what, value, limit] of await conversation(phone, town.address, slow, frames)) row(what, value, limit)
  await phone.context().close()
}

async function longFeeds() {
  const phone = await town.phone(2)
  for (const [what, value, limit] of await feeds(phone, town.address, slow)) row(what, value, limit)
  await phone.context().close()
}

async function largeFamilies() {
  const phone = await town.phone(2)
  for (const [what, value, limit] of await ancestors(phone, town.address, slow, frames)) row(what, value, limit)
  await phone.context().close()
}

async function yearsOfDating() {
  const phone = await town.phone(2)
  for (const [what, value, limit] of await dating(phone, town.address)) row(what, value, limit)
  await phone.context().close()
}

async function altarAtRest() {
  const phone = await town.phone(1)
  row('Altar at rest, processor four times slower', await altar(phone, town.address, SLOWER), '10 %')
  await phone.context().close()
}

async function fullSquare() {
  const phone = await town.phone(1)
  for (const [what, value, limit] of await square(phone, town.address)) row(what, value, limit)
  await phone.context().close()
}

async function fiveHundredVideos() {
  const phone = await town.phone(2)
  for (const [what, value, limit] of await feedOfVideos(phone, town.address, slow)) row(what, value, limit)
  await phone.context().close()
}

async function backend() {
  const login = await fetch(town.address + '/vaxi-api/vj/login', {
    method: 'POST',
    body: JSON.stringify({ username: phoneOf(0), password: PASSWORD, type: 'mima' }),
  })
  const { data: token } = (await login.json()) as { data: string }
  const started = Date.now()
  let count = 0
  await Promise.all(
    Array.from({ length: 16 }, async () => {
      while (Date.now() - started < 3000) {
        await (await fetch(town.address + '/vaxi-api/vj/userInfo', { headers: { token } })).text()
        count++
      }
    }),
  )
  row('Requests to the local backend', `${Math.round(count / 3)} a second`)
}

for (const measure of [
  firstScreen,
  openingPages,
  openingOnMobileLine,
  planets,
  longConversation,
  longFeeds,
  largeFamilies,
  altarAtRest,
  yearsOfDating,
  fullSquare,
  fiveHundredVideos,
  backend,
])
  await measure()
await town.close()
console.table(rows)
