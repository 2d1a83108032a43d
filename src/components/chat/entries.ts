/** An entry of a conversation in `chat-view`. */
export interface ChatEntry {
  id: string | number
  mine: boolean
  /** In ms. */
  time?: number | string
  /** Shown above the entry instead of the time. */
  label?: string
  face?: string
  /** The sender's name for screen readers. */
  sender?: string
  /** Shown in a bubble; without text, the page renders the entry. */
  text?: string
  /** Centred and without a profile picture, such as a notice. */
  plain?: boolean
  /** For the user's own entries: whether the other user has read it. */
  isRead?: boolean
}
