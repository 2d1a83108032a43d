import type { Area } from 'records/mini-apps'
import { isRefusal, markTold, reasonOf, tellFailure } from '@/common/answers'
import { formatDate } from '@/common/formats'
import { userId } from '@/common/session'
import { newNumber } from '@/platform/deeds'
import { actionSheet, confirm } from '@/platform/dialogs'
import { fateOf, requestPayment, type PaymentProvider, type Prepared } from '@/platform/payment'
import { say } from '@/platform/say'
import { storage } from '@/platform/storage'
import type { Body, Numbers } from './client'

/** How a payment ended, which has been told. With a new price nothing was charged: the page shows it before it asks again. */
export type Outcome = 'paid' | 'failed' | { newPrice: string }

/** What may change between two tries: days, an amount, a text. Whoever has changed it hears what was paid, and chooses. */
export interface Wanted<Order = unknown> {
  /**
   * Fields `money` and `payType` say how it is paid: with others the order is made anew, but it is the same purchase. Without
   * terms the order is made anew each time.
   */
  terms?: unknown
  /** The terms as the payer knows them, such as "3天 ¥39.00". What has none can be had only once. */
  words?: string
  /** An order that the page has made itself. Found again, it has taken every correction. */
  order?: Order
  /** Where the new terms can go into what was paid. */
  correction?: Correction<Order>
  /** Where the backend may ask for it anew: whether it does. Then it is another debt than the one that was paid. */
  isOwed?(): Promise<boolean>
}
export interface Correction<Order = unknown> {
  /** What the payer chooses. */
  text: string
  /** What is said when nothing is left to be paid. */
  done?: string
  /** Gives true when that is so. */
  make(order?: Order): Promise<boolean>
}
/**
 * What someone wants to have, and how its backend is asked what became of an earlier try. Who asks goes on without that try:
 * the numbers that go with the question close its call, so that nothing is taken when it arrives late.
 */
interface Wish<Order, Said = never> extends Wanted<Order> {
  area: Area
  /** What it is, never how it is paid. A page that pays the order of another page names it by the order's number. */
  thing: string
  /** Asks for a payment of the order that takes nothing by itself: it is refused when the order is paid. */
  ask?(order: Order, numbers: Numbers): Promise<unknown>
  /**
   * Sends a call again that orders and pays at once, without its secrets. A backend that has done it gives its first
   * answer, and refuses what it never got. The numbers are missing when it knows them no longer. Throws `UNCLEAR` where
   * nobody can be asked.
   */
  again?(said: Said, numbers: Numbers): Promise<Order>
}

type Known<Order> = Pick<Wish<Order>, 'area' | 'thing' | 'terms' | 'words' | 'order'>
/**
 * One try to get something. It outlives page, app and session: before anything is taken, `demandUnpaid` asks what became of
 * the earlier ones, so that whoever comes back pays once.
 */
interface Try<Order = unknown, Said = unknown> extends Known<Order> {
  id: string
  payer: string
  at: number
  /** Another order is made the next time; who still stands at the till may pay this one. */
  isOver?: boolean
  /** What may have taken the money, until its end is known. */
  charge?: Charge<Said>
}
/** A payment app with its `bill`, a call that orders and pays at once with what it `said`, or else a payment of the order. */
interface Charge<Said> {
  number: string
  bill?: Prepared
  said?: Said
  isTransfer?: boolean
}
declare module '@/platform/storage' {
  interface Stored {
    paymentTries: Try[]
  }
}
const KEY = 'paymentTries'
const HOUR = 3600_000
/** So long backends know the number of a call. */
const DAY = 24 * HOUR
const MONTH = 30 * DAY

/** A backend may give the order that it has for the same already. */
const isSame = (one: Try, two: Try) => one.id === two.id || (one.order !== undefined && one.order === two.order)
const others = (one: Try) =>
  (storage.get(KEY) || []).filter((other) => !isSame(one, other) && Date.now() - other.at < MONTH)
