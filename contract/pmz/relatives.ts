import type { Id } from '../values'

/** A member of a parent's family group, or a user invited to it. */
export interface Relative {
  id: Id
  /** User id of the parent who owns the group. */
  userId: Id
  /** User id of the relative. */
  createId: Id
  /** 0 invited, 1 member, 2 refused. */
  status: 0 | 1 | 2
  /** URL of the relative's profile picture. */
  userImg?: string | null
  /** Name of the relative. */
  nickName?: string | null
  /** URL of the parent's profile picture. */
  headImg?: string | null
  /** Name of the parent. */
  createName?: string | null
}

/** A user found by name or phone number. */
export interface RelativeToInvite {
  buyerUserId: Id
  name: string
  phone: string
  headImage?: string | null
  /** State in the caller's group: 0 invited, 1 member, 2 refused, 4 not invited. */
  state: 0 | 1 | 2 | 4
}

declare module 'contract' {
  interface Children {
    'POST /pmzBabyRelatives/selectList': {
      request: {
        /** The caller's id, to list the members of the caller's family group (`status` 1) or invited users (0). */
        userId?: Id
        /** The caller's id, to list the family groups that the caller has joined (`status` 1) or is invited to (0). */
        createId?: Id
        status: 0 | 1
        phoneOrNickName?: string
      }
      response: Relative[]
    }
    /** Accepts (1) or refuses (2) an invitation. */
    'POST /pmzBabyRelatives/update': { request: { id: Id; status: 1 | 2 }; response: null }
    /** Removes a relative from a family group. The request body is the id of the `Relative` as a plain string. */
    'POST /pmzBabyRelatives/delete': { request: string; response: null }
    'POST /user/selectByRelatives': {
      request: { pageNo: number; pageSize: number; name: string }
      response: { list: RelativeToInvite[]; total: number }
    }
    /** `userId` is the invited user. */
    'POST /pmzBabyRelatives/invitationSave': { request: { userId: Id }; response: null }
    /** Invites the user `createId` again after a refusal. */
    'POST /pmzBabyRelatives/updateByUserId': { request: { createId: Id; status: 0 }; response: null }
  }
}
