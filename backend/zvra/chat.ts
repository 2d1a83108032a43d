import type { MedicalChatListEntry } from 'records/conversations'
import { businessMessage, previewOf } from '../frs/chat'
import { idOn } from '../shared/people'
import { hostLists, talk } from '../shared/talk'
import { recentText } from '../shared/times'

/** Roles in a consultation. */
export const PATIENT = 1
export const DOCTOR = 2
export const FOLK_DOCTOR = 3

/** Patients and doctors. */
export const medicalTalk = talk({
  area: 'zvra',
  root: '/vaxi-api/zvra/websocket/',
  objectType: 3,
  message: businessMessage,
  row: ({ seat, peer, last }): MedicalChatListEntry => ({
    targetUserId: idOn('zvra', peer.id),
    targetType: seat.yourType as MedicalChatListEntry['targetType'],
    serviceStatus: 1,
    serviceRecordId: seat.operationId,
    username: peer.nickname,
    header: peer.header,
    keshiInfo: '',
    flag: last.flag,
    content: previewOf(last),
    isRead: seat.unread ? 2 : 1,
    notReadNum: seat.unread,
    createTime: recentText(last.createdAt),
  }),
})
// The host shows a patient all kinds of doctors, whatever it asks for.
hostLists.set(3, (me) => medicalTalk.rows(me, PATIENT, 0))
