import type { DictionaryEntry } from 'contract/frs/dictionaries'
import { requsetFrs } from '@/utils/requset'

let known: DictionaryEntry[] = []
/** Loads the categories of posts. Returns the last known ones if that fails. */
export async function loadCategories(): Promise<DictionaryEntry[]> {
  const data = { dictTypeId: '2652198132416512123' } as const
  const response = await requsetFrs({ url: 'sys/dict/data/list', method: 'GET', data }).catch(() => undefined)
  return (known = response?.data ?? known)
}
