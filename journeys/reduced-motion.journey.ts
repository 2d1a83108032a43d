/*
 * Opens pages with reduced motion requested and compares screenshots taken some seconds apart. The
 * rows run concurrently on one shared app, each on its own phone.
 */
import { afterAll, beforeAll, test } from 'vitest'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

/** Longer than the pauses between rare animations. */
const OBSERVATION_MS = 6000

test.concurrent.for([
  ['planets', '/pages/tabbar/home', []],
  ['home tab of Kelvaro', '/pages-kvr/tabbar/index', []],
  ['altar', '/pages-kvr/tabbar/index', ['怀恩堂', '林启文']],
  ['home tab of Dorsena', '/pages-dvq/tabbar/index', []],
  ['home tab of Faroshi', '/pages-frs/tabbar/index', []],
] as const)("with reduced motion the %s doesn't move", async ([, page, way], { expect }) => {
  const phone = await testApp.phone(1)
  await phone.emulateMedia({ reducedMotion: 'reduce' })
  // The script also runs on blank pages, which have no host and would throw on access to the
  // storage.
  await phone.addInitScript(() => location.host && localStorage.setItem('kvr_huaientang_guide_seen', 'true'))
  await phone.goto(`${testApp.address}/#${page}`)
  for (const name of way) await phone.getByRole('button', { name }).click()
  await phone.waitForLoadState('networkidle')
  // Late changes may spoil one comparison, so it is repeated. An endless animation fails each time
  // until the minute is over.
  const standsStill = async () => {
    const before = await phone.screenshot()
    await phone.waitForTimeout(OBSERVATION_MS)
    return (await phone.screenshot()).equals(before)
  }
  await expect.poll(standsStill, { timeout: 60_000 }).toBe(true)
})
