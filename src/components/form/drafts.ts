import { userId } from '@/common/session'
import { drafts } from '@/common/user-storage'
import type { Fields } from './content'

export interface Changes {
  /** The fields that the user has changed (`data`), and their values before that (`base`). */
  data: Fields
  base?: Fields
  /** The same fields as they were last sent. */
  sent?: Fields
}
interface Draft extends Changes {
  savedAt: number
  /** The user's id; empty for guests. */
  writer: string
}

/** How often drafts are stored while the user types, in ms: storing is slow on old phones. */
const SAVE_INTERVAL_MS = 800
const LIFETIME_MS = 7 * 24 * 3600_000

/** Returns the user's draft, unless it is too old. */
export function loadDraft(key: string): Changes | undefined {
  const draft = drafts.get<Draft>(key)
  if (!draft || (draft.writer && draft.writer !== userId('vq'))) return
  if (Date.now() - draft.savedAt <= LIFETIME_MS) return draft
  drafts.remove(key)
}

/** Stores the draft of a form. `changes` returns `undefined` if there is nothing worth storing. */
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
    // The session may have expired in the meantime.
    const writer = userId('vq') || owner
    if (changes) drafts.set(key(), { ...changes, savedAt: Date.now(), writer } satisfies Draft)
    else drafts.remove(key())
  }
  return {
    save,
    saveSoon: () => void (timer ||= window.setTimeout(save, SAVE_INTERVAL_MS)),
    /** Saves a pending draft immediately. */
    flush: () => void (timer && save()),
    remove() {
      cancelTimer()
      drafts.remove(key())
    },
  }
}
