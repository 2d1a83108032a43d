import type { Id } from '../values'
import type { HallBuilding, HallMember, HallScene, HallSpouse } from './halls'

export interface AncestralHall {
  ciTangId: Id
  /** Surname, up to 3 characters. */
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
  /** 1 for the hall that the ancestral hall tab shows, if the caller has created it. It comes first in the list. */
  isCurrentCt: 0 | 1
}

/** Further texts about the ancestor of a tablet. */
interface TabletAltar {
  /** Place of birth. */
  addr?: string | null
  content?: string | null
  /** Both lines of the couplet, comma-separated. */
  wan_lian?: string | null
}

/** An ancestor's tablet on the wall of an ancestral hall. */
export interface Tablet {
  id: Id
  name: string
  /** Generation, 1 for the eldest. Lists are sorted by generation. */
  seniority: number
  /** Id of the father's tablet in the generation above, or 0. */
  elderId: Id
  ciTangId: Id
  /** Id of the tablet's altar. */
  jiSiTangId: Id
  /**
   * Date of death without leading zeros, such as "1998-7-3". Unknown parts are empty: "1912--", or "--" if nothing is
   * known.
   */
  wangChen?: string | null
  introduction?: string | null
  jst?:
    | (TabletAltar & {
        /** Comma-separated rite days, such as "2026-04-05,2026-10-01". */
        ji_si_days?: string | null
        /** 0 if the tablet glows on its rite days. */
        bright?: number | null
      })
    | null
  /** This field and the following ones aren't used by the app. */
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
  /** Date of death, such as "1998-7-3", "1912--" or "--". */
  wangChen?: string | null
  jst: TabletAltar
  /** Up to two spouses. */
  jstSpouseList?: HallSpouse[] | null
}

/** Fields for two spouses. Those of the second end in "1". */
type Twice<Fields extends string> = Record<Fields | `${Fields}1`, string>

/** Common fields of new and changed tablets. For a missing spouse, the texts are empty and the date is "--". */
interface TabletForm extends Twice<'spouseName' | 'spouseDate' | 'spouseIntroduction'> {
  name: string
  /** Date of death, such as "1998-7-3", "1912--" or "--". */
  death: string
  addr: string
  /** Both lines of the couplet, comma-separated. */
  wanLian: string
  /** Generation. Empty for the first tablet of a hall. */
  seniority: number | string
  /** Id of the father's tablet: 0 for the first generation, empty for the first tablet of a hall. */
  elderId: Id
  introduction: string
  ctId: Id
  userId: Id
}

declare module 'contract' {
  interface FamilyRoots {
    /** Returns `code` 500 if the caller has created or joined an ancestral hall, otherwise 200. */
    'GET ct/queryCreateCT': { response: null }
    /** Ancestral halls that the caller created (`type` 0) or joined (1). `condition` filters by name. */
    'GET ct/queryCondition': {
      request: { condition: string; type: 0 | 1; userid?: Id; id?: Id; state?: 1 }
      response: AncestralHallRow[] | null
    }
    'GET ct/queryCTById': { request: { id: Id }; response: AncestralHall }
    /** Creates a hall and pays for it from the balance. */
    'GET ct/saveCT': {
      request: Pick<AncestralHall, 'name' | 'addr' | 'content' | 'creater'> & {
        payType: 3
        /** In yuan, as shown to the caller. */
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

    /** Pictures of a hall. If the user has no hall, the app sends " " as the `id` and gets the default scene. */
    'GET ct/queryJstBuild': { request: { id: Id }; response: HallScene }
    'GET ct/queryBuilding': { request: { id: Id }; response: HallBuilding[] }
    /** `building` is the `itemId` of the new building. */
    'GET ct/updateBuilding': { request: { id: Id; building: Id }; response: null }

    'GET ct/queryCTManage': { request: { id: Id; userId?: Id }; response: HallMember[] }
    /** Makes a member a manager. `id` identifies the hall. */
    'GET ct/updateCTAdministrator': { request: { userId: Id; id: Id }; response: null }
    /** Turns a manager into an ordinary member. `id` identifies the hall. */
    'GET ct/updateCTCancellation': { request: { userId: Id; id: Id }; response: null }
    /** Removes a member from the hall. `id` identifies the membership. */
    'GET ct/deleteCTManage': { request: { id: Id }; response: null }
    /**
     * Invites a user by phone number. If the number has no account, `code` is an error and `msg` is "发送邀请短信" or
     * "重新发送邀请". Users who have opened a shared link send their own number, and the inviting user as `userId`.
     */
    'GET ct/addInviteCT': { request: { userId: Id; phone: string; id: Id }; response: null }
    /** Accepts (`state` 1) or ignores (2) an invitation. `id` identifies the hall, `userId` the invited user. */
    'GET ct/addCTUser': { request: { id: Id; userId: Id; state: 1 | 2; inviteId: Id }; response: null }

    /** Returns `code` 500 if the hall has no tablets. `fg` is 1 if the wall of tablets glows. */
    'GET ct/queryDeadCT': { request: { id: Id; userId: Id }; response: Tablet[] | null; map: { fg?: 0 | 1 | boolean } }
    'GET ct/queryDeadDetails': { request: { id: Id }; response: TabletDetail }
    /** `addr` is province, city and district without a separator. */
    'GET ct/saveDead': { request: TabletForm & Twice<'spouseArr'> & { icon: '' }; response: null }
    /** Doesn't change the father or the generation. Spouses without an id are added. */
    'GET ct/updateDead': {
      request: Omit<TabletForm, 'elderId'> &
        Twice<'spouseAddr'> &
        Record<'spouseId' | 'spouseId1', Id> & { id: Id; elderId: 0 }
      response: null
    }
    'GET ct/deleteBrand': { request: { userId: Id; id: Id; ctId: Id }; response: null }
  }
}
