import type { Id } from '../values'

/** A like or comment, sent or received by the user. */
export interface Interaction {
  /** Id with which `/notice/readNotice` marks this entry as read. */
  noticeId: Id
  /** What a tap opens: "3" an article, "6" and "7" a comment on an article, "8", "9" and "10" nothing. */
  jump: string
  /** Id of the article, video or comment. */
  only: Id
  /** "7", "8" and "9" are comments. Others are likes, unless `jump` is "7" or "10". */
  type: string
  /** User id of the article's author. */
  buyerUserId?: Id | null
  /** Name of the other user. */
  name?: string | null
  headImage?: string | null
  /**
   * "1" the user follows the other one, "2" they follow each other, "3" only the other one follows. 0 or empty for
   * neither.
   */
  isAttention?: 0 | '' | '1' | '2' | '3' | null
  /** Description of the event. */
  title?: string | null
  createTime: string
  /** Text of the comment or reply. */
  replyContent?: string | null
  /** URL of the picture of the video or article. */
  coverImg?: string | null
  /** 1 if read. */
  ifRead?: 0 | 1
}

interface InteractionPage<Title extends string> {
  request: { pageNumber: number; pageSize: number; titleSelect: Title }
  response: { list?: Interaction[] | null; total?: number | null }
}

declare module 'contract' {
  interface Children {
    'POST /like/all': InteractionPage<'全部'>
    /** Likes: those that the user has sent (`my`) and received (`give/me`). */
    'POST /like/my': InteractionPage<'点赞'>
    'POST /like/give/me': InteractionPage<'点赞'>
    /** Comments: those that the user has written (`my`) and received (`give/me`). */
    'POST /like/my/comment': InteractionPage<'评论'>
    'POST /like/give/me/comment': InteractionPage<'评论'>
    /** Returns the article of a comment. `type` is that of the `Interaction`. */
    'POST /pmzArticleComment/selectById': { request: { id: Id; type: string }; response: { articleId: Id } }
  }
}
