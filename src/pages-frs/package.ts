/**
 * Maps the path of each page to a function that loads it on demand. Components are left out, as
 * they aren't pages.
 */
export const pages = import.meta.glob(['./**/*.vue', '!./components/**'])
