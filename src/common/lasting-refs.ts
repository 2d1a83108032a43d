import type { ComponentPublicInstance } from 'vue'

/** Keeps a component's `$refs` after it has been removed, for requests that end later. */
export const lastingRefsMixin = {
  beforeUnmount(this: ComponentPublicInstance) {
    const { refs } = this.$
    const mounted = { ...refs }
    queueMicrotask(() => Object.assign(refs, mounted))
  },
}
