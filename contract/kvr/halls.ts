import type { Id } from '../values'

/** 1 member, 8 manager, 9 creator. Managers and the creator can edit the hall and invite users. */
export type HallRole = 1 | 8 | 9

/** Pictures of an ancestral or a memorial hall, as URLs. */
export interface HallScene {
  /** Id of the hall. Missing in the default pictures. */
  id?: Id | null
  /** Surname of the family, or name of the deceased. */
  name?: string
  /** `itemId` of the hall's `HallBuilding`. */
  buildId?: Id
  /** 20 adds a tree behind the building. */
  weizhi?: number
  building1: string
  /** URL of the building's middle part. Only set for ancestral halls. */
  building2?: string
  /** URL of the building's bottom part. Only set for ancestral halls. */
  building3?: string
  /** Background behind the building. */
  waijingbeijing: string
  /** Glow around the building. */
  background: string
  /** Background of the room with the ancestors' memorial tablets. */
  neijingyibeijing?: string
  /** Table in the room with the ancestors' memorial tablets. */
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
  /** 0 not bought yet, 1 available, 2 in use. */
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
  /** 0 if the member can leave the hall but not delete it. */
  state: number
  type: HallRole
  /** 1 for the caller's own membership. */
  isMyCT?: 0 | 1
  /** Only set for ancestral halls. */
  ciTangId?: Id
  /** Only set for memorial halls. */
  jiSiTangId?: Id
  /** Contains the caller's user id if this member has held a ceremony that the caller can view but hasn't seen yet. */
  jsLog: Id[] | null
}

/** A suggested memorial couplet. */
export interface Couplet {
  shang_lian: string
  xia_lian: string
}

/** A spouse of the deceased. */
export interface HallSpouse {
  /** Missing until the spouse is saved. */
  id?: Id
  name: string
  /** Date of death, such as "1998-7-3". Unknown parts are empty, as in "1912--". */
  wangChen: string | null
  sex?: 0 | 1
  introduction: string
  /** Birthplace: province, city and district, joined by "-". */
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
  /** Date of death, such as "1998年7月3日". */
  wangdeas: string
  xianshi?: ''
}

/** A deceased person's memorial hall. */
export interface MemorialHall {
  /** User id of the creator. */
  userId: Id
  /** Id of the record about the deceased. */
  jstDeadId: Id
  name: string
  /** 0 male, 1 female. */
  sex: 0 | 1
  /** Date of death, such as "1998-7-3". Unknown parts are empty, as in "1912--". */
  wangChen: string
  /** Birthplace. Like `address`, it is province, city and district without a separator. */
  jiGuan: string
  address: string
  /** The creator's relationship to the deceased. */
  relation: string
  /** Memorial couplet: two lines, comma-separated. */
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
  /** 1 for the hall shown in the mini-app's memorial hall tab. */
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
  interface FamilyRoots {
    /**
     * Returns the caller's memorial halls. If there are none, `code` isn't 200 and `data` contains default pictures.
     */
    'GET JST/queryJiSiTangRecord2': { request: { name: ''; type: 0 }; response: MemorialHallRow[] | HallScene }
    /** All memorial halls of the user (`type` 0), or only those that they joined (1). `name` filters by name. */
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
    /** Deletes a spouse of the deceased. */
    'POST JST/deleteJSTSpouseById': { request: { id: Id }; response: null }
    'GET JST/queryWanLian': { response: Couplet[] }
    'POST JST/setHomeDisplay': { request: { ji_si_tang_id: Id }; response: null }

    'GET JST/queryJstBuild': { request: { jiSiTangId: Id }; response: HallScene }
    'GET JST/queryBuilding': { request: { jiSiTangId: Id }; response: HallBuilding[] }
    /** `building` is the `itemId` of the chosen `HallBuilding`. */
    'GET JST/updateBuilding': { request: { jiSiTangId: Id; building: Id }; response: null }

    'GET JST/queryJSTManage': { request: { id: Id; userId?: Id }; response: HallMember[] }
    /** Makes a member a manager (`type` 8) or an ordinary member (1). `id` identifies the membership. */
    'GET JST/updateJSTAdmin': { request: { userId: Id; id: Id; type: 1 | 8 }; response: null }
    /** Removes a member from the hall. `id` identifies the membership. */
    'GET JST/deleteJSTManage': { request: { id: Id }; response: null }
    /**
     * Invites a user by phone number on behalf of `userId`. If the number has no account, the request fails with
     * "发送邀请短信" or "重新发送邀请".
     */
    'GET JST/addInviteJST': { request: { userId?: Id; phone: string; id: Id }; response: null }

    'POST GongJiGuan/selectGongjiguan': { response: PublicHallRow[] }
    'GET GongJiGuan/selectGongjiguanId': { request: { id: Id }; response: PublicHall }
  }
}
