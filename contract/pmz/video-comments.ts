import type { Id } from '../values'

/** A comment on a video, or a reply. */
export interface VideoComment {
  id: Id
  userId: Id
  userName: string
  userImg?: string | null
  /** Emoji are names in square brackets, such as "[比心]". */
  content: string
  /** Such as "2024-05-12 10:30:00". */
  createTime: string
  /** Set by the app if the user has just written the comment. */
  time?: '刚刚'
  /** 1 if the caller has liked it. */
  isLike: 0 | 1
  likeCount?: number | null
  /** Number of replies. Missing if this is a reply. */
  childrenNum?: number | null
  /** For replies, the id of the first comment in the thread. Otherwise 0 or missing. */
  parentId?: Id | null
  /** Name of the user to whom the reply is addressed. Missing if that user started the thread. */
  replyUserName?: string | null
}

declare module 'contract' {
  interface Children {
    /** All top-level comments on a video (`parentId` 0), or all replies to a comment (`videoId` `null`). */
    'POST /pmzVideoComment/selectTree': {
      request: { parentId: Id | 0; videoId: Id | null }
      response: { list: VideoComment[]; total: number }
    }
    'POST /pmzVideoComment/save': {
      request: {
        content: string
        videoId: Id
        userId: Id
        userName: string
        userImg?: string | null
        /** For replies, the id of the first comment in the thread. */
        parentId?: Id
        /** Id of the user whose reply is answered. Only set for replies to replies. */
        replyUserId?: Id | null
        replyUserName?: string | null
      }
      response: { id: Id }
    }
    /** The request body is the id of the comment as a plain string. */
    'POST /pmzVideoComment/delete': { request: string; response: null }
    /** `userId` is the user who likes the comment. */
    'POST /pmzVideoCommentLike/save': { request: { userId: Id; videoCommentId: string }; response: null }
    /** The request body is the id of the comment as a plain string. */
    'POST /pmzVideoCommentLike/deleteByVideoId': { request: string; response: null }
    /** Refuses texts with forbidden words. */
    'POST /pmzAutoResponse/findSensitiveByWord': { request: { state: 1; sensitiveWord: string }; response: null }
  }
}
