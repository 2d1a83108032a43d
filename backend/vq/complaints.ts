import type { Complaint } from 'records/vq/complaints'
import { addOnce } from '../shared/request/again'
import { area, Refusal, Reply } from '../shared/request/area'
import { mobileNumber } from '../shared/person/codes'
import { ownPaper } from '../shared/request/papers'
import { table, type Row } from '../shared/store'
import { typed } from '../shared/request/typed'

const { on } = area('vq')

interface Filed extends Row, Omit<Complaint, 'id'> {
  personId: string
  complaintRen: string
  phone: string
  beiphone: string
  /** 1 about a person, 2 about an enterprise. */
  status: string
}
const complaints = table<Filed>('complaints', 'personId')

on('complaintgeren/addComplaintgeren', ({ me, data }) => {
  const text = (field: string, most: number) => typed(data[field], most)
  if (!text('beiComplaintRen', 20) || !text('complaintRen', 10) || !text('content', 200))
    throw new Refusal('请完善投诉事由')
  const proofs = text('img', 2000).split(',')
  addOnce(complaints, {
    personId: me.id,
    status: text('status', 1) === '1' ? '1' : '2',
    complaintRen: text('complaintRen', 10),
    phone: mobileNumber(data.phone),
    beiphone: text('beiphone', 11),
    beiComplaintRen: text('beiComplaintRen', 20),
    content: text('content', 200),
    img: proofs
      .map((picture) => ownPaper(picture, me))
      .filter(Boolean)
      .join(),
  })
  return new Reply('投诉成功，我们会尽快核实处理')
})
on('GET complaintgeren/searchComplaintgeren', ({ me, data }): Complaint[] =>
  complaints
    .find({ personId: me.id, status: String(data.status) }, { newest: true })
    .map(({ id, beiComplaintRen, content, img }) => ({ id, beiComplaintRen, content, img })),
)
