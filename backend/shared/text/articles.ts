import type { Data } from '../request/area'
import { marks } from '../store/marks'
import { people } from '../request/people'
import { table, type Row } from '../store'

export interface Article extends Row {
  /**
   * The mini-app: vq for life tips and career questions, pmz for parenting, kvr for folk stories, zvra for health, frs
   * for business news.
   */
  area: string
  category: string
  subject?: string
  personId: string
  title: string
  content: string
  pictures: string[]
  /** Number of views by users who aren't logged in. */
  views?: number
  /** Further fields, which differ between mini-apps. */
  details: Data
}
/** Values of `category` in the services mini-app: a text with pictures, a video or a career question. */
export const TEXT = 'text'
export const VIDEO = 'video'
export const CAREER = 'career'

export const articles = table<Article>('articles', 'area', 'category', 'subject', 'personId')
articles.keepAfterDeletion()
articles.searchBy(({ title, content }) => ({ title, texts: [content] }), { personId: people })
export const favourites = marks('article')
