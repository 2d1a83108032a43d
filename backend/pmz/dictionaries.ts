import { area } from '../shared/request/area'

interface Entry {
  dictName: string
  dictDescribe: string
}
const dictionaries = new Map<string, Entry[]>()

/** A dictionary of the children's mini-app by its name. */
export const dictionary = (name: string, entries: Entry[]) => void dictionaries.set(name, entries)

area('pmz').open('app/getSelect', ({ data }) => dictionaries.get(String(data.dictName)) ?? [])

dictionary('iospaystatus', [{ dictName: '1', dictDescribe: '苹果内购' }])
dictionary('switch', [
  { dictName: 'gift', dictDescribe: 'true' },
  { dictName: 'advertiser', dictDescribe: 'true' },
])
