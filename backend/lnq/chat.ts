import type { DatingChatListEntry } from 'contract/vj/conversations'
import { idOn } from '../shared/request/people'
import { conversations, hostLists } from '../shared/talk/talk'
import { recentText } from '../shared/time/times'

/** Everybody meets as the same here. */
export const SINGLE = 1

/** What people say to each other in the dating mini-app. */
export const datingTalk = conversations({
  area: 'lnq',
  objectType: 4,
  row: ({ seat, peer, last }): DatingChatListEntry => ({
    id: idOn('lnq', peer.id),
    type: 1,
    userType: '1',
    headImage: peer.header,
    nickName: peer.nickname,
    lastContent: last.content,
    lastMsgType: last.flag,
    isRead: seat.unread ? 2 : 1,
    notReadNum: seat.unread,
    createTime: recentText(last.createdAt),
  }),
})
// This list begins in a wrapping of its own.
hostLists.set(4, (me, _myType, _yourType, newer) => {
  const rows = datingTalk.rows(me, 0, 0, newer)
  return newer ? rows : { vos: rows }
})
