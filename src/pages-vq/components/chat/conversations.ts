import type { ServicesChatListEntry } from 'contract/vq/chat'
import type { Chip } from '@/components/chat/ChatList.vue'
import type { ChatRow } from '@/components/chat/chat-row.vue'
import { conversationKey } from '@/components/chat/chatListSocket'
import { servicesPreview } from '@/components/chat/hostAreas'
import { navigateTo } from '@/platform/navigation'

export type ServicesRow = ChatRow & { entry: ServicesChatListEntry }

const [TO_ME, BY_ME] = [1, 2]
const tagged = (tag: number) => (row: ChatRow) => Number((row as ServicesRow).entry.tag) === tag
/** For job seekers and employers, the tag says who has written first. */
export const begunBy: Chip[] = [
  { text: '全部' },
  { text: '新消息', matches: tagged(TO_ME) },
  { text: '我发起的', matches: tagged(BY_ME) },
]

/** Converts conversations for `ChatList`. */
export const rowsOf = (entries: ServicesChatListEntry[]): ServicesRow[] =>
  entries.map((entry) => ({
    id: conversationKey(entry),
    avatar: entry.header,
    name: entry.nickname,
    label: entry.title1,
    entry,
    preview: servicesPreview(entry.flag, entry.title),
    time: entry.createTime,
    unread: Number(entry.isRead) === 2 ? entry.notReadNum || 1 : 0,
  }))

/** Opens a conversation in one of the user's roles. */
export function openConversation(
  { targetMemberId: author, operationId, phone }: ServicesChatListEntry,
  me: number,
  other: number,
) {
  return navigateTo('/pages-vq/message/privateChat', { author, shenfen: me, toshenfen: other, operationId, phone })
}
