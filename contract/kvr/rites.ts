import type { Id } from '../values'
import type { HallSpouse } from './halls'

/**
 * 1 memorial hall, 2 ancestral hall (the altar of a tablet or the shared one), 3 public memorial hall, 4 founder of a
 * surname.
 */
export type AltarType = 1 | 2 | 3 | 4

/** Period in which a candle or incense burns, in Unix seconds. Only the last entry of a list counts. */
export interface BurnTime {
  kaishiTime: number
  jieshuTime: number
}

/** The deceased and the offerings on an altar. Lists without entries may be missing. */
export interface AltarState {
  /** Id of the altar. */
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
  /** Burning times of the incense. */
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

export interface RiteRecord {
  /** Who has offered what. */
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

export interface AltarMusic {
  id: Id
  name: string
  /** URL of the audio file. */
  background: string
  /** 1 for the music that the user has chosen. */
  moRen: 0 | 1
}

/** A festival on which the members of a hall can be reminded of a rite. */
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
    /** Altar of a memorial hall or of the founder of a surname. */
    'GET JST/queryJSTSacrifice': { request: { jstId: Id }; response: AltarState }
    /** Altar of a tablet (`pwId`) in an ancestral hall. */
    'GET JST/querySacrifice': { request: { ctId: Id; pwId: Id }; response: AltarState }
    /** Shared altar of all tablets in an ancestral hall. */
    'GET JST/querySacrificeCT': { request: { ctId: Id }; response: AltarState }
    'GET JST/queryJSTSacrificeGJG': { request: { jstId: Id }; response: AltarState }
    /** Pictures of a public hall. */
    'GET ct/queryJianZhu': { request: { id: Id }; response: { beijing: string; shibei: string; zhuozi: string } }
    'POST Item/getLXZ': { response: AltarConsumable[] }

    /** Rites held at an altar. */
    'GET JST/QueryJiSiJiLu': { request: { id: Id }; response: RiteRecord[] | null }
    /** Rites held in an ancestral hall. Either field can contain its id. */
    'GET JST/QueryJiSiJiLuCT': { request: { id: Id } | { ciTangId: Id }; response: RiteRecord[] | null }
    /** Rites that the member `viewedUser` has held in a hall of either type. `userId` is the caller. */
    'GET JS/queryJiSiRecord': { request: { id: Id; userId: Id; viewedUser: Id }; response: RiteRecord[] | null }
    'GET inviteDeity/queryInvitedeityJiLu': { request: { id: Id; userId: Id }; response: RiteRecord[] | null }
    /**
     * Saves a eulogy for the offerings of an order. If `orderId` is empty, it belongs to the caller's last order
     * without one.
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
    /** `music` is the id of the music. */
    'GET user/updateMusic': { request: { music: Id; userId: Id }; response: null }
    /** Turns the music at altars on (0) or off (1). */
    'GET user/updateYinyue': { request: { yinyue: 0 | 1 }; response: null }

    /**
     * Returns 1 if the caller is a member of the hall and today is one of its rite days. Accepts both types of halls.
     */
    'GET JieRi/shine': { request: { id: Id; userId?: Id }; response: number | null }
    'GET JieRi/queryJieRi': { request: { ji_si_tang_id: Id }; response: Festival[] }
    'POST JieRi/updateJieRi': { request: { id: Id; jieRiId: Id; state: boolean }; response: null }
    'GET JST/queryJiSiRiRecord': { request: { ji_si_tang_id: Id; type: 1; id: 14 }; response: RiteDay[] }
    'POST JST/addJiSiRi': { request: { ji_si_tang_id: Id; date: string; type: 1 }; response: null }
    'POST JST/deleteJiSiRi': { request: { ji_si_tang_id: Id; date: string; type: 1 }; response: null }
  }
}
