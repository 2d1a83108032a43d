import type { Article, ArticleCategory } from 'contract/pmz/articles'
import { rowsOf } from '@/common/answers'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

/** Questions and calls for help. */
export const QUESTIONS = '1'
/** Lists and articles name their category so. */
export const typeOf = (classifyId: string) => `,${classifyId},`

export const loadCategories = async (): Promise<ArticleCategory[]> =>
  (await request(pmzApi.pmzArticleClassify, {}, 'POST')).data ?? []

export async function loadArticles(classifyId: string, pageNo: number, pageSize: number) {
  const ask = { pageNo, pageSize, type: typeOf(classifyId), status: 0, refresh: pageNo === 1 ? 1 : 0 } as const
  return rowsOf<Article>(await request(pmzApi.selectPmzarticlePage, ask, 'POST'))
}
