import type { Data } from '../request/area'
import { marks } from '../store/marks'
import { people } from '../request/people'
import { table, type Row } from '../store'

/** Something written for others, in any mini-app. */
export interface Article extends Row {
  /** The mini-app: vq life tips, pmz parenting, kvr folk stories, zvra health. */
  area: string
  category: string
  /** A part of the category, where the mini-app has such. */
  subject?: string
  personId: string
  title: string
  content: string
  pictures: string[]
  /** How often guests have read it, where they count. */
  views?: number
  /** What only this mini-app tells of its articles. */
  details: Data
}
/** Categories of the services mini-app: pictures, a video, or a question about work. */
export const TEXT = 'text'
export const VIDEO = 'video'
export const CAREER = 'career'

export const articles = table<Article>('articles', 'area', 'category', 'subject', 'personId')
articles.staysForOthers()
articles.searchBy(({ title, content }) => [title, content], { personId: people })
export const favourites = marks('article')
