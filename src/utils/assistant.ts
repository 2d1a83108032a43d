import { storage } from '@/platform/storage'
import { getAssistantId } from './api-lnq'

const [ID, STORED_AT] = ['assistantId', 'assistantIdTimestamp']
const HOUR = 3_600_000

/** Whether someone is the customer service, which has a place of its own outside the list of chats. */
export const isAssistant = (userId: string) => Boolean(userId) && String(storage.get(ID)) === userId

/** The customer service's account, asked for anew: it is the same for everybody on this phone. */
export async function refreshAssistantId(): Promise<string | undefined> {
  const { data } = await getAssistantId()
  const id = data?.userId || data?.msgList?.[0]?.recvId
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
