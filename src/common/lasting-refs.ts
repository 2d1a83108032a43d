import type { ComponentPublicInstance } from 'vue'

/**
 * Restores a component's `$refs` after Vue has removed it. If a request ends after the user has left the page, the page
 * can then reload its list as usual, instead of failing with an error.
 */
export const lastingRefsMixin = {
  beforeUnmount(this: ComponentPublicInstance) {
    const { refs } = this.$
    const mounted = { ...refs }
    queueMicrotask(() => Object.assign(refs, mounted))
  },
}
