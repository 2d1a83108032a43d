import type { Id } from '../values'
import type { HallBuilding, HallMember, HallScene, HallSpouse } from './halls'

/** The hall of a clan. */
export interface AncestralHall {
  ciTangId: Id
  /** The surname, up to 3 characters; pages add "氏祠堂". */
  name: string
  /** Province, city and district joined by "-". */
  addr: string
  /** The introduction; it may hold markup. */
  content: string
  /** The creator's user id. */
  creater: Id
  /** The creator's name. */
  userName: string
}

/** An ancestral hall in a list. */
export interface AncestralHallRow {
  ciTangId: Id
  name: string
  userName: string
  /** Shown as it is. */
  createTimeDate: string
  buildingIcon: string
  /** 1 for the hall that the ancestral-hall tab shows; it comes first. */
  isCurrentCt: 0 | 1
}

/** What the altar of a tablet says about the deceased. */
interface TabletAltar {
  /** Birthplace. */
  addr?: string | null
  content?: string | null
  /** Upper and lower line of the couplet, joined by ",". */
  wan_lian?: string | null
}

/** One ancestor on the wall of an ancestral hall. */
export interface Tablet {
  id: Id
  name: string
  /** The generation; 1 is the eldest. The wall's list is sorted by it. */
  seniority: number
  /** The father's tablet, one generation up; 0 for none. */
  elderId: Id
  ciTangId: Id
  /** Id of the tablet's own altar. */
  jiSiTangId: Id
  /** Date of death: "1998-7-3", without leading zeros; "--" when the form was left empty. */
  wangChen?: string | null
  introduction?: string | null
  jst?:
    | (TabletAltar & {
        /** Rite days, "2026-4-5,2026-10-1". */
        ji_si_days?: string | null
        /** 0: the tablet glows on its rite days. */
        bright?: number | null
      })
    | null
  /** Kept by the backend; no page shows or sends them. */
  junior?: number | string | null
  sex?: number | null
  state?: number | null
  type?: number | null
  birthTime?: string | null
  danChen?: string | null
  deadTime?: string | null
  head?: string | null
}

/** One tablet as its own page shows it. */
export interface TabletDetail {
  seniority: number
  name: string
  introduction: string
  /** The father's name. */
  elderName?: string | null
  /** As on the tablet. */
  wangChen?: string | null
  jst: TabletAltar
  /** Pages show and send the first two. */
  jstSpouseList?: HallSpouse[] | null
}

/** Fields of two spouses: the first under the plain names, the second with "1" behind them. */
type Twice<Fields extends string> = Record<Fields | `${Fields}1`, string>

/** What both forms of a tablet send. Spouses that aren't there have empty texts and the date "--". */
interface TabletForm extends Twice<'spouseName' | 'spouseDate' | 'spouseIntroduction'> {
  name: string
  /** Date of death, as in `wangChen`. */
  death: string
  addr: string
  /** Upper and lower line of the couplet, joined by ",". */
  wanLian: string
  /** Empty for the first tablet of a hall. */
  seniority: number | string
  /** The father's tablet; 0 in the first generation, empty for the first tablet of a hall. */
  elderId: Id
  introduction: string
  ctId: Id
  userId: Id
}

declare module 'contract' {
  interface FamilyRoots {
    /** `code` 200: there is no hall to enter yet; 500: there is one. */
    'GET ct/queryCreateCT': { answer: null }
    /** `type` 0: halls that the user created; 1: halls that the user joined. `condition` filters by name. */
    'GET ct/queryCondition': {
      ask: { condition: string; type: 0 | 1; userid?: Id; id?: Id; state?: 1 }
      answer: AncestralHallRow[] | null
    }
    'GET ct/queryCTById': { ask: { id: Id }; answer: AncestralHall }
    /** A hall is bought as goods 9 from the balance. */
    'GET ct/saveCT': {
      ask: Pick<AncestralHall, 'name' | 'addr' | 'content' | 'creater'> & {
        payType: 3
        /** In yuan, as the payer has read it. */
        money: number
        goodsId: 9
        goodsNum: 1
        /** The payer's own pay password. */
        password: string
      }
      answer: null
    }
    'POST ct/updateCT': { ask: Pick<AncestralHall, 'name' | 'addr' | 'content' | 'ciTangId'>; answer: null }
    'GET ct/deleteCT': { ask: { id: Id }; answer: null }
    /** Leaves a joined hall. */
    'GET ct/endCT': { ask: { id: Id }; answer: null }
    'POST ct/changeDefaultCT': { ask: { ciTangId: Id }; answer: null }

    /** An `id` that names no hall, such as " ", answers the default scene. */
    'GET ct/queryJstBuild': { ask: { id: Id }; answer: HallScene }
    'GET ct/queryBuilding': { ask: { id: Id }; answer: HallBuilding[] }
    /** `building` is the `itemId`. */
    'GET ct/updateBuilding': { ask: { id: Id; building: Id }; answer: null }

    'GET ct/queryCTManage': { ask: { id: Id; userId?: Id }; answer: HallMember[] }
    /** Makes a member a manager; `id` is the hall's. */
    'GET ct/updateCTAdministrator': { ask: { userId: Id; id: Id }; answer: null }
    /** Makes a manager a member again; `id` is the hall's. */
    'GET ct/updateCTCancellation': { ask: { userId: Id; id: Id }; answer: null }
    /** `id` is the membership's. */
    'GET ct/deleteCTManage': { ask: { id: Id }; answer: null }
    /**
     * Refused with `msg` "发送邀请短信" or "重新发送邀请" when the number has no account yet. `userId` invites; who has
     * followed a card of the hall asks with their own number.
     */
    'GET ct/addInviteCT': { ask: { userId: Id; phone: string; id: Id }; answer: null }
    /** Answers an invitation: `state` 1 accepts, 2 ignores. `id` is the hall, `userId` the invited user. */
    'GET ct/addCTUser': { ask: { id: Id; userId: Id; state: 1 | 2; inviteId: Id }; answer: null }

    /** `code` 500 while the hall has no tablet. `fg` 1: the whole wall glows. */
    'GET ct/queryDeadCT': { ask: { id: Id; userId: Id }; answer: Tablet[] | null; map: { fg?: 0 | 1 | boolean } }
    'GET ct/queryDeadDetails': { ask: { id: Id }; answer: TabletDetail }
    /** Here the deceased's `addr` has nothing between province, city and district. */
    'GET ct/saveDead': { ask: TabletForm & Twice<'spouseArr'> & { icon: '' }; answer: null }
    /** The father and the generation stay as they are. Spouses without an id are new. */
    'GET ct/updateDead': {
      ask: Omit<TabletForm, 'elderId'> &
        Twice<'spouseAddr'> &
        Record<'spouseId' | 'spouseId1', Id> & { id: Id; elderId: 0 }
      answer: null
    }
    'GET ct/deleteBrand': { ask: { userId: Id; id: Id; ctId: Id }; answer: null }
  }
}
