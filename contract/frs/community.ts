import type { Id, Listed } from '../values'

/** A discussion topic, set by the platform. */
export interface CommunityTopic {
  id: Id
  subject: string
  /** URL of the cover. */
  img: string
  /** Number of users who have posted about it. */
  count?: number | null
  isHot?: 0 | 1 | null
}

export interface CommunityWriter {
  id: Id
  header?: string | null
  username: string
}

export interface CommunityPost {
  id: Id
  userId: Id
  userEntity: CommunityWriter & {
    createDate?: string | null
    /** 1 if the caller follows the author. Delete `attentionId` to unfollow. */
    attentionRelationship?: 0 | 1 | null
    attentionId?: Id | null
  }
  vaxiSubjectEntity: Pick<CommunityTopic, 'id' | 'subject' | 'count'>
  content: string
  /** Up to 6 comma-separated URLs. */
  img?: string | null
  createDate: string
  /** Number of views by other users. */
  click: number
  commentCount?: number | string | null
  like?: number | null
  /** The caller's like, if there is one. */
  vaxiSubjectReplyLikeEntity?: PostLike | null
  /** The user's comment. Only set in the list of posts that a user has commented on. */
  commentId?: Id
  comment?: string
}
export interface PostLike {
  id: Id
}

export interface CommunityComment {
  id: Id
  /** 0 for a top-level comment. For a reply, the id of the top-level comment of its thread. */
  parentId: Id
  content: string
  createDate?: string | null
  userEntity: CommunityWriter
  /** Author of the comment or reply that this one answers. Only set in threads. */
  replyUserEntity?: Pick<CommunityWriter, 'username'> | null
  /** Number of replies to a top-level comment. 0 or missing for replies. */
  count?: number | null
}

/** A user's page in the community. Missing counts are 0. */
export interface CommunityPerson extends CommunityWriter {
  /** Name of the province. */
  priovinceName?: string | null
  areaName?: string | null
  /** Number of users they follow, and of their followers. */
  attentionCount?: number | null
  countFans?: number | null
  receivedLikeCount?: number | null
  /** Number of posts that they have written, liked and commented on. */
  subjectCount?: number | null
  likeCount?: number | null
  replyCount?: number | null
}

/** A user in the caller's list of followed users or followers. */
export interface CommunityFollow extends Partial<CommunityWriter> {
  /** 1 mutual, 2 the caller follows them, 3 neither, 4 they follow the caller. */
  isMutualFollow?: 1 | 2 | 3 | 4 | null
  /** Id of the follow. Delete it to unfollow the user. */
  attentionId?: Id | null
  /** Used if `id`, `username` or `header` is missing. */
  userId?: Id
  nickname?: string | null
  avatar?: string | null
}

type PostInShort = Pick<CommunityPost, 'img' | 'content'>
/** A like for one of the caller's posts. `id` identifies the post, as in `ReceivedComment`. */
export interface ReceivedLike {
  id: Id
  likeUser: Omit<CommunityWriter, 'id'>
  /** Formatted for display. */
  time: string
  subjectReply: PostInShort
}
export interface ReceivedComment {
  id: Id
  /** `createDate` is the time of the comment, formatted for display. */
  commentUser: Omit<CommunityWriter, 'id'> & { createDate: string }
  content: string
  /**
   * For a reply to the caller, the id of the top-level comment of its thread. 0 for any other comment on the caller's
   * post.
   */
  parentId: Id
  subjectReply: PostInShort
}

declare module 'contract' {
  interface Business {
    'GET vaxisubject/list': { request: { page: number; limit: number }; response: CommunityTopic[] | null }
    'GET vaxisubject/:id': { response: CommunityTopic }

    /**
     * `recent` sorts the posts about a topic: "other" puts those with the most likes and comments first, "recent" the
     * newest. `type` selects posts that a user has written (1), liked (2) or commented on (3). Without either, returns
     * all posts.
     */
    'GET vaxisubjectreply/page': {
      request:
        | { recent: 'other' | 'recent'; subjectId: Id; page: number; limit: number }
        | { page: number; limit: number; userId: Id; type: 1 | 2 }
        | { page: number; limit: number; userId: Id; type: 3; parentId: 0 }
        | { page: 1; limit: number }
      response: Listed<CommunityPost>
    }
    'GET vaxisubjectreply/:id': { response: CommunityPost }
    /** Up to 1000 characters and 6 comma-separated URLs of pictures. */
    'POST vaxisubjectreply': { request: { subjectId: Id; img: string; content: string }; response: null }

    'POST vaxisubjectreplylike': { request: { subjectReplyId: Id }; response: PostLike }
    'DELETE vaxisubjectreplylike': { request: [Id]; response: null }
    'GET vaxisubjectreplylike/received/page': {
      request: { page: number; limit: number }
      response: Listed<ReceivedLike>
    }

    /** All top-level comments of a post (`parentId` 0), or all replies in a thread. */
    'GET vaxisubjectcomment/list': {
      request: { subjectReplyId: Id; parentId: Id }
      response: CommunityComment[] | null
    }
    /** `replyUserId` is the author of the answered comment or reply. */
    'POST vaxisubjectcomment': {
      request: { level: 0; subjectReplyId: Id; content: string } & (
        { parentId: 0; replyUserId?: undefined } | { parentId: Id; replyUserId: Id }
      )
      response: null
    }
    'DELETE vaxisubjectcomment': { request: [Id]; response: null }
    'GET vaxisubjectcomment/received/page': {
      request: { page: number; limit: number }
      response: Listed<ReceivedComment>
    }

    /** Returns a user's community page. Chats also use it for the other user's name and profile picture. */
    'GET api/vaxi/user/getInfoById/:id': { response: CommunityPerson }
    /** The caller's followers (1), or the users they follow (2). `username` filters by name and may be empty. */
    'GET vaxiattention/page': {
      request: { page: number; limit: number; username: string; type: 1 | 2 }
      response: Listed<CommunityFollow>
    }
    /** Returns the id that is needed to unfollow. */
    'POST vaxiattention': { request: { userId: Id }; response: { id: Id } }
    'DELETE vaxiattention': { request: [Id]; response: null }
  }
}
