/*
 * Writes one hall and one book whose people form a regular tree, then drives the app to both and
 * times them. The data goes in first, through the backend's own modules, because the pages opened
 * afterwards have to show it. The session that comes from slowing the phone down also sends the
 * touches on both screens. Each screen yields two rows: its opening time, and its frame rate while
 * two fingers move.
 */
import type { CDPSession, Page } from 'playwright-core'
import { ancestralHalls } from '../backend/kvr/ancestral'
import { familyBooks, familyMembers } from '../backend/kvr/family-books'
import { join } from '../backend/kvr/members'
import { tablets } from '../backend/kvr/tablets'
import { seededPerson } from '../backend/seed/people'
import { transaction } from '../backend/shared/store'

const TABLETS = 1000
const RELATIVES = 300
const CHILDREN_PER_PERSON = 3
const CREATOR = 9
/**
 * Numbers a tree level by level: 1, 2 and 3 are children of 0, and 4, 5 and 6 are children of 1.
 * For 0 it gives -1, so callers have to treat the root separately.
 */
const parentOf = (index: number) => Math.floor((index - 1) / CHILDREN_PER_PERSON)

/** Creates a large ancestral hall and a large family book. Returns the id of the book. */
function largeFamily(personId: string) {
  const generations = [1]
  const ids: string[] = []
  const { id: hallId } = ancestralHalls.add({ name: '林', addr: '江苏省-苏州市', content: '族人众多', buildId: '1' })
  const { id: familyId } = familyBooks.add({ personId, name: '林', description: '族人众多' })
  transaction(() => {
    join('ancestral', hallId, personId, CREATOR)
    for (let index = 0; index < TABLETS; index++) {
      const parent = index ? parentOf(index) : undefined
      // A parent has a smaller number than its children, so its generation and id are known by
      // now. Tablet 5 has parent 1, whose parent is 0, which puts it in generation 3; the last
      // one, 999, is in generation 7.
      const generation = (generations[index] = parent === undefined ? 1 : generations[parent] + 1)
      const name = `林${['文', '德', '承', '启', '志', '知'][index % 6]}${String.fromCharCode(0x5b89 + index)}`
      const texts = { death: '1950--', birthplace: '苏州', couplet: '', introduction: '勤俭', portrait: '' }
      const fatherId = parent === undefined ? '' : ids[parent]
      ids.push(tablets.add({ personId, hallId, generation, fatherId, name, ...texts }).id)
    }
    const members: string[] = []
    for (let index = 0; index < RELATIVES; index++) {
      const [name, spouseName] = [`林启${index}`, index % 2 ? '王氏' : '']
      // Reuses the generations of the tablets, which works as long as there are no more relatives
      // than tablets. Counting starts at 0 here: the root gets 0 and relative 299 gets 5.
      const position = { generation: generations[index] - 1, parentId: index ? members[parentOf(index)] : '' }
      members.push(familyMembers.add({ personId, familyId, name, sex: '男', spouseName, ...position }).id)
    }
  })
  return familyId
}

async function moveTwoFingers(session: CDPSession, ms: number, { x, y }: { x: number; y: number }) {
  const touchPointsAt = (time: number) => {
    // Half the horizontal gap swings between 20 and 120 while the centre drifts up to 60 sideways,
    // so the gesture zooms and drags at once. Around (195, 250) the fingers start at (75, 230) and
    // (315, 270).
    const [distance, offset] = [70 + 50 * Math.cos(time / 300), 60 * Math.sin(time / 500)]
    return [-1, 1].map((side, id) => ({ id, x: x + offset + side * distance, y: y + offset / 2 + side * 20 }))
  }
  const start = Date.now()
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: touchPointsAt(0) })
  while (Date.now() < start + ms) {
    await session.send('Input.dispatchTouchEvent', {
      type: 'touchMove',
      touchPoints: touchPointsAt(Date.now() - start),
    })
    // Limits the gesture to about 125 moves a second. Positions follow the clock, so a slow phone
    // gets fewer moves, not a slower gesture.
    await new Promise((resolve) => setTimeout(resolve, 8))
  }
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

/** Measures opening, zooming and scrolling in a large ancestral hall and a large family tree, on a slow phone. */
export async function ancestors(
  phone: Page,
  appUrl: string,
  slowDown: (phone: Page) => Promise<CDPSession>,
  measureFrameRate: (phone: Page, ms: number) => Promise<string>,
): Promise<[what: string, value: string, limit: string][]> {
  const familyId = largeFamily(seededPerson(2).id)
  await phone.goto(appUrl + '/#/pages-kvr/tabbar/index')
  await phone.getByText('祠堂', { exact: true }).click()
  await phone.locator('.building').waitFor()
  // Wait until the app has copied the images of the family roots mini-app to the phone.
  await phone.waitForTimeout(10_000)
  const session = await slowDown(phone)
  const rows: [string, string, string][] = []
  const measure = async (what: string, linkOrPage: string, awaited: string) => {
    // The clock runs inside the page, so the round trip to the browser isn't counted. `awaited`
    // must not match anything on the page before, or the wait would end at once.
    const openingTime = await phone.evaluate(
      async ({ linkOrPage, awaited }) => {
        const started = performance.now()
        if (linkOrPage.startsWith('/')) location.hash = linkOrPage
        else document.querySelector<HTMLElement>(linkOrPage)!.click()
        while (!document.querySelector(awaited)) await new Promise(requestAnimationFrame)
        // One more frame, so that the element found has had a chance to be drawn.
        await new Promise(requestAnimationFrame)
        return performance.now() - started
      },
      { linkOrPage, awaited },
    )
    await phone.waitForTimeout(1500)
    // Deliberately not awaited yet: the frames have to be counted while the fingers move. The
    // gesture is 100 ms shorter than the measurement.
    const frameRate = measureFrameRate(phone, 3000)
    await moveTwoFingers(session, 2900, { x: 195, y: 250 })
    rows.push([`${what}, processor four times slower: opens`, `${openingTime.toFixed(0)} ms`, '1000 ms'])
    rows.push([`${what}, processor four times slower: follows two fingers`, await frameRate, '50 frames/s'])
  }
  // Has to come first, as it clicks the building on the page that is open now. The tree is reached
  // by its path instead.
  await measure(`Wall of ${TABLETS} tablets`, '.building', '.tablet')
  await measure(`Family tree of ${RELATIVES} people`, `/pages-kvr/quib/zupu/card?zupuId=${familyId}`, '.person')
  return rows
}
