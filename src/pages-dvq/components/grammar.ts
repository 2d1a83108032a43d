/*
 * Loads the grammar sections, or an empty list without any.
 */
import { requsetFrs } from '@/utils/requset'

export const loadGrammar = async () =>
  (await requsetFrs({ url: 'dvq/home/kqWord/englishGrammar', method: 'GET' })).data?.sections ?? []
