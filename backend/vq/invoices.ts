import type { ServicesInvoice } from 'records/vq/invoices'
import { area, Refusal, Reply } from '../shared/request/area'
import { notify } from '../shared/talk/notices'
import { ownPaper } from '../shared/request/papers'
import { reviews } from '../shared/time/reviews'
import { timeText } from '../shared/time/times'
import { typed } from '../shared/request/typed'

const { on } = area('vq')

interface Invoice {
  fptt: string
  sh: string
  type: string
  image: string
}
const ISSUED = '/pages-vq/static/user/fapiao.png'
const NEEDS_PROOF = '请上传付费凭证后重新申请'

const requests = reviews<Invoice>('invoice', ({ personId, record: { fptt, image } }) =>
  notify(
    personId,
    'vq',
    '发票申请',
    image ? `“${fptt}”的发票已开具，可在历史发票中查看。` : `“${fptt}”的发票申请未通过：${NEEDS_PROOF}。`,
  ),
)

const [PERSON, ENTERPRISE] = [1, 2]
on('invoice/addInvoice', ({ me, data }) => {
  const text = (field: string, most = 60) => typed(data[field], most)
  if (!text('fptt')) throw new Refusal('请填写发票抬头')
  if (Number(data.ttlx ?? PERSON) === ENTERPRISE && !text('sh')) throw new Refusal('请填写税号')
  const proofs = text('image', 2000)
    .split(',')
    .map((picture) => ownPaper(picture, me))
    .filter(Boolean)
  // Each request is looked at for itself.
  requests.file(
    me.id,
    { fptt: text('fptt'), sh: text('sh'), type: text('type') || '1', image: proofs.join() },
    text('fptt'),
  )
  return new Reply('提交成功，我们会尽快为您开具')
})
on('POST invoice/searchList', ({ me, data }) =>
  requests
    .of(me.id)
    .filter(({ record }) => record.type === String(data.type || 1))
    .map(({ id, createdAt, state, record: { fptt, image } }): ServicesInvoice => {
      const status = state === 'waiting' ? 0 : image ? 1 : 2
      const issued = status === 1 ? ISSUED : ''
      const reason = status === 2 ? NEEDS_PROOF : ''
      return { id, fptt, status, createTime: timeText(createdAt), htimage: issued, bohuiyuanyin: reason }
    }),
)
