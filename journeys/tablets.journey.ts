/*
 * Tests family trees by touch, as an editor and as a saved picture. Gestures are sent as raw touch
 * events, and the results are measured from positions and sizes on the screen. Some tests add many
 * relatives directly to the shared store, and these stay for the tests after them, so the order
 * matters. The tests with small trees come first.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Page } from 'playwright-core'
import sharp from 'sharp'
import { familyMembers } from '../backend/kvr/family-books'
import { startTestApp, untilStill } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

type Point = [x: number, y: number]
/** Moves each finger from one point to another and lifts it after a pause. */
async function drag(phone: Page, ...fingers: [from: Point, to: Point][]) {
  // Playwright's own touchscreen only taps, so moves with several fingers go through the DevTools
  // protocol.
  const session = await phone.context().newCDPSession(phone)
  // The index serves as the finger's id, which links its points across events. A finger going from
  // y = 400 to 60 is at 400 - 340 × 0.1 = 366 after the first of ten steps.
  const touchPointsAt = (progress: number) =>
    fingers.map(([[x, y], to], id) => ({ id, x: x + (to[0] - x) * progress, y: y + (to[1] - y) * progress }))
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: touchPointsAt(0) })
  for (let step = 1; step <= 10; step++)
    await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: touchPointsAt(step / 10) })
  await phone.waitForTimeout(200)
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('one finger scrolls through five generations, and two fingers zoom out to show all of them', async () => {
  const phone = await testApp.phone(1)
  await phone.addInitScript(() => location.host && localStorage.setItem('kvr_jiazutang_guide_seen', 'true'))
  await phone.goto(testApp.address + '/#/pages-kvr/tabbar/index')
  await phone.getByRole('button', { name: '祠堂', exact: true }).click()
  await phone.getByRole('button', { name: '林氏祠堂' }).click()
  await phone.getByRole('button', { name: '林崇礼' }).waitFor()
  await untilStill(phone)

  const visibleTablets = () =>
    phone.evaluate(() =>
      [...document.querySelectorAll('.tablet')]
        .filter((tablet) => {
          const { left, top, width, height } = tablet.getBoundingClientRect()
          // A tablet counts as visible if its centre is on top. Outside the screen there is no
          // element at that point, and `contains(null)` is false.
          return tablet.contains(document.elementFromPoint(left + width / 2, top + height / 2))
        })
        .map(({ textContent }) => textContent),
    )
  expect(await visibleTablets()).not.toContain('林启文')
  await drag(phone, [
    [195, 400],
    [195, 60],
  ])
  await expect.poll(visibleTablets).toContain('林启文')
  expect(await phone.locator('.lit').count()).toBe(0)

  await phone.getByRole('button', { name: '林承宗' }).click()
  await expect.poll(() => phone.locator('.lit').allTextContents()).toEqual(['林承宗', '林启文', '林启秀'])
  // The fingers start about 375 pixels apart and end about 45 apart, which shrinks the tree to
  // roughly an eighth unless a limit stops it earlier.
  await drag(
    phone,
    [
      [60, 120],
      [175, 240],
    ],
    [
      [330, 380],
      [215, 260],
    ],
  )
  await expect.poll(visibleTablets).toEqual(expect.arrayContaining(['林崇礼', '林文炳', '林德茂', '林承慧', '林启秀']))
})

test('a family book shows the whole height of its tree, also after zooming in with two fingers', async () => {
  const phone = await testApp.phone(1)
  await phone.goto(testApp.address + '/#/pages-kvr/quib/zupu/zupuList')
  await phone.locator('.book').first().click()
  const tree = phone.locator('.pan-zoom')
  await tree.scrollIntoViewIfNeeded()
  await untilStill(phone)
  // Measures the frame and the tree inside it. The rectangles include transforms, so zooming
  // changes the second height.
  const heights = () =>
    tree.evaluate((viewport) =>
      [viewport, viewport.firstElementChild!].map((box) => box.getBoundingClientRect().height),
    )

  const [, heightBefore] = await heights()
  const { x, y, height } = (await tree.boundingBox())!
  const middle = y + height / 2
  // The distance grows from 90 to 270 pixels, a factor of 3. The check below asks for just 1.5,
  // which leaves room for a zoom limit.
  await drag(
    phone,
    [
      [x + 150, middle],
      [x + 60, middle],
    ],
    [
      [x + 240, middle],
      [x + 330, middle],
    ],
  )
  const [visibleHeight, treeHeight] = await heights()
  expect(treeHeight).toBeGreaterThan(heightBefore * 1.5)
  // Rounding down tolerates a fraction of a pixel between frame and tree.
  expect(visibleHeight).toBeGreaterThanOrEqual(Math.floor(treeHeight))
})

test('the names of a large family tree are readable, also after it has grown on another phone', async () => {
  const phone = await testApp.phone(1)
  const [first] = familyMembers.find({ parentId: '' })
  const addChildren = () => {
    // The copy must not keep the ancestor's id, so it is cleared. After the second visit the
    // ancestor has 120 more children than at the beginning.
    for (let child = 0; child < 60; child++)
      familyMembers.add({ ...first, id: undefined, name: `林${child}`, generation: 1, parentId: first.id })
  }
  /** Opens the editor, and returns the first ancestor's width and distance from the middle of the screen. */
  const openEditor = async () => {
    await phone.goto(`${testApp.address}/#/pages-kvr/quib/zupu/card?zupuId=${first.familyId}`)
    // Going to a URL that differs only in its hash doesn't load the document again, so the reload
    // ensures that the children added since are fetched.
    await phone.reload()
    await phone.waitForLoadState('networkidle')
    const { x, width } = (await phone.getByRole('button', { name: first.name, exact: true }).boundingBox())!
    return [width, Math.abs(x + width / 2 - 195)]
  }
  for (let visit = 0; visit < 2; visit++) {
    addChildren()
    const [width, distance] = await openEditor()
    expect(width).toBeGreaterThan(21)
    expect(distance).toBeLessThan(40)
  }
})

test('the saved picture of a large family book shows the tree in its full width', async () => {
  const phone = await testApp.phone(15)
  const first = familyMembers.first({ parentId: '', name: '黄守正' })!
  for (let child = 0; child < 100; child++)
    familyMembers.add({ ...first, id: undefined, name: `黄${child}`, generation: 1, parentId: first.id })
  await phone.goto(`${testApp.address}/#/pages-kvr/quib/zupu/zupuDetail?id=${first.familyId}`)
  const saving = phone.waitForEvent('download')
  await phone.getByRole('button', { name: '下载家谱' }).click()
  const picture = sharp(await (await saving).path())
  const { width, height } = await picture.metadata()
  // Demands at least 43 pixels per child, so more than 4300 for the hundred added here.
  expect(width).toBeGreaterThan(100 * 43)
  // The last child is at the right edge.
  const { channels } = await picture.extract({ left: width - 60, top: 0, width: 40, height }).stats()
  expect(channels[2].min).toBeLessThan(150)
})
