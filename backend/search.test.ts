/*
 * Sends searches to the backends and checks two opposite demands. Queries in other words must
 * still bring a fitting record into the first three results, while searches for the name of a
 * person, company or hospital must not fall back to similar ones. Both tests share one `request`,
 * and the first runs once per row of the table.
 */
import { expect, test } from 'vitest'
import { openBackends } from './testing'

const { request } = openBackends()

/** Searches that don't contain the exact words of a record, and a text in the first three results. */
const searches: [endpoint: string, data: object, expected: string][] = [
  ['vj/ric/list', { ricType: 1, title: '水龙头漏水' }, '水龙头滴水'],
  ['vj/ric/list', { ricType: 5, title: '孩子不爱看书' }, '怎样让孩子爱上阅读'],
  ['vj/ric/list', { ricType: 6, condition: '清明节的来历' }, '清明为什么不点火'],
  ['vj/ric/list', { ricType: 7, title: '吃了头孢能喝酒吗' }, '吃头孢，前后都不能喝酒'],
  ['vj/ric/list', { ricType: 8, content: '第一次约会去哪里' }, '第一次约会'],
  ['GET vqapp/home/searchHomePage', { type: 4, str: '刷墙', refresh: 1 }, '墙面翻新'],
  ['GET vqapp/home/searchHomePage', { type: 1, str: '饭店服务员', refresh: 1 }, '餐厅服务员'],
  ['vqapp/CompanyPosition/selectsuoyouzhiwei', { sousuo: '饭店服务员' }, '餐厅服务员'],
  ['GET vqapp/visitingCategory/eJ/nickName', { nickname: '修冰箱' }, '冰箱维修'],
  ['GET zvra/doctor/detail/list', { name: '糖尿病专家' }, '方雅琴'],
  ['GET zvra/hospital/page', { name: '康复训练' }, '杭州立诚康复医院'],
  ['pmz/pmzVideo/selectPage', { videoTitle: '过马路安全' }, '周叔叔带你过马路'],
  ['GET vaxiconsult/page', { title: '怎么写商业计划书' }, '商业计划书怎么写'],
  ['GET dvq/teacher/course/list', { keyword: '学python编程' }, 'Python入门'],
]
test.each(searches)('%s finds topics in other words: %o', async (endpoint, data, expected) => {
  const found = (await request(endpoint, data)).data
  // The endpoints wrap their rows differently, so the known shapes are tried in turn. The last
  // fallback is the answer itself, which must then be an array for `slice` to work.
  const rows = found.records ?? found.articles?.records ?? found.list ?? found
  // The rows have different fields, so they are compared as JSON text and a match in any field
  // counts.
  expect(JSON.stringify(rows.slice(0, 3))).toContain(expected)
})

test('searches for names show nobody else', async () => {
  const rowsFor = async (type: number, str: string) =>
    (await request('GET vqapp/home/searchHomePage', { type, str, refresh: 1 })).data
  // An array in `toMatchObject` must also match in length, so a second person in the result fails
  // the test.
  expect(await rowsFor(3, '周大勇')).toMatchObject([{ title: '周大勇' }])
  // Differs from the name above in its last character only, which a search by similarity would
  // accept.
  expect(await rowsFor(3, '周大强')).toEqual([])
  expect(await rowsFor(1, '晨星科技有限公司')).toEqual([])
  expect((await request('GET zvra/doctor/detail/list', { name: '顾怀德医生' })).data.list).toEqual([])
  expect((await request('GET zvra/hospital/page', { name: '上海华山医院' })).data.list).toEqual([])
})
