import type { Move } from '../moves'

/** What patients pay for, as orders and pages number it: a home visit of a doctor, a consultation with a doctor … */
export const HOME_DIAGNOSIS = 6
export const CONSULTATION = 7
export const FOLK_CONSULTATION = 8
export const HOME_INJECTION = 9
export const HOME_TRAINING = 10
/** … or something more during a consultation, which makes no order of its own. */
export const EXTRA_FEE = 11

/** In the order of their numbers, `serviceStatus`. A consultation begins as `accepted`: all it waits for is the payment. */
export const careStates = ['waiting', 'serving', 'ended', 'cancelled', 'refused', 'late', 'accepted'] as const
export type CareState = (typeof careStates)[number]
/** As patients read them. */
export const careLabels = ['待接受', '进行中', '已完成', '已取消', '已拒绝', '已超时', '待服务']

/** `patient` has a consultation, `visitor` makes a home visit; the others who take part change nothing. */
export type CareParty = 'patient' | 'visitor' | 'platform'
export const careMoves: Move<CareState, CareParty>[] = [
  { from: ['waiting'], to: 'accepted', by: ['visitor'] },
  { from: ['waiting', 'accepted'], to: 'refused', by: ['visitor'] },
  { from: ['accepted'], to: 'serving', by: ['platform'] },
  { from: ['serving'], to: 'cancelled', by: ['visitor'] },
  { from: ['serving'], to: 'ended', by: ['patient', 'visitor', 'platform'] },
  { from: ['waiting', 'accepted', 'serving'], to: 'late', by: ['platform'] },
]

/** Kinds of messages in a consultation. */
export const TEXT = 1
export const PICTURE = 2
export const VOICE = 3
/** What the patient has told of the case. */
export const CASE = 4
/** The doctor hears that the patient has ended it … */
export const END_NOTICE = 5
/** … and the patient's last word, or the doctor's where it has ended by itself. */
export const ENDED = 6
