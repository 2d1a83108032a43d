import { dataOf } from '@/common/answers'
import { requsetFrs } from '@/utils/requset'

/** What a wheel offers, by the number of its list. */
export async function choicesOf(dictTypeId: string): Promise<string[]> {
  const question = { url: 'sys/dict/data/list', method: 'GET', data: { dictTypeId } }
  return dataOf(await requsetFrs<{ dictLabel: string }[]>(question)).map(({ dictLabel }) => dictLabel)
}
