import { dataIfFound } from '@/common/answers'
import { requsetVj } from './requset'

const APPROVED = 1
export const UNDER_REVIEW = '您的实名认证审核中，请耐心等待'

/**
 * Whether the user's identity is verified, for all mini-apps together. `waiting` means that it was paid for and needs
 * no further payment.
 */
export async function realName(): Promise<'proved' | 'waiting' | 'missing'> {
  const known = await dataIfFound(requsetVj({ url: 'getRenzhengByPhone' }))
  // Some backends only return approved records.
  if (known && Number(known.status ?? APPROVED) === APPROVED) return 'proved'
  return known?.isUnderReview ? 'waiting' : 'missing'
}
