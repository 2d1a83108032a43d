/*
 * Serves named lists of options to the app from memory, and an empty list for an unknown name.
 */
import type { DictionaryEntry } from 'contract/pmz/settings'
import { area } from '../shared/request/area'

type Entry = Omit<DictionaryEntry, 'dictId'>
const dictionaries = new Map<string, DictionaryEntry[]>()

/**
 * Ids follow the position, as in `switch-2`, so reordering entries changes them. Registering a
 * name again replaces its list.
 */
export const dictionary = (name: string, entries: Entry[]) =>
  void dictionaries.set(
    name,
    entries.map((entry, index) => ({ dictId: `${name}-${index + 1}`, ...entry })),
  )

area('pmz').publicRoute('GET app/getSelect', ({ data }) => dictionaries.get(String(data.dictName)) ?? [])

dictionary('iospaystatus', [{ dictName: '1', dictDescribe: '苹果内购' }])
dictionary('switch', [
  { dictName: 'gift', dictDescribe: 'true' },
  { dictName: 'advertiser', dictDescribe: 'true' },
])
