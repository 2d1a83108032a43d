import type { Code, Id } from '../values'

/** Whether the backend is to push something to others, and what pages show. */
export interface RemoteSwitch {
  /**
   * What it is for: 3 a new order, 6 a payment for one, 7 a new position or service, 9 a new article, 10 an order that
   * was taken, 20 the voice prompt of masters, 23 a home visit.
   */
  id: number
  /** 1: on. */
  value: number | string
}

/** The region of a phone or an order, by codes of 6 digits; what isn't known is missing. */
interface PushRegion {
  priovinceId?: Id
  citiesId?: Id
  areaId?: Id
}

declare module 'contract' {
  interface Services {
    'GET parameter/get': { ask: { type: 1 }; answer: RemoteSwitch[] | null }
    /**
     * Has the backend push, by `type`: 1 a new order to the masters of its region, 4 a payment to whoever took the order,
     * 5 a new position or service (`pid`), 7 a new article, 8 to the customer that the order was taken, 10 a home visit.
     */
    'POST appMessage': {
      ask:
        | (PushRegion & { type: 1; orderId: Id })
        | { type: 4; orderId: Id }
        | { type: 5; pid: Id }
        | { type: 7; articleId: Id }
        | { type: 8; orderId: Id; isSpecial: Code<0 | 1 | 2> }
        | { type: 10; zvraUpOrderId: Id }
      answer: null
    }
    /** Where the phone is that has the push client `cid`. */
    'POST yemiantupian/select2': {
      ask: PushRegion & { latitude?: number; longitude?: number; cid: string }
      answer: null
    }
  }
}
