/*
 * Requests articles and the subjects of a health category, and reduces the backend's rows to the
 * fields the pages use. Each article row passes through `toSignedArticle`, which gets its author
 * line from `signatureOf`; the total is passed on beside the rows.
 */
import type { RequestData, Business } from 'contract'
import type { ArticleEntity, HealthCategory } from 'contract/zvra/articles'
import { rowsOf } from '@/common/responses'
import type { SignedArticle } from '@/components/list/signed-article.vue'
import { requsetFrs } from '@/utils/requset'

/** Returns an article's data for display, with the author's name and position. */
export const toSignedArticle = (article: ArticleEntity): SignedArticle => ({
  id: article.id,
  title: article.title,
  content: article.content,
  image: article.image ?? '',
  header: article.zvraUserEntity?.header ?? '',
  author: signatureOf(article),
  date: (article.createDate ?? '').slice(0, 10),
})
/**
 * Joins only the parts that exist: a missing position gives the name without a separator, and an
 * article without an author's details gives ''.
 */
export const signatureOf = ({ zvraDoctorDetailEntity: author }: Pick<ArticleEntity, 'zvraDoctorDetailEntity'>) =>
  [author?.name, author?.position].filter(Boolean).join(' | ')

export async function findArticles(data: RequestData<Business['GET zvra/article/page']>) {
  const { rows: list, total } = rowsOf(await requsetFrs({ url: 'zvra/article/page', method: 'GET', data }))
  return { rows: list.map(toSignedArticle), total }
}

export async function loadSubjects(dictTypeId: HealthCategory) {
  const { rows } = rowsOf(await requsetFrs({ url: 'sys/dict/data/list', method: 'GET', data: { dictTypeId } }))
  return rows.map(({ id, dictLabel: name }) => ({ id, name }))
}
