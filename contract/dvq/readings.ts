import type { Id, Listed } from '../values'

export interface FurtherReading {
  id: Id
  title: string
  /** Text of the article, as HTML. */
  context: string | null
}

declare module 'contract' {
  interface Business {
    'GET dvq/home/furtherReading/:id': { response: FurtherReading | null }
    /** Send both pairs of parameters: some backends read `page` and `limit`, others `pageNum` and `pageSize`. */
    'GET dvq/home/furtherReading/page': {
      request: { page: number; limit: number } | { pageNum: number; pageSize: number }
      response: Listed<FurtherReading>
    }
  }
}
