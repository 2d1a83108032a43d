/*
 * Takes consultations and home visits from the order to the end, with patient, doctor and backend
 * acting in turn. The app plays one person, `otherUsers` sends requests for the other side or for
 * a second phone, and `table` or `endConsultation` changes the backend's records directly. Many
 * tests interrupt a step and repeat it, because an order must neither be lost nor be made twice.
 * `flush` lets time pass for messages, redirects and repeated loading, so its place between a tap
 * and a check matters.
 */
import { expect, test, vi } from 'vitest'
import { currentPage, navigateBack, navigateTo } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { endConsultation } from '../../backend/zvra/care/consultation'
import { userIdIn } from '../../backend/shared/request/people'
import { phoneOf } from '../../backend/seed/people'
import {
  back,
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  valueOf,
  withLostResponses,
  withoutNetwork,
} from '../../test/app'
import { idOf as idOfRecord, recordOf, table } from '../../test/records'
import { recordVoice } from '../../test/voice'

/**
 * Calls of `vi.mock` are moved above the imports, so a value that a mock uses has to be created
 * with `vi.hoisted`. A test sets `code` before it taps the scan button.
 */
const scanResult = vi.hoisted(() => ({ code: '' as string | undefined }))
vi.mock('@/platform/scan', () => ({ scanCode: async () => scanResult.code }))

/**
 * The type of a logged-in user is derived from `logIn` itself, so it follows any change of that
 * helper.
 */
type Member = Awaited<ReturnType<ReturnType<typeof otherUsers>['logIn']>>
/**
 * The id by which doctors and patients name each other in the requests below, such as `toUserId`
 * and `serverUserId`.
 */
const idOf = ({ map }: Member) => map.frsUserId as string
const CONSULT = '/pages-qf/searchdoctor/consult'

// Keeps the rest of the module and replaces only the encoder and the recording. A recording then
// needs no microphone and always yields the same small file.
vi.mock('@/platform/sound', async (original) => ({
  ...(await original<object>()),
  loadEncoder: async () => {},
  recordSound: async () => ({
    stop: async () => new File([Uint8Array.of(0xff, 0xfb, 0x90, 0)], 'sound.mp3', { type: 'audio/mpeg' }),
    cancel() {},
  }),
}))

/**
 * Fills in the three required descriptions. Later checks look for these words: the question has to
 * appear in the chat, and the symptoms in a restored draft.
 */
async function fillInCase() {
  await type('请填写症状及患病时长', '咳嗽三天')
  await type('请填写就医及用药情况', '没有')
  await type('请填写需要解答的问题', '要吃药吗？')
}

