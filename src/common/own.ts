import { storage } from '@/platform/storage'

/** Each key is noted down with what it holds: the page that wrote it need not have run when it has to go. */
function belongings(list: string) {
  const keys = () => storage.get<string[]>(list) || []
  return {
    get: storage.get,
    set(key: string, value: unknown) {
      if (!keys().includes(key)) storage.set(list, [...keys(), key])
      storage.set(key, value)
    },
    remove(key: string) {
      storage.remove(key)
      storage.set(
        list,
        keys().filter((kept) => kept !== key),
      )
    },
    forget: () => [...keys(), list].forEach(storage.remove),
  }
}

/** What the phone keeps of its user until their session ends. What belongs to the phone itself stands in `storage`. */
export const own = belongings('ownKeys')
/** What they have typed and not sent yet. It waits for them when a session ends by itself. */
export const drafts = belongings('draftKeys')
