import { loadTexts } from '@/common/translator'

export const pages = import.meta.glob(['./**/*.vue', '!./components/**'])
/** No page begins without its words. */
export const ready = loadTexts
