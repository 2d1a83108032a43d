import { dataIfFound } from '@/common/responses'
import { requsetVj } from './requset'

const APPROVED = 1
export const UNDER_REVIEW = '您的实名认证审核中，请耐心等待'

/** Returns the status of the user's real-name verification. "waiting": paid and under review. */
export async function realNameStatus(): Promise<'proved' | 'waiting' | 'missing'> {
  const record = await dataIfFound(requsetVj({ url: 'getRenzhengByPhone' }))
  // Some backends only return approved records, without a status.
  if (record && Number(record.status ?? APPROVED) === APPROVED) return 'proved'
  return record?.isUnderReview ? 'waiting' : 'missing'
}
