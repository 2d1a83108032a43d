/*
 * Receives the requests that create, decide and end care, and hands them to the consultation or
 * home visit code according to the kind of record. It also closes a user's open care before the
 * account is deleted.
 */
import { sendHelp } from '../../help/notice'
import { area, Refusal } from '../../shared/request/area'
import { beforeAccountDeletion } from '../../shared/person/account-deletion'
import { oneOf } from '../../shared/store'
import { requestConsultation, endConsultation } from './consultation'
import { notifyPatient } from './notices'
import { careOf, careRecord, cares, providerNameOf } from './record'
import { requestVisit, decideVisit, endVisit, isVisitKind, REFUSED } from './visit'

const { route } = area('zvra')

route('POST upservice/record', async ({ me, data }) => {
  const { description1, description2, description3, remark } = data
  sendHelp(me.id, 'zvra', [description1, description2, description3, remark].join('。'))
  // Runs in a transaction of its own, so that the help remains if the request is refused.
  return () => careRecord(isVisitKind(data.orderType) ? requestVisit(data, me) : requestConsultation(data, me))
})
route('PUT upservice/record', ({ me, data }) => {
  // Called for its check alone: it refuses anyone who is neither patient nor provider of the
  // record.
  careOf(data.id, me)
  decideVisit(data.id, data.serviceStatus, me)
})
route('PUT upservice/record/serviceStatus', ({ me, data }) => {
  const { id, isVisit } = careOf(data.id, me)
  // The only change accepted here is the one to the end; a visit needs `visitStatus` 1 as well.
  if (Number(data.serviceStatus) !== 2 || (isVisit && Number(data.visitStatus) !== 1)) {
    throw new Refusal('您不能进行此操作')
  }
  if (isVisit) endVisit(id, me)
  else endConsultation(id, me)
})

/** Before an account is deleted, refuses the provider's unpaid home visits and ends the user's consultations. */
beforeAccountDeletion((me) => {
  for (const { id } of cares.find({ providerId: me.id, isVisit: true, state: oneOf(['waiting', 'accepted']) }))
    decideVisit(id, REFUSED, me)
  for (const { id } of cares.find({ personId: me.id, isVisit: false, state: 'serving' })) endConsultation(id)
  // endConsultation gets no person, because partiesOf gives a consultation's provider no party, so
  // the platform makes the move. The patient is notified here, as an automatic end only sends a
  // chat message.
  for (const care of cares.find({ providerId: me.id, isVisit: false, state: 'serving' })) {
    endConsultation(care.id)
    notifyPatient(care, '咨询已结束', `${providerNameOf(care)}已注销账号，咨询已结束。`)
  }
})
