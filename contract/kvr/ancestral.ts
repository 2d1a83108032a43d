import type { Id } from '../values'
import type { HallBuilding, HallMember, HallScene, HallSpouse } from './halls'

export interface AncestralHall {
  ciTangId: Id
  /** Surname of the family, up to 3 characters. */
  name: string
  /** Province, city and district joined by "-". */
  addr: string
  /** Introduction. May contain HTML. */
  content: string
  /** User id of the creator. */
  creater: Id
  /** Name of the creator. */
  userName: string
}

export interface AncestralHallRow {
  ciTangId: Id
  name: string
  userName: string
  /** Formatted for display. */
  createTimeDate: string
  buildingIcon: string
  /** 1 for the default hall. */
  isCurrentCt: 0 | 1
}

interface TabletAltar {
  /** Place of birth. */
  addr?: string | null
  content?: string | null
  /** Memorial couplet: two lines, comma-separated. */
  wan_lian?: string | null
}

/** An ancestor's memorial tablet, shown in an ancestral hall. */
export interface Tablet {
  id: Id
  name: string
  /** Generation, 1 for the eldest. Lists are sorted by generation. */
  seniority: number
  /** Id of the father's tablet, 0 if there is none. */
  elderId: Id
  ciTangId: Id
  /** Id of the altar for this ancestor. */
  jiSiTangId: Id
  /** Date of death, such as "1998-7-3". Unknown parts are empty, as in "1912--". */
  wangChen?: string | null
  introduction?: string | null
  jst?:
    | (TabletAltar & {
        /** Days of memorial ceremonies, such as "2026-04-05,2026-10-01". */
        ji_si_days?: string | null
        /** 1 turns off the highlight for days with ceremonies. */
        bright?: number | null
      })
    | null
  junior?: number | string | null
  sex?: number | null
  state?: number | null
  type?: number | null
  birthTime?: string | null
  danChen?: string | null
  deadTime?: string | null
  head?: string | null
}

export interface TabletDetail {
  seniority: number
  name: string
  introduction: string
  /** Name of the father. */
  elderName?: string | null
  /** Date of death, such as "1998-7-3". Unknown parts are empty, as in "1912--". */
  wangChen?: string | null
  jst: TabletAltar
  /** Up to two spouses. */
  jstSpouseList?: HallSpouse[] | null
}

/** Text fields for two spouses. The fields of the second one end in "1". */
type Twice<Fields extends string> = Record<Fields | `${Fields}1`, string>

/** Fields for creating or changing a memorial tablet. Without a spouse, `spouseDate` is "--". */
interface TabletForm extends Twice<'spouseName' | 'spouseDate' | 'spouseIntroduction'> {
  name: string
  /** Date of death, such as "1998-7-3". Unknown parts are empty, as in "1912--". */
  death: string
  addr: string
  /** Memorial couplet: two lines, comma-separated. */
  wanLian: string
  /** Generation, 1 for the eldest. Empty means 1. */
  seniority: number | string
  /** Id of the father's tablet. 0 or empty if there is none. */
  elderId: Id
  introduction: string
  ctId: Id
  userId: Id
}

declare module 'contract' {
  interface FamilyRoots {
    /** Returns `code` 500 if the caller already belongs to an ancestral hall. */
    'GET ct/queryCreateCT': { response: null }
    /** Ancestral halls that the caller created (`type` 0) or joined (1). `condition` filters by name. */
    'GET ct/queryCondition': {
      request: { condition: string; type: 0 | 1; userid?: Id; id?: Id; state?: 1 }
      response: AncestralHallRow[] | null
    }
    'GET ct/queryCTById': { request: { id: Id }; response: AncestralHall }
    /** Creates an ancestral hall and pays for it from the caller's balance. */
    'GET ct/saveCT': {
      request: Pick<AncestralHall, 'name' | 'addr' | 'content' | 'creater'> & {
        payType: 3
        /** In yuan. */
        money: number
        goodsId: 9
        goodsNum: 1
        /** The caller's pay password. */
        password: string
      }
      response: null
    }
    'POST ct/updateCT': { request: Pick<AncestralHall, 'name' | 'addr' | 'content' | 'ciTangId'>; response: null }
    'GET ct/deleteCT': { request: { id: Id }; response: null }
    /** Leaves a hall that the caller has joined. */
    'GET ct/endCT': { request: { id: Id }; response: null }
    'POST ct/changeDefaultCT': { request: { ciTangId: Id }; response: null }

    /** Returns pictures of a hall. For users without a hall, `id` is " ". */
    'GET ct/queryJstBuild': { request: { id: Id }; response: HallScene }
    'GET ct/queryBuilding': { request: { id: Id }; response: HallBuilding[] }
    /** `building` is the `itemId` of the chosen `HallBuilding`. */
    'GET ct/updateBuilding': { request: { id: Id; building: Id }; response: null }

    'GET ct/queryCTManage': { request: { id: Id; userId?: Id }; response: HallMember[] }
    /** Makes a member a manager. `id` identifies the hall. */
    'GET ct/updateCTAdministrator': { request: { userId: Id; id: Id }; response: null }
    /** Turns a manager into an ordinary member. `id` identifies the hall. */
    'GET ct/updateCTCancellation': { request: { userId: Id; id: Id }; response: null }
    /** Removes a member from the hall. `id` identifies the membership. */
    'GET ct/deleteCTManage': { request: { id: Id }; response: null }
    /**
     * Invites a user by phone number on behalf of `userId`. If the number has no account, the request fails with
     * "发送邀请短信" or "重新发送邀请".
     */
    'GET ct/addInviteCT': { request: { userId: Id; phone: string; id: Id }; response: null }
    /** Accepts (`state` 1) or ignores (2) an invitation. `id` identifies the hall, `userId` the invited user. */
    'GET ct/addCTUser': { request: { id: Id; userId: Id; state: 1 | 2; inviteId: Id }; response: null }

    /** Returns `code` 500 if the hall has no memorial tablets. `fg` is 1 if the tablets glow. */
    'GET ct/queryDeadCT': { request: { id: Id; userId: Id }; response: Tablet[] | null; map: { fg?: 0 | 1 | boolean } }
    'GET ct/queryDeadDetails': { request: { id: Id }; response: TabletDetail }
    /** Adds a memorial tablet. `addr` is province, city and district without a separator. */
    'GET ct/saveDead': { request: TabletForm & Twice<'spouseArr'> & { icon: '' }; response: null }
    /** Changes a memorial tablet, but not the ancestor's father or generation. Spouses without an id are added. */
    'GET ct/updateDead': {
      request: Omit<TabletForm, 'elderId'> &
        Twice<'spouseAddr'> &
        Record<'spouseId' | 'spouseId1', Id> & { id: Id; elderId: 0 }
      response: null
    }
    'GET ct/deleteBrand': { request: { userId: Id; id: Id; ctId: Id }; response: null }
  }
}
