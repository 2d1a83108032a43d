import type { Id } from '../values'
import type { AltarType } from './rites'

export interface OfferingItem {
  id: Id
  name: string
  /** In yuan. */
  price: number
  icon: string
}

interface Order {
  /** 1 WeChat Pay, 2 Alipay, 7 gold coins, 8 vouchers. */
  payType: '1' | '2' | '7' | '8'
  /** Id of the ancestral or public hall. 0 or empty if there is none. */
  ciTangId: Id
  /** Id of the altar or memorial hall. Empty for buildings of an ancestral hall. */
  jiSiTangId: Id
  /** The caller's pay password. Needed for gold coins and vouchers. */
  password?: string
  /** Codes of province, city and district, such as "320000-320500-320505", or empty if unknown. */
  address: string
}

/** An order for lamps, candles or incense at the altar. */
export interface ConsumableOrder extends Order {
  userId: Id
  goodsId: Id
  /** 1 to 99. */
  goodsNum: number
  /** Total price in yuan. */
  money: number
  type: AltarType | `${AltarType}`
  goods: null
  /** 3 for incense, otherwise 0. */
  fruitTray: number
}

/** An order from the offerings shop. The backend calculates the price. */
export interface OfferingOrder extends Order {
  userId: Id
  goodsId: 0
  goodsNum: 0
  money: 0
  goods: { itemid: Id; itemnum: 1 }[]
  /** 1 for the plates, 2 for the brazier. */
  fruitTray: number | string
}

export interface BuildingOrder extends Order {
  /** `itemId` of the building. */
  goodsId: Id
  goodsNum: 1
  money: number
  /** 1 memorial hall, 2 ancestral hall. */
  type: '1' | '2'
}

/** Data in the response to an accepted order. */
export interface OrderReply {
  order: Id
  /** 1 if the order includes wine. Altars of public halls show how it is poured. */
  youjiu?: 0 | 1
  /** Parameters for Alipay, passed on unchanged. */
  bizContent?: string
  /** Parameters for WeChat Pay. */
  payinfo?: string | object
}

/** `goodstype` is [0, 1] for the plates and [3] for the brazier. */
export interface ItemSearch {
  goodstype: [0, 1] | [3]
  discount: ''
  pricecreat: ''
  priceend: ''
  name: ''
}

/** Payment methods that the caller can use. */
export interface FamilyPayer {
  /** Gold coins are available for 3 and 7, and for 5 if the balance isn't empty. */
  userRole: number | string
  /** 1 if vouchers are available. */
  isYY: number | string
}

/** Settings and texts of the platform. */
export interface FamilyServerInfo {
  /** 1 if vouchers are accepted. */
  autoCash: number | string
  /** 1 if gold coins are accepted. */
  autoMin: number | string
  /** Introduction to ancestral or memorial halls. May contain HTML. */
  hallIntro: string
}

declare module 'contract' {
  interface FamilyRoots {
    'POST user/userXinxi': { request: { id?: Id }; response: FamilyPayer }
    /** `type` selects the introduction: 1 ancestral halls, 2 memorial halls. */
    'POST serverinfo/searchOne2': { request: { type: number | string }; response: FamilyServerInfo }

    'GET JST/queryItem': { request: ItemSearch; response: OfferingItem[] }
    'GET inviteDeity/searchItemSFD': { request: ItemSearch; response: OfferingItem[] }

    'POST JST/addItemOrder': { request: ConsumableOrder | OfferingOrder; response: null; map: OrderReply }
    /** Order from the room with the tablets of an ancestral hall. */
    'POST JST/addItemOrderZCT': { request: ConsumableOrder | OfferingOrder; response: null; map: OrderReply }
    /** Order for the altar of a public hall. */
    'POST JST/addItemOrderGJG': { request: OfferingOrder; response: null; map: OrderReply }
    'POST inviteDeity/addItemOrderSFD': { request: OfferingOrder; response: null; map: OrderReply }
    'POST JST/addItemOrderBuilding': { request: BuildingOrder; response: null; map: OrderReply }
    'POST ct/addItemOrderBuilding': { request: BuildingOrder; response: null; map: OrderReply }
  }
}
