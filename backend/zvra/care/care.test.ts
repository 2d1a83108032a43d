/*
 * Tests paid care from the request to its end: consultations by chat and home visits by a nurse,
 * with payment, earnings, refunds, deadlines, push messages and deleted accounts. Requests create
 * a record, order and pay settle its fee, and loadSession finds the chat that openChat then
 * connects to. The backends and the four members are shared variables that are filled again before
 * each test, so no test depends on another. Deadlines are reached by moving a fake clock, which
 * stands still between these moves.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PASSWORD, phoneOf } from '../../seed/people'
import { openBackends } from '../../testing'

const HOUR = 3600_000

let backends: ReturnType<typeof openBackends>
type Member = Awaited<ReturnType<typeof backends.logIn>>
/** A patient, a doctor (fee 60 yuan), a nurse and an unrelated user. */
let [patient, doctor, nurse, stranger]: Member[] = []
beforeEach(async () => {
  // The clock must be replaced before the backends open, so that the timers they set follow the
  // fake time.
  vi.useFakeTimers({ now: new Date('2026-12-23T08:00:00Z') })
  backends = openBackends()
  ;[patient, doctor, nurse, stranger] = [
    await backends.logIn(13),
    await backends.logIn(9),
    await backends.logIn(10),
    await backends.logIn(11),
  ]
})
afterEach(() => {
  // Closing comes first, because timers that were set on the fake clock can't be cleared by the
  // real clearTimeout.
  backends.app.close()
  vi.useRealTimers()
})

const userIdOf = ({ map }: Member) => map.frsUserId as string
/**
 * This accepts any message. Where a test has to tell one reason for a refusal from another, it
 * compares msg as well.
 */
const refused = expect.objectContaining({ code: 500 })
const succeeded = expect.objectContaining({ code: 0 })

const illness = {
  description1: '咳嗽三天',
  description2: '没有就医',
  description3: '需要吃药吗？',
  videoHeader: [],
  image: '',
}
/**
 * The patient is always the one who uploads, so the file belongs to the patient's account. The
 * result is a complete URL, not just a path.
 */
async function uploadPhoto(): Promise<string> {
  const form = new FormData()
  form.set('paper', '1')
  form.set('file', new File([Uint8Array.of(0xff, 0xd8, 0xff, 1)], 'photo.jpg'))
  return (await patient.request('vj/api/image/imageUploadUrl', form)).data
}
/**
 * Returns only the data, so a refused request shows up as undefined. The orderMoney sent here
 * doesn't set the price: the doctor's own fee does, and the first test gets 60 back for the 0 it
 * sent.
 */
const requestConsultation = async (change = {}) =>
  (
    await patient.request('POST zvra/upservice/record', {
      ...illness,
      orderType: 7,
      serverUserId: userIdOf(doctor),
      orderMoney: 0,
      payStatus: 1,
      ...change,
    })
  ).data
/**
 * Creates an order and asks for its payment. If no order number comes back, the answer to the
 * first step is returned without its data, so that callers can compare it with refused whichever
 * step failed.
 */
async function order(member: Member, type: number, params: object) {
  const { data: orderNumber, ...answer } = await member.order('zvra/EnterOrder/createOrder', { type, params })
  return orderNumber ? member.request('zvra/EnterOrder/payEnterOrder', { payType: '3', orderNumber }) : answer
}
/**
 * Pays to the end and returns the amount in cents, so 60 yuan are 6000. Use it only where the
 * order is accepted: a refusal has no data, and reading payinfo would throw.
 */
async function pay(member: Member, type: number, params: object) {
  const { data } = await order(member, type, params)
  return (await backends.payOnPhone(data.payinfo)).cents
}
/**
 * Adds up the amounts in yuan under zvra. A member without earnings there gets 0, so tests can
 * compare the sums before and after a step.
 */
const earningsOf = async (member: Member) => {
  const { data } = await member.request('vj/myMoney')
  return Number(Object.values(data.zvra ?? {}).reduce((sum: number, money) => sum + Number(money), 0))
}
/**
 * Loading isn't free of effects: when a patient opens a paid home visit, the code that the nurse
 * needs to finish it becomes valid for a short time. Someone who may not see the record gets
 * undefined.
 */
const loadRecord = async (member: Member, id: string) =>
  (await member.request('GET zvra/upservice/record', { id })).data
/**
 * The types tell the roles of the two sides: 1 is the patient and 2 the provider. The patient
 * therefore asks with 1, 2 and the doctor with 2, 1, and both get the same session.
 */
const loadSession = async (member: Member, fromType: number, toType: number, toUserId: string) =>
  (await member.request('GET zvra/chatSession/getSession', { fromType, toType, toUserId })).data
/**
 * Connecting has effects too: it withdraws the push message about the chat from the member's
 * phone. The first frame holds the messages so far as an array, and later frames are single
 * messages. A refusal to send comes back as a frame with a text instead of a number in flag.
 */
