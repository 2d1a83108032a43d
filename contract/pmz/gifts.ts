import type { Id } from '../values'

/** What a viewer can give to the author of a video. */
export interface Gift {
  id: Id
  giftName: string
  giftImg: string
  /** The picture while the gift is chosen. */
  hitImgAnimation?: string | null
  /** In coins. */
  price: number
  /** Popularity that it brings. */
  renqizhi: number
  /** What its receiver gets for it, in yuan. */
  earnings: number | string
  /** What is shown once it was given: the address of a picture or a video. */
  dynamicEffect?: string | null
  /** 1 a picture, any other value a video. */
  animationType?: number | null
  /** By how many px the picture is narrower than the window. */
  animationPosition?: number | null
  animationSize?: number | string | null
  /** How long the picture stays, in ms. */
  animationDuration?: number | null
}

/** How many of a gift the user owns. */
export interface OwnedGift {
  giftId: Id
  giftCount: number
}

/** What the page that sells gifts gets, as JSON text in its query `newobj`. */
export interface GiftPurchase {
  /** Id of the `Gift`. */
  current: Id
  number: number
  giftName: string
  giftImg: string
  /** Of one gift. */
  renqizhi: number
  earnings: number | string
  /** Of all of them, in yuan. */
  price: number | string
}

declare module 'contract' {
  interface Children {
    /** In the order to show. */
    'POST /pmzGift/selectList': { ask: { giftTypeName: '视频礼物' }; answer: Gift[] }
    'POST /pmzGiftOrder/selectCountByGiftType': { answer: OwnedGift[] }
    /** HTTP status 500 and `code` 500 when the giver has too few coins. */
    'POST /pmzVideoGift/giveVideoGift': {
      ask: {
        giftId: Id
        giftName?: string
        giveCount: number
        videoId: Id
        /** Who gives. */
        createId: Id
        /** The video's author. */
        userId: Id
        /** Of all of them. The backend reckons both by itself and compares. */
        renqizhi: number
        earnings: number
      }
      answer: null
    }
  }
}
