import { table, type Match, type Row } from '../shared/store'
import { mayNotifyOfComment } from '../shared/talk/notices'

export const [SENT_LIKE, LIKE, COMMENT, SENT_COMMENT] = [1, 2, 3, 4] as const

/** An entry in a user's list of likes and comments, sent or received. */
interface Interaction extends Row {
  /** Id of the user who sees the entry in the list. */
  personId: string
  type: typeof SENT_LIKE | typeof LIKE | typeof COMMENT | typeof SENT_COMMENT
  byId: string
  postId: string
  /** Id of the comment, empty for likes. */
  commentId: string
}
export const interactions = table<Interaction>('dating_interactions', 'personId', 'postId')

interface Action {
  personId: string
  postId: string
  kind: 'like' | 'comment'
  commentId?: string
  createdAt?: number
}
export function addInteraction({ personId, postId, kind, commentId = '', createdAt }: Action, recipientIds: string[]) {
  const [sentType, receivedType] = kind === 'like' ? ([SENT_LIKE, LIKE] as const) : ([SENT_COMMENT, COMMENT] as const)
  const entry = { byId: personId, postId, commentId, createdAt }
  interactions.add({ ...entry, personId, type: sentType })
  const others = [...new Set(recipientIds)].filter((other) => other && other !== personId)
  for (const other of others)
    if (kind === 'like' || mayNotifyOfComment(personId, other))
      interactions.add({ ...entry, personId: other, type: receivedType })
}
export const removeInteractions = (match: Match<Interaction>) => void interactions.remove(match)
