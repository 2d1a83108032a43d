/** One entry of a member's exchange with the staff. */
export interface ThreadMessage {
  id: string
  /** The text, or the address of the picture. */
  content: string
  /** 0 by the member, 1 by the staff. */
  status: 0 | 1
  /** 1: a picture. */
  tupian: 0 | 1
  times: string
  header: string
}
