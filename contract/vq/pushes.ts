import type { Code, Id } from '../values'

/** A switch for push messages or features. */
export interface RemoteSwitch {
  /**
   * 3 new orders, 6 payments for orders, 7 new positions and services, 9 new articles, 10 accepted orders, 20 voice
   * prompts for masters, 23 home visits.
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
    /**
     * Asks the backend to send push messages. `type`: 1 new order, to masters and companies in its region; 4 payment,
     * to the other participant of the order; 5 new position or service (`pid`); 7 new article; 8 accepted order, to the
     * customer; 10 home visit, to the provider.
     */
    'POST appMessage': {
      request:
        | (PushRegion & { type: 1; orderId: Id })
        | { type: 4; orderId: Id }
        | { type: 5; pid: Id }
        | { type: 7; articleId: Id }
        | { type: 8; orderId: Id; isSpecial: Code<0 | 1 | 2> }
        | { type: 10; zvraUpOrderId: Id }
      response: null
    }
    /** Reports the position of the phone with the push client `cid`. */
    'POST yemiantupian/select2': {
      request: PushRegion & { latitude?: number; longitude?: number; cid: string }
      response: null
    }
  }
}
