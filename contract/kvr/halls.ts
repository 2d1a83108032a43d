import type { Id } from '../values'

/** 1 member, 8 manager, 9 creator. Managers and the creator can edit the hall and invite users. */
export type HallRole = 1 | 8 | 9

/** Pictures of an ancestral or a memorial hall, as URLs. */
export interface HallScene {
  /** Missing in the default scene, which is shown if there is no hall. */
  id?: Id | null
  /** Surname of the family, or name of the deceased. In the default scene, the title to show. */
  name?: string
  /** `itemId` of the current building. */
  buildId?: Id
  /** 20 adds a tree behind the building. */
  weizhi?: number
  building1: string
  /** Middle part of the building. Only set for ancestral halls. */
  building2?: string
  /** Bottom part of the building. Only set for ancestral halls. */
  building3?: string
  /** Background of the hall from outside. */
  waijingbeijing: string
  /** Glow on rite days. */
  background: string
  /** Background of the room with the tablets. */
  neijingyibeijing?: string
  /** Table in the room with the tablets. */
  neijingyizhuozi?: string
  /** Background of the altar. */
  neijingerbeijing: string
  /** Portrait frame on the altar. */
  neijingerxiangkuang: string
  /** Table of the altar. */
  neijingerzhuozi: string
}

export interface HallBuilding {
  itemId: Id
  name: string
  /** In yuan. */
  price: number
  /** 0 has to be bought first, 1 available, 2 in use. */
  state: 0 | 1 | 2
  architecturalDisplay: { building: string }
}

/** A membership in an ancestral or a memorial hall. */
export interface HallMember {
  /** Id of the membership, not of the user. */
  id: Id
  userId: Id
  userName: string
  icon: string
  relation?: string | null
  /** 0 if the user may only leave the hall, anything else if they may delete it. */
  state: number
  type: HallRole
  /** 1 for the caller's own membership. */
  isMyCT?: 0 | 1
  /** Only set for ancestral halls. */
  ciTangId?: Id
  /** Only set for memorial halls. */
  jiSiTangId?: Id
  /** Contains the caller's user id if their role is higher and they haven't seen this member's latest rite. */
  jsLog: Id[] | null
}

/** Both lines of a suggested couplet. */
export interface Couplet {
  shang_lian: string
  xia_lian: string
}

/** A spouse of the deceased. */
export interface HallSpouse {
  /** Missing until the spouse is saved. */
  id?: Id
  name: string
  /** Without leading zeros, such as "1998-7-3". Unknown parts are empty: "1912--", or "--" if nothing is known. */
  wangChen: string | null
  sex?: 0 | 1
  introduction: string
  /** Province, city and district joined by "-". */
  jiGuan: string
  /** URL of the portrait. */
  head?: string | null
  jiSiTangId?: Id
  jstDeadId?: Id
  deadTime?: string | null
}

export interface HallSpouseForm extends HallSpouse {
  /** Year of death, as entered. */
  wangdeas1: number | string
  /** Month of death, as entered. */
  wangdeas2: number | string
  /** Day of death, as entered. */
  wangdeas3: number | string
  /** Such as "1998年7月3日". */
  wangdeas: string
  xianshi?: ''
}

/** A deceased person's memorial hall. */
export interface MemorialHall {
  /** User id of the creator. */
  userId: Id
  /** Id of the deceased's record. The app sends it back with each change. */
  jstDeadId: Id
  name: string
  /** 0 male, 1 female. */
  sex: 0 | 1
  /** Date of death, such as "1998-7-3", "1912--" or "--". */
  wangChen: string
  /** Birthplace and address: province, city and district without a separator. */
  jiGuan: string
  address: string
  /** The creator's relationship to the deceased. */
  relation: string
  /** Both lines of the couplet, comma-separated. */
  wanLian: string
  introduction: string
  spouses: HallSpouse[] | null
}

