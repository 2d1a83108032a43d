import type { Id } from '../values'

/** Someone asks the user to become a relative or to join a hall. Only the invited user sees it. */
export interface Invitation {
  id: Id
  /** The inviting user. */
  userId: Id
  /** May be empty; then the account stands in its place. */
  name?: string | null
  /** Phone number of the inviting user. */
  account: string
  icon?: string | null
  /** "2026-04-05 09:30:00", local time. */
  createTime: string
  /** 11 to become relatives, 12 into a memorial hall, 13 into an ancestral hall. */
  type: 11 | 12 | 13
  /** 0 pending, 1 accepted, 2 ignored. */
  state: 0 | 1 | 2
  /** "0" until the user was shown the invitation. */
  tixing: string
  /** The hall, also an ancestral one; missing for relatives. */
  ji_si_tang_id?: Id | null
  ji_si_tang_name?: string | null
}

/** What the platform tells a user. */
export interface FamilyAnnouncement {
  id: Id
  /** 0 unread; any other value: read. */
  flag: number
  text: string
  /** "2026-04-05 09:30:00" */
  time: string
}

/** What a user wrote to the platform, with its replies. */
export interface FamilyFeedback {
  content: string
  /** Shown as it is. */
  times: string
  liuYanList?: { content: string; times: string }[] | null
}

declare module 'contract' {
  interface FamilyRoots {
    /** In the order to show. */
    'POST invite/searchList': { ask: { userid: Id }; answer: Invitation[] | null }
    /** Marks these invitations as shown. */
    'GET invite/updateList': { ask: { id: Id[] }; answer: null }
    /** Answers a request to become relatives. `userid` is the inviting user, `beUserid` the invited one. */
    'GET invite/updateInvite': { ask: { id: Id; userid: Id; beUserid: Id; state: 1 | 2 }; answer: null }
    /** Answers an invitation into a memorial hall. `id` is the hall, `userId` the invited user. */
    'GET JST/addJSTUser': { ask: { id: Id; userId: Id; state: 1 | 2; inviteId: Id }; answer: null }

    /** In the order to show. */
    'GET message/searchByMid': { ask: { mid: Id }; answer: FamilyAnnouncement[] | null }
    /** Marks these announcements as read. `mid` is the user's id with a comma behind it. */
    'POST message/updateIssurTrue': { ask: { params: Id[]; mid: `${string},` }; answer: null }

    /** In the order to show. */
    'GET LiuYan/queryLiuYan': { ask: { id: Id }; answer: FamilyFeedback[] | null }
    'POST LiuYan/addLiuYan': { ask: { mid: Id; content: string; status: 0 }; answer: null }
    /** Whether there is a reply that the user hasn't read. */
    'GET LiuYan/issuerTure': { ask: { id: Id }; answer: boolean }
  }
}
