/** Maximum number of entries in a map, to limit the memory. Above it, the oldest are dropped. */
const MAX_ENTRIES = 20_000

export function expiringMap<T>(ms: number) {
  /** Oldest first. */
  const entries = new Map<string, { value: T; until: number }>()
  function removeExpired() {
    for (const [old, { until }] of entries) {
      if (until > Date.now()) break
      entries.delete(old)
    }
  }
  return {
    get(key: string): T | undefined {
      const found = entries.get(key)
      return found && found.until > Date.now() ? found.value : undefined
    },
    set(key: string, value: T) {
      entries.delete(key)
      entries.set(key, { value, until: Date.now() + ms })
      removeExpired()
      if (entries.size > MAX_ENTRIES) entries.delete(entries.keys().next().value!)
    },
    /** Whether another entry would replace the oldest. */
    isFull() {
      removeExpired()
      return entries.size >= MAX_ENTRIES
    },
    delete: (key: string) => void entries.delete(key),
  }
}

/** Counters by key. Each starts again `ms` after its first count. */
export function countedFor(ms: number) {
  const entries = expiringMap<{ count: number }>(ms)
  const of = (key: string) => entries.get(key)?.count ?? 0
  return {
    of,
    add(key: string, count = 1): number {
      const known = entries.get(key)
      if (known) known.count += count
      else entries.set(key, { count })
      return of(key)
    },
  }
}
