/*
 * Takes a home visit from request to payout. requestVisit checks provider, price, address and open
 * requests and adds a record in state "waiting"; decideVisit then moves it to accepted, refused or
 * cancelled, the paid order moves it to "serving", and endVisit pays the provider. Changes after
 * the request go through moveCare. Entering waiting, accepted or serving starts a delayed job that
 * carries that state, so a job whose visit has moved on does nothing.
 */
import type { CareKind } from 'contract/zvra/care'
import type { ProviderType } from 'contract/zvra/providers'
import { HOME_DIAGNOSIS, HOME_INJECTION, HOME_TRAINING, type CareState } from 'records/zvra/care'
import { CARE_TRAINING, DOCTOR, INJECTIONS, NURSE } from 'records/zvra/providers'
import { Refusal, requireOwn, type Data } from '../../shared/request/area'
import { validMobileNumber } from '../../shared/person/codes'
import { delayedJob } from '../../shared/time/jobs'
import { alreadyPaid, PLATFORM, requireShownPrice, sell } from '../../shared/money/orders'
import { ownPaper, sharePaper } from '../../shared/request/papers'
import { findPerson, type Person } from '../../shared/request/people'
import { yuan } from '../../shared/money/ledger'
import { DAY } from '../../shared/time/paid-periods'
import { placeIn, travelsTo } from '../places'
import { providerOf } from '../providers'
import { holdPayment, payOut, refund } from './money'
import { notifyPatient, notifyProvider } from './notices'
import {
  cares,
  countPatient,
  isCodeShown,
  moveCare,
  providerNameOf,
  EMPTY_CARE,
  requiredText,
  VISIT_DAYS,
  VISIT_DEADLINE,
  type Care,
} from './record'

/**
 * requestVisit, isVisitKind and the sales below all read this table, so an entry added here can be
 * both requested and sold. An entry without `service` skips the check of the provider's service
 * type.
 */
const visits: Partial<Record<CareKind, { type: ProviderType; service?: string; subject: string }>> = {
  [HOME_DIAGNOSIS]: { type: DOCTOR, subject: '医生上门诊断' },
  [HOME_INJECTION]: { type: NURSE, service: INJECTIONS, subject: '护士上门打针、输液' },
  [HOME_TRAINING]: { type: NURSE, service: CARE_TRAINING, subject: '护士上门培训护理' },
}
/**
 * Input that isn't a number becomes NaN, which matches no key, so the answer is false instead of
 * an error.
 */
export const isVisitKind = (orderType: unknown) => Boolean(visits[Number(orderType) as CareKind])

/** How long a home visit can stay in each state before it expires. */
const timeouts: Partial<Record<CareState, number>> = { waiting: DAY, accepted: DAY, serving: VISIT_DAYS * DAY }
const expireLater = delayedJob<{ id: string; state: CareState }>('home visit: too late', ({ id, state }) => {
  const care = cares.get(id)
  // Jobs aren't cancelled when a visit moves on. If it is accepted after 5 hours, the job from
  // "waiting" still runs after 24, finds "accepted" and stops here.
  if (care?.state !== state) return
  moveCare(id, 'late')
  const { username, held } = care
  const name = providerNameOf(care)
  // Held money means that a paid visit wasn't completed in time. Without it, "accepted" means that
  // the patient didn't pay, and the last branch tells the patient to choose someone else. `held`
  // was read before refund runs, so the notice can still name the amount.
  if (held) {
    refund(care, '的上门服务未按时完成')
    notifyProvider(care, '上门订单已超时', `${username}的上门订单未按时核销，${yuan(held)}元已退给患者。`)
  } else if (state === 'accepted') {
    notifyPatient(care, '上门订单已超时', `您没有按时支付，邀请${name}上门的订单已超时。需要时可以重新邀请。`)
  } else notifyPatient(care, '上门订单已超时', `您邀请${name}上门的订单已超时，请选择其他医护人员。`)
})
/**
 * Needs a record that is already in its new state, because that state selects the timeout and is
 * compared when the job runs. States without an entry in `timeouts` must not be passed.
 */
const startTimeout = ({ id, state }: Care) => expireLater({ id, state }, timeouts[state]!)
/** Providers may have completed the visit, and only forgotten the patient's code. */
const remindLater = delayedJob<{ id: string }>('home visit: reminder', ({ id }) => {
  const care = cares.get(id)
  // Ended, cancelled and expired visits need no reminder, so the job carries no state and tests
  // for "serving" alone.
  if (care?.state !== 'serving') return
  const text = `${care.username}的上门订单还没有核销。如果您已上门，请在24小时内请患者出示核销码，否则费用会退给患者。`
  notifyProvider(care, '上门订单即将超时', text)
})

