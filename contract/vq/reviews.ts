import type { Id } from '../values'

/** 1 "不太好", 2 "还行吧", 3 "真不错", 4 "非常推荐". */
export type Score = 1 | 2 | 3 | 4

/** What a customer thinks of the work that was done. */
export interface Review {
  /** Address of the customer's picture. */
  header?: string | null
  nickName: string
  /** As it is shown. */
  createTime: string
  score?: Score | 0 | null
}

declare module 'contract' {
  interface Services {
    /** `waiterId`: who did the work, the order's `woWid`. */
    'POST waiterServiceEvaluate/save': {
      ask: { score: Score; orderId: Id; waiterId?: Id | null }
      answer: null
    }
    /** Of a master or, with its id as `waiterId`, of a company's service. `type`: 0 all, 1 bad ones, 2 good ones. */
    'POST waiterServiceEvaluate/listByWaiterId': {
      ask: { pageNum: number; pageSize: number; waiterId: Id; type: 0 | 1 | 2 }
      answer: {
        records: Review[]
        /** How many there are. Profiles show `total`; the list of all reviews shows the others. */
        total: number
        count: number
        goodCount: number
        badCount: number
      } | null
    }
  }
}
