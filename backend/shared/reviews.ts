import { Refusal } from './area'
import { later } from './later'
import { table, type Row } from './store'

export interface Review<T> extends Row {
  kind: string
  personId: string
  state: 'waiting' | 'passed' | 'refused'
  /** Why it was refused. */
  reason: string
  record: T
}
interface Rules<T> {
  /** What speaks against it, if anything does. */
  fault?(record: T): string | undefined
  /** Called once, when the outcome stands in the review. */
  decided?(review: Review<T>): void
}

const all = table<Review<object>>('reviews', 'personId')
const DECIDED_AFTER = 15_000

/** Applications that staff would decide. There is no staff here: they are decided by themselves after a short while. */
export function reviews<T extends object>(kind: string, { fault, decided }: Rules<T> = {}) {
  const decide = later<string>('review: ' + kind, (id) => {
    const review = all.get(id)
    if (!review) return
    const reason = fault?.(review.record as T) ?? ''
    decided?.(all.change(id, { state: reason ? 'refused' : 'passed', reason }) as Review<T>)
  })
  const of = (personId: string) => all.find({ kind, personId }, { newest: true }) as Review<T>[]
  return {
    /** Newest first. */
    of,
    file(personId: string, record: T) {
      if (of(personId)[0]?.state === 'waiting') throw new Refusal('正在审核中，请耐心等待')
      const { id } = all.add({ kind, personId, state: 'waiting', reason: '', record })
      decide(id, DECIDED_AFTER)
    },
  }
}
