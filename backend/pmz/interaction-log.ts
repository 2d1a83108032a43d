import { people } from '../shared/request/people'
import type { Comment } from '../shared/talk/comments'
import { table, type Row } from '../shared/store'
import { mayNotifyOfComment } from '../shared/talk/notices'

/** A like or comment, as listed for one user. Its sender and its receivers each have a row. */
export interface StoredInteraction extends Row {
  /** The user in whose list it is shown. */
  personId: string
  otherId: string
  isOwn: boolean
  kind: 'like' | 'comment'
  about: 'video' | 'article'
  aboutId: string
  /** Ids of the comment and of the first comment in its thread. Empty if there is none. */
  commentId: string
  threadId: string
  read: boolean
}
export const interactions = table<StoredInteraction>('children_deeds', 'personId', 'aboutId')

interface Target {
  about: StoredInteraction['about']
  id: string
  /** Id of the author. */
  personId: string
  isPrivate?: boolean
}

export function removeLike(userId: string, aboutId: string) {
  interactions.remove({ aboutId, kind: 'like', personId: userId, isOwn: true })
  interactions.remove({ aboutId, kind: 'like', otherId: userId, isOwn: false })
}
export function recordLike(userId: string, { about, id: aboutId, personId: author }: Target, createdAt?: number) {
  if (interactions.count({ aboutId, kind: 'like', personId: userId, isOwn: true })) return
  const fields = { kind: 'like' as const, about, aboutId, commentId: '', threadId: '', read: false, createdAt }
  interactions.add({ ...fields, personId: userId, otherId: author, isOwn: true })
  if (author !== userId) interactions.add({ ...fields, personId: author, otherId: userId, isOwn: false })
}

/**
 * Adds a comment to the lists of its writer and its recipients. Returns the ids of the recipients, or an empty list if
 * the comment was already added.
 */
export function recordComment(comment: Comment, target: Target): string[] {
  const { id: commentId, parentId: threadId, personId: userId, answered, createdAt } = comment
  const { about, id: aboutId, personId: author, isPrivate } = target
  if (interactions.count({ aboutId, commentId })) return []
  const fields = { kind: 'comment' as const, about, aboutId, commentId, threadId, read: false, createdAt }
  interactions.add({ ...fields, personId: userId, otherId: answered || author, isOwn: true })
  const concerned = isPrivate ? [author] : [...new Set([author, answered])]
  const recipients = concerned.filter(
    (person) => person !== userId && people.get(person) && mayNotifyOfComment(userId, person),
  )
  for (const personId of recipients) interactions.add({ ...fields, personId, otherId: userId, isOwn: false })
  return recipients
}
export function removeComment(comment?: Comment) {
  if (!comment) return
  const { id, targetId: aboutId } = comment
  interactions.remove({ aboutId, commentId: id })
  interactions.remove({ aboutId, threadId: id })
}
