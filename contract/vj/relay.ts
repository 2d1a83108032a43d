import type { Id } from '../values'
import type { FolkStory } from '../kvr/stories'
import type { SquarePost } from '../lnq/square'
import type { Article, ArticleCategory } from '../pmz/articles'
import type { ServicesArticle } from '../vq/articles'
import type { ArticleEntity, FavouriteArticle, HealthCategory } from '../zvra/articles'

/** Services mini-app: a tip for everyday life. */
export type LifeTip = Pick<
  ServicesArticle,
  'id' | 'header' | 'nickname' | 'createTime' | 'content' | 'leixing' | 'image' | 'pictureList'
>

/** Children's mini-app: an article about parenting, or a parent's question. */
export type ParentingQuestion = Pick<
  Article,
  'id' | 'createId' | 'userImg' | 'createName' | 'createTime' | 'title' | 'text' | 'coverImg'
>

/** Family roots mini-app: one of the user's favourite folk stories. */
export type FavouriteFolkStory = Pick<FolkStory, 'id' | 'type' | 'abs' | 'coverImage'> & {
  /** Id of the story. `id` is that of the entry in the user's favourites. */
  articleId: Id
  title?: string | null
  /** Text of the story. Shown if the summary `abs` is missing. */
  articleContent?: string | null
}

/** One of the fields contains the date, such as "2026-12-23 09:05:00". */
export interface Dated {
  createDate?: string | null
  createTime?: string | null
}
/** Medical mini-app: a health article. */
export type HealthArticle = Dated &
  Pick<ArticleEntity, 'id' | 'title' | 'content' | 'image' | 'zvraUserEntity' | 'zvraDoctorDetailEntity'>
/** Medical mini-app: one of the user's favourite health articles. */
export type FavouriteHealthArticle = Dated &
  Pick<FavouriteArticle, 'articleId' | 'userEntity'> & {
    id: Id
    /** May be `null` if the article was deleted. */
    articleEntity: Pick<ArticleEntity, 'id' | 'title' | 'content' | 'image'> | null
  }

/** Tips for everyday life. `_p_no` is the page number, from 1, and `title` the search text. */
interface Tips {
  request: { ricMethod: 'GET'; _p_size: number; _p_no: number; type: 1 | '1'; title: string }
  response: { records?: LifeTip[] | null } | null
}
/** `p_no` is the page number, from 1. `userId` is empty for guests. */
interface StoriesAsk {
  ricMethod: 'GET'
  userId: Id
  condition: string
  p_no: number
  p_size: number
}
/** `page` is the page number, from 1. */
interface HealthAsk {
  ricMethod: 'GET'
  page: number
  limit: number
  status?: 1
  category1Id?: HealthCategory
  title?: string
}

/** Lists from the mini-apps, by `ricType`. `ricMethod` is the HTTP method that the mini-app's own backend expects. */
export interface Relayed {
  /** Tips for everyday life: 1 recommended, 2 articles, 3 videos. */
  1: Tips
  2: Tips
  3: Tips
  4: { request: { ricMethod: 'POST' }; response: ArticleCategory[] | null }
  5: {
    request: {
      ricMethod: 'POST'
      pageNo: number
      pageSize: number
      refresh: 1
      status: 0
      /** Category id between two commas, such as ",3,", or empty for all. */
      type: string
      /** Only set for searches. */
      title?: string
      vjRicType?: 5
      isVj?: 1
    }
    response: { list?: ParentingQuestion[] | null } | null
  }
  6: {
    request: StoriesAsk
    response: { articles?: { records?: FolkStory[] | null; total?: number | null } | null } | null
  }
  7: { request: HealthAsk; response: { list?: HealthArticle[] | null } | null }
  8: {
    request: { ricMethod: 'POST'; currentPage: number; pageSize: number; content?: string }
    response: { records?: SquarePost[] | null } | null
  }
  /** The user's favourites: 9 tips for everyday life, 10 parenting questions, 11 folk stories, 12 health articles. */
  9: {
    request: { ricMethod: 'POST'; content: ''; type: '2' }
    response: { list?: LifeTip[] | null } | LifeTip[] | null
  }
  10: {
    /** `createId` is the user's id in the children's backend, or empty. */
    request: { ricMethod: 'POST'; createId: Id; pageNo: number; pageSize: number }
    response: { list?: ParentingQuestion[] | null } | ParentingQuestion[] | null
  }
  11: { request: StoriesAsk; response: FavouriteFolkStory[] | null }
  12: { request: Omit<HealthAsk, 'category1Id' | 'title'>; response: { list?: FavouriteHealthArticle[] | null } | null }
}

/** A row of the list with this `ricType`. */
export type RelayedRow<Type extends keyof Relayed> = RowOf<Relayed[Type]['response']>
type RowOf<Data> = Data extends (infer Row)[]
  ? Row
  : Data extends { list?: (infer Row)[] | null }
    ? Row
    : Data extends { records?: (infer Row)[] | null }
      ? Row
      : Data extends { articles?: infer Inner }
        ? RowOf<Inner>
        : never

declare module 'contract' {
  interface Account {
    'POST ric/list': {
      [Type in keyof Relayed]: {
        request: { ricType: Type } & Relayed[Type]['request']
        response: Relayed[Type]['response']
      }
    }[keyof Relayed]
  }
}
