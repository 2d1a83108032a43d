/*
 * Measures starts of the app and first visits to pages with a slowed-down processor and network.
 * Each round takes a new phone, starts the app, opens the first page of one mini-app and then
 * another page of it. The browser context of the last round is kept for one more start, which can
 * use what that round has cached. Of each group the slowest time is reported, not the average.
 */
import type { BrowserContext, CDPSession, Page } from 'playwright-core'

type SlowDown = (phone: Page) => Promise<CDPSession>
/**
 * Latency is in ms and throughput in bytes per second: 200,000 bytes are 1.6 Mbit.
 */
const MOBILE_CONNECTION = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 200_000 }

/** The first page of each mini-app, and another page that users open from there. */
const PAGES = {
  Kelvaro: ['/pages-kvr/tabbar/index', '/pages-kvr/zor/laohuangli/laohuangli'],
  Novaru: ['/pages-vq/tabbar/index', '/pages-vq/xuqiu/order'],
  Pimzel: ['/pages-pmz/index/index', '/pages-pmz/tabbar/searchHistory'],
  Dorsena: ['/pages-dvq/tabbar/index', '/pages-dvq/poem/index'],
  Zuvira: ['/pages-qf/tabbar/index', '/pages-qf/home/notice'],
  Faroshi: ['/pages-frs/tabbar/index', '/pages-frs/message/message4'],
  Lunetta: ['/pages-lnq/tabbar/index', '/pages-lnq/event/almanac/almanac'],
}

async function useMobileConnection(phone: Page, slowDown: SlowDown) {
  // The session that slowed the processor down also sets the network conditions. Both have to be
  // in place before the app is loaded.
  const session = await slowDown(phone)
  await session.send('Network.enable')
  await session.send('Network.emulateNetworkConditions', MOBILE_CONNECTION)
}

async function timeUntilPlanetsShown(phone: Page) {
  await phone.locator('.orbit').waitFor({ state: 'attached' })
  // The clock starts once `.orbit` is in the document, so loading up to that point isn't part of
  // the result.
  const started = Date.now()
  await phone.waitForFunction(() => {
    const pictures = document.querySelectorAll<HTMLImageElement>('.orbit .title, .orbit .planet img:first-of-type')
    // Seven planets with a picture and a title image each make 14. An image has a natural width of
    // 0 until it is loaded, and one that is a single pixel wide doesn't count either.
    return [...pictures].filter(({ naturalWidth }) => naturalWidth > 1).length === 14
  })
  return Date.now() - started
}

/** Returns the time until the new page shows text, not just a loading indicator, in ms. */
const openPage = (phone: Page, path: string) =>
  phone.evaluate(
    (path) =>
      new Promise<number>((resolve) => {
        const started = performance.now()
        // Pages that are already open may stay in the document. With one open, `slice(1)` leaves
        // only those added after it, so old text can't end the measurement.
        const before = document.querySelectorAll('.page').length
        const check = () => {
          const page = [...document.querySelectorAll<HTMLElement>('.page')].slice(before).at(-1)
          if (page?.innerText.trim()) requestAnimationFrame(() => resolve(performance.now() - started))
          else requestAnimationFrame(check)
        }
        // The hash is set after counting; otherwise the new page might be counted among the old
        // ones.
        location.hash = path
        check()
      }),
    path,
  )

/**
 * Turns ms into seconds with one decimal: 1,234 becomes 1.2 s.
 */
const longest = (times: number[]) => `${(Math.max(...times) / 1000).toFixed(1)} s`

/** Measures starting the app and opening each mini-app for the first time on a mobile connection. */
export async function start(newPhone: () => Promise<Page>, appUrl: string, slowDown: SlowDown) {
  const startApp = async (phone: Page) => {
    await useMobileConnection(phone, slowDown)
    await phone.goto(appUrl)
    return timeUntilPlanetsShown(phone)
  }
  const times = { planets: [] as number[], first: [] as number[], further: [] as number[] }
  let usedContext: BrowserContext
  // The rounds run one after the other, because parallel phones would slow each other down.
  for (const [first, further] of Object.values(PAGES)) {
    const phone = await newPhone()
    usedContext = phone.context()
    times.planets.push(await startApp(phone))
    // The pauses here and below let loading in the background go on before the next page is
    // opened, as it would while someone reads.
    await phone.waitForTimeout(2000)
    times.first.push(await openPage(phone, first))
    await phone.waitForTimeout(5000)
    times.further.push(await openPage(phone, further))
    // Closes the page but not its context, which is still needed after the loop.
    await phone.close()
  }
  // A new page in the same context shares its cache and storage. The network and processor limits
  // are set again, because they belong to a page.
  const secondStart = await startApp(await usedContext!.newPage())
  return [
    ['Seven planets with their names on a mobile connection, first start', longest(times.planets), '1.2 s'],
    ['Seven planets at the second start', longest([secondStart]), '1 s'],
    ['First page of a mini-app, the slowest of seven', longest(times.first), '0.6 s'],
    ['Another page of a mini-app, the slowest of seven', longest(times.further), '0.3 s'],
  ] as const
}
