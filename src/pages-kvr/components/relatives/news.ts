import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'

// Without an answer nothing is said to be new.

export async function hasUnreadAnnouncements(): Promise<boolean> {
  const data = { mid: userId('kvr') }
  const answer = await requsetKvr({ url: 'message/searchByMid', method: 'GET', data }).catch(() => undefined)
  return (answer?.data ?? []).some(({ flag }) => Number(flag) === 0)
}

/** The staff has answered what the user wrote. */
export async function hasFeedbackReply(): Promise<boolean> {
  const data = { id: userId('kvr') }
  const answer = await requsetKvr({ url: 'LiuYan/issuerTure', method: 'GET', data }).catch(() => undefined)
  return answer?.data === true
}
