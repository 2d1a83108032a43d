/*
 * Checks follows, popularity, profiles and the ranking through requests. The shared `request`
 * calls without a login, while `call` acts as the parent who logged in, which shows what visitors
 * and users get from the same route. Popularity is read before and after a change and compared by
 * difference, so the tests don't depend on the points that the seeded users start with.
 */
import { expect, test } from 'vitest'
import { seededPerson } from '../seed/people'
import { checkAccountDeletion } from '../shared/person/account-deletion'
import { openBackends } from '../testing'

const { request, logIn } = openBackends()
const parent = async (position: number) => {
  // This `request` belongs to the login and hides the outer one of the same name.
  const { request, map } = await logIn(position)
  return {
    id: map.pmzUserId as string,
    call: (path: string, data: unknown = {}) => request('pmz/' + path, data as object),
  }
}

test("users can only follow in their own name, which raises the author's popularity", async () => {
  const [fan, author] = [await parent(3), await parent(9)]
  const count = async (data: object) => (await request('pmz/pmzAttention/selectCount', data)).data
  const rank = async () => (await request('pmz/pmzUserExtend/selectByMyRank', { userId: author.id })).data
  const between = { userId: author.id, createId: fan.id }
  const before = await rank()

  // `createId` is ignored: the follower is always the caller. Following twice has no effect.
  for (let tap = 0; tap < 2; tap++) await fan.call('pmzAttention/save', { userId: author.id, createId: author.id })
  expect(await count(between)).toBe(1)
  expect(await count({ userId: author.id })).toBe(1)
  // One follow is worth 10 points, and the second tap must not add another 10.
  expect((await rank()).renqizhi).toBe(before.renqizhi + 10)

  // Finds the same follow from both sides: first in the fan's list of followed users, then in the
  // author's list of followers, searched by the fan's name.
  const lists = [
    { createId: fan.id, userName: '' },
    { userId: author.id, createName: '陈' },
  ]
  for (const whose of lists) {
    const answer = await request('pmz/pmzAttention/selectPage', { pageNo: 1, pageSize: 10, ...whose })
    expect(answer).toMatchObject({ code: '', data: { total: 1, list: [{ ...between, ifAttention: 0 }] } })
  }
  // Searching by phone number only works in one's own list. Otherwise, anyone could find out whose
  // number it is.
  const byNumber = { pageNo: 1, pageSize: 10, createId: fan.id, userName: '13800000009' }
  expect((await request('pmz/pmzAttention/selectPage', byNumber)).data.total).toBe(0)
  expect((await fan.call('pmzAttention/selectPage', byNumber)).data.total).toBe(1)
  await author.call('pmzAttention/save', { userId: fan.id, createId: author.id })
  const { data } = await request('pmz/pmzAttention/selectPage', { pageNo: 1, pageSize: 10, createId: fan.id })
  // Now that the author follows back, the same entry is marked as mutual.
  expect(data.list).toMatchObject([{ ifAttention: 1 }])

  await fan.call('pmzAttention/deleteByVideoId', author.id)
  expect(await count(between)).toBe(0)
  // Unfollowing takes back exactly what the follow gave.
  expect((await rank()).renqizhi).toBe(before.renqizhi)
})

test('a deleted account takes back the popularity of its follows and likes', async () => {
  const [fan, author] = [await parent(16), await parent(12)]
  const points = async () => (await request('pmz/pmzUserExtend/selectByMyRank', { userId: author.id })).data.renqizhi
  const { data } = await fan.call('pmzVideo/selectPage', { userId: author.id, pageNo: 1, pageSize: 1 })
  const before = await points()
  await fan.call('pmzAttention/save', { userId: author.id })
  await fan.call('pmzVideoLike/save', { videoId: data.list[0].id })
  // The follow adds 10 points and the like adds 1.
  expect(await points()).toBe(before + 11)
  // Position 16 is the fan from above, so this deletes the account that followed and liked.
  checkAccountDeletion(seededPerson(16))
  expect(await points()).toBe(before)
})

test('others only see the public profile of a user', async () => {
  const mother = await parent(12)
  await mother.call('user/update', { hobby: '爬山', remark: '两个孩子' })
  const { data: own } = await mother.call('user/getUserById', { userId: mother.id })
  expect(own).toMatchObject({ hobby: '爬山', birthday: '1993-05-21' })
  const { data: seen } = await request('pmz/user/getUserById', { userId: mother.id })
  // The complete list of keys is compared, so a field that is added to the public profile by
  // accident fails the test, not just `hobby` and `remark`.
  expect(Object.keys(seen).sort()).toEqual(['birthday', 'buyerUserId', 'headImage', 'name', 'sex', 'site'])
  // Strangers get January 1 instead of the real day, which is May 21.
  expect(seen.birthday).toMatch(/-01-01$/)
})

test('the ranking is sorted by points, and shows the distance to the next place', async () => {
  const { data: best } = await request('pmz/pmzUserExtend/selectPageByRanking', { pageNo: 1, pageSize: 10 })
  expect(best).toHaveLength(10)
  for (const [index, { userId, renqizhi }] of best.entries()) {
    // The first place has no gap. For the others, it is the difference to the place above: 120
    // points followed by 100 give a gap of 20.
    const gapRenqizhi = index ? best[index - 1].renqizhi - renqizhi : 0
    const place = { ranking: index + 1, renqizhi, gapRenqizhi }
    expect((await request('pmz/pmzUserExtend/selectByMyRank', { userId })).data).toMatchObject(place)
  }
})
