import type { Id } from '../values'
import type { Page, PageQuery } from './profiles'

export interface SquareFile {
  /** 0 for videos. */
  fileId: Id | 0
  /** 0 until the post is published. */
  squareId: Id | 0
  /** "1" picture, "2" video. */
  fileType: '1' | '2'
  fileUrl: string
  /** Some backends use one of these fields instead of `fileUrl` for videos. */
  url?: string | null
  videoUrl?: string | null
  /** URL of a thumbnail. For videos, the cover image or the video itself. */
  thumbUrl: string
}

export interface SquareLike {
  squareId: Id
  userId: Id
  createDate: string
}

/** A post on the square, where users share pictures and videos. */
export interface SquarePost {
  squareId: Id
  userId: Id
  /** -1 if the author didn't publish the post as a teacher. */
  teacherId: Id | -1
  nickName?: string | null
  headImage?: string | null
  /** Used if `headImage` is empty. */
  photo?: string | null
  /** Short description of the author. */
  userInfo?: string | null
  /** Up to 200 characters. */
  content: string
  /** Category of the post. */
  dictValue?: string | null
  createDate: string
  likeNum?: number | null
  /** Not empty if the caller has liked the post. */
  lnqShareLikes?: SquareLike[] | null
  commentNum?: number | null
  shareCount?: number | null
  squareFiles?: SquareFile[] | null
}

/** Whether the user likes a post. Valid for five minutes. */
export interface SquareLikeStatus {
  squareId: Id
  isLiked: boolean
  likeNum: number
  /** Unix time in ms. */
  updateTime: number
}

export interface SquareComment {
  commentId: Id
  /** Used if `commentId` is empty. */
  id?: Id | null
  /** For replies, the id of the comment at the start of the thread. */
  rootId?: Id | null
  userId: Id
  userAvatar?: string | null
  userNickname?: string | null
  content: string
  createTime: string
  updateTime?: string | null
  /** Number of replies. Only set for top-level comments. */
  commentNum?: number | null
  /** Author of the comment that this one answers. Only set for replies. */
  replyToUserId?: Id | null
  replyToUserNickname?: string | null
}

export interface Interaction {
  messageId: Id
  /** 1 like sent, 2 like received, 3 comment received, 4 comment sent. */
  messageType: 1 | 2 | 3 | 4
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
    [post: `square_detail_${string}`]: SquarePost
  }
  interface Dating {
    /** Newest first. Without `dictValue`, returns posts of all categories. */
    'POST /square/page': { request: PageQuery & { dictValue?: string }; response: Page<SquarePost> }
    'GET /square/squaresByUserId': { request: { userId: Id }; response: SquarePost[] | null }
    /** `userId` is the caller's. Missing for guests. */
    'GET /square/squareId': { request: { squareId: Id; userId?: Id }; response: SquarePost }
    /** Publishes a post with one to six files. */
    'POST /teacher/publish': {
      request: { teacherId: -1; content: string; dictValue: string; squareFiles: SquareFile[] }
      response: null
    }
    'POST /square/delById/:id': { response: null }

    /** Returns the numbers of likes and shares. */
    'POST /square/shareOrLikeNumber/:id': { response: { likeNum?: number; shareNum?: number } }
    /** Returns a list that contains the caller's like, if there is one. */
    'POST /square/shareOrLikeList': { request: PageQuery & { squareId: Id; userId: Id }; response: Page<SquareLike> }
    /** Returns `true` if the caller now likes the post. */
    'POST /square/likeOrCancel/:id': { response: boolean }
    'POST /square/share/:id': { response: null }

    /** Comments on a post. `id` identifies the post. */
    'GET /squareComment/comments/:id': { response: SquareComment[] | null }
    'GET /squareComment/comments/replies/:id': { response: SquareComment[] | null }
    'GET /squareComment/comments/detail/:id': { response: SquareComment }
    /** `parentId`, `replyToUserId` and `rootId` are `null` for comments on the post itself. */
    'POST /squareComment/comments': {
      request: { squareId: Id; content: string; parentId: Id | null; replyToUserId: Id | null; rootId: Id | null }
      response: null
    }
    'DELETE /squareComment/comments/:id': { response: null }

    /** Returns likes and comments, sent or received. `messageType` 5 returns all types. */
    'POST /user/interactionMessages': {
      request: PageQuery & { messageType: 1 | 2 | 3 | 4 | 5 }
      response: Page<Interaction>
    }

    /**
     * In the ball game, women throw a ball each day, and men try to catch one. Returns `true` if the caller can throw
     * today.
     */
    'GET /ball/is/send': { response: boolean }
    'GET /ball/send': { response: null }
    /** In the ball game, men try to catch a ball thrown by a woman. Returns `true` if the caller can try today. */
    'GET /ball/is/get': { response: boolean }
    /**
     * Tries to catch a ball in the ball game. Returns the id of the woman who threw it, or another `code` than 200 on
     * failure.
     */
    'GET /ball/get': { response: Id | null }
  }
}
