/*
 * Turns the entries of the services chat list into rows, filters them by `tag`, and opens the chat
 * of an entry. Each row keeps its `entry`, which the filters read.
 */
import type { ServicesChatListEntry } from 'contract/vq/chat'
import type { Chip } from '@/components/chat/ChatList.vue'
import type { ChatRow } from '@/components/chat/chat-row.vue'
import { conversationKey } from '@/components/chat/chatListSocket'
import { servicesPreview } from '@/components/chat/hostAreas'
import { navigateTo } from '@/platform/navigation'

export type ServicesRow = ChatRow & { entry: ServicesChatListEntry }

const [STARTED_BY_OTHER, STARTED_BY_USER] = [1, 2]
/**
 * The cast holds only for rows from `conversationRows`; other rows have no `entry`. `Number` lets
 * a tag sent as '1' match, too.
 */
const hasTag = (tag: number) => (row: ChatRow) => Number((row as ServicesRow).entry.tag) === tag
/** Options to filter the conversations of job seekers and employers by who started them. */
export const starterChips: Chip[] = [
  { text: '全部' },
  { text: '新消息', matches: hasTag(STARTED_BY_OTHER) },
  { text: '我发起的', matches: hasTag(STARTED_BY_USER) },
]

/**
 * `isRead` 2 means unread: a `notReadNum` of 3 gives 3, and 0 or a missing count still gives 1.
 * With another `isRead`, the count is ignored.
 */
export const conversationRows = (entries: ServicesChatListEntry[]): ServicesRow[] =>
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

export function openConversation(
  { targetMemberId: author, operationId, phone }: ServicesChatListEntry,
  ownRole: number,
  otherRole: number,
) {
  return navigateTo('/pages-vq/message/privateChat', {
    author,
    shenfen: ownRole,
    toshenfen: otherRole,
    operationId,
    phone,
  })
}
