import type { ClassScope } from 'contract/dvq/poems'
import { rowsOf } from '@/common/answers'
import { requsetFrs } from '@/utils/requset'

interface Wanted {
  classScope?: ClassScope
  author?: string
  keyWord?: string
}
/** Loads a page of matching poems. */
export async function loadPoems(wanted: Wanted, page: number, limit: number) {
  const all = { classScope: '', classType: '', semester: '', author: '', name: '', context: '' } as const
  const data = { ...all, ...wanted, page, limit }
  return rowsOf(await requsetFrs({ url: 'dvq/home/poemList', method: 'GET', data }))
}

export const loadAuthors = async (author?: string) =>
  rowsOf(await requsetFrs({ url: 'dvq/home/authorList', method: 'GET', data: { author } })).rows
