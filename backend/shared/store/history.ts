/*
 * Keeps the recent search texts of each user, with all named histories sharing one table. The
 * combined `owner` key keeps them apart.
 */
import { asSideEffect, table, type Row } from '.'

interface Search extends Row {
  /** Name of the history and id of the user, separated by a space. */
  owner: string
  /**
   * Indexed on its own so that `removeAllOf` also deletes a user's searches.
   */
  personId: string
  text: string
}
const searches = table<Search>('searches', 'owner', 'personId')
const MAX_SEARCHES = 20
const MAX_LENGTH = 60

/** A search history: newest first, each text once. */
export function history(name: string) {
  const owner = (personId: string) => `${name} ${personId}`
  const list = (personId: string) => searches.find({ owner: owner(personId) }, { newest: true })
  return {
    list: (personId: string) => list(personId).map(({ text }) => text),
    add(personId: string, text: string) {
      if (!text.trim() || text.length > MAX_LENGTH) return
      // Takes these writes off the list of written records again.
      asSideEffect(() => {
        // Removing the text first moves a repeated search to the top instead of listing it twice.
        searches.remove({ owner: owner(personId), text: text.trim() })
        searches.add({ owner: owner(personId), personId, text: text.trim() })
        // The list is newest first, so with 21 entries this removes the oldest one.
        for (const { id } of list(personId).slice(MAX_SEARCHES)) searches.remove({ id })
      })
    },
    remove: (personId: string, text: string) => searches.remove({ owner: owner(personId), text }),
    clear: (personId: string) => searches.remove({ owner: owner(personId) }),
  }
}
