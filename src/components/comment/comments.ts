/** A comment in `pinglun`. */
export interface Comment {
  id: string
  face: string
  name: string
  /** Shown beside the name, such as "作者". */
  badge?: string
  text: string
  time: string
  /** In a thread: the name of the user who is answered. */
  replyTo?: string
  /** Whether the user has written it and can delete it. */
  isMine?: boolean
  /** Whether it belongs to the user's own content, so that they can delete it. */
  isOnMyContent?: boolean
  /** The number of likes, if comments can be liked. */
  likes?: number
  isLiked?: boolean
  /** The number of replies, if they are loaded separately. */
  replyCount?: number
  /** The replies, oldest first. */
  replies?: Comment[]
}

/** The requests for the comments on one article, video or post. They reject if the backend refuses. */
export interface CommentSource {
  load(page: number): Promise<Comment[]>
  /** The number of comments per page. Without it, `list` returns all comments at once. */
  pageSize?: number
  /** Loads the replies to a comment, if `list` only returns their number (`answers`). */
  loadReplies?(comment: Comment): Promise<Comment[]>
  save(text: string, replyTo?: Comment): Promise<unknown>
  like?(comment: Comment, isLiked: boolean): Promise<unknown>
  /** Asks for confirmation and returns true if the comment was deleted. */
  remove(comment: Comment): Promise<boolean>
}
