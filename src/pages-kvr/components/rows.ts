import { rowsOf, saysNone } from '@/common/answers'
import type { Body } from '@/utils/client'

/** How the family-roots backend says that there is nothing yet, in whatever words. */
const NONE = 500

export const isNone = (answer: Pick<Body, 'code' | 'data'>) =>
  Number(answer.code) === NONE && !answer.data && saysNone(answer)

/** The rows of one of its lists. */
export const rowsOrNone = <T>(answer: Parameters<typeof rowsOf<T>>[0]) =>
  isNone(answer) ? { rows: [] as T[], total: 0 } : rowsOf(answer)
