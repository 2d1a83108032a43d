import type { Id } from '../values'

/** A group chat among relatives. */
export interface RelativesGroup {
  id: Id
  icon: string
  /** The name that the creator gave, at most 6 characters. */
  qunName?: string | null
  /** The members' names; stands in the place of a missing name. */
  qunChengYuanName: string
}

/** The group as the user who asks sees it. */
export interface OwnGroupMembership {
  /** Id of the membership, not of the group. */
  id: Id
  /** User id of the creator, who alone renames the group and removes members. */
  author: Id
  qunName?: string | null
  /** The user's nickname in the group, at most 4 characters. */
  beizhu?: string | null
  /** Goes back unchanged with the nickname. */
  xiaoxi?: number | string | null
}

export interface RelativesGroupMember {
  id: Id
  userId: Id
  icon: string
  name: string
  /** The nickname in the group; shown instead of the name. */
  beizhu?: string | null
}

declare module 'contract' {
  interface FamilyRoots {
    'POST qinyouqun/searchByUserId': { ask: { userid: Id }; answer: RelativesGroup[] | null }
    /** A list of one; empty or missing when there is no such group. */
    'GET qinyouqun/searchByQunId': { ask: { id: Id }; answer: RelativesGroup[] | null }
    'GET qinyouqun/searchByQunXiangQing': {
      ask: { userId: Id; qunId: Id }
      answer: { qinyouqu: OwnGroupMembership; qinyouquList: RelativesGroupMember[] }
    }

    /** `userid` is the creator, `list` the other members. */
    'GET qinyouqun/createQun': { ask: { userid: Id; list: Id[] }; answer: null }
    'GET qinyouqun/addQunUser': { ask: { userId: Id[]; qunId: Id }; answer: null }
    /** Leaves the group or removes a member; when the creator leaves, the group is dissolved. */
    'GET qinyouqun/deleteByUser': { ask: { userId: Id; qunId: Id }; answer: null }
    'GET qinyouqun/updateQunName': { ask: { qunId: Id; qunName: string }; answer: null }
    /** Saves the user's nickname, which travels as `qunName`. `id` is the membership's. */
    'GET qinyouqun/updateByIdXiaoXi': {
      ask: { id: Id; qunName: string; xiaoxi?: OwnGroupMembership['xiaoxi'] }
      answer: null
    }
  }
}
