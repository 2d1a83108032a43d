import type { Code, Id } from '../values'

/**
 * Type of a conversation with the support team: 2 for recruiting companies, 3 for all users, 4 for housekeeping
 * companies, 5 for repair companies. 1 is unused.
 */
export type ThreadType = Code<1 | 2 | 3 | 4 | 5>

/** A message between a member and the support team. */
export interface ThreadMessage {
  /** Text, URL of a picture, an `OrderCard` as JSON, or "type1" to "type12" for a role that the user can apply for. */
  content: string
  /** 0 sent by the member, 1 by the support team. */
  status: 0 | 1
  /**
   * In customer service, the kind of message: 3 text, 4 role to apply for, 5 frequently asked questions, 6 order of a
   * service, 7 medical consultation or visit. Otherwise, the type of the conversation.
   */
  type: Code<1 | 2 | 3 | 4 | 5 | 6 | 7>
  /** 1 if `content` is the URL of a picture. */
  tupian?: 0 | 1 | null
  /** Formatted for display. */
  times: string
  /** URL of the member's profile picture. */
  header?: string | null
}

/** An order that a member sends to customer service. */
export interface OrderCard {
  /** Id of the order, or empty. */
  id: Id
  name: string
  /** Status when the card was sent, formatted for display. */
  status: string
  /**
   * The member's role in the order, "qf-…" in medicine. Customers send "user-0" if a company has taken the order,
   * otherwise "user-1". Older cards have "user" instead.
   */
  type: 'user-1' | 'user-0' | 'user' | 'master' | 'house' | 'maintain' | 'qf-user' | 'qf-doctor' | 'qf-nurse'
}

declare module 'contract' {
  interface Services {
    /** Messages between the caller and the support team, oldest first. */
    'POST LiuYan/queryLiuYan': { request: { type?: ThreadType }; response: ThreadMessage[] | null }
    /** Sends a message to the support team. */
    'POST LiuYan/addLiuYan': {
      request: Pick<ThreadMessage, 'content'> & { type?: ThreadMessage['type']; status: 0; tupian?: 0 | 1; image: '' }
      response: null
    }
    /**
     * Clears the red dot of a page: 1 and 2 invoices, 3 customer service, 4 the caller's orders, 5 support for
     * recruiting and repair companies, 6 support for housekeeping companies. 7 is unused.
     */
    'POST msgAlert/readMsg': { request: { type: 1 | 2 | 3 | 4 | 5 | 6 | 7 }; response: null }
  }
}
