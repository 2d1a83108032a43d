import type { Assistant } from 'contract/lnq/notices'
import type { Id } from 'contract/values'
import { storage } from '@/platform/storage'
import { getAssistantId } from './api-lnq'

declare module '@/platform/storage' {
  interface Stored {
    assistantId: string
    assistantIdTimestamp: number
  }
}
const [ID, STORED_AT] = ['assistantId', 'assistantIdTimestamp'] as const
const HOUR = 3_600_000

/** Whether someone is the customer service, which has a place of its own outside the list of chats. */
export const isAssistant = (userId: string) => Boolean(userId) && String(storage.get(ID)) === userId

/** Whose account an answer names: by itself, or in the first of the messages to it. */
export function accountIn(answer?: Assistant | null): Id | undefined {
  if (Array.isArray(answer)) return answer[0]?.recvId
  return answer?.userId || answer?.msgList?.[0]?.recvId
}

/** The customer service's account, asked for anew: it is the same for everybody on this phone. */
export async function refreshAssistantId(): Promise<string | undefined> {
  const id = accountIn((await getAssistantId()).data)
  if (!id) return undefined
  storage.set(ID, String(id))
  storage.set(STORED_AT, Date.now())
  return String(id)
}

/** Good for an hour; an older one is better than none. */
export async function getCachedAssistantId(): Promise<string | undefined> {
  const known = String(storage.get(ID)) || undefined
  if (known && Date.now() - Number(storage.get(STORED_AT)) < HOUR) return known
  return refreshAssistantId().catch(() => known)
}
