import type { Id } from '../values'

export interface FamilyUser {
  name: string
  /** URL of the profile picture. */
  icon?: string | null
  /** Music on pages with altars: 0 on, 1 off. Only set for the caller. */
  yinyue?: 0 | 1
}

export interface Relative {
  /** User id of the relative. */
  id: Id
  name: string
  icon: string
  /** Letter from A to Z under which the relative is listed. Anything else is listed under "#". */
  sort?: string | null
}

interface RelativeHallRow {
  icon: string
  /** Surname for ancestral halls, name of the deceased for memorial halls. */
  name: string
  /** Formatted for display. */
  createTimeDate: string
  relation?: string | null
  /** Name of the creator. */
  userName: string
  /** 9 if the relative created the hall, anything else if they joined it. */
  join: number
}
export interface RelativeAncestralHall extends RelativeHallRow {
  ciTangId: Id
}
/** A hall of a relative. `type` 1 is a memorial hall, anything else an ancestral hall. */
export interface RelativeMemorialHall extends RelativeHallRow {
  type: number
  ji_si_tang_id?: Id | null
  ci_tang_id?: Id | null
}

export interface RelativeProfile {
  name: string
  /** 1 male, 2 female, 0 unknown. */
  sex?: 0 | 1 | 2
  /** Phone number. */
  account: string
  /** Name of the region where the user lives. */
  addr?: string | null
  icon: string
  /** Title that depends on the number of invited friends. */
  nameRole?: string | null
  ct?: RelativeAncestralHall[] | null
  jst?: RelativeMemorialHall[] | null
}

declare module 'contract' {
  interface FamilyRoots {
    'GET user/queryUserById': { request: { userId: Id }; response: FamilyUser }
    'GET user/queryUserFamily': { request: { userId: Id }; response: Relative[] | null }
    'GET user/queryFamilyDetails': { request: { userId: Id }; response: RelativeProfile | null }

    /** `condition` is a complete phone number. Refused if no user has it. */
    'GET user/queryUser': { request: { condition: string }; response: { id: Id } | null }
    /** `sousuo` is 0 if other users can add this user. */
    'GET user/queryUserMemberOpen': { request: { userId: Id }; response: { id: Id; sousuo: number } | null }

    /** Returns `code` 500 if the two users aren't relatives. */
    'GET invite/searchByUserId1OrUserId2': { request: { userid: Id; beUserid: Id }; response: null }
    /** Invites a user to become a relative. */
    'GET invite/addInvite': {
      request: { inviteName: string; inviteUser: Id; beInviteUser: Id; beInviteUserName: string }
      response: null
    }
    'GET invite/deleteFriend': { request: { userId1: Id; userId2: Id }; response: null }
  }
}
