import { fingerprint } from './secrets'
import { storage } from './storage'

/** A call that changes something and has no answer yet. */
interface Deed {
  number: string
  begunAt: number
  /** Method and path. */
  place?: string
  /** By which the call is known after a restart; its own words may hold a password. */
  mark?: string
}
declare module './storage' {
  interface Stored {
    unanswered: Deed[]
  }
}
type Place = Pick<typeof storage, 'get' | 'set'>

const KEY = 'unanswered'
/** So long backends know the number of a call. */
const DAY = 24 * 3600_000
/** Of a day without a network only the last ones are kept. */
const MOST = 100
let place: Place = storage
/** Where numbers wait for their answer: they belong to whoever has made the call. */
export const keepDeedsIn = (own: Place) => void (place = own)

const unanswered = () => (place.get(KEY) || []).filter(({ begunAt }) => begunAt > Date.now() - DAY)
const keep = (deeds: Deed[]) => place.set(KEY, deeds.slice(-MOST))

/** The calls of this run by their numbers, and which of them are on their way. */
const calls = new Map<string, string>()
const underway = new Set<string>()

export const newNumber = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** A form that sends a record, maybe once more, and corrected since. */
export interface Sender {
  /** The numbers of its calls without an answer. */
  lost: Set<string>
  /**
   * Asked when its first content turns out to be stored: whether the new one is to be a record beside it. With a time the
   * same was done then, long ago or answered since. Rejects with a failure of the line when nothing was chosen; then it is
   * asked again the next time.
   */
  wantsAnother(doneAt?: number): Promise<boolean>
}
let sender: Sender | undefined
export const currentSender = () => sender
/** While this is done, a request to where one was lost takes its number, also with other content. */
export async function sendingAs<T>(form: Sender, work: () => T): Promise<Awaited<T>> {
  sender = form
  try {
    return await work()
  } finally {
    if (sender === form) sender = undefined
  }
}
const placeOf = (call: string) => /^\S+ [^\s?]+/.exec(call)?.[0]

/** The number of a call that was sent in vain. Nobody else takes it from now on. */
function takeAgain(isIt: (deed: Deed) => boolean): string | undefined {
  const number = unanswered().find((deed) => !underway.has(deed.number) && isIt(deed))?.number
  if (number) underway.add(number)
  return number
}
const isOfEarlierRun = ({ number, mark }: Deed) => Boolean(mark) && !calls.has(number)
async function takeByMark(call: string) {
  const mark = await fingerprint(call).catch(() => '')
  return takeAgain((deed) => isOfEarlierRun(deed) && deed.mark === mark)
}

function begin(call: string): string {
  const number = newNumber()
  underway.add(number)
  calls.set(number, call)
  keep([...unanswered(), { number, begunAt: Date.now(), place: placeOf(call) }])
  const note = (mark: string) => keep(unanswered().map((deed) => (deed.number === number ? { ...deed, mark } : deed)))
  // Without the phone's key storage, as over plain http, numbers last until the restart.
  void fingerprint(call).then(note, () => undefined)
  return number
}

/**
 * Gives a deed the number by which its backend knows it: the same call without an answer takes it again, also after a
 * restart, and so does one with other content to the same place as a `lost` one. Any answer ends it.
 */
export async function withNumber<T>(
  call: string,
  send: (number: string) => Promise<T>,
  lost?: Set<string>,
): Promise<T> {
  const number =
    takeAgain(({ number }) => calls.get(number) === call) ??
    // Usually nothing is left over, and the call goes at once.
    (unanswered().some(isOfEarlierRun) ? await takeByMark(call) : undefined) ??
    takeAgain(({ number, place }) => Boolean(lost?.has(number)) && place === placeOf(call)) ??
    begin(call)
  lost?.add(number)
  try {
    const answer = await send(number)
    calls.delete(number)
    keep(unanswered().filter((deed) => deed.number !== number))
    return answer
  } finally {
    underway.delete(number)
  }
}
