import type { Code } from '../values'

/** Whose staff is asked: 1 business, 2 medicine, 3 education. */
export type Area = 1 | 2 | 3

/** One entry of a member's exchange with the staff. */
export interface BusinessThreadMessage {
  /** Shown as it is. */
  times: string
  /** 0 by the member, 1 by the staff. */
  status: 0 | 1
  /** 1: a picture, whose address is the `content`. */
  tupian: 0 | 1
  content: string
  /** The member's picture, beside their own messages. */
  header?: string | null
}

/** Threads that bosses and others keep with the staff; bosses use 2. */
export type BusinessThreadType = Code<1 | 2 | 4>

declare module 'contract' {
  interface Business {
    /** The newest last. */
    'POST api/liuYan/queryLiuYan': { ask: { type: 3; objectType: Code<Area> }; answer: BusinessThreadMessage[] }
    'POST api/liuYan/addLiuYan': {
      ask: { content: string; type: 3; status: 0; image: ''; objectType: Code<Area> }
      answer: null
    }
    /** The thread was read, which clears `advise`. */
    'POST api/msgAlert/readMsg': { ask: { type: 3; objectType: Code<Area> }; answer: null }
    /** What has something new; `advise`: the staff has answered. */
    'GET api/msgAlert/redHits': {
      ask: { objectType: Area }
      answer: { advise?: boolean | number | null; [badge: string]: unknown } | null
    }

    /** The newest last. */
    'POST LiuYan/queryLiuYan': { ask: { type: BusinessThreadType }; answer: BusinessThreadMessage[] }
    'POST LiuYan/addLiuYan': {
      ask: Pick<BusinessThreadMessage, 'content' | 'tupian'> & { type: BusinessThreadType; status: 0; image: '' }
      answer: null
    }
    /** 7 for thread 1, 6 for thread 4, 5 for any other. */
    'POST msgAlert/readMsg': { ask: { type: 5 | 6 | 7 }; answer: null }
  }
}
