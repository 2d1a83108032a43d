import type { Id, Listed } from '../values'

export interface BusinessNews extends NewsRow {
  /** URL of the publisher's profile picture. */
  header: string
  /** Name of the publisher. */
  username: string
  /** Name of the article's category. */
  name: string
  /** HTML. */
  content: string
}
export interface NewsRow {
  id: Id
  title: string
  img?: string | null
  createDate: string
}

declare module 'contract' {
  interface Business {
    /** `title` is the search text. */
    'GET vaxiconsult/page': { request: { page: number; limit: number; title?: string }; response: Listed<NewsRow> }
    'GET vaxiconsult/:id': { response: BusinessNews }
  }
}
