import type { Code } from '../values'

/** Support team: 1 business, 2 medicine, 3 education. */
export type Area = 1 | 2 | 3

/** A message between a user and the support team. */
export interface BusinessThreadMessage {
  /** Formatted for display. */
  times: string
  /** 0 sent by the user, 1 by the support team. */
  status: 0 | 1
  /** 1 if `content` is the URL of a picture. */
  tupian: 0 | 1
  content: string
  /** URL of the user's profile picture, shown next to their messages. */
  header?: string | null
}

/** Types of support threads. Bosses use 2. */
export type BusinessThreadType = Code<1 | 2 | 4>

declare module 'contract' {
  interface Business {
    /** Newest last. */
    'POST api/liuYan/queryLiuYan': { ask: { type: 3; objectType: Code<Area> }; answer: BusinessThreadMessage[] }
    'POST api/liuYan/addLiuYan': {
      ask: { content: string; type: 3; status: 0; image: ''; objectType: Code<Area> }
      answer: null
    }
    /** Marks the thread as read, which clears `advise`. */
    'POST api/msgAlert/readMsg': { ask: { type: 3; objectType: Code<Area> }; answer: null }
    /** Badges for new content. `advise`: the support team has answered. */
    'GET api/msgAlert/redHits': {
      ask: { objectType: Area }
      answer: { advise?: boolean | number | null; [badge: string]: unknown } | null
    }

    /** Newest last. */
    'POST LiuYan/queryLiuYan': { ask: { type: BusinessThreadType }; answer: BusinessThreadMessage[] }
    'POST LiuYan/addLiuYan': {
      ask: Pick<BusinessThreadMessage, 'content' | 'tupian'> & { type: BusinessThreadType; status: 0; image: '' }
      answer: null
    }
    /** Marks a thread as read. `type` is 7 for thread 1, 6 for thread 4 and 5 for thread 2. */
    'POST msgAlert/readMsg': { ask: { type: 5 | 6 | 7 }; answer: null }
  }
}
