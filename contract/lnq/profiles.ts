import type { Code, Id } from '../values'

/** 1 yes, 2 no. */
export type YesNo = Code<1 | 2>

/** 1 secondary school or less, 2 college, 3 bachelor, 4 bachelor or more. */
export type Education = Code<1 | 2 | 3 | 4>

/** A month's income in yuan: 1 under 8000, 2 to 15000, 3 to 30000, 4 to 60000, 5 more. */
export type Income = Code<1 | 2 | 3 | 4 | 5>

/** A user of the dating backend, as the user and others see them. */
export interface Profile {
  userId: Id
  nickName: string
  headImage?: string | null
  /** The picture behind the profile card. */
  background?: string | null
  /** 1 male, 2 female. */
  gender?: Code<1 | 2> | '' | null
  /** "1996-04-05 00:00:00"; a "T" may stand for the blank. */
  birthday?: string | null
  /** At most 15 characters. */
  declaration?: string | null
  /** Two digits each: province, city within it, district within that; empty when not chosen. */
  province?: string | null
  city?: string | null
  region?: string | null
  /** The same three codes again. */
  provinceCode?: string | null
  cityCode?: string | null
  districtCode?: string | null
  /** The registered region as one name, "江苏省苏州市吴中区". */
  regName?: string | null
  /** Ethnic group. */
  nationality?: string | null
  education?: Education | '' | null
  school?: string | null
  job?: string | null
  income?: Income | '' | null
  /** cm */
  height?: number | string | null
  /** kg */
  weight?: number | string | null
  /** At most 30 characters. */
  interest?: string | null
  defect?: YesNo | '' | null
  /** At most 30 characters; shown while `defect` is 1. */
  defectDesc?: string | null
  /** 1 never married, 2 divorced without children, 3 divorced with children. */
  marriage?: Code<1 | 2 | 3> | '' | null
  hasSiblings?: YesNo | '' | null
  haveCar?: YesNo | '' | null
  /** 1 lives with the parents, 2 owns a home, 3 is about to buy, 4 won't buy. */
  houseInfo?: Code<1 | 2 | 3 | 4> | '' | null
  mortgage?: YesNo | null
  /** Who fills in the profile: 1 the user, 2 the father, 3 the mother. */
  relation?: Code<1 | 2 | 3> | '' | null
  /** Real-name check: 1 passed, anything else not. */
  authStatus?: number | string | null
  /** 1 searching, 2 settled, 3 matching paused. */
  isSingle?: Code<1 | 2 | 3> | null
  /** How complete the profile is, 0 to 100; some actions on others need 50. */
  lnqPoic?: number | null
  /** One line about the user, as posts and chats show it. */
  userInfo?: string | null
  /** The ID card number as it may be shown, beside a passed real-name check. */
  cardNo?: string | null
}

/** What a user sees of another one. */
export interface OtherProfile extends Profile {
  /** The asking user may see the album. */
  avatarUnlocked?: boolean | null
  haveHouse?: YesNo | '' | null
}

/** Another user as a chat partner. */
export interface ContactProfile extends Profile {
  /** Both only after an agreed request. */
  tel?: string | null
  wechatId?: string | null
}

/** The own profile: what others don't get to see comes with it. */
export interface OwnProfile extends Profile {
  /** The number to call, free text. */
  contact?: string | null
  /** The account's own number. */
  tel?: string | null
  wechatId?: string | null
  /** Not empty while WeChat is bound; then its name and picture come along. */
  unionid?: string | null
  wxNickname?: string | null
  wxHeadimgurl?: string | null
  /** Coins held. */
  lnqCoin?: { balance: number } | null
  /** First-run setup: 0 open, 1 finished. */
  infoInit?: Code<0 | 1> | null
  /** Of the account: 1 normal, 2 frozen, 3 banned, 4 cancelled. */
  status?: Code<1 | 2 | 3 | 4> | null
  /** "2" with a password, "1" without. */
  passwordStatus?: '1' | '2' | null
}

/** Fields that the profile editor sends along and nobody reads. */
interface EditorLeftovers {
  ethnicity?: string
  occupation?: string
  hobbies?: string
  hasDisability?: string | null
  disabilityDesc?: string
  maritalStatus?: string
  hasLoan?: string | null
  role?: string
}

/** Whom a user wishes to meet; empty and null mean any. */
export interface PartnerCriteria {
  /** Two digits each, as in the profile. */
  province?: string | null
  city?: string | null
  region?: string | null
  /** The wished region as one name; only in answers. */
  regName?: string | null
  /** Ages in whole years. */
  minYear?: number | null
  maxYear?: number | null
  /** cm */
  minHeight?: number | null
  maxHeight?: number | null
  education?: Education | '' | null
  income?: Income | '' | null
  haveCar?: YesNo | '' | null
  /** A home for the marriage. */
  needHouse?: YesNo | '' | null
  /** 1 has some, 2 has none, 3 any. */
  hasSiblings?: Code<1 | 2 | 3> | '' | null
  /** At most 100 characters. */
  otherInfo?: string | null
}

