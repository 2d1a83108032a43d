/*
 * Hands a post to its detail page through userStorage: openPost saves it under a new key and
 * passes that key along, and takePost reads it back once.
 */
import type { SquarePost } from 'contract/lnq/square'
import { toast } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'
import { userStorage } from './user-storage'

/** Opens the page of a post and passes the post to it, so that it appears immediately. */
export async function openPost(post: SquarePost) {
  const { squareId } = post
  if (!squareId) return toast('动态数据异常')
  // The time in the key keeps two openings of the same post apart.
  const storageKey = `square_detail_${squareId}_${Date.now()}` as const
  const page = '/pages-lnq/event/squareDetail/squareDetail'
  userStorage.set(storageKey, post)
  // If the page doesn't open, nothing would take the post, so it is removed here.
  if (!(await navigateTo(page, { squareId, storageKey }))) userStorage.remove(storageKey)
}
const isKey = (text = ''): text is `square_detail_${string}` => text.startsWith('square_detail_')
export function takePost(storageKey?: string): SquarePost | undefined {
  if (!isKey(storageKey)) return
  const post = userStorage.get(storageKey) || undefined
  userStorage.remove(storageKey)
  return post
}
