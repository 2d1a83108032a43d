import type { Code, Id } from '../values'

/** 1 a question about work, 2 a work of the member's own. */
export type ArticleKind = 1 | 2

/** Something that a member of the services mini-app shares: pictures with a text, or a video with one. */
export interface ServicesArticle {
  id: Id
  /** The writer. */
  mid: Id
  nickname: string
  header?: string | null
  /** As it is shown. */
  createTime: string
  /** Plain text, up to 1000 characters. */
  content: string
  /** Of the platform's own tips; what members write has none. */
  title?: string | null
  /** 0 pictures, 1 a video. */
  leixing: 0 | 1
  /** Up to 6; an empty text means none. */
  pictureList?: string[] | '' | null
  videosUrl?: string | null
  /** The video's cover as a data URL. */
  image?: string | null
  type: ArticleKind
  /** 1 when it is among the asking member's favourites. */
  collectingFlag: 0 | 1
  commentCount?: number | null
}

export interface ServicesArticleComment {
  id: Id
  /** The article. */
  aid: Id
  /** The writer. */
  mid: Id
  /** The comment or reply that is answered; -1 on the first level. */
  parentId: Id
  nickname: string
  header?: string | null
  /** Up to 120 characters. */
  content: string
  /** As it is shown. */
  times: string
  /** The name of the one answered; empty on the first level. */
  message3?: string | null
  /** The replies, on the first level only. */
  children?: ServicesArticleComment[] | null
}

/** Someone who can be mentioned: whom the member follows. */
export interface Acquaintance {
  id: Id
  nickname: string
  header?: string | null
}

/** What a member has written, in short. */
export interface CreationRecord {
  images?: string[] | null
  count?: number | null
}

/** A page of articles; `_p_no` begins with 1. */
interface ArticlePage {
  ask: { title: ''; _p_size: number; _p_no: number; type: Code<ArticleKind> }
  answer: { records?: ServicesArticle[] | null } | null
}

declare module 'contract' {
  interface Services {
    'GET article/selectByIdArticle': { ask: { id: Id }; answer: ServicesArticle | null }
    /** Pictures have no `videosUrl` and no `image`, a video has no `picture`. */
    'POST article/addArticle': {
      ask: Pick<ServicesArticle, 'content' | 'leixing' | 'type' | 'nickname'> & {
        header: string
        picture: string[]
        videosUrl: string
        image: string
        address: ''
        areas: ''
        cid: ''
        city: ''
        latitude: ''
        longitude: ''
      }
      answer: null
      map: { articleId: Id }
    }
    'POST article/removeByIdArticle': { ask: { id: Id }; answer: null }

    /** Recommended, with pictures, with videos. */
    'GET article/wenzhangtuijian': ArticlePage
    'GET article/jinNengWenZhang': ArticlePage
    'GET article/yongHuGuanZhuWenZhangShiPin': ArticlePage
    /** Questions about work: recommended ones, and the member's own. */
    'GET article/wenZhangTuiJianynzz': ArticlePage
    'GET article/woJiaoNiList': ArticlePage
    /** All works of the member. */
    'POST article/articleResultShiJians': { ask: { type: Code<0>; content: '' }; answer: ServicesArticle[] | null }
    'GET article/getCreationRecord': { answer: CreationRecord | null }

    /** All favourites of one kind. */
    'POST memberArticle/shouCangWenZhang': {
      ask: { content: ''; type: `${ArticleKind}` }
      answer: ServicesArticle[] | null
    }
    'POST memberArticle/collecting': { ask: { aId: Id }; answer: null }
    'POST memberArticle/unCollecting': { ask: { aId: Id }; answer: null }

    /** In threads. */
    'POST article/selectComment': { ask: { aid: Id; parentId: -1 }; answer: ServicesArticleComment[] | null }
    /** `mids`: whom the text mentions, each id followed by ",". */
    'POST article/addArticleComments': {
      ask: Pick<ServicesArticleComment, 'aid' | 'parentId' | 'nickname' | 'content'> & {
        header: string
        message3: string
        mids: string
      }
      answer: null
    }
    /** Its writer may, and the article's. */
    'POST article/removeByIdComment': { ask: { cid: Id; aid: Id }; answer: null }
    'GET member/searchGuanZhuHeHuGuan': { answer: Acquaintance[] | null }
  }
}
