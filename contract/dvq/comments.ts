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

/** A reply in the thread of a comment. Replies to replies are in the same thread. */
export interface KnowledgeReply extends Omit<KnowledgeComment, 'updateTime' | 'commentNum'> {
  /** Such as "2026-04-05 09:30:00". */
  createTime?: string | null
  /** Author of the comment or reply that is answered. */
  replyToUserNickname?: string | null
}

/** Place of a new comment in its thread. All ids are `null` unless it answers another comment. */
type Thread =
  | { parentId: null; replyToUserId: null; rootId: null }
  | {
      /** Id of the comment at the start of the thread, even for a reply to a reply. */
      parentId: Id
      /** Author of the comment or reply that is answered. */
      replyToUserId: Id
      /** Id of the answered reply. `null` if the first comment of the thread is answered. */
      rootId: Id | null
    }

declare module 'contract' {
  interface Business {
    /** Comments on an article or a video, in display order. `id` is that of the article or video. */
    'GET dvq/knowledge/comments/:id': { response: KnowledgeComment[] | null }
    /** Replies to the comment `id`, in display order. */
    'GET dvq/knowledge/comment/:id': { response: KnowledgeReply[] | null }
    'POST dvq/knowledge/comments': {
      request: { knowledgeId: Id; content: string; description: 1 } & Thread
      response: null
    }
    /** Deletes one of the caller's comments or replies. */
    'DELETE dvq/knowledge/comments/:id': { response: null }
  }
}
