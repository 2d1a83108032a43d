import type { FamilyConversation } from 'contract/kvr/chat'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'

export async function loadTalks(): Promise<FamilyConversation[]> {
  const data = { userId: userId('kvr') }
  const talks = await requsetKvr({ url: 'chat/getUserConversationList', method: 'GET', data })
  // A successful response is the list itself. Otherwise it is an object with an error code.
  if (!Array.isArray(talks)) throw talks
  return talks
}

/** Returns false if the request fails. */
export const hasUnreadTalks = async () =>
  (await loadTalks().catch(() => [])).some(({ unreadNum }) => Number(unreadNum) > 0)
