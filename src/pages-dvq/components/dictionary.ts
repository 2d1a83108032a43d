/*
 * Loads the entries of one backend dictionary, chosen by its type id, as a plain list.
 */
import type { EducationDictionary } from 'contract/dvq/dictionaries'
import { rowsOf } from '@/common/responses'
import { requsetFrs } from '@/utils/requset'

export const loadDictionary = async (dictTypeId: EducationDictionary) =>
  rowsOf(await requsetFrs({ url: 'sys/dict/data/list', method: 'GET', data: { dictTypeId } })).rows
