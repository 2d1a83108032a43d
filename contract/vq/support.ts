import type { Code, Id } from '../values'

/**
 * Members write to the staff in threads: 2 as a recruiting enterprise, 3 to the customer service, 4 as a housekeeping
 * company, 5 as a repair company. 1 is free.
 */
export type ThreadType = Code<1 | 2 | 3 | 4 | 5>

/** One entry of a member's exchange with the staff of the services. */
export interface ThreadMessage {
  /**
   * The text, or the address of the picture. In the customer service also the order as JSON text (`OrderCard`), or
   * "type1" to "type12" for a role.
   */
  content: string
  /** 0 by the member, 1 by the staff. */
  status: 0 | 1
  /**
   * The thread's type. In the customer service: 3 plain, 4 a role to settle in, 5 frequent questions, 6 an order of the
   * services, 7 a medical consultation or visit.
   */
  type: Code<1 | 2 | 3 | 4 | 5 | 6 | 7>
  /** 1: a picture. */
  tupian?: 0 | 1 | null
  /** As it is shown. */
  times: string
  /** The member's picture. */
  header?: string | null
}

/** An order that a member shows to the customer service. */
export interface OrderCard {
  /** Empty when the order has none. */
  id: Id
  name: string
  /** In words, as it was when the card was sent. */
  status: string
  /**
   * Where it comes from: a customer's order that a master (1) or a company (0) takes, a master's, a housekeeping or
   * repair company's; a patient's, doctor's or nurse's medical record. With "user" alone the status tells who takes it.
   */
  type: 'user-1' | 'user-0' | 'user' | 'master' | 'house' | 'maintain' | 'qf-user' | 'qf-doctor' | 'qf-nurse'
}

declare module 'contract' {
  interface Services {
    /** Oldest first. */
    'POST LiuYan/queryLiuYan': { ask: { type?: ThreadType }; answer: ThreadMessage[] | null }
    /** A text to the customer service has no `tupian`. */
    'POST LiuYan/addLiuYan': {
      ask: Pick<ThreadMessage, 'content'> & { type?: ThreadMessage['type']; status: 0; tupian?: 0 | 1; image: '' }
      answer: null
    }
    /**
     * Takes a red dot away: 1 and 2 invoices (2 those of form 2), 3 the customer service, 4 a customer's orders, 5 the
     * threads of enterprises and repair companies, 6 that of housekeeping companies, 7 thread 1.
     */
    'POST msgAlert/readMsg': { ask: { type: 1 | 2 | 3 | 4 | 5 | 6 | 7 }; answer: null }
  }
}
