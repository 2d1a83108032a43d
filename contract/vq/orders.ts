import type { Code, Id } from '../values'
import type { Company } from './enterprises'

/**
 * 1 published and free to take, 5 grabbed by a master who hasn't unlocked the customer's number, 8 accepted by a company
 * that hasn't sent anyone yet, 2 in service, 6 done and to be paid, 3 paid and not rated yet, 4 rated, 7 cancelled.
 */
export type OrderStatus = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8

/**
 * How the end is paid, while the order is in service: 0 not chosen yet, 1 by hand once the master confirms it, 2 was paid
 * by hand, 3 in the app once the amount is known.
 */
export type OfflinePayment = 0 | 1 | 2 | 3

/** 0 a repair master, 1 a housekeeping master; empty after a push that didn't say. */
export type MasterKind = Code<0 | 1>

export type Countdown = Record<'days' | 'hours' | 'minutes' | 'seconds', number | string>

/** What a customer asks someone to come and do. */
export interface WaiterOrder extends Partial<Countdown> {
  woId: Id
  woStatus: OrderStatus
  offlinePayment?: OfflinePayment | null
  /** Why it was cancelled, where a backend tells: 1 by its customer, 2 given back by whoever had it. */
  cancelType?: 1 | 2 | null
  /** In words; lists have their own where it is missing. */
  woStatusname?: string | null
  /** 1: a master's order; anything else: a company's. */
  isWaiterShow?: number | null
  /** Names of the category's group and of the category. */
  woOnename: string
  woTowname: string
  /** The customer: name, number as the reader may see it, and member. */
  woMname: string
  woMphone: string
  woMid: Id
  /** The master who has it. */
  woWid?: Id | null
  woAddress: string
  woProvince?: string | null
  woCity?: string | null
  woCounty?: string | null
  /** Degrees (GCJ-02). */
  woLatitude: number | string
  woLongitude: number | string
  /** The customer's remark, or empty. */
  woContent: string
  /** Addresses of pictures, joined by ","; empty when there are none. */
  woImg?: string | null
  /** "2026-12-24 08:00-10:00" */
  appointmentTime: string
  /** What is to be paid at the end, in yuan. A company's order has it in both, and its customer pays `woSendmoney`. */
  woRealmoney?: number | string | null
  woSendmoney?: number | string | null
  /** As it is shown. */
  woOrderCreatetime: string
  /** How long a company can still accept it. The same fields of the order itself: how long anyone can take it. */
  companyGetTime?: Countdown | null
  /** Address of the customer's picture; for companies. */
  woMessage3?: string | null
  /** Where the deposit went that was given back, and why, when nobody has ended the order. */
  refund?: string | null
}

/** An order with the people around it; who asks decides what is there. */
export interface OrderDetail {
  /** For masters, and for the customer of a master's order. */
  orderinfo?: WaiterOrder
  /** For the customer of a company's order. */
  waiterOrder?: WaiterOrder
  /** For the customer: who comes. */
  waiter_info?: { wheader?: string | null; wrealname: string; wphone: string } | null
  company?: Pick<Company, 'logo' | 'fullName' | 'contactsPhone'> | null
  /** For masters: the customer's picture, and how they rated the master. */
  member_info?: { header?: string | null } | null
  waiter_service_evaluate?: { score?: number | null } | null
}

/** A new order, as the customer writes it. */
export interface DemandForm {
  /** The category: its id and its `nickname`. */
  typeid: Id
  title: string
  /** At most 10 characters, as in the address book. */
  name: string
  phone: string
  sex?: string
  address: string
  /** Door number and the like. */
  pickerText: string
  /** Longitude and latitude in degrees (GCJ-02). */
  jingdu: number | string
  weidu: number | string
  /** Names of province, city and district, each with its code of 6 digits; missing when the address isn't found. */
  sheng?: string
  shengc?: string
  shi?: string
  shic?: string
  xian?: string
  xianc?: string
  /** "2026-12-24 08:00-10:00" */
  appointmentTime: string
  appointmentTimeshijian: ''
  /** At most 200 characters. */
  remark: string
  imgs: ''
}

