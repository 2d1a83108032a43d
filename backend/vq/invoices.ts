/*
 * Takes requests for invoices and lists them to the person who sent them. A request is stored only
 * after its title, the tax number of an enterprise and at least one payment proof have been
 * checked. It then waits as a review, whose end sends a notice. The list reads the same reviews
 * and derives the status and the image from their state.
 */
import type { Services, StoredFields } from 'contract'
import type { ServicesInvoice } from 'contract/vq/invoices'
import { area, Refusal, Reply } from '../shared/request/area'
import { paymentRecord } from '../shared/money/payment-record'
import { notify } from '../shared/talk/notices'
import { ownProofs } from '../shared/request/papers'
import { reviews } from '../shared/time/reviews'
import { timeText } from '../shared/time/times'
import { validTexts } from '../shared/request/validation'

const { route } = area('vq')

interface Invoice {
  fptt: string
  sh: string
  type: string
  image: string
}

const requests = reviews<Invoice>('invoice', ({ personId, record: { fptt } }) =>
  notify(personId, 'vq', '发票申请', `“${fptt}”的申请已处理。这里不能开具发票，可在历史发票中查看您的付款记录。`),
)

const [PERSON, ENTERPRISE] = [1, 2]
route('POST invoice/addInvoice', ({ me, data }) => {
  const { type, image, ...texts } = validTexts(data, {
    fptt: 60,
    sh: 60,
    khyh: 60,
    yhzh: 40,
    qydz: 100,
    qydh: 20,
    type: 1,
    image: 2000,
  })
  const { fptt, sh } = texts
  if (!fptt) throw new Refusal('请填写发票抬头')
  // A missing `ttlx` counts as PERSON, so `sh` is only mandatory if 2 is sent.
  if (Number(data.ttlx ?? PERSON) === ENTERPRISE && !sh) throw new Refusal('请填写税号')
  const proofs = ownProofs(image, me)
  if (!proofs.length) throw new Refusal('请上传付费凭证')
  // Users can have one open request for each invoice title (`fptt`).
  requests.submit(
    me.id,
    { ...texts, type: type || '1', image: proofs.join() } satisfies StoredFields<
      Services['POST invoice/addInvoice'],
      'ttlx'
    >,
    fptt,
  )
  return new Reply('提交成功。这里不能开具发票，稍后可查看付款记录')
})
// Without a type, the list shows type '1', the same default that a request is stored with.
route('POST invoice/searchList', ({ me, data }) =>
  requests
    .of(me.id)
    .filter(({ record }) => record.type === String(data.type || 1))
    .map(({ createdAt, state, record: { fptt } }): ServicesInvoice => {
      // Any state but 'passed' gives status 0 and an empty `htimage`.
      const isDone = state === 'passed'
      const htimage = isDone ? paymentRecord('vq', me.id, createdAt) : ''
      return { fptt, status: isDone ? 1 : 0, createTime: timeText(createdAt), htimage }
    }),
)
