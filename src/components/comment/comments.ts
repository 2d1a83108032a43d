/** What people say under something, as `pinglun` draws it. */
export interface Comment {
  id: string
  face: string
  name: string
  /** Beside the name, such as "作者". */
  badge?: string
  text: string
  time: string
  /** In a thread: the name of the one answered. */
  to?: string
  /** The user has written it, and may delete it. */
  isOwn?: boolean
  /** So may whoever has written what it stands under. */
  isUnderOwn?: boolean
  /** How many like it, where comments can be liked. */
  likes?: number
  isLiked?: boolean
  /** How many answers its thread has, where these come only when it is opened. */
  answers?: number
  /** Its thread, the oldest answer first. */
  children?: Comment[]
}

/** Where the comments of one thing come from and go to. What is refused rejects. */
export interface CommentSource {
  list(page: number): Promise<Comment[]>
  /** So many threads come at once; without it all do. */
  size?: number
  /** The thread of a comment that told only how many `answers` it has. */
  replies?(comment: Comment): Promise<Comment[]>
  save(text: string, answered?: Comment): Promise<unknown>
  like?(comment: Comment, on: boolean): Promise<unknown>
  /** Asks before; true when the comment is gone. */
  remove(comment: Comment): Promise<boolean>
}
