import type { Id, Listed } from '../values'

/** A discussion topic, set by the platform. */
export interface CommunityTopic {
  id: Id
  subject: string
  /** URL of the topic's picture. */
  img: string
  /** Number of users who have posted about the topic. */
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
    /** 1 if the caller follows the author. */
    attentionRelationship?: 0 | 1 | null
    /** Id needed to unfollow the author. */
    attentionId?: Id | null
  }
  vaxiSubjectEntity: Pick<CommunityTopic, 'id' | 'subject' | 'count'>
  content: string
  /** Up to 6 comma-separated URLs. */
  img?: string | null
  createDate: string
  /** Number of views. */
  click: number
  commentCount?: number | string | null
  like?: number | null
  /** The caller's like, if there is one. */
  vaxiSubjectReplyLikeEntity?: PostLike | null
  /** Only set in the list of a user's comments. */
  commentId?: Id
  comment?: string
}
export interface PostLike {
  id: Id
}

export interface CommunityComment {
  id: Id
  /** 0 for comments on the post itself, otherwise the id of the comment that started the thread. */
  parentId: Id
  content: string
  createDate?: string | null
  userEntity: CommunityWriter
  /** Author of the comment that this reply answers. */
  replyUserEntity?: Pick<CommunityWriter, 'username'> | null
  /** Number of replies to a top-level comment. */
  count?: number | null
}

/** A user's profile in the community. */
export interface CommunityPerson extends CommunityWriter {
  /** Name of the province. */
  priovinceName?: string | null
  areaName?: string | null
  /** Number of users that this user follows. */
  attentionCount?: number | null
  countFans?: number | null
  receivedLikeCount?: number | null
  /** Number of posts by this user. */
  subjectCount?: number | null
  /** Number of posts that this user has liked. */
  likeCount?: number | null
  /** Number of top-level comments by this user. */
  replyCount?: number | null
}

/** A user in the caller's list of followed users or followers. */
export interface CommunityFollow extends Partial<CommunityWriter> {
  /** 1 both follow each other, 2 only the caller follows, 3 neither, 4 only the other user follows. */
  isMutualFollow?: 1 | 2 | 3 | 4 | null
  /** Id needed to unfollow the user. */
  attentionId?: Id | null
  /** Used if there is no `id`. */
  userId?: Id
  /** Used if there is no `username`. */
  nickname?: string | null
  /** Used if there is no `header`. */
  avatar?: string | null
}

type PostSummary = Pick<CommunityPost, 'img' | 'content'>
/** A like for one of the caller's posts. */
export interface ReceivedLike {
  /** Id of the post. */
  id: Id
  likeUser: Omit<CommunityWriter, 'id'>
  /** Formatted for display. */
  time: string
  subjectReply: PostSummary
}
export interface ReceivedComment {
  /** Id of the post. */
  id: Id
  /** `createDate` is the time of the comment, formatted for display. */
  commentUser: Omit<CommunityWriter, 'id'> & { createDate: string }
  content: string
  /** 0 for a comment on the caller's post. For a reply to the caller, the id of the comment that started the thread. */
  parentId: Id
  subjectReply: PostSummary
}

declare module 'contract' {
  interface Business {
    'GET vaxisubject/list': { request: { page: number; limit: number }; response: CommunityTopic[] | null }
    'GET vaxisubject/:id': { response: CommunityTopic }

    'GET vaxisubjectreply/page': {
      request:
        /** Posts about a topic, newest first ("recent") or most popular first ("other"). */
        | { recent: 'other' | 'recent'; subjectId: Id; page: number; limit: number }
        /** Posts that a user has written (1) or liked (2). */
        | { page: number; limit: number; userId: Id; type: 1 | 2 }
        /** Posts that a user has commented on, once for each top-level comment. */
        | { page: number; limit: number; userId: Id; type: 3; parentId: 0 }
        /** Posts about any topic. */
        | { page: 1; limit: number }
      response: Listed<CommunityPost>
    }
    'GET vaxisubjectreply/:id': { response: CommunityPost }
    /** Publishes a post. `img` holds up to 6 comma-separated URLs, `content` up to 1000 characters. */
    'POST vaxisubjectreply': { request: { subjectId: Id; img: string; content: string }; response: null }

    'POST vaxisubjectreplylike': { request: { subjectReplyId: Id }; response: PostLike }
    'DELETE vaxisubjectreplylike': { request: [Id]; response: null }
    'GET vaxisubjectreplylike/received/page': {
      request: { page: number; limit: number }
      response: Listed<ReceivedLike>
    }

    /** Top-level comments on a post (`parentId` 0), or replies to a comment. */
    'GET vaxisubjectcomment/list': {
      request: { subjectReplyId: Id; parentId: Id }
      response: CommunityComment[] | null
    }
    /**
     * For replies, `parentId` is the id of the comment that started the thread, and `replyUserId` the author of the
     * answered comment.
     */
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

    'GET api/vaxi/user/getInfoById/:id': { response: CommunityPerson }
    /** The caller's followers (1), or users whom the caller follows (2). `username` filters by name, may be empty. */
    'GET vaxiattention/page': {
      request: { page: number; limit: number; username: string; type: 1 | 2 }
      response: Listed<CommunityFollow>
    }
    /** Follows a user. Returns the id needed to unfollow them. */
    'POST vaxiattention': { request: { userId: Id }; response: { id: Id } }
    'DELETE vaxiattention': { request: [Id]; response: null }
  }
}
