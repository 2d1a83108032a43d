/*
 * Runs chat consultations from the patient's request to the log read afterwards. A request is
 * stored as 'accepted'; startConsultation moves it to 'serving', called by createFreeSession if
 * the fee is zero and by the checkout's `paid` otherwise, and endConsultation moves it to 'ended'.
 * Payments stay in `held` on the care record, and ending, the delayed job, the daily cleanup and
 * the provider's own refund look at that field to settle them. While a consultation runs, the
 * provider can ask for an extra fee, which is sold as a separate product.
 */
import type { Business, StoredFields } from 'contract'
import type { ConsultLogEntry } from 'contract/zvra/consultations'
import type { CareVideo } from 'contract/zvra/care'
import { CASE, CONSULTATION, END_NOTICE, ENDED, EXTRA_FEE, FOLK_CONSULTATION, TEXT } from 'records/zvra/care'
import { DOCTOR, FOLK_DOCTOR } from 'records/zvra/providers'
import { businessMessage } from '../../frs/chat'
import { area, Refusal, requireOwn, type Data } from '../../shared/request/area'
import { delayedJob, everyDay } from '../../shared/time/jobs'
import { alreadyPaid, PLATFORM, sell } from '../../shared/money/orders'
import { ownPaper, sharePaper } from '../../shared/request/papers'
import { authorOf, findPerson, people, userIdIn, type Person } from '../../shared/request/people'
import { centsOf, yuan } from '../../shared/money/ledger'
import { between, oneOf } from '../../shared/store'
import { DAY } from '../../shared/time/paid-periods'
import { timeText } from '../../shared/time/times'
import { medicalTalk } from '../chat'
import { providerOf } from '../providers'
import { consultationIn, consultationWith, endNotice, PATIENT, roleOf } from './conversation'
import { holdPayment, refund } from './money'
import { notifyPatient, notifyProvider } from './notices'
import {
  careOf,
  cares,
  countPatient,
  extraDue,
  moveCare,
  providerNameOf,
  EMPTY_CARE,
  requiredText,
  type Care,
} from './record'

const { route } = area('zvra')

const MAX_FILES = 3

/** Stores the patient's description. The consultation itself starts later. */
export function requestConsultation(data: Data, me: Person): Care {
  const type = Number(data.orderType) === FOLK_CONSULTATION ? FOLK_DOCTOR : DOCTOR
  const provider = providerOf(findPerson(data.serverUserId)?.id ?? '', type)
  // A fee of 0 passes, because it means a free consultation; a missing provider or an unset fee is
  // refused.
  if (provider?.consultFee === undefined) throw new Refusal('该医生暂未开通咨询')
  if (provider.personId === me.id) throw new Refusal('当前信息为自己')
  requireNewConsultation(me, provider.personId, type)

  const images = String(data.image ?? '').split(',')
  const videos: CareVideo[] = Array.isArray(data.videoHeader) ? data.videoHeader.filter(Boolean) : []
  // Fetches the file as the patient's own and shares it with the provider, so mapping the lists
  // below also grants access.
  const shareWithDoctor = (address: unknown) => {
    const paper = ownPaper(address, me)
    sharePaper(paper, me.id, provider.personId)
    return paper
  }
  return cares.add({
    ...EMPTY_CARE,
    personId: me.id,
    providerId: provider.personId,
    type,
    orderType: type === DOCTOR ? CONSULTATION : FOLK_CONSULTATION,
    isVisit: false,
    state: 'accepted',
    cents: provider.consultFee,
    description1: requiredText(data.description1, 100, '请输入症状及患病时长'),
    description2: requiredText(data.description2, 200, '请输入就医及用药情况'),
    description3: requiredText(data.description3, 500, '请输入需要解答的问题'),
    image: images.slice(0, MAX_FILES).map(shareWithDoctor).filter(Boolean).join(),
    videos: videos
      .slice(0, MAX_FILES)
      .map(({ cover, video }) => ({ cover: shareWithDoctor(cover), video: shareWithDoctor(video) }))
      .filter(({ video }) => video),
  } satisfies StoredFields<
    Business['POST zvra/upservice/record'],
    'isUpOrder videoHeader orderMoney serverUserId payStatus remark'
  >)
}
const isConsulting = ({ id: personId }: Person, providerId: string, type: Care['type']) =>
  Boolean(cares.first({ personId, providerId, type, isVisit: false, state: 'serving' }))
