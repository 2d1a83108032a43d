import type { Id } from '../values'

/** An article, a question or a request for help. */
export interface Article {
  id: Id
  title: string
  /** HTML. Only the beginning if the caller still has to pay for the article. */
  text: string
  /** Category id between two commas. ",1," is for questions and requests for help. */
  type: string
  /** Price in yuan. 0, empty or missing for free articles. */
  chargeStatus?: number | string | null
  /** URL of the cover, or empty. */
  coverImg?: string | null
  /** User id of the author. */
  createId: Id
  createName: string
  /** 0 published, 1 draft. */
  status: 0 | 1
  /** Such as "2024-05-12 10:30:00". */
  createTime: string
  /** Comma-separated names of the author's province, city and district. */
  site?: string | null
  /** URL of the author's profile picture. */
  userImg?: string | null
  likeCount?: number | null
  commentCount?: number | null
  shareCount?: number | null
  collectCount?: number | null
  readCount?: number | null
  /** Whether the caller has liked the article. */
  ifLike?: 0 | 1
  /** Whether the caller has favourited the article. */
  ifCollect?: 0 | 1
  /** Whether the caller can read the whole article. */
  ifBy?: 0 | 1
  /** Whether the caller follows the author. */
  ifAttention?: 0 | 1
}

export type ArticleForm = Pick<
  Article,
  'title' | 'text' | 'type' | 'chargeStatus' | 'coverImg' | 'createId' | 'createName' | 'status'
>

export interface ArticleCategory {
  /** 1 for questions and requests for help. */
  classifyId: Id
  classifyName: string
}

declare module 'contract' {
  interface Children {
    'POST /pmzArticleClassify/selectList': { response: ArticleCategory[] }
    /** Pictures shown above the list of articles. */
    'GET /pmzHomeCarousel/selectEnabledList': { response: { imageUrl: string }[] }
    /** Published articles in a category. */
    'POST /pmzArticle/selectPmzarticlePage': {
      request: {
        pageNo: number
        pageSize: number
        /** Category id between two commas, such as ",1,". */
        type: string
        status: 0
        /** 1 for the first page. */
        refresh: 0 | 1
      }
      response: { list: Article[]; total: number }
    }
    /** Articles by an author, or search results. */
    'POST /pmzArticle/selectPage': {
      request: {
        pageNo: number
        pageSize: number
        status: 0 | 1
        createId?: Id
        /** Search text. */
        title?: string
        /** Category id between two commas, or ",," for all categories. */
        type?: string
      }
      response: { list: Article[]; total: number }
    }
    /** Articles that a user has liked. */
    'POST /pmzArticle/selectLikeVideoByUser': {
      request: { createId: Id; pageNo: number; pageSize: number }
      response: { list: Article[]; total: number }
    }
    /** Articles that a user has favourited. */
    'POST /pmzArticle/selectCollectVideoByUser': {
      request: { createId: Id; pageNo: number; pageSize: number }
      response: { list: Article[]; total: number }
    }
    /** The request body is the id of the article as a plain string. */
    'POST /pmzArticle/selectById': { request: string; response: Article }
    'POST /pmzArticle/save': { request: ArticleForm; response: null }
    'POST /pmzArticle/update': { request: ArticleForm & { id: Id }; response: null }
    /** The request body is the id of the article as a plain string. */
    'POST /pmzArticle/delete': { request: string; response: null }
    /** Counts a view of an article. */
    'POST /pmzArticle/addRead': { request: { id: Id }; response: null }
    'POST /pmzArticle/updateShare': { request: { id: Id }; response: null }
    /** `userId` is the author, `createId` the user who likes the article. */
    'POST /pmzArticleLike/save': { request: { articleId: Id; userId: Id; createId: Id }; response: null }
    /** The request body is the id of the article as a plain string. */
    'POST /pmzArticleLike/deleteByArticleId': { request: string; response: null }
    /** `userId` is the user who favourites the article. */
    'POST /pmzArticleCollect/save': { request: { articleId: Id; userId: Id }; response: null }
    /** The request body is the id of the article as a plain string. */
    'POST /pmzArticleCollect/deleteByArticleId': { request: string; response: null }
  }
}
