import type { Id } from '../values'
import type { HallSpouse } from './halls'

/**
 * An altar in a memorial hall (1), an ancestral hall (2) or a public memorial hall (3), or for the founder of a surname
 * (4).
 */
export type AltarType = 1 | 2 | 3 | 4

/** When a candle or incense was lit and when it burns out, in Unix seconds. Only the last entry of a list counts. */
export interface BurnTime {
  kaishiTime: number
  jieshuTime: number
}

/** Data of the deceased, and the offerings on their altar. */
export interface AltarState {
  /** Id of the altar. */
  jiSiTangId: Id
  /** Id of the deceased's record, needed to change the portrait. */
  id: Id
  name: string
  /** URL of the portrait. */
  icon?: string | null
  introduction: string
  /** Memorial couplet: two lines, comma-separated. */
  wanLian: string
  /** 1 if the eternal lamp is lit. */
  changMingDengEndTime?: 0 | 1
  /** 1 if a candle is lit. */
  laZhuEndTime?: 0 | 1
  jsItemsLaZhu?: BurnTime[] | null
  /** Burning times of the incense. */
  jsItemsX?: BurnTime[] | null
  /** Offerings on the plates. */
  jsItems?: { icon: string }[] | null
  /** Offerings in front of the plates. */
  jsItemYJ?: { icon: string }[] | null
  /** Offerings in the brazier. `endTime` is how long each still burns, in ms. */
  jsItemsRS?: { icon: string; endTime: number }[] | null
  jstSpouse?: HallSpouse[] | null
  /** URL of the picture of a wine jug. Only set for public halls. */
  chaJiuImg?: string
}

export interface RiteRecord {
  /** Text that names the user and the offerings. */
  item: string
  /** Formatted for display. */
  time: string
  /** Eulogy for the deceased, written by the user. */
  message?: string | null
}

/** A lamp, a candle or incense that users can buy for an altar. */
export interface AltarConsumable {
  id: Id
  name: string
  /** In yuan. */
  price: number
  /** Burning time of one piece, in hours. */
  toHour: number
  /** Kind of goods. The app only offers those with 0. */
  goodstype: number
  /** 3 eternal lamp, 6 candle, 7 incense. */
  type: 3 | 6 | 7
}

export interface AltarMusic {
  id: Id
  name: string
  /** URL of the audio file. */
  background: string
  /** 1 for the selected music. */
  moRen: 0 | 1
}

/** A festival with an optional reminder to honour the deceased. */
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

/** A day on which a hall holds a ceremony each year. */
export interface RiteDay {
  /** First date, such as "2026-04-05". The ceremony is repeated every year. */
  date: string
  remark?: string | null
}

declare module 'contract' {
  interface FamilyRoots {
    /** Altar of a memorial hall or of the founder of a surname. */
    'GET JST/queryJSTSacrifice': { request: { jstId: Id }; response: AltarState }
    /** Altar for one ancestor in an ancestral hall. `pwId` is the id of the ancestor's tablet. */
    'GET JST/querySacrifice': { request: { ctId: Id; pwId: Id }; response: AltarState }
    /** Altar for all ancestors in an ancestral hall. */
    'GET JST/querySacrificeCT': { request: { ctId: Id }; response: AltarState }
    'GET JST/queryJSTSacrificeGJG': { request: { jstId: Id }; response: AltarState }
    /** Pictures of a public hall. */
    'GET ct/queryJianZhu': { request: { id: Id }; response: { beijing: string; shibei: string; zhuozi: string } }
    'POST Item/getLXZ': { response: AltarConsumable[] }

    /** Memorial ceremonies held at an altar. */
    'GET JST/QueryJiSiJiLu': { request: { id: Id }; response: RiteRecord[] | null }
    /** Memorial ceremonies held in an ancestral hall. */
    'GET JST/QueryJiSiJiLuCT': { request: { id: Id } | { ciTangId: Id }; response: RiteRecord[] | null }
    /** Memorial ceremonies that the user `viewedUser` has held in a hall. `userId` is the caller. */
    'GET JS/queryJiSiRecord': { request: { id: Id; userId: Id; viewedUser: Id }; response: RiteRecord[] | null }
    'GET inviteDeity/queryInvitedeityJiLu': { request: { id: Id; userId: Id }; response: RiteRecord[] | null }
    /**
     * Saves a eulogy for the offerings in an order. An empty `orderId` stands for the caller's latest order without a
     * eulogy.
     */
    'POST JST/updateJiYu': { request: { orderId: Id; message: string }; response: null }
    /** Uploads a picture and returns its URL. */
    'POST imageUploadUrl': { upload: true; request: { file: Blob; user: 'test' }; response: { data: { name: string } } }
    /** Changes the portrait of the deceased (`type` 1) or of a spouse (2). `image` is the uploaded URL. */
    'GET JST/updateImage': { request: { id: Id; image: string; type: 1 | 2 }; response: null }

    /** Number of altars at which the user (`id`) can still offer free incense today. */
    'POST Songhua/gethuaUserId': { request: { id: Id }; response: number }
    /** Not 0 if the user (`id`) has offered free incense at this altar today. */
    'GET Songhua/gethuaUser': { request: { jstId: Id; ctId: Id; id: Id }; response: number }
    'POST Songhua/gethuaUserCT': { request: { id: Id; ctId: Id }; response: number }
    'POST Songhua/gosonghua': { request: { jstId: Id; ctId: Id; id: Id }; response: null }
    'POST Songhua/gosonghuaCT': { request: { id: Id; jstId: Id; ctId: Id }; response: null }

    'GET background/music': { request: { userId: Id }; response: AltarMusic[] }
    /** Selects the music for altars. `music` is its id. */
    'GET user/updateMusic': { request: { music: Id; userId: Id }; response: null }
    /** Turns the music at altars on (0) or off (1). */
    'GET user/updateYinyue': { request: { yinyue: 0 | 1 }; response: null }

    /** Returns 1 if the caller is a member of this hall and it has a ceremony today. */
    'GET JieRi/shine': { request: { id: Id; userId?: Id }; response: number | null }
    'GET JieRi/queryJieRi': { request: { ji_si_tang_id: Id }; response: Festival[] }
    'POST JieRi/updateJieRi': { request: { id: Id; jieRiId: Id; state: boolean }; response: null }
    'GET JST/queryJiSiRiRecord': { request: { ji_si_tang_id: Id; type: 1; id: 14 }; response: RiteDay[] }
    'POST JST/addJiSiRi': { request: { ji_si_tang_id: Id; date: string; type: 1 }; response: null }
    'POST JST/deleteJiSiRi': { request: { ji_si_tang_id: Id; date: string; type: 1 }; response: null }
  }
}
