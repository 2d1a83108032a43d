/*
 * Opens planets from the splash screen and the home tab, and checks that their pictures are
 * cached. The tests share one app, started and closed by the hooks, and one switch that the setup
 * turns off for Faroshi. The rows of the table run concurrently on separate phones, so none may
 * change state that another row reads.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { planets as open } from '../backend/shared/switches'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => {
  testApp = await startTestApp()
  // The imported object is changed in place, because its readers hold the same object. The first
  // test relies on it when it expects a toast instead of the Faroshi page.
  Object.assign(open, { Faroshi: false })
})
afterAll(() => testApp.close())

test.concurrent.for([
  ['guest', 'Novaru', undefined],
  ['member', 'Kelvaro', 5],
  ['single', 'Lunetta', 13],
  ['parent', 'Pimzel', 12],
] as const)(
  'a %s opens %s from the splash screen, and returning home shows its planet',
  async ([, name, person], { expect }) => {
    const phone = await testApp.phone(person)
    await phone.goto('about:blank')
    await phone.goto(testApp.address)
    if (person) await phone.getByRole('button', { name: '确认' }).click()
    const planet = (name: string) => phone.getByRole('button', { name })
    await planet('Faroshi').waitFor()
    await phone.waitForTimeout(1200)
    // Planets always move, so Playwright would wait forever without `force`.
    await planet('Faroshi').click({ force: true })
    await phone.getByText('敬请期待！').waitFor()
    // The toast covers the planet in the centre, but taps must go through it.
    expect(await phone.evaluate(() => document.elementFromPoint(195, 422)?.closest('button')?.ariaLabel)).toBeTruthy()

    await planet(name).click({ force: true })
    const home = phone.locator('.way-home').first()
    await home.waitFor()
    // Sends the event straight to the element, without Playwright's checks for visibility and
    // stillness.
    await home.dispatchEvent('click')
    await phone.waitForURL('**/tabbar/home')
    // Yields the centre and the width in rounded pixels. A box at x = 112 with width 166 has its
    // centre at 112 + 83 = 195. Polling gives the planet time to arrive there.
    const place = async () => {
      const { x, y, width, height } = (await planet(name).boundingBox())!
      return [x + width / 2, y + height / 2, width].map(Math.round)
    }
    await expect.poll(place).toEqual([195, 422, 166])
  },
)

test('a tap on a name opens its planet, also where the name covers another planet', async () => {
  const phone = await testApp.phone()
  await phone.emulateMedia({ reducedMotion: 'reduce' })
  await phone.setViewportSize({ width: 320, height: 568 })
  await phone.goto(`${testApp.address}/#/pages/tabbar/home`)
  await phone.getByRole('button', { name: 'Novaru' }).waitFor()
  // For screen readers, the names belong to the planets.
  expect(await phone.locator('.orbit').getByRole('button').count()).toBe(7)
  const position = { x: 40, y: 26 }
  // A trial click does everything but the click, so it fails where another element would receive
  // the tap.
  for (const title of await phone.locator('.title').all()) await title.click({ trial: true, position })
  await phone.locator('.title').nth(1).click({ position })
  await phone.waitForURL('**/pages-vq/tabbar/index')
})

test('the second start loads all pictures of the home tab from the cache', async () => {
  const phone = await testApp.phone()
  await phone.goto(`${testApp.address}/#/pages/tabbar/home`)
  const seePlanets = () =>
    phone.waitForFunction(() => {
      const stills = [...document.querySelectorAll<HTMLImageElement>('.planet img:first-of-type')]
      // A broken picture is complete too, but its natural width is 0.
      return stills.length === 7 && stills.every(({ complete, naturalWidth }) => complete && naturalWidth)
    })
  await seePlanets()
  await phone.reload()
  await seePlanets()
  // A transfer size of 0 means that nothing came over the network. The reload started a new list,
  // so the first visit doesn't count.
  const fetched = await phone.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ name, transferSize }) => name.includes('.avif') && transferSize)
      .map(({ name }) => name),
  )
  expect(fetched).toEqual([])
})
