/** What stands under each key: whoever keeps something declares it beside its code. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the others
export interface Stored {}
export type StoredKey = keyof Stored & string

/** Why a phone keeps nothing: its browser forbids it, or there is no room. */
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

/** One of the browser's stores. What it doesn't take lasts until the app ends, so that everything works until then. */
export function shelf(find: () => Storage, failed = (_why: Unkept) => {}) {
  const unkept = new Map<string, string>()
  return {
    get: (key: string) => unkept.get(key) ?? attempt(() => find().getItem(key)) ?? null,
    set(key: string, text: string) {
      unkept.delete(key)
      const put = () => (find().setItem(key, text), true)
      if (attempt(put)) return
      // After the next start an older value would be taken for this one; and without it there may be room.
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

/** The device's key-value store. Values keep their type; a key that holds nothing gives the empty text. */
export const storage = {
  get<Name extends StoredKey>(key: Name): Stored[Name] | '' {
    const text = kept.get(key)
    if (text === null) return ''
    try {
      return JSON.parse(text) as Stored[Name]
    } catch {
      // Another app under the same address keeps texts of its own here.
      return ''
    }
  },
  set<Name extends StoredKey>(key: Name, value: Stored[Name]) {
    kept.set(key, JSON.stringify(value ?? ''))
  },
  /** The keys that begin like this. */
  keys: <Start extends string>(start: Start) =>
    kept.keys().filter((key) => key.startsWith(start)) as (StoredKey & `${Start}${string}`)[],
  remove(key: StoredKey) {
    kept.remove(key)
  },
}