/** Maximum number of unanswered consultations that a patient can start with the same doctor in a day. */
const MAX_UNANSWERED = 3
/**
 * Called when the request is stored and again before it is paid or started for free, because
 * another consultation may have begun in between.
 */
function requireNewConsultation(me: Person, providerId: string, type: Care['type']) {
  if (!people.get(providerId)) throw new Refusal('该医生已注销账号')
  if (isConsulting(me, providerId, type)) throw new Refusal('您与该医生的咨询正在进行中')
  // Requests that never started have `startedAt` 0 and don't count, but ended consultations do.
  // After three starts without an answer, a fourth is refused until one of them is answered or
  // more than a day old.
  const startedAt = between(Date.now() - DAY, Infinity)
  const unanswered = { personId: me.id, providerId, type, isVisit: false, isAnswered: false, startedAt }
  if (cares.count(unanswered) >= MAX_UNANSWERED) throw new Refusal('该医生还未回复您，请明天再咨询')
}

/** A request keeps the doctor's fee for a day, so that patients can't save requests from times with a lower one. */
function requireCurrentFee({ createdAt, providerId, type, cents }: Care) {
  // A provider without a fee counts as 0 here and passes. With 5000 cents stored and a fee raised
  // to 8000, the request is good for 24 hours and refused afterwards; a lowered fee is no reason
  // to refuse.
  const fee = providerOf(providerId, type)?.consultFee ?? 0
  if (fee > cents && createdAt < Date.now() - DAY) throw new Refusal(`咨询费已变为${yuan(fee)}元，请返回后重新提交`)
}

function startConsultation(id: string) {
  const { personId, providerId, type } = cares.get(id)!
  const participant = medicalTalk.session(people.get(personId)!, PATIENT, userIdIn('zvra', providerId), roleOf(type))
  moveCare(id, 'serving', undefined, { sessionId: participant.sessionId }, (care) => {
    // Set before the case message is sent, because getChatLog reads messages from `startedAt` on
    // and could otherwise miss the description.
    cares.change(id, { startedAt: Date.now() })
    const { description1, description2, description3, image, videos } = care
    const description = { description1, description2, description3, image, videoHeader: JSON.stringify(videos) }
    medicalTalk.sendMessage(participant, { flag: CASE, title: '患者病情', content: JSON.stringify(description) })
    // The push message disappears when the provider opens the conversation.
    const { id: about } = medicalTalk.participantIn(people.get(providerId)!, participant.sessionId)
    notifyProvider(care, '新的咨询', `${authorOf(personId).nickname}向您咨询，正在等您回复。`, { about })
  })
}
route('POST upservice/record/createFreeSession', ({ me, data }) => {
  const care = requireOwn(cares, data.id, me)
  if (care.isVisit || care.cents) throw new Refusal('该咨询需要支付费用')
  // For a consultation that is already running, requireNewConsultation would find that same record
  // and refuse it, so other states go straight to the move.
  if (care.state === 'accepted') {
    requireCurrentFee(care)
    requireNewConsultation(me, care.providerId, care.type)
  }
  startConsultation(care.id)
})
for (const type of [CONSULTATION, FOLK_CONSULTATION]) {
  sell('zvra', String(type), {
    subject: '在线咨询费',
    price({ zvraUpServiceRecordId }, me) {
      const care = requireOwn(cares, zvraUpServiceRecordId, me)
      if (care.orderType !== type) throw new Refusal('该商品已下架')
      if (!care.cents) throw new Refusal('该医生现在免费咨询，请返回后重新提交')
      if (['serving', 'ended'].includes(care.state)) throw alreadyPaid()
      if (care.state !== 'accepted') throw new Refusal('订单已失效，无需支付')
      requireCurrentFee(care)
      requireNewConsultation(me, care.providerId, care.type)
      return care.cents
    },
    methods: [PLATFORM],
    paid(order) {
      const id = String(order.params.zvraUpServiceRecordId)
      startConsultation(id)
      // holdPayment adds to the `held` and `paidOrders` of the record it gets, so the record is
      // read after the start has changed it.
      holdPayment(cares.get(id)!, order)
    },
  })
}

