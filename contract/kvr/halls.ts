import type { Id } from '../values'

/** 1 member, 8 manager, 9 creator. Managers and the creator may edit the hall and invite. */
export type HallRole = 1 | 8 | 9

/** The pictures that make up a hall, ancestral or memorial. Every picture is an address. */
export interface HallScene {
  /** Empty or missing in the default scene, which stands for an id that names no hall. */
  id?: Id | null
  /** The surname for an ancestral hall. */
  name?: string
  /** Item id of the building in use. */
  buildId?: Id
  /** 20 puts a tree behind the building. */
  weizhi?: number
  building1: string
  /** The middle and the bottom tier; only ancestral halls have them. */
  building2?: string
  building3?: string
  /** The sky behind the building. */
  waijingbeijing: string
  /** The glow on rite days. */
  background: string
  /** Background and table of the tablet room. */
  neijingyibeijing?: string
  neijingyizhuozi?: string
  /** Background, portrait frame and table of the altar. */
  neijingerbeijing: string
  neijingerxiangkuang: string
  neijingerzhuozi: string
}

/** A building that a hall can stand in. */
export interface HallBuilding {
  itemId: Id
  name: string
  /** In yuan. */
  price: number
  /** 0 not owned, 1 owned, 2 in use. */
  state: 0 | 1 | 2
  architecturalDisplay: { building: string }
}

/** One member of one hall, ancestral or memorial. */
export interface HallMember {
  /** Id of the membership, not of the user. */
  id: Id
  userId: Id
  userName: string
  icon: string
  relation?: string | null
  /** 0: the user may leave the hall; any other value: the user may delete it. */
  state: number
  type: HallRole
  /** 1 on the row of the user who asks. */
  isMyCT?: 0 | 1
  /** Only in ancestral halls. */
  ciTangId?: Id
  /** Only in memorial halls. */
  jiSiTangId?: Id
  /** Users who have not yet seen this member's newest rites. */
  jsLog: Id[] | null
}

/** A suggested couplet: its upper and its lower line. */
export interface Couplet {
  shang_lian: string
  xia_lian: string
}

/** A spouse of the deceased. */
export interface HallSpouse {
  /** Missing on spouses that are not yet stored. */
  id?: Id
  name: string
  /** "1998-7-3", without leading zeros; "--" when the form was left empty. */
  wangChen: string | null
  sex?: 0 | 1
  introduction: string
  /** Province, city and district joined by "-". */
  jiGuan: string
  /** The portrait; only on the altar, like the fields below. */
  head?: string | null
  jiSiTangId?: Id
  jstDeadId?: Id
  deadTime?: string | null
}

/** A spouse as the forms send it: with the parts of the date as they were entered. */
export interface HallSpouseForm extends HallSpouse {
  wangdeas1: number | string
  wangdeas2: number | string
  wangdeas3: number | string
  /** "1998年7月3日" */
  wangdeas: string
  /** Always empty; only on spouses added while editing. */
  xianshi?: ''
}

/** The memorial hall of one deceased person. */
export interface MemorialHall {
  /** The creator. */
  userId: Id
  /** Id of the deceased's entry; goes back with every change. */
  jstDeadId: Id
  name: string
  /** 0 male, 1 female. */
  sex: 0 | 1
  /** "1998-7-3", without leading zeros; "--" when the form was left empty. */
  wangChen: string
  /** Province, city and district with nothing between them; so is `address`. */
  jiGuan: string
  address: string
  /** What the creator is to the deceased. */
  relation: string
  /** Upper and lower line of the couplet, joined by ",". */
  wanLian: string
  introduction: string
  spouses: HallSpouse[] | null
}

type MemorialHallForm = Omit<MemorialHall, 'userId' | 'jstDeadId' | 'spouses'> & { religion: '' }

/** A memorial hall in a list. */
export interface MemorialHallRow {
  ji_si_tang_id: Id
  name: string
  relation: string
  /** Name of the creator. */
  founder?: string | null
  /** Creation time, shown as it is. */
  date: string
  /** 1 the user's own hall, 0 a relative's that the user joined. */
  state: 0 | 1
  /** 1 for the hall that the memorial-hall tab shows; it comes first. */
  isCurrentCt: 0 | 1
  architecturalDisplay?: { building: string } | null
  /** The picture where `architecturalDisplay` is missing. */
  buildingIcon?: string
}

/** A hall that the platform keeps for public commemoration. */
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
  /** Id of its altar. */
  jstId: Id
}

declare module 'contract' {
  /**
   * Some paths take a hall of either kind or any altar without saying which: ancestral halls, memorial halls and the
   * altars of tablets never share an id.
   */
  interface FamilyRoots {
    /** `data` is the default scene when the user has no hall (`code` other than 200). */
    'GET JST/queryJiSiTangRecord2': { ask: { name: ''; type: 0 }; answer: MemorialHallRow[] | HallScene }
    /** `type` 0: every hall of the user, own and joined; 1: only the joined ones. `name` filters. */
    'GET JST/queryJiSiTangRecord': {
      ask: { userid: Id; name: string; type: 0 | 1 }
      answer: MemorialHallRow[] | null
    }
    'GET JST/queryJiSiTangById': { ask: { jiSiTangId: Id }; answer: MemorialHall }
    'POST JST/registerJiSiTang': {
      ask: MemorialHallForm & { userId: Id; spouses: HallSpouseForm[] | null }
      answer: null
    }
    'POST JST/updateJiSiTang': {
      ask: MemorialHallForm & { jstId: Id; jstDeadId: Id; spouses: HallSpouseForm[] }
      answer: null
    }
    'POST JST/deleteJiSiTang': { ask: { ji_si_tang_id: Id }; answer: null }
    /** Leaves a joined hall. */
    'GET JST/endJST': { ask: { id: Id }; answer: null }
    /** Also removes the spouses of tablets. `id` is empty for a spouse that was never stored. */
    'POST JST/deleteJSTSpouseById': { ask: { id: Id }; answer: null }
    'GET JST/queryWanLian': { answer: Couplet[] }
    'POST JST/setHomeDisplay': { ask: { ji_si_tang_id: Id }; answer: null }

    'GET JST/queryJstBuild': { ask: { jiSiTangId: Id }; answer: HallScene }
    'GET JST/queryBuilding': { ask: { jiSiTangId: Id }; answer: HallBuilding[] }
    /** `building` is the `itemId`. */
    'GET JST/updateBuilding': { ask: { jiSiTangId: Id; building: Id }; answer: null }

    'GET JST/queryJSTManage': { ask: { id: Id; userId?: Id }; answer: HallMember[] }
    /** `id` is the membership's. */
    'GET JST/updateJSTAdmin': { ask: { userId: Id; id: Id; type: 1 | 8 }; answer: null }
    /** `id` is the membership's. */
    'GET JST/deleteJSTManage': { ask: { id: Id }; answer: null }
    /** Refused with `msg` "发送邀请短信" or "重新发送邀请" when the number has no account yet. */
    'GET JST/addInviteJST': { ask: { userId?: Id; phone: string; id: Id }; answer: null }

    'POST GongJiGuan/selectGongjiguan': { answer: PublicHallRow[] }
    'GET GongJiGuan/selectGongjiguanId': { ask: { id: Id }; answer: PublicHall }
  }
}
