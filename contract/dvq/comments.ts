import type { Id } from '../values'

/** A comment on an article or a video of a teacher. */
export interface KnowledgeComment {
  id: Id
  /** The author's user id; it may be a number where the app holds the same id as text. */
  userId: Id
  /** Address of the avatar. */
  userAvatar: string
  userNickname: string
  content: string
  /** A local date and time, shown with a comment. */
  updateTime?: string | null
  /** How many replies its thread has. */
  commentNum?: number | string | null
}

/** A reply in the thread of a comment; replies to replies stand in the same thread. */
export interface KnowledgeReply extends Omit<KnowledgeComment, 'updateTime' | 'commentNum'> {
  /** A local date and time. */
  createTime?: string | null
  /** Who is answered. */
  replyToUserNickname?: string | null
}

/** Where a new comment belongs. */
type Thread =
  | { parentId: null; replyToUserId: null; rootId: null }
  | {
      /** The comment that heads the thread, also when a reply is answered. */
      parentId: Id
      /** The author of what is answered. */
      replyToUserId: Id
      /** The reply that is answered; null when it is the comment itself. */
      rootId: Id | null
    }

declare module 'contract' {
  interface Business {
    /** `id` is that of the article or video. In the order to show. */
    'GET dvq/knowledge/comments/:id': { answer: KnowledgeComment[] | null }
    /** The replies to one comment, in the order to show. */
    'GET dvq/knowledge/comment/:id': { answer: KnowledgeReply[] | null }
    'POST dvq/knowledge/comments': { ask: { knowledgeId: Id; content: string; description: 1 } & Thread; answer: null }
    /** A comment or a reply, by its author. */
    'DELETE dvq/knowledge/comments/:id': { answer: null }
  }
}
