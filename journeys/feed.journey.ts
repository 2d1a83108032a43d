import { afterAll, beforeAll, expect, test } from 'vitest'
import { flick, openTown } from './phone'

let town: Awaited<ReturnType<typeof openTown>>
beforeAll(async () => void (town = await openTown()))
afterAll(() => town.close())

test('each flick leads to the next video, which alone plays and is heard', async () => {
  const phone = await town.phone()
  await phone.goto(town.address + '/#/pages-pmz/index/index')
  await phone.locator('.video-pager .film').first().click()
  const session = await phone.context().newCDPSession(phone)
  const playsAlone = (place: number) =>
    phone.waitForFunction((place) => {
      const pager = document.querySelector('.video-pager')!
      const playing = [...pager.querySelectorAll('video')].filter(({ paused }) => !paused)
      const [film] = playing
      const stands = Math.abs(pager.scrollTop - place * pager.clientHeight) < 2
      return stands && playing.length === 1 && film.offsetTop === pager.scrollTop && film.currentTime > 0 && !film.muted
    }, place)
  await playsAlone(0)
  const flicks = [{}, { pixels: 60, ms: 60 }, { pixels: 200, ms: 600 }, {}, {}, {}]
  for (const [before, way] of flicks.entries()) {
    await flick(session, way)
    await playsAlone(before + 1)
  }
  expect(await phone.locator('video').count()).toBe(3)
})
