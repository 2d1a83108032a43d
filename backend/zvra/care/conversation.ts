/*
 * Finds the consultation behind a chat, given who takes part and in which role. The roles are
 * translated into patient, provider and provider type for the lookup, and consultationIn turns a
 * missing result into a refusal. roleOf goes the other way, from a record's type to the chat role.
 */
import type { EndNotice } from 'contract/zvra/consultations'
import type { ProviderType } from 'contract/zvra/providers'
import { END_NOTICE } from 'records/zvra/care'
import { DOCTOR as DOCTORS, FOLK_DOCTOR as FOLK } from 'records/zvra/providers'
import { Refusal } from '../../shared/request/area'
import { oneOf } from '../../shared/store'
import type { Participant } from '../../shared/talk/talk'
import { cares, type Care } from './record'

export const PATIENT = 1
const DOCTOR = 2
export const FOLK_DOCTOR = 3
export const roleOf = (type: ProviderType) => (type === FOLK ? FOLK_DOCTOR : DOCTOR)

export function consultationWith({
  personId,
  myType,
  peerId,
  yourType,
}: Pick<Participant, 'personId' | 'myType' | 'peerId' | 'yourType'>): Care | undefined {
  const [patient, provider, role] = myType === PATIENT ? [personId, peerId, yourType] : [peerId, personId, myType]
  // Exactly one side must be the patient: with `myType` 1 and `yourType` 3, `role` is 3 and the
  // lookup goes ahead, while 1 and 1 gives undefined.
  if (![DOCTOR, FOLK_DOCTOR].includes(role) || ![myType, yourType].includes(PATIENT)) return
  const type: ProviderType = role === FOLK_DOCTOR ? FOLK : DOCTORS
  const match = { personId: patient, providerId: provider, type, isVisit: false, state: oneOf(['serving', 'ended']) }
  // The pair may have older, ended consultations, so the latest start wins.
  return cares.first(match, { by: 'startedAt', newest: true })
}
export function consultationIn(participant: Participant): Care {
  const care = consultationWith(participant)
  if (!care) throw new Refusal('您还没有与对方的咨询')
  return care
}

/** Tells the doctor that the patient has ended the consultation, and whether the fee has to be refunded. */
export const endNotice = ({ id, held }: Care): EndNotice => ({
  flag: END_NOTICE,
  refund: held ? 1 : 0,
  serviceRecordId: id,
})
