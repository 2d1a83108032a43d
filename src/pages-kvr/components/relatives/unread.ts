import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'

/** Returns false if loading fails. */
export async function hasUnreadAnnouncements(): Promise<boolean> {
  const data = { mid: userId('kvr') }
  const response = await requsetKvr({ url: 'message/searchByMid', method: 'GET', data }).catch(() => undefined)
  return (response?.data ?? []).some(({ flag }) => Number(flag) === 0)
}

/** Returns false if loading fails. */
export async function hasFeedbackReply(): Promise<boolean> {
  const data = { id: userId('kvr') }
  const response = await requsetKvr({ url: 'LiuYan/issuerTure', method: 'GET', data }).catch(() => undefined)
  return response?.data === true
}
