import type { Code, Id } from '../values'

/**
 * Type of a support thread: 2 recruiting company, 3 customer service, 4 housekeeping company, 5 repair company. 1 is
 * unused.
 */
export type ThreadType = Code<1 | 2 | 3 | 4 | 5>

/** A message between a member and the support team. */
export interface ThreadMessage {
  /**
   * Text, or URL of a picture. Customer service also has orders as JSON (`OrderCard`), and "type1" to "type12" for
   * roles to apply for.
   */
  content: string
  /** 0 sent by the member, 1 by the support team. */
  status: 0 | 1
  /**
   * Type of the thread. For customer service: 3 text, 4 role to apply for, 5 frequently asked questions, 6 order of a
   * service, 7 medical consultation or visit.
   */
  type: Code<1 | 2 | 3 | 4 | 5 | 6 | 7>
  /** 1 for pictures. */
  tupian?: 0 | 1 | null
  /** Formatted for display. */
  times: string
  /** URL of the member's picture. */
  header?: string | null
}

/** An order that a member sends to customer service. */
export interface OrderCard {
  /** Empty if the order has no id. */
  id: Id
  name: string
  /** Status when the card was sent, formatted for display. */
  status: string
  /**
   * List from which the order comes. "user-0" is for customers' orders that a company has taken, "user-1" for customers'
   * other orders, and "qf-…" for consultations and visits.
   */
  type: 'user-1' | 'user-0' | 'user' | 'master' | 'house' | 'maintain' | 'qf-user' | 'qf-doctor' | 'qf-nurse'
}

declare module 'contract' {
  interface Services {
    /** Oldest first. */
    'POST LiuYan/queryLiuYan': { request: { type?: ThreadType }; response: ThreadMessage[] | null }
    /** Sends a message to the support team. */
    'POST LiuYan/addLiuYan': {
      request: Pick<ThreadMessage, 'content'> & { type?: ThreadMessage['type']; status: 0; tupian?: 0 | 1; image: '' }
      response: null
    }
    /**
     * Clears a red dot: 1 and 2 invoice lists with this `type`, 3 customer service, 4 customers' orders, 5 threads of
     * recruiting and repair companies, 6 threads of housekeeping companies.
     */
    'POST msgAlert/readMsg': { request: { type: 1 | 2 | 3 | 4 | 5 | 6 | 7 }; response: null }
  }
}
