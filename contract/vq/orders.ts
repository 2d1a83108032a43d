import type { Code, Id } from '../values'
import type { Company } from './enterprises'

/**
 * State of an order: 1 waiting for a master or company, 5 taken by a master who hasn't paid for the customer's phone
 * number yet, 8 accepted by a company that hasn't sent anyone yet, 2 in progress, 6 waiting for payment, 3 completed, 4
 * rated, 7 cancelled or returned.
 */
export type OrderStatus = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8

/** How the customer pays for the work: 0 not chosen yet, 1 in cash, 2 in cash and confirmed, 3 in the app. */
export type OfflinePayment = 0 | 1 | 2 | 3

/** 0 repair master, 1 housekeeping master. */
export type MasterKind = Code<0 | 1>

export type Countdown = Record<'days' | 'hours' | 'minutes' | 'seconds', number | string>

/** A customer's order for a service at home. */
export interface WaiterOrder extends Partial<Countdown> {
  woId: Id
  woStatus: OrderStatus
  offlinePayment?: OfflinePayment | null
  /** 1 cancelled, 2 returned by the master or company. Only set if `woStatus` is 7. */
  cancelType?: 1 | 2 | null
  /** `woStatus`, formatted for display. May be missing. */
  woStatusname?: string | null
  /** 0 if a company has taken the order, otherwise 1. */
  isWaiterShow?: number | null
  /** Name of the service's top-level category. */
  woOnename: string
  /** Name of the service's subcategory. */
  woTowname?: string | null
  /** Name of the customer. */
  woMname: string
  /** Phone number of the customer, masked if the caller may not see it. */
  woMphone: string
  /** Member id of the customer. */
  woMid: Id
  /** Id of the master or company that has taken the order. */
  woWid?: Id | null
  woAddress: string
  woProvince?: string | null
  woCity?: string | null
  woCounty?: string | null
  /** In degrees, GCJ-02. */
  woLatitude: number | string
  woLongitude: number | string
  /** Remark by the customer, or empty. */
  woContent: string
  /** Comma-separated URLs of pictures, or empty. */
  woImg?: string | null
  /** Such as "2026-12-24 08:00-10:00". */
  appointmentTime: string
  /** Final amount in yuan. */
  woRealmoney?: number | string | null
  woSendmoney?: number | string | null
  /** Formatted for display. */
  woOrderCreatetime: string
  /** Remaining time for a company to accept the order. */
  companyGetTime?: Countdown | null
  /** URL of the customer's profile picture. */
  woMessage3?: string | null
  /** Whether the customer can cancel the order. If missing, this depends on `woStatus`. */
  canCancel?: boolean | null
  /** Text about the refund of the deposit, such as "定金已退回余额". May be empty. */
  refund?: string | null
}

export interface OrderDetail {
  /** The order, if no company has taken it. */
  orderinfo?: WaiterOrder
  /** The order, if a company has taken it. */
  waiterOrder?: WaiterOrder
  /** The master who has taken the order. Only sent to the customer. */
  waiter_info?: { wheader?: string | null; wrealname: string; wphone: string } | null
  company?: Pick<Company, 'logo' | 'fullName' | 'contactsPhone'> | null
  /** The customer's profile picture, and their rating of the master. Only sent to the master. */
  member_info?: { header?: string | null } | null
  waiter_service_evaluate?: { score?: number | null } | null
}

/** Form in which customers order a service at home. */
export interface DemandForm {
  /** Id of the service's category. */
  typeid: Id
  /** Name of the service's category. */
  title: string
  /** Name of the contact person, up to 10 characters. */
  name: string
  phone: string
  sex?: string
  /** Up to 200 characters. */
  address: string
  /** Door number or similar. */
  pickerText: string
  /** Longitude and latitude in degrees, GCJ-02. */
  jingdu: number | string
  weidu: number | string
  /** Names of province, city and district, each followed by its six-digit code. Missing if unknown. */
  sheng?: string
  shengc?: string
  shi?: string
  shic?: string
  xian?: string
  xianc?: string
  /** Such as "2026-12-24 08:00-10:00". */
  appointmentTime: string
  appointmentTimeshijian: ''
  /** Up to 200 characters. */
  remark: string
  imgs: ''
  /**
   * What to do if the customer has already ordered and paid for this visit: change that order, or keep it and place
   * another one. Without a value, nothing changes, and the response has `isPaid`.
   */
  paidOrder?: 'change' | 'keep'
}

