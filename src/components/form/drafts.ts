import { userId } from '@/common/session'
import { drafts } from '@/common/user-storage'
import type { Fields } from './content'

export interface Changes {
  /** The fields that the user has changed. `base` contains their original values. */
  data: Fields
  base?: Fields
  /** The values of the changed fields when the form was last sent. */
  sent?: Fields
}
interface Draft extends Changes {
  savedAt: number
  /** The author's user id, empty for guests. */
  writer: string
}

/** How often drafts are stored while the user types, as storing is slow on old phones. */
const SAVE_INTERVAL_MS = 800
const LIFETIME_MS = 7 * 24 * 3600_000

/** Returns `undefined` if there is none, or if it is too old or may be another user's. */
export function loadDraft(key: string): Changes | undefined {
  const draft = drafts.get<Draft>(key)
  if (!draft || (draft.writer && draft.writer !== userId('vq'))) return
  // Other versions of the app don't store the author, so the draft could be another user's.
  const hasAuthor = draft.writer !== undefined
  if (hasAuthor && Date.now() - draft.savedAt <= LIFETIME_MS) return draft
  drafts.remove(key)
}

/** Stores the draft of a form. `readChanges` returns `undefined` if there is nothing to store. */
export function draftStore(key: () => string, readChanges: () => Changes | undefined) {
  const owner = userId('vq')
  let timer = 0
  function cancelTimer() {
    clearTimeout(timer)
    timer = 0
  }
  function save() {
    cancelTimer()
    const changes = readChanges()
    // If the session has expired, the draft still belongs to the same user.
    const writer = userId('vq') || owner
    if (changes) drafts.set(key(), { ...changes, savedAt: Date.now(), writer } satisfies Draft)
    else drafts.remove(key())
  }
  return {
    save,
    saveSoon: () => void (timer ||= window.setTimeout(save, SAVE_INTERVAL_MS)),
    flush: () => void (timer && save()),
    remove() {
      cancelTimer()
      drafts.remove(key())
    },
  }
}
