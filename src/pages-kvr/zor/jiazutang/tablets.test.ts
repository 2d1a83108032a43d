/*
 * Tests the wall of ancestral tablets and the forms that add or change a tablet. Most tests start
 * with `hallOfLin`, which looks up the hall as its creator and returns a way to reload its tablets
 * from the server. Pages are then opened as the creator or as user 12, and the result is read from
 * the screen, the tablets' CSS classes or the stored rows.
 */
import type { Tablet } from 'contract/kvr/ancestral'
import { expect, test } from 'vitest'
import { navigateTo } from '@/platform/navigation'
import { rows, table } from '../../../../test/records'
import {
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  valueOf,
  withOtherFormats,
  withServerErrors,
} from '../../../../test/app'

const TABLETS_PAGE = '/pages-kvr/zor/jiazutang/jiazutangpaiwei'
/**
 * Names of the highlighted tablets, in document order, so the expected lists depend on the order
 * on the wall.
 */
const highlighted = () => [...document.querySelectorAll('.tablet.lit')].map(({ textContent }) => textContent)

/** The hall of the Lin family, which user 1 has created. */
async function hallOfLin() {
  await openApp('/pages-kvr/quib/zupu/zupuList', { as: 1 })
  const creator = await otherUsers().logIn(1)
  const { data } = await creator.request('qpapi/ct/queryCondition', { condition: '林', type: 0, state: 1 })
  const hall = data[0].ciTangId as string
  // A function and not a list, so that a test can load the wall again after a change.
  const loadWall = async () => (await creator.request('qpapi/ct/queryDeadCT', { id: hall })).data as Tablet[]
  return { hall, wall: loadWall }
}

/**
 * Blur events don't bubble, so this one is dispatched on the field itself. It makes the form check
 * the number just typed.
 */
async function blur(placeholder: string) {
  document.querySelector(`[placeholder="${placeholder}"]`)!.dispatchEvent(new Event('blur'))
  await flush()
}

test("a tap highlights descendants, a second one opens the altar, and members can't add tablets or invite", async () => {
  const { hall } = await hallOfLin()
  // User 12 is only a member. The additional parameters in the URL give them neither 添加牌位 nor the
  // right to invite.
  await openApp(`${TABLETS_PAGE}?type=2&citangID=${hall}&pes=9&isXiugai=1`, { as: 12 })
  await flush(600)
  await tap('林承宗')
  expect(highlighted()).toEqual(['林承宗', '林启文', '林启秀'])
  await tap('林德容')
  // A tap on another tablet replaces the highlight instead of adding to it.
  expect(highlighted()).toEqual(['林德容'])

  await tap('更多')
  expect(screenText()).not.toMatch('添加牌位')
  expect(highlighted()).toEqual([])
  await tap('邀请宗亲')
  expect(screenText()).toMatch('暂无权限！')

  // Opening the menu has cleared the highlight, yet this second tap on the same tablet still leads
  // to the altar.
  await tap('林德容')
  await flush(600)
  expect(location.hash).toContain('/pages-kvr/jisi/jisi1?')
})

test('a candle lights up the tablets, also on an altar with other offerings', async () => {
  const { hall } = await hallOfLin()
  const lin = await otherUsers().logIn(1)
  // User 1 buys the offering while the wall is open for user 12. The long wait gives that page
  // time to pick up the change.
  const offer = async (itemid: string) => {
    const basket = { goods: [{ itemid, itemnum: 1 }], ciTangId: hall, jiSiTangId: hall }
    await lin.request('qpapi/JST/addItemOrderZCT', { ...basket, payType: '8', password: '202612' })
    await flush(9000)
  }
  // True if no tablet lacks the glow. An empty wall would pass as well, but the check after the
  // apples, which expects false, rules that out.
  const isLit = () => document.querySelectorAll('.tablet:not(.glowing)').length === 0
  await openApp(`${TABLETS_PAGE}?type=2&citangID=${hall}`, { as: 12 })
  // The apples come first for two reasons: they must not light anything, and they leave the altar
  // occupied when the candle arrives.
  await offer('apples')
  expect(isLit()).toBe(false)
  await offer('candle')
  expect(isLit()).toBe(true)
})

test("a wall that can't be loaded looks neither empty nor like that of a stranger", async () => {
  const { hall } = await hallOfLin()
  // The hall is looked up before this block, as that needs a working server. Only the wall itself
  // fails to load.
  await withServerErrors(async () => {
    await navigateTo(TABLETS_PAGE, { type: 2, citangID: hall })
    await flush(600)
    expect(screenText()).toMatch('重新加载')
    expect(screenText()).not.toMatch(/添加牌位|暂无牌位/)
  })
})

