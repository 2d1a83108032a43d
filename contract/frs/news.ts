import type { Id, Listed } from '../values'

/** What the platform publishes for founders. */
export interface BusinessNews extends NewsRow {
  /** The publisher. */
  header: string
  username: string
  /** Beside the date. */
  name: string
  /** HTML */
  content: string
}
export interface NewsRow {
  id: Id
  title: string
  /** Address of the picture. */
  img?: string | null
  createDate: string
}

declare module 'contract' {
  interface Business {
    /** `title` is searched for. */
    'GET vaxiconsult/page': { ask: { page: number; limit: number; title?: string }; answer: Listed<NewsRow> }
    'GET vaxiconsult/:id': { answer: BusinessNews }
  }
}
