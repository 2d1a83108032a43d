import type { Id } from '../values'

/** A gift that viewers can give to the author of a video. */
export interface Gift {
  id: Id
  giftName: string
  giftImg: string
  /** URL of the picture that replaces `giftImg` while the gift is selected. */
  hitImgAnimation?: string | null
  /** In coins. */
  price: number
  /** Popularity points for the receiver. */
  renqizhi: number
  /** Income for the receiver, in yuan. */
  earnings: number | string
  /** URL of a picture or video that is shown after giving the gift. */
  dynamicEffect?: string | null
  /** 1 picture, anything else video. */
  animationType?: number | null
  /** How much narrower than the window the picture is, in px. */
  animationPosition?: number | null
  animationSize?: number | string | null
  /** How long the picture is shown, in ms. */
  animationDuration?: number | null
}

/** How many gifts of a type the user owns. */
export interface OwnedGift {
  giftId: Id
  giftCount: number
}

/** Gifts that the user is about to buy. */
export interface GiftPurchase {
  /** Id of the gift. */
  current: Id
  number: number
  giftName: string
  giftImg: string
  /** Popularity points that the receiver gets for one gift. */
  renqizhi: number
  earnings: number | string
  /** Total price in yuan. */
  price: number | string
}

declare module 'contract' {
  interface Children {
    /** Returns all gifts, in display order. */
    'POST /pmzGift/selectList': { request: { giftTypeName: '视频礼物' }; response: Gift[] }
    'POST /pmzGiftOrder/selectCountByGiftType': { response: OwnedGift[] }
    /** Returns HTTP status 500 and `code` 500 if the sender has too few coins. */
    'POST /pmzVideoGift/giveVideoGift': {
      request: {
        giftId: Id
        giftName?: string
        giveCount: number
        videoId: Id
        /** User id of the sender. */
        createId: Id
        /** User id of the video's author. */
        userId: Id
        /** Popularity points for all the gifts together. A wrong number is refused. */
        renqizhi: number
        /** The author's income from all the gifts together, in yuan. A wrong amount is refused. */
        earnings: number
      }
      response: null
    }
  }
}
