import { isNotFound, rowsOf } from '@/common/responses'
import type { Body } from '@/utils/client'

/** The code with which this backend reports that there is no data. */
const NO_DATA = 500

const isEmpty = (data: unknown) => !data || (Array.isArray(data) && !data.length)
export const hasNoData = (response: Pick<Body, 'code' | 'data'>) =>
  Number(response.code) === NO_DATA && isEmpty(response.data) && isNotFound(response)

/** Like `rowsOf`, but returns an empty list if the backend reports that there is no data. */
export const rowsOrEmpty = <T>(response: Parameters<typeof rowsOf<T>>[0]) =>
  hasNoData(response) ? { rows: [] as T[], total: 0 } : rowsOf(response)
