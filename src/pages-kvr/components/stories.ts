import type { FolkStory } from 'contract/kvr/stories'
import { rowsOf } from '@/common/answers'
import { navigateTo } from '@/platform/navigation'

/** How a backend that has none says so. It does it with the code 500, as it refuses what it can't do now. */
const NONE = /^$|暂无|没有/
export const rowsOrNone = <T>(answer: Parameters<typeof rowsOf<T>>[0] & { msg: string }) =>
  Number(answer.code) === 500 && !answer.data && NONE.test(answer.msg ?? '')
    ? { rows: [] as T[], total: 0 }
    : rowsOf(answer)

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
