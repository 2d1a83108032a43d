import type { Id } from '../values'

/** What anyone may know of a user of the mini-app. */
export interface FamilyUser {
  name: string
  /** Address of the avatar. */
  icon?: string | null
  /** 0 the altar plays music, 1 it is silent. */
  yinyue?: 0 | 1
}

/** A row of the user's relatives. */
export interface Relative {
  /** The relative's user id. */
  id: Id
  name: string
  icon: string
  /** The initial under which the name is listed; whatever isn't one letter goes under "#". */
  sort?: string | null
}

interface RelativeHallRow {
  icon: string
  /** An ancestral hall's surname, or the name of the person that a memorial hall is for. */
  name: string
  /** Shown as it is. */
  createTimeDate: string
  relation?: string | null
  /** Name of the creator. */
  userName: string
  /** 9 the relative created the hall; any other value: joined it. */
  join: number
}
export interface RelativeAncestralHall extends RelativeHallRow {
  ciTangId: Id
}
/** `type` 1 is a memorial hall; any other one stands for the ancestral hall that it belongs to. */
export interface RelativeMemorialHall extends RelativeHallRow {
  type: number
  ji_si_tang_id?: Id | null
  ci_tang_id?: Id | null
}

/** A person's card: open to relatives, and to whoever found the person by phone number. */
export interface RelativeProfile {
  name: string
  /** 1 male, 2 female; 0 unknown. */
  sex?: 0 | 1 | 2
  /** The phone number. */
  account: string
  /** The region as text. */
  addr?: string | null
  icon: string
  /** The title that the person earned by inviting friends. */
  nameRole?: string | null
  ct?: RelativeAncestralHall[] | null
  jst?: RelativeMemorialHall[] | null
}

declare module 'contract' {
  interface FamilyRoots {
    'GET user/queryUserById': { ask: { userId: Id }; answer: FamilyUser }
    'GET user/queryUserFamily': { ask: { userId: Id }; answer: Relative[] | null }
    'GET user/queryFamilyDetails': { ask: { userId: Id }; answer: RelativeProfile | null }

    /** `condition` is a whole phone number; `code` other than 200 and `msg` when nobody has it. */
    'GET user/queryUser': { ask: { condition: string }; answer: { id: Id } | null }
    /** `sousuo` 0: others may add this user; any other value: they may not. */
    'GET user/queryUserMemberOpen': { ask: { userId: Id }; answer: { id: Id; sousuo: number } | null }

    /** `code` 500 while the two aren't relatives. */
    'GET invite/searchByUserId1OrUserId2': { ask: { userid: Id; beUserid: Id }; answer: null }
    /** Asks someone to become a relative. `msg` is shown either way. */
    'GET invite/addInvite': {
      ask: { inviteName: string; inviteUser: Id; beInviteUser: Id; beInviteUserName: string }
      answer: null
    }
    'GET invite/deleteFriend': { ask: { userId1: Id; userId2: Id }; answer: null }
  }
}
