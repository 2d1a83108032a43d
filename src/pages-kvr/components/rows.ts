import { rowsOf } from '@/common/answers'

/** How the family-roots backend says that there is nothing yet, in whatever words. */
const NONE = 500

/** The rows of one of its lists. */
export const rowsOrNone = <T>(answer: Parameters<typeof rowsOf<T>>[0]) =>
  Number(answer.code) === NONE && !answer.data ? { rows: [] as T[], total: 0 } : rowsOf(answer)
