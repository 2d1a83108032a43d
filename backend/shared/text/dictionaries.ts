import { area } from '../request/area'

/** What is read, or that with a value of its own, such as a price, an id that others know it by, and what else it tells. */
type Entry = string | [label: string, value: string, id?: string, remark?: string]
const dictionaries = new Map<string, { id: string; dictLabel: string; dictValue: string; remark?: string }[]>()

/** Choices that pages of several mini-apps ask the business backend for, by the number of their list. */
export function dictionary(typeId: string, entries: Entry[]) {
  const rows = entries.map((entry, place) => {
    const number = String(place + 1)
    // No other list has the same ids, so that a page can keep choices of several together.
    const [dictLabel, dictValue, id = `${typeId}-${number}`, remark] =
      typeof entry === 'string' ? [entry, number] : entry
    return { id, dictLabel, dictValue, remark }
  })
  dictionaries.set(typeId, rows)
  return {
    has: (label: unknown) => rows.some(({ dictLabel }) => dictLabel === label),
    /** Records keep what was read: the labels of some ids, joined by ",". */
    labels: (ids: unknown) =>
      String(ids)
        .split(',')
        .flatMap((id) => rows.find((row) => row.id === id)?.dictLabel ?? []),
  }
}

area('frs').open('GET sys/dict/data/list', ({ data }) => dictionaries.get(String(data.dictTypeId)) ?? [])
