import type { Area } from 'records/mini-apps'
import { isRefusal, markTold, reasonOf, tellFailure } from '@/common/answers'
import { formatDate } from '@/common/formats'
import { userId } from '@/common/session'
import { newNumber } from '@/platform/deeds'
import { actionSheet, confirm } from '@/platform/dialogs'
import { isOvertaken } from '@/platform/network'
import { isPaid, requestPayment, type PaymentProvider, type Prepared } from '@/platform/payment'
import { say } from '@/platform/say'
import { storage } from '@/platform/storage'
import type { Body } from './client'

/** How a payment ended, which has been told. With a new price nothing was charged: the page shows it before it asks again. */
export type Outcome = 'paid' | 'failed' | { newPrice: string }

/**
 * What someone wants to have, known by what it is: never by the way of paying, or by what can be changed between two tries.
 * A page that pays the order of another page names it by the order's number.
 */
export interface Thing {
  area: Area
  thing: string
}
/** What can be changed between two tries: days, an amount, a text. Whoever has changed it hears what was paid, and chooses. */
export interface Wanted<Order = unknown> {
  /**
   * Fields `money` and `payType` say how it is paid: with others the order is made anew, but it is the same purchase. Without
   * terms the order is made anew each time.
   */
  terms?: unknown
  /** The terms as the payer knows them, such as "3天 ¥39.00". */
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
/** What was begun for a thing and has no known end. It outlives page, app and session, so that whoever comes back pays once. */
interface Begun<Order = unknown, Said = unknown> extends Thing {
  payer: string
  at: number
  order?: Order
  terms?: string
  words?: string
  /** What payment apps were asked to take. */
  bills: Prepared[]
  /** A purse was asked to pay the order, or a transfer was proved, and nobody answered. */
  isUnanswered?: boolean
  isTransfer?: boolean
  /** It is ordered anew. */
  isRefused?: boolean
  /** A call that orders and pays at once, and got no answer. */
  call?: { said: Said; number: string }
  /**
   * The number of such a call that the backend hadn't got when it was asked. It may still be on its way: what is tried next
   * takes the number over, and the call does nothing when it arrives.
   */
  late?: string
  lateSaid?: Said
  /** What was tried with other terms, and may still turn out to be paid. */
  earlier?: Begun<Order, Said>
}
declare module '@/platform/storage' {
  interface Stored {
    begunPayments: Begun[]
  }
}
const KEY = 'begunPayments'
const HOUR = 3600_000
/** So long backends know the number of a call. */
const DAY = 24 * HOUR
const MONTH = 30 * DAY

const all = () => storage.get(KEY) || []
/** Earlier versions have put some terms behind the name of a thing. */
const isNamedBy = ({ thing }: Thing, one: Begun) => [' ', ','].some((mark) => one.thing.startsWith(thing + mark))
const isFor = (wish: Thing, one: Begun) =>
  one.payer === userId('vq') &&
  one.area === wish.area &&
  ([one.thing, one.order].includes(wish.thing) || isNamedBy(wish, one))
const without = (thing: Thing) => all().filter((one) => !isFor(thing, one) && Date.now() - one.at < MONTH)
const keep = (begun: Begun) => storage.set(KEY, [...without(begun), begun])
/** Its end is known: whoever wants the same again pays again. */
const forget = (thing: Thing) => storage.set(KEY, without(thing))
function begunFor<Order, Said>({ area, thing }: Thing): Begun<Order, Said> {
  const begun = all().find((one) => isFor({ area, thing }, one)) as Begun<Order, Said> | undefined
  return begun ?? { area, thing, payer: userId('vq'), at: Date.now(), bills: [] }
}

/** Nothing when it isn't known, or doesn't matter. */
function isOther(wish: Thing & Wanted, begun: Begun): boolean | undefined {
  const { terms, order } = wish
  const contentOf = (terms: unknown) =>
    JSON.stringify(terms, (field, value) => (['money', 'payType'].includes(field) ? undefined : value))
  if (terms === undefined || (order !== undefined && order === begun.order)) return false
  if (begun.terms === undefined || isNamedBy(wish, begun)) return
  return contentOf(JSON.parse(begun.terms)) !== contentOf(terms)
}
/** What a new try goes on with. */
function begin<Order, Said>(wish: Thing & Wanted<Order>): Begun<Order, Said> {
  const begun = begunFor<Order, Said>(wish)
  if (wish.terms === undefined) return begun
  const named = { terms: JSON.stringify(wish.terms), words: wish.words }
  if (!isOther(wish, begun)) return { ...begun, ...named }
  const { area, thing } = wish
  const { payer, bills, isUnanswered, late, earlier } = begun
  const isOpen = isUnanswered || bills.length > 0
  return { area, thing, payer, at: Date.now(), bills: [], late, earlier: isOpen ? begun : earlier, ...named }
}

const NOBODY_KNOWS = { message: '网络异常，暂时无法确认支付结果。请稍后重试，不会重复扣款' }
/** Where the backend can't be asked: after these words the payer decides. */
export const UNCLEAR = { message: '上次的支付没有收到结果。请先核对余额是否已扣，再决定是否重新支付' }
/** Thrown as a refusal to pay again; for whoever pays it is a success. */
export interface Settled<Order = unknown> {
  message: string
  isPaid: true
  order?: Order
}
const PAID_BEFORE: Settled = { message: '支付成功，没有重复扣款', isPaid: true }

/** The payment had gone through before, only its answer was lost; so had the proof of a transfer, if this was one. */
export function settledBy(failure: unknown, isTransfer = false): Settled | undefined {
  if ((failure as Partial<Settled> | undefined)?.isPaid) return failure as Settled
  if (!isRefusal(failure)) return
  const message = reasonOf(failure)
  if (message.includes('已支付')) return PAID_BEFORE
  return isTransfer && message.includes('审核中') ? { message, isPaid: true } : undefined
}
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

/** How a backend is asked what became of a payment. */
interface Questions<Order, Said = never> {
  /** Asks for a payment of the order that takes nothing by itself: it is refused when the order is paid. */
  ask?(order: Order): Promise<unknown>
  /**
   * Sends a call again that orders and pays at once, without its secrets. A backend that has done it gives its first
   * answer, and refuses what it never got. The number is missing when it is known no longer.
   */
  again?(said: Said, number?: string): Promise<Order>
}
/** Nothing when surely nothing was paid. Rejects when nobody can tell. */
async function endOf<Order, Said>(begun: Begun<Order, Said>, { ask, again }: Questions<Order, Said>) {
  const { bills, order, isUnanswered, isTransfer, call, at } = begun
  try {
    if ((await Promise.all(bills.map(isPaid))).includes(true)) return { ...PAID_BEFORE, order }
    if (call && again)
      return { ...PAID_BEFORE, order: await again(call.said, Date.now() - at < DAY ? call.number : undefined) }
    if (isUnanswered) await ask?.(order!)
  } catch (failure) {
    if (failure === UNCLEAR) return UNCLEAR
    if (!isRefusal(failure)) throw NOBODY_KNOWS
    const settled = settledBy(failure, isTransfer)
    return settled && { ...settled, order }
  }
}
/** The try that has gone through, with its end. Who pays an order by its number asks for no other one. */
async function findPaid<Order, Said>(begun: Begun<Order, Said>, wish: Wanted<Order> & Questions<Order, Said>) {
  for (let paid: typeof begun | undefined = begun; paid; paid = wish.terms === undefined ? undefined : paid.earlier) {
    const end = await endOf(paid, wish)
    if (end) return { paid, end }
  }
}
/** Who comes back much later may have seen that it went through, and want the same again. */
const wantsAnother = (at: number) =>
  confirm({
    title: PAID_EARLIER,
    text: `${formatDate(at)} 的支付已经成功，没有重复扣款。要再买一次吗？`,
    confirmText: '再买一次',
    cancelText: '不用了',
  })
const PAID_EARLIER = '上次已支付成功'
const ANOTHER = '另外购买'
/** Who wants something else by now has not got it: they read what was paid. Nothing is done until they have chosen. */
async function choose<Order>({ correction }: Wanted<Order>, { at, words }: Begun, order?: Order) {
  const items = [...(correction ? [correction.text] : []), ANOTHER]
  const note = [`${formatDate(at)} ${words ?? ''}`.trim(), say('现在的内容与上次不同，还没有支付')].join('\n')
  const chosen = items[await actionSheet(items, { title: PAID_EARLIER, note })]
  if (!chosen) throw markTold({})
  if (chosen === ANOTHER || !(await correction!.make(order))) return
  return { message: correction!.done ?? '已更改，没有重复扣款', isPaid: true, order } satisfies Settled<Order>
}
/** Whether another one than the paid one is owed. A backend that hasn't heard of the payment yet still asks for the same. */
async function isOwedAnew<Order, Said>(wish: Wanted<Order> & Questions<Order, Said>, paid: Begun<Order, Said>) {
  const isOwed = await wish.isOwed?.().catch(() => Promise.reject(NOBODY_KNOWS))
  return isOwed && (!wish.ask || Boolean(await endOf({ ...paid, bills: [], isUnanswered: true }, wish)))
}
/** Refuses when an earlier payment has gone through, and when nobody can tell: nothing is taken then. */
async function demandUnpaid<Order, Said>(wish: Thing & Wanted<Order> & Questions<Order, Said>) {
  const begun = begunFor<Order, Said>(wish)
  const found = await findPaid(begun, wish)
  if (!found) {
    if (begun.call && wish.again)
      keep({ ...begun, call: undefined, late: begun.call.number, lateSaid: begun.call.said })
    return
  }
  const { paid, end } = found
  const isSure = 'isPaid' in end
  if (isSure && (await isOwedAnew(wish, paid))) return forget(wish)
  const isChanged = isSure && isOther(wish, paid)
  const changed = isChanged && (await choose(wish, paid, end.order))
  forget(wish)
  if (changed) throw changed
  if (isChanged) return
  const isLongAgo = isSure && Date.now() - paid.at > HOUR
  if ((isLongAgo || isChanged === undefined) && (await wantsAnother(paid.at))) return
  throw end
}
/**
 * For who is about to transfer money outside the app: true, and told, when an earlier payment has gone through. Rejects
 * when nobody can tell.
 */
export const isSettled = <Order>(wish: Thing & Wanted<Order> & Questions<Order>): Promise<boolean> =>
  demandUnpaid(wish).then(
    () => false,
    (failure) => {
      if (explain(failure) === 'paid') return true
      throw failure
    },
  )

/** Whether the line has brought a late call before the one that took its number: that was done, and is asked about again. */
function hasCome<Order, Said>({ late, lateSaid, ...begun }: Begun<Order, Said>): boolean {
  if (!late || !isOvertaken(late)) return false
  keep({ ...begun, call: { said: lateSaid, number: late } })
  return true
}

interface Wish<Order, Said> extends Thing, Wanted<Order>, Questions<Order, Said> {
  make(number?: string): Promise<Order>
}
/** The order for something: the one that was begun, or a new one. What it throws is for `explain`. */
export async function orderOnce<Order, Said = never>({ make, ...wish }: Wish<Order, Said>): Promise<Order> {
  await demandUnpaid(wish)
  const before = begunFor<Order, Said>(wish)
  const { late, order: last, terms, isRefused, at } = before
  const isSame = terms !== undefined && terms === JSON.stringify(wish.terms) && last === (wish.order ?? last)
  if (!late && last && !isRefused && isSame && Date.now() - at < HOUR) return last
  const begun = { ...begin<Order, Said>(wish), late: undefined }
  if (late) keep(begun)
  const order = await make(late)
  if (hasCome(before)) return orderOnce({ make, ...wish })
  keep({ ...begun, order, isUnanswered: false, isRefused: false, at: Date.now() })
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
  charge(password?: string): Promise<Prepared>
}
/** Pays for something once, whichever way was tried before. What it throws is for `explain`, unless it comes from the app. */
export async function payOnce(wish: Thing & Wanted, way: Way): Promise<void> {
  const { provider, askPassword, isTransfer, charge } = way
  // Without its password a purse pays nothing, and says when it has.
  await demandUnpaid({ ...wish, ask: () => charge() })
  const begun = begin(wish)
  const password = await digitsOf(askPassword)
  try {
    if (provider) {
      const bill = await charge()
      keep({ ...begun, bills: [...begun.bills, bill] })
      await requestPayment(provider, bill).catch(async (failure: { errMsg: string }) => {
        if (!isFromApp(failure)) throw NOBODY_KNOWS
        // Another phone may have paid meanwhile: then nothing can be charged any more, and the backend says so.
        const refusal = failure.errMsg.includes('cancel') ? undefined : await charge().catch((refusal) => refusal)
        throw isRefusal(refusal) ? refusal : failure
      })
    } else {
      keep({ ...begun, isUnanswered: true, isTransfer })
      await charge(password).catch((failure) => {
        if (isRefusal(failure)) throw failure
        return charge(password).catch((failure) => {
          throw isRefusal(failure) ? failure : NOBODY_KNOWS
        })
      })
    }
    forget(wish)
  } catch (failure) {
    const settled = settledBy(failure, isTransfer || begun.isTransfer)
    if (settled) forget(wish)
    else if (isRefusal(failure)) keep({ ...begun, isRefused: true, isUnanswered: false })
    throw settled ?? failure
  }
}

interface Spending<Order, Said> extends Thing, Wanted<Order>, Required<Pick<Questions<Order, Said>, 'again'>> {
  /** The call without its secrets: so it is kept until it is answered. */
  said: Said
  askPassword?: AskPassword
  send(number: string, password?: string): Promise<Order>
}
/** The same for one call that orders something and takes the money from a purse. */
export async function spendOnce<Order, Said>(spending: Spending<Order, Said>): Promise<Order> {
  const { said, askPassword, send } = spending
  await demandUnpaid(spending)
  const password = await digitsOf(askPassword)
  const before = begunFor<Order, Said>(spending)
  const { late: number = newNumber(), ...begun } = begin<Order, Said>(spending)
  keep({ ...begun, call: { said, number }, at: Date.now() })
  try {
    const order = await send(number, password)
    if (isOther(spending, before) && hasCome(before)) return spendOnce(spending)
    forget(spending)
    return order
  } catch (failure) {
    if (isRefusal(failure)) keep({ ...begunFor(spending), call: undefined })
    else await demandUnpaid(spending)
    throw failure
  }
}
