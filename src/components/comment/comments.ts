export interface Comment {
  id: string
  face: string
  name: string
  /** Shown beside the name, such as "作者" for the author. */
  badge?: string
  text: string
  time: string
  /** The name of the user whose comment this one answers. */
  replyTo?: string
  isMine?: boolean
  /** Whether it is a comment on the user's own content, so that they can delete it. */
  isOnMyContent?: boolean
  /** Undefined if comments can't be liked. */
  likes?: number
  isLiked?: boolean
  /** The number of replies, if they are loaded separately. */
  replyCount?: number
  /** Oldest first. */
  replies?: Comment[]
}

export interface CommentSource {
  load(page: number): Promise<Comment[]>
  /** The number of comments per page. Without it, `load` returns all comments at once. */
  pageSize?: number
  /** Loads the replies to a comment, if `load` only returns their number. */
  loadReplies?(comment: Comment): Promise<Comment[]>
  save(text: string, replyTo?: Comment): Promise<unknown>
  like?(comment: Comment, isLiked: boolean): Promise<unknown>
  /** Asks for confirmation. Returns whether the comment was deleted. */
  remove(comment: Comment): Promise<boolean>
}
