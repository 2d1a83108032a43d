import type { Id } from '../values'
import type { FolkStory } from '../kvr/stories'
import type { SquarePost } from '../lnq/square'
import type { Article, ArticleCategory } from '../pmz/articles'
import type { ServicesArticle } from '../vq/articles'
import type { ArticleEntity, FavouriteArticle, HealthCategory } from '../zvra/articles'

// Articles of the mini-apps, as the account backend passes them on in the words of their own backends.

/** Services: a tip for daily life. */
export type LifeTip = Pick<
  ServicesArticle,
  'id' | 'header' | 'nickname' | 'createTime' | 'content' | 'leixing' | 'image' | 'pictureList'
>

/** Children's: a parent's question. */
export type ParentingQuestion = Pick<
  Article,
  'id' | 'createId' | 'userImg' | 'createName' | 'createTime' | 'title' | 'text' | 'coverImg'
>

/** Family roots: a folk story among the user's favourites. */
export type FavouriteFolkStory = Pick<FolkStory, 'id' | 'type' | 'abs' | 'coverImage'> & {
  /** The story's id. */
  articleId: Id
  title?: string | null
  /** Stands in for a missing `abs`. */
  articleContent?: string | null
}

/** One of the two is there; what follows the first blank isn't shown. */
export interface Dated {
  createDate?: string | null
  createTime?: string | null
}
/** Medicine: an article on health. */
export type HealthArticle = Dated &
  Pick<ArticleEntity, 'id' | 'title' | 'content' | 'image' | 'zvraUserEntity' | 'zvraDoctorDetailEntity'>
/** The same among the user's favourites. */
export type FavouriteHealthArticle = Dated &
  Pick<FavouriteArticle, 'articleId' | 'userEntity'> & {
    id: Id
    /** `null` when it doesn't exist any more. */
    articleEntity: Pick<ArticleEntity, 'id' | 'title' | 'content' | 'image'> | null
  }

/** Life tips: page number from 1, `title` what they hold. */
interface Tips {
  ask: { ricMethod: 'GET'; _p_size: number; _p_no: number; type: 1 | '1'; title: string }
  answer: { records?: LifeTip[] | null } | null
}
/** `p_no` counts from 1; guests have an empty `userId`. */
interface StoriesAsk {
  ricMethod: 'GET'
  userId: Id
  condition: string
  p_no: number
  p_size: number
}
/** `page` counts from 1. */
interface HealthAsk {
  ricMethod: 'GET'
  page: number
  limit: number
  status?: 1
  category1Id?: HealthCategory
  title?: string
}

/** What the relay brings, by `ricType`. `ricMethod` is how it asks the source; the other fields are the source's. */
export interface Relayed {
  /** Life tips: recommended, with pictures, with videos. */
  1: Tips
  2: Tips
  3: Tips
  4: { ask: { ricMethod: 'POST' }; answer: ArticleCategory[] | null }
  5: {
    ask: {
      ricMethod: 'POST'
      pageNo: number
      pageSize: number
      refresh: 1
      status: 0
      /** The category's id between two commas; empty: all. */
      type: string
      /** These three only in the search. */
      title?: string
      vjRicType?: 5
      isVj?: 1
    }
    answer: { list?: ParentingQuestion[] | null } | null
  }
  6: { ask: StoriesAsk; answer: { articles?: { records?: FolkStory[] | null; total?: number | null } | null } | null }
  7: { ask: HealthAsk; answer: { list?: HealthArticle[] | null } | null }
  8: {
    ask: { ricMethod: 'POST'; currentPage: number; pageSize: number; content?: string }
    answer: { records?: SquarePost[] | null } | null
  }
  /** The user's favourites: life tips, parenting, folk stories, health. */
  9: { ask: { ricMethod: 'POST'; content: ''; type: '2' }; answer: { list?: LifeTip[] | null } | LifeTip[] | null }
  10: {
    /** `createId`: the user's id on the children's backend, empty when there is none. */
    ask: { ricMethod: 'POST'; createId: Id; pageNo: number; pageSize: number }
    answer: { list?: ParentingQuestion[] | null } | ParentingQuestion[] | null
  }
  11: { ask: StoriesAsk; answer: FavouriteFolkStory[] | null }
  12: { ask: Omit<HealthAsk, 'category1Id' | 'title'>; answer: { list?: FavouriteHealthArticle[] | null } | null }
}

/** A row of what the relay brings. */
export type RelayedRow<Type extends keyof Relayed> = RowOf<Relayed[Type]['answer']>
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
      [Type in keyof Relayed]: { ask: { ricType: Type } & Relayed[Type]['ask']; answer: Relayed[Type]['answer'] }
    }[keyof Relayed]
  }
}
