/*
 * Swipes through a feed of videos and checks which one plays, both with a connection and after
 * losing it. Each test opens the feed with a tap on the first video and waits until it plays, so
 * positions count from 0. Swipes go through a DevTools session, and the state is then read from
 * the pager and its video elements inside the page.
 */
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { flick, startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

async function openFeed() {
  const phone = await testApp.phone()
  await phone.goto(testApp.address + '/#/pages-pmz/index/index')
  await phone.locator('.video-pager .film').first().click()
  await playsAlone(phone, 0)
  return { phone, session: await phone.context().newCDPSession(phone) }
}
/** Waits until the video at this position fills the screen and is the only one that plays, with sound. */
const playsAlone = (phone: Page, index: number) =>
  phone.waitForFunction((place) => {
    const pager = document.querySelector('.video-pager')!
    const playing = [...pager.querySelectorAll('video')].filter(({ paused }) => !paused)
    const [film] = playing
    // Allows a deviation of less than 2 pixels, as the scroll position can be fractional.
    const stands = Math.abs(pager.scrollTop - place * pager.clientHeight) < 2
    return stands && playing.length === 1 && film.offsetTop === pager.scrollTop && film.currentTime > 0 && !film.muted
  }, index)

test('each swipe shows the next video, and only that one plays', async () => {
  const { phone, session } = await openFeed()
  // Mixes default swipes with a short quick one and a longer slow one. Each must move the feed by
  // exactly one video, so the swipe at index 1 has to end at position 2.
  const flicks = [{}, { pixels: 60, ms: 60 }, { pixels: 200, ms: 600 }, {}, {}, {}]
  for (const [before, way] of flicks.entries()) {
    await flick(session, way)
    await playsAlone(phone, before + 1)
  }
  // Six swipes have passed seven videos, but the page may hold just three video elements.
  await expect.poll(() => phone.locator('video').count()).toBe(3)

  await flick(session, { toTheRight: true })
  await phone.locator('.chosen', { hasText: '关注' }).waitFor()
  expect(phone.url()).toContain('/pages-pmz/index/index')
})

test('a video that failed to load plays once the connection is back', async () => {
  const { phone, session } = await openFeed()
  await phone.context().setOffline(true)
  for (const place of [1, 2, 3]) {
    await flick(session)
    // `playsAlone` would time out here, because a video that can't load never gets past a
    // `currentTime` of 0. This checks the position alone.
    await phone.waitForFunction((place) => {
      const pager = document.querySelector('.video-pager')!
      return Math.abs(pager.scrollTop - place * pager.clientHeight) < 2
    }, place)
    await phone.waitForTimeout(400)
  }
  await phone.locator('.film img').waitFor()
  await phone.context().setOffline(false)
  // Nothing is tapped or reloaded in between, so the feed has to recover by itself.
  await playsAlone(phone, 3)
})
