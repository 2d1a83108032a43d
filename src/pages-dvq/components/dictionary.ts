import { requsetFrs } from '@/utils/requset'

export interface DictionaryEntry {
  id: string
  dictLabel: string
  dictValue: string
  remark?: string
}

/** A list of choices that the backend keeps under a number. */
export async function loadDictionary(dictTypeId: string): Promise<DictionaryEntry[]> {
  const answer = await requsetFrs<DictionaryEntry[]>({
    url: 'sys/dict/data/list',
    method: 'GET',
    data: { dictTypeId },
  })
  return answer.data ?? []
}