const openChat = (member: Member, sessionId: string) =>
  backends.open(`vaxi-api/zvra/websocket/chatLog/${userIdOf(member)}/${sessionId}`, member.token)

test('a paid consultation with an extra fee works from the question to the history', async () => {
  const earningsBefore = await earningsOf(doctor)
  const care = await requestConsultation()
  expect(care).toMatchObject({ orderMoney: 60, serviceStatus: 6 })
  // A consultation with a fee can't be started by the free way, and there is no session before the
  // payment.
  expect(await patient.request('zvra/upservice/record/createFreeSession', { id: care.id })).toEqual(refused)
  expect(await loadSession(patient, 1, 2, userIdOf(doctor))).toBeUndefined()
  expect(await order(stranger, 7, { zvraUpServiceRecordId: care.id })).toEqual(refused)
  expect(await pay(patient, 7, { zvraUpServiceRecordId: care.id })).toBe(6000)
  // While a consultation with this doctor is running, the patient can't request another one.
  expect(await requestConsultation()).toBeUndefined()

  const latestNotice = async () =>
    (await doctor.request('GET notice/my/page', { platformType: 'zvra' })).data.list[0].title
  expect(await latestNotice()).toBe('新的咨询')

  const { sessionId, serviceRecordId } = await loadSession(patient, 1, 2, userIdOf(doctor))
  expect(serviceRecordId).toBe(care.id)
  expect(await loadSession(doctor, 2, 1, userIdOf(patient))).toMatchObject({ sessionId })
  expect(openChat(stranger, sessionId).refused).toBe(true)
  const [patientChat, doctorChat] = [openChat(patient, sessionId), openChat(doctor, sessionId)]
  // The first entry of the history is a card with the patient's description as JSON, so the doctor
  // sees the question without any message from the patient.
  expect(JSON.parse(doctorChat.frames[0][0].content)).toMatchObject({ description3: '需要吃药吗？' })

  // The doctor earns the fee with the first answer, not before.
  expect(await earningsOf(doctor)).toBe(earningsBefore)
  doctorChat.send({ flag: 1, content: '有没有发烧？' })
  expect(await earningsOf(doctor)).toBe(earningsBefore + 60)

  // Only the doctor can ask for an extra fee. Negative amounts and amounts above 1000 yuan are
  // refused, even by one cent.
  expect(await patient.request('zvra/chatSession/addMoney', { sessionId, addMoney: '1' })).toEqual(refused)
  expect(await doctor.request('zvra/chatSession/addMoney', { sessionId, addMoney: '-5' })).toEqual(refused)
  expect(await doctor.request('zvra/chatSession/addMoney', { sessionId, addMoney: '1000.01' })).toEqual(refused)
  expect(await doctor.request('zvra/chatSession/addMoney', { sessionId, addMoney: '30' })).toEqual(succeeded)
  // The patient is notified immediately. This message doesn't count as an answer.
  expect(patientChat.frames.at(-1)).toMatchObject({ flag: 1, content: expect.stringContaining('30元') })
  patientChat.send({ flag: 1, content: '没有' })
  // The patient can't write until the extra fee is paid. The refused message isn't stored, which
  // is why the same text appears only once in the log below.
  expect(patientChat.frames.at(-1)).toEqual({ flag: '请先支付追加咨询费用' })
  expect((await patient.request('zvra/chatSession/isPayAddMoney', { sessionId })).data).toBe(0)
  // The extra fee is ordered with type 11 and the session, while the first fee uses type 7 and the
  // record.
  expect(await pay(patient, 11, { sessionId })).toBe(3000)
  expect(await latestNotice()).toBe('追加咨询费已支付')
  expect((await patient.request('zvra/chatSession/isPayAddMoney', { sessionId })).data).toBe(1)
  patientChat.send({ flag: 1, content: '没有' })
  // The doctor earns the extra fee with the next answer, not before.
  expect(await earningsOf(doctor)).toBe(earningsBefore + 60)
  doctorChat.send({ flag: 1, content: '多喝水' })
  expect(await earningsOf(doctor)).toBe(earningsBefore + 90)
  // Users can't send cards or notices in the backend's name.
  patientChat.send({ flag: 4, content: '{}' })
  expect(patientChat.frames.at(-1)).toMatchObject({ flag: expect.any(String) })

  const end = { id: care.id, serviceStatus: 2 }
  // Only the patient can end a consultation.
  expect(await doctor.request('PUT zvra/upservice/record/serviceStatus', end)).toMatchObject({
    msg: '您不能进行此操作',
  })
  expect(await patient.request('PUT zvra/upservice/record/serviceStatus', end)).toEqual(succeeded)
  // The same request got another message before the end: whether the consultation has ended is
  // checked before who is asking.
  expect(await doctor.request('PUT zvra/upservice/record/serviceStatus', end)).toMatchObject({ msg: '咨询已结束' })
  // The refund is 0 here because the doctor has answered and so earned the fee. Without an answer
  // it is 1, which offers the doctor to return the money.
  expect(doctorChat.frames.at(-1)).toEqual({ flag: 5, refund: 0, serviceRecordId: care.id })
  doctorChat.send({ flag: 1, content: '还有问题吗？' })
  expect(doctorChat.frames.at(-1)).toEqual({ flag: '咨询已结束' })
  // After the end of the consultation, the patient's app can send one closing notice, but no more.
  for (const content of ['', '喂', '喂？']) patientChat.send({ flag: 6, content })
  expect(patientChat.frames.at(-1)).toEqual({ flag: '咨询已结束' })
  const log = await patient.request('zvra/upservice/record/getChatLog', { id: care.id })
  // Entries other than text become false. The log has six: the card, four texts including the
  // request for 30 yuan, and one closing notice out of the three that were sent.
  expect(log.data.map(({ flag, content }: { flag: number; content: string }) => flag === 1 && content)).toEqual([
    false,
    '有没有发烧？',
    expect.stringContaining('30元'),
    '没有',
    '多喝水',
    false,
  ])
  expect(await stranger.request('zvra/upservice/record/getChatLog', { id: care.id })).toEqual(refused)
})

