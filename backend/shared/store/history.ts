import { asSideEffect, table, type Row } from '.'

interface Search extends Row {
  /** Name of the search and id of the user. */
  owner: string
  personId: string
  text: string
}
const all = table<Search>('searches', 'owner', 'personId')
const KEPT = 20
/** Maximum length of a stored search. */
const MAX_LENGTH = 60

/** A search history: newest first, each text once. */
export function history(place: string) {
  const owner = (personId: string) => `${place} ${personId}`
  const list = (personId: string) => all.find({ owner: owner(personId) }, { newest: true })
  return {
    list: (personId: string) => list(personId).map(({ text }) => text),
    add(personId: string, text: string) {
      if (!text.trim() || text.length > MAX_LENGTH) return
      asSideEffect(() => {
        all.remove({ owner: owner(personId), text: text.trim() })
        all.add({ owner: owner(personId), personId, text: text.trim() })
        for (const { id } of list(personId).slice(KEPT)) all.remove({ id })
      })
    },
    remove: (personId: string, text: string) => all.remove({ owner: owner(personId), text }),
    clear: (personId: string) => all.remove({ owner: owner(personId) }),
  }
}
