/*
 * Loads articles by category and switches likes. `toastResult` turns a request into a message and
 * a success flag, which `toggleLike` hands to `toggle` as the outcome of saving.
 */
import type { Article, ArticleCategory } from 'contract/pmz/articles'
import { rowsOf, toastError } from '@/common/responses'
import { toggle } from '@/common/calls'
import { userId } from '@/common/session'
import { toast } from '@/platform/dialogs'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** The category of questions and requests for help. */
export const QUESTIONS = '1'
/** In an article's `type`, the category's id is between commas, such as ",1,". */
export const typeOf = (classifyId: string) => `,${classifyId},`

/**
 * A missing list becomes an empty one, so callers can loop over the result.
 */
export const loadCategories = async (): Promise<ArticleCategory[]> =>
  (await request(pmzApi.pmzArticleClassify, {}, 'POST')).data ?? []

export async function loadArticles(classifyId: string, pageNo: number, pageSize: number) {
  // `refresh` is 1 for the first page and 0 for the following ones.
  const query = { pageNo, pageSize, type: typeOf(classifyId), status: 0, refresh: pageNo === 1 ? 1 : 0 } as const
  return rowsOf<Article>(await request(pmzApi.selectPmzarticlePage, query, 'POST'))
}

/** Returns whether the request has succeeded. */
export async function toastResult(pending: Promise<unknown>, successText: string): Promise<boolean> {
  try {
    await pending
  } catch (error) {
    return Boolean(toastError(error))
  }
  if (successText) toast(successText)
  return true
}
export function toggleLike(article: Article) {
  const { id: articleId, createId } = article
  // Gives `toggle` a number to count from when the backend sent none.
  article.likeCount ??= 0
  // In the like request, `userId` is the article's creator and `createId` the current user;
  // swapping them would credit the wrong person.
  const save = (on: boolean) =>
    on
      ? toastResult(
          request(pmzApi.pmzArticleLike, { articleId, userId: createId, createId: userId('pmz') }, 'POST'),
          '点赞成功',
        )
      : toastResult(request(pmzApi.pmzArticleLikedelete, String(articleId), 'POST'), '取消点赞')
  return toggle(article, 'ifLike', save, { count: 'likeCount' })
}