route('GET upservice/record/onlineInService', ({ me, data }) => {
  const provider = findPerson(data.serverUserId)
  return Boolean(provider && isConsulting(me, provider.id, Number(data.type) === FOLK_DOCTOR ? FOLK_DOCTOR : DOCTOR))
})

route('GET chatSession/getSession', ({ me, data }) => {
  // Don't look up the user, because this has to work for deleted accounts, too.
  const peerId = userIdIn('vj', String(data.toUserId))
  const [myType, yourType] = [Number(data.fromType), Number(data.toType)]
  const care = consultationWith({ personId: me.id, myType, peerId, yourType })
  if (!care) throw new Refusal('您还没有与对方的咨询')
  // `addMoney` is in yuan, so 5000 cents become 50. It is sent whether or not it has been paid;
  // isPayAddMoney tells that.
  return { sessionId: care.sessionId, addMoney: care.extraFee / 100, serviceRecordId: care.id }
})

const MAX_EXTRA_FEE = 1000_00
/** The doctor requests an extra fee. Until it is paid, the patient can't write. */
route('POST chatSession/addMoney', ({ me, data }) => {
  const participant = medicalTalk.participantIn(me, data.sessionId)
  const { id, state, personId } = consultationIn(participant)
  if (personId === me.id) throw new Refusal('您不能进行此操作')
  if (state !== 'serving') throw new Refusal('咨询已结束')
  const extraFee = centsOf(data.addMoney)
  if (extraFee > MAX_EXTRA_FEE) throw new Refusal(`追加咨询费不能超过${MAX_EXTRA_FEE / 100}元`)
  // Replaces an earlier request instead of adding to it: 50 yuan followed by 80 leaves 80 due.
  // Resetting `isExtraPaid` makes a second request payable after a first one was paid, and an
  // amount of 0 withdraws the request without a message.
  cares.change(id, { extraFee, isExtraPaid: false })
  const content = `本次咨询需追加咨询费${extraFee / 100}元，支付后可以继续咨询。`
  if (extraFee) medicalTalk.sendMessage(participant, { flag: TEXT, title: content, content })
})
// 1 means that nothing is due, which includes the case that no extra fee was requested.
route('POST chatSession/isPayAddMoney', ({ me, data }) =>
  extraDue(consultationIn(medicalTalk.participantIn(me, data.sessionId))) ? 0 : 1,
)
const payableConsultation = (sessionId: unknown, me: Person) => {
  const care = consultationIn(medicalTalk.participantIn(me, sessionId))
  if (care.personId !== me.id || care.state !== 'serving') throw new Refusal('咨询已结束')
  return care
}
sell('zvra', String(EXTRA_FEE), {
  subject: '追加咨询费',
  price({ sessionId }, me) {
    const due = extraDue(payableConsultation(sessionId, me))
    if (!due) throw alreadyPaid('追加咨询费已支付')
    return due
  },
  methods: [PLATFORM],
  paid(order) {
    const { id } = payableConsultation(order.params.sessionId, people.get(order.personId)!)
    const care = cares.change(id, { isExtraPaid: true })!
    holdPayment(care, order)
    const payment = `已支付追加咨询费${yuan(order.cents)}元`
    notifyProvider(care, '追加咨询费已支付', `${authorOf(order.personId).nickname}${payment}，正在等您回复。`)
  },
})

const refundUnanswered = (care: Care) => refund(care, care.isAnswered ? '未回复您的追加咨询' : '未回复您的咨询')
/** Ends a consultation. `me` is the patient, or missing if it ends automatically. */
export const endConsultation = (id: string, me?: Person) =>
  moveCare(id, 'ended', me, { extraFee: 0 }, (care) => {
    const { providerId, personId, sessionId } = care
    if (care.isAnswered) countPatient(care)
    // Money still held goes back after a day, unless the provider returns it earlier through
    // user/refund. Whichever comes second finds `held` at 0 and does nothing.
    if (care.held) refundLater(care.id, DAY)
    // An automatic end leaves a chat message in the provider's name. If the patient ends it, the
    // provider gets a notice that says whether money is held, and both lists are refreshed.
    if (!me)
      return void medicalTalk.sendMessage(medicalTalk.participantIn(people.get(providerId)!, sessionId), {
        flag: ENDED,
      })
    medicalTalk.sendNotice(providerId, sessionId, endNotice(care))
    medicalTalk.refreshLists(providerId)
    medicalTalk.refreshLists(personId)
  })