/** How far an address can be from the centre of its district, in km. */
const MAX_ERROR = 100
/** Maximum number of unanswered requests for home visits from a patient to the same provider. */
const MAX_OPEN_REQUESTS = 3
export function requestVisit(data: Data, me: Person): Care {
  const orderType = Number(data.orderType) as CareKind
  // The kind must be in `visits`; for an unknown one this destructuring throws a TypeError instead
  // of a Refusal. isVisitKind tells callers beforehand.
  const { type, service } = visits[orderType]!
  const provider = providerOf(findPerson(data.serverUserId)?.id ?? '', type)
  if (provider?.visitFee === undefined || (service && provider.serviceType !== service))
    throw new Refusal('暂不提供该上门服务')
  if (provider.personId === me.id) throw new Refusal('当前信息为自己')
  // The price comes from the provider's record, and the amount in the request is only compared
  // with it. It is stored as `cents` and charged from there, so a later change of the fee doesn't
  // affect this visit.
  const { cents } = requireShownPrice({ cents: provider.visitFee }, data.orderMoney)

  // Coordinates that are missing or not numeric become 0, so the record never holds NaN.
  const visitDetails = {
    username: requiredText(data.username, 7, '请输入姓名'),
    mobile: validMobileNumber(data.mobile),
    address: requiredText(data.address, 200, '请选择上门地址'),
    latitude: Number(data.latitude) || 0,
    longitude: Number(data.longitude) || 0,
    description3: requiredText(data.remark, 200, '请输入患者病况'),
  }
  const place = placeIn(visitDetails)
  // If no place can be derived, the range isn't checked and the written address has to do.
  if (place && !travelsTo(place, { error: MAX_ERROR })(provider))
    throw new Refusal(`该地址超出上门范围（${provider.visitDistance}公里）`)

  // Serves both as the filter for counting and as part of the new record, so the new visit is
  // counted by the same filter. With two open requests a third passes; with three, the next is
  // refused.
  const openRequests = { personId: me.id, providerId: provider.personId, isVisit: true, state: 'waiting' as const }
  if (cares.count(openRequests) >= MAX_OPEN_REQUESTS) throw new Refusal('您的邀请还未得到答复，请耐心等待')
  const image = ownPaper(data.image, me)
  sharePaper(image, me.id, provider.personId)
  const care = cares.add({
    ...EMPTY_CARE,
    ...openRequests,
    ...visitDetails,
    type,
    orderType,
    image,
    cents,
    description1: '',
    description2: '',
  })
  notifyProvider(care, '上门邀请', `${visitDetails.username}邀请您上门：${visitDetails.description3}`, {
    // Several unanswered requests from the same patient cause only one push message.
    isPushed: cares.count(openRequests) === 1,
  })
  // From here the provider has one DAY to answer before the request expires.
  startTimeout(care)
  return care
}

for (const [orderType, { subject }] of Object.entries(visits)) {
  sell('zvra', orderType, {
    subject,
    // The price is asked for before payment, so the checks here decide whether an order can be
    // paid. Visits in "serving" or "ended" get their own answer, because they were paid already;
    // any other state except "accepted" counts as expired.
    price({ zvraUpServiceRecordId }, me) {
      const care = requireOwn(cares, zvraUpServiceRecordId, me)
      // The table's keys are strings while the record holds a number, hence the conversion. A
      // visit can't be paid as another kind.
      if (String(care.orderType) !== orderType) throw new Refusal('该商品已下架')
      if (['serving', 'ended'].includes(care.state)) throw alreadyPaid()
      if (care.state !== 'accepted') throw new Refusal('订单已失效，无需支付')
      return care.cents
    },
    methods: [PLATFORM],
    // The move to "serving" comes first because startTimeout reads the state. The reminder is due
    // one DAY before that timeout, which matches the 24 hours promised in its text.
    paid(order) {
      const care = moveCare(order.params.zvraUpServiceRecordId, 'serving')
      holdPayment(care, order)
      startTimeout(care)
      remindLater({ id: care.id }, timeouts.serving! - DAY)
      notifyProvider(care, '上门订单已支付', `${care.username}已支付${yuan(care.cents)}元，请按时上门。`)
    },
  })
}

export const REFUSED = 4
/** What a provider can decide about a requested home visit, by the code in requests. */
const decisions: Record<string, { to: CareState; work(care: Care): void }> = {
  6: {
    to: 'accepted',
    work(care) {
      startTimeout(care)
      const text = `${providerNameOf(care)}已接受您的上门邀请，请支付${yuan(care.cents)}元。${VISIT_DEADLINE}`
      notifyPatient(care, '已接受上门邀请', text)
    },
  },
  [REFUSED]: {
    to: 'refused',
    work: (care) => notifyPatient(care, '上门邀请未接受', `${providerNameOf(care)}暂时未能上门，请选择其他医护人员。`),
  },
  3: { to: 'cancelled', work: (care) => refund(care, '取消了上门服务') },
}
export function decideVisit(id: unknown, code: unknown, me: Person) {
  // Codes without an entry, including text that becomes NaN, are refused before the record is
  // touched.
  const decision = decisions[Number(code)]
  if (!decision) throw new Refusal('您不能进行此操作')
  moveCare(id, decision.to, me, {}, decision.work)
}

/** A visit takes longer than this, so a code that is scanned earlier can't prove one. */
const MIN_VISIT_MS = 15 * 60_000
export const endVisit = (id: string, me: Person) =>
  moveCare(id, 'ended', me, {}, (care) => {
    // A record without `heldAt` counts as 0 and passes. For a payment at 10:00, a scan at 10:14 is
    // refused, and from 10:15 on it is accepted.
    if ((care.heldAt ?? 0) > Date.now() - MIN_VISIT_MS)
      throw new Refusal('付款后15分钟内不能核销，请在服务完成后再扫码')
    if (!isCodeShown(care)) throw new Refusal('核销码已失效，请下单的人重新打开这个订单，再扫一次')
    // Both checks must stay before this line, so that a refused scan pays nothing and doesn't
    // count the patient.
    payOut(care)
    countPatient(care)
    notifyPatient(care, '上门服务已完成', `${providerNameOf(care)}的上门服务已完成，祝您早日康复。`)
  })
