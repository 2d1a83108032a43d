export interface ChatEntry {
  id: string | number
  mine: boolean
  /** Unix time in ms. */
  time?: number | string
  /** Shown above the entry instead of the time. */
  label?: string
  face?: string
  /** The sender's name, for screen readers. Ignored for the user's own entries. */
  sender?: string
  /** Shown in a speech bubble. Entries without a text are rendered by the page. */
  text?: string
  /** Whether the entry is centred and has no profile picture, such as a notice. */
  plain?: boolean
  /** Whether the other user has read it. Only for the user's own entries. */
  isRead?: boolean
}
