import { fingerprint } from './secrets'
import { storage } from './storage'

/** A call that changes something and has no answer yet. */
interface Deed {
  number: string
  begunAt: number
  /** By which the call is known after a restart; its own words may hold a password. */
  mark?: string
}
type Place = Pick<typeof storage, 'get' | 'set'>

const KEY = 'unanswered'
/** So long backends know the number of a call. */
const DAY = 24 * 3600_000
let place: Place = storage
/** Where numbers wait for their answer: they belong to whoever has made the call. */
export const keepDeedsIn = (own: Place) => void (place = own)

const unanswered = () => (place.get<Deed[]>(KEY) || []).filter(({ begunAt }) => begunAt > Date.now() - DAY)
function keep(deeds: Deed[]) {
  try {
    place.set(KEY, deeds)
  } catch {
    // On a full phone a number lasts as long as its call.
  }
}

/** The calls of this run by their numbers, and which of them are on their way. */
const calls = new Map<string, string>()
const underway = new Set<string>()

export const newNumber = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')

const waiting = () => unanswered().filter(({ number }) => !underway.has(number))
const ofThisRun = (call: string) => waiting().find(({ number }) => calls.get(number) === call)?.number
/** Of an earlier run only the marks are left. */
const ofEarlierRuns = () => waiting().filter(({ number, mark }) => mark && !calls.has(number))
async function numberByMark(call: string) {
  const known = await fingerprint(call).catch(() => '')
  return ofEarlierRuns().find(({ mark }) => mark === known)?.number
}

/**
 * Gives a deed the number by which its backend knows it: the same call without an answer takes it again, also after a
 * restart. Any answer ends it.
 */
export async function withNumber<T>(call: string, send: (number: string) => Promise<T>): Promise<T> {
  // Usually nothing is left over, and the call goes at once.
  const number = ofThisRun(call) ?? (ofEarlierRuns().length ? await numberByMark(call) : undefined) ?? newNumber()
  underway.add(number)
  if (!calls.has(number)) {
    calls.set(number, call)
    keep([...unanswered().filter((deed) => deed.number !== number), { number, begunAt: Date.now() }])
    // Without the phone's key storage, as over plain http, numbers last until the restart.
    void fingerprint(call).then(
      (mark) => keep(unanswered().map((deed) => (deed.number === number ? { ...deed, mark } : deed))),
      () => undefined,
    )
  }
  try {
    const answer = await send(number)
    calls.delete(number)
    keep(unanswered().filter((deed) => deed.number !== number))
    return answer
  } finally {
    underway.delete(number)
  }
}
