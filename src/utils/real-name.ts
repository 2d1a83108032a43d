import { recordOf } from '@/common/answers'
import { requsetVj } from './requset'

const APPROVED = 1
export const UNDER_REVIEW = '您的实名认证审核中，请耐心等待'

/**
 * Whether the user has proved their name, which is done once for all mini-apps. Who has paid for the check only waits for
 * it, and isn't asked again.
 */
export async function realName(): Promise<'proved' | 'waiting' | 'missing'> {
  const known = await recordOf(requsetVj({ url: 'getRenzhengByPhone' }))
  // Some backends only have records that are approved.
  if (known && Number(known.status ?? APPROVED) === APPROVED) return 'proved'
  return known?.isUnderReview ? 'waiting' : 'missing'
}
