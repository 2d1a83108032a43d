/** Returns the rows of a stored list, which can also be stored as JSON text, or none if it can't be read. */
export function storedRows<Row extends object>(stored: string | Row[]): Row[] {
  try {
    const list: unknown = typeof stored === 'string' ? JSON.parse(stored) : stored
    return Array.isArray(list) ? list.filter((row) => row && typeof row === 'object') : []
  } catch {
    return []
  }
}
