/*
 * Takes requests for invoices and lists them with their state. A submitted request waits in the
 * `reviews` queue, whose callback tells the person that it was refused. The list therefore has two
 * states: waiting, or refused with the reason in `REFUSED`.
 */
import type { Business, StoredFields } from 'contract'
import type { BusinessInvoice } from 'contract/frs/invoices'
import { area, pageOf, Refusal, Reply } from '../shared/request/area'
import { notify } from '../shared/talk/notices'
import { ownPaper } from '../shared/request/papers'
import { reviews } from '../shared/time/reviews'
import { timeText } from '../shared/time/times'
import { validTexts } from '../shared/request/validation'

const { route } = area('frs')

const COMPANY = 1
/** Other mini-apps send a payment record instead. These pages have no place for one. */
const REFUSED = '这里不能开具发票'
/** Maximum lengths of the texts in the form. */
const fields = { title: 60, taxNumber: 30, openingBank: 60, bankAccount: 40, address: 100, phone: 20 }
type Invoice = Record<keyof typeof fields, string> & { type: 0 | 1; payImg: string }
const requests = reviews<Invoice>('business invoice', ({ personId, record }) =>
  notify(personId, 'frs', '发票申请', `“${record.title}”的发票申请未通过：${REFUSED}。`),
)

route('POST vaxiinvoice', ({ me, data }) => {
  const texts = validTexts(data, fields)
  if (!texts.title) throw new Refusal('请填写发票抬头')
  // Anything that isn't 1, including a missing or unreadable type, counts as 0, which needs no tax
  // number.
  const type = Number(data.type) === COMPANY ? COMPANY : 0
  if (type === COMPANY && !texts.taxNumber) throw new Refusal('请填写税号')
  // The pictures arrive as one text: "a.jpg,b.jpg," gives two names and an empty part. Parts that
  // `ownPaper` doesn't accept for this person are dropped.
  const proofs = String(data.payImg ?? '')
    .split(',')
    .map((picture) => ownPaper(picture, me))
    .filter(Boolean)
  if (!proofs.length) throw new Refusal('请上传付费凭证')
  // Users can have one open request for each invoice title.
  requests.submit(
    me.id,
    { ...texts, type, payImg: proofs.join() } satisfies StoredFields<Business['POST vaxiinvoice']>,
    texts.title,
  )
  return new Reply('申请成功')
})
route('GET vaxiinvoice/page', ({ me, data }) => {
  const all = requests.of(me.id)
  const list = pageOf(all, data).map(({ createdAt, state, record }): BusinessInvoice => {
    const isWaiting = state === 'waiting'
    return { ...record, status: isWaiting ? 2 : 0, createTime: timeText(createdAt), reason: isWaiting ? '' : REFUSED }
  })
  // The total counts all requests of the person, not just those on this page.
  return { list, total: all.length }
})
