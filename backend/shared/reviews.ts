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

const DECIDED_AFTER = 15_000

/** Applications that staff would decide. There is no staff here: they are decided by themselves after a short while. */
export function reviews<T extends object>(kind: string, { fault, decided }: Rules<T> = {}) {
  const all = table<Review<T>>('reviews', 'personId')
  const decide = later<string>('review: ' + kind, (id) => {
    const review = all.get(id)
    if (!review) return
    const reason = fault?.(review.record) ?? ''
    decided?.(all.change(id, { state: reason ? 'refused' : 'passed', reason } as Partial<Review<T>>)!)
  })
  const of = (personId: string) => all.find({ kind, personId } as Partial<Review<T>>, { newest: true })
  return {
    /** Newest first. */
    of,
    file(personId: string, record: T): Review<T> {
      if (of(personId)[0]?.state === 'waiting') throw new Refusal('正在审核中，请耐心等待')
      const review = all.add({ kind, personId, state: 'waiting', reason: '', record } as Omit<
        Review<T>,
        'id' | 'createdAt'
      >)
      decide(review.id, DECIDED_AFTER)
      return review
    },
  }
}
