import { area, Refusal, Reply, type Data } from '../shared/area'
import { dictionary } from '../shared/dictionaries'
import { personBy, type Person } from '../shared/people'
import { table, type Row } from '../shared/store'
import { ownFile } from '../shared/uploads'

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
  /** What it is about: 1 an ad, 2 a brand promotion, 3 a boss's need, 4 a boss, 5 an entrepreneur. */
  publishType: number
  /** The ad's id, or the person's. */
  targetId: string
  /** Joined by ",". */
  reasonName: string
  message: string
  pictures: string[]
}
export const complaints = table<Complaint>('business_complaints', 'personId', 'targetId')
export const REPORT = 2
const MOST_LETTERS = 500

/** What members report: ads, and people. */
function report(me: Person, data: Data) {
  const { publishType, adsPublishId, reportUserId, reasonId } = data
  const targetId = adsPublishId ? String(adsPublishId) : personBy(reportUserId)?.id
  // A conversation has reasons of its own, in words.
  const reasonName = reasonId ? reasons.labels(reasonId).join() : String(data.reasonName ?? '')
  const message = String(data.message ?? '')
  if (!targetId) throw new Refusal('举报对象不存在')
  if (!reasonName) throw new Refusal('请至少选择一个举报原因')
  if (!message.trim()) throw new Refusal('请填写问题描述')
  if ([...message].length > MOST_LETTERS) throw new Refusal(`不能超过${MOST_LETTERS}字`)
  const known = { personId: me.id, type: REPORT, publishType: Number(publishType), targetId }
  // In a conversation something new may happen after the first report.
  if (complaints.first(reasonId ? known : { ...known, reasonName, message })) throw new Refusal('数据库中已存在该记录')
  const pictures = String(data.img ?? '')
    .split(',')
    .map(ownFile)
    .filter(Boolean)
  complaints.add({ ...known, reasonName, message, pictures })
  return new Reply('举报成功！')
}
area('frs').on('POST vaxicomplaint', ({ me, data }) => {
  if (Number(data.type) !== REPORT) throw new Refusal('投诉类型不存在')
  return report(me, data)
})
