import type { Code, Id } from '../values'

/** 1 question about work, 2 any other post. */
export type ArticleKind = 1 | 2

/** A member's post. It can have pictures or a video. */
export interface ServicesArticle {
  id: Id
  /** Id of the author. */
  mid: Id
  nickname: string
  header?: string | null
  /** Formatted for display. */
  createTime: string
  /** Plain text, up to 1000 characters. */
  content: string
  title?: string | null
  /** 0 pictures, 1 video. */
  leixing: 0 | 1
  /** Up to 6 URLs. An empty string means none. */
  pictureList?: string[] | '' | null
  videosUrl?: string | null
  /** URL of the video's cover, or empty. */
  image?: string | null
  type: ArticleKind
  /** 1 if the caller has favourited it. */
  collectingFlag: 0 | 1
  commentCount?: number | null
}

export interface ServicesArticleComment {
  id: Id
  /** Id of the article. */
  aid: Id
  /** Id of the author. */
  mid: Id
  /**
   * In requests, the id of the answered comment or reply; in responses, that of the thread's first comment. -1 for
   * comments on the article.
   */
  parentId: Id
  nickname: string
  header?: string | null
  /** Up to 120 characters. */
  content: string
  /** Formatted for display. */
  times: string
  /** Name of the answered user. Empty for comments on the article. */
  message3?: string | null
  /** All replies. Only set for comments on the article. */
  children?: ServicesArticleComment[] | null
}

/** A user whom the caller can mention in comments. */
export interface Acquaintance {
  id: Id
  nickname: string
  header?: string | null
}

/** The caller's posts: how many there are, and the latest pictures. */
export interface CreationRecord {
  images?: string[] | null
  count?: number | null
}

/** A page of articles. `_p_no` is the page number, from 1. */
interface ArticlePage {
  request: { title: ''; _p_size: number; _p_no: number; type: Code<ArticleKind> }
  response: { records?: ServicesArticle[] | null } | null
}

declare module 'contract' {
  interface Services {
    'GET article/selectByIdArticle': { request: { id: Id }; response: ServicesArticle | null }
    /** `videosUrl` and `image` are empty without a video, `picture` is empty for videos. */
    'POST article/addArticle': {
      request: Pick<ServicesArticle, 'content' | 'leixing' | 'type' | 'nickname'> & {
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
      response: null
      map: { articleId: Id }
    }
    'POST article/removeByIdArticle': { request: { id: Id }; response: null }

    /** Recommended posts. */
    'GET article/wenzhangtuijian': ArticlePage
    /** Posts without a video. */
    'GET article/jinNengWenZhang': ArticlePage
    /** Posts with videos. */
    'GET article/yongHuGuanZhuWenZhangShiPin': ArticlePage
    /** Recommended questions about work. */
    'GET article/wenZhangTuiJianynzz': ArticlePage
    /** The caller's questions about work. */
    'GET article/woJiaoNiList': ArticlePage
    /** All posts of the caller. */
    'POST article/articleResultShiJians': {
      request: { type: Code<0>; content: '' }
      response: ServicesArticle[] | null
    }
    'GET article/getCreationRecord': { response: CreationRecord | null }

    /** The caller's favourites. `type` "1" returns only questions about work. */
    'POST memberArticle/shouCangWenZhang': {
      request: { content: ''; type: `${ArticleKind}` }
      response: ServicesArticle[] | null
    }
    'POST memberArticle/collecting': { request: { aId: Id }; response: null }
    'POST memberArticle/unCollecting': { request: { aId: Id }; response: null }

    'POST article/selectComment': { request: { aid: Id; parentId: -1 }; response: ServicesArticleComment[] | null }
    /** `mids` has the ids of the mentioned users, each followed by a comma. */
    'POST article/addArticleComments': {
      request: Pick<ServicesArticleComment, 'aid' | 'parentId' | 'nickname' | 'content'> & {
        header: string
        message3: string
        mids: string
      }
      response: null
    }
    /** Only allowed for the author of the comment or of the article. */
    'POST article/removeByIdComment': { request: { cid: Id; aid: Id }; response: null }
    'GET member/searchGuanZhuHeHuGuan': { response: Acquaintance[] | null }
  }
}