/** A photo of a user's album. */
export interface AlbumPhoto {
  photoId: Id
  /** Full size. */
  filePath: string
  compressedPath?: string | null
}

/** The same of the user's own album, which backends tell in more ways. */
export type OwnPhoto = Partial<
  Record<keyof AlbumPhoto | 'id' | 'originUrl' | 'url' | 'photoUrl' | 'imgUrl' | 'src' | 'thumbUrl', string | null>
>

/** A province, a city of it or a district of that. */
export interface Region {
  /** Six digits, "110105". */
  code: string
  name: string
  /** Two digits, on provinces. */
  province?: string
  /** Two digits, on cities and on the districts of a municipality. */
  city?: string
  /** Two digits, on districts. */
  area?: string
  children?: Region[] | null
}

export interface RegionCache {
  /** Unix ms; nothing expires. */
  ts: number
  data: Region[]
}

export interface Banner {
  bannerId: Id
  picurl: string
  bgColor?: string | null
}

/** What a user is on the dating backend besides a member. */
export interface Role {
  /** "3" matchmaker. */
  userType: string | number
  /** "月老" for a matchmaker. */
  roleName?: string | null
  /** Missing when the role doesn't lapse. */
  expireDate?: string | null
}

/** What a report, an appeal and a suggestion have in common. */
export interface Complaint {
  textDesc: string
  /** One to nine addresses, joined by ",". */
  picUrl: string
  /** A mobile number. */
  contact: string
}

/** One page of a list, from 1. */
export interface PageAsk {
  currentPage: number
  /** 0: all. */
  pageSize: number
}

export interface Page<Row> {
  records: Row[]
  total?: number
}

declare module 'contract' {
  interface Stored {
    /** The user's own. `id` may stand in place of `userId`. */
    userInfo: OwnProfile & { id?: Id }
    EDIT_PERSONAL_PROFILE_REGION_DATA_V1: RegionCache
  }
  interface Dating {
    'GET /user/getMyInfo': { answer: OwnProfile }
    /** Only what is sent changes; what the backend sets itself (`lnqPoic`, `authStatus`) comes along unread. */
    'POST /user/update': {
      ask: Partial<Omit<OwnProfile, 'userId' | 'wechatId'>> & EditorLeftovers & { userId?: Id }
      answer: null
    }
    'POST /user/addWx': { query: { wx: string }; answer: null }
    /** The user has found somebody: `isSingle` becomes 2. */
    'POST /user/removeSingle': { answer: null }
    'POST /user/getUserAllRole': { answer: Role[] | null }

    'GET /user/getRequireById/:id': { answer: PartnerCriteria | null }
    /** Replaces the user's criteria. */
    'POST /user/addOrUpdateRequire': { ask: Omit<PartnerCriteria, 'regName'>; answer: null }

    /** Whether a picture may be a head image. */
    'GET /user/renxiangshenhe': { ask: { imgUrl: string }; answer: boolean }
    /** A photo may come as its bare address; then it can't be removed. */
    'GET /user/queryMyPhotos': { answer: (OwnPhoto | string)[] | null }
    /** Ids of uploaded pictures, in their order. */
    'POST /user/uploadPhoto': { ask: Id[]; answer: null }
    'POST /user/removePhoto': { query: { photoId: Id }; answer: null }
    'GET /user/previewPhoto': { ask: { userId: Id }; answer: AlbumPhoto[] | null }

    /** Code 9999 with "对方已脱单" when the user has settled; `role` 1: asked by a matchmaker. */
    'GET /user/baseInfo': { ask: { userId: Id; role?: 1 }; answer: OtherProfile }
    'GET /user/userInfo': { ask: { userId: Id }; answer: ContactProfile }

    'GET /region/getRegion': { answer: Region[] }
    /** `bannerTime`: ms between two pictures. */
    'GET /home/homeBanner': { answer: { bannerList: Banner[]; bannerTime?: number | null } }
    /** Recommended users of a city; `address` is its six-digit code. */
    'POST /user/page': { ask: { address: string }; answer: Profile[] }

    /** The user shall not be shown again. */
    'POST /block/save': { ask: { thisBlockUserId: Id | number }; answer: null }
    'POST /report/report': { ask: Complaint & { reportedUser: Id }; answer: null }
    /** Against a frozen account. */
    'POST /user/appeal': { ask: Complaint; answer: null }
    'POST /user/addAdvice': { ask: Complaint; answer: null }
  }
}
