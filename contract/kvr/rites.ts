import type { Id } from '../values'
import type { HallSpouse } from './halls'

/** 1 memorial hall, 2 tablet in an ancestral hall, 3 public memorial hall, 4 founder of a surname. */
export type AltarType = 1 | 2 | 3 | 4

/** When a candle or an incense burns, in Unix seconds. The last row of a list counts. */
export interface BurnTime {
  kaishiTime: number
  jieshuTime: number
}

/** Who an altar remembers and what lies on it. A list that is missing counts as empty. */
export interface AltarState {
  /** Id of the altar; orders, rites and eulogies name it. */
  jiSiTangId: Id
  /** Id of the deceased's own record; a new portrait names it. */
  id: Id
  name: string
  /** The portrait; empty shows the default one. */
  icon?: string | null
  introduction: string
  /** Left and right line of the couplet, joined by ",". */
  wanLian: string
  /** 1 while the eternal lamp is lit. */
  changMingDengEndTime?: 0 | 1
  /** 1 while a candle is lit. */
  laZhuEndTime?: 0 | 1
  jsItemsLaZhu?: BurnTime[] | null
  /** Incense. */
  jsItemsX?: BurnTime[] | null
  /** On the plates. */
  jsItems?: { icon: string }[] | null
  /** In front of the plates. */
  jsItemYJ?: { icon: string }[] | null
  /** In the brazier, which burns for the longest `endTime`, in milliseconds. */
  jsItemsRS?: { icon: string; endTime: number }[] | null
  jstSpouse?: HallSpouse[] | null
  /** The wine vessel; only on the altars of public halls. */
  chaJiuImg?: string
}

/** One rite held at an altar. */
export interface RiteRecord {
  /** What was offered, in words. */
  item: string
  /** Shown as it is. */
  time: string
  /** The eulogy. */
  message?: string | null
}

/** A lamp, a candle or incense, bought at the altar itself. */
export interface AltarConsumable {
  id: Id
  name: string
  /** In yuan. */
  price: number
  /** Hours that one piece burns. */
  toHour: number
  /** 0 for everything that the altar sells. */
  goodstype: number
  /** 3 eternal lamp, 6 candle, 7 incense. */
  type: 3 | 6 | 7
}

/** Music that plays at the altars. */
export interface AltarMusic {
  id: Id
  name: string
  /** Address of the sound file. */
  background: string
  /** 1 for the user's own choice. */
  moRen: 0 | 1
}

/** A festival that can remind the relatives of an altar. */
export interface Festival {
  id: Id
  notice: string
  /** 0 solar calendar, 1 lunar. */
  type: 0 | 1
  /** The date in words. */
  date1: string
  /** Whether the reminder is on. */
  state: 0 | 1 | boolean
  background: string
}

/** A day on which an altar reminds its relatives, besides the festivals. */
export interface RiteDay {
  /** "2026-04-05" */
  date: string
  remark?: string | null
}

declare module 'contract' {
  interface FamilyRoots {
    /** Memorial halls and founders of surnames. */
    'GET JST/queryJSTSacrifice': { ask: { jstId: Id }; answer: AltarState }
    /** One tablet (`pwId`) of an ancestral hall. */
    'GET JST/querySacrifice': { ask: { ctId: Id; pwId: Id }; answer: AltarState }
    /** The altar that all tablets of an ancestral hall share. */
    'GET JST/querySacrificeCT': { ask: { ctId: Id }; answer: AltarState }
    'GET JST/queryJSTSacrificeGJG': { ask: { jstId: Id }; answer: AltarState }
    /** The scene of a public hall. */
    'GET ct/queryJianZhu': { ask: { id: Id }; answer: { beijing: string; shibei: string; zhuozi: string } }
    'POST Item/getLXZ': { answer: AltarConsumable[] }

    /** The rites of one altar. */
    'GET JST/QueryJiSiJiLu': { ask: { id: Id }; answer: RiteRecord[] | null }
    /** The rites of a whole ancestral hall, which one page names `id` and the other `ciTangId`. */
    'GET JST/QueryJiSiJiLuCT': { ask: { id: Id } | { ciTangId: Id }; answer: RiteRecord[] | null }
    /** The rites that one member (`viewedUser`) held in a hall of either kind; `userId` is who looks at them. */
    'GET JS/queryJiSiRecord': { ask: { id: Id; userId: Id; viewedUser: Id }; answer: RiteRecord[] | null }
    'GET inviteDeity/queryInvitedeityJiLu': { ask: { id: Id; userId: Id }; answer: RiteRecord[] | null }
    /** The eulogy of an order; it may be empty. */
    'POST JST/updateJiYu': { ask: { orderId: Id; message: string }; answer: null }
    /** Keeps a picture; the answer has its address. */
    'POST imageUploadUrl': { upload: true; ask: { file: Blob; user: 'test' }; answer: { data: { name: string } } }
    /** A new portrait: `type` 1 of the deceased, 2 of a spouse. `image` is what the upload answered. */
    'GET JST/updateImage': { ask: { id: Id; image: string; type: 1 | 2 }; answer: null }

    /** Free incense that the user (`id`) has left. */
    'POST Songhua/gethuaUserId': { ask: { id: Id }; answer: number }
    /** Other than 0 when the user (`id`) offered free incense here today. */
    'GET Songhua/gethuaUser': { ask: { jstId: Id; ctId: Id; id: Id }; answer: number }
    'POST Songhua/gethuaUserCT': { ask: { id: Id; ctId: Id }; answer: number }
    'POST Songhua/gosonghua': { ask: { jstId: Id; ctId: Id; id: Id }; answer: null }
    'POST Songhua/gosonghuaCT': { ask: { id: Id; jstId: Id; ctId: Id }; answer: null }

    'GET background/music': { ask: { userId: Id }; answer: AltarMusic[] }
    /** `music` is the id of the music. */
    'GET user/updateMusic': { ask: { music: Id; userId: Id }; answer: null }
    /** 0 on, 1 off. */
    'GET user/updateYinyue': { ask: { yinyue: 0 | 1 }; answer: null }

    /** 1 when today is a rite day of the hall, ancestral or memorial. */
    'GET JieRi/shine': { ask: { id: Id; userId?: Id }; answer: number | null }
    'GET JieRi/queryJieRi': { ask: { ji_si_tang_id: Id }; answer: Festival[] }
    'POST JieRi/updateJieRi': { ask: { id: Id; jieRiId: Id; state: boolean }; answer: null }
    'GET JST/queryJiSiRiRecord': { ask: { ji_si_tang_id: Id; type: 1; id: 14 }; answer: RiteDay[] }
    'POST JST/addJiSiRi': { ask: { ji_si_tang_id: Id; date: string; type: 1 }; answer: null }
    'POST JST/deleteJiSiRi': { ask: { ji_si_tang_id: Id; date: string; type: 1 }; answer: null }
  }
}
