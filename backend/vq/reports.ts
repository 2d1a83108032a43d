/*
 * Stores reports by users, refusing a second one with the same type, target and reason.
 */
import { area, Refusal, Reply } from '../shared/request/area'
import { validTexts } from '../shared/request/validation'
import { dictionary } from '../shared/text/dictionaries'
import { table, type Row } from '../shared/store'

const { route } = area('vq')

interface Report extends Row {
  personId: string
  /** What is reported: 2 a master, 4 a company's service, 5 a customer. */
  type: string
  targetId: string
  dictValue: string
  describe: string
}
const reports = table<Report>('services_reports', 'personId')

/** Reasons for reports about masters, services and customers. */
dictionary('2652198132416512124', ['虚假信息', '服务态度差', '乱收费', '诱导线下交易', '骚扰辱骂', '违法违规', '其他'])
route('POST waiterCollection/addReport', ({ me, data }) => {
  const { waiterId, type, dictValue, describe } = validTexts(data, {
    waiterId: 20,
    type: 1,
    dictValue: 20,
    describe: 500,
  })
  // The number serves only as a test that refuses empty text, zeros and words. The id is stored as
  // text, since a long one would lose digits as a number.
  if (!Number(waiterId)) throw new Refusal('举报对象不存在')
  if (!describe) throw new Refusal('请输入举报描述')
  const report = { personId: me.id, type, targetId: waiterId, dictValue }
  // The description isn't compared, so new wording doesn't allow a second report, but another
  // reason does.
  if (reports.first(report)) throw new Refusal('您已举报过')
  reports.add({ ...report, describe })
  return new Reply('举报已保存，但这里没有工作人员处理')
})
