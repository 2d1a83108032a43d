import { shallowReactive } from 'vue'

/** Which pages have taken up a draft by themselves, by their ids, and what begins their forms anew: the page's bar offers it. */
export const restored = shallowReactive(new Map<number, () => unknown>())
