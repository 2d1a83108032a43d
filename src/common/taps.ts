const PAUSE = 500
const lastTaps = new WeakMap<EventTarget, Event>()

/** Every view asks `$tap` before a tap runs a method whose name tells an action (see build/guard-taps.ts). */
export const globalClickGuardMixin = {
  methods: {
    /** False for a second tap on the same element within half a second. */
    $tap(): boolean {
      const tap = window.event
      const element = tap?.currentTarget
      // What the page's own code calls is no tap.
      if (!tap || !element) return true
      const last = lastTaps.get(element)
      if (last && last !== tap && tap.timeStamp - last.timeStamp < PAUSE) return false
      lastTaps.set(element, tap)
      return true
    },
  },
}
