/*
 * Serves health articles: lists, single articles with a reader count, writing, publishing,
 * deleting and favourites. Drafts and published articles are in two tables, and the status isn't
 * stored but follows from the table that holds the id. Input passes through parseArticle on its
 * way into a table, and entityOf builds the answer from a stored article. Opening, favouriting,
 * changing or deleting an article first passes visibleArticle, which hides the drafts of others.
 */
import type { Business, StoredFields } from 'contract'
import type { ArticleEntity, FavouriteArticle, HealthCategory } from 'contract/zvra/articles'
import { MAX_CONTENT_LENGTH, DRAFT, healthCategories, PUBLISHED, MAX_TITLE_LENGTH } from 'records/zvra/articles'
import { subdepartmentNames } from 'records/zvra/departments'
import { DOCTOR, FOLK_DOCTOR, NURSE } from 'records/zvra/providers'
import { area, pageOf, pagination, Refusal, type Data } from '../shared/request/area'
import { articles, favourites, type Article } from '../shared/text/articles'
import { dictionary } from '../shared/text/dictionaries'
import { marks } from '../shared/store/marks'
import { authorOf, findPerson, userIdIn, type Person } from '../shared/request/people'
import { table } from '../shared/store'
import { timeText } from '../shared/time/times'
import { localFile } from '../shared/request/uploads'
import { providerOf } from './providers'

const { publicRoute, route } = area('zvra')
const business = area('frs')

/** Subjects of articles, by category. Their ids contain their positions, so add new subjects at the end. */
const subjectNames = [
  ['急救处理', '慢病管理', '用药常识'],
  ['养胃护胃', '四季食养', '三高饮食'],
  ['运动健身', '睡眠作息', '居家照护'],
  ['就医指南', '看懂检查', '儿童健康'],
]
/**
 * For a category with the id 3, the second subject gets the id 302. Rows of subjectNames are
 * matched to healthCategories by position, so a category without a row makes this fail on loading.
 */
export const healthSubjects = healthCategories.flatMap(({ id, dictTypeId: category }, index) =>
  subjectNames[index].map((name, subjectIndex) => ({ name, category, id: `${id}0${subjectIndex + 1}` })),
)
for (const { dictTypeId } of healthCategories) {
  const subjects = healthSubjects.filter(({ category }) => category === dictTypeId)
  dictionary(
    dictTypeId,
    subjects.map(({ name, id }) => [name, id, id]),
  )
}

/**
 * Drafts have their own table, so that a search in articles never finds one.
 */
const drafts = table<Article>('health_drafts', 'personId')
export const readers = marks('health article')

/**
 * A person can be registered as more than one type of provider: doctor goes before nurse, and
 * nurse before folk doctor. Only a doctor's position gets a department in front. Someone who is no
 * provider signs with the nickname and an empty position.
 */
export function signatureOf(personId: string) {
  const [doctor, nurse, folk] = [DOCTOR, NURSE, FOLK_DOCTOR].map((type) => providerOf(personId, type as typeof DOCTOR))
  const provider = doctor ?? nurse ?? folk
  const department = subdepartmentNames(doctor?.zvraKeshiDTO)[0] ?? ''
  const position = provider ? (folk === provider ? '民间医生' : department + provider.position) : ''
  return {
    name: provider?.name ?? authorOf(personId).nickname,
    position,
    isDoctor: doctor ? (1 as const) : (0 as const),
  }
}

/**
 * The viewer only affects isFavorites, which is 0 for visitors who aren't logged in.
 */
function entityOf(article: Article, me?: Person): ArticleEntity {
  const { id, personId, title, content, pictures, category, subject, createdAt } = article
  const { name, position, isDoctor } = signatureOf(personId)
  return {
    id,
    title,
    content,
    isDoctor,
    image: pictures[0] ?? '',
    category: healthSubjects.find(({ id }) => id === subject)?.name ?? '',
    category1Id: category as HealthCategory,
    category2Id: subject ?? '',
    status: drafts.get(id) ? DRAFT : PUBLISHED,
    readCount: readers.count(id),
    isFavorites: me && favourites.has(me.id, id) ? 1 : 0,
    userId: userIdIn('zvra', personId),
    createDate: timeText(createdAt),
    zvraUserEntity: { header: authorOf(personId).header },
    zvraDoctorDetailEntity: { name, position },
  }
}

/**
 * A draft of someone else, an article of another area and an unknown id get the same refusal, so
 * the answer doesn't reveal that a draft exists.
 */
function visibleArticle(id: unknown, me?: Person): Article {
  const article = articles.get(String(id)) ?? drafts.get(String(id))
  const isVisible = article?.area === 'zvra' && (article.personId === me?.id || !drafts.get(article.id))
  if (!isVisible) throw new Refusal('文章不存在或已删除')
  return article
}
function ownArticle(id: unknown, me: Person): Article {
  const article = visibleArticle(id, me)
  if (article.personId !== me.id) throw new Refusal('文章不存在或已删除')
  return article
}

