import type { BrowserContext, CDPSession, Page } from 'playwright-core'

type Slow = (phone: Page) => Promise<CDPSession>
const LINE = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 200_000 }

/** The first page of each mini-app, and another page that users open from there. */
const DOORS = {
  Kelvaro: ['/pages-kvr/tabbar/index', '/pages-kvr/zor/laohuangli/laohuangli'],
  Novaru: ['/pages-vq/tabbar/index', '/pages-vq/xuqiu/order'],
  Pimzel: ['/pages-pmz/index/index', '/pages-pmz/tabbar/searchHistory'],
  Dorsena: ['/pages-dvq/tabbar/index', '/pages-dvq/poem/index'],
  Zuvira: ['/pages-qf/tabbar/index', '/pages-qf/home/notice'],
  Faroshi: ['/pages-frs/tabbar/index', '/pages-frs/message/message4'],
  Lunetta: ['/pages-lnq/tabbar/index', '/pages-lnq/event/almanac/almanac'],
}

async function onMobileLine(phone: Page, slow: Slow) {
  const session = await slow(phone)
  await session.send('Network.enable')
  await session.send('Network.emulateNetworkConditions', LINE)
}

/** Returns how long after the home tab appears all planets show their image and name, in ms. */
async function planetsSeen(phone: Page) {
  await phone.locator('.orbit').waitFor({ state: 'attached' })
  const stands = Date.now()
  await phone.waitForFunction(() => {
    const pictures = document.querySelectorAll<HTMLImageElement>('.orbit .title, .orbit .planet img:first-of-type')
    return [...pictures].filter(({ naturalWidth }) => naturalWidth > 1).length === 14
  })
  return Date.now() - stands
}

/** Returns the time until the new page shows text, in ms. A loading indicator has none. */
const openPage = (phone: Page, path: string) =>
  phone.evaluate(
    (path) =>
      new Promise<number>((resolve) => {
        const started = performance.now()
        const before = document.querySelectorAll('.page').length
        const look = () => {
          const page = [...document.querySelectorAll<HTMLElement>('.page')].slice(before).at(-1)
          if (page?.innerText.trim()) requestAnimationFrame(() => resolve(performance.now() - started))
          else requestAnimationFrame(look)
        }
        location.hash = path
        look()
      }),
    path,
  )

const longest = (times: number[]) => `${(Math.max(...times) / 1000).toFixed(1)} s`

/** Measures starting the app and opening each mini-app for the first time on a mobile connection. */
export async function opening(newPhone: () => Promise<Page>, address: string, slow: Slow) {
  const start = async (phone: Page) => {
    await onMobileLine(phone, slow)
    await phone.goto(address)
    return planetsSeen(phone)
  }
  const times = { planets: [] as number[], first: [] as number[], further: [] as number[] }
  let known: BrowserContext
  for (const [first, further] of Object.values(DOORS)) {
    const phone = await newPhone()
    known = phone.context()
    times.planets.push(await start(phone))
    await phone.waitForTimeout(2000)
    times.first.push(await openPage(phone, first))
    await phone.waitForTimeout(5000)
    times.further.push(await openPage(phone, further))
    await phone.close()
  }
  const again = await start(await known!.newPage())
  return [
    ['Seven planets with their names on a mobile line, first start', longest(times.planets), '1.2 s'],
    ['The same at the second start', longest([again]), '1 s'],
    ['First page of a mini-app there, the slowest of seven', longest(times.first), '0.6 s'],
    ['A further page of it, the slowest of seven', longest(times.further), '0.3 s'],
  ] as const
}
