import { succeeded } from '@/common/answers'
import type { Body } from '@/utils/client'

type Quota = Pick<Body, 'code' | 'data'>
const USED_UP = 500

/** What more questions to an assistant cost when none is left. Without a price the backend has only failed to count. */
export const priceOfMore = (quota?: Quota): string => (Number(quota?.code) === USED_UP ? String(quota!.data ?? '') : '')

/** Whether none is left. Rejects when nobody can tell. */
export async function isUsedUp(asked: Promise<Quota>): Promise<boolean> {
  const quota = await asked.catch((refusal) => refusal)
  if (!succeeded(quota) && !priceOfMore(quota)) throw quota
  return !succeeded(quota)
}
