import type { FamilyChatListEntry } from 'contract/vj/conversations'
import { idOn } from '../shared/request/people'
import { conversations } from '../shared/talk/talk'
import { recentText } from '../shared/time/times'

/** Relatives have no other role. */
export const RELATIVE = 0

/** What relatives say to each other. */
export const familyTalk = conversations({
  area: 'kvr',
  objectType: 5,
  row: ({ seat, peer, last }): FamilyChatListEntry => ({
    id: idOn('kvr', peer.id),
    avatar: peer.header,
    name: peer.nickname,
    content: last.content,
    isRead: seat.unread ? 2 : 1,
    notReadNum: seat.unread,
    createTime: recentText(last.createdAt),
  }),
})
