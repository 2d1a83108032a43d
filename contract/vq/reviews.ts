import type { Id } from '../values'

/** 1 "不太好", 2 "还行吧", 3 "真不错", 4 "非常推荐". */
export type Score = 1 | 2 | 3 | 4

export interface Review {
  /** URL of the customer's profile picture. */
  header?: string | null
  nickName: string
  /** Formatted for display. */
  createTime: string
  score?: Score | 0 | null
}

declare module 'contract' {
  interface Services {
    /** Saves a customer's rating of an order. `waiterId` is the master or company that has done the work. */
    'POST waiterServiceEvaluate/save': {
      request: { score: Score; orderId: Id; waiterId?: Id | null }
      response: null
    }
    /**
     * Ratings of a master or company. `waiterId` is its id, or that of one of the company's services. `type`: 0 all, 1
     * negative, 2 positive.
     */
    'POST waiterServiceEvaluate/listByWaiterId': {
      request: { pageNum: number; pageSize: number; waiterId: Id; type: 0 | 1 | 2 }
      response: {
        records: Review[]
        /** Number of ratings of this `type`. */
        total: number
        /** Number of all ratings. */
        count: number
        goodCount: number
        badCount: number
      } | null
    }
  }
}
