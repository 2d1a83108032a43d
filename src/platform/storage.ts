/** What stands under each key: whoever keeps something declares it beside its code. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the others
export interface Stored {}
export type StoredKey = keyof Stored & string

/** The device's key-value store. Values keep their type; a key that holds nothing gives the empty text. */
export const storage = {
  get<Name extends StoredKey>(key: Name): Stored[Name] | '' {
    const text = localStorage.getItem(key)
    if (text === null) return ''
    try {
      return JSON.parse(text) as Stored[Name]
    } catch {
      // Another app under the same address keeps texts of its own here.
      return ''
    }
  },
  set<Name extends StoredKey>(key: Name, value: Stored[Name]) {
    localStorage.setItem(key, JSON.stringify(value ?? ''))
  },
  /** The keys that begin like this. */
  keys: <Start extends string>(start: Start) =>
    Object.keys(localStorage).filter((key) => key.startsWith(start)) as (StoredKey & `${Start}${string}`)[],
  remove(key: StoredKey) {
    localStorage.removeItem(key)
  },
}
