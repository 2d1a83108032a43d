import type { BusinessChatListEntry } from 'records/conversations'
import { idOn } from '../shared/people'
import { phoneFor } from '../shared/phone-numbers'
import { talk, type Message } from '../shared/talk'
import { recentText } from '../shared/times'

/** Roles in a business conversation. */
export const BOSS = 1
export const ENTREPRENEUR = 2

/** Kinds of messages that aren't a text. */
const previews: Record<string, string> = { 2: '[图片消息]', 3: '[语音消息]' }
export const previewOf = ({ flag, content }: Message) => previews[flag] ?? content

/** As business and medicine tell it. */
export const businessMessage = ({ id, title, content, flag, more, isRead, fromId, toId, createdAt }: Message) => ({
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
  message: businessMessage,
  row: ({ seat, peer, last }): BusinessChatListEntry => ({
    targetUserId: idOn('frs', peer.id),
    mobile: phoneFor(seat.personId, peer.id),
    header: peer.header,
    username: peer.nickname,
    content: previewOf(last),
    isRead: seat.unread ? 2 : 1,
    notReadNum: seat.unread,
    createTime: recentText(last.createdAt),
  }),
})
