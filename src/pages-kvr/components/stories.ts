import type { FolkStory } from 'contract/kvr/stories'
import { withErrorToast } from '@/common/responses'
import { unlessBusy } from '@/common/calls'
import { needLogin, userId } from '@/common/session'
import { navigateTo } from '@/platform/navigation'
import { requsetKvr } from '@/utils/requset'

export const textOf = (html: string) =>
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

/** Adds a story to the favourites or removes it. Returns the backend's message if that succeeds. */
export const toggleFavourite = (page: { busy: boolean }, story: FolkStory): Promise<string | undefined> =>
  unlessBusy(page, async () => {
    if (!needLogin()) return
    const isFavourite = Number(story.flag) === 1
    const data = { userId: userId('kvr'), articleId: story.id }
    const response = await withErrorToast(
      isFavourite
        ? requsetKvr({ url: 'article/deleteArticleCollect', method: 'GET', data })
        : requsetKvr({ url: 'article/saveArticleCollect', method: 'GET', data }),
    )
    if (!response) return
    story.flag = isFavourite ? '' : 1
    story.num = Math.max(0, (Number(story.num) || 0) + (isFavourite ? -1 : 1))
    story.quxiaoid = response.data?.id ?? ''
    return response.msg
  })
