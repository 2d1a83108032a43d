/*
 * Takes a person or a company from an application to a matchmaker role that lasts a year. POST
 * match/apply checks the form, stores an unpaid application and places the fee order. Payment
 * moves the application to "waiting" and submits it for review; approval sets the role and
 * schedules `endYear`, which later marks the application as ended and takes the role away. The
 * steps find the application by its id, which travels in the order's params, the review record and
 * the job.
 */
import type { Dating, StoredFields } from 'contract'
import type { RealName } from 'contract/lnq/verification'
import { isIdNumber } from 'records/id-number'
import {
  alreadyPaid,
  placeOrder,
  PLATFORM,
  isTransferPending,
  sell,
  TRANSFER,
  TransferPending,
} from '../shared/money/orders'
import { roles } from '../shared/person/roles'
import { area, Refusal, requireOwn, type Data } from '../shared/request/area'
import { ownPaper } from '../shared/request/papers'
import type { Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { notify } from '../shared/talk/notices'
import { delayedJob } from '../shared/time/jobs'
import { reviews } from '../shared/time/reviews'
import { DAY } from '../shared/time/paid-periods'
import { certificateOf } from './certificate'
import { codeOf } from './regions'

const { route } = area('lnq')

interface Application extends Row {
  personId: string
  /** Approved applications become "ended" after a year. */
  state: 'unpaid' | 'waiting' | 'approved' | 'ended'
  orderId: string
  name: string
  approvedAt?: number
  answers: Data
}
export const applications = table<Application>('matchmaker_applications', 'personId')
/**
 * Somebody who applies again after a year has ended gets a second row, so the newest one tells the
 * current state.
 */
const latestApplication = ({ id: personId }: Person) => applications.first({ personId }, { newest: true })

export function identityCardOf(me: Person): RealName | null {
  const last = latestApplication(me)
  // Applications of companies have no `idcard`, so they give null here, just like a missing
  // application. The state isn't looked at.
  if (!last?.answers.idcard) return null
  // Relies on the order in which `validAnswers` stores the papers of a person: `cardPic1` first,
  // then `cardPic2`.
  const [cardPic1, cardPic2] = last.answers.papers
  return { realName: last.name, cardNo: last.answers.idcard, cardPic1, cardPic2 }
}

/**
 * In cents, so 39900 is 399.00 yuan.
 */
export const FEE = 39900
const FULL_FEE = 59900
const YEAR = 365 * DAY
const [PENDING, APPROVED, REJECTED] = [1, 2, 3] as const

/** Number of possible answers to each question, for persons (1) and companies (2). */
const questions = {
  1: { experience: 2, year: 4, introNum: 3, marriage: 3 },
  2: { workerNum: 3, year: 4, introNum: 3, marriage: 3 },
}
type Question = keyof (typeof questions)[1] | keyof (typeof questions)[2]
function validAnswers(data: Data, me: Person): Pick<Application, 'name' | 'answers'> {
  const isCompany = String(data.type) === '2'
  // Answers are numbered from 1 up to the maximum in `questions`. For `year`, "4" passes as 4,
  // while 0, 5, 1.5 and a missing field (NaN) are refused.
  const codes = Object.entries(questions[isCompany ? 2 : 1]).map(([field, max]) => {
    const code = Number(data[field])
    if (!Number.isInteger(code) || code < 1 || code > max) throw new Refusal('请完善申请信息')
    return [field, code]
  })
  if (data.agreed !== true) throw new Refusal('请阅读并同意月老须知')
  const name = validText(isCompany ? data.comName : data.realName, 40)
  const papers = (isCompany ? [data.licensePhoto] : [data.cardPic1, data.cardPic2]).map((paper) => ownPaper(paper, me))
  if (!name) throw new Refusal(isCompany ? '请输入企业名称' : '请上传清晰的身份证头像面')
  if (!papers.every(Boolean)) throw new Refusal(isCompany ? '请上传营业执照' : '请上传身份证的正反面')
  if (!isCompany && !isIdNumber(data.idcard)) throw new Refusal('身份证号有误，请重新上传')
  const place = codeOf(data.province, data.city, data.region)
  // The last character of an identity number can be the letter X, so it is stored in one spelling,
  // whatever the user typed.
  const idcard = isCompany ? undefined : String(data.idcard).toUpperCase()
  const answers = {
    ...(Object.fromEntries(codes) as Record<Question, number>),
    isCompany,
    idcard,
    papers,
    place,
    phone: me.phone,
  } satisfies StoredFields<
    Dating['POST /match/apply'],
    'type realName comName cardPic1 cardPic2 licensePhoto province city region tel agreed'
  >
  return { name, answers }
}

const FEE_ORDER = 'matchmaker fee'
/**
 * Matches the application id too, so a transfer for an older application of the same person
 * doesn't block a new one.
 */
const hasPendingProof = ({ personId, id }: Application) =>
  isTransferPending('lnq', FEE_ORDER, personId, { applicationId: id })

/** Applies as a matchmaker. An earlier application that wasn't paid is replaced. */
route('POST match/apply', ({ me, data }) => {
  if (roles.has(me.id, 'matchmaker')) throw new Refusal('您已经是月老了')
  const last = latestApplication(me)
  // While a transfer is pending, the application itself is still "unpaid", so its state alone
  // wouldn't stop a second attempt.
  if (last?.state === 'waiting' || (last && hasPendingProof(last))) throw new Refusal('您的申请正在审核中，请耐心等待')
  const fields = validAnswers(data, me)
  const isUnpaid = last?.state === 'unpaid'
  // An unpaid row is used again, while after an ended one a new row is added. The order needs the
  // application id and the application needs the order id, so a new row starts with an empty
  // `orderId` that is filled in below.
  const { id } = isUnpaid ? last : applications.add({ ...fields, personId: me.id, state: 'unpaid', orderId: '' })
  // `before` is the undiscounted fee, which GET order/getById shows as `yuanjia`.
  const { id: orderId } = placeOrder('lnq', FEE_ORDER, { applicationId: id, before: FULL_FEE }, me)
  // Also overwrites the name and the answers of a reused row, so the review sees what was entered
  // last.
  applications.change(id, { ...fields, orderId })
  return { order: { orderId } }
})
route('GET match/myApply', ({ me }) => {
  if (roles.has(me.id, 'matchmaker')) return { reviewStatus: APPROVED }
  const last = latestApplication(me)
  if (!last) return null
  if (last.state === 'waiting' || hasPendingProof(last)) return { reviewStatus: PENDING }
  // An unpaid application returns its order, so that the payment can be continued. What is left is
  // an application past payment and review whose owner no longer has the role, such as an ended
  // one.
  return last.state === 'unpaid' ? { reviewStatus: null, order: { orderId: last.orderId } } : { reviewStatus: REJECTED }
})

sell('lnq', FEE_ORDER, {
  subject: '月老入驻（一年）',
  // Has a price only for the person's own unpaid application without a pending transfer. The other
  // cases throw, which keeps one application from being paid twice.
  price({ applicationId }, me) {
    const application = requireOwn(applications, applicationId, me)
    if (application.state !== 'unpaid') throw alreadyPaid('月老服务费已支付')
    if (hasPendingProof(application)) throw new TransferPending()
    return FEE
  },
  methods: [PLATFORM, TRANSFER],
  // `applicationReviews` is declared further down. That works because this handler runs after the
  // module has loaded; calling it during loading would throw.
  paid({ personId, params: { applicationId } }) {
    applications.change(applicationId, { state: 'waiting' })
    applicationReviews.submit(personId, { id: applicationId })
  },
})
const applicationReviews = reviews<{ id: string }>('matchmaker', ({ personId, record: { id } }) => {
  // `approvedAt` is set together with the state, and GET match/myCert relies on that when it reads
  // the date of an approved application.
  applications.change(id, { state: 'approved', approvedAt: Date.now() })
  roles.set(personId, 'matchmaker', true)
  endYear(id, YEAR)
  notify(personId, 'lnq', '月老申请已通过', '恭喜您成为月老！在“我的”里点“月老”，就可以发布用户、查看证书。')
})
const endYear = delayedJob<string>('end of a matchmaker’s year', (id) => {
  // The result is empty if there is no such application any more, and then there is no role to
  // take away.
  const application = applications.change(id, { state: 'ended' })
  if (!application) return
  roles.set(application.personId, 'matchmaker', false)
  notify(
    application.personId,
    'lnq',
    '月老资格已到期',
    '您的月老资格已满一年。重新申请后，您的用户会继续保留在列表里。',
  )
})

route('GET match/myCert', ({ me }) => {
  const last = latestApplication(me)
  if (last?.state !== 'approved') return null
  const { id, name, approvedAt } = last
  // The certificate ends at `approvedAt` plus `YEAR`, the same span as the delay of `endYear`.
  // Change both together, or the printed date and the end of the role drift apart.
  return { certUrl: certificateOf({ number: id.slice(4, 14), name, from: approvedAt!, until: approvedAt! + YEAR }) }
})
/** Returns no certificate, as this backend has no agents. */
route('GET proxy/myCert', () => null)
