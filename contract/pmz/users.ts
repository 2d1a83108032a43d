import type { Id } from '../values'
import type { Distributor } from './earnings'

/** Public profile of a user. */
export interface UserProfile {
  /** Id of the user, called `userId` elsewhere. */
  buyerUserId: Id
  name: string
  /** URL of the profile picture. The string "null" means none. */
  headImage?: string | null
  sex?: '男' | '女' | null
  /** Such as "1990-05-16". For other users, a date that only reveals their age. */
  birthday?: string | null
  /** The user's region, such as "江苏省-苏州市-姑苏区". */
  site?: string | null
  /** Comma-separated codes of province, city and district. */
  area?: string | null
  /** Hobbies, up to 100 characters. */
  hobby?: string | null
  /** Introduction, up to 100 characters. */
  remark?: string | null
}

/** The caller's own profile, with private data. */
export interface User extends UserProfile {
  /** 0 if the account is frozen, which logs the user out. */
  state: number
  /** Number of unread notices. */
  notRead?: number | null
  /** Balance of the wallet, in yuan. */
  balance?: number | string | null
  giftCoin?: number | null
  /** Not empty if a pay password is set. Never the password itself. */
  paymentCode?: string | null
  /** Not empty if a WeChat account is linked for payouts. `aliUserId` is the same for Alipay. */
  wechatOpenId?: string | null
  aliUserId?: string | null
}

export interface Follow {
  /** User who is followed. */
  userId: Id
  userName?: string | null
  userImg?: string | null
  /** User who follows. */
  createId: Id
  createName?: string | null
  createImg?: string | null
  /** 1 if both users follow each other. */
  ifAttention: 0 | 1
}

export interface PopularityRank {
  /** Missing if the user isn't ranked. */
  ranking?: number | null
  userImg?: string | null
  renqizhi: number
  /** Points missing to the next higher position, 0 for the first. */
  gapRenqizhi: number
}

export interface RankedUser {
  userId: Id
  userName?: string | null
  userImg?: string | null
  renqizhi: number
}

export interface UserPreview {
  name: string
  img: string
}

declare module 'contract' {
  interface Stored {
    storage_userInfo: User
  }
  interface Children {
    'GET /user/getUser': { response: User }
    'GET /user/getUserById': { request: { userId: Id }; response: UserProfile }
    /** Replaces the whole profile, so send all its fields. Only `hobby`, `remark` and `area` can change. */
    'POST /user/update': { request: UserProfile & Partial<User>; response: null }
    /** Reports the position of the phone. The codes have six digits. */
    'POST /address/set': {
      request: {
        latitude: number | string
        longitude: number | string
        priovinceId: string
        citiesId: string
        areaId: string
      }
      response: null
    }

    /** Lets the caller (`createId`) follow the user `userId`. */
    'POST /pmzAttention/save': { request: { userId: Id; createId: Id }; response: null }
    /** The request body is the id of the followed user as a plain string. */
    'POST /pmzAttention/deleteByVideoId': { request: string; response: null }
    /** Users whom `createId` follows, or followers of `userId`. `code` is an empty string on success. */
    'POST /pmzAttention/selectPage': {
      request: {
        pageNo: number
        pageSize: number
        createId?: Id
        userId?: Id
        /** Search text for followed users: a name, a user id or, in the caller's own list, a phone number. */
        userName?: string
        /** Search text for followers: a name, a user id or, in the caller's own list, a phone number. */
        createName?: string
      }
      response: { list?: Follow[] | null; total?: number | null }
    }
    /**
     * Number of followers (`userId`) or of followed users (`createId`). With both ids, 1 if `createId` follows
     * `userId`, otherwise 0.
     */
    'POST /pmzAttention/selectCount': { request: { userId?: Id; createId?: Id }; response: number }
    /** Total number of likes for the user's videos. */
    'POST /pmzVideoLike/selectCountaLL': { request: { userId: Id }; response: number }

    /** Position of a user in the popularity ranking. Without `userId`, that of the caller. */
    'POST /pmzUserExtend/selectByMyRank': { request: { userId?: Id }; response: PopularityRank }
    /** Users with the most popularity points, highest first. */
    'POST /pmzUserExtend/selectPageByRanking': { request: { pageNo: 1; pageSize: number }; response: RankedUser[] }
    /** Returns an empty list if the user may not sell products with videos. */
    'POST /pmzDistributor/selectList': { request: { userId: Id; state: 1 }; response: Distributor[] }
  }
}
