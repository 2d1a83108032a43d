import type { Move } from '../moves'

/** What a customer's order for someone to come and do something goes through. */
export type OrderState =
  /** Nobody sees it yet. */
  | 'unpaid'
  | 'open'
  /** A master has it and doesn't know the customer's number yet. */
  | 'grabbed'
  /** A company has it and hasn't sent anyone yet. */
  | 'accepted'
  | 'serving'
  /** The customer pays the master by hand. */
  | 'cash'
  /** The customer pays in the app and waits for the amount. */
  | 'online'
  | 'billed'
  /** Paid, and not rated yet. */
  | 'ended'
  | 'rated'
  | 'cancelled'
  /** Whoever had it gave it back: it is published again in a moment. */
  | 'returned'
/** `platform`: what comes by itself, with a payment or with time. */
export type OrderParty = 'customer' | 'master' | 'company' | 'platform'

/** Pages offer what `mayMove(orderMoves, stateOf(order), …)` allows; the backend allows nothing else. */
export const orderMoves: Move<OrderState, OrderParty>[] = [
  { from: ['unpaid', 'grabbed', 'returned'], to: 'open', by: ['platform'] },
  { from: ['open'], to: 'grabbed', by: ['master'] },
  { from: ['open'], to: 'accepted', by: ['company'] },
  { from: ['grabbed'], to: 'serving', by: ['platform'] },
  { from: ['accepted'], to: 'serving', by: ['company'] },
  { from: ['serving'], to: 'cash', by: ['customer'] },
  { from: ['serving'], to: 'online', by: ['customer'] },
  // An amount can be corrected until it is paid.
  { from: ['online', 'billed'], to: 'billed', by: ['master'] },
  { from: ['serving', 'cash', 'online', 'billed'], to: 'billed', by: ['company'] },
  { from: ['cash'], to: 'ended', by: ['master'] },
  { from: ['serving', 'cash', 'online'], to: 'ended', by: ['company'] },
  { from: ['billed'], to: 'ended', by: ['platform'] },
  { from: ['ended'], to: 'rated', by: ['customer'] },
  { from: ['open', 'grabbed'], to: 'cancelled', by: ['customer'] },
  { from: ['open'], to: 'cancelled', by: ['platform'] },
  { from: ['serving'], to: 'returned', by: ['master'] },
  { from: ['accepted'], to: 'returned', by: ['company'] },
]

interface Codes {
  /** 1 to 8. */
  woStatus: number
  /** How the end is paid, while it is in service: 0 not chosen, 1 by hand, 3 in the app. */
  offlinePayment: number
  /** Why it was cancelled: 1 by its customer, 2 by whoever had it. */
  cancelType: number
}
const code = (woStatus: number, { offlinePayment = 0, cancelType = 0 } = {}): Codes => ({
  woStatus,
  offlinePayment,
  cancelType,
})
/** How the states are written in an order. */
export const orderCodes: Record<OrderState, Codes> = {
  unpaid: code(0),
  open: code(1),
  grabbed: code(5),
  accepted: code(8),
  serving: code(2),
  cash: code(2, { offlinePayment: 1 }),
  online: code(2, { offlinePayment: 3 }),
  billed: code(6),
  ended: code(3),
  rated: code(4),
  cancelled: code(7, { cancelType: 1 }),
  returned: code(7, { cancelType: 2 }),
}
export const statesWith = (woStatus: number) =>
  (Object.keys(orderCodes) as OrderState[]).filter((state) => orderCodes[state].woStatus === woStatus)
export const stateOf = ({ woStatus, offlinePayment, cancelType }: Codes): OrderState =>
  statesWith(woStatus).find(
    (state) => orderCodes[state].offlinePayment === offlinePayment && orderCodes[state].cancelType === cancelType,
  )!

export type Countdown = Record<'days' | 'hours' | 'minutes' | 'seconds', number>

/** The order as each side reads it. */
export interface WaiterOrder extends Codes, Countdown {
  woId: string
  /** 1: a master's order, also while nobody has taken it; 0: a company's. */
  isWaiterShow: 0 | 1
  woOnename: string
  woTowname: string
  woMname: string
  /** Masters read it once they have unlocked it: "138****0001" until then. */
  woMphone: string
  woMid: string
  /** The master or company that has it. */
  woWid: string
  woAddress: string
  woProvince: string
  woCity: string
  woCounty: string
  woLatitude: number
  woLongitude: number
  woContent: string
  /** "2026-12-24 08:00-10:00" */
  appointmentTime: string
  /** What is to be paid at the end, in yuan; a company's order has it in both. */
  woRealmoney: string
  woSendmoney: string
  woOrderCreatetime: string
  /** How long a company can still accept it. */
  companyGetTime?: Countdown
  /** The customer's picture. */
  woMessage3: string
}

/** What the customer reads of an order. Only whoever has it tells their name and number. */
export type CustomerOrder =
  | { orderinfo: WaiterOrder; waiter_info?: { wheader: string; wrealname: string; wphone: string } }
  | { waiterOrder: WaiterOrder; company?: { logo: string; fullName: string; contactsPhone: string } }
/** What a master reads of it. */
export interface MasterOrder {
  orderinfo: WaiterOrder
  member_info: { header: string }
  waiter_service_evaluate: { score: number } | null
}

/** 1 to 4. */
export const ratings = ['不太好', '还行吧', '真不错', '非常推荐']
export interface Rating {
  header: string
  nickName: string
  createTime: string
  score: number
}

const HOUR = 3600_000
/** Visits go by China's clock. */
const dayAt = (ms: number) => new Date(ms + 8 * HOUR).toISOString().slice(0, 10)
const slots = [6, 8, 10, 12, 14, 16, 18, 20].map((hour) =>
  [hour, hour + 2].map((hour) => String(hour).padStart(2, '0') + ':00').join('-'),
)
/** The beginning of "2026-12-24 08:00-10:00"; NaN for anything else. */
export function visitStart(visit: string): number {
  const [day, slot] = visit.split(' ')
  return slots.includes(slot) ? Date.parse(`${day}T${slot.slice(0, 5)}:00+08:00`) : NaN
}
/** The next seven days with the slots that haven't begun. */
export const visitDays = (now: number) =>
  Array.from({ length: 7 }, (_, place) => dayAt(now + place * 24 * HOUR))
    .map((day) => ({ day, slots: slots.filter((slot) => visitStart(`${day} ${slot}`) > now) }))
    .filter(({ slots }) => slots.length)
