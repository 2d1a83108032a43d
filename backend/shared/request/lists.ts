import { refuseTooLarge, type Data } from './body'

/** Maximum length of a list that isn't split into pages. */
const MAX_ROWS = 1000
/** Returns the ids in a body that is a list. Throws a refusal if there are too many. */
export function idsIn({ list }: Data): string[] {
  if (!Array.isArray(list)) return []
  return list.length > MAX_ROWS ? refuseTooLarge() : list.map(String)
}

/** Names of the parameters for the page number and the page size. They differ between endpoints. */
const PAGE_FIELDS = ['_p_no', '_P_no', 'p_no', 'pageNo', 'pageNum', 'currentPage', 'page']
const SIZE_FIELDS = ['_p_size', '_p_no_size', 'p_size', 'pageSize', 'limit', 'size']
const MAX_PAGE = 1e9
const MAX_PAGE_SIZE = 100
/** Returns limit and offset of the requested page. Without page number and size, the limit is `MAX_ROWS`. */
export function pagination(data: Data) {
  const numberIn = (fields: string[]) =>
    Math.floor(Number(fields.map((field) => data[field]).find((value) => Number(value) > 0))) || undefined
  const [page, size] = [numberIn(PAGE_FIELDS), numberIn(SIZE_FIELDS)]
  if (!page && !size) return { limit: MAX_ROWS, offset: 0 }
  const limit = Math.min(size ?? 10, MAX_PAGE_SIZE)
  return { limit, offset: (Math.min(page ?? 1, MAX_PAGE) - 1) * limit }
}
/** Returns the requested page of a list in memory. */
export function pageOf<T>(rows: T[], data: Data): T[] {
  const { limit, offset } = pagination(data)
  return rows.slice(offset, offset + limit)
}
