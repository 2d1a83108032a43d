/**
 * Payments that are charged only once, even if the connection, the app or the login ends in between:
 *
 * 1. `payOnce` stores an attempt before any money can be charged, and deletes it after the user has seen the outcome.
 * 2. If an attempt is still stored at the next payment for the same item, `checkEarlierAttempts` first finds out
 *    whether it was paid.
 */

import type { Area } from 'records/mini-apps'
import { isRefusal, markReported, toastError } from '@/common/responses'
import { formatDate } from '@/common/formats'
import { userId } from '@/common/session'
import { newIdempotencyKey } from '@/platform/idempotency'
import { confirm } from '@/platform/dialogs'
import { currentPage } from '@/platform/navigation'
import type { TransportError } from '@/platform/network'
import { requestPayment, type PaymentProvider, type PaymentData } from '@/platform/payment'
import { translate } from '@/platform/translate'
import type { Body } from './client'
import {
  closeAttempt,
  earlierAttempts,
  forgetAttempt,
  OUTCOME_UNAVAILABLE,
  outcomeOfResponse,
  storeAttempt,
  type Attempt,
} from './payment-attempts'

export interface Purchase {
  area: Area
  /** Identifies the item, such as "master 12". */
  thing: string
  /** The variant that the user has chosen, such as "7天". */
  choice?: string
  /** Describes the purchase in dialogs, such as "7天 ¥9.90". */
  label?: string
  /** Whether the item can be paid only once. */
  isBill?: boolean
  /** Returns whether the user has to pay again after an earlier payment, for example a second fee. */
  isDue?(): Promise<boolean>
}

/** A payment method: a payment app, or a charge by the backend. */
export type Method<Order> = AppMethod<Order> | BackendMethod<Order>
/** The user pays in a payment app. */
interface AppMethod<Order> {
  provider: PaymentProvider
  loadPaymentData(order: Order): Promise<PaymentData>
}
/** The backend charges a balance, or receives the proof of a bank transfer. */
interface BackendMethod<Order> {
  askPassword?: AskPassword
  charge(order: Order, idempotencyKey: string, password?: string): Promise<PaymentResponse>
  isProof?: boolean
}
/** Returns the six-digit password, or `null` if the user cancels. */
export type AskPassword = () => Promise<string | null>
export interface PaymentResponse extends Partial<Omit<Body, 'map'>> {
  map?: object | null
}

/**
 * Shows that the purchase is paid, and resolves after that. Then the stored attempt is deleted, unless the result is
 * `UNCONFIRMED`. Only payments through the backend have a `response`.
 */
type ShowSuccess<Order> = (order: Order, response?: PaymentResponse) => unknown
/** Result of `showSuccess` if the backend doesn't know about the payment yet. */
export const UNCONFIRMED = Symbol('unconfirmed')

/** An error that shows no message. */
const silentError = () => markReported({})
const OUTCOME_UNCLEAR = { message: '上次的支付没有收到结果。请先核对余额是否已扣，再决定是否重新支付' }

/** Pays and shows the success. Rejects if the purchase isn't paid; `toastOutcome` shows the reason. */
export async function payOnce<Order>(
  purchase: Purchase,
  makeOrder: () => Promise<Order>,
  method: Method<Order>,
  showSuccess: ShowSuccess<Order>,
): Promise<void> {
  const payer = userId('vq')
  try {
    const { isPaid, openAttempt } = await checkEarlierAttempts(purchase, showSuccess)
    if (isPaid) return
    // These methods reuse the order of an open attempt. It can't be paid twice: Apple charges it once, and the backend
    // refunds a second transfer.
    const reusesOrder = 'provider' in method ? method.provider === 'appleiap' : method.isProof
    const attempt = (reusesOrder && openAttempt) || newAttempt(purchase, await makeOrder())
    const response = await ('provider' in method ? payInApp(attempt, method) : payThroughBackend(attempt, method))
    await showPaid(attempt, showSuccess, response)
  } catch (error) {
    // After the login has ended, a message would cover the login page.
    throw payer === userId('vq') ? error : silentError()
  }
}
function newAttempt<Order>({ isDue: _, ...purchase }: Purchase, order: Order): Attempt<Order> {
  return { ...purchase, order, key: newIdempotencyKey(), payer: userId('vq'), at: Date.now() }
}
async function showPaid<Order>(attempt: Attempt<Order>, showSuccess: ShowSuccess<Order>, response?: PaymentResponse) {
  if ((await showSuccess(attempt.order, response)) !== UNCONFIRMED) forgetAttempt(attempt)
}

async function payInApp<Order>(attempt: Attempt<Order>, method: AppMethod<Order>): Promise<undefined> {
  const page = currentPage()
  attempt.bill ??= await method.loadPaymentData(attempt.order)
  // The payment app must not open after the user has left the page.
  if (page !== currentPage()) throw silentError()
  storeAttempt(attempt)
  try {
    await requestPayment(method.provider, attempt.bill)
  } catch (error) {
    const { state } = await closeAttempt(attempt)
    if (state === 'paid') return
    if (state === 'unpaid') {
      forgetAttempt(attempt)
      // The backend returns the reason, such as a new price, when the payment data is requested again.
      if (!isCancelled(error))
        await method.loadPaymentData(attempt.order).catch((reason) => isRefusal(reason) && Promise.reject(reason))
    }
    throw error
  }
}

