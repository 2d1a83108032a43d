/** The device's key-value store. Values keep their type; a key that holds nothing gives the empty text. */
export const storage = {
  get<T>(key: string): T | '' {
    const text = localStorage.getItem(key)
    if (text === null) return ''
    try {
      return JSON.parse(text) as T
    } catch {
      // Another app under the same address keeps texts of its own here.
      return ''
    }
  },
  set(key: string, value: unknown) {
    localStorage.setItem(key, JSON.stringify(value ?? ''))
  },
  /** The keys that begin like this. */
  keys: (start: string) => Object.keys(localStorage).filter((key) => key.startsWith(start)),
  remove(key: string) {
    localStorage.removeItem(key)
  },
}
