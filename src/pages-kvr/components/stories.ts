import type { FolkStory } from 'contract/kvr/stories'
import { navigateTo } from '@/platform/navigation'

/** The words of a text with markup. */
export const wordsOf = (html: string) =>
  new DOMParser()
    .parseFromString(html.replace(/<\/(p|h\d|li|div)>/g, '$& '), 'text/html')
    .body.textContent.replace(/\s+/g, ' ')
    .trim()

export const openStory = ({ id, type }: Pick<FolkStory, 'id' | 'type'>, query = {}) =>
  navigateTo(
    '/pages-kvr/zor/laohuangli/xinwen',
    { id, style: 0, titletypes: type, ...query },
    { animation: 'fade', duration: 0 },
  )