publicRoute('GET article/page', ({ me, data }) => {
  const isDraft = Number(data.status) === DRAFT
  // For drafts, the userId of the request is ignored and the member's own id is used, so nobody
  // can list the drafts of others. For published articles, no userId means the articles of all
  // authors.
  const personId = isDraft ? (me?.id ?? '') : data.userId ? (findPerson(data.userId)?.id ?? '') : undefined
  const match = { area: 'zvra', personId, subject: data.category2Id ? String(data.category2Id) : undefined }
  const target = isDraft ? drafts : articles
  const rows = target.find(match, { newest: true, ...pagination(data) })
  return { list: rows.map((article) => entityOf(article, me)), total: target.count(match) }
})
publicRoute('GET article/:id', ({ me, context }) => {
  const article = visibleArticle(context.req.param('id'), me)
  // This comes before entityOf, so that a first visit is already included in the readCount of its
  // own answer. Authors and visitors who aren't logged in aren't counted.
  if (me && me.id !== article.personId) readers.set(me.id, article.id, true)
  return entityOf(article, me)
})

function parseArticle(data: Data) {
  const text = (value: unknown, maxLength: number, errorIfEmpty: string) => {
    if (typeof value !== 'string' || !value) throw new Refusal(errorIfEmpty)
    // Spreading counts code points, so an emoji such as 😀 counts as one character, while
    // value.length would be 2.
    if ([...value].length > maxLength) throw new Refusal(`不能超过${maxLength}字`)
    return value
  }
  const title = text(data.title, MAX_TITLE_LENGTH, '请输入标题')
  const content = text(data.content, MAX_CONTENT_LENGTH, '请输入内容')
  // The category is taken from the subject that was found, not from the request, so the two can't
  // contradict each other.
  const subject = healthSubjects.find(({ id }) => id === String(data.category2Id))
  if (!subject) throw new Refusal('请选择分类')
  const image = localFile(data.image)
  return {
    area: 'zvra',
    title,
    content,
    category: subject.category,
    subject: subject.id,
    pictures: image ? [image] : [],
  } satisfies StoredFields<Business['POST zvra/article' | 'PUT zvra/article'], 'image category1Id category2Id status'>
}
/**
 * Any status other than DRAFT, even a missing one, means published.
 */
const tableFor = (data: Data) => (Number(data.status) === DRAFT ? drafts : articles)

route('POST article', ({ me, data }) => {
  tableFor(data).add({ ...parseArticle(data), personId: me.id, details: {} })
})
/** Changes an article or a draft. Publishing a draft sets its date to the current time. */
route('PUT article', ({ me, data }) => {
  const stored = ownArticle(data.id, me)
  const target = tableFor(data)
  // The parsed fields replace the stored ones, while id, personId and createdAt stay, as
  // parseArticle doesn't return them.
  const article = { ...stored, ...parseArticle(data) }
  // If the status stays the same, the article is changed in place and keeps its date.
  if (target.get(stored.id)) return void target.change(stored.id, article)
  // The article changes tables, in either direction. The new row must be added after this loop,
  // which would otherwise remove it again by its id.
  for (const { remove } of [drafts, articles]) remove({ id: stored.id })
  target.add({ ...article, createdAt: Date.now() })
})
route('DELETE article', ({ me, data }) => {
  for (const id of Array.isArray(data.list) ? data.list : []) {
    const article = ownArticle(id, me)
    for (const { remove } of [drafts, articles]) remove({ id: article.id })
  }
})

business.route('POST zvraArticleFavorites', ({ me, data }) =>
  favourites.set(me.id, visibleArticle(data.articleId).id, true),
)
// The article isn't looked up here, so a favourite can be cancelled even after the article was
// deleted.
business.route('POST zvraArticleFavorites/cancel', ({ me, data }) =>
  favourites.set(me.id, String(data.articleId), false),
)
business.route('GET zvraArticleFavorites/page', ({ me, data }) => {
  // Ids of deleted articles, or of articles that were turned back into drafts, lead to nothing
  // here and drop out. The marks are shared with other areas, hence the filter below. The total is
  // counted after both steps, so it agrees with the pages.
  const favouriteArticles = favourites.targetsOf(me.id).flatMap((id) => articles.get(id) ?? [])
  const subjects = favouriteArticles.filter(({ area }) => area === 'zvra')
  const list = pageOf(subjects, data).map((article): FavouriteArticle => {
    const articleEntity = entityOf(article, me)
    const { zvraUserEntity, zvraDoctorDetailEntity, isDoctor } = articleEntity
    const { header } = zvraUserEntity!
    const userEntity = { header, isDoctor, zvraDoctorDetailEntity, username: authorOf(article.personId).nickname }
    return { articleId: article.id, articleEntity, userEntity }
  })
  return { list, total: subjects.length }
})
