import type { Id } from '../values'

/** A relative in a parent's family group, or invited to it. */
export interface Relative {
  id: Id
  /** The parent whose group it is. */
  userId: Id
  /** The relative, who answers the invitation. */
  createId: Id
  /** 0 invited, 1 a member, 2 refused. */
  status: 0 | 1 | 2
  /** The relative's picture and name, in the parent's own list. */
  userImg?: string | null
  nickName?: string | null
  /** The parent's picture and name, in the relative's lists. */
  headImg?: string | null
  createName?: string | null
}

/** A user found by name or phone number, who may be invited. */
export interface RelativeToInvite {
  buyerUserId: Id
  name: string
  phone: string
  headImage?: string | null
  /** In the asking user's group: 0 invited, 1 a member, 2 refused, 4 not invited yet. */
  state: 0 | 1 | 2 | 4
}

declare module 'contract' {
  interface Children {
    'POST /pmzBabyRelatives/selectList': {
      ask: {
        /** The user's own group. Either this or `createId`. */
        userId?: Id
        /** The groups that the user is in, or is invited to. */
        createId?: Id
        status: 0 | 1
        phoneOrNickName?: string
      }
      answer: Relative[]
    }
    /** The relative's answer: 1 agrees, 2 refuses. */
    'POST /pmzBabyRelatives/update': { ask: { id: Id; status: 1 | 2 }; answer: null }
    /** Either side ends it. Asked with the id of the `Relative` as bare text. */
    'POST /pmzBabyRelatives/delete': { ask: string; answer: null }
    'POST /user/selectByRelatives': {
      ask: { pageNo: number; pageSize: number; name: string }
      answer: { list: RelativeToInvite[]; total: number }
    }
    /** `userId`: who is invited. */
    'POST /pmzBabyRelatives/invitationSave': { ask: { userId: Id }; answer: null }
    /** Invites someone who refused once more. */
    'POST /pmzBabyRelatives/updateByUserId': { ask: { createId: Id; status: 0 }; answer: null }
  }
}
