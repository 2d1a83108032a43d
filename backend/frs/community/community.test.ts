/*
 * Drives the community routes end to end through backends that are opened once and shared, so what
 * one test writes can be seen by the next. Users log in by seed number, act through their own
 * `request`, and the outcome is read back through public or personal routes. The tests cover
 * posts, likes, comments, follows, the assistant's suggestions and reports. Because the store
 * starts with seeded data, the first test compares with an earlier total instead of assuming an
 * empty list.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { CommunityComment, CommunityPost, ReceivedComment } from 'contract/frs/community'
import { answerTo } from '../../assistant'
import { seededPerson } from '../../seed/people'
import { notices } from '../../shared/talk/notices'
import { openBackends } from '../../testing'

let backends: ReturnType<typeof openBackends>
// `void` drops the value, because vitest treats a function returned from this hook as a cleanup.
beforeAll(() => void (backends = openBackends()))
afterAll(() => backends.app.close())
/**
 * The codes keep the order of the requests, whichever of them finishes first.
 */
const codes = async (answers: Promise<{ code: number }>[]) => (await Promise.all(answers)).map(({ code }) => code)

test('three users write, like and comment a post, and get notices', async () => {
  const [shen, zhao, guo] = await Promise.all([7, 8, 19].map(backends.logIn))
  const { data: topics } = await backends.request('GET vaxisubject/list', { page: 1, limit: 21 })
  // The spaces around the content must survive, and of the two pictures only the local one may be
  // kept.
  const draft = {
    subjectId: topics[0].id,
    content: ' 今天签下第一家养老院 ',
    img: '/seed/health-06.jpg,https://elsewhere.example/1.jpg',
  }
  // Type 1 lists the user's own posts, newest first, so the first row after writing is the new
  // post.
  const postsOfShen = async () =>
    (await backends.request('GET vaxisubjectreply/page', { userId: shen.map.frsUserId, type: 1, page: 1, limit: 99 }))
      .data
  const { total } = await postsOfShen()
  await shen.request('POST vaxisubjectreply', draft)
  const data = (await postsOfShen()).list[0]
  expect((await postsOfShen()).total).toBe(total + 1)
  const read = async (user: typeof shen): Promise<CommunityPost> =>
    (await user.request(`GET vaxisubjectreply/${data.id}`)).data
  // Authors don't count as viewers of their own post, so the clicks are still 0 after this read.
  expect(await read(shen)).toMatchObject({ content: draft.content, img: '/seed/health-06.jpg', click: 0 })

  const postId = { subjectReplyId: data.id }
  const { data: like } = await zhao.request('POST vaxisubjectreplylike', postId)
  // Liking twice must return the existing like instead of adding a second one.
  expect((await zhao.request('POST vaxisubjectreplylike', postId)).data).toEqual(like)
  // The like belongs to zhao, so this request from guo must leave it in place. The next check
  // still expects 1 like.
  await guo.request('DELETE vaxisubjectreplylike', [like.id])
  // zhao is the first reader besides the author, and the answer already includes that view.
  expect(await read(zhao)).toMatchObject({ like: 1, vaxiSubjectReplyLikeEntity: like, click: 1 })
  expect((await read(guo)).vaxiSubjectReplyLikeEntity).toBeNull()

  const draftComment = { ...postId, level: 0, parentId: 0, content: '恭喜！' }
  await zhao.request('POST vaxisubjectcomment', draftComment)
  const { data: comments } = await backends.request('GET vaxisubjectcomment/list', { ...postId, parentId: 0 })
  const comment = comments[0]
  const answer = { ...draftComment, parentId: comment.id, replyUserId: zhao.map.frsUserId, content: '同喜' }
  await guo.request('POST vaxisubjectcomment', answer)
  // Threads are one level deep: an answer to guo's reply keeps the id of the top comment as its
  // parent, and `replyUserId` tells who is answered.
  await shen.request('POST vaxisubjectcomment', { ...answer, replyUserId: guo.map.frsUserId, content: '谢谢两位' })
  const thread = await backends.request('GET vaxisubjectcomment/list', { ...postId, parentId: comment.id })
  expect(thread.data.map((one: { replyUserEntity: object }) => one.replyUserEntity)).toMatchObject([
    { username: '赵明德' },
    { username: '郭晓曼' },
  ])
  const receivedComments = async (user: typeof shen) => {
    const { data } = await user.request('GET vaxisubjectcomment/received/page', { page: 1, limit: 2 })
    return data.list.map((row: ReceivedComment) => [row.content, row.parentId !== '0'])
  }
  // As author of the post, shen receives the comment and guo's reply, newest first, but not her
  // own reply. Both rows have the parent '0' for her, while zhao, whom guo's reply answers, gets
  // the same text with a different parent.
  expect(await receivedComments(shen)).toEqual([
    ['同喜', false],
    ['恭喜！', false],
  ])
  expect((await receivedComments(zhao))[0]).toEqual(['同喜', true])
  expect((await receivedComments(guo))[0]).toEqual(['谢谢两位', true])

  // Only the authors of a comment and of its post can delete it. This also deletes the replies.
  expect(
    await codes([
      guo.request('DELETE vaxisubjectcomment', [comment.id]),
      shen.request('DELETE vaxisubjectcomment', [comment.id]),
    ]),
  ).toEqual([500, 0])
  // guo's notice came from a reply in the deleted thread, so it has to disappear together with the
  // comment.
  expect(await receivedComments(guo)).not.toContainEqual(['谢谢两位', true])
  expect((await read(shen)).commentCount).toBe(0)
})