test('a manager adds a tablet below its father and changes it, also with another backend', async () => {
  const { hall, wall: loadWall } = await hallOfLin()
  const names = async () => (await loadWall()).map(({ name }) => name)
  // Only the creation runs with the other formats. The checks and the later change use the usual
  // ones.
  await withOtherFormats(async () => {
    await openApp(`/pages-kvr/zor/jiazutang/xinjianpaiwei?citangID=${hall}`, { as: 1 })
    await flush(600)
    await tap('完成')
    expect(screenText()).toMatch('请填写姓名')
    await type('姓名', '林启安')
    // A tablet needs a father one generation above. For 9 that would be the 8th, which this hall
    // doesn't have, so the form objects; for 5 the 4th offers 林承祖.
    await type('请填写', '9')
    await blur('请填写')
    expect(screenText()).toMatch('暂无第8代')
    await type('请填写', '5')
    await tap('父辈')
    await tap('林承祖')
    await tap('确定')
    await tap('籍贯')
    await flush(600)
    await tap('确定')
    await type('逝者简介', '一生勤俭')
    await tap('完成')
    await flush(1500)
  })
  expect(await names()).toContain('林启安')

  const tablet = (await loadWall()).find(({ name }) => name === '林启安')!
  expect(tablet).toMatchObject({ seniority: 5, wangChen: '--' })
  await openApp(`/pages-kvr/zor/jiazutang/chaxunpaiwei?citangID=${hall}&id=${tablet.id}`, { as: 1 })
  await flush(600)
  expect(screenText()).toMatch(/5代.*林承祖/)
  await type('逝者简介', '一生勤俭，为人宽厚')
  await tap('完成')
  await flush(1500)
  // Matching the id as well shows that the existing tablet was changed, not a new one created.
  expect(await loadWall()).toContainEqual(
    expect.objectContaining({ id: tablet.id, introduction: '一生勤俭，为人宽厚' }),
  )
})

test('a tablet gets no third spouse if two phones add one each', async () => {
  const { hall, wall: loadWall } = await hallOfLin()
  const spouses = (id: string) => rows('spouses').filter(({ deadId }) => deadId === id)
  // Needs a tablet with exactly one spouse: either phone may add a second, but both together would
  // make three.
  const { id } = (await loadWall()).find(({ id }) => spouses(id).length === 1)!
  await openApp('/pages-kvr/zor/jiazutang/chaxunpaiwei', { as: 1, query: { citangID: hall, id } })
  await flush(600)
  await tap('添加配偶')
  await type('姓名', '钱兰')
  const other = { deadId: id, name: '孙梅', death: '--', birthplace: '江苏省', introduction: '贤良', portrait: '' }
  // Stored after the page has loaded with one spouse, so the page still lets the user fill in
  // another. The limit has to be noticed when saving.
  table('spouses').add(other as never)
  await tap('完成')
  expect(screenText()).toContain('只能添加两个配偶')
  expect(spouses(id).map(({ name }) => name)).not.toContain('钱兰')
})

test('changes to a tablet are restored after a restart', async () => {
  const { hall, wall: loadWall } = await hallOfLin()
  // Without spouses, the form has no second 姓名 field in which the typed name could end up.
  const isSingle = ({ id }: Tablet) => !rows('spouses').some(({ deadId }) => deadId === id)
  const query = { citangID: hall, id: (await loadWall()).find(isSingle)!.id }
  await openApp('/pages-kvr/zor/jiazutang/chaxunpaiwei', { as: 1, query })
  await flush(600)
  await type('姓名', '林启明')
  // Kept for three uses: other requests pass through it, the second round answers with it, and it
  // is restored at the end.
  const { fetch } = globalThis
  // The user's role arrives after the tablet, first without success.
  for (const answer of [() => Promise.reject(new TypeError('offline')), fetch]) {
    globalThis.fetch = async (...call) => {
      // Only the request for the role is held back by 300 ms, so the tablet is there first.
      // Everything else goes straight through.
      if (!String(call[0]).includes('queryCTManage')) return fetch(...call)
      await new Promise((resolve) => setTimeout(resolve, 300))
      return answer(...call)
    }
    // The first round opens the app again, which is the restart, and its request for the role
    // fails. The second round uses the retry button, and the role arrives late but intact.
    if (answer === fetch) await tap('重新加载')
    else await openApp('/pages-kvr/zor/jiazutang/chaxunpaiwei', { query })
    await flush(600)
  }
  globalThis.fetch = fetch
  // The name was never saved. It must have outlived the restart, the failed request and the retry.
  expect(valueOf('姓名')).toBe('林启明')
})
