import type { ServicesArticle } from 'contract/vq/articles'
import { rowsOf, succeeded, toastError } from '@/common/responses'
import { toggle } from '@/common/calls'
import { broadcast } from '@/common/handover'
import { needLogin } from '@/common/session'
import { requset } from '@/utils/requset'

declare module '@/common/handover' {
  interface Events {
    /** An article was added to the favourites or removed. */
    Collection: { id: string; collectingFlag: 0 | 1 }
  }
}

/** Converts `collectingFlag` to a number, as some backends send a string. */
export const withNumericFlag = (article: ServicesArticle): ServicesArticle => ({
  ...article,
  collectingFlag: Number(article.collectingFlag) === 1 ? 1 : 0,
})

/** Loads the user's favourites: questions about work (`type` 1) or all (2). */
export const loadFavourites = async (type: '1' | '2') =>
  rowsOf(await requset({ url: 'memberArticle/shouCangWenZhang', data: { content: '', type } }))

export async function toggleFavourite(article: ServicesArticle) {
  if (!needLogin('toast')) return
  await toggle(article, 'collectingFlag', async (on) => {
    const url = on ? 'memberArticle/collecting' : 'memberArticle/unCollecting'
    const response = await requset({ url, data: { aId: article.id } }).catch(() => undefined)
    if (succeeded(response)) broadcast('Collection', { id: article.id, collectingFlag: on ? 1 : 0 })
    else toastError(response)
    return succeeded(response)
  })
}
