import type { FamilyConversation } from 'contract/kvr/chat'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'

export async function loadTalks(): Promise<FamilyConversation[]> {
  const data = { userId: userId('kvr') }
  const talks = await requsetKvr({ url: 'chat/getUserConversationList', method: 'GET', data })
  // A refusal comes with a code, the list without.
  if (!Array.isArray(talks)) throw talks
  return talks
}

/** Without an answer nothing is said to be new. */
export const hasUnreadTalks = async () =>
  (await loadTalks().catch(() => [])).some(({ unreadNum }) => Number(unreadNum) > 0)