test("pictures of a case are only visible to patient and doctor, also after the doctor's account is deleted", async () => {
  const image = await uploadPhoto()
  // The second path belongs to no uploaded file. It is dropped from the record, and the real
  // picture is stored as a path without its host.
  const { id: careId } = await requestConsultation({ image: `${image},/uploads/papers/${'0'.repeat(32)}.jpg` })
  const statusFor = async ({ token }: Member) =>
    (await backends.app.fetch(new Request(image, { headers: { cookie: `session=${token}` } }))).status
  // The stranger gets 404, the same as for a file that doesn't exist.
  expect(await Promise.all([patient, doctor, stranger].map(statusFor))).toEqual([200, 200, 404])
  expect((await loadRecord(doctor, careId)).image).toBe(new URL(image).pathname)

  await pay(patient, 7, { zvraUpServiceRecordId: careId })
  // A doctor can't delete the account while a patient has paid and is waiting for an answer. After
  // one answer it works, and the deletion ends the consultation: its status becomes 2 and a
  // closing notice follows the answer in the log.
  expect(await doctor.request('vj/logout', { cancel: 1 })).toMatchObject({ msg: expect.stringContaining('已付款') })
  const { sessionId } = await loadSession(doctor, 2, 1, userIdOf(patient))
  openChat(doctor, sessionId).send({ flag: 1, content: '多喝水' })
  expect(await doctor.request('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })
  expect((await loadRecord(patient, careId)).serviceStatus).toBe(2)
  const log = await patient.request('zvra/upservice/record/getChatLog', { id: careId })
  expect(log.data.map(({ flag }: { flag: number }) => flag)).toEqual([4, 1, 6])
})

test('a doctor and a nurse keep their records when the patient deletes the account', async () => {
  const photo = await uploadPhoto()
  const { id: careId } = await requestConsultation({ image: photo })
  await pay(patient, 7, { zvraUpServiceRecordId: careId })
  const { sessionId } = await loadSession(doctor, 2, 1, userIdOf(patient))
  openChat(doctor, sessionId).send({ flag: 1, content: '多喝水' })
  openChat(patient, sessionId).send({ flag: 2, content: photo })
  const { data: visit } = await requestVisit()
  // The visit is refused before the account is deleted, so that the end of this test can check
  // that a closed record keeps its status 4 and loses only the patient's personal data.
  await nurse.request('PUT zvra/upservice/record', { id: visit.id, serviceStatus: 4 })
  expect(await patient.request('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })

  expect(await loadRecord(doctor, careId)).toMatchObject({
    username: '已注销用户',
    serviceStatus: 2,
    orderMoney: 60,
    description3: illness.description3,
  })
  const log = await doctor.request('zvra/upservice/record/getChatLog', { id: careId })
  // The photo was sent with flag 2 but is now a text with flag 0, because the file was deleted
  // with the account. The card, the answer and the closing notice keep their places.
  expect(log.data.map(({ flag }: { flag: number }) => flag)).toEqual([4, 1, 0, 6])
  expect(JSON.parse(log.data[0].content)).toMatchObject({ ...illness, image: '', videoHeader: '[]' })
  expect(log.data[2].content).toBe('[文件已删除]')
  // The doctor still finds the chat by the patient's former user id, which stays valid for those
  // who treated the patient. For others, such as the stranger below, it leads to nothing.
  expect(await loadSession(doctor, 2, 1, userIdOf(patient))).toMatchObject({ sessionId, serviceRecordId: careId })
  const user = { userId: userIdOf(patient), type: 1 }
  expect((await doctor.request('zvra/user/getInfo', user)).data).toMatchObject({ username: '已注销用户', mobile: '' })
  expect(await stranger.request('zvra/user/getInfo', user)).toEqual(refused)
  expect(await loadRecord(nurse, visit.id)).toMatchObject({
    username: '已注销用户',
    mobile: '',
    address: '',
    serviceStatus: 4,
  })
})

test('a fee without an answer is returned when the doctor agrees, or after a day', async () => {
  const earningsBefore = await earningsOf(doctor)
  // Pays for a consultation and lets the patient end it before the doctor has answered, which
  // leaves open who gets the fee.
  const endedConsultation = async () => {
    const { id } = await requestConsultation()
    await pay(patient, 7, { zvraUpServiceRecordId: id })
    await patient.request('PUT zvra/upservice/record/serviceStatus', { id, serviceStatus: 2 })
    return id
  }
  const first = await endedConsultation()
  const { sessionId } = await loadSession(doctor, 2, 1, userIdOf(patient))
  // Opening the chat twice shows that the question about the refund comes again each time, until
  // the doctor has decided.
  for (const _ of [1, 2]) {
    expect(openChat(doctor, sessionId).frames.at(-1)).toEqual({ flag: 5, refund: 1, serviceRecordId: first })
  }
  // Patients can't grant the refund to themselves.
  expect(await patient.request('zvra/user/refund', { serviceRecordId: first })).toEqual(refused)
  expect(await doctor.request('zvra/user/refund', { serviceRecordId: first })).toEqual(succeeded)
  expect(openChat(doctor, sessionId).frames.at(-1)).not.toMatchObject({ flag: 5 })
  expect((await loadRecord(patient, first)).refund).toBe('60.00元已原路退回付款账户')

  // The clock stands still otherwise, and both consultations would begin at the same moment.
  await vi.advanceTimersByTimeAsync(1000)
  const second = await endedConsultation()
  expect((await loadRecord(patient, second)).refund).toBe('')
  // The doctor doesn't decide this time, so the money goes back without consent after 24 hours. As
  // both fees were returned, the earnings are the same as at the start.
  await vi.advanceTimersByTimeAsync(24 * HOUR)
  expect((await loadRecord(patient, second)).refund).toBe('60.00元已原路退回付款账户')
  expect(await earningsOf(doctor)).toBe(earningsBefore)
})

test('a day after the request, a consultation costs the current fee', async () => {
  const freeDoctor = await backends.logIn(1)
  // Both requests are made at the old fees of 60 and 0 yuan. Then both doctors change to 80, and
  // after 25 hours neither old fee is valid any more: the refusals name 80.00元.
  const requests = [await requestConsultation(), await requestConsultation({ serverUserId: userIdOf(freeDoctor) })]
  const [cheap, free] = requests.map(({ id }) => id)
  const place = { serviceName: '平江路', latitude: 31.3, longitude: 120.6, areaId: '320508' }
  const settings = { ...place, type: 1, isZixunMoney: 1, zixunMoney: '80', isUpService: 0 }
  for (const member of [doctor, freeDoctor])
    expect(await member.request('POST zvra/service/manage', settings)).toEqual(succeeded)
  await vi.advanceTimersByTimeAsync(25 * HOUR)
  const isRefused = { code: 500, msg: expect.stringContaining('80.00元') }
  expect(await patient.request('zvra/upservice/record/createFreeSession', { id: free })).toMatchObject(isRefused)
  expect(await order(patient, 7, { zvraUpServiceRecordId: cheap })).toMatchObject(isRefused)
})

test('a consultation without an answer ends after a week with a refund, and both are notified', async () => {
  const freeDoctor = await backends.logIn(1)
  const [paid, free] = [await requestConsultation(), await requestConsultation({ serverUserId: userIdOf(freeDoctor) })]
  await pay(patient, 7, { zvraUpServiceRecordId: paid.id })
  // The doctor may have stopped charging a fee while the patient filled in the form.
  const payment = await order(patient, 7, { zvraUpServiceRecordId: free.id })
  expect(payment).toMatchObject({ msg: expect.stringContaining('免费') })
  await patient.request('zvra/upservice/record/createFreeSession', { id: free.id })
  const states = async () => [
    (await loadRecord(patient, paid.id)).serviceStatus,
    (await loadRecord(patient, free.id)).serviceStatus,
  ]
  const { sessionId } = await loadSession(doctor, 2, 1, userIdOf(patient))
  // Stops one second before the week is over, when both consultations still have the status 1. The
  // chats must be opened now, so that they receive the closing notice while connected.
  await vi.advanceTimersByTimeAsync(7 * 24 * HOUR - 1000)
  const open = [openChat(patient, sessionId), openChat(doctor, sessionId)]
  expect(await states()).toEqual([1, 1])
  await vi.advanceTimersByTimeAsync(24 * HOUR)
  expect(await states()).toEqual([2, 2])
  for (const { frames } of open)
    expect(frames.findLast(({ flag }) => flag)).toMatchObject({ flag: 6, fromUserId: userIdOf(doctor) })
  expect((await loadRecord(patient, paid.id)).refund).toBe('60.00元已原路退回付款账户')
  const unread = () =>
    backends.open(`vaxi-api/zvra/websocket/chatList/${userIdOf(patient)}/1/2`, patient.token).frames[0]
  const unreadFrom = (member: Member) =>
    unread().find((row: { targetUserId: string }) => row.targetUserId === userIdOf(member)).notReadNum
  // The closing notice counts as unread. This must be checked before the log is loaded, because
  // loading it marks the messages as read, and the count is 0 afterwards.
  expect(unreadFrom(freeDoctor)).toBe(1)
  const log = await patient.request('zvra/upservice/record/getChatLog', { id: free.id })
  // The log ends with an entry that says why the consultation ended. It has the time of the
  // closing notice before it.
  const { createTime } = log.data.at(-2)
  expect(log.data.at(-1)).toMatchObject({ flag: 5, content: '医生未回复', createTime })
  expect(unreadFrom(freeDoctor)).toBe(0)
  for (const member of [patient, doctor, freeDoctor]) {
    const { data } = await member.request('GET notice/my/page', { platformType: 'zvra' })
    const notice = { content: expect.stringContaining('一周未'), createTime: expect.stringContaining(' 09:00') }
    expect(data.list).toContainEqual(expect.objectContaining(notice))
  }
})

const visit = {
  orderType: 9,
  username: '宋子墨',
  mobile: '13800000013',
  address: '江苏省苏州市姑苏区平江路128号',
  latitude: 31.3169,
  longitude: 120.6353,
  remark: '打针',
  orderMoney: '138.00',
}
/**
 * Returns the whole answer, unlike requestConsultation, so that tests can compare it with refused
 * and succeeded.
 */
const requestVisit = (change = {}) =>
  patient.request('POST zvra/upservice/record', { ...visit, serverUserId: userIdOf(nurse), ...change })

test('a home visit is requested, accepted, paid and finished with the code, or cancelled with a refund', async () => {
  // Two routes change the status of a visit. This one accepts with 6, refuses with 4 and cancels
  // with 3, while finish completes a paid visit with 2.
  const setStatus = (member: Member, id: string, serviceStatus: number) =>
    member.request('PUT zvra/upservice/record', { id, serviceStatus })
  const finish = (member: Member, id: string) =>
    member.request('PUT zvra/upservice/record/serviceStatus', { id, serviceStatus: 2, visitStatus: 1 })

  // Each entry spoils one thing in a valid request: the type, the phone number, a place far from
  // the address, or a price other than the 138 yuan that the visit costs. The second argument of
  // expect shows which one failed.
  for (const invalid of [
    { orderType: 10 },
    { orderType: 6 },
    { mobile: '12800000013' },
    { latitude: 39.9, longitude: 116.4 },
    { orderMoney: '118' },
  ])
    expect(await requestVisit(invalid), JSON.stringify(invalid)).toEqual(refused)
  const { data: care } = await requestVisit()
  expect(await loadRecord(stranger, care.id)).toBeUndefined()
  const page = { isDoctor: 1, type: 2, visitStatus: 0 }
  expect((await nurse.request('GET zvra/upservice/record/page', page)).data.list[0]).toMatchObject({
    id: care.id,
  })

  // The order of steps is fixed: before the nurse has accepted, the visit can be neither paid nor
  // finished, and the patient can't accept it in her place.
  expect(await order(patient, 9, { zvraUpServiceRecordId: care.id })).toEqual(refused)
  expect(await finish(nurse, care.id)).toEqual(refused)
  expect(await setStatus(patient, care.id, 6)).toEqual(refused)
  expect(await setStatus(nurse, care.id, 6)).toEqual(succeeded)
  const earningsBefore = await earningsOf(nurse)
  const cents = await pay(patient, 9, { zvraUpServiceRecordId: care.id })
  expect(cents / 100).toBe(care.orderMoney)
  // After the payment, the nurse can no longer refuse with 4. She can only cancel with 3, which
  // returns the money, as the second visit shows.
  expect(await setStatus(nurse, care.id, 4)).toEqual(refused)
  expect(await finish(patient, care.id)).toEqual(refused)
  // Right after the payment, the visit can't have taken place.
  await loadRecord(patient, care.id)
  expect(await finish(nurse, care.id)).toMatchObject({ msg: expect.stringContaining('15分钟') })
  // A quarter of an hour is exactly the wait that the refusal asked for. By now, the patient's
  // last look at the order is too old, so the refusal has another reason.
  await vi.advanceTimersByTimeAsync(HOUR / 4)
  // The code is only valid shortly after the patient has opened the order.
  expect(await finish(nurse, care.id)).toMatchObject({ msg: expect.stringContaining('重新打开这个订单') })
  await loadRecord(patient, care.id)
  expect(await finish(nurse, care.id)).toEqual(succeeded)
  // Finishing again succeeds without paying the nurse twice: her earnings grow by the price once.
  expect(await finish(nurse, care.id)).toEqual(succeeded)
  expect(await earningsOf(nurse)).toBe(earningsBefore + care.orderMoney)
  expect(await loadRecord(patient, care.id)).toMatchObject({ serviceStatus: 2, visitStatus: 1 })

  const { data: other } = await requestVisit({ remark: '换药' })
  await setStatus(nurse, other.id, 6)
  await pay(patient, 9, { zvraUpServiceRecordId: other.id })
  await setStatus(nurse, other.id, 3)
  expect(await loadRecord(patient, other.id)).toMatchObject({
    serviceStatus: 3,
    refund: expect.stringContaining('已原路退回'),
  })

  const { data: late } = await requestVisit({ remark: '量血压' })
  // A request that the nurse doesn't answer within 24 hours expires with the status 5 and can't be
  // accepted afterwards.
  await vi.advanceTimersByTimeAsync(24 * HOUR + 1000)
  expect(await loadRecord(patient, late.id)).toMatchObject({ serviceStatus: 5 })
  expect(await setStatus(nurse, late.id, 6)).toMatchObject({ msg: '订单已超时' })

  // If a provider deletes the account, home visits that aren't paid yet are refused.
  const { data: open } = await requestVisit({ remark: '拆线' })
  await setStatus(nurse, open.id, 6)
  expect(await nurse.request('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })
  expect(await loadRecord(patient, open.id)).toMatchObject({ serviceStatus: 4 })
})

test('both learn why a home visit expires, and the nurse is reminded of the code a day before', async () => {
  const noticesOf = async (member: Member) =>
    JSON.stringify((await member.request('GET notice/my/page', { platformType: 'zvra' })).data.list)
  const accept = async () => {
    const { id } = (await requestVisit()).data
    await nurse.request('PUT zvra/upservice/record', { id, serviceStatus: 6 })
    return id
  }
  // This visit is accepted but never paid, so it expires after a day, and the notice names the
  // missing payment as the reason.
  await accept()
  await vi.advanceTimersByTimeAsync(24 * HOUR + 1000)
  expect(await noticesOf(patient)).toContain('您没有按时支付')

  const id = await accept()
  for (const member of [patient, nurse])
    expect(await loadRecord(member, id)).toMatchObject({ deadline: expect.stringContaining('付款后15天内') })
  await pay(patient, 9, { zvraUpServiceRecordId: id })
  // The visit must be finished within 15 days of the payment, and the reminder comes after 14. The
  // clock stops one second before that, then passes it by one second. Another 24 hours later, the
  // 15 days are over and the 138 yuan go back to the patient.
  await vi.advanceTimersByTimeAsync(14 * 24 * HOUR - 1000)
  expect(await noticesOf(nurse)).not.toContain('核销码')
  await vi.advanceTimersByTimeAsync(2000)
  expect(await noticesOf(nurse)).toContain('核销码')
  await vi.advanceTimersByTimeAsync(24 * HOUR)
  expect(await noticesOf(patient)).toContain('的上门服务未按时完成，138.00元')
  expect(await noticesOf(nurse)).toContain('138.00元已退给患者')
})

test('a consultation that was requested before can no longer be paid once the doctor has deleted the account', async () => {
  const first = await requestConsultation()
  await pay(patient, 7, { zvraUpServiceRecordId: first.id })
  const { sessionId } = await loadSession(patient, 1, 2, userIdOf(doctor))
  openChat(doctor, sessionId).send({ flag: 1, content: '多喝水' })
  await patient.request('PUT zvra/upservice/record/serviceStatus', { id: first.id, serviceStatus: 2 })

  const second = await requestConsultation()
  const { data: orderNumber } = await patient.order('zvra/EnterOrder/createOrder', {
    type: 7,
    params: { zvraUpServiceRecordId: second.id },
  })
  // The payment is prepared while the doctor's account still exists and confirmed on the phone
  // after it was deleted. It must fail at that last step, since nobody is left to answer. An
  // unpaid request doesn't keep the doctor from deleting the account.
  const { data } = await patient.request('zvra/EnterOrder/payEnterOrder', { payType: '3', orderNumber })
  expect(await doctor.request('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })
  expect(await backends.payOnPhone(data.payinfo)).toMatchObject({ paid: false })
  expect(await loadRecord(patient, second.id)).toMatchObject({ serviceStatus: 6 })
})

test('a patient can request three visits from the same nurse at a time', async () => {
  const answers = [
    await requestVisit(),
    await requestVisit({ remark: '换药' }),
    await requestVisit({ remark: '拆线' }),
    await requestVisit({ remark: '输液' }),
  ]
  expect(answers).toEqual([succeeded, succeeded, succeeded, refused])
  // Only open visits count towards the limit, so refusing one of the three makes room for another.
  await nurse.request('PUT zvra/upservice/record', { id: answers[0].data.id, serviceStatus: 4 })
  expect(await requestVisit({ remark: '输液' })).toEqual(succeeded)
})

test('a nurse gets one push message for each patient until she has answered', async () => {
  const { frames } = backends.open('phone/inbox', '')
  await nurse.request('vj/realTimeArea/add', { latitude: 31.3, longitude: 120.6, areaId: '320508', cid: 'test' })
  const first = (await requestVisit()).data
  await requestVisit({ remark: '换药' })
  // The patient's app also asks for this message.
  await patient.request('vqapp/appMessage', { type: 10, zvraUpOrderId: first.id })
  // Comparing with an array also checks its length: two visits and the request of the patient's
  // app lead to a single push message, about the first visit.
  expect(frames).toMatchObject([{ kind: 'push', payload: { type: '10', zvraUpOrderId: first.id } }])
  await nurse.request('PUT zvra/upservice/record', { id: first.id, serviceStatus: 6 })
  expect(frames).toContainEqual({ kind: 'over', about: first.id })
})

test('each message of a doctor causes a push message, as a later one may correct a dose', async () => {
  const { frames } = backends.open('phone/inbox', '')
  await patient.request('vj/realTimeArea/add', { latitude: 31.3, longitude: 120.6, areaId: '320508', cid: 'test' })
  const care = await requestConsultation()
  await pay(patient, 7, { zvraUpServiceRecordId: care.id })
  const { sessionId } = await loadSession(doctor, 2, 1, userIdOf(patient))
  const chat = openChat(doctor, sessionId)
  // Drops the push messages about the request and the payment, so that the positions below count
  // from the doctor's first message.
  frames.length = 0
  for (const content of ['每天两片', '更正：每天半片']) chat.send({ flag: 0, title: content, content })
  expect(frames).toMatchObject([{ text: '每天两片' }, { text: '更正：每天半片' }])

  // A relative reads the consultation on another phone.
  const login = { username: phoneOf(12), password: PASSWORD, type: 'mima' }
  const { data: token } = await backends.request('vj/login', login, '', 'phone of a relative')
  // Only the login differs, not the account. Reading on the other phone doesn't reset the count on
  // the patient's own phone, so the next push message speaks of three new messages. Opening the
  // chat with the patient's own login withdraws it.
  openChat({ ...patient, token }, sessionId).close()
  chat.send({ flag: 0, title: '请马上去急诊', content: '请马上去急诊' })
  expect(frames.slice(2)).toMatchObject([{ title: expect.stringContaining('（3条新消息）'), text: '请马上去急诊' }])
  openChat(patient, sessionId)
  expect(frames.slice(3)).toMatchObject([{ kind: 'over' }])
})

test("a push message tells the doctor's phone which patient has written", async () => {
  const { frames } = backends.open('phone/inbox', '')
  await doctor.request('vj/realTimeArea/add', { latitude: 31.3, longitude: 120.6, areaId: '320508', cid: 'test' })
  const care = await requestConsultation()
  await pay(patient, 7, { zvraUpServiceRecordId: care.id })
  const { sessionId } = await loadSession(patient, 1, 2, userIdOf(doctor))
  frames.length = 0
  openChat(patient, sessionId).send({ flag: 0, title: '还有点疼', content: '还有点疼' })
  // The author is the user id of the patient, by which the phone can tell the chats of several
  // patients apart.
  expect(frames).toMatchObject([{ text: '还有点疼', payload: { type: '12', author: userIdOf(patient) } }])
})

test('patients who write of an emergency learn at once whom to call', async () => {
  const { frames } = backends.open('phone/inbox', '')
  await patient.request('vj/realTimeArea/add', { latitude: 31.3, longitude: 120.6, areaId: '320508', cid: 'test' })
  const care = await requestConsultation()
  await pay(patient, 7, { zvraUpServiceRecordId: care.id })
  const { sessionId } = await loadSession(patient, 1, 2, userIdOf(doctor))
  frames.length = 0
  // The first message is harmless, and the other two describe the same emergency in different
  // words. One warning is expected for both, so a patient who keeps writing isn't warned again
  // each time.
  for (const content of ['血压这两天正常', '右手抬不起来，嘴也歪了', '右手还是抬不起来，嘴歪了'])
    openChat(patient, sessionId).send({ flag: 0, title: content, content })
  const help = frames.filter(({ title }) => title === '请马上求助')
  expect(help).toMatchObject([{ text: expect.stringContaining('120') }])
  const { list } = (await patient.request('GET notice/my/page', { platformType: 'zvra' })).data
  // The warning is also kept as a notice with the same text, so it can be read after the push
  // message is gone.
  expect(list[0]).toMatchObject({ title: '请马上求助', content: help[0].text })
})

test.each([
  ['consultation', () => requestConsultation({ description3: '我突然胸口疼，喘不上气。'.repeat(50) })],
  ['home visit', () => requestVisit({ remark: '爸爸突然嘴歪了，右手抬不起来', latitude: 39.9, longitude: 116.4 })],
])('patients in an emergency learn whom to call even if their request for a %s is refused', async (_, request) => {
  // The request is sent twice to show that the second one adds no further notice. The empty list
  // of records proves that both were refused.
  await request()
  await request()
  expect((await patient.request('GET zvra/upservice/record/page', { isDoctor: 0 })).data.list).toEqual([])
  const { list } = (await patient.request('GET notice/my/page', { platformType: 'zvra' })).data
  expect(list).toMatchObject([{ title: '请马上求助', content: expect.stringContaining('120') }])
})

test('of two simultaneous free consultations with a doctor, only one begins', async () => {
  const serverUserId = userIdOf(await backends.logIn(1))
  const [first, second] = [
    await requestConsultation({ serverUserId }),
    await requestConsultation({ serverUserId, description3: '几天能好？' }),
  ]
  const start = ({ id }: { id: string }) => patient.request('zvra/upservice/record/createFreeSession', { id })
  // Both requests were accepted because neither had begun. Beginning the first one twice is
  // harmless, as a repeated tap would do, but while it runs the second can't begin.
  expect([await start(first), await start(first), await start(second)]).toEqual([succeeded, succeeded, refused])
})

test('a patient can begin three unanswered consultations a day with the same doctor', async () => {
  const serverUserId = userIdOf(await backends.logIn(1))
  for (const _ of [1, 2, 3]) {
    const care = await requestConsultation({ serverUserId })
    await patient.request('zvra/upservice/record/createFreeSession', { id: care.id })
    // Each consultation is ended at once, so the fourth request isn't refused because of a running
    // one, but because three without an answer have begun within 24 hours.
    await patient.request('PUT zvra/upservice/record/serviceStatus', { id: care.id, serviceStatus: 2 })
  }
  expect(await requestConsultation({ serverUserId })).toBeUndefined()
  await vi.advanceTimersByTimeAsync(24 * HOUR + 1000)
  expect(await requestConsultation({ serverUserId })).toMatchObject({ orderMoney: 0 })
})

test('each step is one push message, which disappears with the next step', async () => {
  // Registers a phone for the member and returns a function that empties its inbox, so each call
  // gives only the titles since the last one. Messages that withdraw a push message have no title
  // and appear as 'over'.
  const pushesTo = async (member: Member, cid: string) => {
    await member.request('vj/realTimeArea/add', { cid })
    const { frames } = backends.open('phone/inbox', '', cid)
    return () => frames.splice(0).map(({ title = 'over' }) => title)
  }
  const [toPatient, toNurse] = [await pushesTo(patient, 'phone 1'), await pushesTo(nurse, 'phone 2')]
  const { data: care } = await requestVisit()
  expect([toPatient(), toNurse()]).toEqual([[], ['上门邀请']])
  await nurse.request('PUT zvra/upservice/record', { id: care.id, serviceStatus: 6 })
  // Accepting withdraws the invitation from the nurse's phone and tells the patient. The payment
  // then does the same the other way round.
  expect([toPatient(), toNurse()]).toEqual([['已接受上门邀请'], ['over']])
  await pay(patient, 9, { zvraUpServiceRecordId: care.id })
  expect([toPatient(), toNurse()]).toEqual([['over'], ['上门订单已支付']])

  const toDoctor = await pushesTo(doctor, 'phone 3')
  await pay(patient, 7, { zvraUpServiceRecordId: (await requestConsultation()).id })
  expect(toDoctor()).toEqual(['新的咨询'])
  const { sessionId } = await loadSession(doctor, 2, 1, userIdOf(patient))
  openChat(doctor, sessionId).close()
  // Opening the chat is enough to withdraw the push message, even without an answer.
  expect(toDoctor()).toEqual(['over'])
  // Eight days are more than the week in which the doctor has to answer, so the consultation ends
  // and the fee is returned.
  await vi.advanceTimersByTimeAsync(8 * 24 * HOUR)
  expect([toPatient(), toDoctor()]).toEqual([['退款通知'], ['咨询已结束']])
})
