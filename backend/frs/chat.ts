import type { BusinessChatListEntry, MedicalChatListEntry } from 'records/conversations'
import { idOn } from '../shared/people'
import { hostLists, talk, type Message } from '../shared/talk'
import { recentText } from '../shared/times'

/** Roles in a business conversation. */
export const BOSS = 1
export const ENTREPRENEUR = 2
/** Roles in a consultation. */
export const PATIENT = 1
export const DOCTOR = 2
export const FOLK_DOCTOR = 3

/** Kinds of messages; both mini-apps have the same. */
const previews: Record<string, string> = { 2: '[图片消息]', 3: '[语音消息]' }

const message = ({ id, title, content, flag, more, isRead, fromId, toId, createdAt }: Message) => ({
  ...more,
  id,
  title,
  content,
  flag,
  time1: createdAt,
  isRead: isRead ? 1 : 0,
  fromUserId: idOn('frs', fromId),
  toUserId: idOn('frs', toId),
})

/** Bosses and entrepreneurs. */
export const businessTalk = talk({
  area: 'frs',
  root: '/vaxi-api/websocket/',
  objectType: 2,
  message,
  row: ({ seat, peer, last }): BusinessChatListEntry => ({
    targetUserId: idOn('frs', peer.id),
    mobile: peer.phone,
    header: peer.header,
    username: peer.nickname,
    content: previews[last.flag] ?? last.content,
    isRead: seat.unread ? 2 : 1,
    notReadNum: seat.unread,
    createTime: recentText(last.createdAt),
  }),
})

/** Patients and doctors. */
export const medicalTalk = talk({
  area: 'frs',
  name: 'zvra',
  root: '/vaxi-api/zvra/websocket/',
  objectType: 3,
  message,
  row: ({ seat, peer, last }): MedicalChatListEntry => ({
    targetUserId: idOn('frs', peer.id),
    targetType: seat.yourType as MedicalChatListEntry['targetType'],
    serviceStatus: 1,
    serviceRecordId: seat.operationId,
    username: peer.nickname,
    header: peer.header,
    keshiInfo: '',
    flag: last.flag,
    content: previews[last.flag] ?? last.content,
    isRead: seat.unread ? 2 : 1,
    notReadNum: seat.unread,
    createTime: recentText(last.createdAt),
  }),
})
// The host shows a patient all kinds of doctors, whatever it asks for.
hostLists.set(3, (me) => medicalTalk.rows(me, PATIENT, 0))
