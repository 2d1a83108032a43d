/**
 * Payments that are charged only once, even if the connection, the app or the login ends in between:
 *
 * 1. `payOnce` stores an attempt before any money can be charged.
 * 2. The attempt is deleted after the user has seen its outcome.
 * 3. Before the next payment for the same purchase, `checkEarlierAttempts` finds out the outcome of stored attempts.
 *    Unpaid ones are closed, so that they can't be charged later. Only Apple's payments can't be closed.
 */

import type { Area } from 'records/mini-apps'
import { isRefusal, markReported, succeeded, toastError } from '@/common/responses'
import { formatDate } from '@/common/formats'
import { userId } from '@/common/session'
import { newIdempotencyKey } from '@/platform/idempotency'
import { confirm } from '@/platform/dialogs'
import { currentPage } from '@/platform/navigation'
import type { TransportError } from '@/platform/network'
import { closeBill, requestPayment, type PaymentProvider, type PaymentData } from '@/platform/payment'
import { translate } from '@/platform/translate'
import { storage } from '@/platform/storage'
import { closeRequest, type Body } from './client'

export interface Purchase {
  area: Area
  /** The ids of what is bought, as a string. */
  thing: string
  /** What the user has chosen, such as "7天", without the price and the payment method. */
  choice?: string
  /** Describes the purchase to the user, such as "7天 ¥9.90". */
  label?: string
  /** Whether the purchase is a bill. A bill is paid only once, so the user is never asked whether to pay again. */
  isBill?: boolean
  /** Whether a new payment is due after an earlier one, such as another fee for the same consultation. */
  isDue?(): Promise<boolean>
}

export interface PaymentResponse extends Partial<Omit<Body, 'map'>> {
  map?: object | null
}
/** Returns six digits, or `null` if the user cancels. */
export type AskPassword = () => Promise<string | null>
/** A payment method. All methods for the same purchase have the same type of order. */
export type Method<Order> =
  /** Paid in a payment app. */
  | { provider: PaymentProvider; loadBill(order: Order): Promise<PaymentData> }
  /** Paid from a balance by the backend, or with the proof of a bank transfer. */
  | {
      askPassword?: AskPassword
      charge(order: Order, key: string, password?: string): Promise<PaymentResponse>
      isProof?: boolean
    }
/** Result of `showSuccess` if the backend doesn't know about the payment yet. */
export const UNCONFIRMED = Symbol('unconfirmed')
/**
 * Shows that the purchase is paid, and resolves after that. With `UNCONFIRMED`, the attempt stays stored, so that the
 * user isn't charged again. `response` is the backend's response to a payment from a balance.
 */
type ShowSuccess<Order> = (order: Order, response?: PaymentResponse) => unknown

