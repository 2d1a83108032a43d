/*
 * Stores users' complaints about people or companies and lists them to the user who wrote them.
 * Both routes pass the status through `kindOf`, so a complaint is found again under the same kind
 * that it was saved with.
 */
import type { Services, StoredFields } from 'contract'
import type { Complaint } from 'contract/vq/complaints'
import { area, Refusal, Reply } from '../shared/request/area'
import { validMobileNumber } from '../shared/person/codes'
import { ownPapers } from '../shared/request/papers'
import { table, type Row } from '../shared/store'
import { validTexts } from '../shared/request/validation'

const { route } = area('vq')

interface StoredComplaint extends Row, Complaint {
  personId: string
}
const complaints = table<StoredComplaint>('complaints', 'personId')
/** Returns 1 for complaints about a person, 2 for those about a company. */
const kindOf = (status: unknown) => (Number(status) === 1 ? '1' : '2')

route('POST complaintgeren/addComplaintgeren', ({ me, data }) => {
  // The numbers are maximum lengths. `img` is taken out because its paths are not stored as sent,
  // but go through `ownPapers` first.
  const { img, ...texts } = validTexts(data, {
    beiComplaintRen: 20,
    complaintRen: 10,
    beiphone: 11,
    content: 200,
    img: 2000,
  })
  // `beiphone` and the pictures are optional.
  if (!texts.beiComplaintRen || !texts.complaintRen || !texts.content) throw new Refusal('请完善投诉事由')
  complaints.add({
    ...texts,
    personId: me.id,
    status: kindOf(data.status),
    phone: validMobileNumber(data.phone),
    img: ownPapers(img, me).join(),
  } satisfies StoredFields<Services['POST complaintgeren/addComplaintgeren']>)
  return new Reply('投诉已保存。这里没有工作人员处理，请拨打12315投诉')
})
// Only the user's own complaints are listed, newest first, and without the phone numbers.
route('GET complaintgeren/searchComplaintgeren', ({ me, data }) =>
  complaints
    .find({ personId: me.id, status: kindOf(data.status) }, { newest: true })
    .map(({ beiComplaintRen, content, img }) => ({ beiComplaintRen, content, img })),
)
