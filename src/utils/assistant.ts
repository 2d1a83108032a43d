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

/** Whether the id belongs to the customer service's account. */
export const isAssistant = (userId: string) => Boolean(userId) && String(storage.get(ID)) === userId

export function accountIdIn(answer?: Assistant | null): Id | undefined {
  if (Array.isArray(answer)) return answer[0]?.recvId
  return answer?.userId || answer?.msgList?.[0]?.recvId
}

/** Loads and stores the id of the customer service's account. Returns `undefined` if there is none. */
export async function refreshAssistantId(): Promise<string | undefined> {
  const id = accountIdIn((await getAssistantId()).data)
  if (!id) return undefined
  storage.set(ID, String(id))
  storage.set(STORED_AT, Date.now())
  return String(id)
}

/**
 * Returns the id of the customer service's account, which is loaded again after an hour. If that fails, returns the old
 * id.
 */
export async function getCachedAssistantId(): Promise<string | undefined> {
  const storedId = String(storage.get(ID)) || undefined
  if (storedId && Date.now() - Number(storage.get(STORED_AT)) < HOUR) return storedId
  return refreshAssistantId().catch(() => storedId)
}
