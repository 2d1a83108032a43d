/** One entry of a member's exchange with the staff. */
export interface ThreadMessage {
  id: string
  /** The text, or the address of the picture. */
  content: string
  /** Of the customer service: 3 plain, 4 a role to settle in, 5 frequent questions, 6 an order, 7 a consultation. */
  type: string
  /** 0 by the member, 1 by the staff. */
  status: 0 | 1
  /** 1: a picture. */
  tupian: 0 | 1
  times: string
  header: string
}

export interface SystemNotice {
  id: string
  text: string
  time: string
}
