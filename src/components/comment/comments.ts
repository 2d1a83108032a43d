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
  mayDelete?: boolean
  /** The thread, where it comes along; then it is always open. */
  children?: Comment[]
  /** Else how many answers `replies` would give. */
  count?: number
  isLiked?: boolean
  likes?: number
}

/** Where the comments of one thing come from and go to. What is refused rejects. */
export interface CommentSource {
  list(): Promise<Comment[]>
  /** The thread under a comment. */
  replies?(comment: Comment): Promise<Comment[]>
  save(text: string, answered?: Comment): Promise<unknown>
  /** Asks before; true when the comment is gone. */
  remove(comment: Comment): Promise<boolean>
  like?(comment: Comment, on: boolean): Promise<boolean>
}
