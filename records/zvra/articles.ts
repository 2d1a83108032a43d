/** What health articles are about, as the pages show it: `id` numbers its picture, `dictTypeId` the dictionary of its parts. */
export const healthCategories = [
  { id: 1, name: '医疗小常识', dictTypeId: '2051932054744068097' },
  { id: 2, name: '食疗养生', dictTypeId: '2051932211061583873' },
  { id: 3, name: '生活保健', dictTypeId: '2051932600519487489' },
  { id: 4, name: '医疗咨询', dictTypeId: '2051932669561925633' },
]

export const TITLE_LETTERS = 30
export const CONTENT_LETTERS = 2000

export const PUBLISHED = 1
export const DRAFT = 2

/** What its writer sends. */
export interface ArticleForm {
  id: string
  title: string
  content: string
  /** The cover, or the empty text. */
  image: string
  /** The part of the category, by its name and its id. */
  category: string
  category1Id: string
  category2Id: string
  status: typeof PUBLISHED | typeof DRAFT
}

export interface ArticleEntity extends ArticleForm {
  /** So many people have read it. */
  readCount: number
  isFavorites: 0 | 1
  /** The writer. */
  userId: string
  isDoctor: 0 | 1
  /** "2026-12-22 14:05:30" */
  createDate: string
  zvraUserEntity: { header: string }
  zvraDoctorDetailEntity: { name: string; position: string }
}

export interface FavouriteArticle {
  articleId: string
  articleEntity: ArticleEntity
  userEntity: {
    header: string
    username: string
    isDoctor: 0 | 1
    zvraDoctorDetailEntity: { name: string; position: string }
  }
}
