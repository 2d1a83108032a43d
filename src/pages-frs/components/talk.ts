import { needLogin, userId } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'

export const BOSS = 1
export const ENTREPRENEUR = 2

/** Opens a conversation with `author`, who is a boss or an entrepreneur. */
export function talkTo(role: number, author: string) {
  if (!needLogin()) return
  if (author === userId('frs')) return toast('当前信息为自己')
  const shenfen = role === BOSS ? ENTREPRENEUR : BOSS
  return navigateTo('/pages-frs/message/privateChat', { author, shenfen, toshenfen: role })
}
