import type { ServicesChatListEntry } from 'contract/vq/chat'
import type { Chip } from '@/components/chat/ChatList.vue'
import type { ChatRow } from '@/components/chat/chat-row.vue'
import { conversationOf } from '@/components/chat/chatListSocket'
import { servicesPreview } from '@/components/chat/hostAreas'
import { navigateTo } from '@/platform/navigation'

export type ServicesRow = ChatRow & { entry: ServicesChatListEntry }

const [TO_ME, BY_ME] = [1, 2]
const tagged = (tag: number) => (row: ChatRow) => Number((row as ServicesRow).entry.tag) === tag
/** Between job seekers and employers it counts who has written first. */
export const begunBy: Chip[] = [
  { text: '全部' },
  { text: '新消息', has: tagged(TO_ME) },
  { text: '我发起的', has: tagged(BY_ME) },
]

/** Conversations of this mini-app as `ChatList` shows them. */
export const rowsOf = (entries: ServicesChatListEntry[]): ServicesRow[] =>
  entries.map((entry) => ({
    id: conversationOf(entry),
    avatar: entry.header,
    name: entry.nickname,
    label: entry.title1,
    entry,
    preview: servicesPreview(entry.flag, entry.title),
    time: entry.createTime,
    unread: Number(entry.isRead) === 2 ? entry.notReadNum || 1 : 0,
  }))

/** Goes on with a conversation in one of my roles. */
export function openConversation(
  { targetMemberId: author, operationId, phone }: ServicesChatListEntry,
  me: number,
  other: number,
) {
  return navigateTo('/pages-vq/message/privateChat', { author, shenfen: me, toshenfen: other, operationId, phone })
}
