import type { Id } from '../values'

/** A comment on a video, or a reply. */
export interface VideoComment {
  id: Id
  userId: Id
  userName: string
  userImg?: string | null
  /** Emoji are names in square brackets. A mention is "@", the name and a space. */
  content: string
  /** Such as "2024-05-12 10:30:00". */
  createTime: string
  /** Set by the app for new comments. */
  time?: '刚刚'
  /** 1 if the caller has liked it. */
  isLike: 0 | 1
  likeCount?: number | null
  /** Number of replies. Missing for replies. */
  childrenNum?: number | null
  /** Comment that a reply belongs to. 0 or missing for comments. */
  parentId?: Id | null
  /** Author of the answered reply. Missing if the reply answers the author of the thread's first comment. */
  replyUserName?: string | null
}

declare module 'contract' {
  interface Children {
    /** All comments on a video (`parentId` 0), or all replies to a comment (`videoId` `null`). */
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
        /** Comment that the reply belongs to, also for replies to replies. */
        parentId?: Id
        /** Author of the answered reply. Only set for replies to replies. */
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
    /** Checks whether a text may be posted. If not, `code` and `message` have the refusal. */
    'POST /pmzAutoResponse/findSensitiveByWord': { request: { state: 1; sensitiveWord: string }; response: null }
  }
}
