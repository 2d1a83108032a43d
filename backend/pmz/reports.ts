import { area, Refusal } from '../shared/request/area'
import { ownProofs } from '../shared/request/papers'
import { validTexts } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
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
route('POST pmzVideoContentReport/save', ({ me, data }) => {
  const { content, videoId: reportedId } = validTexts(data, { content: 300, videoId: 20 })
  const pictures = ownProofs(data.img, me, 6)
  if (!reportedId) throw new Refusal('举报对象不存在')
  if (!pictures.length) throw new Refusal('请至少上传一张图片凭证')
  if (!content.trim()) throw new Refusal('请填写问题描述')
  const report = { personId: me.id, type: Number(data.type) || 0, reportedId }
  if (reports.first(report)) throw new Refusal('您已举报过，请等待平台处理')
  reports.add({ ...report, reason: Number(data.rid) || 0, content, pictures })
  const video = report.type === VIDEO ? videos.get(reportedId) : undefined
  if (video?.isAd) complainAbout(video.personId)
})
