import { people } from '../shared/request/people'
import type { Comment } from '../shared/talk/comments'
import { table, type Row } from '../shared/store'
import { mayNotifyOfComment } from '../shared/talk/notices'

/** A like or a comment, as listed for the user who made it or received it. */
export interface StoredInteraction extends Row {
  /** The user whose list contains this row. */
  personId: string
  /** The other user. */
  otherId: string
  isOwn: boolean
  kind: 'like' | 'comment'
  about: 'video' | 'article'
  aboutId: string
  /** Ids of the comment and of the first comment in its thread. Empty for likes. */
  commentId: string
  threadId: string
  read: boolean
}
export const interactions = table<StoredInteraction>('children_deeds', 'personId', 'aboutId')

interface Target {
  about: StoredInteraction['about']
  id: string
  /** The author. */
  personId: string
  /** Only visible to its author. */
  isPrivate?: boolean
}

export function forgetLike(by: string, aboutId: string) {
  interactions.remove({ aboutId, kind: 'like', personId: by, isOwn: true })
  interactions.remove({ aboutId, kind: 'like', otherId: by, isOwn: false })
}
export function noteLike(by: string, { about, id: aboutId, personId: author }: Target, createdAt?: number) {
  if (interactions.count({ aboutId, kind: 'like', personId: by, isOwn: true })) return
  const deed = { kind: 'like' as const, about, aboutId, commentId: '', threadId: '', read: false, createdAt }
  interactions.add({ ...deed, personId: by, otherId: author, isOwn: true })
  if (author !== by) interactions.add({ ...deed, personId: author, otherId: by, isOwn: false })
}

/**
 * Records a comment and returns who should be notified: the author and the user who is answered. Returns an empty list
 * if the comment is already recorded.
 */
export function noteComment(comment: Comment, target: Target): string[] {
  const { id: commentId, parentId: threadId, personId: by, answered, createdAt } = comment
  const { about, id: aboutId, personId: author, isPrivate } = target
  if (interactions.count({ aboutId, commentId })) return []
  const deed = { kind: 'comment' as const, about, aboutId, commentId, threadId, read: false, createdAt }
  interactions.add({ ...deed, personId: by, otherId: answered || author, isOwn: true })
  const concerned = isPrivate ? [author] : [...new Set([author, answered])]
  const hearers = concerned.filter((person) => person !== by && people.get(person) && mayNotifyOfComment(by, person))
  for (const personId of hearers) interactions.add({ ...deed, personId, otherId: by, isOwn: false })
  return hearers
}
/** Removes a comment and its replies from the lists of interactions. */
export function forgetComment(comment?: Comment) {
  if (!comment) return
  const { id, targetId: aboutId } = comment
  interactions.remove({ aboutId, commentId: id })
  interactions.remove({ aboutId, threadId: id })
}
