import type { Id } from '../values'
import type { Page, PageAsk } from './profiles'

/** A picture or a video of a post. */
export interface SquareFile {
  /** 0 for a video. */
  fileId: Id | 0
  /** 0 while the post is being published. */
  squareId: Id | 0
  /** "1" picture, "2" video. */
  fileType: '1' | '2'
  fileUrl: string
  /** Where some backends have the address of a video. */
  url?: string | null
  videoUrl?: string | null
  /** A smaller picture; a video's cover, or its own address without one. */
  thumbUrl: string
}

export interface SquareLike {
  squareId: Id
  userId: Id
  createDate: string
}

/** A post on the square. Who opens its page leaves it under `square_detail_<squareId>_<ms>` and hands over the key. */
export interface SquarePost {
  squareId: Id
  userId: Id
  /** -1: the author is a user, not a teacher. */
  teacherId: Id | -1
  nickName?: string | null
  headImage?: string | null
  /** Another picture of the author, for shared posts. */
  photo?: string | null
  /** One line about the author. */
  userInfo?: string | null
  /** At most 200 characters. */
  content: string
  /** The category, a value of the business dictionary. */
  dictValue?: string | null
  createDate: string
  likeNum?: number | null
  /** The likes of the user who asks: not empty means liked. */
  lnqShareLikes?: SquareLike[] | null
  commentNum?: number | null
  shareCount?: number | null
  squareFiles?: SquareFile[] | null
}

/** A like that the backend may not tell yet; good for five minutes. */
export interface SquareLikeStatus {
  squareId: Id
  isLiked: boolean
  likeNum: number
  /** Unix ms */
  updateTime: number
}

/** A comment on a post, or a reply to one. */
export interface SquareComment {
  commentId: Id
  /** Instead of `commentId`. */
  id?: Id | null
  /** The comment that a reply stands under; empty on a comment. */
  rootId?: Id | null
  userId: Id
  userAvatar?: string | null
  userNickname?: string | null
  content: string
  createTime: string
  updateTime?: string | null
  /** Number of replies, on a comment. */
  commentNum?: number | null
  /** Who is answered, on a reply. */
  replyToUserId?: Id | null
  replyToUserNickname?: string | null
}

/** A like or a comment, given or received. */
export interface Interaction {
  messageId: Id
  /** 1 like given, 2 like received, 3 comment received, 4 comment written. */
  messageType: 1 | 2 | 3 | 4
  /** The same in words. */
  messageTypeDesc?: string | null
  squareId: Id
  squareContent?: string | null
  squareFiles?: SquareFile[] | null
  squareUserId: Id
  squareUserNickname?: string | null
  squareUserAvatar?: string | null
  interactUserId: Id
  interactUserNickname?: string | null
  interactUserAvatar?: string | null
  commentContent?: string | null
  commentId?: Id | null
  createTime: string
  likeNum?: number | null
  commentNum?: number | null
}

declare module 'contract' {
  interface Stored {
    [like: `square_like_status_${string}`]: SquareLikeStatus
    /** A post on its way to its page. */
    [post: `square_detail_${string}`]: SquarePost
  }
  interface Dating {
    /** Newest first; without `dictValue` all categories. */
    'POST /square/page': { ask: PageAsk & { dictValue?: string }; answer: Page<SquarePost> }
    'GET /square/squaresByUserId': { ask: { userId: Id }; answer: SquarePost[] | null }
    /** `userId`: who reads it; missing on the web page of a shared post, which has no token either. */
    'GET /square/squareId': { ask: { squareId: Id; userId?: Id }; answer: SquarePost }
    /** One to six files. */
    'POST /teacher/publish': {
      ask: { teacherId: -1; content: string; dictValue: string; squareFiles: SquareFile[] }
      answer: null
    }
    'POST /square/delById/:id': { answer: null }

    /** Also without a token. */
    'POST /square/shareOrLikeNumber/:id': { answer: { likeNum?: number; shareNum?: number } }
    /** The likes of `userId` for the post. */
    'POST /square/shareOrLikeList': { ask: PageAsk & { squareId: Id; userId: Id }; answer: Page<SquareLike> }
    /** True: liked now. */
    'POST /square/likeOrCancel/:id': { answer: boolean }
    /** Counts one share. */
    'POST /square/share/:id': { answer: null }

    /** Comments of a post; the id is a number, also as text. */
    'GET /squareComment/comments/:id': { answer: SquareComment[] | null }
    'GET /squareComment/comments/replies/:id': { answer: SquareComment[] | null }
    'GET /squareComment/comments/detail/:id': { answer: SquareComment }
    /** The last three are null on a comment. */
    'POST /squareComment/comments': {
      ask: { squareId: Id; content: string; parentId: Id | null; replyToUserId: Id | null; rootId: Id | null }
      answer: null
    }
    'DELETE /squareComment/comments/:id': { answer: null }

    /** 5: all of them. */
    'POST /user/interactionMessages': { ask: PageAsk & { messageType: 1 | 2 | 3 | 4 | 5 }; answer: Page<Interaction> }

    /** Whether a woman may throw her ball today; the message of a refusal says why not. */
    'GET /ball/is/send': { answer: boolean }
    'GET /ball/send': { answer: null }
    /** Whether a man may catch one today. */
    'GET /ball/is/get': { answer: boolean }
    /** Whose ball he caught; any other code than 200: none. */
    'GET /ball/get': { answer: Id | null }
  }
}
