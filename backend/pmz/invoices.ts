import type { Children, StoredFields } from 'contract'
import type { Invoice } from 'contract/pmz/invoices'
import { area, Refusal } from '../shared/request/area'
import { ownProofs } from '../shared/request/papers'
import { userIdIn } from '../shared/request/people'
import { validTexts } from '../shared/request/validation'
import { notify } from '../shared/talk/notices'
import { reviews } from '../shared/time/reviews'
import { timeText } from '../shared/time/times'
import { invoicePicture } from './invoice-picture'

const { route } = area('pmz')

const [COMPANY, PERSON] = [1, 2] as const
const [ISSUED, WAITING] = [1, 2] as const
/** Maximum lengths of the texts in the form. */
const fields = { title: 60, taxNumber: 30, openingBank: 60, bankAccount: 40, address: 100, phone: 20 }
type Request = Record<keyof typeof fields, string> & { type: 1 | 2; payImg: string }

const requests = reviews<Request>('children invoice', ({ personId, record }) =>
  notify(personId, 'pmz', '发票申请', `“${record.title}”的发票已开具，可在历史发票中查看。`),
)

route('POST pmzInvoice/save', ({ me, data }) => {
  const texts = validTexts(data, fields)
  const type = Number(data.type) === PERSON ? PERSON : COMPANY
  if (type === COMPANY && !texts.taxNumber) throw new Refusal('请填写税号')
  if (!texts.title) throw new Refusal('请填写发票抬头')
  const proofs = ownProofs(data.payImg, me, 6)
  if (!proofs.length) throw new Refusal('请上传付费凭证')
  // Users can have one open request for each invoice title.
  requests.submit(
    me.id,
    { ...texts, type, payImg: proofs.join() } satisfies StoredFields<Children['POST /pmzInvoice/save'], 'status'>,
    texts.title,
  )
})
route('POST pmzInvoice/list', ({ me }) =>
  requests.of(me.id).map(({ id: number, createdAt, state, record }): Invoice => {
    const status = state === 'waiting' ? WAITING : ISSUED
    const { title, taxNumber } = record
    const picture = () => invoicePicture({ number, title, taxNumber, item: '广告服务费', at: createdAt })
    return {
      ...record,
      userId: userIdIn('pmz', me.id),
      createTime: timeText(createdAt),
      status,
      reason: '',
      invoiceImg: status === ISSUED ? picture() : '',
    }
  }),
)
