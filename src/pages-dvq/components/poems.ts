import type { PoemAuthor, PoemRecord } from 'records/dvq/poems'
import { rowsOf } from '@/common/answers'
import { requsetFrs } from '@/utils/requset'

interface Wanted {
  classScope?: string
  author?: string
  keyWord?: string
}
/** One page of the poems that fit. */
export async function loadPoems(wanted: Wanted, page: number, limit: number) {
  const data = {
    classScope: '',
    classType: '',
    semester: '',
    author: '',
    name: '',
    context: '',
    ...wanted,
    page,
    limit,
  }
  const answer = await requsetFrs<{ list?: PoemRecord[]; total?: number }>({
    url: 'dvq/home/poemList',
    method: 'GET',
    data,
  })
  return rowsOf(answer)
}

export async function loadAuthors(author?: string): Promise<PoemAuthor[]> {
  return (await requsetFrs<PoemAuthor[]>({ url: 'dvq/home/authorList', method: 'GET', data: { author } })).data
}
