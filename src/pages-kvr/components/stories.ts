import type { FolkStory } from 'contract/kvr/stories'
import { rowsOf } from '@/common/answers'
import { navigateTo } from '@/platform/navigation'

/** The rows of a list; a backend that has none says so with the code 500. */
export const rowsOrNone: typeof rowsOf = (answer) =>
  Number(answer.code) === 500 && !answer.data ? { rows: [], total: 0 } : rowsOf(answer)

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
