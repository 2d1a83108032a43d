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
  /** Id of the hall, or of the altar if a founder has no hall. 0 or empty for memorial halls. */
  ciTangId: Id
  /** Id of the altar or memorial hall. Empty if the order is for a building of an ancestral hall. */
  jiSiTangId: Id
  /** The caller's pay password. Needed for gold coins and vouchers. */
  password?: string
  /** Codes of the province, city and district where the phone is, such as "320000-320500-320505". Empty if unknown. */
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
  /** Where to put the offerings: 1 on the plates, 2 in the brazier. */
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

export interface OrderReply {
  order: Id
  /** 1 if the order includes wine. */
  youjiu?: 0 | 1
  /** Parameters for Alipay, passed on unchanged. */
  bizContent?: string
  /** Parameters for WeChat Pay. */
  payinfo?: string | object
}

/** Search for offerings: `goodstype` is [0, 1] for those on plates, [3] for those to burn. */
export interface ItemSearch {
  goodstype: [0, 1] | [3]
  discount: ''
  pricecreat: ''
  priceend: ''
  name: ''
}

export interface FamilyPayer {
  /** Paying with gold coins requires role 3, 5 or 7. */
  userRole: number | string
  /** 1 if the user can pay with vouchers. */
  isYY: number | string
}

export interface FamilyServerInfo {
  /** 1 if the platform accepts vouchers. */
  autoCash: number | string
  /** 1 if the platform accepts gold coins. */
  autoMin: number | string
  /** Introduction to ancestral or memorial halls. May contain HTML. */
  hallIntro: string
}

declare module 'contract' {
  interface FamilyRoots {
    'POST user/userXinxi': { request: { id?: Id }; response: FamilyPayer }
    /** `type` selects the subject of `hallIntro`: 1 ancestral halls, 2 memorial halls. */
    'POST serverinfo/searchOne2': { request: { type: number | string }; response: FamilyServerInfo }

    'GET JST/queryItem': { request: ItemSearch; response: OfferingItem[] }
    'GET inviteDeity/searchItemSFD': { request: ItemSearch; response: OfferingItem[] }

    'POST JST/addItemOrder': { request: ConsumableOrder | OfferingOrder; response: null; map: OrderReply }
    /** Order for the altar of all ancestors in an ancestral hall. */
    'POST JST/addItemOrderZCT': { request: ConsumableOrder | OfferingOrder; response: null; map: OrderReply }
    /** Order for the altar of a public hall. */
    'POST JST/addItemOrderGJG': { request: OfferingOrder; response: null; map: OrderReply }
    'POST inviteDeity/addItemOrderSFD': { request: OfferingOrder; response: null; map: OrderReply }
    'POST JST/addItemOrderBuilding': { request: BuildingOrder; response: null; map: OrderReply }
    'POST ct/addItemOrderBuilding': { request: BuildingOrder; response: null; map: OrderReply }
  }
}
