import { shallowReactive } from 'vue'

/** Pages that have restored a draft, by id, with a function that clears the form. The navigation bar offers it. */
export const restoredDrafts = shallowReactive(new Map<number, () => unknown>())
