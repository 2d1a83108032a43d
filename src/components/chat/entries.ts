/** One line of a conversation as `chat-view` draws it. */
export interface ChatEntry {
  id: string | number
  mine: boolean
  /** In ms. */
  time?: number | string
  /** Stands above it in place of the time. */
  label?: string
  face?: string
  /** The name of the other, which a screen reader begins with. */
  sender?: string
  /** Drawn in a bubble; without it the page draws the entry. */
  text?: string
  /** In the middle and without a face, such as a notice. */
  plain?: boolean
  /** Of an own entry: whether the other has seen it. */
  isRead?: boolean
}
