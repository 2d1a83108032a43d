import { table, type Row } from '.'

/** A mini-app's data about each user, with default values. */
export function profiles<T extends object>(name: string, first: T) {
  const all = table<Row & { personId: string }>(name, 'personId')
  return {
    /** Returns the user's data, with the value in `first` for each missing field. */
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
