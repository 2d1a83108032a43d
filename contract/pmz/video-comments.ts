import type { Id } from '../values'

/** A comment on a video, or a reply to one. */
export interface VideoComment {
  id: Id
  userId: Id
  userName: string
  userImg?: string | null
  /** Emoji by name in square brackets, mentioned users as "@", the name and a blank. */
  content: string
  /** "2024-05-12 10:30:00" */
  createTime: string
  /** "刚刚" right after it was written; only pages write it. */
  time?: '刚刚'
  /** Whether the one who asks likes it. */
  isLike: 0 | 1
  likeCount?: number | null
  /** How many replies; missing with replies. */
  childrenNum?: number | null
  /** The comment to which a reply belongs; 0 or missing with comments. */
  parentId?: Id | null
  /** Who is answered, when a reply answers a reply. */
  replyUserName?: string | null
}

declare module 'contract' {
  interface Children {
    /** All at once: a video's comments (`parentId` 0), or the replies to one comment, then without the video. */
    'POST /pmzVideoComment/selectTree': {
      ask: { parentId: Id | 0; videoId: Id | null }
      answer: { list: VideoComment[]; total: number }
    }
    'POST /pmzVideoComment/save': {
      ask: {
        content: string
        videoId: Id
        userId: Id
        userName: string
        userImg?: string | null
        /** The comment to which a reply belongs, also when it answers a reply. */
        parentId?: Id
        /** Who is answered, when a reply answers a reply. */
        replyUserId?: Id | null
        replyUserName?: string | null
      }
      answer: { id: Id }
    }
    /** Asked with the comment's id as bare text. */
    'POST /pmzVideoComment/delete': { ask: string; answer: null }
    /** `userId` is who likes it. */
    'POST /pmzVideoCommentLike/save': { ask: { userId: Id; videoCommentId: string }; answer: null }
    /** Asked with the comment's id as bare text. */
    'POST /pmzVideoCommentLike/deleteByVideoId': { ask: string; answer: null }
    /** Whether a text may be posted, on a video or an article; if not, `code` and `message` refuse it. */
    'POST /pmzAutoResponse/findSensitiveByWord': { ask: { state: 1; sensitiveWord: string }; answer: null }
  }
}
