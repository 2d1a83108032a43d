import { rowsOf } from '@/common/answers'

/** How a backend that has none says so. It does it with the code 500, as it refuses what it can't do now. */
const NONE = /^$|(暂无|没有)(?!权限)/

/** The rows of a list of the family-roots backend. */
export const rowsOrNone = <T>(answer: Parameters<typeof rowsOf<T>>[0] & { msg: string }) =>
  Number(answer.code) === 500 && !answer.data && NONE.test(answer.msg ?? '')
    ? { rows: [] as T[], total: 0 }
    : rowsOf(answer)
