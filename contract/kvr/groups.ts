import type { Id } from '../values'

/** A group chat of relatives. */
export interface RelativesGroup {
  id: Id
  icon: string
  /** Name set by the owner, up to 6 characters. */
  qunName?: string | null
  /** Names of the members. Shown if the group has no name. */
  qunChengYuanName: string
}

export interface OwnGroupMembership {
  /** Id of the membership, not of the group. */
  id: Id
  /** User id of the owner. */
  author: Id
  qunName?: string | null
  /** The caller's nickname in the group, up to 4 characters. */
  beizhu?: string | null
  xiaoxi?: number | string | null
}

export interface RelativesGroupMember {
  id: Id
  userId: Id
  icon: string
  name: string
  /** Nickname in the group. Shown instead of the name. */
  beizhu?: string | null
}

declare module 'contract' {
  interface FamilyRoots {
    'POST qinyouqun/searchByUserId': { request: { userid: Id }; response: RelativesGroup[] | null }
    /** Returns a list with only this group, or an empty one if the caller isn't a member. */
    'GET qinyouqun/searchByQunId': { request: { id: Id }; response: RelativesGroup[] | null }
    'GET qinyouqun/searchByQunXiangQing': {
      request: { userId: Id; qunId: Id }
      response: { qinyouqu: OwnGroupMembership; qinyouquList: RelativesGroupMember[] }
    }

    /** `userid` identifies the creator, `list` holds the ids of the other members. */
    'GET qinyouqun/createQun': { request: { userid: Id; list: Id[] }; response: null }
    'GET qinyouqun/addQunUser': { request: { userId: Id[]; qunId: Id }; response: null }
    /** Leaves the group or removes a member. If the owner leaves, the group is deleted. */
    'GET qinyouqun/deleteByUser': { request: { userId: Id; qunId: Id }; response: null }
    'GET qinyouqun/updateQunName': { request: { qunId: Id; qunName: string }; response: null }
    /** `qunName` is the caller's nickname in the group, `id` the id of their membership. */
    'GET qinyouqun/updateByIdXiaoXi': {
      request: { id: Id; qunName: string; xiaoxi?: OwnGroupMembership['xiaoxi'] }
      response: null
    }
  }
}
