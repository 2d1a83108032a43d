export interface ChatEntry {
  id: string | number
  mine: boolean
  /** Unix time in ms. */
  time?: number | string
  /** Shown above the entry instead of the time. */
  label?: string
  face?: string
  /** For screen readers. */
  sender?: string
  /** Shown in a bubble. Without a text, the page renders the entry. */
  text?: string
  /** Centred and without a profile picture, such as a notice. */
  plain?: boolean
  /** Whether the other user has read it. Only for the user's own entries. */
  isRead?: boolean
}