const keep = (one: Try) => storage.set(KEY, [...others(one), one])
const forget = (one: Try) => storage.set(KEY, others(one))
const isLongAgo = ({ at }: Try) => Date.now() - at > HOUR
function begin<Order>({ area, thing, terms, words }: Wish<Order, never>): Try<Order> {
  return { area, thing, terms, words, id: newNumber(), payer: userId('vq'), at: Date.now() }
}

const contentOf = (terms: unknown) =>
  JSON.stringify(terms, (field, value) => (['money', 'payType'].includes(field) ? undefined : value))
/** Whether the payer wants something else by now. */
const isOther = <Order>({ terms, order }: Wanted<Order>, one: Try<Order>) =>
  terms !== undefined && contentOf(terms) !== contentOf(one.terms) && (order === undefined || order !== one.order)
/** Those for the same thing, or for the order that is named. */
const triesFor = <Order, Said>({ area, thing }: Wish<Order, Said>) =>
  (storage.get(KEY) || []).filter(
    (one) => one.payer === userId('vq') && one.area === area && [one.thing, one.order].includes(thing),
  ) as Try<Order, Said>[]
/** The try that has got as far as an order for just this. */
const orderedFor = <Order, Said>(wish: Wish<Order, Said>) =>
  triesFor(wish).findLast(
    ({ order, terms }) =>
      order !== undefined &&
      (order === wish.thing || (terms !== undefined && JSON.stringify(terms) === JSON.stringify(wish.terms))),
  )

const NOBODY_KNOWS = { message: '网络异常，暂时无法确认支付结果。请稍后重试，不会重复扣款' }
/** Where the backend can't be asked. The payer decides. */
export const UNCLEAR = { message: '上次的支付没有收到结果。请先核对余额是否已扣，再决定是否重新支付' }
/** Thrown as a refusal to pay again; for whoever pays it is a success. */
export interface Settled<Order = unknown> {
  message: string
  isPaid: true
  order?: Order
}
const PAID_BEFORE: Settled<never> = { message: '支付成功，没有重复扣款', isPaid: true }

/** The payment had gone through before, only its answer was lost; so had the proof of a transfer, if this was one. */
export function settledBy<Order>(failure: unknown, isTransfer = false): Settled<Order> | undefined {
  if ((failure as Partial<Settled> | undefined)?.isPaid) return failure as Settled<Order>
  if (!isRefusal(failure)) return
  const message = reasonOf(failure)
  if (/已经?(支付|付款)/.test(message)) return PAID_BEFORE
  return isTransfer && message.includes('审核中') ? { message, isPaid: true } : undefined
}
/** Backends have many words for an order that is paid. Only who names what a payment lacks has surely got none. */
const lacksPayment = (refusal: unknown) =>
  Boolean((refusal as Partial<Body>).map?.money) || /密码|余额|不足|支付方式|退款|取消/.test(reasonOf(refusal))
/** So a payment app says that nothing was paid. */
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

/**
 * What became of a try. Nothing has been taken when it is "unpaid", and its order can be paid; nor when it is "over", with its
 * order. What Apple sells may be "waiting" for a parent or a bank, and a backend's answer "unclear".
 */
