import type { Id } from '../values'

export interface ArticleReply {
  id: Id
  userId: Id
  userName: string
  userImg?: string | null
  content: string
  /** Such as "2024-05-12 10:30:00". */
  createTime: string
  /** "刚刚" if the user has just written the comment. Set by the app. */
  time?: string | null
  /** Name of the user to whom the reply is addressed. Missing if that user started the thread. */
  replyUserName?: string | null
}

/** A comment on an article, with all its replies. */
export interface ArticleComment extends Omit<ArticleReply, 'replyUserName'> {
  /** 1 if the caller has liked it. */
  isLike?: 0 | 1
  commentLikeCount?: number | null
  children?: ArticleReply[] | null
}

interface CommentLike {
  commentId: Id
  /** 1 for comments on articles. */
  type: 1
  /** User id of the comment's author. */
  commentUserId: Id
}

declare module 'contract' {
  interface Children {
    'POST /pmzArticleComment/selectTree': {
      request: { pageNo: number; pageSize: number; articleId: Id; parentId: 0 }
      response: { list: ArticleComment[]; total: number }
    }
    'POST /pmzArticleComment/save': {
      request: {
        articleId: Id
        /** Up to 120 characters. */
        content: string
        userId: Id
        userName: string
        userImg?: string | null
        /** For replies, the id of the first comment in the thread. */
        parentId?: Id
        /** Id of the user whose comment or reply is answered. */
        replyUserId?: Id
        replyUserName?: string
      }
      response: null
    }
    /** The request body is the id of the comment as a plain string. */
    'POST /pmzArticleComment/delete': { request: string; response: null }
    'POST /comment/like': { request: CommentLike; response: null }
    'POST /comment/like/unLike': { request: CommentLike; response: null }
  }
}
