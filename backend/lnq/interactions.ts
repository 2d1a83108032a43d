import { table, type Match, type Row } from '../shared/store'
import { mayNotifyOfComment } from '../shared/talk/notices'

export const [GIVEN_LIKE, LIKE, COMMENT, GIVEN_COMMENT] = [1, 2, 3, 4] as const

/** An entry in a user's list of likes and comments on the square, sent or received. */
interface Interaction extends Row {
  /** User id of the list's owner. */
  personId: string
  type: typeof GIVEN_LIKE | typeof LIKE | typeof COMMENT | typeof GIVEN_COMMENT
  byId: string
  postId: string
  /** Empty for likes. */
  commentId: string
}
export const interactions = table<Interaction>('dating_interactions', 'personId', 'postId')

interface Done {
  personId: string
  postId: string
  kind: 'like' | 'comment'
  commentId?: string
  createdAt?: number
}
/** Adds an interaction to the list of the user who made it and to the lists of the `concerned` users. */
export function interact({ personId, postId, kind, commentId = '', createdAt }: Done, concerned: string[]) {
  const [given, received] = kind === 'like' ? ([GIVEN_LIKE, LIKE] as const) : ([GIVEN_COMMENT, COMMENT] as const)
  const line = { byId: personId, postId, commentId, createdAt }
  interactions.add({ ...line, personId, type: given })
  const others = [...new Set(concerned)].filter((other) => other && other !== personId)
  for (const other of others)
    if (kind === 'like' || mayNotifyOfComment(personId, other))
      interactions.add({ ...line, personId: other, type: received })
}
export const forgetInteractions = (match: Match<Interaction>) => void interactions.remove(match)
