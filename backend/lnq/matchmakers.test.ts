/*
 * Tests the work of matchmakers through the routes that the app calls: applying and paying the
 * fee, managing clients, buying contact data, chatting and inviting a team. Each member helper
 * stands for one logged-in user, who can call routes, upload a document and pay an order. Reviews
 * run on timers, which the tests advance by hand. A few tests change or delete stored data
 * directly to reach a state quickly, then check what the routes answer.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { single } from '../seed/singles'
import { seededPerson } from '../seed/people'
import { checkAccountDeletion } from '../shared/person/account-deletion'
import { findPerson, people, userIdIn } from '../shared/request/people'
import { closeSession } from '../shared/request/sessions'
import { openBackends } from '../testing'
import { changeProfile, datingProfiles } from './profiles'

const { logIn, payOnPhone } = openBackends()
// Timers are faked to skip the waiting time of reviews. setImmediate stays real, because a test
// below uses it to let a request arrive.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] }))
afterEach(() => void vi.useRealTimers())

const [ZHOU, XU, MATCHMAKER, OTHER] = [4, 10, 14, 1]
/**
 * Each call logs in again, so a test can get a fresh session for the same user.
 */
async function member(position: number) {
  const { request, token } = await logIn(position)
  const lnq = (path: string, data = {}) => request('lnqapi/' + path, data)
  const picture = new File([new Uint8Array([0xff, 0xd8, 0xff, 0xe0, 0, 16])], 'paper.jpg')
  return {
    call: lnq,
    token,
    async paper(): Promise<string> {
      const form = new FormData()
      form.append('paper', '1')
      form.append('file', picture)
      return (await request('file/lnqImageUpload', form)).data.url
    },
    // A refused order has no data, and a payment can also fail on the phone. Both count as unpaid,
    // so tests can check one field.
    async pay(orderId: string) {
      const { data } = await lnq('order/pay', { orderId, payType: 1 })
      return data ? payOnPhone(data.alipayString).catch(() => ({ paid: false })) : { paid: false }
    },
  }
}
type Member = Awaited<ReturnType<typeof member>>
/**
 * The tests that compare the number of records with the total rely on all of them fitting on this
 * page.
 */
const page = { currentPage: 1, pageSize: 10 }
const answers = {
  year: '2',
  introNum: '1',
  marriage: '1',
  tel: '',
  province: '32',
  city: '05',
  region: '00',
  agreed: true,
}
/**
 * Uploads two new pictures each time. The card is returned as well, so that tests can compare it
 * or send it as somebody else.
 */
async function apply({ call, paper }: Member) {
  const [cardPic1, cardPic2] = [await paper(), await paper()]
  const card = { realName: '周大勇', idcard: '320507198307180011', cardPic1, cardPic2 }
  return { card, answer: await call('match/apply', { type: '1', experience: '1', ...answers, ...card }) }
}

test('an application is paid once, approved, and expires after a year', async () => {
  const zhou = await member(ZHOU)
  const status = async () => (await zhou.call('match/myApply')).data
  expect(await status()).toBeNull()
  // Applies twice without paying. The order and card of the second application are the ones
  // checked below.
  const first = await apply(zhou)
  const { card, answer } = await apply(zhou)
  const { data } = answer
  // The identity verification reuses the identity card from the application.
  const known = (await zhou.call('user/myUserAuth')).data
  expect(known).toMatchObject({ realName: card.realName, cardNo: card.idcard })
  // An upload returns a full URL, but the verification holds only its path.
  expect([card.cardPic1, card.cardPic2].map((url) => new URL(url).pathname)).toEqual([known.cardPic1, known.cardPic2])
  expect(await status()).toEqual({ reviewStatus: null, order: data.order })
  expect((await zhou.call(`order/getById/${data.order.orderId}`)).data).toMatchObject({
    total: '399.00',
    yuanjia: '599.00',
  })

  // 39900 cents are the 399.00 shown in the order above.
  expect(await zhou.pay(data.order.orderId)).toMatchObject({ cents: 39900, paid: true })
  expect(await status()).toEqual({ reviewStatus: 1 })
  // The fee is paid, so the order from the first application can't be paid on top of it.
  expect(await zhou.pay(first.answer.data.order.orderId)).toMatchObject({ paid: false })
  expect((await apply(zhou)).answer.message).toContain('审核中')
  expect((await zhou.call('match/myCert')).data).toBeNull()

  // Lets the review finish. The async variant also runs the promises that the timers start.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await status()).toEqual({ reviewStatus: 2 })
  expect((await zhou.call('user/getUserAllRole')).data).toMatchObject([{ userType: '3' }])
  expect(decodeURIComponent((await zhou.call('match/myCert')).data.certUrl)).toContain('周大勇')

  // One day more than 365, so that the year is over.
  await vi.advanceTimersByTimeAsync(366 * 86_400_000)
  const later = await member(ZHOU)
  expect((await later.call('match/myApply')).data).toEqual({ reviewStatus: 3 })
  // An expired matchmaker loses access to the client list, too.
  expect(await later.call('match/myUserPage', page)).toMatchObject({ code: 500 })
})