test('a reply only goes to the answered user, also after their comment or account was deleted', async () => {
  const [shen, zhao, newcomer] = await Promise.all([7, 8, 16].map(backends.logIn))
  const { data: posts } = await backends.request('GET vaxisubjectreply/page', { type: 1, page: 1, limit: 1 })
  const subjectReplyId = posts.list[0].id
  // `thread` is spread last and supplies the parent and, where somebody is answered, the
  // `replyUserId`.
  const write = (user: typeof shen, content: string, thread: object) =>
    user.request('POST vaxisubjectcomment', { level: 0, subjectReplyId, content, ...thread })
  const list = async (parentId: string) =>
    (await backends.request('GET vaxisubjectcomment/list', { subjectReplyId, parentId })).data
  await write(newcomer, '第一次来', { parentId: 0 })
  // The first top-level comment is taken to be the one that was just written.
  const [{ id: parentId }] = await list('0')
  const toZhao = { parentId, replyUserId: zhao.map.frsUserId }
  await write(zhao, '欢迎', { parentId })
  expect(await write(shen, '你好', toZhao)).toMatchObject({ code: 0 })
  // This removes zhao's only reply in the thread, so a further answer to zhao is refused, although
  // the one sent before stays.
  await zhao.request('DELETE vaxisubjectcomment', [(await list(parentId))[0].id])
  expect(await write(shen, '也欢迎你', toZhao)).toMatchObject({ msg: '该评论已删除' })

  // `cancel: 1` deletes the account instead of just ending the session.
  await newcomer.request('vj/logout', { cancel: 1 })
  await write(shen, '下次再聊', { parentId, replyUserId: newcomer.map.frsUserId })
  const answered = (await list(parentId)).map((reply: CommunityComment) => reply.replyUserEntity!.username)
  // The refused answer is missing here. The deleted account can still be answered, but appears
  // under a placeholder name.
  expect(answered).toEqual(['赵明德', '已注销用户'])
})

test('the lists of both users show who follows whom', async () => {
  const [su, shen] = await Promise.all([2, 7].map(backends.logIn))
  const { data } = await su.request('POST vaxiattention', { userId: shen.map.frsUserId })
  const fans = await shen.request('vaxiattention/page', { type: 1, username: '婉清' })
  // 4 means that the listed user follows the caller without being followed back. It turns into 1
  // once both follow each other.
  expect(fans.data).toMatchObject({ total: 1, list: [{ username: '苏婉清', isMutualFollow: 4 }] })
  await shen.request('POST vaxiattention', { userId: fans.data.list[0].id })
  expect((await su.request('vaxiattention/page', { type: 2 })).data.list).toMatchObject([{ isMutualFollow: 1 }])
  // `data.id` is su's follow, so shen can't remove it and su's total stays 1.
  await shen.request('DELETE vaxiattention', [data.id])
  expect((await su.request('vaxiattention/page', { type: 2 })).data.total).toBe(1)
  expect((await su.request('POST vaxiattention', { userId: su.map.frsUserId })).msg).toBe('不能关注自己')
})

test('the business assistant answers all of its suggestions', async () => {
  const suggestions = await Promise.all([1, 2].map(() => backends.request('GET chat/word')))
  // An answer that admits to being unsure fails the test, and the question is passed as message to
  // show which suggestion it was.
  for (const question of suggestions.flatMap(({ data }) => data as string[]))
    expect(answerTo(question, seededPerson(1), []), question).not.toContain('没有把握')
})

test('a report is accepted once, with reasons that the backend knows', async () => {
  const lin = await backends.logIn(1)
  const { data } = await backends.request('GET sys/dict/data/list', { dictTypeId: '2046135002663538689' })
  // The report is about a user, so it has `reportUserId` and no advertisement. Two reasons are
  // sent as ids with a comma between them.
  const report = {
    type: 2,
    publishType: 4,
    reportUserId: (await backends.logIn(8)).map.frsUserId,
    reasonId: `${data[1].id},${data[0].id}`,
    message: '说好的没有兑现',
  }
  expect(await lin.request('POST vaxicomplaint', report)).toMatchObject({ code: 0 })
  expect(notices.first({ personId: seededPerson(1).id }, { newest: true })?.text).toContain('没有工作人员处理')
  // Reporter, type, kind of target and target are the same as before, which makes this a
  // repetition.
  expect(await lin.request('POST vaxicomplaint', report)).toMatchObject({ msg: '数据库中已存在该记录' })
  // Reasons are checked before repetitions, so an unknown reason gets its own message even though
  // this user was already reported.
  expect(await lin.request('POST vaxicomplaint', { ...report, reasonId: '99' })).toMatchObject({
    msg: '请至少选择一个举报原因',
  })
})
