import type { Id, Listed } from '../values'

export interface FurtherReading {
  id: Id
  title: string
  /** HTML. */
  context: string
}

declare module 'contract' {
  interface Business {
    'GET dvq/home/furtherReading/:id': { response: FurtherReading | null }
    /** The app sends both pairs of parameters, because backends read either. Pages count from 1. */
    'GET dvq/home/furtherReading/page': {
      request: { page: number; limit: number } | { pageNum: number; pageSize: number }
      response: Listed<FurtherReading>
    }
  }
}
