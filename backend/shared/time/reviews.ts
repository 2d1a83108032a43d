import { Refusal } from '../request/area'
import { delayedJob } from './jobs'
import { table, type Row } from '../store'

interface Review<T> extends Row {
  kind: string
  personId: string
  /** What the application is about, if a user can have several at a time. Else empty. */
  about: string
  state: 'waiting' | 'passed'
  record: T
}

const allReviews = table<Review<object>>('reviews', 'personId')
const DELAY_MS = 15_000

/** Applications that need approval. They are approved automatically after 15 seconds, when `passed` runs. */
export function reviews<T extends object>(kind: string, passed: (review: Review<T>) => void) {
  const decide = delayedJob<string>('review: ' + kind, (id) => {
    const review = allReviews.change(id, { state: 'passed' })
    if (review) passed(review as Review<T>)
  })
  const of = (personId: string) => allReviews.find({ kind, personId }, { newest: true }) as Review<T>[]
  const isPending = (personId: string, about = '') =>
    Boolean(allReviews.first({ kind, personId, about, state: 'waiting' }))
  return {
    /** Returns the user's applications, newest first. */
    of,
    waits: isPending,
    submit(personId: string, record: T, about = '') {
      if (isPending(personId, about)) throw new Refusal('正在审核中，请耐心等待')
      const { id } = allReviews.add({ kind, personId, about, state: 'waiting', record })
      decide(id, DELAY_MS)
    },
  }
}
