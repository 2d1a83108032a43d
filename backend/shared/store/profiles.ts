import { asSideEffect, table, type Row } from '.'

/** A mini-app's data about each user, with default values. */
export function profiles<T extends object>(name: string, defaults: T) {
  const rows = table<Row & { personId: string }>(name, 'personId')
  return {
    /** Returns the user's data, with the value in `defaults` for each missing field. */
    of(personId: string): T {
      const stored = (rows.first({ personId }) ?? {}) as Partial<T>
      return Object.fromEntries(
        Object.entries(defaults).map(([field, value]) => [field, stored[field as keyof T] ?? value]),
      ) as T
    },
    change(personId: string, changes: Partial<T>) {
      // A retry can't add a second row, so the first change doesn't count as a new record.
      const { id } = rows.first({ personId }) ?? asSideEffect(() => rows.add({ ...defaults, personId }))
      rows.change(id, changes)
    },
  }
}
