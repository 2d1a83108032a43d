import type { WaiterOrder } from 'contract/vq/orders'
import type { Move } from '../moves'

/** States of a customer's order for a service at home. */
export type OrderState =
  /** The customer hasn't paid the deposit yet. */
  | 'unpaid'
  | 'open'
  /** Taken by a master who still has to pay for the customer's phone number. */
  | 'grabbed'
  /** Accepted by a company that hasn't sent anyone yet. */
  | 'accepted'
  | 'serving'
  /** The customer has chosen to pay in cash. */
  | 'cash'
  /** Paid in cash. The backend doesn't use this state, as it ends the order at once. */
  | 'settled'
  /** The customer has chosen to pay in the app, but the amount hasn't been entered yet. */
  | 'online'
  | 'billed'
  /** Finished, but not rated by the customer yet. */
  | 'ended'
  | 'rated'
  | 'cancelled'
  /** The master or company has given the order back. It is published again shortly after. */
  | 'returned'
/** `platform` is the backend, for example after a payment or a timeout. */
export type OrderParty = 'customer' | 'master' | 'company' | 'platform'

/** How the state of an order can change, and who can change it. */
export const orderMoves: Move<OrderState, OrderParty>[] = [
  { from: ['unpaid', 'grabbed', 'returned'], to: 'open', by: ['platform'] },
  { from: ['open'], to: 'grabbed', by: ['master'] },
  { from: ['open'], to: 'accepted', by: ['company'] },
  { from: ['grabbed'], to: 'serving', by: ['platform'] },
  { from: ['accepted'], to: 'serving', by: ['company'] },
  { from: ['serving'], to: 'cash', by: ['customer'] },
  { from: ['serving'], to: 'online', by: ['customer'] },
  // The amount can be corrected until it is paid.
  { from: ['online', 'billed'], to: 'billed', by: ['master'] },
  { from: ['serving', 'cash', 'settled', 'online', 'billed'], to: 'billed', by: ['company'] },
  // Customers sometimes pay in cash although they were asked to pay in the app.
  { from: ['cash', 'billed'], to: 'ended', by: ['master'] },
  { from: ['serving', 'cash', 'settled', 'online', 'billed'], to: 'ended', by: ['company'] },
  { from: ['cash', 'billed'], to: 'ended', by: ['platform'] },
  { from: ['ended'], to: 'rated', by: ['customer'] },
  { from: ['open', 'grabbed'], to: 'cancelled', by: ['customer'] },
  { from: ['open', 'accepted', 'serving', 'online'], to: 'cancelled', by: ['platform'] },
  // Customers sometimes choose how to pay before anyone has come, so this doesn't prevent a return.
  { from: ['serving', 'cash', 'online'], to: 'returned', by: ['master', 'company'] },
  // The customer has called the master off.
  { from: ['serving', 'cash', 'online'], to: 'cancelled', by: ['master'] },
  { from: ['accepted'], to: 'returned', by: ['company'] },
]

type Codes = Pick<WaiterOrder, 'woStatus' | 'offlinePayment' | 'cancelType'>
/** States that pages can show. Unpaid orders aren't sent to them. */
export type ShownState = Exclude<OrderState, 'unpaid'>
export const orderCodes: Record<ShownState, Codes> = {
  open: { woStatus: 1 },
  grabbed: { woStatus: 5 },
  accepted: { woStatus: 8 },
  serving: { woStatus: 2, offlinePayment: 0 },
  cash: { woStatus: 2, offlinePayment: 1 },
  settled: { woStatus: 2, offlinePayment: 2 },
  online: { woStatus: 2, offlinePayment: 3 },
  billed: { woStatus: 6 },
  ended: { woStatus: 3 },
  rated: { woStatus: 4 },
  returned: { woStatus: 7, cancelType: 2 },
  cancelled: { woStatus: 7, cancelType: 1 },
}
const shownStates = Object.keys(orderCodes) as ShownState[]
export const statesWith = (woStatus: number) => shownStates.filter((state) => orderCodes[state].woStatus === woStatus)
/** States with `woStatus` 2, indexed by `offlinePayment`. */
const inService: ShownState[] = ['serving', 'cash', 'settled', 'online']
export function stateOf({ woStatus, offlinePayment, cancelType }: Codes): ShownState {
  const [state] = statesWith(Number(woStatus))
  if (state === 'serving') return inService[Number(offlinePayment ?? 0)]
  return Number(cancelType) === 1 && state === 'returned' ? 'cancelled' : state
}

export const ratings = ['不太好', '还行吧', '真不错', '非常推荐']

const HOUR = 3600_000
const dayAt = (ms: number) => new Date(ms + 8 * HOUR).toISOString().slice(0, 10)
const slots = [6, 8, 10, 12, 14, 16, 18, 20].map((hour) =>
  [hour, hour + 2].map((hour) => String(hour).padStart(2, '0') + ':00').join('-'),
)
/** Returns the start of a time slot such as "2026-12-24 08:00-10:00", or NaN. */
export function visitStart(visit: string): number {
  const [, day, slot] = /^(\d{4}-\d\d-\d\d) (\S+)$/.exec(visit) ?? []
  return slots.includes(slot) ? Date.parse(`${day}T${slot.slice(0, 5)}:00+08:00`) : NaN
}
/** Whether there is still time to order a visit: until half an hour before the end of its two hours. */
export const isBookable = (visit: string, now = Date.now()) => visitStart(visit) + 1.5 * HOUR > now
/** Returns the seven days from today on, with the time slots that can be booked. Leaves out days without any. */
export const visitDays = (now: number) =>
  Array.from({ length: 7 }, (_, index) => dayAt(now + index * 24 * HOUR))
    .map((day) => ({ day, slots: slots.filter((slot) => isBookable(`${day} ${slot}`, now)) }))
    .filter(({ slots }) => slots.length)
