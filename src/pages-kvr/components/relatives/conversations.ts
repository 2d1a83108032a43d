import type { FamilyConversation } from 'contract/kvr/chat'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'

export async function loadConversations(): Promise<FamilyConversation[]> {
  const data = { userId: userId('kvr') }
  const conversations = await requsetKvr({ url: 'chat/getUserConversationList', method: 'GET', data })
  // Successful responses are the list itself, errors an object.
  if (!Array.isArray(conversations)) throw conversations
  return conversations
}

/** Returns false if the request fails. */
export const hasUnreadMessages = async () =>
  (await loadConversations().catch(() => [])).some(({ unreadNum }) => Number(unreadNum) > 0)
