import { table, type Row } from '.'

/** What one mini-app knows of each person. Until something is changed, it is as `first` says. */
export function profiles<T extends object>(name: string, first: T) {
  const all = table<Row & { personId: string }>(name, 'personId')
  return {
    /** Only what `first` names. */
    of(personId: string): T {
      const known = (all.first({ personId }) ?? {}) as Partial<T>
      return Object.fromEntries(
        Object.entries(first).map(([field, value]) => [field, known[field as keyof T] ?? value]),
      ) as T
    },
    change(personId: string, changes: Partial<T>) {
      const { id } = all.first({ personId }) ?? all.add({ ...first, personId })
      all.change(id, changes)
    },
  }
}
