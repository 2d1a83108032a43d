import { loadTexts } from '@/common/translator'

export const pages = import.meta.glob(['./**/*.vue', '!./components/**'])
/** Pages only open after their translations are loaded. */
export const ready = loadTexts