/** Search for orders that a master can accept. */
interface HallSearch {
  _P_no: number
  _p_no_size: number
  isSpecial: MasterKind | ''
  /** In degrees, GCJ-02. */
  latitude: number | string
  longitude: number | string
  distance: ''
  needId: 'selectall'
  searchWord: ''
}

/**
 * Orders of a company: accepted but not completed yet (`type` 2), completed (4), or all, including new ones that it can
 * accept.
 */
interface CompanyOrders {
  request: { type?: 2 | 4 | 5 | null; search?: string }
  response: WaiterOrder[] | null
}

/** Starts the work (`woStatus` 2), or asks for payment (6). Both amounts are the same, in yuan. */
interface CompanyUpdate {
  request:
    | { woId: Id; woStatus: 2 }
    | { woId: Id; woStatus: 6; offlinePayment: 3; woRealmoney: number | string; woSendmoney: number | string }
  response: null
}

declare module 'contract' {
  interface Services {
    /**
     * Creates an order. Masters and companies can take it after the customer has paid the deposit `fuwufei`, in yuan.
     */
    'POST waiterOrder/createWaiterOrder': {
      request: DemandForm
      response: {
        orderid: Id
        fuwufei: number | string
        /** Whether this is an earlier order, whose deposit is paid. */
        isPaid?: boolean | null
      } | null
    }
    /** Orders that the caller has placed and paid the deposit for. `ostate` 0 returns all states. */
    'GET waiterOrder/list': {
      request: { _p_no: number; _p_size: number; ostate: 0 | OrderStatus; search?: string }
      response: { records?: WaiterOrder[] | null } | null
    }
    /** `type`: 0 if the caller is the customer, 1 for the master. */
    'GET waiterOrder/detailWaiterOrder': { request: { orderId: Id; type: 0 | 1 }; response: OrderDetail | null }
    /** Cancels an order. Only possible while its `woStatus` is 1 or 5, and if `canCancel` is set. */
    'POST waiterOrder/deleteWaiterOrder': { request: { orderId: Id; cancelType: 1 }; response: null }
    /**
     * Customers choose cash (1) or payment in the app (3). Masters and companies confirm that they got the cash (2).
     */
    'POST member/offlinePaymentApplication': {
      request: { worderid: Id; offlinePayment: Exclude<OfflinePayment, 0> }
      response: null
    }

    /** Orders that the caller can take as a master, nearest first. */
    'POST waiterOrderJieDan/jiedandating': { request: HallSearch; response: WaiterOrder[] | null }
    /** Orders that the caller has taken as a master. Without `status`, returns all states; 4 includes 3. */
    'GET waiterOrderJieDan/waterOrderlist': {
      request: { isSpecial: MasterKind | ''; status?: 2 | 4 | 5 | 6 | null; search?: string }
      response: WaiterOrder[] | null
    }
    /** Takes an order as a master. */
    'GET waiterOrderJieDan/waiterjiedan': { request: { orderid: Id; isSpecial: MasterKind | '' }; response: null }
    /** Asks the customer to pay the final amount, in yuan. */
    'POST waiterOrderJieDan/wanChengDaiZhiFuZhuangTai': {
      request: { orderid: Id; woRealmoney: number | string }
      response: null
    }
    /**
     * Ends a master's work on an order. `cancelType` is the reason: 1 the customer, which cancels the order, or 2 the
     * master, which offers it to others.
     */
    'GET waiterOrder/deleteWaiterOrderShiFu': { request: { orderid: Id; cancelType: 1 | 2 }; response: null }

    /** Housekeeping companies use `house/…`, repair companies `maintain/…`. */
    'GET house/getWaiterOrderList': CompanyOrders
    'GET maintain/getWaiterOrderList': CompanyOrders
    'GET house/getWOInfo': { request: { id: Id }; response: { waiterOrder: WaiterOrder } | null }
    'GET maintain/getWOInfo': { request: { id: Id }; response: { waiterOrder: WaiterOrder } | null }
    'POST house/acceptOrder': { request: { woId: Id; type: 8 }; response: null }
    'POST maintain/acceptOrder': { request: { woId: Id; type: 8 }; response: null }
    /** Gives back an order that the company has accepted. It is offered to others. */
    'POST house/returnOrder': { request: { woId: Id }; response: null }
    'POST maintain/returnOrder': { request: { woId: Id }; response: null }
    'POST house/updOrder': CompanyUpdate
    'POST maintain/updOrder': CompanyUpdate
  }
}
