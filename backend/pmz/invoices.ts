/*
 * Accepts invoice requests with proofs of payment and lists them for the user who sent them. A
 * valid request is submitted to `reviews`, whose callback sends the user a notice about it. The
 * list translates the review's state into the numeric status of the page. What a handled request
 * shows is a record of the user's payments, as the notice also says.
 */
import type { Children, StoredFields } from 'contract'
import type { Invoice } from 'contract/pmz/invoices'
import { area, Refusal } from '../shared/request/area'
import { paymentRecord } from '../shared/money/payment-record'
import { ownProofs } from '../shared/request/papers'
import { userIdIn } from '../shared/request/people'
import { validTexts } from '../shared/request/validation'
import { notify } from '../shared/talk/notices'
import { reviews } from '../shared/time/reviews'
import { timeText } from '../shared/time/times'

const { route } = area('pmz')

const [COMPANY, PERSON] = [1, 2] as const
const [ISSUED, WAITING] = [1, 2] as const
/** Maximum lengths of the texts in the form. */
const fields = { title: 60, taxNumber: 30, openingBank: 60, bankAccount: 40, address: 100, phone: 20 }
type Request = Record<keyof typeof fields, string> & { type: 1 | 2; payImg: string }

const requests = reviews<Request>('children invoice', ({ personId, record }) =>
  notify(
    personId,
    'pmz',
    '发票申请',
    `“${record.title}”的申请已处理。这里不能开具发票，可在历史发票中查看您的付款记录。`,
  ),
)

route('POST pmzInvoice/save', ({ me, data }) => {
  const texts = validTexts(data, fields)
  // Anything but 2, even a missing type, counts as a company and therefore needs a tax number. A
  // person may leave it out.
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
  requests.of(me.id).map(({ createdAt, state, record }): Invoice => {
    // Only 'waiting' is shown as waiting. Any other state counts as issued, and only then is
    // `invoiceImg` filled.
    const status = state === 'waiting' ? WAITING : ISSUED
    return {
      ...record,
      userId: userIdIn('pmz', me.id),
      createTime: timeText(createdAt),
      status,
      reason: '',
      invoiceImg: status === ISSUED ? paymentRecord('pmz', me.id, createdAt) : '',
    }
  }),
)