type End<Order> = Settled<Order> | 'unpaid' | 'over' | 'waiting' | 'unclear'
/** Rejects when nobody can tell now. */
async function endOf<Order, Said>(one: Try<Order, Said>, { ask, again }: Wish<Order, Said>): Promise<End<Order>> {
  const { charge, thing, order, at, isOver } = one
  if (!charge) return isOver ? 'over' : 'unpaid'
  const { number, bill, said, isTransfer } = charge
  try {
    if (bill) {
      const fate = await fateOf(bill, number)
      if (fate === 'paid') return { ...PAID_BEFORE, order }
      // Another phone may have paid the order meanwhile.
      const answer =
        fate === 'unpaid' && (await ask?.(order ?? (thing as Order), { closes: number }).catch((failure) => failure))
      const settled = settledBy<Order>(answer)
      return settled ? { ...settled, order } : fate
    }
    if (said !== undefined)
      return { ...PAID_BEFORE, order: await again!(said, Date.now() - at < DAY ? { number, closes: number } : {}) }
    await ask!(order ?? (thing as Order), { closes: number })
    return 'unpaid'
  } catch (failure) {
    // Some backends break down over what is paid, each time anew.
    if (failure === UNCLEAR || (!isRefusal(failure) && reasonOf(failure) && isLongAgo(one))) return 'unclear'
    if (!isRefusal(failure)) throw NOBODY_KNOWS
    const settled = settledBy(failure, isTransfer)
    if (settled) return { ...settled, order }
    return said !== undefined || lacksPayment(failure) ? 'over' : 'unclear'
  }
}
/** Keeps of a try what the next one has to know. */
function note<Order, Said>(one: Try<Order, Said>, end: End<Order>) {
  if (typeof end === 'object') {
    // What was only ordered for the same may have been paid with it.
    const isOrdered = (other: Try) => !other.charge && contentOf(other.terms) === contentOf(one.terms)
    for (const other of [one, ...triesFor(one).filter(isOrdered)]) forget(other)
  } else if (end !== 'waiting') keep({ ...one, charge: undefined, isOver: end !== 'unpaid' })
}

const PAID_EARLIER = '上次已支付成功'
const ANOTHER = '另外购买'
/** Who comes back much later may have seen that it went through, and want the same again. */
const wantsAnother = (at: number) =>
  confirm({
    title: PAID_EARLIER,
    text: `${formatDate(at)} ${say('支付已经成功，没有重复扣款。要再买一次吗？')}`,
    confirmText: '再买一次',
    cancelText: '不用了',
  })
const wantsToPayAnyway = () =>
  confirm({ title: '支付结果不明', text: UNCLEAR.message, confirmText: '重新支付', cancelText: '先不支付' })
/** Who wants something else by now has not got it: they read what was paid. Nothing is done until they have chosen. */
async function choose<Order>({ correction }: Wanted<Order>, { at, words }: Try, order?: Order) {
  const items = [...(correction ? [correction.text] : []), ANOTHER]
  const note = [`${formatDate(at)} ${words ?? ''}`.trim(), say('现在的内容与上次不同，还没有支付')].join('\n')
  const chosen = items[await actionSheet(items, { title: PAID_EARLIER, note })]
  if (!chosen) throw markTold({})
  if (chosen === ANOTHER || !(await correction!.make(order))) return
  return { message: correction!.done ?? '已更改，没有重复扣款', isPaid: true, order } satisfies Settled<Order>
}
/** Whether another one than the paid one is owed. A backend that hasn't heard of the payment yet still asks for the same. */
async function isOwedAnew<Order, Said>(wish: Wish<Order, Said>, one: Try<Order, Said>) {
  const isOwed = await wish.isOwed?.().catch(() => Promise.reject(NOBODY_KNOWS))
  if (!isOwed || !wish.ask) return isOwed
  return typeof (await endOf({ ...one, charge: { number: newNumber() } }, wish)) === 'object'
}
/** With what a paid try settles the wish; nothing when its payer wants, or owes, another one. */
async function settlementBy<Order, Said>(one: Try<Order, Said>, end: Settled<Order>, wish: Wish<Order, Said>) {
  if (await isOwedAnew(wish, one)) return
  if (isOther(wish, one)) return choose(wish, one, end.order)
  return wish.words && isLongAgo(one) && (await wantsAnother(one.at)) ? undefined : end
}
/** Rejects when an earlier try has gone through, and when nobody can tell: nothing is taken then. */
async function demandUnpaid<Order, Said>(wish: Wish<Order, Said>) {
  for (const one of triesFor(wish)) {
    const end = await endOf(one, wish)
    if (end === 'unclear' && !(await wantsToPayAnyway())) throw markTold({})
    const settled = typeof end === 'object' ? await settlementBy(one, end, wish) : undefined
    note(one, end)
    if (settled) throw settled
  }
}
/**
 * For who is about to transfer money outside the app: true, and told, when an earlier payment has gone through. Rejects
 * when nobody can tell.
 */
