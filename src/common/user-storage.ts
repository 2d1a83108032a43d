import type * as contract from 'contract'
import { removeFile } from '@/platform/files'
import { storage } from '@/platform/storage'

declare module '@/platform/storage' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type -- shared keys are in the contract
  interface Stored extends contract.Stored {}
}

const untypedStorage = storage as {
  get<T>(key: string): T | ''
  set(key: string, value: unknown): void
  remove(key: string): void
}
/** Returns a storage that remembers its keys, so that `forget` can delete all values. */
function trackedStorage(keysKey: string) {
  const keys = () => untypedStorage.get<string[]>(keysKey) || []
  return {
    get: untypedStorage.get,
    set(key: string, value: unknown) {
      if (!keys().includes(key)) untypedStorage.set(keysKey, [...keys(), key])
      untypedStorage.set(key, value)
    },
    remove(key: string) {
      untypedStorage.remove(key)
      untypedStorage.set(
        keysKey,
        keys().filter((storedKey) => storedKey !== key),
      )
    },
    forget: () => [...keys(), keysKey].forEach(untypedStorage.remove),
    /** Returns the URLs of saved files that the values contain. */
    files: (): string[] => JSON.stringify(keys().map(untypedStorage.get)).match(/\/saved\/[\w-]+/g) ?? [],
  }
}

/** Data that are removed when the session ends. For data of the phone itself, use `storage`. */
export const userStorage: typeof storage & { forget(): void; files(): string[] } = {
  ...storage,
  ...trackedStorage('ownKeys'),
}
const trackedDrafts = trackedStorage('draftKeys')
/** Unsent input, by the form's key. It is kept if the session expires, and deleted if the user logs out. */
export const drafts = {
  ...trackedDrafts,
  forget() {
    trackedDrafts.files().forEach((url) => void removeFile(url))
    trackedDrafts.forget()
  },
}
