import type { Id } from '../values'

/** A like or comment, sent or received by the user. */
export interface Interaction {
  /** Id with which `/notice/readNotice` marks this entry as read. */
  noticeId: Id
  /** What a tap opens: "3" an article, "6" and "7" the article of a comment, anything else nothing. */
  jump: string
  /** Id of the article, video or comment. */
  only: Id
  /** "7", "8" and "9" are comments, as are entries with the `jump` "7" or "10". All others are likes. */
  type: string
  /** User id of the article's author. */
  buyerUserId?: Id | null
  /** Name of the other user. */
  name?: string | null
  headImage?: string | null
  /**
   * "1" the caller follows the other user, "2" both follow each other, "3" the other user follows the caller. 0 or
   * empty for neither.
   */
  isAttention?: 0 | '' | '1' | '2' | '3' | null
  /** What has happened, such as "赞了你的视频". */
  title?: string | null
  createTime: string
  /** Text of the comment or reply. */
  replyContent?: string | null
  /** URL of the cover of the video or article. */
  coverImg?: string | null
  ifRead?: 0 | 1
}

interface InteractionPage<Title extends string> {
  request: { pageNumber: number; pageSize: number; titleSelect: Title }
  response: { list?: Interaction[] | null; total?: number | null }
}

declare module 'contract' {
  interface Children {
    'POST /like/all': InteractionPage<'全部'>
    /** Likes that the caller has sent. */
    'POST /like/my': InteractionPage<'点赞'>
    /** Likes that the caller has received. */
    'POST /like/give/me': InteractionPage<'点赞'>
    /** Comments that the caller has written. */
    'POST /like/my/comment': InteractionPage<'评论'>
    /** Comments that the caller has received. */
    'POST /like/give/me/comment': InteractionPage<'评论'>
    /** Returns the id of the article to which a comment belongs. `type` is that of the `Interaction`. */
    'POST /pmzArticleComment/selectById': { request: { id: Id; type: string }; response: { articleId: Id } }
  }
}
