/*
 * Sends care notices to the patient or the provider and picks what each one opens, depending on
 * whether the record is a home visit.
 */
import { FOLK_DOCTOR } from 'records/zvra/providers'
import { userIdIn } from '../../shared/request/people'
import { notify, type NoticeOptions } from '../../shared/talk/notices'
import type { NoticeKind } from '../../shared/talk/notice-kinds'
import { roleOf } from './conversation'
import type { Care } from './record'

export function notifyPatient({ id, personId, providerId, isVisit, type }: Care, title: NoticeKind, text: string) {
  const consultation = { type: '16', author: userIdIn('zvra', providerId), toshenfen: roleOf(type) } as const
  // `about` is the record's id, which moveCare passes to removePushMessages when the state moves.
  const visit = { opens: { type: '9', zvraUpOrderId: id }, about: id } as const
  notify(personId, 'zvra', title, text, isVisit ? visit : { opens: consultation })
}

export function notifyProvider(
  { id, providerId, isVisit, type }: Care,
  title: NoticeKind,
  text: string,
  options?: Omit<NoticeOptions, 'opens'>,
) {
  const patients = { type: '12', isFolk: type === FOLK_DOCTOR ? 1 : 0 } as const
  const visit = { opens: { type: '10', zvraUpOrderId: id }, about: id } as const
  // The options come last, so an `about` from the caller replaces the visit's. startConsultation
  // passes one, as consultations have none by default.
  notify(providerId, 'zvra', title, text, { ...(isVisit ? visit : { opens: patients }), ...options })
}