export const isSettled = <Order>(wish: Wish<Order>): Promise<boolean> =>
  demandUnpaid(wish).then(
    () => false,
    (failure) => {
      if (explain(failure) === 'paid') return true
      throw failure
    },
  )

/** The order for something: the one that was begun, or a new one. What it throws is for `explain`. */
export async function orderOnce<Order, Said = never>(
  wish: Wish<Order, Said> & { make(): Promise<Order> },
): Promise<Order> {
  await demandUnpaid(wish)
  const begun = wish.order === undefined ? orderedFor(wish) : undefined
  if (begun && !begun.isOver && !isLongAgo(begun)) return begun.order!
  const order = await wish.make()
  // Apple may still wait for a parent's word about the same one.
  const charge = triesFor(wish).find((one) => one.order === order)?.charge
  keep({ ...begin(wish), order, charge })
  return order
}

/** Gives the digits that open a purse, or nothing when the payer has given up. */
export type AskPassword = () => Promise<string | null>
/** What it throws needs no words. */
export async function digitsOf(askPassword?: AskPassword): Promise<string | undefined> {
  const digits = await askPassword?.()
  if (digits === null) throw markTold({})
  return digits
}

export interface Way {
  /** The payment app that takes the money. Without one it has left a purse when `charge` is answered. */
  provider?: PaymentProvider
  /** Where a purse wants one. It is asked for when it is known that something is to be paid. */
  askPassword?: AskPassword
  /** It proves money that was transferred outside the app. */
  isTransfer?: boolean
  /** Gives what the payment app takes. A backend takes money once for the same thing, however often it is asked. */
  charge(numbers: Numbers, password?: string): Promise<Prepared>
}
/** Does a step of a try. When no answer comes, it is asked at once what became of it. */
async function attempt<Order, Said, T>(
  one: Try<Order, Said>,
  wish: Wish<Order, Said>,
  send: () => Promise<T>,
): Promise<T> {
  keep(one)
  try {
    const answer = await send()
    note(one, PAID_BEFORE)
    return answer
  } catch (failure) {
    const end = isRefusal(failure) ? (settledBy(failure, one.charge?.isTransfer) ?? 'over') : await endOf(one, wish)
    if (end === 'unclear') throw UNCLEAR
    // An app that takes nothing for an order would refuse it again.
    const isRefused = isFromApp(failure) && !(failure as { errMsg: string }).errMsg.includes('cancel')
    note(one, end === 'unpaid' && isRefused ? 'over' : end)
    throw typeof end === 'object' ? end : failure
  }
}
/** Pays for something once, whichever way was tried before. What it throws is for `explain`, unless it comes from the app. */
export async function payOnce<Order, Said = never>(
  wish: Wish<Order, Said>,
  { provider, askPassword, isTransfer, charge }: Way,
): Promise<void> {
  await demandUnpaid(wish)
  const password = await digitsOf(askPassword)
  const one = { ...(orderedFor(wish) ?? begin(wish)), at: Date.now() }
  const number = newNumber()
  if (!provider) {
    await attempt({ ...one, charge: { number, isTransfer } }, wish, () => charge({ number }, password))
    return
  }
  const bill = await attempt(one, wish, () => charge({ number }))
  await attempt({ ...one, charge: { number, bill } }, wish, () => requestPayment(provider, bill, number))
}

interface Spending<Order, Said> extends Wish<Order, Said> {
  /** The call without its secrets: so it is kept until it is answered. */
  said: Said
  again: NonNullable<Wish<Order, Said>['again']>
  askPassword?: AskPassword
  send(numbers: Numbers, password?: string): Promise<Order>
}
/** The same for one call that orders something and takes the money from a purse. */
export async function spendOnce<Order, Said>(spending: Spending<Order, Said>): Promise<Order> {
  const { said, askPassword, send } = spending
  await demandUnpaid(spending)
  const password = await digitsOf(askPassword)
  const number = newNumber()
  const one = { ...begin(spending), charge: { number, said } }
  return attempt(one, spending, () => send({ number }, password))
}
