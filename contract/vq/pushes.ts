import type { Code, Id } from '../values'

/** Whether a kind of push message or a feature is switched on. */
export interface RemoteSwitch {
  /**
   * Push messages: 3 new orders, 6 payments for orders, 7 new positions and services, 9 new articles, 10 accepted
   * orders, 23 home visits. Features: 20 voice prompts for masters.
   */
  id: number
  /** 1 for on. */
  value: number | string
}

/** Region of a phone or an order, as six-digit codes. Unknown ones are missing. */
interface PushRegion {
  priovinceId?: Id
  citiesId?: Id
  areaId?: Id
}

declare module 'contract' {
  interface Services {
    'GET parameter/get': { request: { type: 1 }; response: RemoteSwitch[] | null }
    /** Asks the backend to send push messages. */
    'POST appMessage': {
      request:
        /** About a new order, sent to masters and companies in its region. */
        | (PushRegion & { type: 1; orderId: Id })
        /** About a payment for an order. */
        | { type: 4; orderId: Id }
        /** About a new position or service. */
        | { type: 5; pid: Id }
        | { type: 7; articleId: Id }
        /** About an accepted order, sent to the customer. */
        | { type: 8; orderId: Id; isSpecial: Code<0 | 1 | 2> }
        /** About a medical home visit, sent to the doctor or nurse. */
        | { type: 10; zvraUpOrderId: Id }
      response: null
    }
    /** Registers a logged-in user's phone for push messages. `cid` is its id at the push service. */
    'POST yemiantupian/select2': {
      request: PushRegion & { latitude?: number; longitude?: number; cid: string }
      response: null
    }
  }
}
