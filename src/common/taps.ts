const PAUSE = 500
const lastTaps = new WeakMap<object, Map<string, number>>()

/** Every view asks `$tap` before a tap runs a method whose name tells an action (see build/guard-taps.ts). */
export const globalClickGuardMixin = {
  methods: {
    /** False for a second tap on the same method of the same page within half a second. */
    $tap(this: object, method: string): boolean {
      const taps = lastTaps.get(this) ?? new Map<string, number>()
      lastTaps.set(this, taps)
      const now = Date.now()
      if (now - (taps.get(method) ?? -PAUSE) < PAUSE) return false
      taps.set(method, now)
      return true
    },
  },
}
