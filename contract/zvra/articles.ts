import type { Id, Listed } from '../values'

/** What articles are about; each is a dictionary, whose entries are its parts. */
export type HealthCategory =
  /** 医疗小常识 */
  | '2051932054744068097'
  /** 食疗养生 */
  | '2051932211061583873'
  /** 生活保健 */
  | '2051932600519487489'
  /** 医疗咨询 */
  | '2051932669561925633'

/** What its writer sends. */
export interface ArticleForm {
  /** Empty for a new article. */
  id: Id
  /** At most 30 characters. */
  title: string
  /** At most 2000 characters where it was written in the app; may be HTML. */
  content: string
  /** The cover; may be empty. */
  image: string
  /** The part of the category, by its name and its id. */
  category: string
  category1Id: HealthCategory
  category2Id: Id
  /** 1 published, 2 a draft. */
  status: 1 | 2
}

interface WriterName {
  name: string
  /** Professional title. */
  position?: string | null
}

/** An article on health. */
export interface ArticleEntity extends Omit<ArticleForm, 'image'> {
  image?: string | null
  /** So many people have read it. */
  readCount?: number | null
  /** 1: a favourite of the one who asks. */
  isFavorites: 0 | 1
  /** The writer. */
  userId: Id
  isDoctor?: 0 | 1 | null
  /** "2026-12-22 14:05:30" */
  createDate?: string | null
  zvraUserEntity?: { header?: string | null } | null
  /** Missing when the writer is no doctor. */
  zvraDoctorDetailEntity?: (WriterName & { personalImage?: string | null }) | null
}

export interface FavouriteArticle {
  articleId: Id
  /** `null` when it doesn't exist any more. */
  articleEntity: ArticleEntity | null
  /** The writer. */
  userEntity?: {
    header?: string | null
    username: string
    isDoctor?: 0 | 1 | null
    zvraDoctorDetailEntity?: WriterName | null
  } | null
}

declare module 'contract' {
  interface Business {
    /** What is published about a part of a category, or what one user has written. */
    'GET zvra/article/page': {
      ask: { page: number; limit: number } & ({ category2Id: Id; status: 1 } | { userId: Id; status: 1 | 2 })
      answer: Listed<ArticleEntity>
    }
    'GET zvra/article/:id': { answer: ArticleEntity }
    'POST zvra/article': { ask: ArticleForm; answer: null }
    'PUT zvra/article': { ask: ArticleForm; answer: null }
    /** Asked with a list of ids. */
    'DELETE zvra/article': { ask: Id[]; answer: null }
    'GET zvraArticleFavorites/page': { ask: { page: number; limit: number }; answer: Listed<FavouriteArticle> }
    'POST zvraArticleFavorites': { ask: { articleId: Id }; answer: null }
    'POST zvraArticleFavorites/cancel': { ask: { articleId: Id }; answer: null }
  }
}
