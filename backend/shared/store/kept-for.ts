/** Strangers can't fill it: beyond this, the oldest go first. */
const MOST = 20_000

/** A memory that forgets by itself what is older than `ms`. */
export function keptFor<T>(ms: number) {
  /** The oldest stand first. */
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
      if (all.size > MOST) all.delete(all.keys().next().value!)
    },
    /** Whether another one would take the place of the oldest. */
    isFull() {
      forget()
      return all.size >= MOST
    },
    delete: (key: string) => void all.delete(key),
  }
}

/** Counts what happens under a name. A count ends `ms` after it has begun, however much is added to it. */
export function countedFor(ms: number) {
  const all = keptFor<{ count: number }>(ms)
  const of = (key: string) => all.get(key)?.count ?? 0
  return {
    of,
    add(key: string): number {
      const known = all.get(key)
      if (known) known.count++
      else all.set(key, { count: 1 })
      return of(key)
    },
  }
}
