import type { Id } from '../values'

/** An invitation to become a relative or to join a hall. */
export interface Invitation {
  id: Id
  /** Id of the inviting user. */
  userId: Id
  /** Name of the inviting user. */
  name?: string | null
  /** Phone number of the inviting user. Empty unless the two are already relatives. */
  account: string
  icon?: string | null
  /** In China's time zone, such as "2026-04-05 09:30:00". */
  createTime: string
  /** 11 to become relatives, 12 to a memorial hall, 13 to an ancestral hall. */
  type: 11 | 12 | 13
  /** 0 pending, 1 accepted, 2 ignored. */
  state: 0 | 1 | 2
  /** "0" until the user has seen the invitation. */
  tixing: string
  /** Id of the memorial or ancestral hall. Missing for invitations to become relatives. */
  ji_si_tang_id?: Id | null
  ji_si_tang_name?: string | null
}

/** An announcement for the user, such as a reminder of a memorial ceremony. */
export interface FamilyAnnouncement {
  id: Id
  /** 0 if unread. */
  flag: number
  text: string
  /** Such as "2026-04-05 09:30:00". */
  time: string
}

/** A user's message to the platform, with the replies. */
export interface FamilyFeedback {
  content: string
  /** Formatted for display. */
  times: string
  liuYanList?: { content: string; times: string }[] | null
}

declare module 'contract' {
  interface FamilyRoots {
    /** In display order. */
    'POST invite/searchList': { request: { userid: Id }; response: Invitation[] | null }
    /** Marks invitations as seen. */
    'GET invite/updateList': { request: { id: Id[] }; response: null }
    /** Accepts or ignores a request to become relatives. `userid` is the inviting user, `beUserid` the invited one. */
    'GET invite/updateInvite': { request: { id: Id; userid: Id; beUserid: Id; state: 1 | 2 }; response: null }
    /** Accepts or ignores an invitation to a memorial hall. `id` identifies the hall, `userId` the invited user. */
    'GET JST/addJSTUser': { request: { id: Id; userId: Id; state: 1 | 2; inviteId: Id }; response: null }

    /** In display order. */
    'GET message/searchByMid': { request: { mid: Id }; response: FamilyAnnouncement[] | null }
    /** Marks announcements as read. `mid` is the user id followed by a comma. */
    'POST message/updateIssurTrue': { request: { params: Id[]; mid: `${string},` }; response: null }

    /** In display order. */
    'GET LiuYan/queryLiuYan': { request: { id: Id }; response: FamilyFeedback[] | null }
    'POST LiuYan/addLiuYan': { request: { mid: Id; content: string; status: 0 }; response: null }
    /** Returns whether there are unread replies. */
    'GET LiuYan/issuerTure': { request: { id: Id }; response: boolean }
  }
}
