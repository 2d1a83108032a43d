import type * as contract from 'contract'
import { storage } from '@/platform/storage'

declare module '@/platform/storage' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type -- what the whole app shares stands in the contract
  interface Stored extends contract.Stored {}
}

/** Keys of any name. */
const anything = storage as {
  get<T>(key: string): T | ''
  set(key: string, value: unknown): void
  remove(key: string): void
}
/** Each key is noted down with what it holds: the page that wrote it need not have run when it has to go. */
function belongings(list: string) {
  const keys = () => anything.get<string[]>(list) || []
  return {
    get: anything.get,
    set(key: string, value: unknown) {
      if (!keys().includes(key)) anything.set(list, [...keys(), key])
      anything.set(key, value)
    },
    remove(key: string) {
      anything.remove(key)
      anything.set(
        list,
        keys().filter((kept) => kept !== key),
      )
    },
    forget: () => [...keys(), list].forEach(anything.remove),
  }
}

/** What the phone keeps of its user until their session ends. What belongs to the phone itself stands in `storage`. */
export const own: typeof storage & { forget(): void } = { ...storage, ...belongings('ownKeys') }
/** What they have typed and not sent yet, by keys of their forms. It waits for them when a session ends by itself. */
export const drafts = belongings('draftKeys')
