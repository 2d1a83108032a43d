import { isNotFound, rowsOf } from '@/common/answers'
import type { Body } from '@/utils/client'

/** The code with which this backend reports that there is no data. */
const NONE = 500

export const isNone = (answer: Pick<Body, 'code' | 'data'>) =>
  Number(answer.code) === NONE && !answer.data && isNotFound(answer)

/** The rows of a list; empty if there is no data. */
export const rowsOrNone = <T>(answer: Parameters<typeof rowsOf<T>>[0]) =>
  isNone(answer) ? { rows: [] as T[], total: 0 } : rowsOf(answer)