test('while the proof of a transfer is checked, nothing else can be paid', async () => {
  const xu = await member(XU)
  const { orderId } = (await apply(xu)).answer.data.order
  // A picture that the user hasn't uploaded is no proof, even if it exists on the server.
  expect(await xu.call('order/transImgList', { orderId, transImgs: ['/seed/food-01.jpg'] })).toMatchObject({
    code: 500,
  })
  expect(await xu.call('order/transImgList', { orderId, transImgs: [await xu.paper()] })).toMatchObject({ code: 200 })
  expect((await xu.call('match/myApply')).data).toEqual({ reviewStatus: 1 })
  // Paying in the app is refused while the transfer is being checked, as the fee could be paid
  // twice.
  expect((await xu.call('order/pay', { orderId, payType: 1 })).message).toContain('审核中')
  await vi.advanceTimersByTimeAsync(40_000)
  expect((await xu.call('match/myApply')).data).toEqual({ reviewStatus: 2 })
})

test('a transfer for a paid fee is returned', async () => {
  const chen = await member(3)
  const { orderId } = (await apply(chen)).answer.data.order
  // The fee is paid in the app first, so the transfer reported below is one too many. The report
  // is accepted, but the answer says that the money goes back.
  await chen.pay(orderId)
  const proof = { orderId, transImgs: [await chen.paper()] }
  expect(await chen.call('order/transImgList', proof)).toMatchObject({
    code: 200,
    message: expect.stringContaining('退回'),
  })
})

test('documents of other users are no proof', async () => {
  const [zhou, su] = [await member(ZHOU), await member(2)]
  const { card } = await apply(zhou)
  // The pictures exist, but belong to the first user. The answer is the same as if none had been
  // uploaded.
  const stolen = await su.call('match/apply', { type: '1', experience: '1', ...answers, ...card })
  expect(stolen).toMatchObject({ code: 500, message: '请上传身份证的正反面' })
})

/**
 * The last four digits of the phone number appear in the name of a client without a nickname, here
 * 用户5678. The three region codes together give 320508.
 */
const client = {
  headImage: '/seed/portraits/02.jpg',
  contact: '13712345678',
  wechatId: 'wx_client',
  gender: 2,
  birthday: '1994-06-01 00:00:00',
  height: 162,
  provinceCode: '32',
  cityCode: '05',
  districtCode: '08',
  income: 3,
}

test("a client isn't published if the matchmaker's account is deleted during the check of a picture", async () => {
  const liu = await member(MATCHMAKER)
  // Logs in for each count, because the first session is closed during the test.
  const total = async () => (await (await member(MATCHMAKER)).call('match/myUserPage', page)).data.total
  const before = await total()
  // Not awaited yet, because the session has to end while the request is running.
  const saving = liu.call('match/addOrUpdate', { ...client, headImage: '/seed/portraits/12.jpg' })
  // Wait until the request has arrived. Checking its picture takes longer.
  await new Promise(setImmediate)
  closeSession(liu.token)
  // The session was valid when the request arrived. The 401 shows that it is checked again before
  // the client is stored.
  expect(await saving).toMatchObject({ code: 401 })
  expect(await total()).toBe(before)
})

