import { shallowReactive } from 'vue'

/** Functions that clear a form that was filled from a draft, by page id. */
export const restoredDrafts = shallowReactive(new Map<number, () => unknown>())
