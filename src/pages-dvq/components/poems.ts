/*
 * Loads poems page by page, and the authors with an optional filter.
 */
import type { ClassScope } from 'contract/dvq/poems'
import { rowsOf } from '@/common/responses'
import { requsetFrs } from '@/utils/requset'

interface PoemFilter {
  classScope?: ClassScope
  author?: string
  keyWord?: string
}
export async function loadPoems(filter: PoemFilter, page: number, limit: number) {
  // Filters the caller leaves out are sent as empty strings. A key passed as undefined still
  // replaces its empty string, because it is spread later.
  const emptyFilters = { classScope: '', classType: '', semester: '', author: '', name: '', context: '' } as const
  const data = { ...emptyFilters, ...filter, page, limit }
  return rowsOf(await requsetFrs({ url: 'dvq/home/poemList', method: 'GET', data }))
}

export const loadAuthors = async (author?: string) =>
  rowsOf(await requsetFrs({ url: 'dvq/home/authorList', method: 'GET', data: { author } })).rows