test('a patient pays for a consultation, pays an extra fee before writing again, and ends it', async () => {
  await openApp('/pages/login/login')
  const doctor = await otherUsers().logIn(9)
  await openApp(CONSULT, { as: 13, query: { userId: idOf(doctor) } })
  await fillInCase()
  await tap('下一步')
  expect(screenText()).toContain('当前属于付费咨询')
  await tap('下一步')
  await tap('立即支付')
  await tap('确认支付')
  await flush(1500)
  expect(currentPage().route).toBe('/pages-qf/doctor/liaotian')
  expect(screenText()).toContain('要吃药吗？')

  // Looks at the session from the doctor's side, where type 2 is the doctor and type 1 the
  // patient. A request by the patient has the two the other way round.
  const patient = { fromType: 2, toType: 1, toUserId: idOf(await otherUsers().logIn(13)) }
  const { sessionId } = (await doctor.request('GET zvra/chatSession/getSession', patient)).data
  // Granted in advance, so that no permission dialog interrupts the recording.
  storage.set('permission:microphone', 'granted')
  // The doctor asks for the fee while the patient has the chat open. The notice has to appear
  // there without reloading.
  await doctor.request('zvra/chatSession/addMoney', { sessionId, addMoney: '20' })
  await flush()
  expect(screenText()).toMatch(/需支付追加咨询费用\s*￥20/)
  // Voice messages aren't sent until the patient has paid the fee.
  await tap('语音')
  await recordVoice()
  expect(screenText()).toContain('语音还没有发送')
  await tap('键盘')
  await type('发消息...', '还咳血丝')
  // If it can't be checked whether a fee is due, the message is held back rather than sent unpaid.
  await withoutNetwork(async () => {
    await tap('发送')
    expect(screenText()).toContain('支付校验异常')
  })
  await flush(10_000)
  await tap('发送')
  expect(screenText()).toContain('当前咨询需支付追加咨询费用')
  // The refused message stays in the field, so the patient can send it after paying. The field is
  // only emptied once sending has succeeded.
  expect(document.querySelector('textarea')!.value).toBe('还咳血丝')
  await tap('去支付')
  await tap('立即支付')
  await tap('确认支付')
  await flush(1500)
  expect(screenText()).not.toContain('去支付')
  await tap('发送')
  expect(document.querySelector('textarea')!.value).toBe('')
  // The recording made before the payment was kept, and is sent by its own button without being
  // recorded again.
  await tap('发送语音')
  expect(screenText()).not.toContain('语音还没有发送')
  expect(document.querySelector('[aria-label="语音5秒"]')).not.toBeNull()

  // Without a network, the consultation can't be ended.
  await withoutNetwork(async () => {
    await tap('结束咨询')
    await tap('确认')
    await flush(1000)
    // The chat must stay open as long as the backend hasn't ended the consultation.
    expect(currentPage().route).toBe('/pages-qf/doctor/liaotian')
  })
  await flush(10_000)
  await tap('结束咨询')
  await tap('确认')
  await flush(1000)
  expect(currentPage().route).not.toBe('/pages-qf/doctor/liaotian')
})

test('a consultation whose start has failed continues with the same record', async () => {
  await openApp('/pages/login/login')
  const doctor = await otherUsers().logIn(1)
  await openApp(CONSULT, { as: 13, query: { userId: idOf(doctor) } })
  await fillInCase()
  await tap('下一步')
  const requestedPaths: string[] = []
  const { fetch } = globalThis
  const fetchMock = vi.spyOn(globalThis, 'fetch').mockImplementation((url, options) => {
    // Keeps the part after `/zvra/`. Other addresses give undefined, which is why `isStart`
    // accepts a missing path.
    requestedPaths.push(String(url).split('/zvra/')[1])
    const isStart = (path?: string) => path?.endsWith('createFreeSession')
    // The current request is already in the list, so the count is 1 for the first start only. That
    // one is rejected, and the second goes through.
    const isLost = isStart(requestedPaths.at(-1)) && requestedPaths.filter(isStart).length === 1
    return isLost ? Promise.reject(new TypeError('offline')) : fetch(url, options)
  })
  await tap('立即进入问诊')
  expect(currentPage().route).toBe(CONSULT)
  await tap('立即进入问诊')
  await flush(1500)
  fetchMock.mockRestore()
  // Two attempts were made, but only one record was created. The second attempt has to start the
  // record that the first one left behind.
  expect(requestedPaths.filter((path) => path === 'upservice/record')).toHaveLength(1)
  expect(currentPage().route).toBe('/pages-qf/doctor/liaotian')

  // The same patient uses another phone.
  const patient = await otherUsers().logIn(13)
  const roles = { fromType: 1, toType: 2, toUserId: idOf(doctor) }
  const { sessionId, serviceRecordId: id } = (await patient.request('GET zvra/chatSession/getSession', roles)).data
  const otherPhone = otherUsers().open(`vaxi-api/zvra/websocket/chatLog/${idOf(patient)}/${sessionId}`, patient.token)
  expect(document.querySelector('textarea')).not.toBeNull()
  // Ends the consultation by request and then sends a message with flag 6 through the
  // conversation's connection. After both, the chat open on this phone must lose its text field.
  await patient.request('PUT zvra/upservice/record/serviceStatus', { id, serviceStatus: 2 })
  otherPhone.send({ title: '', content: '', flag: 6 })
  await flush(500)
  expect(document.querySelector('textarea')).toBeNull()

  // The patient begins a new consultation on the other phone and ends it on this one.
  const illness = {
    description1: '咳嗽五天',
    description2: '没有',
    description3: '要拍片吗？',
    videoHeader: [],
    image: '',
  }
  const consultation = { ...illness, orderType: 7, serverUserId: idOf(doctor), orderMoney: 0, payStatus: 1 }
  const { data: secondConsultation } = await patient.request('POST zvra/upservice/record', consultation)
  await patient.request('zvra/upservice/record/createFreeSession', { id: secondConsultation.id })
  await flush(500)
  // The same page, without being opened again, has to allow writing once the new consultation has
  // started.
  expect(document.querySelector('textarea')).not.toBeNull()
  await tap('结束咨询')
  await tap('确认')
  await flush(1000)
  // The page was opened with the first record. Ending must apply to the second one, which is the
  // one now running.
  expect((await patient.request('GET zvra/upservice/record', { id: secondConsultation.id })).data.serviceStatus).toBe(2)
})

