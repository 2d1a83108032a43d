import type { Move } from '../moves'

/** Codes of the medical services that users can order. */
export const HOME_DIAGNOSIS = 6
export const CONSULTATION = 7
export const FOLK_CONSULTATION = 8
export const HOME_INJECTION = 9
export const HOME_TRAINING = 10
/** An additional fee that the doctor requests during a consultation. */
export const EXTRA_FEE = 11

/** States of a consultation or home visit. The index is the number in `serviceStatus`. */
export const careStates = ['waiting', 'serving', 'ended', 'cancelled', 'refused', 'late', 'accepted'] as const
export type CareState = (typeof careStates)[number]
/** Labels in the order of `careStates`. */
export const careLabels = ['待接受', '进行中', '已完成', '已取消', '已拒绝', '已超时', '待服务']

/** Who can change the state: `patient` is the patient of a consultation, `visitor` the provider of a home visit. */
export type CareParty = 'patient' | 'visitor' | 'platform'
export const careMoves: Move<CareState, CareParty>[] = [
  { from: ['waiting'], to: 'accepted', by: ['visitor'] },
  { from: ['waiting', 'accepted'], to: 'refused', by: ['visitor'] },
  { from: ['accepted'], to: 'serving', by: ['platform'] },
  { from: ['serving'], to: 'cancelled', by: ['visitor'] },
  { from: ['serving'], to: 'ended', by: ['patient', 'visitor', 'platform'] },
  { from: ['waiting', 'accepted', 'serving'], to: 'late', by: ['platform'] },
]

/** Types of messages in a consultation. */
export const TEXT = 1
export const PICTURE = 2
export const VOICE = 3
/** A message with the patient's description of the case. */
export const CASE = 4
/** A notice about the end of a consultation. It isn't stored. */
export const END_NOTICE = 5
/** The last message of a consultation. */
export const ENDED = 6
