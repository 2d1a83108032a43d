import type { Invitation } from 'contract/kvr/notices'
import { rowsOf } from '@/common/answers'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'

/** Someone asks to become a relative; the other kinds invite into halls, and have a page of their own. */
export const RELATIVE = 11

export const loadInvitations = async (): Promise<Invitation[]> =>
  rowsOf(await requsetKvr({ url: 'invite/searchList', data: { userid: userId('kvr') } })).rows

/** Which page of invitations has something new. Without an answer neither has. */
export async function unreadInvitations() {
  const unread = (await loadInvitations().catch(() => [])).filter(({ tixing }) => String(tixing) === '0')
  return {
    relatives: unread.some(({ type }) => Number(type) === RELATIVE),
    halls: unread.some(({ type }) => Number(type) !== RELATIVE),
  }
}
