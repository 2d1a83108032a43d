import type { Id } from '../values'
import type { HallSpouse } from './halls'

/** 1 memorial hall, 2 tablet in an ancestral hall, 3 public memorial hall, 4 founder of a surname. */
export type AltarType = 1 | 2 | 3 | 4

/** Period in which a candle or incense burns, in Unix seconds. Only the last entry of a list counts. */
export interface BurnTime {
  kaishiTime: number
  jieshuTime: number
}

/** The deceased and the offerings on an altar. Missing lists are empty. */
export interface AltarState {
  /** Id of the altar, used for orders, rites and eulogies. */
  jiSiTangId: Id
  /** Id of the deceased's record, needed to change the portrait. */
  id: Id
  name: string
  /** URL of the portrait. Defaults to a standard picture. */
  icon?: string | null
  introduction: string
  /** Both lines of the couplet, comma-separated. */
  wanLian: string
  /** 1 if the eternal lamp is lit. */
  changMingDengEndTime?: 0 | 1
  /** 1 if a candle is lit. */
  laZhuEndTime?: 0 | 1
  jsItemsLaZhu?: BurnTime[] | null
  /** Incense. */
  jsItemsX?: BurnTime[] | null
  /** Offerings on the plates. */
  jsItems?: { icon: string }[] | null
  /** Offerings in front of the plates. */
  jsItemYJ?: { icon: string }[] | null
  /** Offerings in the brazier. `endTime` is how long each still burns, in ms. */
  jsItemsRS?: { icon: string; endTime: number }[] | null
  jstSpouse?: HallSpouse[] | null
  /** URL of the wine vessel. Only set for public halls. */
  chaJiuImg?: string
}

/** A rite that was held at an altar. */
export interface RiteRecord {
  /** Description of the offerings. */
  item: string
  /** Formatted for display. */
  time: string
  /** Eulogy. */
  message?: string | null
}

/** A lamp, candle or incense, sold at the altar. */
export interface AltarConsumable {
  id: Id
  name: string
  /** In yuan. */
  price: number
  /** Burning time of one piece, in hours. */
  toHour: number
  /** 0 for everything that is sold at the altar. */
  goodstype: number
  /** 3 eternal lamp, 6 candle, 7 incense. */
  type: 3 | 6 | 7
}

/** Music for the altars. */
export interface AltarMusic {
  id: Id
  name: string
  /** URL of the audio file. */
  background: string
  /** 1 for the user's choice. */
  moRen: 0 | 1
}

/** A festival on which relatives can be reminded of an altar. */
export interface Festival {
  id: Id
  notice: string
  /** 0 solar calendar, 1 lunar calendar. */
  type: 0 | 1
  /** Date, formatted for display. */
  date1: string
  /** Whether the reminder is on. */
  state: 0 | 1 | boolean
  background: string
}

/** A custom rite day, in addition to the festivals. */
export interface RiteDay {
  /** First date, such as "2026-04-05". The rite day is repeated every year. */
  date: string
  remark?: string | null
}

declare module 'contract' {
  interface FamilyRoots {
    /** For memorial halls and founders of surnames. */
    'GET JST/queryJSTSacrifice': { ask: { jstId: Id }; answer: AltarState }
    /** Altar of a tablet (`pwId`) in an ancestral hall. */
    'GET JST/querySacrifice': { ask: { ctId: Id; pwId: Id }; answer: AltarState }
    /** Shared altar of all tablets in an ancestral hall. */
    'GET JST/querySacrificeCT': { ask: { ctId: Id }; answer: AltarState }
    'GET JST/queryJSTSacrificeGJG': { ask: { jstId: Id }; answer: AltarState }
    /** Pictures of a public hall. */
    'GET ct/queryJianZhu': { ask: { id: Id }; answer: { beijing: string; shibei: string; zhuozi: string } }
    'POST Item/getLXZ': { answer: AltarConsumable[] }

    /** Rites held at an altar. */
    'GET JST/QueryJiSiJiLu': { ask: { id: Id }; answer: RiteRecord[] | null }
    /** Rites held in an ancestral hall. One page sends `id`, the other `ciTangId`. */
    'GET JST/QueryJiSiJiLuCT': { ask: { id: Id } | { ciTangId: Id }; answer: RiteRecord[] | null }
    /** Rites that the member `viewedUser` has held in a hall of either type. `userId` is the caller. */
    'GET JS/queryJiSiRecord': { ask: { id: Id; userId: Id; viewedUser: Id }; answer: RiteRecord[] | null }
    'GET inviteDeity/queryInvitedeityJiLu': { ask: { id: Id; userId: Id }; answer: RiteRecord[] | null }
    /** Saves the eulogy of an order. May be empty. */
    'POST JST/updateJiYu': { ask: { orderId: Id; message: string }; answer: null }
    /** Uploads a picture and returns its URL. */
    'POST imageUploadUrl': { upload: true; ask: { file: Blob; user: 'test' }; answer: { data: { name: string } } }
    /** Changes the portrait of the deceased (`type` 1) or of a spouse (2). `image` is the uploaded URL. */
    'GET JST/updateImage': { ask: { id: Id; image: string; type: 1 | 2 }; answer: null }

    /** Number of altars at which the user (`id`) can still offer free incense today. */
    'POST Songhua/gethuaUserId': { ask: { id: Id }; answer: number }
    /** Not 0 if the user (`id`) has offered free incense at this altar today. */
    'GET Songhua/gethuaUser': { ask: { jstId: Id; ctId: Id; id: Id }; answer: number }
    'POST Songhua/gethuaUserCT': { ask: { id: Id; ctId: Id }; answer: number }
    'POST Songhua/gosonghua': { ask: { jstId: Id; ctId: Id; id: Id }; answer: null }
    'POST Songhua/gosonghuaCT': { ask: { id: Id; jstId: Id; ctId: Id }; answer: null }

    'GET background/music': { ask: { userId: Id }; answer: AltarMusic[] }
    /** `music` is the id of the music. */
    'GET user/updateMusic': { ask: { music: Id; userId: Id }; answer: null }
    /** Turns the music at altars on (0) or off (1). */
    'GET user/updateYinyue': { ask: { yinyue: 0 | 1 }; answer: null }

    /** Returns 1 if today is a rite day of the hall. Accepts both types of halls. */
    'GET JieRi/shine': { ask: { id: Id; userId?: Id }; answer: number | null }
    'GET JieRi/queryJieRi': { ask: { ji_si_tang_id: Id }; answer: Festival[] }
    'POST JieRi/updateJieRi': { ask: { id: Id; jieRiId: Id; state: boolean }; answer: null }
    'GET JST/queryJiSiRiRecord': { ask: { ji_si_tang_id: Id; type: 1; id: 14 }; answer: RiteDay[] }
    'POST JST/addJiSiRi': { ask: { ji_si_tang_id: Id; date: string; type: 1 }; answer: null }
    'POST JST/deleteJiSiRi': { ask: { ji_si_tang_id: Id; date: string; type: 1 }; answer: null }
  }
}