test('asking again opens the running consultation, and keeps the input', async () => {
  await openApp('/pages/login/login')
  const [doctor, patient] = [await otherUsers().logIn(1), await otherUsers().logIn(3)]
  await openApp(CONSULT, { as: 3, query: { userId: idOf(doctor) } })
  await fillInCase()
  const illness = { description1: '咳嗽', description2: '没有', description3: '要吃药吗？', videoHeader: [], image: '' }
  const consultation = { ...illness, orderType: 7, serverUserId: idOf(doctor), orderMoney: 0, payStatus: 1 }
  // This consultation is started by a request while the form is already filled in, so the form
  // only finds out about it at the last step.
  const { data: running } = await patient.request('POST zvra/upservice/record', consultation)
  await patient.request('zvra/upservice/record/createFreeSession', { id: running.id })
  await tap('下一步')
  await tap('立即进入问诊')
  await flush(3000)
  expect(currentPage().route).toBe('/pages-qf/doctor/liaotian')

  // The draft on this phone belongs to another question, so it stays.
  await patient.request('PUT zvra/upservice/record/serviceStatus', { id: running.id, serviceStatus: 2 })
  // The first consultation is over, so the page shows its form again and offers the kept draft.
  await openApp(CONSULT, { query: { userId: idOf(doctor) } })
  await tap('继续编辑')
  expect(valueOf('请填写症状及患病时长')).toBe('咳嗽三天')
})

test('a consultation that has ended is read-only, in the open conversation and when it is opened again', async () => {
  await openApp('/pages/login/login')
  // Takes a consultation of person 1 that is still running and isn't a home visit, since the chat
  // has to start with a text field.
  const care = recordOf(1, 'cares', ({ state, isVisit }) => state === 'serving' && !isVisit)
  // The role of the other side depends on the record: type 3 gives `toshenfen` 3, and other types
  // give 2.
  const query = {
    author: userIdIn('zvra', String(care.providerId)),
    shenfen: '1',
    toshenfen: care.type === 3 ? '3' : '2',
  }
  await openApp('/pages-qf/doctor/liaotian', { as: 1, query })
  expect(document.querySelector('textarea')).not.toBeNull()
  // Ends the consultation inside the backend, without a request from either side. The open chat
  // has to be told about it.
  endConsultation(String(care.id))
  await flush(500)
  // The `$` requires the notice to be the last text on the screen, so nothing may follow it where
  // the input used to be.
  expect(screenText()).toMatch(/咨询已结束$/)
  expect(document.querySelector('textarea')).toBeNull()
  await openApp('/pages-qf/doctor/liaotian', { as: 1, query })
  await flush(500)
  expect(screenText()).toMatch(/咨询已结束$/)
  expect(document.querySelector('textarea')).toBeNull()
})

