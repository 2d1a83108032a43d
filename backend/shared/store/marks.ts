import { between, table, takeName, type Row } from '.'

interface Mark extends Row {
  /** Kind and person. */
  owner: string
  personId: string
  /** Kind and what is marked. */
  target: string
  targetId: string
}
const all = table<Mark>('marks', 'owner', 'target', 'personId')

type Page = { limit: number; offset: number }

/** One kind of likes, favourites, follows or reads: a person has it on a thing or not. */
export function marks(kind: string) {
  takeName(`marks: ${kind}`)
  const key = (id: string) => `${kind} ${id}`
  const idOf = (personId: string, targetId: string) => `${kind} ${personId} ${targetId}`
  const has = (personId: string, targetId: string) => Boolean(all.get(idOf(personId, targetId)))
  return {
    has,
    set(personId: string, targetId: string, on: boolean, createdAt?: number) {
      const id = idOf(personId, targetId)
      if (!on) all.remove({ id })
      else if (!has(personId, targetId))
        all.add({ id, owner: key(personId), personId, target: key(targetId), targetId, createdAt })
    },
    /** When a person has marked it. */
    since: (personId: string, targetId: string) => all.get(idOf(personId, targetId))?.createdAt,
    count: (targetId: string) => all.count({ target: key(targetId) }),
    /** How many things a person has marked. */
    countOf: (personId: string) => all.count({ owner: key(personId) }),
    /** What a person has marked, newest first: one page, or all of it. */
    of: (personId: string, page?: Page) =>
      all.find({ owner: key(personId) }, { newest: true, ...page }).map(({ targetId }) => targetId),
    /** What a person had marked at a time. */
    before: (personId: string, time: number) =>
      all.find({ owner: key(personId), createdAt: between(0, time) }).map(({ targetId }) => targetId),
    /** Who has marked a thing, newest first. */
    by: (targetId: string, page?: Page) =>
      all.find({ target: key(targetId) }, { newest: true, ...page }).map(({ personId }) => personId),
  }
}
