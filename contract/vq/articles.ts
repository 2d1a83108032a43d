import type { Code, Id } from '../values'

/** 1 question about work, 2 any other post. */
export type ArticleKind = 1 | 2

/** A post with text, and optionally pictures or a video. */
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
  /** 1 if the post has a video, otherwise 0. */
  leixing: 0 | 1
  /** Up to 6 URLs. An empty string means none. */
  pictureList?: string[] | '' | null
  videosUrl?: string | null
  /** URL of the video's preview image, or empty. */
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
  /** -1 for comments on the article. Replies have the id of another comment in the same thread. */
  parentId: Id
  nickname: string
  header?: string | null
  /** Up to 120 characters. */
  content: string
  /** Formatted for display. */
  times: string
  /** Name of the user to whom this comment replies, or empty. */
  message3?: string | null
  /** All replies in the thread that this comment started. Missing for replies. */
  children?: ServicesArticleComment[] | null
}

/** A user whom the caller can mention in comments. */
export interface Acquaintance {
  id: Id
  nickname: string
  header?: string | null
}

export interface CreationRecord {
  images?: string[] | null
  count?: number | null
}

/** A page of posts. `_p_no` is the page number, from 1. */
interface ArticlePage {
  request: { title: ''; _p_size: number; _p_no: number; type: Code<ArticleKind> }
  response: { records?: ServicesArticle[] | null } | null
}

declare module 'contract' {
  interface Services {
    'GET article/selectByIdArticle': { request: { id: Id }; response: ServicesArticle | null }
    /** `videosUrl` and `image` are empty without a video, `picture` is empty with one. */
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

    /** Posts that the caller has favourited. `type` "1" returns only questions about work. */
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
    /** Deletes a comment. Only its author and the author of the article may do this. */
    'POST article/removeByIdComment': { request: { cid: Id; aid: Id }; response: null }
    'GET member/searchGuanZhuHeHuGuan': { response: Acquaintance[] | null }
  }
}
