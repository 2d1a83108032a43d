import type { Id } from '../values'

export interface KnowledgeComment {
  id: Id
  userId: Id
  userAvatar: string
  userNickname: string
  content: string
  /** Such as "2026-04-05 09:30:00". */
  updateTime?: string | null
  /** Number of replies. */
  commentNum?: number | string | null
}

export interface KnowledgeReply extends Omit<KnowledgeComment, 'updateTime' | 'commentNum'> {
  /** Such as "2026-04-05 09:30:00". */
  createTime?: string | null
  /** Name of the user whose comment or reply is answered. */
  replyToUserNickname?: string | null
}

type Thread =
  | { parentId: null; replyToUserId: null; rootId: null }
  | {
      /** Id of the comment that started the thread. */
      parentId: Id
      /** Id of the user whose comment or reply is answered. */
      replyToUserId: Id
      /** Id of the answered reply, or `null` if the reply is to the comment itself. */
      rootId: Id | null
    }

declare module 'contract' {
  interface Business {
    /** Top-level comments on the article or video with this `id`, in display order. */
    'GET dvq/knowledge/comments/:id': { response: KnowledgeComment[] | null }
    /** Replies to the comment with this `id`, in display order. */
    'GET dvq/knowledge/comment/:id': { response: KnowledgeReply[] | null }
    'POST dvq/knowledge/comments': {
      request: { knowledgeId: Id; content: string; description: 1 } & Thread
      response: null
    }
    /** Deletes one of the caller's comments or replies. */
    'DELETE dvq/knowledge/comments/:id': { response: null }
  }
}
