import type { Id } from '../values'
import type { Distributor } from './earnings'

/** What anyone may see of a user. */
export interface UserProfile {
  /** The user's id; all other records call it `userId`. */
  buyerUserId: Id
  name: string
  /** Address of the picture; "null" as text counts as none. */
  headImage?: string | null
  sex?: '男' | '女' | null
  /** "1990-05-16"; of others a day that tells no more than their age. */
  birthday?: string | null
  /** The region in words. */
  site?: string | null
  /** Codes of the province, city and district, joined by ",". */
  area?: string | null
  /** At most 100 characters, as has `remark`. */
  hobby?: string | null
  /** How the user introduces himself or herself. */
  remark?: string | null
}

/** What only the user gets. */
export interface User extends UserProfile {
  /** 0: the account is frozen, which signs the user out. */
  state: number
  /** How many notices are unread. */
  notRead?: number | null
  /** The wallet, in yuan. */
  balance?: number | string | null
  giftCoin?: number | null
  /** Not empty when the user has a pay password; never the password itself. */
  paymentCode?: string | null
  /** Not empty when the account is bound for payouts. */
  wechatOpenId?: string | null
  aliUserId?: string | null
}

/** One user follows another. */
export interface Follow {
  /** Who is followed. */
  userId: Id
  userName?: string | null
  userImg?: string | null
  /** Who follows. */
  createId: Id
  createName?: string | null
  createImg?: string | null
  /** 0 one follows the other, 1 both do; 2 the user has just stopped, which only pages write. */
  ifAttention: 0 | 1 | 2
}

/** A user's place among all, by popularity. */
export interface PopularityRank {
  /** Missing when the user has none. */
  ranking?: number | null
  userImg?: string | null
  renqizhi: number
  /** What is missing to the place above; 0 at the top. */
  gapRenqizhi: number
}

export interface RankedUser {
  userId: Id
  userName?: string | null
  userImg?: string | null
  renqizhi: number
}

/** The page of a user gets it as JSON text in its query `info`, to show until the user is there. */
export interface UserPreview {
  name: string
  img: string
}

declare module 'contract' {
  /** Stored key about the user. */
  interface Stored {
    storage_userInfo: User
  }
  interface Children {
    'GET /user/getUser': { answer: User }
    'GET /user/getUserById': { ask: { userId: Id }; answer: UserProfile }
    /** The whole record as it was loaded; only `hobby` and `remark` change. */
    'POST /user/update': { ask: UserProfile & Partial<User>; answer: null }
    /** Where the phone is, for the videos of the user's city, with six-digit codes. */
    'POST /address/set': {
      ask: {
        latitude: number | string
        longitude: number | string
        priovinceId: string
        citiesId: string
        areaId: string
      }
      answer: null
    }

    /** `userId` is who is followed, `createId` who follows. */
    'POST /pmzAttention/save': { ask: { userId: Id; createId: Id }; answer: null }
    /** Asked with the followed user's id as bare text. */
    'POST /pmzAttention/deleteByVideoId': { ask: string; answer: null }
    /** Whom a user follows (`createId`), or who follows a user (`userId`). Pages expect an empty `code`. */
    'POST /pmzAttention/selectPage': {
      ask: {
        pageNo: number
        pageSize: number
        createId?: Id
        userId?: Id
        /** What the name, phone number or account of the listed users holds: with `createId` the first, else the second. */
        userName?: string
        createName?: string
      }
      answer: { list?: Follow[] | null; total?: number | null }
    }
    /** How many follow `userId`, or how many `createId` follows; with both: 1 when the one follows the other, else 0. */
    'POST /pmzAttention/selectCount': { ask: { userId?: Id; createId?: Id }; answer: number }
    /** How often the user's videos were liked. */
    'POST /pmzVideoLike/selectCountaLL': { ask: { userId: Id }; answer: number }

    /** Without `userId` the place of the one who asks. */
    'POST /pmzUserExtend/selectByMyRank': { ask: { userId?: Id }; answer: PopularityRank }
    /** The first ten, best first. */
    'POST /pmzUserExtend/selectPageByRanking': { ask: { pageNo: 1; pageSize: number }; answer: RankedUser[] }
    /** Not empty when the user may sell products with videos. */
    'POST /pmzDistributor/selectList': { ask: { userId: Id; state: 1 }; answer: Distributor[] }
  }
}