type MemorialHallForm = Omit<MemorialHall, 'userId' | 'jstDeadId' | 'spouses'> & { religion: '' }

export interface MemorialHallRow {
  ji_si_tang_id: Id
  name: string
  relation: string
  /** Name of the creator. */
  founder?: string | null
  /** Date of creation, formatted for display. */
  date: string
  /** 1 if the user created the hall, 0 if they joined it. */
  state: 0 | 1
  /** 1 for the hall that the memorial hall tab shows. It comes first in the list. */
  isCurrentCt: 0 | 1
  architecturalDisplay?: { building: string } | null
  /** URL of the picture if `architecturalDisplay` is missing. */
  buildingIcon?: string
}

/** A public memorial hall, run by the platform. */
export interface PublicHallRow {
  ci_tang_id: Id
  name: string
  icon: string
}
export interface PublicHall {
  name: string
  icon: string
  /** Plain text. */
  content: string
  /** Id of the hall's altar. */
  jstId: Id
}

declare module 'contract' {
  /** Ancestral halls, memorial halls and altars of tablets have distinct ids, so some endpoints accept any of them. */
  interface FamilyRoots {
    /** If the user has no hall, `code` isn't 200 and `data` is the default scene. */
    'GET JST/queryJiSiTangRecord2': { request: { name: ''; type: 0 }; response: MemorialHallRow[] | HallScene }
    /** All halls of the user (`type` 0), or only those that they joined (1). `name` filters by name. */
    'GET JST/queryJiSiTangRecord': {
      request: { userid: Id; name: string; type: 0 | 1 }
      response: MemorialHallRow[] | null
    }
    'GET JST/queryJiSiTangById': { request: { jiSiTangId: Id }; response: MemorialHall }
    'POST JST/registerJiSiTang': {
      request: MemorialHallForm & { userId: Id; spouses: HallSpouseForm[] | null }
      response: null
    }
    'POST JST/updateJiSiTang': {
      request: MemorialHallForm & { jstId: Id; jstDeadId: Id; spouses: HallSpouseForm[] }
      response: null
    }
    'POST JST/deleteJiSiTang': { request: { ji_si_tang_id: Id }; response: null }
    /** Leaves a hall that the caller has joined. */
    'GET JST/endJST': { request: { id: Id }; response: null }
    /** Deletes a spouse from a memorial hall or a tablet. */
    'POST JST/deleteJSTSpouseById': { request: { id: Id }; response: null }
    'GET JST/queryWanLian': { response: Couplet[] }
    'POST JST/setHomeDisplay': { request: { ji_si_tang_id: Id }; response: null }

    'GET JST/queryJstBuild': { request: { jiSiTangId: Id }; response: HallScene }
    'GET JST/queryBuilding': { request: { jiSiTangId: Id }; response: HallBuilding[] }
    /** `building` is the `itemId` of the new building. */
    'GET JST/updateBuilding': { request: { jiSiTangId: Id; building: Id }; response: null }

    'GET JST/queryJSTManage': { request: { id: Id; userId?: Id }; response: HallMember[] }
    /** Makes a member a manager (`type` 8) or an ordinary member (1). `id` identifies the membership. */
    'GET JST/updateJSTAdmin': { request: { userId: Id; id: Id; type: 1 | 8 }; response: null }
    /** Removes a member from the hall. `id` identifies the membership. */
    'GET JST/deleteJSTManage': { request: { id: Id }; response: null }
    /**
     * Invites a user by phone number. If the number has no account, `code` is an error and `msg` is "发送邀请短信" or
     * "重新发送邀请". Users who have opened a shared link send their own number, and the inviting user as `userId`.
     */
    'GET JST/addInviteJST': { request: { userId?: Id; phone: string; id: Id }; response: null }

    'POST GongJiGuan/selectGongjiguan': { response: PublicHallRow[] }
    'GET GongJiGuan/selectGongjiguanId': { request: { id: Id }; response: PublicHall }
  }
}
