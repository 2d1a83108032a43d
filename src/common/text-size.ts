import { storage } from '@/platform/storage'

/** The user's text size, in px. */
export const textSize = () =>
  parseInt(String(storage.get('fontSize'))) || 16 + (Number(storage.get('FONT_OFFSET')) || 0)

export const applyTextSize = () => document.documentElement.style.setProperty('--common-text-size', textSize() + 'px')
