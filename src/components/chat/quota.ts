import { succeeded } from '@/common/responses'
import type { Body } from '@/utils/client'

type Quota = Pick<Body, 'code' | 'data'>
const USED_UP_CODE = 500

/** Returns the price of more questions if the user has none left, otherwise ''. */
export const priceOfMore = (quota?: Quota): string =>
  Number(quota?.code) === USED_UP_CODE ? String(quota!.data ?? '') : ''

/** Rejects if the quota couldn't be loaded. */
export async function isUsedUp(request: Promise<Quota>): Promise<boolean> {
  const quota = await request.catch((refusal) => refusal)
  if (!succeeded(quota) && !priceOfMore(quota)) throw quota
  return !succeeded(quota)
}