async function payThroughBackend<Order>(
  attempt: Attempt<Order>,
  method: BackendMethod<Order>,
): Promise<PaymentResponse> {
  const password = await requirePassword(method.askPassword)
  // A reused attempt needs a new key, as `closeAttempt` has closed the old one.
  forgetAttempt(attempt)
  Object.assign(attempt, { key: newIdempotencyKey(), at: Date.now(), isProof: method.isProof })
  storeAttempt(attempt)
  const response: PaymentResponse = await method
    .charge(attempt.order, attempt.key, password)
    .catch((error: PaymentResponse) => error)
  let outcome = outcomeOfResponse(response)
  if (outcome.state === 'unclear') outcome = { ...outcome, ...(await closeAttempt(attempt)) }
  if (outcome.state === 'paid') return outcome.response!
  if (outcome.state !== 'unpaid') throw outcome.response ?? OUTCOME_UNCLEAR
  forgetAttempt(attempt)
  throw outcome.response ?? response
}
export async function requirePassword(askPassword?: AskPassword): Promise<string | undefined> {
  const password = await askPassword?.()
  if (password === null) throw silentError()
  return password
}

/**
 * Finds out whether earlier attempts were paid. `isPaid`: one was, and the user has seen the success. `openAttempt` may
 * still be charged. Rejects if the user may not or doesn't want to pay now.
 */
async function checkEarlierAttempts<Order>(
  purchase: Purchase,
  showSuccess: ShowSuccess<Order>,
): Promise<{ isPaid?: boolean; openAttempt?: Attempt<Order> }> {
  let openAttempt: Attempt<Order> | undefined
  for (const attempt of earlierAttempts<Order>(purchase)) {
    const { state, response } = await closeAttempt(attempt)
    const hasTransferred = attempt.isProof && state !== 'paid'
    // The money may still arrive, so the attempt isn't deleted.
    if (state === 'waiting' || hasTransferred) {
      if (attempt.choice === purchase.choice) openAttempt = attempt
      continue
    }
    if (state === 'unclear' && !(await confirmDespiteRisk(attempt))) throw silentError()
    if (state === 'paid' && !(await confirmAnother(attempt))) {
      if (await coversPurchase(attempt, purchase)) {
        await showPaid(attempt, showSuccess, response)
        return { isPaid: true }
      }
      // The dialog was about an earlier payment. To pay now, the user has to tap again.
      forgetAttempt(attempt)
      throw silentError()
    }
    forgetAttempt(attempt)
  }
  return { openAttempt }
}
/** Whether the earlier payment was for this purchase, so that nothing is left to pay. */
async function coversPurchase(paidAttempt: Attempt, { choice, isDue }: Purchase): Promise<boolean> {
  try {
    return paidAttempt.choice === choice && !(await isDue?.())
  } catch {
    throw OUTCOME_UNAVAILABLE
  }
}
/** If the user has already paid for this, shows that and returns true. */
export const isAlreadyPaid = async <Order>(purchase: Purchase, showSuccess: ShowSuccess<Order>) =>
  Boolean((await checkEarlierAttempts(purchase, showSuccess)).isPaid)

const dialogTexts = ({ at, label = '' }: Attempt, title: string, text = '') => ({
  title,
  text: [`${formatDate(at)} ${label}`.trim(), text && translate(text)].filter(Boolean).join('\n'),
})
const confirmDespiteRisk = (attempt: Attempt) =>
  confirm({
    ...dialogTexts(attempt, '支付结果不明', OUTCOME_UNCLEAR.message),
    confirmText: '重新支付',
    cancelText: '先不支付',
  })
/** Shows that the earlier attempt was paid, and returns whether the user wants to pay again. */
async function confirmAnother(attempt: Attempt): Promise<boolean> {
  const isPaidOnce = attempt.isBill || attempt.isProof
  const buttons = isPaidOnce
    ? { confirmText: '知道了', cancelText: '' }
    : { confirmText: '再买一次', cancelText: '知道了' }
  const texts = attempt.isProof
    ? dialogTexts(attempt, '上次的凭证已提交')
    : dialogTexts(attempt, '上次已支付成功', '这次没有扣款')
  const answer = await confirm({ ...texts, ...buttons })
  if (answer === undefined) throw silentError()
  return answer && !isPaidOnce
}

/** Whether the error is from a payment app, not from the backend. */
export const isPaymentAppError = (error: unknown) =>
  Boolean((error as Partial<TransportError> | undefined)?.errMsg?.startsWith('requestPayment'))
export const isCancelled = (error: unknown) =>
  isPaymentAppError(error) && (error as TransportError).errMsg.includes('cancel')

/** "settled": already paid, for example on another phone. `newPrice`: the price has changed. */
export type PaymentResult = 'paid' | 'failed' | 'settled' | { newPrice: string }
/** Shows the error of a payment, and returns the result. */
export function toastOutcome(error: unknown): PaymentResult {
  toastError(error)
  const { isPaid, money } = ((error as PaymentResponse | undefined)?.map ?? {}) as {
    isPaid?: boolean
    money?: unknown
  }
  if (isPaid) return 'settled'
  return money ? { newPrice: String(money) } : 'failed'
}
