/*
 * Tests the teaching features through requests to the backends, as several users at once. Each
 * test opens its own backends on a fake clock, logs in members by number and checks what each of
 * them gets to see. The helpers at the top wrap the requests for articles, orders and balances
 * that the tests share. Most checks within a test build on the state that earlier steps left
 * behind, so their order matters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CourseRecord } from 'contract/dvq/courses'
import type { KnowledgeComment } from 'contract/dvq/comments'
import type { KnowledgeRecord } from 'contract/dvq/knowledge'
import { openBackends } from '../testing'

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  // Only these functions are faked, so other asynchronous work runs as usual. The withdrawal test
  // relies on the month of this date.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], now: new Date('2026-12-23T08:00:00Z') })
  backends = openBackends()
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})
type Member = Awaited<ReturnType<typeof backends.logIn>>

/**
 * Matches an object with any other code or none. It can't tell failure from success for
 * `vj/logout`, which answers 200 when it succeeds.
 */
const refused = expect.not.objectContaining({ code: 0 })
/**
 * `drafts: 1` publishes an article and `drafts: 0` keeps it as a draft. The description has 20 × 6
 * = 120 characters.
 */
const article = {
  type: '图文',
  title: '怎样写好开头',
  description: '开头三句话。'.repeat(20),
  subject: '语文',
  imgList: ['/seed/work-01.jpg', '/seed/work-02.jpg'],
  acount: '3.5',
  drafts: 1,
}
const course = {
  title: '写作十讲',
  detail: '从一句话开始',
  video: '/seed/videos/01.mp4',
  cover: '/seed/work-01.jpg',
  subject: '语文',
  canPreview: true,
  tryLookTime: '20',
  isPaid: true,
  amount: '9.9',
}

/**
 * Takes the first entry, so it relies on the newest article being listed first.
 */
const latestArticle = async (teacher: Member): Promise<KnowledgeRecord> =>
  (await teacher.request('GET dvq/knowledge/user', { type: '图文' })).data[0]
const openArticle = async (reader: Member, id: string): Promise<KnowledgeRecord> =>
  (await reader.request(`GET dvq/knowledge/${id}`)).data
/**
 * Type 13 orders an article and type 12 a course, each with its own name for the id in `params`.
 */
const order = (buyer: Member, type: string, params: object) =>
  buyer.order('dvq/EnterOrder/createOrder', { type, role: '0', params })
/**
 * Payment has two steps: the backend returns the payment data, then the simulated phone pays with
 * it.
 */
async function pay(buyer: Member, orderNumber: string) {
  const { data } = await buyer.request('dvq/EnterOrder/payEnterOrder', { orderNumber, payType: '3' })
  return backends.payOnPhone(data.payinfo)
}
const balanceOf = async (member: Member): Promise<number> => (await member.request('dvq/user/getInfo')).data.money

