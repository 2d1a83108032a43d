import type { CDPSession, Page } from 'playwright-core'
import { ancestralHalls } from '../backend/kvr/ancestral'
import { familyBooks, familyMembers } from '../backend/kvr/family-books'
import { join } from '../backend/kvr/members'
import { tablets } from '../backend/kvr/tablets'
import { seededPerson } from '../backend/seed/people'
import { transaction } from '../backend/shared/store'

const TABLETS = 1000
const RELATIVES = 300
/** Number of children per person. */
const CHILDREN = 3
const CREATOR = 9
const parentOf = (index: number) => Math.floor((index - 1) / CHILDREN)

/** Creates a large ancestral hall and a large family book. Returns the id of the book. */
function largeFamily(personId: string) {
  const generations = [1]
  const ids: string[] = []
  const { id: hallId } = ancestralHalls.add({ name: '林', addr: '江苏省-苏州市', content: '族人众多', buildId: '1' })
  const { id: familyId } = familyBooks.add({ personId, name: '林', description: '族人众多' })
  transaction(() => {
    join('ancestral', hallId, personId, CREATOR)
    for (let place = 0; place < TABLETS; place++) {
      const parent = place ? parentOf(place) : undefined
      const generation = (generations[place] = parent === undefined ? 1 : generations[parent] + 1)
      const name = `林${['文', '德', '承', '启', '志', '知'][place % 6]}${String.fromCharCode(0x5b89 + place)}`
      const texts = { death: '1950--', birthplace: '苏州', couplet: '', introduction: '勤俭', portrait: '' }
      const fatherId = parent === undefined ? '' : ids[parent]
      ids.push(tablets.add({ personId, hallId, generation, fatherId, name, ...texts }).id)
    }
    const members: string[] = []
    for (let place = 0; place < RELATIVES; place++) {
      const [name, spouseName] = [`林启${place}`, place % 2 ? '王氏' : '']
      const place_ = { generation: generations[place] - 1, parentId: place ? members[parentOf(place)] : '' }
      members.push(familyMembers.add({ personId, familyId, name, sex: '男', spouseName, ...place_ }).id)
    }
  })
  return familyId
}

/** Moves two fingers apart, together and across the screen. */
async function twoFingers(session: CDPSession, ms: number, { x, y }: { x: number; y: number }) {
  const at = (time: number) => {
    const [span, way] = [70 + 50 * Math.cos(time / 300), 60 * Math.sin(time / 500)]
    return [-1, 1].map((side, id) => ({ id, x: x + way + side * span, y: y + way / 2 + side * 20 }))
  }
  const begun = Date.now()
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
  while (Date.now() < begun + ms) {
    await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(Date.now() - begun) })
    await new Promise((resolve) => setTimeout(resolve, 8))
  }
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

/**
 * Measures the wall of a large ancestral hall and a large family tree on a slow phone: opening, zooming and scrolling.
 */
export async function ancestors(
  phone: Page,
  address: string,
  slow: (phone: Page) => Promise<CDPSession>,
  frames: (phone: Page, ms: number) => Promise<string>,
): Promise<[what: string, value: string, limit: string][]> {
  const familyId = largeFamily(seededPerson(2).id)
  await phone.goto(address + '/#/pages-kvr/tabbar/index')
  await phone.getByText('祠堂', { exact: true }).click()
  await phone.locator('.building').waitFor()
  // Wait until the app has copied the images of the family roots mini-app to the phone, as it does at the first start.
  await phone.waitForTimeout(10_000)
  const session = await slow(phone)
  const rows: [string, string, string][] = []
  const measure = async (what: string, page: string, one: string) => {
    const opened = await phone.evaluate(
      async ({ page, one }) => {
        const started = performance.now()
        if (page.startsWith('/')) location.hash = page
        else document.querySelector<HTMLElement>(page)!.click()
        while (!document.querySelector(one)) await new Promise(requestAnimationFrame)
        await new Promise(requestAnimationFrame)
        return performance.now() - started
      },
      { page, one },
    )
    await phone.waitForTimeout(1500)
    const drawn = frames(phone, 3000)
    await twoFingers(session, 2900, { x: 195, y: 250 })
    rows.push([`${what}, processor four times slower: opens`, `${opened.toFixed(0)} ms`, '1000 ms'])
    rows.push([`${what}, processor four times slower: follows two fingers`, await drawn, '50 frames/s'])
  }
  await measure(`Wall of ${TABLETS} tablets`, '.building', '.tablet')
  await measure(`Family tree of ${RELATIVES} people`, `/pages-kvr/quib/zupu/card?zupuId=${familyId}`, '.person')
  return rows
}
