import { succeeded } from '@/common/answers'
import type { Body } from '@/utils/client'

type Quota = Pick<Body, 'code' | 'data'>
const USED_UP = 500

/** Returns the price of more questions if none is left, otherwise ''. Code 500 without a price is just an error. */
export const priceOfMore = (quota?: Quota): string => (Number(quota?.code) === USED_UP ? String(quota!.data ?? '') : '')

/** Whether no question is left. Rejects if that is unknown. */
export async function isUsedUp(asked: Promise<Quota>): Promise<boolean> {
  const quota = await asked.catch((refusal) => refusal)
  if (!succeeded(quota) && !priceOfMore(quota)) throw quota
  return !succeeded(quota)
}
