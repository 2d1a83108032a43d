import { shallowReactive } from 'vue'

/**
 * By the id of a page whose form was filled from a draft: the function that clears the form. The navigation bar offers
 * it.
 */
export const restoredDrafts = shallowReactive(new Map<number, () => unknown>())
