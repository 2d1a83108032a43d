import type { Id } from '../values'

/** Someone liked or commented on something, or the user did. */
export interface Interaction {
  /** Marked as read like any notice. */
  noticeId: Id
  /** What it is about: "3" an article, "6" and "7" a comment on an article; "8", "9" and "10" open nothing. */
  jump: string
  /** Id of that article or comment. */
  only: Id
  /** "7", "8" and "9" are comments, the others likes. */
  type: string
  /** The article's author. */
  buyerUserId?: Id | null
  /** The other user. */
  name?: string | null
  headImage?: string | null
  /** "1" the user follows the other one, "2" both do, "3" the other one follows; 0 or empty: neither. */
  isAttention?: 0 | '' | '1' | '2' | '3' | null
  /** What happened, in words. */
  title?: string | null
  createTime: string
  /** The comment or reply. */
  replyContent?: string | null
  /** Address of a picture of what was liked or commented on. */
  coverImg?: string | null
  /** 1 read. */
  ifRead?: 0 | 1
}

interface InteractionPage<Title extends string> {
  ask: { pageNumber: number; pageSize: number; titleSelect: Title }
  answer: { list?: Interaction[] | null; total?: number | null }
}

declare module 'contract' {
  interface Children {
    'POST /like/all': InteractionPage<'全部'>
    /** Likes that the user gave, and got. */
    'POST /like/my': InteractionPage<'点赞'>
    'POST /like/give/me': InteractionPage<'点赞'>
    /** Comments that the user wrote, and got. */
    'POST /like/my/comment': InteractionPage<'评论'>
    'POST /like/give/me/comment': InteractionPage<'评论'>
    /** The article of a comment; `type` is that of the `Interaction`. */
    'POST /pmzArticleComment/selectById': { ask: { id: Id; type: string }; answer: { articleId: Id } }
  }
}
