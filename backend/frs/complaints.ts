/*
 * Takes reports about advertisements and users, shows advertisers the complaints about their ads,
 * and lets them appeal. A report is validated, stored and confirmed to the reporter with a notice.
 * An appeal names a complaint or concerns the account, and goes to `reviews`. When it is accepted,
 * the callback there removes the complaint, which also takes it out of the advertiser's list.
 */
import type { AdComplaint, FiledAppeal } from 'contract/frs/complaints'
import { area, pagination, Refusal, Reply, type Data } from '../shared/request/area'
import { dictionary } from '../shared/text/dictionaries'
import { notify } from '../shared/talk/notices'
import { validText } from '../shared/request/validation'
import { ownPapers, ownProofs, sharePaper } from '../shared/request/papers'
import { people, personIdOf, type Person } from '../shared/request/people'
import { reviews } from '../shared/time/reviews'
import { table, type Row } from '../shared/store'
import { ads, cardOf } from './ads/ads'
import { businessTalk } from './chat'

const { route } = area('frs')

const REASONS = '2046135002663538689'
const reasons = dictionary(REASONS, [
  '虚假宣传',
  '诈骗信息',
  '违法违规',
  '侵犯权益',
  '低俗内容',
  '冒充他人',
  '诱导线下交易',
  '其他',
])

export interface Complaint extends Row {
  personId: string
  type: number
  /**
   * What is reported: 1 an advertisement, 2 a brand promotion, 3 a boss's search for partners, 4 a boss, 5 an
   * entrepreneur.
   */
  publishType: number
  /** Id of the advertisement or user. */
  targetId: string
  /**
   * Text of the reasons instead of their ids, with several joined by '、'.
   */
  reasonName: string
  message: string
  pictures: string[]
}
export const complaints = table<Complaint>('business_complaints', 'personId', 'targetId')
export const REPORT = 2
/**
 * An appeal against a complaint, and one that concerns the whole account and has no complaint.
 */
const [APPEAL, ACCOUNT_APPEAL] = [1, 3] as const
const MAX_LENGTH = 500
const REPORT_SAVED = '您的举报已保存，但这里没有工作人员处理。消费纠纷请拨打12315，遇到诈骗或威胁请拨打110。'

/** Swindlers may have deleted their account, so everybody whom the user has talked to can be reported. */
function reportedPersonId(me: Person, userId: unknown): string | undefined {
  const id = personIdOf(userId)
  return people.get(id) || businessTalk.findParticipant(me.id, id) ? id : undefined
}
/**
 * The target is an advertisement if `adsPublishId` is given, otherwise a user.
 */
function report(me: Person, data: Data) {
  const { publishType, adsPublishId, reportUserId, reasonId } = data
  const ad = adsPublishId ? ads.get(String(adsPublishId)) : undefined
  // An unknown advertisement leaves this undefined and doesn't fall back to `reportUserId`, so the
  // report is refused below.
  const targetId = adsPublishId ? ad?.id : reportedPersonId(me, reportUserId)
  // Reports from conversations contain the text of the reason instead of its id.
  const reasonName = reasonId ? reasons.labels(reasonId).join('、') : validText(data.reasonName, 100)
  const message = String(data.message ?? '')
  if (!targetId) throw new Refusal('举报对象不存在')
  if (!reasonName) throw new Refusal('请至少选择一个举报原因')
  if (!message.trim()) throw new Refusal('请填写问题描述')
  if ([...message].length > MAX_LENGTH) throw new Refusal(`不能超过${MAX_LENGTH}字`)
  // This object is both the search for an earlier report and the start of the stored row, so the
  // two can't drift apart.
  const target = { personId: me.id, type: REPORT, publishType: Number(publishType), targetId }
  // Refuse repeated reports, except from conversations, where something new may have happened.
  const earlierReport = adsPublishId ? { ...target, publishType: undefined } : target
  if ((adsPublishId || reasonId) && complaints.first(earlierReport)) throw new Refusal('数据库中已存在该记录')
  const pictures = ownPapers(data.img, me)
  complaints.add({ ...target, reasonName, message, pictures })
  // The pictures belong to the reporter, but the advertiser sees them with the complaint and needs
  // access. Reports about users aren't shared this way.
  if (ad) for (const picture of pictures) sharePaper(picture, me.id, ad.personId)
  notify(me.id, 'frs', '举报结果', REPORT_SAVED)
  return new Reply('举报成功！')
}

