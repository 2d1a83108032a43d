import type { GrammarSection } from 'records/dvq/words'
import { requsetFrs } from '@/utils/requset'

export async function loadGrammar(): Promise<GrammarSection[]> {
  const { data } = await requsetFrs<{ sections?: GrammarSection[] }>({
    url: 'dvq/home/kqWord/englishGrammar',
    method: 'GET',
  })
  return data.sections ?? []
}