test('the text of a paid article is hidden until it is bought, once and at the current price', async () => {
  const [teacher, pupil] = [await backends.logIn(11), await backends.logIn(16)]
  // An invalid price must not make the article free.
  expect(await teacher.request('POST dvq/knowledge', { ...article, acount: '.' })).toMatchObject({
    msg: '请输入正确的金额',
  })
  // `hits` and `isLock` are sent to show that authors can't set them. The stored article starts
  // with 0 hits.
  await teacher.request('POST dvq/knowledge', { ...article, hits: 999, isLock: 1 })
  const { id, hits, isLock, acount } = await latestArticle(teacher)
  // `isLock` is 1 for those who may read the article, such as its author, and 0 for those who
  // still have to buy it.
  expect([hits, isLock, acount]).toEqual([0, 1, '3.50'])

  const locked = await openArticle(pupil, id)
  expect(locked).toMatchObject({ isLock: 0, imgList: [], hits: 1 })
  // Less than 60 of the 120 characters may show before payment.
  expect(locked.description.length).toBeLessThan(article.description.length / 2)
  expect(JSON.stringify((await pupil.request('GET dvq/knowledge/list/other')).data)).not.toContain(article.description)

  const balanceBefore = await balanceOf(teacher)
  const { data: orderNumber } = await order(pupil, '13', { knowledgeId: id })
  expect(await pay(pupil, orderNumber)).toMatchObject({ cents: 350, paid: true })
  // The pupil's second visit leaves the hits at 1. The price has to follow the spread, because
  // `article` holds "3.5" and the backend returns "3.50".
  expect(await openArticle(pupil, id)).toMatchObject({ isLock: 1, hits: 1, ...article, acount: '3.50' })
  // Balances are in yuan and orders in cents: the 350 cents arrive as 3.5, without a deduction.
  expect(await balanceOf(teacher)).toBe(balanceBefore + 3.5)
  // Refused are a second purchase, an order without an id, and an article's id ordered as a
  // course.
  for (const [type, params] of [
    ['13', { knowledgeId: id }],
    ['13', {}],
    ['12', { courseId: id }],
  ] as const)
    expect(await order(pupil, type, params)).toEqual(refused)

  // Buyers keep access: a sold article can't be deleted, only withdrawn.
  expect(await teacher.request(`DELETE dvq/knowledge/${id}`)).toEqual(refused)
  // Saving a published article with `drafts: 0` withdraws it. The buyer can still open it, while
  // others are refused.
  await teacher.request('PUT dvq/knowledge', { ...article, id, drafts: 0 })
  expect((await openArticle(pupil, id)).description).toBe(article.description)
  expect(await (await backends.logIn(2)).request(`GET dvq/knowledge/${id}`)).toEqual(refused)
  expect((await pupil.request('GET dvq/knowledge/read', { type: '图文' })).data).toMatchObject([{ id }])
  // Clearing the reading history must not end the purchase, so the search below still has to find
  // the article for the pupil.
  await pupil.request(`DELETE dvq/knowledge/read?knowledgeId=${id}`)
  const search = async (member: Member) =>
    (await member.request('GET dvq/knowledge/list/other', { title: article.title })).data
  expect(await search(pupil)).toMatchObject([{ id }])
  expect(await search(await backends.logIn(2))).toEqual([])
  // Both titles contain "作品", so one search after the account's deletion would find the two if
  // paid works weren't left out.
  for (const [title, acount] of [
    ['收费作品', '2'],
    ['免费作品', ''],
  ])
    await teacher.request('POST dvq/knowledge', { ...article, title, acount })
  await teacher.request('POST dvq/teacher/course', course)
  await teacher.request('POST dvq/teacher/course', { ...course, isPaid: false })
  expect(await teacher.request('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })
  expect(await openArticle(pupil, id)).toMatchObject({ userName: '已注销用户', description: article.description })
  // After the teacher's account was deleted, only free works are still listed.
  expect((await pupil.request('GET dvq/knowledge/list/other', { title: '作品' })).data).toMatchObject([
    { title: '免费作品' },
  ])
  expect((await pupil.request('GET dvq/teacher/course/list', { keyword: '写作十讲' })).data).toMatchObject([
    { isPaid: false },
  ])
})

test('drafts and withdrawn courses are only visible to their author, who alone can change them', async () => {
  const [teacher, other] = [await backends.logIn(11), await backends.logIn(1)]
  await teacher.request('POST dvq/knowledge', { ...article, drafts: 0 })
  // Another member's request returns that member's own drafts, which is why the same call gives an
  // empty list below.
  const drafts = (member: Member) => member.request('GET dvq/knowledge/list', { type: '图文', drafts: 0 })
  const [{ id }] = (await drafts(teacher)).data
  expect((await drafts(other)).data).toEqual([])
  expect(await other.request(`GET dvq/knowledge/${id}`)).toEqual(refused)
  expect(await other.request('PUT dvq/knowledge', { ...article, id })).toEqual(refused)
  expect(await other.request(`DELETE dvq/knowledge/${id}`)).toEqual(refused)
  // User 16 isn't a teacher and can't publish even an article of their own.
  expect(await (await backends.logIn(16)).request('POST dvq/knowledge', article)).toEqual(refused)

  // The sent state of 1 would mean withdrawn. The check below expects 0, so a new course is on
  // sale regardless.
  await teacher.request('POST dvq/teacher/course', { ...course, state: 1 })
  const findCourse = async (member: Member): Promise<CourseRecord | undefined> => {
    const { data } = await member.request('GET dvq/teacher/course/list', { keyword: '写作十讲' })
    return data[0]
  }
  const first = (await findCourse(other))!
  // The course is still locked, but its video is included because `canPreview` is on. With the
  // preview off, the video is empty.
  expect(first).toMatchObject({ isLock: 0, state: 0, amount: '9.90', tryLookTime: 20, video: course.video })
  const buyer = await backends.logIn(16)
  // The purchase comes before the withdrawal, so that the buyer's lasting access can be compared
  // with the refusals for others.
  await pay(buyer, (await order(buyer, '12', { courseId: first.id })).data)
  await teacher.request('PUT dvq/teacher/course', { ...course, id: first.id, canPreview: false })
  expect(await findCourse(other)).toMatchObject({ isLock: 0, video: '' })
  expect(await other.request(`PUT dvq/teacher/course/offline/${first.id}`)).toEqual(refused)
  await teacher.request(`PUT dvq/teacher/course/offline/${first.id}`)
  expect(await findCourse(other)).toBeUndefined()
  expect(await findCourse(buyer)).toMatchObject({ id: first.id, isLock: 1, video: course.video })
  expect((await buyer.request('GET dvq/teacher/course/my')).data).toMatchObject([{ id: first.id }])
  // Compares by id only, since this member may have other courses in the list.
  expect((await other.request('GET dvq/teacher/course/my')).data).not.toContainEqual(
    expect.objectContaining({ id: first.id }),
  )
  expect(await other.request(`GET dvq/teacher/course/${first.id}`)).toEqual(refused)
  expect(await order(other, '12', { courseId: first.id })).toEqual(refused)
  expect((await teacher.request('GET dvq/teacher/course/my')).data[0]).toMatchObject({
    id: first.id,
    isLock: 1,
    state: 1,
  })
})

test('teachers have to verify their identity, and their certificates stay private', async () => {
  const wen = await backends.logIn(16)
  // The name differs from the one on the card below, which leads to the rejection. The state of 1
  // would mean approved and has to be ignored.
  const application = {
    name: '文老师',
    age: '30',
    sex: '女',
    intro: '教了六年语文',
    teacherCertification: '/seed/work-01.jpg',
    honorCertificateList: ['/seed/work-02.jpg'],
    state: 1,
  }
  const apply = (changes: object = {}) => wen.request('POST dvq/teacher/apply', { ...application, ...changes })
  expect(await apply()).toMatchObject({ msg: '请进行实名认证' })
  const card = { name: '文清', card: '320501199601010028' }
  const sides = { positiveIdentity: '/seed/work-01.jpg', negativeIdentity: '/seed/work-02.jpg' }
  expect(await wen.request('dvq/user/renzheng', { ...card, ...sides })).toMatchObject({ code: 0 })
  // This refusal must leave no record behind, or the valid application that follows would count as
  // a second one.
  expect(await apply({ teacherCertification: '' })).toMatchObject({ msg: '请上传教师资格证' })

  const state = async () => (await wen.request('GET dvq/teacher')).data.state
  expect(await apply()).toMatchObject({ code: 0 })
  // States are 0 for waiting, 1 for approved and 2 for rejected.
  expect([await state(), (await apply()).msg]).toEqual([0, '您已经提交过入驻申请'])
  // Moves the fake clock past the review. The asynchronous variant also lets promises settle
  // between timers.
  await vi.advanceTimersByTimeAsync(20_000)
  // Rejected, because the name differs from the verified one.
  expect(await state()).toBe(2)
  await wen.request('PUT dvq/teacher/update', { ...application, name: '文清' })
  await vi.advanceTimersByTimeAsync(20_000)
  expect([await state(), (await wen.request('dvq/user/getInfo')).data.isTeacher]).toEqual([1, 1])

  const { data } = await (await backends.logIn(2)).request('GET dvq/teacher', { userId: wen.map.frsUserId })
  // `toEqual` fails on additional fields, so a certificate in the public card would break the
  // test.
  expect(data).toEqual({
    userId: wen.map.frsUserId,
    name: '文清',
    header: expect.any(String),
    intro: application.intro,
  })
})

test('replies belong to the thread of the first comment, and their author can delete them', async () => {
  const [teacher, pupil] = [await backends.logIn(11), await backends.logIn(16)]
  await teacher.request('POST dvq/knowledge', article)
  const { id: knowledgeId } = await latestArticle(teacher)
  const addComment = (member: Member, content: string, changes: object = {}) =>
    member.request('POST dvq/knowledge/comments', { knowledgeId, content, ...changes })
  // `comments/` with an article's id loads the first comments, and `comment/` with a comment's id
  // loads the replies in its thread.
  const loadComments = async (path: string): Promise<KnowledgeComment[]> =>
    (await pupil.request(`GET dvq/knowledge/${path}`)).data

  await addComment(pupil, '学到了')
  const [first] = await loadComments(`comments/${knowledgeId}`)
  await addComment(teacher, '加油', { parentId: first.id })
  const [reply] = await loadComments(`comment/${first.id}`)
  // `parentId` names the thread's first comment and `rootId` the reply that is being answered.
  // That's why the teacher appears as the one replied to.
  await addComment(pupil, '好的', { parentId: first.id, rootId: reply.id })
  // The array has to match in length, so replies count in `commentNum` without being listed as
  // comments themselves.
  expect(await loadComments(`comments/${knowledgeId}`)).toMatchObject([{ commentNum: 2, userNickname: '新用户' }])
  expect(await loadComments(`comment/${first.id}`)).toMatchObject([
    { content: '加油', replyToUserNickname: '新用户' },
    { content: '好的', replyToUserNickname: '郑书敏' },
  ])
  // Having started the thread doesn't entitle the pupil to delete the teacher's reply.
  expect(await pupil.request(`DELETE dvq/knowledge/comments/${reply.id}`)).toEqual(refused)
  await teacher.request(`DELETE dvq/knowledge/comments/${reply.id}`)
  // The pupil's answer stays, although the reply it refers to is gone.
  expect(await loadComments(`comment/${first.id}`)).toHaveLength(1)
})

test('each entry shows the balance after it, and only one withdrawal runs at a time', async () => {
  const zheng = await backends.logIn(11)
  const balanceBefore = await balanceOf(zheng)
  const withdraw = (amount: string) =>
    zheng.request('POST dvq/withdraw', { payType: 2, money: amount, password: '202612', realName: '' })
  expect(await withdraw('0.19')).toEqual(refused)
  expect(await withdraw('1')).toMatchObject({ code: 0 })
  // The clock hasn't moved since the first withdrawal, so that one is still running.
  expect(await withdraw('1')).toEqual(refused)
  const { data } = await zheng.request('GET dvqUserMoney/list', { date: '2026-12' })
  // The newest entry comes first. The amount is taken off as soon as the withdrawal is requested.
  expect(data[0]).toMatchObject({ name: '提现', num: -1, blance: balanceBefore - 1 })
  // The entry before it must show the old balance. Fractions of yuan can differ slightly in
  // floating point, hence the approximate comparison.
  expect(data[1].blance).toBeCloseTo(balanceBefore)
})
