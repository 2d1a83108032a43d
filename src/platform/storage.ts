/** The type of each stored value, by key. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- other modules add the keys
export interface Stored {}
export type StoredKey = keyof Stored & string

export type StorageError = 'refused' | 'full'
let unreportedError: StorageError | undefined
let reportError = (reason: StorageError): void => {
  unreportedError = reason
}
export function onStorageError(listener: (reason: StorageError) => void) {
  reportError = listener
  if (unreportedError) listener(unreportedError)
}

function valueOrUndefined<T>(work: () => T): T | undefined {
  try {
    return work()
  } catch {
    return undefined
  }
}

/** Wraps `localStorage` or `sessionStorage`. Values that can't be stored are kept in memory until the app ends. */
export function safeStorage(getStorage: () => Storage, onError = (_why: StorageError) => {}) {
  const memory = new Map<string, string>()
  return {
    get: (key: string) => memory.get(key) ?? valueOrUndefined(() => getStorage().getItem(key)) ?? null,
    set(key: string, text: string) {
      memory.delete(key)
      const store = () => (getStorage().setItem(key, text), true)
      if (valueOrUndefined(store)) return
      // Removes the old value, which would be wrong after the next start. That may also free enough space.
      valueOrUndefined(() => getStorage().removeItem(key))
      if (valueOrUndefined(store)) return
      memory.set(key, text)
      onError(valueOrUndefined(getStorage) ? 'full' : 'refused')
    },
    keys: () => [...new Set([...memory.keys(), ...(valueOrUndefined(() => Object.keys(getStorage())) ?? [])])],
    remove(key: string) {
      memory.delete(key)
      valueOrUndefined(() => getStorage().removeItem(key))
    },
  }
}
const local = safeStorage(
  () => localStorage,
  (reason) => reportError(reason),
)

/** The phone's key-value storage. Values keep their type; a missing key returns an empty string. */
export const storage = {
  get<Name extends StoredKey>(key: Name): Stored[Name] | '' {
    const text = local.get(key)
    if (text === null) return ''
    try {
      return JSON.parse(text) as Stored[Name]
    } catch {
      // Another app on the same origin may have stored something else.
      return ''
    }
  },
  set<Name extends StoredKey>(key: Name, value: Stored[Name]) {
    local.set(key, JSON.stringify(value ?? ''))
  },
  keys: <Start extends string>(start: Start) =>
    local.keys().filter((key) => key.startsWith(start)) as (StoredKey & `${Start}${string}`)[],
  remove(key: StoredKey) {
    local.remove(key)
  },
}
