import type { Area } from 'records/mini-apps'
import { reasonOf, tellFailure } from '@/common/answers'
import { userId } from '@/common/session'
import { isPaid, requestPayment, type PaymentProvider, type Prepared } from '@/platform/payment'
import { storage } from '@/platform/storage'
import type { Body } from './client'

/** How a payment ended, which has been told. With a new price nothing was charged: the page shows it before it asks again. */
export type Outcome = 'paid' | 'failed' | { newPrice: string }

/**
 * What someone wants to have, known by what it is: never by the way of paying, by a time, or by how many days of it. A page
 * that pays the order of another page names it by the order's number.
 */
export interface Thing {
  area: Area
  thing: string
}
/** What was begun for a thing and has no known end. It outlives page, app and session, so that whoever comes back pays once. */
interface Begun extends Thing {
  payer: string
  order: string
  /** What else the order says. */
  terms?: string
  /** What payment apps were asked to take. */
  bills: Prepared[]
  /** A purse was asked for the money, or a transfer was proved, and nobody answered. */
  isUnanswered?: boolean
  at: number
}
const KEY = 'begunPayments'
const [HOUR, MONTH] = [3600_000, 30 * 24 * 3600_000]

const all = () => storage.get<Begun[]>(KEY) || []
const isFor = ({ area, thing }: Thing, one: Begun) =>
  one.payer === userId('vq') && one.area === area && [one.thing, one.order].includes(thing)
const begunFor = (thing: Thing) => all().find((one) => isFor(thing, one))
const without = (thing: Thing) => all().filter((one) => !isFor(thing, one) && Date.now() - one.at < MONTH)
const keep = (begun: Begun) => storage.set(KEY, [...without(begun), begun])
/** Its end is known: whoever wants the same again pays again. */
const forget = (thing: Thing) => storage.set(KEY, without(thing))

const NOBODY_KNOWS = { message: '网络异常，暂时无法确认支付结果。请稍后重试，不会重复扣款' }
/** A refusal that is a success. */
interface Settled {
  message: string
  isPaid: true
}
const PAID_BEFORE: Settled = { message: '之前的支付已成功，没有重复扣款', isPaid: true }

/** Whether a backend has said no. A lost line, or a gateway that can't reach it, tells nothing of what was asked. */
export function isRefusal(failure: unknown): boolean {
  type Failure = { statusCode?: number; code?: unknown; data?: { code?: unknown } }
  const { statusCode, code, data } = (failure ?? {}) as Failure
  return (statusCode ? data?.code : code) !== undefined
}
/** The payment had gone through before, only its answer was lost; so had the proof of a transfer. */
function settledBy(failure: unknown, isUnanswered = false): Settled | undefined {
  if ((failure as Partial<Settled> | undefined)?.isPaid) return failure as Settled
  if (!isRefusal(failure)) return
  const message = reasonOf(failure)
  if (message.includes('已支付')) return PAID_BEFORE
  return isUnanswered && message.includes('审核中') ? { message, isPaid: true } : undefined
}

/** A payment app that has taken nothing says so like this. */
export const isFromApp = (failure: unknown) =>
  Boolean((failure as { errMsg?: string } | undefined)?.errMsg?.startsWith('requestPayment'))

/** Tells why nothing was paid now. What was paid before is a success. */
export function explain(failure: unknown): Outcome {
  const settled = settledBy(failure)
  tellFailure(settled ?? failure)
  if (settled) return 'paid'
  const { map } = (failure ?? {}) as Partial<Body>
  return map?.money ? { newPrice: String(map.money) } : 'failed'
}

/** A question that got no answer leaves open how the payment ended. */
const known = <T>(question: Promise<T>): Promise<T> =>
  question.catch((failure) => {
    throw isRefusal(failure) || isFromApp(failure) ? failure : NOBODY_KNOWS
  })

/** Refuses when an earlier payment has gone through, and when nobody can tell: nothing is taken then. */
async function demandUnpaid(begun: Begun, ask: Wish['ask'] = async () => undefined) {
  const { bills, order, isUnanswered } = begun
  let settled = (await known(Promise.all(bills.map(isPaid)))).includes(true) ? PAID_BEFORE : undefined
  if (!settled && isUnanswered) {
    const refusal = await known(ask(order)).then(
      () => undefined,
      (said) => said,
    )
    if (refusal === NOBODY_KNOWS) throw refusal
    settled = settledBy(refusal, true)
  }
  if (!settled) return
  forget(begun)
  throw settled
}

interface Wish extends Thing {
  /** What else the order says. With other terms it is another order. */
  terms: unknown
  make(): Promise<string>
  /** Asks the backend for a payment that takes nothing by itself. It refuses what is paid. */
  ask(order: string): Promise<unknown>
}
/** The order for something: the one that was begun, or a new one. */
export async function orderOnce({ terms, make, ask, ...thing }: Wish): Promise<string> {
  const begun = begunFor(thing)
  if (begun) await demandUnpaid(begun, ask)
  const said = JSON.stringify(terms)
  if (begun?.terms === said && Date.now() - begun.at < HOUR) return begun.order
  const order = await make()
  keep({ ...thing, payer: userId('vq'), order, terms: said, bills: begun?.bills ?? [], at: Date.now() })
  return order
}

/**
 * For who is about to transfer money outside the app: true, and told, when an earlier payment has gone through. Rejects
 * when nobody can tell.
 */
export async function isSettled({ ask, ...thing }: Pick<Wish, 'area' | 'thing' | 'ask'>): Promise<boolean> {
  const begun = begunFor(thing)
  if (!begun) return false
  try {
    await demandUnpaid(begun, ask)
    return false
  } catch (failure) {
    if (explain(failure) === 'paid') return true
    throw failure
  }
}

interface Way {
  /** The payment app that takes the money. Without one it has left a purse when `charge` is answered. */
  provider?: PaymentProvider
  /** Gives what the payment app takes. Whoever pays with it twice for the same thing is refused by the backend. */
  charge(): Promise<Prepared>
}
/** Pays for something once, whichever way was tried before. Whatever else happens is thrown, for `explain`. */
export async function payOnce(thing: Thing, { provider, charge }: Way): Promise<void> {
  const begun = begunFor(thing) ?? { ...thing, payer: userId('vq'), order: thing.thing, bills: [], at: Date.now() }
  await demandUnpaid(begun)
  let { isUnanswered } = begun
  try {
    if (provider) {
      const bill = await charge()
      keep({ ...begun, bills: [...begun.bills, bill] })
      await known(requestPayment(provider, bill))
    } else {
      keep({ ...begun, isUnanswered: true })
      await charge().catch((failure) => {
        if (isRefusal(failure)) throw failure
        isUnanswered = true
        return known(charge())
      })
    }
    forget(thing)
  } catch (failure) {
    const settled = settledBy(failure, isUnanswered)
    if (settled) forget(thing)
    // What was refused is ordered anew.
    else if (isRefusal(failure)) keep({ ...begun, terms: undefined, isUnanswered: false })
    throw settled ?? failure
  }
}
