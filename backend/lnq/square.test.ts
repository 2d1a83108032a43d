/*
 * Checks posts with their likes and comments, the ball game, the member search and the suggestions
 * by sending requests as seeded users. The first test follows one post from publishing to
 * deletion, so its steps build on the counts and messages left by the ones before. The ball tests
 * remove balls and change profiles directly to get a known start. Refusals are recognised by their
 * message or by code 500.
 */
import { expect, test } from 'vitest'
import { single } from '../seed/singles'
import { seededPerson } from '../seed/people'
import { userIdIn } from '../shared/request/people'
import { openBackends } from '../testing'
import { balls } from './ball'
import { changeProfile } from './profiles'

const backends = openBackends()
/**
 * Positions of the seeded users, as `logIn` and `seededPerson` take them.
 */
const [SU, ZHOU, XU, SONG, LIU, NEWCOMER] = [2, 4, 10, 13, 14, 16]
const picture = { fileId: 0, squareId: 0, fileType: '1', fileUrl: '/seed/city-01.jpg', thumbUrl: '/seed/city-01.jpg' }

test('a post can be liked, commented and shared, and is deleted with all of that', async () => {
  const [su, song, liu] = [await backends.logIn(SU), await backends.logIn(SONG), await backends.logIn(LIU)]
  const post = { teacherId: -1, content: '平江路的桂花开了', dictValue: '3', squareFiles: [picture] }
  // Each entry breaks one rule of an otherwise valid post: 201 characters and 7 files are one more
  // than allowed, and the last address isn't a local file.
  for (const wrong of [
    { content: ' ' },
    { content: '长'.repeat(201) },
    { squareFiles: [] },
    { squareFiles: Array(7).fill(picture) },
    { squareFiles: [{ ...picture, fileUrl: 'https://elsewhere.example/1.jpg' }] },
  ])
    expect((await su.request('lnqapi/teacher/publish', { ...post, ...wrong })).code, JSON.stringify(wrong)).not.toBe(
      200,
    )
  await su.request('lnqapi/teacher/publish', post)
  const feed = async (dictValue?: string) =>
    (await song.request('lnqapi/square/page', { currentPage: 1, pageSize: 7, dictValue })).data.records
  // The newest post comes first, so this is the one just published.
  const [{ squareId }] = await feed('3')
  expect((await feed('4'))[0].squareId).not.toBe(squareId)

  expect((await song.request(`lnqapi/square/likeOrCancel/${squareId}`)).data).toBe(true)
  await song.request(`lnqapi/square/share/${squareId}`)
  const comment = (who: typeof su, content: string, thread = {}) =>
    who.request('lnqapi/squareComment/comments', {
      squareId,
      content,
      parentId: null,
      rootId: null,
      replyToUserId: null,
      ...thread,
    })
  await comment(song, '周末去看')
  const comments = async () => (await backends.request(`lnqapi/squareComment/comments/${squareId}`)).data
  const [{ commentId: parentId, userId }] = await comments()
  await comment(liu, '带上我', { parentId, rootId: parentId, replyToUserId: userId })
  expect(await comments()).toMatchObject([{ content: '周末去看', commentNum: 1 }])
  // The count includes the reply, while the list above has one entry for the thread.
  expect((await feed())[0]).toMatchObject({ squareId, likeNum: 1, commentNum: 2, shareCount: 1, lnqShareLikes: [{}] })

  // 5 isn't one of the types with a description, so it selects all of them.
  const heard = async (who: typeof su, messageType = 5) =>
    (await who.request('lnqapi/user/interactionMessages', { currentPage: 1, pageSize: 10, messageType })).data.records
      .filter((line: { squareId: string }) => line.squareId === squareId)
      .map((line: { messageTypeDesc: string }) => line.messageTypeDesc)
  // Newest first: Liu's reply, Song's comment, Song's like. For the author of the post a reply
  // reads like a comment.
  expect(await heard(su)).toEqual(['评论了你的动态', '评论了你的动态', '赞了你的动态'])
  // Song sees the reply and also what Song did: the comment and the like.
  expect(await heard(song)).toEqual(['回复了你的评论', '评论了苏婉清的动态', '赞了苏婉清的动态'])
  expect(await heard(song, 3)).toEqual(['回复了你的评论'])

  // Guests don't see the author's age, city and job.
  const guest = (await backends.request('lnqapi/square/squareId', { squareId })).data
  expect(guest).toMatchObject({ nickName: '苏婉清', userInfo: '', lnqShareLikes: [] })

  // Liu wrote neither the comment nor the post.
  expect((await liu.request(`DELETE lnqapi/squareComment/comments/${parentId}`)).code).toBe(500)
  expect((await song.request(`lnqapi/square/delById/${squareId}`)).code).toBe(500)
  // As author of the post, Su can delete Song's comment. Liu's reply goes with it, so just the
  // like is left.
  expect((await su.request(`DELETE lnqapi/squareComment/comments/${parentId}`)).code).toBe(200)
  expect(await heard(song)).toEqual(['赞了苏婉清的动态'])
  // The second call takes the like back, and its message disappears for Su, too.
  await song.request(`lnqapi/square/likeOrCancel/${squareId}`)
  expect(await heard(su)).toEqual([])
  await su.request(`lnqapi/square/delById/${squareId}`)
  expect((await backends.request('lnqapi/square/squareId', { squareId })).message).toBe('动态不存在或已删除')
})

