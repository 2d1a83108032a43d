import type { Id } from '../values'
import type { AltarType } from './rites'

/** An offering or something to burn, sold in the offerings shop. */
export interface OfferingItem {
  id: Id
  name: string
  /** In yuan. */
  price: number
  icon: string
}

interface Order {
  /** 1 WeChat Pay, 2 Alipay, 7 gold coins, 8 voucher. */
  payType: '1' | '2' | '7' | '8'
  /** The hall; 0 for the altar of a memorial hall. A building's order leaves the id empty that doesn't apply. */
  ciTangId: Id
  /** The altar. */
  jiSiTangId: Id
  /** The payer's own pay password, for gold coins and vouchers. */
  password?: string
  /** Codes of province, city and district, "320000-320500-320505"; empty when the place is unknown. */
  address: string
}

/** A lamp, candles or incense, ordered at the altar. */
export interface ConsumableOrder extends Order {
  userId: Id
  goodsId: Id
  /** 1 to 99. */
  goodsNum: number
  /** Price of all pieces, in yuan. */
  money: number
  type: AltarType | `${AltarType}`
  goods: null
  /** Number of the plate: 3 incense, 1 after a tap on a plate, else 0. */
  fruitTray: number
}

/** What was chosen in the offerings shop. The backend adds up the price. */
export interface OfferingOrder extends Order {
  userId: Id
  goodsId: 0
  goodsNum: 0
  money: 0
  goods: { itemid: Id; itemnum: 1 }[]
  /** 1 for the plates, 2 for the brazier. */
  fruitTray: number | string
}

/** A building for a hall. */
export interface BuildingOrder extends Order {
  /** The building's `itemId`. */
  goodsId: Id
  goodsNum: 1
  money: number
  /** 1 memorial hall, 2 ancestral hall. */
  type: '1' | '2'
}

/** What an accepted order answers in `map`. */
export interface OrderReply {
  order: Id
  /** 1 when there is wine among the offerings of a public hall. */
  youjiu?: 0 | 1
  /** For the platform payment, as it is: Alipay. */
  bizContent?: string
  /** WeChat Pay. */
  payinfo?: string | object
}

/** `goodstype` is 0 and 1 for the plates, 3 for the brazier. The other fields are always empty. */
export interface ItemSearch {
  goodstype: [0, 1] | [3]
  discount: ''
  pricecreat: ''
  priceend: ''
  name: ''
}

/** Which rows of the payment sheet a user gets, besides what the platform switched on. */
export interface FamilyPayer {
  /** Gold coins are offered to 3 and 7, and to 5 with coins in the purse. */
  userRole: number | string
  /** 1: vouchers are offered. */
  isYY: number | string
}

/** Texts and switches of the platform, by `type`: 1 for ancestral halls, 2 for memorial halls. */
export interface FamilyServerInfo {
  /** 1: vouchers are accepted. */
  autoCash: number | string
  /** 1: gold coins are accepted. */
  autoMin: number | string
  /** What a hall is good for; it may hold markup. */
  hallIntro: string
}

declare module 'contract' {
  interface FamilyRoots {
    /** The user is known from the token; only some pages name it. */
    'POST user/userXinxi': { ask: { id?: Id }; answer: FamilyPayer }
    'POST serverinfo/searchOne2': { ask: { type: number | string }; answer: FamilyServerInfo }

    'GET JST/queryItem': { ask: ItemSearch; answer: OfferingItem[] }
    'GET inviteDeity/searchItemSFD': { ask: ItemSearch; answer: OfferingItem[] }

    'POST JST/addItemOrder': { ask: ConsumableOrder | OfferingOrder; answer: null; map: OrderReply }
    /** From the tablet room of an ancestral hall. */
    'POST JST/addItemOrderZCT': { ask: ConsumableOrder | OfferingOrder; answer: null; map: OrderReply }
    /** For the altar of a public hall. */
    'POST JST/addItemOrderGJG': { ask: OfferingOrder; answer: null; map: OrderReply }
    'POST inviteDeity/addItemOrderSFD': { ask: OfferingOrder; answer: null; map: OrderReply }
    'POST JST/addItemOrderBuilding': { ask: BuildingOrder; answer: null; map: OrderReply }
    'POST ct/addItemOrderBuilding': { ask: BuildingOrder; answer: null; map: OrderReply }
  }
}
