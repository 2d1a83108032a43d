import type { Code, Id } from '../values'

/** 1 yes, 2 no. */
export type YesNo = Code<1 | 2>

/** 1 secondary school or lower, 2 college, 3 bachelor's degree, 4 bachelor's degree or higher. */
export type Education = Code<1 | 2 | 3 | 4>

/**
 * Monthly income in yuan: code 1 for less than 8000, 2 for up to 15000, 3 for up to 30000, 4 for up to 60000, 5 for
 * more.
 */
export type Income = Code<1 | 2 | 3 | 4 | 5>

export interface Profile {
  userId: Id
  nickName: string
  headImage?: string | null
  /** URL of the background picture of the profile page. */
  background?: string | null
  /** 1 male, 2 female. */
  gender?: Code<1 | 2> | '' | null
  /** Such as "1996-04-05 00:00:00". Some backends use "T" instead of the space. */
  birthday?: string | null
  /** Up to 15 characters. */
  declaration?: string | null
  /** Codes of province, city and district, two digits each. Empty if not chosen. */
  province?: string | null
  city?: string | null
  region?: string | null
  /** Same values as `province`, `city` and `region`. */
  provinceCode?: string | null
  cityCode?: string | null
  districtCode?: string | null
  /** Full name of the region, such as "江苏省苏州市吴中区". */
  regName?: string | null
  /** Ethnic group. */
  nationality?: string | null
  education?: Education | '' | null
  school?: string | null
  job?: string | null
  income?: Income | '' | null
  /** In cm. */
  height?: number | string | null
  /** In kg. */
  weight?: number | string | null
  /** Up to 30 characters. */
  interest?: string | null
  defect?: YesNo | '' | null
  /** Description of the physical impairment if `defect` is 1. Up to 30 characters. */
  defectDesc?: string | null
  /** 1 never married, 2 divorced without children, 3 divorced with children. */
  marriage?: Code<1 | 2 | 3> | '' | null
  hasSiblings?: YesNo | '' | null
  haveCar?: YesNo | '' | null
  /** 1 lives with their parents, 2 owns a home, 3 is about to buy one, 4 won't buy one. */
  houseInfo?: Code<1 | 2 | 3 | 4> | '' | null
  mortgage?: YesNo | null
  /** Who manages the profile: 1 the user, 2 their father, 3 their mother. */
  relation?: Code<1 | 2 | 3> | '' | null
  /** 1 if the identity is verified. */
  authStatus?: number | string | null
  /** 1 single, 2 in a relationship, 3 matching paused. */
  isSingle?: Code<1 | 2 | 3> | null
  /** Completeness of the profile, in percent. */
  lnqPoic?: number | null
  /** Short description, shown in posts and chats. */
  userInfo?: string | null
  /** Masked number of the identity card. Only set if the identity is verified. */
  cardNo?: string | null
}

export interface OtherProfile extends Profile {
  /** Whether the caller may see this user's album. */
  avatarUnlocked?: boolean | null
  haveHouse?: YesNo | '' | null
}

export interface ContactProfile extends Profile {
  /** Empty until the caller and the user have exchanged phone numbers. */
  tel?: string | null
  /** Empty until the caller and the user have exchanged WeChat ids. */
  wechatId?: string | null
}

export interface OwnProfile extends Profile {
  /** Contact details, such as a phone number. Up to 40 characters. */
  contact?: string | null
  /** Phone number of the account. */
  tel?: string | null
  wechatId?: string | null
  /** Set if a WeChat account is linked. */
  unionid?: string | null
  /** Nickname of the linked WeChat account. */
  wxNickname?: string | null
  /** URL of the linked WeChat account's profile picture. */
  wxHeadimgurl?: string | null
  lnqCoin?: { balance: number } | null
  /** First-time setup: 0 not finished, 1 finished. */
  infoInit?: Code<0 | 1> | null
  /** 1 active, 2 frozen, 3 banned, 4 deleted. */
  status?: Code<1 | 2 | 3 | 4> | null
  /** "2" if a password is set, "1" if not. */
  passwordStatus?: '1' | '2' | null
}

/** Fields that the backend ignores. */
interface IgnoredFields {
  ethnicity?: string
  occupation?: string
  hobbies?: string
  hasDisability?: string | null
  disabilityDesc?: string
  maritalStatus?: string
  hasLoan?: string | null
  role?: string
}

/** A user's partner criteria. Empty strings and `null` match everyone. */
export interface PartnerCriteria {
  /** Two-digit codes of province, city and district. */
  province?: string | null
  city?: string | null
  region?: string | null
  /** Full name of the region. Only set in responses. */
  regName?: string | null
  /** In years. */
  minYear?: number | null
  maxYear?: number | null
  /** In cm. */
  minHeight?: number | null
  maxHeight?: number | null
  education?: Education | '' | null
  income?: Income | '' | null
  haveCar?: YesNo | '' | null
  /** Whether the partner needs to own a home. */
  needHouse?: YesNo | '' | null
  /** 1 has siblings, 2 has none, 3 either. */
  hasSiblings?: Code<1 | 2 | 3> | '' | null
  /** Up to 100 characters. */
  otherInfo?: string | null
}

