/** The type of each stored value, by key. Declared beside the code that stores it. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- other modules add the keys
export interface Stored {}
export type StoredKey = keyof Stored & string

/** Why nothing can be stored: the browser refuses it, or the storage is full. */
export type Unkept = 'refused' | 'full'
let untold: Unkept | undefined
let tell = (why: Unkept): void => {
  untold = why
}
export function onUnkept(listener: (why: Unkept) => void) {
  tell = listener
  if (untold) listener(untold)
}

function attempt<T>(work: () => T): T | undefined {
  try {
    return work()
  } catch {
    return undefined
  }
}

/** Wraps `localStorage` or `sessionStorage`. Values that can't be stored are kept in memory until the app ends. */
export function shelf(find: () => Storage, failed = (_why: Unkept) => {}) {
  const unkept = new Map<string, string>()
  return {
    get: (key: string) => unkept.get(key) ?? attempt(() => find().getItem(key)) ?? null,
    set(key: string, text: string) {
      unkept.delete(key)
      const put = () => (find().setItem(key, text), true)
      if (attempt(put)) return
      // Removes the old value, which would be wrong after the next start. That may also free enough space.
      attempt(() => find().removeItem(key))
      if (attempt(put)) return
      unkept.set(key, text)
      failed(attempt(find) ? 'full' : 'refused')
    },
    keys: () => [...new Set([...unkept.keys(), ...(attempt(() => Object.keys(find())) ?? [])])],
    remove(key: string) {
      unkept.delete(key)
      attempt(() => find().removeItem(key))
    },
  }
}
const kept = shelf(
  () => localStorage,
  (why) => tell(why),
)

/** The phone's key-value storage. Values keep their type; a missing key returns an empty string. */
export const storage = {
  get<Name extends StoredKey>(key: Name): Stored[Name] | '' {
    const text = kept.get(key)
    if (text === null) return ''
    try {
      return JSON.parse(text) as Stored[Name]
    } catch {
      // Another app on the same origin may have stored something else.
      return ''
    }
  },
  set<Name extends StoredKey>(key: Name, value: Stored[Name]) {
    kept.set(key, JSON.stringify(value ?? ''))
  },
  /** The keys with this prefix. */
  keys: <Start extends string>(start: Start) =>
    kept.keys().filter((key) => key.startsWith(start)) as (StoredKey & `${Start}${string}`)[],
  remove(key: StoredKey) {
    kept.remove(key)
  },
}
