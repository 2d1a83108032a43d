import type { Area } from 'records/mini-apps'
import { isRefusal, succeeded } from '@/common/responses'
import { userId } from '@/common/session'
import { closePayment, type PaymentData } from '@/platform/payment'
import { storage } from '@/platform/storage'
import { closeRequest, type Body } from './client'
import type { PaymentResponse, Purchase } from './purchases'

/** A payment whose outcome the user doesn't know yet. */
export interface Attempt<Order = unknown> extends Omit<Purchase, 'isDue'> {
  /** Identifies the attempt. For payments through the backend, it is also the idempotency key. */
  key: string
  payer: string
  at: number
  order: Order
  /** The data for the payment app, if the user pays in one. */
  bill?: PaymentData
  /** Whether the user has made a bank transfer and submits a proof. */
  isProof?: boolean
}
declare module '@/platform/storage' {
  interface Stored {
    paymentAttempts: Attempt[]
  }
}
const STORAGE_KEY = 'paymentAttempts'
/** How long backends remember an idempotency key. */
const KEY_LIFETIME_MS = 24 * 3600_000
const ATTEMPT_LIFETIME_MS = 30 * 24 * 3600_000

const storedAttempts = () => (storage.get(STORAGE_KEY) || []).filter(({ at }) => Date.now() - at < ATTEMPT_LIFETIME_MS)
const removeAttempts = (isRemoved: (attempt: Attempt) => boolean) =>
  storage.set(
    STORAGE_KEY,
    storedAttempts().filter((attempt) => !isRemoved(attempt)),
  )

/** Returns the user's stored attempts to pay for the same item, even with another `choice`. */
export const earlierAttempts = <Order>({ area, thing }: Purchase) =>
  storedAttempts().filter(
    (attempt) => attempt.area === area && attempt.thing === thing && attempt.payer === userId('vq'),
  ) as Attempt<Order>[]
export function storeAttempt(attempt: Attempt) {
  removeAttempts(({ key }) => key === attempt.key)
  storage.set(STORAGE_KEY, [...storedAttempts(), attempt])
}
/** Deletes an attempt if its user is still logged in. Otherwise, the user may not have seen the outcome. */
export const forgetAttempt = ({ key, payer }: Attempt) =>
  payer === userId('vq') && removeAttempts((attempt) => attempt.key === key)
/** Deletes the stored attempt to pay this order. For pages that show the success themselves. */
export const forgetOrder = (area: Area, order: string) =>
  removeAttempts((attempt) => attempt.area === area && attempt.order === order)

export interface Outcome {
  /** "waiting": a parent or a bank may still approve the payment. "unclear": the app can't find out. */
  state: 'paid' | 'unpaid' | 'waiting' | 'unclear'
  response?: PaymentResponse
}
export const OUTCOME_UNAVAILABLE = { message: '网络异常，暂时无法确认支付结果。请稍后重试，不会重复扣款' }

/** Returns the outcome of an attempt, and cancels it if it is unpaid. Rejects if the connection fails. */
export async function closeAttempt({ key, bill, at }: Attempt): Promise<Outcome> {
  try {
    if (bill) return { state: await closePayment(bill) }
    const request = Date.now() - at < KEY_LIFETIME_MS ? await closeRequest(key) : undefined
    if (!request) return { state: 'unclear' }
    return request.isDone ? outcomeOfResponse(request.response as PaymentResponse) : { state: 'unpaid' }
  } catch {
    throw OUTCOME_UNAVAILABLE
  }
}

export function outcomeOfResponse(response: PaymentResponse): Outcome {
  if (!succeeded(response as Body)) return isRefusal(response) ? { state: 'unpaid', response } : { state: 'unclear' }
  const refusal = refusalInData(response)
  if (!refusal) return { state: 'paid', response }
  const isKnown = KNOWN_REFUSALS.includes(String(refusal.code)) || /密码|余额/.test(refusal.msg ?? '')
  return { state: isKnown ? 'unpaid' : 'unclear', response: refusal }
}
/** Codes of the children's backend for a low balance and a wrong password. */
const KNOWN_REFUSALS = ['91003', '91004']
/** The children's backend reports refused payments and withdrawals as a success, with the refusal in `data`. */
export function refusalInData({ data }: PaymentResponse): PaymentResponse | undefined {
  const isRefused = data instanceof Object && 'code' in data && !succeeded(data as Body)
  return isRefused ? (data as PaymentResponse) : undefined
}