test("a doctor who hasn't answered is asked to confirm the refund until it succeeds", async () => {
  await openApp('/pages/login/login')
  const [mother, doctor] = [await otherUsers().logIn(12), await otherUsers().logIn(17)]
  const { list } = (await mother.request('GET zvra/upservice/record/page', { isUpOrder: 0, serviceStatus: '1' })).data
  // The mother ends the consultation before the doctor has written anything, which is what makes a
  // refund due.
  await mother.request('PUT zvra/upservice/record/serviceStatus', { id: list[0].id, serviceStatus: 2 })
  // Makes sure that the record belongs to the doctor used below. Otherwise the later steps would
  // fail for a reason that is hard to see.
  expect(idOf(doctor)).toBe(list[0].serverUserId)

  await openApp('/pages-qf/doctor/huanzheList', { as: 17 })
  await tap('叶小满')
  await flush(600)
  expect(screenText()).toContain('需退回费用')
  await withoutNetwork(async () => {
    await tap('确认退费')
    // The failed refund must leave the question open, so that the doctor can confirm again.
    expect(screenText()).toContain('需退回费用')
  })
  await tap('确认退费')
  await flush(1000)
  expect(currentPage().route).toBe('/pages-qf/doctor/huanzheList')
  expect((await mother.request('GET zvra/upservice/record', { id: list[0].id })).data.refund).toContain('已原路退回')
})

test('a visit is accepted from the list, paid, and finished with its own code only', async () => {
  await openApp('/pages-qf/doctor/shangmen', { as: 10, query: { type: 2 } })
  // The permission is refused here, and the invitation must still be listed and accepted.
  await tap('不允许')
  await tap('接受邀请')
  await tap('确定')
  expect(screenText()).toContain('待服务')

  const { list } = (
    await (await otherUsers().logIn(10)).request('GET zvra/upservice/record/page', { isDoctor: 1, type: 2 })
  ).data
  const [{ id }] = list
  await openApp('/pages-qf/home/orderStatus', { as: 2, query: { id } })
  await tap('医师已接受，去支付')
  await tap('立即支付')
  await tap('确认支付')
  await flush(4500)
  expect(screenText()).toContain('核销码')

  await openApp('/pages-qf/doctor/huanzheDetail', { as: 10, query: { id } })
  // First a code that belongs to no part of this order, then the order's own id. Only the second
  // may finish the visit.
  scanResult.code = '1'
  await tap('我已上门，去核销')
  expect(screenText()).toContain('该二维码不属于此订单')
  scanResult.code = id
  table('cares').change(id, { heldAt: 0 } as object)
  await tap('我已上门，去核销')
  await tap('确定')
  expect(screenText()).toContain('服务已完成')
  // If the order can't be loaded any more, the last state stays visible.
  table('cares').remove({ id })
  await flush(3000)
  expect(screenText()).toContain('服务已完成')
})

/**
 * Fills in a visit for the given condition, which also serves to tell orders apart. The address
 * needs a pause, because the places are offered some time after typing.
 */
async function fillInVisit(condition: string) {
  await type('请输入姓名', '林知远')
  await type('请输入联系电话', '13800000001')
  await tap('上门地址')
  await type('搜索地点，或输入详细地址', '月光码头')
  await flush(1000)
  await tap('月光码头')
  await type('请输入患者病况', condition)
}

test('after a lost response, another home visit is only ordered after a question', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const query = { serverUserId: userIdIn('frs', String(recordOf(10, 'people').id)), type: 2, upServiceMoney: '138' }
  async function open() {
    await navigateTo('/pages-qf/visit/issue', { ...query, identity: 9 })
    await flush(600)
  }
  table('providers').change(idOfRecord(10, 'providers'), { visitDistance: 99 } as object)
  await open()
  await fillInVisit('需要换药')
  // The order reaches the backend, but the app sees only a failure and can't know that it was
  // stored.
  await withLostResponses(() => tap('提交'))
  await back()
  await tap('离开')
  await open()
  // The condition differs from the first order, so this isn't a plain repetition. The app has to
  // say that the earlier order exists and ask before it makes another.
  await fillInVisit('需要输液')
  await tap('提交')
  expect(screenText()).toContain('上次的内容已提交成功')
  await tap('不用了')
})