const refundLater = delayedJob<string>('consultation: nobody answered', (id) => {
  // The job keeps just the id and reads the record when it runs, so it sees payments that were
  // settled during the day.
  const care = cares.get(id)
  if (care) refundUnanswered(care)
})

const WEEK = 7 * DAY
const CLEANUP_HOUR = 9
everyDay(
  'consultations: unanswered',
  CLEANUP_HOUR,
  () => {
    const aWeekAgo = Date.now() - WEEK
    for (const care of cares.find({ isVisit: false, state: 'serving', startedAt: between(0, aWeekAgo) })) {
      const { id, personId, isAnswered, held, heldAt = 0 } = care
      // Skips consultations that are answered with nothing left to settle, and those whose last
      // payment is less than a week old. If one started ten days ago and its extra fee was paid
      // three days ago, a later run handles it.
      if ((isAnswered && !held) || heldAt > aWeekAgo) continue
      const reason = `一周未回复您的${isAnswered ? '追加咨询' : '咨询'}，咨询已结束`
      // Refunding comes before ending, so that endConsultation finds nothing held and schedules no
      // second refund. The local `held` keeps the old amount for the texts below.
      if (held) refund(care, reason)
      else notifyPatient(care, '咨询已结束', `${providerNameOf(care)}${reason}。`)
      endConsultation(id)
      const outcome = `已自动结束${held ? '，费用已退还患者' : ''}`
      notifyProvider(care, '咨询已结束', `${authorOf(personId).nickname}的咨询一周未得到您的回复，${outcome}。`)
    }
  },
  { catchesUp: true },
)

route('POST user/refund', ({ me, data }) => {
  const care = careOf(data.serviceRecordId, me)
  if (care.providerId !== me.id || care.isVisit || care.state !== 'ended') throw new Refusal('您不能进行此操作')
  refundUnanswered(care)
})

/** Returns the messages of one consultation. */
route('POST upservice/record/getChatLog', ({ me, token, data }) => {
  const care = careOf(data.id, me)
  if (care.isVisit || !care.startedAt) throw new Refusal('记录不存在或已删除')
  const { personId, providerId, type, startedAt, sessionId } = care
  const consultations = cares.find({ personId, providerId, type, isVisit: false, state: oneOf(['serving', 'ended']) })
  // Each log stops just before the pair's next start: with starts at 1000, 5000 and 9000, the
  // first covers 1000 to 4999 and the last is open-ended. Only the latest log marks the chat as
  // seen, because markSeen gets no time range and newer messages would be included.
  const nextStart = Math.min(
    ...consultations.map((other) => other.startedAt).filter((time) => time > startedAt),
    Infinity,
  )
  // This page has no socket, which would mark the messages as read.
  if (nextStart === Infinity) medicalTalk.markSeen(medicalTalk.participantIn(me, sessionId), token)
  const messages = medicalTalk
    .messagesBetween(sessionId, startedAt, Math.min(nextStart - 1, Number.MAX_SAFE_INTEGER))
    .map((message, index): ConsultLogEntry => ({
      ...businessMessage(message),
      flag: message.flag as ConsultLogEntry['flag'],
      createTime: timeText(message.createdAt),
      isPosition: index ? 0 : 1,
    }))
  // The closing notice is added to this reply and not stored as a message. It appears after the
  // end if the provider never answered, money was refunded, or both.
  const content = [care.isAnswered ? '' : '医生未回复', care.refund].filter(Boolean).join('，')
  if (care.state !== 'ended' || !content) return messages
  // The page would show the current time above a notice without a time.
  const createTime = messages.at(-1)?.createTime ?? timeText(startedAt)
  return [...messages, { flag: END_NOTICE, content, fromUserId: userIdIn('zvra', providerId), createTime }]
})
