import { isNotFound, rowsOf } from '@/common/answers'
import type { Body } from '@/utils/client'

/** The code with which this backend reports that there is no data. */
const NONE = 500

export const isNone = (response: Pick<Body, 'code' | 'data'>) =>
  Number(response.code) === NONE && !response.data && isNotFound(response)

/** The rows of a list; empty if there is no data. */
export const rowsOrNone = <T>(response: Parameters<typeof rowsOf<T>>[0]) =>
  isNone(response) ? { rows: [] as T[], total: 0 } : rowsOf(response)
