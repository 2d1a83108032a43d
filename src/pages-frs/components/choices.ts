/*
 * Loads the entries of one dictionary, or just their labels in the same order. A failed request
 * rejects, so callers handle the error.
 */
import type { BusinessDictionary } from 'contract/frs/dictionaries'
import { rowsOf } from '@/common/responses'
import { requsetFrs } from '@/utils/requset'

export const entriesOf = async (dictTypeId: BusinessDictionary) =>
  rowsOf(await requsetFrs({ url: 'sys/dict/data/list', method: 'GET', data: { dictTypeId } })).rows

export const choicesOf = async (dictTypeId: BusinessDictionary) =>
  (await entriesOf(dictTypeId)).map(({ dictLabel }) => dictLabel)
