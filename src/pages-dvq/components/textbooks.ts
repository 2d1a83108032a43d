/*
 * Opens a textbook in the viewer page, with a missing or null favourite flag sent as 0.
 */
import type { Textbook } from 'contract/dvq/textbooks'
import { navigateTo } from '@/platform/navigation'

export const openTextbook = ({
  id,
  url,
  isCollection,
}: Pick<Textbook, 'id' | 'url'> & { isCollection?: number | null }) =>
  navigateTo('/pages-dvq/educate/yulan', { id, url, isCollect: isCollection ?? 0 })
