import type { Account, RequestData } from 'contract'
import type { Relayed, RelayedRow } from 'contract/vj/relay'
import type { FolkStory } from 'contract/kvr/stories'
import { rowsOf } from '@/common/responses'
import { putHandover } from '@/common/handover'
import { navigateTo } from '@/platform/navigation'
import { requsetVj } from '@/utils/requset'

declare module '@/common/handover' {
  interface Handovers {
    /**
     * `xinwenlistdata` is the opened story. `wenzhangbushuaxin` keeps the list from reloading when the user returns.
     */
    xinwenlistdata: Story & Partial<Pick<FolkStory, 'flag' | 'num' | 'quxiaoid'>>
    wenzhangbushuaxin: true
  }
}

/** Loads a mini-app's articles through the account backend. `ricType` selects the mini-app and the list. */
export async function ricRelay<Type extends keyof Relayed>(ricType: Type, params: Relayed[Type]['request']) {
  const data = { ricType, ...params } as RequestData<Account['POST ric/list']>
  const response = await requsetVj({ url: 'ric/list', data })
  const content = response.data && 'articles' in response.data ? response.data.articles : response.data
  return rowsOf({ ...response, data: content as RelayedRow<Type>[] | null })
}

export const openTip = ({ id }: { id: string }) => navigateTo('/pages-vq/article/index', { id, type: 1 })

export const openQuestion = ({ id, createId }: { id: string; createId: string }) =>
  navigateTo('/pages-pmz/tabbar/babyaskme/babyaskmeinfo', { id, authorId: createId })

/** Short form of a story, as shown in lists. */
export type Story = Pick<FolkStory, 'id' | 'articleId' | 'type' | 'title' | 'abs' | 'coverImage'>
export function openStory(story: Story, query = {}) {
  putHandover('xinwenlistdata', story)
  putHandover('wenzhangbushuaxin', true)
  const id = story.articleId ?? story.id
  const pageQuery = { id, style: 0, titletypes: story.type ?? '', ...query }
  return navigateTo('/pages-kvr/zor/laohuangli/xinwen', pageQuery, { animation: 'fade', duration: 0 })
}

export const openHealthArticle = (id: string) => navigateTo('/pages-qf/home/articleDetails', { id })
