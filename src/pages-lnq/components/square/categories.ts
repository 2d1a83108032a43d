/*
 * Fetches dictionary entries and keeps the latest list in memory. An answer without data also
 * falls back to that list, which is empty until the first success.
 */
import type { DictionaryEntry } from 'contract/frs/dictionaries'
import { requsetFrs } from '@/utils/requset'

let lastCategories: DictionaryEntry[] = []
/** Returns the last loaded categories if the request fails. */
export async function loadCategories(): Promise<DictionaryEntry[]> {
  const data = { dictTypeId: '2652198132416512123' } as const
  const response = await requsetFrs({ url: 'sys/dict/data/list', method: 'GET', data }).catch(() => undefined)
  return (lastCategories = response?.data ?? lastCategories)
}
