/** Strangers can't fill it: beyond this, the oldest go first. */
const MOST = 20_000

/** A memory that forgets by itself what is older than `ms`. */
export function keptFor<T>(ms: number) {
  /** The oldest stand first. */
  const all = new Map<string, { value: T; until: number }>()
  return {
    get(key: string): T | undefined {
      const found = all.get(key)
      return found && found.until > Date.now() ? found.value : undefined
    },
    set(key: string, value: T) {
      all.delete(key)
      all.set(key, { value, until: Date.now() + ms })
      for (const [old, { until }] of all) {
        if (until > Date.now() && all.size <= MOST) break
        all.delete(old)
      }
    },
    delete: (key: string) => void all.delete(key),
  }
}