test("a nurse's new fee is shown before the visit is requested", async () => {
  await openApp('/pages/login/login', { as: 1 })
  const person = recordOf(10, 'people')
  const query = { serverUserId: userIdIn('frs', String(person.id)), type: 2, upServiceMoney: '138', identity: 9 }
  await openApp('/pages-qf/visit/issue', { query })
  await fillInVisit('需要打针')
  // The fee is stored in cents, so 15800 is 158 yuan. The page was opened with 138 and is now
  // outdated.
  table('providers').change(idOfRecord(10, 'providers'), { visitFee: 15800, visitDistance: 99 } as object)
  await tap('提交')
  // The first tap only brings the new price to the patient's attention. The order is made by the
  // second tap, at the price that was shown.
  expect(screenText()).toMatch(/￥158.*价格已变为158/s)
  await tap('提交')
  expect(recordOf(1, 'cares', ({ description3 }) => description3 === '需要打针')).toMatchObject({ cents: 15800 })
})

test('an invitation that was answered on another phone loses its buttons', async () => {
  await openApp('/pages/login/login')
  const [gu, qin] = [await otherUsers().logIn(9), await otherUsers().logIn(17)]
  const [team] = (await gu.request('zvra/hospital/page', { createUserId: idOf(gu) })).data.list
  const zvraKeshiDTO = [{ id: '01', sonList: [{ id: '0101', jibingList: [{ id: '010101' }] }] }]
  // `phoneOf(16)` is the number of the person who logs in as 17, in whose list the invitation is
  // found below.
  await gu.request('zvra/hospital/inviteTeam', { hospitalId: team.id, zvraKeshiDTO, mobile: phoneOf(16) })
  await openApp('/pages-qf/home/yaoqingNotice', { as: 17 })
  const [{ id }] = (await qin.request('zvra/hospital/inviteList')).data.list
  // Accepted by a request after the page was loaded, so the page still offers its buttons. The tap
  // on 忽略 must then show the real answer instead of replacing it.
  await qin.request('zvra/hospital/acceptTeam', { id, invitationStatus: 1 })
  await tap('忽略')
  expect(screenText()).toContain('已接受')
  expect(screenText()).not.toContain('忽略')
})

test('a free consultation opens its chat once, and leaves the page alone to which the patient goes back', async () => {
  await openApp('/pages/login/login')
  const doctor = await otherUsers().logIn(1)
  await openApp(CONSULT, { as: 14, query: { userId: idOf(doctor) } })
  await fillInCase()
  await tap('下一步')
  await tap('立即进入问诊')
  await flush(500)
  expect(currentPage().route).toBe('/pages-qf/doctor/liaotian')
  await back()
  const { route } = currentPage()
  // Waits well beyond the time in which the chat opened. A second, late redirect would take the
  // patient away from the page they went back to.
  await flush(3000)
  expect(currentPage().route).toBe(route)
  expect(route).not.toBe('/pages-qf/doctor/liaotian')

  // The patient goes back while the running consultation is being looked up.
  await openApp(CONSULT, { query: { userId: idOf(doctor) } })
  await fillInCase()
  await tap('下一步')
  const { fetch } = globalThis
  const fetchMock = vi.spyOn(globalThis, 'fetch').mockImplementation(async (...call) => {
    const response = await fetch(...call)
    // Goes back when the response has arrived but before the app receives it. The page is then
    // already closed while its lookup still continues.
    if (JSON.stringify(call).includes('onlineInService')) navigateBack()
    return response
  })
  await tap('立即进入问诊')
  await flush(3000)
  fetchMock.mockRestore()
  // The result of the lookup must no longer open the chat, so the patient stays on the home page.
  expect(currentPage().route).toBe('/pages/tabbar/home')
})
