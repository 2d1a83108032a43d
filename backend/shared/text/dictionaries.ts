import { area } from '../request/area'

type Entry = string | [label: string, value: string, id?: string, remark?: string]
const dictionaries = new Map<string, { id: string; dictLabel: string; dictValue: string; remark?: string }[]>()

/** Adds a list of choices, which pages request by `typeId`. */
export function dictionary(typeId: string, entries: Entry[]) {
  const rows = entries.map((entry, index) => {
    const number = String(index + 1)
    // Make the ids unique, so that a page can combine several lists.
    const [dictLabel, dictValue, id = `${typeId}-${number}`, remark] =
      typeof entry === 'string' ? [entry, number] : entry
    return { id, dictLabel, dictValue, remark }
  })
  dictionaries.set(typeId, rows)
  return {
    has: (label: unknown) => rows.some(({ dictLabel }) => dictLabel === label),
    /** Returns the labels for comma-separated ids. */
    labels: (ids: unknown) =>
      String(ids)
        .split(',')
        .flatMap((id) => rows.find((row) => row.id === id)?.dictLabel ?? []),
  }
}

area('frs').publicRoute('GET sys/dict/data/list', ({ data }) => dictionaries.get(String(data.dictTypeId)) ?? [])