test('a ball can be thrown once a day, and is caught by one man', async () => {
  const [su, song, newcomer] = [await backends.logIn(SU), await backends.logIn(SONG), await backends.logIn(NEWCOMER)]
  // No ball is left to catch, so Song's first try fails. It still uses up the day, as the second
  // message shows.
  balls.remove({ caughtBy: '' })
  const { message: early, code } = await song.request('lnqapi/ball/get')
  expect([early, code]).toEqual(['今天没抢到', 500])
  expect((await song.request('lnqapi/ball/get')).message).toBe('今日已抢过')
  expect((await song.request('lnqapi/ball/send')).message).toBe('绣球只能由女方来抛')
  expect((await newcomer.request('lnqapi/ball/is/send')).message).toBe('未设置性别')

  expect((await su.request('lnqapi/ball/is/send')).data).toBe(true)
  await su.request('lnqapi/ball/send')
  expect((await su.request('lnqapi/ball/is/send')).message).toBe('当日已抛过')
  // Luo takes the ball that Su has thrown, so the next man finds none.
  const luo = await backends.logIn(20)
  expect((await luo.request('lnqapi/ball/get')).data).toBe(userIdIn('lnq', seededPerson(SU).id))
  expect((await (await backends.logIn(1)).request('lnqapi/ball/get')).message).toBe('今天没抢到')
})

test('only users who are looking for a partner take part in the ball game', async () => {
  const [xu, zhou] = [await backends.logIn(XU), await backends.logIn(ZHOU)]
  const [woman, man] = [XU, ZHOU].map((position) => seededPerson(position).id)
  balls.remove({ caughtBy: '' })
  for (const id of [woman, man]) changeProfile(id, { isSingle: 3 })
  for (const path of ['ball/is/send', 'ball/send']) expect((await xu.request(`lnqapi/${path}`)).code).toBe(500)
  // The app only recognises this message.
  expect((await zhou.request('lnqapi/ball/get')).message).toBe('今日已抢过')

  for (const id of [woman, man]) changeProfile(id, { isSingle: 1 })
  // The refused attempts above haven't used up the day for either user.
  expect((await xu.request('lnqapi/ball/send')).code).toBe(200)
  expect((await zhou.request('lnqapi/ball/get')).data).toBe(userIdIn('lnq', woman))
})

test('members can search among available users, with a limit that depends on their grade', async () => {
  const [lin, song] = [await backends.logIn(1), await backends.logIn(SONG)]
  const search = (who: typeof lin, query: object) =>
    who.request('lnqapi/user/matchUserPage', { currentPage: 1, pageSize: 99, ...query })
  expect((await search(song, {})).message).toBe('开通会员后可使用精准匹配')
  expect((await lin.request('lnqapi/user/matchUserPageQuery')).data).toBeNull()

  const query = { province: '32', city: '05', minAge: 18, maxHeight: 163, education: '3' }
  const found = (await search(lin, query)).data.records
  expect(found.length).toBeGreaterThan(1)
  for (const one of found)
    expect(one).toMatchObject({ gender: 2, education: 3, regName: expect.stringMatching('苏州') })
  expect(found.map(({ userId }: { userId: string }) => userId)).toContain(userIdIn('lnq', single('晚晴').id))
  // The results don't reveal a WeChat id, even to members.
  expect(found.every((one: { height: number; wechatId?: string }) => one.height <= 163 && !one.wechatId)).toBe(true)
  // The saved query leaves out the page number and size that were sent with it.
  expect((await lin.request('lnqapi/user/matchUserPageQuery')).data).toEqual(query)

  const firstResults = new Set<string>()
  // The order changes between searches. If two users were equally likely to come first, 20 equal
  // results would happen about once in 520,000 runs.
  for (let time = 0; time < 20; time++) firstResults.add((await search(lin, { pageSize: 1 })).data.records[0].userId)
  expect(firstResults.size).toBeGreaterThan(1)
})

test('users with a verified identity get ten suggestions', async () => {
  const [xu, su] = [await backends.logIn(XU), await backends.logIn(SU)]
  const pick = (who: typeof xu) => who.request('lnqapi/user/kstdUserPage', { currentPage: 1, pageSize: 10 })
  expect((await pick(su)).message).toBe('请先进行实名认证')
  const { records } = (await pick(xu)).data
  expect(records).toHaveLength(10)
  expect(records[0]).toMatchObject({ province: expect.any(String), age: expect.any(Number) })
})