/** What lies around a master who looks for work. */
interface HallSearch {
  _P_no: number
  _p_no_size: number
  isSpecial: MasterKind | ''
  /** Degrees (GCJ-02). */
  latitude: number | string
  longitude: number | string
  distance: ''
  needId: 'selectall'
  searchWord: ''
}

/** `type`: 2 accepted, 4 done, 5 what can be sent to the customer service; all of them without. */
interface CompanyOrders {
  ask: { type?: 2 | 4 | 5 | null; search?: string }
  answer: WaiterOrder[] | null
}

/** In service once someone was sent; to be paid with the amount in yuan, the same in both fields. */
interface CompanyUpdate {
  ask:
    | { woId: Id; woStatus: 2 }
    | { woId: Id; woStatus: 6; offlinePayment: 3; woRealmoney: number | string; woSendmoney: number | string }
  answer: null
}

declare module 'contract' {
  interface Services {
    /** `fuwufei`: the deposit in yuan, which is paid next. */
    'POST waiterOrder/createWaiterOrder': {
      ask: DemandForm
      answer: { orderid: Id; fuwufei: number | string } | null
    }
    /** The customer's own. `ostate`: 0 all of them. */
    'GET waiterOrder/list': {
      ask: { _p_no: number; _p_size: number; ostate: 0 | OrderStatus; search?: string }
      answer: { records?: WaiterOrder[] | null } | null
    }
    /** `type`: 0 the customer asks, 1 a master. */
    'GET waiterOrder/detailWaiterOrder': { ask: { orderId: Id; type: 0 | 1 }; answer: OrderDetail | null }
    /** The customer cancels it, while it is free or grabbed. */
    'POST waiterOrder/deleteWaiterOrder': { ask: { orderId: Id; cancelType: 1 }; answer: null }
    /** The customer chooses 1 or 3; 2 comes from the master or the company. */
    'POST member/offlinePaymentApplication': {
      ask: { worderid: Id; offlinePayment: Exclude<OfflinePayment, 0> }
      answer: null
    }

    /** Nearest first. */
    'POST waiterOrderJieDan/jiedandating': { ask: HallSearch; answer: WaiterOrder[] | null }
    /** The master's own; all of them without `status`. */
    'GET waiterOrderJieDan/waterOrderlist': {
      ask: { isSpecial: MasterKind | ''; status?: 2 | 4 | 5 | 6 | null; search?: string }
      answer: WaiterOrder[] | null
    }
    /** The master grabs it. */
    'GET waiterOrderJieDan/waiterjiedan': { ask: { orderid: Id; isSpecial: MasterKind | '' }; answer: null }
    /** The master asks for the amount, in yuan. */
    'POST waiterOrderJieDan/wanChengDaiZhiFuZhuangTai': {
      ask: { orderid: Id; woRealmoney: number | string }
      answer: null
    }
    /** The master gives it back: 1 because of the customer, 2 for reasons of their own. */
    'GET waiterOrder/deleteWaiterOrderShiFu': { ask: { orderid: Id; cancelType: 1 | 2 }; answer: null }

    /** Housekeeping companies ask `house/…`, repair companies `maintain/…`. */
    'GET house/getWaiterOrderList': CompanyOrders
    'GET maintain/getWaiterOrderList': CompanyOrders
    'GET house/getWOInfo': { ask: { id: Id }; answer: { waiterOrder: WaiterOrder } | null }
    'GET maintain/getWOInfo': { ask: { id: Id }; answer: { waiterOrder: WaiterOrder } | null }
    'POST house/acceptOrder': { ask: { woId: Id; type: 8 }; answer: null }
    'POST maintain/acceptOrder': { ask: { woId: Id; type: 8 }; answer: null }
    /** The company gives it back before it has sent anyone. */
    'POST house/returnOrder': { ask: { woId: Id }; answer: null }
    'POST maintain/returnOrder': { ask: { woId: Id }; answer: null }
    'POST house/updOrder': CompanyUpdate
    'POST maintain/updOrder': CompanyUpdate
  }
}