export interface AlbumPhoto {
  photoId: Id
  /** URL of the photo in its original size. */
  filePath: string
  compressedPath?: string | null
}

/** A photo in the user's own album. Backends use different names for its fields. */
export type OwnPhoto = Partial<
  Record<keyof AlbumPhoto | 'id' | 'originUrl' | 'url' | 'photoUrl' | 'imgUrl' | 'src' | 'thumbUrl', string | null>
>

export interface Region {
  /** Six digits, such as "110105". */
  code: string
  name: string
  /** Two digits. Only set for provinces. */
  province?: string
  /** Two digits. Only set for cities and districts. */
  city?: string
  /** Two digits. Only set for districts. */
  area?: string
  children?: Region[] | null
}

export interface RegionCache {
  /** When the regions were loaded, as Unix time in ms. */
  ts: number
  data: Region[]
}

export interface Banner {
  bannerId: Id
  picurl: string
  bgColor?: string | null
}

/** A role in the dating mini-app, such as matchmaker. */
export interface Role {
  /** "3" for matchmakers. */
  userType: string | number
  /** "月老" for matchmakers. */
  roleName?: string | null
  /** Empty or missing if the role doesn't expire. */
  expireDate?: string | null
}

/** A report, an appeal or a suggestion. */
export interface Complaint {
  textDesc: string
  /** One to nine comma-separated URLs. */
  picUrl: string
  /** A mobile number. */
  contact: string
}

export interface PageQuery {
  /** From 1. */
  currentPage: number
  /** Number of entries per page. Some lists return all entries if it is 0. */
  pageSize: number
}

export interface Page<Row> {
  records: Row[]
  total?: number
}

declare module 'contract' {
  interface Stored {
    /** The user's own profile. Some backends use `id` instead of `userId`. */
    userInfo: OwnProfile & { id?: Id }
    EDIT_PERSONAL_PROFILE_REGION_DATA_V1: RegionCache
  }
  interface Dating {
    'GET /user/getMyInfo': { response: OwnProfile }
    /** Changes the given fields. `gender` and `birthday` can't be changed after the first-time setup. */
    'POST /user/update': {
      request: Partial<Omit<OwnProfile, 'userId' | 'wechatId'>> & IgnoredFields & { userId?: Id }
      response: null
    }
    'POST /user/addWx': { query: { wx: string }; response: null }
    /** Marks the caller as no longer single (`isSingle` 2). */
    'POST /user/removeSingle': { response: null }
    'POST /user/getUserAllRole': { response: Role[] | null }

    'GET /user/getRequireById/:id': { response: PartnerCriteria | null }
    /** Replaces the caller's partner criteria. */
    'POST /user/addOrUpdateRequire': { request: Omit<PartnerCriteria, 'regName'>; response: null }

    /** Returns whether a picture can be used as a profile picture. */
    'GET /user/renxiangshenhe': { request: { imgUrl: string }; response: boolean }
    /** Some backends return only URLs, without the ids needed to remove photos. */
    'GET /user/queryMyPhotos': { response: (OwnPhoto | string)[] | null }
    /** Adds uploaded pictures to the album. The request contains their ids. */
    'POST /user/uploadPhoto': { request: Id[]; response: null }
    'POST /user/removePhoto': { query: { photoId: Id }; response: null }
    'GET /user/previewPhoto': { request: { userId: Id }; response: AlbumPhoto[] | null }

    /**
     * Returns code 9999 if the user has found a partner and isn't a matchmaker. Matchmakers send `role` 1 when they
     * view a client.
     */
    'GET /user/baseInfo': { request: { userId: Id; role?: 1 }; response: OtherProfile }
    'GET /user/userInfo': { request: { userId: Id }; response: ContactProfile }

    'GET /region/getRegion': { response: Region[] }
    /** `bannerTime` is how long each picture is shown, in ms. */
    'GET /home/homeBanner': { response: { bannerList: Banner[]; bannerTime?: number | null } }
    /** Recommended users in a city. `address` is its six-digit code. */
    'POST /user/page': { request: { address: string }; response: Profile[] }

    /** Stops recommending a user to the caller. */
    'POST /block/save': { request: { thisBlockUserId: Id | number }; response: null }
    'POST /report/report': { request: Complaint & { reportedUser: Id }; response: null }
    /** Appeals against the freezing of the caller's account. */
    'POST /user/appeal': { request: Complaint; response: null }
    'POST /user/addAdvice': { request: Complaint; response: null }
  }
}
