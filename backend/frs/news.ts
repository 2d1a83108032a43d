/*
 * Serves news articles as searchable pages and one by one. Both routes are bound to the same area
 * and category, so an article from another area or category can't be opened here by its id.
 */
import type { BusinessNews } from 'contract/frs/news'
import { area, pagination, Refusal } from '../shared/request/area'
import { articles, type Article } from '../shared/text/articles'
import { authorOf } from '../shared/request/people'
import { timeText } from '../shared/time/times'

const { publicRoute } = area('frs')

const NEWS = { area: 'frs', category: 'news' }

function newsOf({ id, title, content, pictures, personId, details, createdAt }: Article): BusinessNews {
  const { header, nickname } = authorOf(personId)
  // The first picture is the cover; an article without pictures gets an empty text.
  const [img = ''] = pictures
  return { id, title, img, content, header, username: nickname, name: details.column, createDate: timeText(createdAt) }
}

publicRoute('GET vaxiconsult/page', ({ data }) => {
  // The page and the total use the same match, so the total fits the search.
  const match = articles.about(data.title, NEWS)
  const rows = articles.find(match, { newest: true, ...pagination(data) })
  return { list: rows.map(newsOf), total: articles.count(match) }
})
publicRoute('GET vaxiconsult/:id', ({ context }) => {
  const article = articles.first({ ...NEWS, id: context.req.param('id') })
  if (!article) throw new Refusal('资讯不存在或已删除')
  return newsOf(article)
})
