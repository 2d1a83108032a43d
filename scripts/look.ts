/**
 * Takes phone-size screenshots of pages and puts them into one picture. Without a path, it shows all pages. Prints
 * console errors and texts with too little contrast.
 *
 *     npm run look -- /pages/login/login "/pages/user/userInfo?x=1" --as 1 --out look.png
 *
 * - `--as 1` logs in as the first test user
 * - `--large` uses the largest text size and the smallest phone
 * - `--failing` shows each page with three kinds of backend failures: an error message, HTTP status 500 and no response
 */

import { readdirSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import type { Page, Request, Route } from 'playwright-core'
import sharp, { type OverlayOptions } from 'sharp'
import { lowContrastTexts } from '../journeys/contrast'
import { startTestApp } from '../journeys/phone'

const [LABEL, GAP] = [26, 12]
const args = process.argv.slice(2)
const option = (name: string) => (args.includes(name) ? args.splice(args.indexOf(name), 2)[1] : undefined)
const flag = (name: string) => args.includes(name) && args.splice(args.indexOf(name), 1).length > 0
const isLarge = flag('--large')
const [WIDTH, HEIGHT] = isLarge ? [320, 568] : [390, 844]
const isFailing = flag('--failing')
const user = Number(option('--as')) || undefined
const out = option('--out') ?? 'look.png'
const wait = Number(option('--wait') ?? 1200)
const MAX_WAIT = 10_000

const allPages = () =>
  readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((file) => /^pages.*\.vue$/.test(file) && !file.includes('components/'))
    .map((file) => '/' + file.replace(/\.vue$/, ''))
    .sort()
const BROKEN = { code: 500, msg: '系统异常，请稍后重试', message: '系统异常，请稍后重试', data: null }
const failures: Record<string, (call: Route) => Promise<void>> = {
  'broken down': (call) => call.fulfill({ json: BROKEN }),
  'error 500': (call) => call.fulfill({ status: 500, json: BROKEN }),
  'no answer': (call) => call.abort(),
}

const pages = args.length ? args : allPages()
const paths = isFailing ? pages.flatMap((page) => Object.keys(failures).map((failure) => `${page} ${failure}`)) : pages
const columns = paths.length <= 6 ? paths.length : Math.ceil(Math.sqrt(paths.length * 2) / 3) * 3

const testApp = await startTestApp()
const problems = new Set<string>()
const tiles: OverlayOptions[] = []

const label = (path: string) =>
  Buffer.from(
    `<svg width="${WIDTH}" height="${LABEL}"><text x="4" y="18" font-size="14" font-family="sans-serif">${path.replace(/&/g, '&amp;')}</text></svg>`,
  )

async function fail(phone: Page, failure: string) {
  await phone.unrouteAll()
  await phone.route(/\/vaxi-api\//, failures[failure])
  await phone.routeWebSocket(/\/vaxi-api\//, (socket) => void socket.close())
}

async function takePictures(waiting: [number, string][]) {
  const phone = await testApp.phone(user)
  await phone.setViewportSize({ width: WIDTH, height: HEIGHT })
  if (isLarge)
    await phone.addInitScript(() => {
      if (!location.host) return
      localStorage.setItem('fontSize', '20')
      // The dating mini-app has its own text sizes.
      localStorage.setItem('fontSizeValue', '2')
    })
  let path = ''
  phone.on('console', (line) => {
    if (line.type() === 'error') problems.add(`${path}: ${line.text()} ${line.location().url}`)
  })
  phone.on('pageerror', (error) => problems.add(`${path}: ${error.message}`))
  const requests = new Set<Request>()
  let lastEnd = 0
  const endRequest = (request: Request) => {
    requests.delete(request)
    lastEnd = Date.now()
  }
  phone.on('request', (request) => requests.add(request))
  phone.on('requestfinished', endRequest)
  phone.on('requestfailed', endRequest)
  /** Waits until the page is shown and its last request ended `wait` ms ago, but not longer than 10 s. */
  async function untilLoaded() {
    const end = Date.now() + MAX_WAIT
    const page = phone.locator('.page').first()
    await page.waitFor({ timeout: MAX_WAIT }).catch(() => undefined)
    while ((requests.size || Date.now() < lastEnd + wait) && Date.now() < end) await phone.waitForTimeout(100)
  }
  for (let next = waiting.shift(); next; next = waiting.shift()) {
    const [index, pageAndFailure] = next
    const [pagePath, ...failure] = pageAndFailure.split(' ')
    await phone.goto('about:blank')
    requests.clear()
    path = pageAndFailure
    if (isFailing) await fail(phone, failure.join(' '))
    await phone.goto(`${testApp.address}/#${pagePath}`)
    await untilLoaded()
    const look = async () => [await phone.screenshot(), await lowContrastTexts(phone)] as const
    // A redirect can make the first attempt fail, so try again.
    const [screen, faintTexts] = await look().catch(() => phone.waitForTimeout(wait).then(look))
    const opened = new URL(phone.url()).hash.slice(1)
    if (opened.split('?')[0] !== pagePath.split('?')[0]) problems.add(`${path}: redirected to ${opened}`)
    const picture = await sharp(screen).resize(WIDTH).toBuffer()
    for (const { text, selector, ratio, colours } of faintTexts)
      problems.add(`${path}: ${ratio}:1 ${colours} "${text}" ${selector}`)
    const left = (index % columns) * (WIDTH + GAP)
    const top = Math.floor(index / columns) * (HEIGHT + LABEL + GAP)
    tiles.push({ input: label(path), left, top }, { input: picture, left, top: top + LABEL })
  }
}

const waiting = [...paths.entries()]
await Promise.all(Array.from({ length: Math.min(paths.length, availableParallelism()) }, () => takePictures(waiting)))
await testApp.close()
const sheet = {
  width: columns * (WIDTH + GAP),
  height: Math.ceil(paths.length / columns) * (HEIGHT + LABEL + GAP),
  channels: 3 as const,
  background: '#d9dce6',
}
await sharp({ create: sheet }).composite(tiles).png().toFile(out)
problems.forEach((line) => console.log(line))
console.log(`${paths.length} pages in ${out}`)
