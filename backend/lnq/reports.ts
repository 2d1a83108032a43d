/*
 * Stores reports about users, appeals and suggestions with their pictures, and has each one
 * reviewed. The three routes make their own checks first and then meet in `addReport`, which
 * validates the text and pictures, stores the row and submits it to `reportReviews`. The review's
 * callback sends the writer a notice that fits the kind, and for an appeal it first sets the
 * profile's status to 1.
 */
import { validMobileNumber } from '../shared/person/codes'
import { area, Refusal, type Data } from '../shared/request/area'
import { ownProofs } from '../shared/request/papers'
import { people, personIdOf, type Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { notify } from '../shared/talk/notices'
import { reviews } from '../shared/time/reviews'
import { datingChats } from './chat'
import { changeProfile, profileOf } from './profiles'

const { route } = area('lnq')

interface Report extends Row {
  personId: string
  kind: 'report' | 'appeal' | 'advice'
  /** Id of the reported user, empty for appeals and suggestions. */
  reportedId: string
  text: string
  pictures: string[]
  contact: string
}
const reports = table<Report>('dating_reports', 'personId')

const MAX_PICTURES = 9
const reportReviews = reviews<{ kind: Report['kind'] }>('dating report', ({ personId, record }) => {
  if (record.kind === 'appeal') {
    changeProfile(personId, { status: 1 })
    notify(personId, 'lnq', '申诉结果', '您的申诉已通过审核，账号已恢复正常使用。')
  } else if (record.kind === 'report') {
    notify(
      personId,
      'lnq',
      '举报结果',
      '您的举报已保存，但这里没有工作人员处理。请不要再回复对方，也不要转账；遇到威胁或诈骗请拨打110。',
    )
  } else notify(personId, 'lnq', '意见反馈', '您的反馈已保存，但这里没有工作人员查看。')
})

function addReport(me: Person, kind: Report['kind'], { textDesc, picUrl, contact }: Data, reportedId = '') {
  const pictures = ownProofs(picUrl, me)
  const text = validText(textDesc, 100)
  if (!text) throw new Refusal('请填写详细描述')
  // Between 1 and 9 pictures pass. The count is taken from what `ownProofs` returns, not from the
  // sent list.
  if (!pictures.length || pictures.length > MAX_PICTURES) throw new Refusal('请上传凭证图片')
  const report = { kind, reportedId, text, pictures, contact: validMobileNumber(contact) }
  const { id } = reports.add({ ...report, personId: me.id })
  // The review record carries just the kind, which the callback needs to choose its notice. The
  // row is added first because its id is part of the submission.
  reportReviews.submit(me.id, { kind }, id)
}
route('POST report/report', ({ me, data }) => {
  // Teachers without a dating profile can be reported, too.
  const reportedId = personIdOf(data.reportedUser)
  // Swindlers may have deleted their account after a conversation.
  const isKnown = people.get(reportedId) || datingChats.findParticipant(me.id, reportedId)
  if (!isKnown) throw new Refusal('用户不存在或已删除')
  if (reportedId === me.id) throw new Refusal('不能举报自己')
  addReport(me, 'report', data, reportedId)
})
route('POST user/addAdvice', ({ me, data }) => addReport(me, 'advice', data))
route('POST user/appeal', ({ me, data }) => {
  // Status 1 is what an accepted appeal sets, so a user who already has it has nothing to appeal.
  if (profileOf(me.id).status === 1) throw new Refusal('未检测到账号异常，如有误请联系客服')
  addReport(me, 'appeal', data)
})
