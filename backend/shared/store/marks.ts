import { between, table, reserveName, type Row } from '.'

interface Mark extends Row {
  /** The kind of mark and the id of the user, separated by a space. */
  owner: string
  personId: string
  /** The kind of mark and the id of the marked record, separated by a space. */
  target: string
  targetId: string
}
const marked = table<Mark>('marks', 'owner', 'target', 'personId')

type Page = { limit: number; offset: number }

/** Stores which users have marked which records, for example as liked or read. */
export function marks(kind: string) {
  reserveName(`marks: ${kind}`)
  const key = (id: string) => `${kind} ${id}`
  const idOf = (personId: string, targetId: string) => `${kind} ${personId} ${targetId}`
  const has = (personId: string, targetId: string) => Boolean(marked.get(idOf(personId, targetId)))
  return {
    has,
    set(personId: string, targetId: string, on: boolean, createdAt?: number) {
      const id = idOf(personId, targetId)
      if (!on) marked.remove({ id })
      else if (!has(personId, targetId))
        marked.add({ id, owner: key(personId), personId, target: key(targetId), targetId, createdAt })
    },
    markedAt: (personId: string, targetId: string) => marked.get(idOf(personId, targetId))?.createdAt,
    count: (targetId: string) => marked.count({ target: key(targetId) }),
    countTargets: (personId: string) => marked.count({ owner: key(personId) }),
    /** Ids of the records that a user has marked, newest first; one page, or all. */
    targetsOf: (personId: string, page?: Page) =>
      marked.find({ owner: key(personId) }, { newest: true, ...page }).map(({ targetId }) => targetId),
    targetsBefore: (personId: string, time: number) =>
      marked.find({ owner: key(personId), createdAt: between(0, time) }).map(({ targetId }) => targetId),
    /** Ids of the users who have marked a record, newest first. */
    usersOf: (targetId: string, page?: Page) =>
      marked.find({ target: key(targetId) }, { newest: true, ...page }).map(({ personId }) => personId),
  }
}