/** Returns a filter for complaints about the user's ads. */
const complaintsAgainst = ({ id: personId }: Person) => ({ type: REPORT, targetId: ads.matching({ personId }) })
function requireComplaint(me: Person, id: unknown): Complaint {
  // Somebody else's complaint looks the same as a missing one.
  const complaint = complaints.first({ ...complaintsAgainst(me), id: String(id) })
  if (!complaint) throw new Refusal('投诉不存在或已撤销')
  return complaint
}
const complaintOf = ({ id, reasonName, message, pictures, targetId }: Complaint): AdComplaint => {
  // The ad exists because callers pass complaints that were found through the user's current ads.
  const ad = ads.get(targetId)!
  return {
    id,
    reasonName,
    message,
    img: pictures.join(),
    publishType: ad.publishType,
    vaxiAdsPublishDTO: cardOf(ad),
  }
}
/**
 * `appeals` is declared further down, which works because this function isn't called before a
 * request arrives.
 */
const appealsOf = (me: Person): FiledAppeal[] =>
  appeals.of(me.id).flatMap(({ id, state, record: { complaintId, message, pictures } }) => {
    // Decided appeals are dropped, and so are those whose complaint is gone or whose ad is no
    // longer the user's. Account appeals have no complaint and don't appear either.
    const complaint = state === 'waiting' && complaints.first({ ...complaintsAgainst(me), id: complaintId })
    if (!complaint) return []
    const { publishType } = ads.get(complaint.targetId)!
    // `adsPublishId` holds the id of the complaint here, not of the ad. `appeal` reads the field
    // in the same way.
    return { id, type: APPEAL, publishType, adsPublishId: complaintId, message, img: pictures.join() }
  })
route('GET vaxicomplaint/page', ({ me, data }) => {
  if (Number(data.type) === APPEAL) {
    const list = appealsOf(me)
    return { list, total: list.length }
  }
  // A missing, zero or non-numeric `publishType` becomes undefined, which lists complaints of all
  // kinds.
  const filter = { ...complaintsAgainst(me), publishType: Number(data.publishType) || undefined }
  const rows = complaints.find(filter, { newest: true, ...pagination(data) })
  return { list: rows.map(complaintOf), total: complaints.count(filter) }
})
route('GET vaxicomplaint/:id', ({ me, context }) => complaintOf(requireComplaint(me, context.req.param('id'))))

interface Appeal {
  type: number
  message: string
  pictures: string[]
  complaintId: string
}
/**
 * Runs once an appeal has been accepted. With the complaint gone, its author could also report the
 * same target again.
 */
const appeals = reviews<Appeal>('business appeal', ({ personId, record: { complaintId } }) => {
  if (complaintId) complaints.remove({ id: complaintId })
  notify(personId, 'frs', '申诉结果', complaintId ? '您的申诉已通过，该投诉已撤销。' : '您的账号申诉已通过。')
})
function appeal(me: Person, data: Data) {
  const type = Number(data.type)
  const message = String(data.message ?? '').trim()
  if (!message) throw new Refusal('请填写申诉内容')
  if ([...message].length > MAX_LENGTH) throw new Refusal(`不能超过${MAX_LENGTH}字`)
  const pictures = ownProofs(data.img, me)
  if (!pictures.length) throw new Refusal('请上传凭证')
  // For type 1 the complaint must concern one of the caller's own ads, otherwise the appeal is
  // refused before it is submitted.
  const complaintId = type === APPEAL ? requireComplaint(me, data.adsPublishId).id : ''
  appeals.submit(me.id, { type, message, pictures, complaintId }, complaintId)
  return new Reply('申诉提交成功！')
}

route('POST vaxicomplaint', ({ me, data }) => {
  // Converted once, because the type may arrive as text, while the constants are numbers.
  const type = Number(data.type)
  if (type === REPORT) return report(me, data)
  if (type === APPEAL || type === ACCOUNT_APPEAL) return appeal(me, data)
  throw new Refusal('投诉类型不存在')
})
