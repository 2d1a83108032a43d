/*
 * Serves folk stories as lists, search results and single texts, and keeps each person's
 * collection of them. The public routes also work without a login; a known person only changes
 * whether a story is flagged as collected, except in the collection itself, which needs one. Lists
 * go through `searchStories` and single stories through `requireStory`, and both accept only
 * articles of the area `kvr`.
 */
import type { FolkStory, FolkStoryKind } from 'contract/kvr/stories'
import { ALL_STORIES } from 'records/kvr/stories'
import { area, pagination, Refusal, Reply, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { oneOf, secondId } from '../shared/store'
import { articles, favourites, type Article } from '../shared/text/articles'
import { html } from '../shared/text/html'
import { timeText } from '../shared/time/times'
import { NO_DATA } from './no-data'

const { publicRoute, route } = area('kvr')

export const storyKinds: FolkStoryKind[] = [
  { id: ALL_STORIES, name: '全部', level: 1 },
  { id: '85', name: '神话传说', level: 2 },
  { id: '86', name: '节日由来', level: 2 },
  { id: '87', name: '人物故事', level: 2 },
  { id: '88', name: '姓氏寻根', level: 2 },
]

/**
 * The summary is cut from the raw text before the conversion to HTML, so the cut can't split a
 * generated tag. The cover is also sent in one of two further fields, depending on `isWide`, and
 * the other stays empty.
 */
export function storyOf(article: Article, me?: Person): FolkStory {
  const [cover = ''] = article.pictures
  const isCollected = me && favourites.has(me.id, article.id)
  return {
    id: article.id,
    type: article.category,
    title: article.title,
    abs: article.content.slice(0, 160),
    content: html(article.content),
    coverImage: cover,
    coverImage2: article.details.isWide ? cover : '',
    coverImage3: article.details.isWide ? '' : cover,
    flag: isCollected ? 1 : '',
    num: favourites.count(article.id),
  }
}

/**
 * The total comes from the same match without the page limits: 25 matches in pages of 10 give 10
 * records and a total of 25.
 */
function searchStories(data: Data, me?: Person, kind = ALL_STORIES) {
  const category = kind === ALL_STORIES ? undefined : kind
  const match = articles.about(data.condition, { area: 'kvr', category })
  const rows = articles.find(match, { newest: true, ...pagination(data) })
  return { records: rows.map((article) => storyOf(article, me)), total: articles.count(match) }
}
function requireStories(data: Data, me?: Person) {
  const found = searchStories(data, me, String(data.type || ALL_STORIES))
  // Tests the total and not the records, so a page past the end is returned empty instead of being
  // refused.
  if (!found.total) throw new Refusal('暂无内容', NO_DATA)
  return found
}

publicRoute('GET article/queryNews', ({ data, me }) => requireStories(data, me))
publicRoute('GET article/queryNewsD', ({ data, me }) => requireStories(data, me))
// Ignores `type` and searches all kinds; without a match it still answers, with an empty list.
publicRoute('GET article/queryNewsG', ({ data, me }) => ({
  articleTypes: storyKinds,
  articles: searchStories(data, me),
}))

function requireStory(id: unknown): Article {
  const article = articles.get(String(id))
  // A missing article has no area either, so this one check refuses both cases.
  if (article?.area !== 'kvr') throw new Refusal('故事不存在或已删除')
  return article
}
publicRoute('GET article/queryNewsDetails', ({ data, me }) => storyOf(requireStory(data.id), me))

route('GET article/saveArticleCollect', ({ data, me }) => {
  const { id } = requireStory(data.articleId)
  favourites.set(me.id, id, true)
  return new Reply('收藏成功', { id: secondId(id) })
})
route('GET article/deleteArticleCollect', ({ data, me }) => {
  favourites.set(me.id, requireStory(data.articleId).id, false)
  return new Reply('已取消收藏')
})
publicRoute('GET article/queryArticleCollect', ({ data, me }) => {
  const ids = me ? favourites.targetsOf(me.id) : []
  const found = articles.find(articles.about(data.condition, { area: 'kvr', id: oneOf(ids) }))
  if (!me || !found.length) throw new Refusal('暂无故事收藏', NO_DATA)
  // Restores the order of `ids`, which the search result need not have.
  return found
    .sort((a, b) => ids.indexOf(a.id) - ids.indexOf(b.id))
    .map(({ id, category, title, pictures }) => ({
      id: secondId(id),
      articleId: id,
      type: category,
      title,
      coverImage: pictures[0] ?? '',
      createTimeDate: timeText(favourites.markedAt(me.id, id)!).slice(0, 16),
    }))
})
