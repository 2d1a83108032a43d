export const DOUBLE_TAP_MS = 500
const lastTaps = new WeakMap<EventTarget, Event>()

/** Adds `$tap` to all components. Templates call it before a tap runs an action (see build/guard-taps.ts). */
export const globalClickGuardMixin = {
  methods: {
    /** Returns false for a second tap on the same element within half a second. */
    $tap(): boolean {
      const tap = window.event
      const element = tap?.currentTarget
      // The page's own code may also call the action, without a tap.
      if (!tap || !element) return true
      const last = lastTaps.get(element)
      if (last && last !== tap && tap.timeStamp - last.timeStamp < DOUBLE_TAP_MS) return false
      lastTaps.set(element, tap)
      return true
    },
  },
}
