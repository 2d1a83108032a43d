import type { Id } from '../values'

export interface ArticleReply {
  id: Id
  userId: Id
  userName: string
  userImg?: string | null
  content: string
  /** "2024-05-12 10:30:00" */
  createTime: string
  /** "刚刚" right after it was written; else pages write there how long ago that was. */
  time?: string | null
  /** Who is answered. */
  replyUserName?: string | null
}

/** A comment on an article, with all that was replied to it. */
export interface ArticleComment extends Omit<ArticleReply, 'replyUserName'> {
  /** 1: the one who asks likes it. */
  isLike?: 0 | 1
  commentLikeCount?: number | null
  children?: ArticleReply[] | null
}

interface CommentLike {
  commentId: Id
  /** 1: a comment on an article. */
  type: 1
  /** Who wrote the comment. */
  commentUserId: Id
}

declare module 'contract' {
  interface Children {
    'POST /pmzArticleComment/selectTree': {
      ask: { pageNo: number; pageSize: number; articleId: Id; parentId: 0 }
      answer: { list: ArticleComment[]; total: number }
    }
    'POST /pmzArticleComment/save': {
      ask: {
        articleId: Id
        /** At most 120 characters. */
        content: string
        userId: Id
        userName: string
        userImg?: string | null
        /** The `ArticleComment` to which a reply belongs. */
        parentId?: Id
        /** Who is answered. */
        replyUserId?: Id
        replyUserName?: string
      }
      answer: null
    }
    /** Asked with the comment's id as bare text. */
    'POST /pmzArticleComment/delete': { ask: string; answer: null }
    'POST /comment/like': { ask: CommentLike; answer: null }
    'POST /comment/like/unLike': { ask: CommentLike; answer: null }
  }
}
