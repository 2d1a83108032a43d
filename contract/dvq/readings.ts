import type { Id, Listed } from '../values'

/** A short article for further reading. */
export interface FurtherReading {
  id: Id
  title: string
  /** Rich text. */
  context: string
}

declare module 'contract' {
  interface Business {
    'GET dvq/home/furtherReading/:id': { answer: FurtherReading | null }
    /** Both pairs mean the same: the page, from 1, and how many it holds. */
    'GET dvq/home/furtherReading/page': {
      ask: { page: number; limit: number } | { pageNum: number; pageSize: number }
      answer: Listed<FurtherReading>
    }
  }
}