test('a published client is only visible to their own matchmaker', async () => {
  const [liu, lin, su] = [await member(MATCHMAKER), await member(OTHER), await member(2)]
  // This user isn't a matchmaker and can't add clients.
  expect(await su.call('match/addOrUpdate', client)).toMatchObject({ code: 500 })
  const { userId } = (await liu.call('match/addOrUpdate', client)).data
  // Two clients can have the same phone number.
  const twin = (await liu.call('match/addOrUpdate', { ...client, job: '医生' })).data
  // With a userId, the route updates that client instead of adding another, and returns the same
  // id.
  expect((await liu.call('match/addOrUpdate', { ...client, userId, job: '教师' })).data).toEqual({ userId })
  // Only new pictures are checked.
  const refused = { headImage: '/seed/singles/02.jpg' }
  expect(await liu.call('match/addOrUpdate', { ...client, ...twin, ...refused })).toMatchObject({ code: 500 })
  // Stores the refused picture directly, without the check. Saving the form again then succeeds,
  // because the picture is no longer new.
  changeProfile(findPerson(twin.userId)!.id, refused)
  expect(await liu.call('match/addOrUpdate', { ...client, ...twin, ...refused })).toMatchObject({ data: twin })
  await liu.call('match/addOrUpdateRequire', { userId, minYear: 30, otherInfo: '踏实' })
  const { records, total } = (await liu.call('match/myUserPage', page)).data
  // The client added last comes first.
  expect(records.slice(0, 2)).toMatchObject([twin, { userId, nickName: '用户5678', regName: '江苏省苏州市姑苏区' }])
  expect(records).toHaveLength(total)

  // Refused, because the client has no account.
  expect((await liu.call('user/applyUserInfo', { recvId: userId, applyType: 1 })).message).toContain('尚未注册')
  const seenBy = ({ call }: Member) => call('user/baseInfo', { userId, role: 1 })
  expect((await seenBy(liu)).data).toMatchObject({ job: '教师', tel: client.contact, wechatId: 'wx_client' })
  expect((await liu.call(`user/getRequireById/${userId}`)).data).toMatchObject({ minYear: 30 })
  // Neither another user's view nor their attempt to edit may reach the client. The requirements
  // are returned as null, while the other two calls fail.
  for (const other of [lin, su]) {
    expect(await seenBy(other)).toMatchObject({ code: 500 })
    expect((await other.call(`user/getRequireById/${userId}`)).data).toBeNull()
    expect(await other.call('match/addOrUpdateRequire', { userId, minYear: 20 })).toMatchObject({ code: 500 })
  }
  // The client lives in this city, so only the rule about published clients keeps them off the
  // home page.
  const home = (await su.call('user/page', { address: '320500' })).data
  expect(home.map((one: { userId: string }) => one.userId)).not.toContain(userId)
})

test.each([
  [{ gender: 1 }, ['大川', '南风']],
  [{ minAge: 30, maxAge: 36 }, ['大川', '南风', '云舒']],
  [{ income: '2' }, ['知夏']],
  [{ provinceCode: '32', cityCode: '05', regionCode: '06' }, ['小棠']],
])('clients filtered by %j', async (filter, expected) => {
  // The age filter depends on the current year, so the date is fixed to keep the expected names
  // valid.
  vi.setSystemTime('2026-12-24T00:00:00Z')
  const { records } = (await (await member(MATCHMAKER)).call('match/buyUserPage', { ...page, ...filter })).data
  // Both lists are sorted, as the order of the results isn't part of this test.
  expect(records.map(({ nickName }: { nickName: string }) => nickName).toSorted()).toEqual(expected.toSorted())
})

