/*
 * Stores what users report and confirms each report with a notice. A reported ad also goes to
 * `complainAbout` with the person who published it; other reports are only kept. The checks run
 * before anything is stored, so a refused report leaves no trace.
 */
import { area, Refusal } from '../shared/request/area'
import { ownProofs } from '../shared/request/papers'
import { validTexts } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { notify } from '../shared/talk/notices'
import { complainAbout } from './ad-complaints'
import { videos } from './videos'

const { route } = area('pmz')

interface Report extends Row {
  personId: string
  /** What is reported: 0 a video, 1 an article, 2 a user. */
  type: number
  reportedId: string
  reason: number
  content: string
  pictures: string[]
}
const reports = table<Report>('children_reports', 'personId')

const VIDEO = 0
const REPORT_SAVED = '您的举报已保存，但这里没有工作人员处理。违法内容请拨打12377举报，孩子有危险请拨打110。'
const AD_PAUSED = '这位广告商的广告会自动暂停展示，直到对方申诉。这里没有工作人员核实，违法广告请拨打12315举报。'
route('POST pmzVideoContentReport/save', ({ me, data }) => {
  const { content, videoId: reportedId } = validTexts(data, { content: 300, videoId: 20 })
  const pictures = ownProofs(data.img, me, 6)
  if (!reportedId) throw new Refusal('举报对象不存在')
  if (!pictures.length) throw new Refusal('请至少上传一张图片凭证')
  if (!content.trim()) throw new Refusal('请填写问题描述')
  // These three fields identify a report, so they serve both as the search for an earlier one and
  // as part of the new row. The same id with another type is a separate report.
  const report = { personId: me.id, type: Number(data.type) || 0, reportedId }
  if (reports.first(report)) throw new Refusal('您已举报过')
  reports.add({ ...report, reason: Number(data.rid) || 0, content, pictures })
  // Ids of articles and users mustn't be looked up among the videos, where they could hit an
  // unrelated one.
  const video = report.type === VIDEO ? videos.get(reportedId) : undefined
  if (video?.isAd) complainAbout(video.personId)
  notify(me.id, 'pmz', '举报结果', video?.isAd ? AD_PAUSED : REPORT_SAVED)
})
