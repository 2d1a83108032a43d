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
  /** URL of the user's profile picture. */
  header?: string | null
}

/** A conversation with the support team. 2 is the one for bosses. */
export type BusinessThreadType = Code<1 | 2 | 4>

declare module 'contract' {
  interface Business {
    /** Newest last. */
    'POST api/liuYan/queryLiuYan': { request: { type: 3; objectType: Code<Area> }; response: BusinessThreadMessage[] }
    'POST api/liuYan/addLiuYan': {
      request: { content: string; type: 3; status: 0; image: ''; objectType: Code<Area> }
      response: null
    }
    /** Marks the support team's answers as read. */
    'POST api/msgAlert/readMsg': { request: { type: 3; objectType: Code<Area> }; response: null }
    /** Which red dots to show. `advise` marks unread answers from the support team. */
    'GET api/msgAlert/redHits': {
      request: { objectType: Area }
      response: { advise?: boolean | number | null; [badge: string]: unknown } | null
    }

    /** Newest last. */
    'POST LiuYan/queryLiuYan': { request: { type: BusinessThreadType }; response: BusinessThreadMessage[] }
    'POST LiuYan/addLiuYan': {
      request: Pick<BusinessThreadMessage, 'content' | 'tupian'> & { type: BusinessThreadType; status: 0; image: '' }
      response: null
    }
    /** Marks a support conversation as read. `type` is 7 for conversation 1, 5 for 2, and 6 for 4. */
    'POST msgAlert/readMsg': { request: { type: 5 | 6 | 7 }; response: null }
  }
}
