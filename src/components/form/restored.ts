import { shallowReactive } from 'vue'

/** Functions that clear a form with a restored draft, by page id. */
export const restoredDrafts = shallowReactive(new Map<number, () => unknown>())
