import type { ThreadMessage as Message } from '../thread'

/** One entry of a member's exchange with the staff of the services. */
export interface ThreadMessage extends Message {
  /** Of the customer service: 3 plain, 4 a role to settle in, 5 frequent questions, 6 an order, 7 a consultation. */
  type: string
}

export interface SystemNotice {
  id: string
  text: string
  time: string
}
