import type { Id, Listed } from '../values'

/** Ids of the categories of medical articles. */
export type HealthCategory =
  /** 医疗小常识 */
  | '2051932054744068097'
  /** 食疗养生 */
  | '2051932211061583873'
  /** 生活保健 */
  | '2051932600519487489'
  /** 医疗咨询 */
  | '2051932669561925633'

export interface ArticleForm {
  /** Empty for a new article. */
  id: Id
  /** Up to 30 characters. */
  title: string
  /** Plain text of up to 2000 characters, or HTML. */
  content: string
  /** URL of the cover, or empty. */
  image: string
  /** Name of the subcategory. `category2Id` is its id. */
  category: string
  category1Id: HealthCategory
  category2Id: Id
  /** 1 published, 2 draft. */
  status: 1 | 2
}

interface WriterName {
  name: string
  /** Job title, such as "主治医师". */
  position?: string | null
}

export interface ArticleEntity extends Omit<ArticleForm, 'image'> {
  image?: string | null
  readCount?: number | null
  /** 1 if the caller has favourited it. */
  isFavorites: 0 | 1
  /** User id of the author. */
  userId: Id
  isDoctor?: 0 | 1 | null
  /** Such as "2026-12-22 14:05:30". */
  createDate?: string | null
  zvraUserEntity?: { header?: string | null } | null
  zvraDoctorDetailEntity?: (WriterName & { personalImage?: string | null }) | null
}

export interface FavouriteArticle {
  articleId: Id
  /** May be `null` if the article was deleted. */
  articleEntity: ArticleEntity | null
  userEntity?: {
    header?: string | null
    username: string
    isDoctor?: 0 | 1 | null
    zvraDoctorDetailEntity?: WriterName | null
  } | null
}

declare module 'contract' {
  interface Business {
    /** Published articles of a subcategory, or the articles of a user. */
    'GET zvra/article/page': {
      request: { page: number; limit: number } & ({ category2Id: Id; status: 1 } | { userId: Id; status: 1 | 2 })
      response: Listed<ArticleEntity>
    }
    'GET zvra/article/:id': { response: ArticleEntity }
    'POST zvra/article': { request: ArticleForm; response: null }
    'PUT zvra/article': { request: ArticleForm; response: null }
    'DELETE zvra/article': { request: Id[]; response: null }
    'GET zvraArticleFavorites/page': { request: { page: number; limit: number }; response: Listed<FavouriteArticle> }
    'POST zvraArticleFavorites': { request: { articleId: Id }; response: null }
    'POST zvraArticleFavorites/cancel': { request: { articleId: Id }; response: null }
  }
}
