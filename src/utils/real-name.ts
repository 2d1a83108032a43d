import { dataIfFound } from '@/common/responses'
import { requsetVj } from './requset'

const APPROVED = 1
export const UNDER_REVIEW = '您的实名认证审核中，请耐心等待'

/**
 * Returns the status of the user's real-name verification, which is the same for all mini-apps. "waiting" means that
 * the application is paid and under review.
 */
export async function realNameStatus(): Promise<'proved' | 'waiting' | 'missing'> {
  const record = await dataIfFound(requsetVj({ url: 'getRenzhengByPhone' }))
  // A record without a status is approved: some backends return no others.
  if (record && Number(record.status ?? APPROVED) === APPROVED) return 'proved'
  return record?.isUnderReview ? 'waiting' : 'missing'
}
