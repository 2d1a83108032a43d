import { keptFor } from '../store/kept-for'
import type { Person } from './people'

const LATELY = 10 * 60_000
/** Work that keeps others waiting, one at a time: whoever has had much done lately comes after them. */
export function turns() {
  const spent = keptFor<number>(LATELY)
  const had = ({ id }: Pick<Person, 'id'>) => spent.get(id) ?? 0
  const waiting: { id: string; begin: () => void }[] = []
  let isBusy = false
  return async <T>({ id }: Person, work: () => Promise<T>): Promise<T> => {
    if (isBusy) await new Promise<void>((begin) => waiting.push({ id, begin }))
    isBusy = true
    const begun = performance.now()
    try {
      return await work()
    } finally {
      spent.set(id, had({ id }) + performance.now() - begun)
      const next = waiting.sort((one, other) => had(one) - had(other)).shift()
      if (next) next.begin()
      else isBusy = false
    }
  }
}

/** Who has nothing to do for so long goes, in ms: each takes its memory. */
const IDLE = 120_000
/**
 * Somebody to work in a process or thread of their own, since work on a picture ends before its time only with whoever does
 * it: what takes longer than `longest` ms is given up so, and the next one starts anew.
 */
export function helper<Helper>(start: () => Helper, end: (helper: Helper) => void, longest: number) {
  let known: Helper | undefined
  let idle: NodeJS.Timeout
  function stop() {
    if (known) end(known)
    known = undefined
  }
  return async <T>(work: (helper: Helper) => Promise<T>): Promise<T> => {
    clearTimeout(idle)
    let late: NodeJS.Timeout
    const tooLong = new Promise<never>(
      (_, reject) => (late = setTimeout(reject, longest, new Error('It took too long'))),
    )
    try {
      return await Promise.race([work((known ??= start())), tooLong])
    } catch (failure) {
      stop()
      throw failure
    } finally {
      clearTimeout(late!)
      idle = setTimeout(stop, IDLE).unref()
    }
  }
}
