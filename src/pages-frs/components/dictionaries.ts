/*
 * Requests a dictionary's entries by its type and can reduce them to their labels. Nothing is
 * cached, so each call sends a request, and its failure reaches the caller.
 */
import type { BusinessDictionary } from 'contract/frs/dictionaries'
import { rowsOf } from '@/common/responses'
import { requsetFrs } from '@/utils/requset'

export const dictionaryEntries = async (dictTypeId: BusinessDictionary) =>
  rowsOf(await requsetFrs({ url: 'sys/dict/data/list', method: 'GET', data: { dictTypeId } })).rows

export const dictionaryLabels = async (dictTypeId: BusinessDictionary) =>
  (await dictionaryEntries(dictTypeId)).map(({ dictLabel }) => dictLabel)