test('bought contacts are only visible to their buyer, and each is sold once', async () => {
  const [liu, lin] = [await member(MATCHMAKER), await member(OTHER)]
  const buy = (order: object) =>
    liu.call('match/buyUserInfo', { regCode: '510000', costId: '1', gender: '2', num: 1, ...order })
  const total = async () => (await liu.call('match/buyUserPage', page)).data.total
  const before = await total()
  // Asks for 50 copies of the package with one lead. The order is refused at once, and the message
  // says how many are left.
  expect((await buy({ num: 50 })).message).toContain('四川省只有2位')
  const one = (await buy({})).data.orderId
  // Ordering again before the payment returns the same order.
  expect((await buy({})).data.orderId).toBe(one)
  expect(await liu.pay(one)).toMatchObject({ cents: 990, paid: true })
  // One of the two singles is left, and both orders are placed before either is paid. They differ
  // in the type of num, a number and a string, so their parameters aren't identical.
  const [two, three] = [await buy({}), await buy({ num: '1' })].map(({ data }) => data.orderId)
  expect(await liu.pay(two)).toMatchObject({ paid: true })
  // The previous payment took the last single, so there is nothing left to deliver for this one.
  expect((await liu.pay(three)).paid).toBe(false)
  // Two paid orders with one lead each add two clients.
  expect(await total()).toBe(before + 2)

  const [{ userId }] = (await liu.call('match/buyUserPage', page)).data.records
  const profile = async ({ call }: Member) => (await call('user/baseInfo', { userId, role: 1 })).data
  expect((await profile(liu)).tel).toMatch(/^139/)
  expect((await liu.call('user/previewPhoto', { userId })).data[0].filePath).toMatch(/^\/seed/)
  expect((await profile(lin)).tel).toBeUndefined()
  // A user who hasn't bought the contact sees the profile, but neither the phone number nor the
  // photos.
  expect((await profile(lin)).avatarUnlocked).toBe(false)
})

test('users who are no longer single get an explanation', async () => {
  const liu = await member(MATCHMAKER)
  changeProfile(single('知夏').id, { isSingle: 2 })
  // Settled clients stay in the matchmaker's list and can be found by this filter. Only opening
  // the profile gives the explanation.
  const settled = (await liu.call('match/buyUserPage', { ...page, isSingle: '2' })).data.records
  expect(settled).toMatchObject([{ nickName: '知夏', isSingle: 2 }])
  const userId = userIdIn('lnq', single('知夏').id)
  expect(await liu.call('user/baseInfo', { userId, role: 1 })).toMatchObject({ code: 9999, message: '对方已脱单' })
})

test('members can answer a matchmaker who is no longer single', async () => {
  const [liu, lin] = [await member(MATCHMAKER), await member(OTHER)]
  // Set directly, since being settled would otherwise take a matchmaker out of reach for singles.
  changeProfile(seededPerson(MATCHMAKER).id, { isSingle: 2 })
  const [liuId, linId] = [MATCHMAKER, OTHER].map((position) => userIdIn('lnq', seededPerson(position).id))
  const say = ({ call }: Member, recvId: string, content: string) =>
    call('message/private/send', { recvId, content, type: 0, tmpId: content })
  // The matchmaker writes first. After that, the member must find the chat, open the profile and
  // be able to reply.
  expect(await say(liu, linId, '有位老师想认识您')).toMatchObject({ code: 200 })
  const { data } = await lin.call('friend/list')
  expect(data).toContainEqual(expect.objectContaining({ id: liuId, lastMessage: '有位老师想认识您' }))
  expect(await lin.call('user/baseInfo', { userId: liuId })).toMatchObject({ code: 200 })
  expect(await say(lin, liuId, '好的')).toMatchObject({ code: 200 })
})

test('a team contains the users whom the matchmaker has invited', async () => {
  const liu = await member(MATCHMAKER)
  const { records, total } = (await liu.call('team/myTeam', { ...page, partnerType: 1 })).data
  expect([records.length, total]).toEqual([6, 6])
  // The list of team members doesn't reveal phone numbers.
  expect(records[0].tel).toBeUndefined()
  expect((await liu.call('team/userCount?userType=1')).data).toMatchObject({ total: 6 })
  expect(seededPerson(MATCHMAKER).nickname).toBe('柳月娥')
})

test("a matchmaker's clients are deleted with the account", async () => {
  const liu = await member(MATCHMAKER)
  const { records } = (await liu.call('match/myUserPage', page)).data
  // The app's user id is translated before the deletion, because the person can't be looked up
  // afterwards.
  const clientId = findPerson(records[0].userId)!.id
  checkAccountDeletion(seededPerson(MATCHMAKER))
  // Both the client's person and their dating profile must be gone, not just the link to the
  // matchmaker.
  expect([people.get(clientId), datingProfiles.first({ personId: clientId })]).toEqual([undefined, undefined])
})
