/** Maximum number of entries in a map, to limit the memory. Above it, the oldest are dropped. */
const MAX = 20_000

/** A map whose entries expire after `ms`. */
export function expiringMap<T>(ms: number) {
  /** Oldest first. */
  const all = new Map<string, { value: T; until: number }>()
  function forget() {
    for (const [old, { until }] of all) {
      if (until > Date.now()) break
      all.delete(old)
    }
  }
  return {
    get(key: string): T | undefined {
      const found = all.get(key)
      return found && found.until > Date.now() ? found.value : undefined
    },
    set(key: string, value: T) {
      all.delete(key)
      all.set(key, { value, until: Date.now() + ms })
      forget()
      if (all.size > MAX) all.delete(all.keys().next().value!)
    },
    /** Whether another entry would replace the oldest. */
    isFull() {
      forget()
      return all.size >= MAX
    },
    delete: (key: string) => void all.delete(key),
  }
}

/** Counters by key. Each starts again `ms` after its first count. */
export function countedFor(ms: number) {
  const all = expiringMap<{ count: number }>(ms)
  const of = (key: string) => all.get(key)?.count ?? 0
  return {
    of,
    add(key: string, count = 1): number {
      const known = all.get(key)
      if (known) known.count += count
      else all.set(key, { count })
      return of(key)
    },
  }
}
