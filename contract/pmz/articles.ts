import type { Id } from '../values'

/** An article, a question or a call for help by a user. */
export interface Article {
  id: Id
  title: string
  /** HTML. Only how it begins as long as the reader has to pay for it. */
  text: string
  /** The category's id between two commas; questions and calls for help are always ",1,". */
  type: string
  /** What reading it costs, in yuan; 0, empty or missing: nothing. */
  chargeStatus?: number | string | null
  /** Empty when there is none. */
  coverImg?: string | null
  /** The author. */
  createId: Id
  createName: string
  /** 0 published, 1 a draft. */
  status: 0 | 1
  /** "2024-05-12 10:30:00" */
  createTime: string
  /** The author's province, city and district by name, joined by ",". */
  site?: string | null
  /** The author's picture. */
  userImg?: string | null
  likeCount?: number | null
  commentCount?: number | null
  shareCount?: number | null
  collectCount?: number | null
  readCount?: number | null
  /** Whether the one who asks likes it, has collected it, has bought it, follows the author. */
  ifLike?: 0 | 1
  ifCollect?: 0 | 1
  ifBy?: 0 | 1
  ifAttention?: 0 | 1
}

/** What the editor sends. */
export type ArticleForm = Pick<
  Article,
  'title' | 'text' | 'type' | 'chargeStatus' | 'coverImg' | 'createId' | 'createName' | 'status'
>

export interface ArticleCategory {
  /** 1: questions and calls for help. */
  classifyId: Id
  classifyName: string
}

declare module 'contract' {
  interface Children {
    'POST /pmzArticleClassify/selectList': { answer: ArticleCategory[] }
    /** The pictures above the articles. */
    'GET /pmzHomeCarousel/selectEnabledList': { answer: { imageUrl: string }[] }
    /** Published articles of a category. */
    'POST /pmzArticle/selectPmzarticlePage': {
      ask: {
        pageNo: number
        pageSize: number
        /** The category's id between two commas. */
        type: string
        status: 0
        /** 1 with the first page. */
        refresh: 0 | 1
      }
      answer: { list: Article[]; total: number }
    }
    /** One author's articles, or a search. */
    'POST /pmzArticle/selectPage': {
      ask: {
        pageNo: number
        pageSize: number
        status: 0 | 1
        createId?: Id
        /** What the title holds. */
        title?: string
        /** The category's id between two commas; the commas alone: all. */
        type?: string
      }
      answer: { list: Article[]; total: number }
    }
    /** Articles that a user likes. */
    'POST /pmzArticle/selectLikeVideoByUser': {
      ask: { createId: Id; pageNo: number; pageSize: number }
      answer: { list: Article[]; total: number }
    }
    /** Articles that a user has collected. */
    'POST /pmzArticle/selectCollectVideoByUser': {
      ask: { createId: Id; pageNo: number; pageSize: number }
      answer: { list: Article[]; total: number }
    }
    /** Asked with the article's id as bare text. */
    'POST /pmzArticle/selectById': { ask: string; answer: Article }
    'POST /pmzArticle/save': { ask: ArticleForm; answer: null }
    'POST /pmzArticle/update': { ask: ArticleForm & { id: Id }; answer: null }
    /** Asked with the article's id as bare text. */
    'POST /pmzArticle/delete': { ask: string; answer: null }
    /** Read once more, by someone other than the author. */
    'POST /pmzArticle/addRead': { ask: { id: Id }; answer: null }
    'POST /pmzArticle/updateShare': { ask: { id: Id }; answer: null }
    /** `userId` is the author, `createId` who likes it. */
    'POST /pmzArticleLike/save': { ask: { articleId: Id; userId: Id; createId: Id }; answer: null }
    /** Asked with the article's id as bare text. */
    'POST /pmzArticleLike/deleteByArticleId': { ask: string; answer: null }
    /** `userId` is who collects it. */
    'POST /pmzArticleCollect/save': { ask: { articleId: Id; userId: Id }; answer: null }
    /** Asked with the article's id as bare text. */
    'POST /pmzArticleCollect/deleteByArticleId': { ask: string; answer: null }
  }
}
