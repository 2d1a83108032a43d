/*
 * Runs the job seeker's side of recruiting in the whole app: finding a position, opening it,
 * applying, and reaching the company or the recruiter. Most tests open the app as a numbered user,
 * tap texts and then compare the route or the visible text. The `flush` calls give requests and
 * page changes time to finish before the next step.
 */
import { expect, test } from 'vitest'
import { currentPage, navigateTo } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { requset } from '@/utils/requset'
import { seededPerson } from '../../../backend/seed/people'
import { userIdIn } from '../../../backend/shared/request/people'
import { back, flush, openApp, screenText, tap } from '../../../test/app'

const DETAIL = '/pages-vq/enterprise/xiangqing'
/**
 * Takes the first result of the position search, with the place left blank so that it doesn't
 * narrow the search. Gives undefined if nothing matches.
 */
async function find(sousuo: string) {
  const url = 'CompanyPosition/selectsuoyouzhiwei'
  const place = { address: '', pcity: '', latitude: '', longitude: '' } as const
  const { data } = await requset({ url, data: { ...place, sousuo, fangshi: 1, type: 1, pageNum: 1, pageSize: 10 } })
  return data![0]
}

// User 1 has published the position that is searched for here. The guest case checks just the
// route, since every text contains the empty string.
test.each([
  ['a guest logs in first', undefined, '/pages/login/login', ''],
  ['nobody applies to themselves', 1, DETAIL, '当前信息为自己发布'],
])('%s', async (_, as, route, text) => {
  await openApp('/pages-vq/tabbar/index', { as })
  await navigateTo(DETAIL, { people: await find('图书编辑') })
  await flush(400)
  await tap('申请职位')
  expect(currentPage().route).toBe(route)
  expect(screenText()).toContain(text)
})

test("a position links to its company, the company's other positions, and a conversation with the recruiter", async () => {
  await openApp('/pages-vq/tabbar/index', { as: 2 })
  // Two different positions are needed to see which of the two ids the page uses.
  const [editor, keeper] = [await find('图书编辑'), await find('书店店员')]
  // If both are set, `tszwid` has priority over the id in `people`.
  await navigateTo(DETAIL, { people: keeper, tszwid: editor.id })
  await flush(400)
  expect(screenText()).toMatch(/图书编辑.*8000-12000元.*林先生/s)

  await tap('公司信息')
  await flush(400)
  expect(screenText()).toContain('平江路上的一间书屋')
  // The button for applying is on the position's page, so the test has to leave the company first.
  await back()
  await tap('申请职位')
  await flush(400)
  // `operationId` shows that the conversation is about the editor's position, although `people`
  // held the other one.
  expect(currentPage()).toMatchObject({
    route: '/pages-vq/message/privateChat',
    query: { author: userIdIn('vq', seededPerson(1).id), shenfen: '5', toshenfen: '3', operationId: editor.id },
  })
})

test('a position that was marked as unsuitable disappears from the list', async () => {
  await openApp('/pages-vq/tabbar/index?tab=enterprise', { as: 2 })
  // Reads the page anew on each call, so the same function serves before and after the change.
  const names = () => [...document.querySelectorAll('.jobs article h3')].map(({ textContent }) => textContent)
  expect(names()).toContain('图书编辑')
  await tap('图书编辑')
  await flush(400)
  await tap('申请职位')
  await flush(600)
  await tap('不合适')
  await tap('确定')
  await flush(1000)
  expect(currentPage().route).toBe('/pages-vq/tabbar/index')
  expect(names()).not.toContain('图书编辑')
  // Another position is still there, so the list was not simply empty.
  expect(names()).toContain('机械工程师')
})

test('a deleted position says so', async () => {
  await openApp(DETAIL, { as: 2, query: { tszwid: '7' } })
  expect(screenText()).toContain('该职位不存在或已删除')
})

test('the job search shows positions in the city that the family mini-app has located', async () => {
  // The permission is granted before the family mini-app starts and removed before the job search
  // opens. The second page therefore can't locate the user with this grant and has to use the city
  // found earlier.
  storage.set('permission:location', 'granted')
  await openApp('/pages-kvr/tabbar/index', { as: 2 })
  storage.remove('permission:location')
  await openApp('/pages-vq/enterprise/gengduo', { as: 2 })
  expect(screenText()).toMatch(/找工作苏州市.*产品经理/s)
})
