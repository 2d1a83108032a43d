import type { BusinessDictionary } from 'contract/frs/dictionaries'
import { rowsOf } from '@/common/answers'
import { requsetFrs } from '@/utils/requset'

/** A list that the business backend keeps by a number. */
export const entriesOf = async (dictTypeId: BusinessDictionary) =>
  rowsOf(await requsetFrs({ url: 'sys/dict/data/list', method: 'GET', data: { dictTypeId } })).rows

/** What a wheel offers. */
export const choicesOf = async (dictTypeId: BusinessDictionary) =>
  (await entriesOf(dictTypeId)).map(({ dictLabel }) => dictLabel)