/** A payment whose outcome the user doesn't know yet. */
interface Attempt<Order = unknown> extends Omit<Purchase, 'isDue'> {
  /** The idempotency key of a payment from a balance. */
  key: string
  payer: string
  at: number
  order: Order
  /** The data for the payment app. */
  bill?: PaymentData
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
const ATTEMPT_LIFETIME_MS = 30 * KEY_LIFETIME_MS

const storedAttempts = () => (storage.get(STORAGE_KEY) || []).filter(({ at }) => Date.now() - at < ATTEMPT_LIFETIME_MS)
const removeAttempts = (isDone: (attempt: Attempt) => boolean) =>
  storage.set(
    STORAGE_KEY,
    storedAttempts().filter((attempt) => !isDone(attempt)),
  )
/**
 * Deletes an attempt whose outcome was shown. After the login has ended, the attempt stays, as the user hasn't seen the
 * outcome.
 */
const forgetAttempt = ({ key, payer }: Attempt) =>
  payer === userId('vq') && removeAttempts((attempt) => attempt.key === key)
async function showPaid<Order>(attempt: Attempt<Order>, showSuccess: ShowSuccess<Order>, response?: PaymentResponse) {
  if ((await showSuccess(attempt.order, response)) !== UNCONFIRMED) forgetAttempt(attempt)
}
function storeAttempt(attempt: Attempt) {
  removeAttempts(({ key }) => key === attempt.key)
  storage.set(STORAGE_KEY, [...storedAttempts(), attempt])
}
/** For pages that show the success themselves. */
export const forgetOrder = (area: Area, order: string) =>
  removeAttempts((attempt) => attempt.area === area && attempt.order === order)

/** A rejection without a message, as the user has cancelled or already knows why nothing was paid. */
const silentError = () => markReported({})
const OUTCOME_UNAVAILABLE = { message: '网络异常，暂时无法确认支付结果。请稍后重试，不会重复扣款' }
const OUTCOME_UNCLEAR = { message: '上次的支付没有收到结果。请先核对余额是否已扣，再决定是否重新支付' }

/** "unclear": the outcome can't be found out. "waiting": Apple waits for a parent or a bank. */
type State = 'paid' | 'unpaid' | 'waiting' | 'unclear'
interface Outcome {
  state: State
  response?: PaymentResponse
}

/** Pimzel's codes for a low balance and a wrong password. */
const KNOWN_REFUSALS = ['91003', '91004']
/** Pimzel reports each request as a success. If the payment was refused, `data` contains the refusal. */
function refusalInData({ data }: PaymentResponse): PaymentResponse | undefined {
  const isRefused = data instanceof Object && 'code' in data && !succeeded(data as Body)
  return isRefused ? (data as PaymentResponse) : undefined
}
function outcomeOfResponse(response: PaymentResponse): Outcome {
  if (!succeeded(response as Body)) return isRefusal(response) ? { state: 'unpaid', response } : { state: 'unclear' }
  const refusal = refusalInData(response)
  if (!refusal) return { state: 'paid', response }
  const isKnown = KNOWN_REFUSALS.includes(String(refusal.code)) || /密码|余额/.test(refusal.msg ?? '')
  return { state: isKnown ? 'unpaid' : 'unclear', response: refusal }
}

/**
 * Returns the outcome of an attempt, and closes it: if it isn't paid by now, it never will be. Only Apple's payments
 * can still succeed.
 */
async function closeAttempt({ key, bill, at }: Attempt): Promise<Outcome> {
  try {
    if (bill) return { state: await closeBill(bill) }
    const request = Date.now() - at < KEY_LIFETIME_MS ? await closeRequest(key) : undefined
    if (!request) return { state: 'unclear' }
    return request.isDone ? outcomeOfResponse(request.response as PaymentResponse) : { state: 'unpaid' }
  } catch {
    throw OUTCOME_UNAVAILABLE
  }
}

const dialogTexts = ({ at, label = '' }: Attempt, title: string, text = '') => ({
  title,
  text: [`${formatDate(at)} ${label}`.trim(), text && translate(text)].filter(Boolean).join('\n'),
})
/**
 * Shows that the purchase was already paid, and returns whether the user wants to pay again. Rejects if the dialog was
 * closed without an answer: it appears again before the next payment.
 */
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
const confirmDespiteRisk = (attempt: Attempt) =>
  confirm({
    ...dialogTexts(attempt, '支付结果不明', OUTCOME_UNCLEAR.message),
    confirmText: '重新支付',
    cancelText: '先不支付',
  })

async function isStillDue({ isDue }: Purchase): Promise<boolean> {
  try {
    return Boolean(await isDue?.())
  } catch {
    throw OUTCOME_UNAVAILABLE
  }
}

/**
 * Finds out the outcome of earlier attempts. Returns "paid" after showing that one of them has succeeded, or the
 * attempt whose order has to be used again, if there is one. Rejects if the user may not or doesn't want to pay now.
 */
async function checkEarlierAttempts<Order>(purchase: Purchase, showSuccess: ShowSuccess<Order>) {
  const { area, thing, choice } = purchase
  const isSamePurchase = (attempt: Attempt) =>
    attempt.area === area && attempt.thing === thing && attempt.payer === userId('vq')
  let reusableAttempt: Attempt<Order> | undefined
  for (const attempt of storedAttempts().filter(isSamePurchase) as Attempt<Order>[]) {
    const { state, response } = await closeAttempt(attempt)
    // This order stays in use: Apple may still charge it, or the user has already transferred the money for it.
    if (state === 'waiting' || (attempt.isProof && state !== 'paid')) {
      if (attempt.choice === choice) reusableAttempt = attempt
      continue
    }
    if (state === 'unclear' && !(await confirmDespiteRisk(attempt))) throw silentError()
    if (state === 'paid' && !(await confirmAnother(attempt))) {
      // If the earlier payment was for another choice or an earlier fee, this purchase is still unpaid.
      const isStillUnpaid = attempt.choice !== choice || (await isStillDue(purchase))
      if (!isStillUnpaid) {
        await showPaid(attempt, showSuccess, response)
        return 'paid'
      }
      forgetAttempt(attempt)
      throw silentError()
    }
    forgetAttempt(attempt)
  }
  return reusableAttempt
}
/**
 * Returns whether the user has already paid for this, and shows it. Called before the user transfers money outside the
 * app.
 */
export const isAlreadyPaid = async <Order>(purchase: Purchase, showSuccess: ShowSuccess<Order>) =>
  (await checkEarlierAttempts(purchase, showSuccess)) === 'paid'

export async function requirePassword(askPassword?: AskPassword): Promise<string | undefined> {
  const password = await askPassword?.()
  if (password === null) throw silentError()
  return password
}

/** Rejects if the purchase isn't paid; `toastOutcome` shows the reason. */
export async function payOnce<Order>(
  purchase: Purchase,
  makeOrder: () => Promise<Order>,
  method: Method<Order>,
  showSuccess: ShowSuccess<Order>,
): Promise<void> {
  const payer = userId('vq')
  try {
    const earlierResult = await checkEarlierAttempts(purchase, showSuccess)
    if (earlierResult === 'paid') return
    // Apple charges an order only once, even if a parent agrees twice. If the order of a transfer was already paid on
    // another phone, the backend refunds the transfer.
    const reusesOrder = 'provider' in method ? method.provider === 'appleiap' : method.isProof
    const attempt = (reusesOrder && earlierResult) || newAttempt(purchase, await makeOrder())
    const response = await ('provider' in method ? payInApp(attempt, method) : payFromBalance(attempt, method))
    await showPaid(attempt, showSuccess, response)
  } catch (error) {
    // If the login has ended, no message may cover the login page.
    throw payer === userId('vq') ? error : silentError()
  }
}
function newAttempt<Order>({ isDue: _, ...purchase }: Purchase, order: Order): Attempt<Order> {
  return { ...purchase, order, key: newIdempotencyKey(), payer: userId('vq'), at: Date.now() }
}

type AppMethod<Order> = Extract<Method<Order>, { provider: PaymentProvider }>
type BalanceMethod<Order> = Exclude<Method<Order>, { provider: PaymentProvider }>

async function payInApp<Order>(attempt: Attempt<Order>, { provider, loadBill }: AppMethod<Order>): Promise<undefined> {
  const page = currentPage()
  attempt.bill ??= await loadBill(attempt.order)
  // The user may have left the page in the meantime. The payment app must not open over another one.
  if (page !== currentPage()) throw silentError()
  storeAttempt(attempt)
  try {
    await requestPayment(provider, attempt.bill)
  } catch (error) {
    const { state } = await closeAttempt(attempt)
    if (state === 'paid') return
    if (state === 'unpaid') {
      forgetAttempt(attempt)
      // The payment app doesn't know why an order can't be paid, for example because of a new price. A request for a
      // new bill makes the backend return the reason.
      if (!isCancelled(error))
        await loadBill(attempt.order).catch((reason) => isRefusal(reason) && Promise.reject(reason))
    }
    throw error
  }
}

async function payFromBalance<Order>(attempt: Attempt<Order>, method: BalanceMethod<Order>): Promise<PaymentResponse> {
  const password = await requirePassword(method.askPassword)
  // The key of an earlier attempt can't be used again.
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

/** Whether the error is from a payment app, which means that nothing has been paid yet. */
export const isPaymentAppError = (error: unknown) =>
  Boolean((error as Partial<TransportError> | undefined)?.errMsg?.startsWith('requestPayment'))
export const isCancelled = (error: unknown) =>
  isPaymentAppError(error) && (error as TransportError).errMsg.includes('cancel')

/**
 * The result of a payment, which was already shown to the user. `newPrice`: nothing was charged, and the page shows the
 * new price. "settled": nothing is left to pay, as another phone has paid.
 */
export type PaymentResult = 'paid' | 'failed' | 'settled' | { newPrice: string }
/** Shows why nothing was paid, and returns the result. */
export function toastOutcome(error: unknown): PaymentResult {
  toastError(error)
  const { isPaid, money } = ((error as PaymentResponse | undefined)?.map ?? {}) as {
    isPaid?: boolean
    money?: unknown
  }
  if (isPaid) return 'settled'
  return money ? { newPrice: String(money) } : 'failed'
}
