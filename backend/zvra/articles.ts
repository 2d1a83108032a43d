import type { Business, StoredFields } from 'contract'
import type { ArticleEntity, FavouriteArticle, HealthCategory } from 'contract/zvra/articles'
import { CONTENT_LETTERS, DRAFT, healthCategories, PUBLISHED, TITLE_LETTERS } from 'records/zvra/articles'
import { partsOf } from 'records/zvra/departments'
import { DOCTOR, FOLK_DOCTOR, NURSE } from 'records/zvra/providers'
import { area, pageOf, pagination, Refusal, type Data } from '../shared/request/area'
import { articles, favourites, type Article } from '../shared/text/articles'
import { dictionary } from '../shared/text/dictionaries'
import { marks } from '../shared/store/marks'
import { authorOf, findPerson, userIdIn, type Person } from '../shared/request/people'
import { table } from '../shared/store'
import { timeText } from '../shared/time/times'
import { ownFile } from '../shared/request/uploads'
import { providerOf } from './providers'

const { publicRoute, route } = area('zvra')
const business = area('frs')

/** Subjects of each category. Their ids contain their positions, so add new subjects at the end. */
const parts = [
  ['急救处理', '慢病管理', '用药常识'],
  ['养胃护胃', '四季食养', '三高饮食'],
  ['运动健身', '睡眠作息', '居家照护'],
  ['就医指南', '看懂检查', '儿童健康'],
]
export const healthSubjects = healthCategories.flatMap(({ id, dictTypeId: category }, index) =>
  parts[index].map((name, part) => ({ name, category, id: `${id}0${part + 1}` })),
)
for (const { dictTypeId } of healthCategories) {
  const own = healthSubjects.filter(({ category }) => category === dictTypeId)
  dictionary(
    dictTypeId,
    own.map(({ name, id }) => [name, id, id]),
  )
}

/** Drafts, only visible to their authors. */
const drafts = table<Article>('health_drafts', 'personId')
export const readers = marks('health article')

/** Returns the author's name with their profession, if known. */
export function signatureOf(personId: string) {
  const [doctor, nurse, folk] = [DOCTOR, NURSE, FOLK_DOCTOR].map((type) => providerOf(personId, type as typeof DOCTOR))
  const known = doctor ?? nurse ?? folk
  const department = partsOf(doctor?.zvraKeshiDTO)[0] ?? ''
  const position = known ? (folk === known ? '民间医生' : department + known.position) : ''
  return { name: known?.name ?? authorOf(personId).nickname, position, isDoctor: doctor ? (1 as const) : (0 as const) }
}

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

function articleBy(id: unknown, me?: Person): Article {
  const article = articles.get(String(id)) ?? drafts.get(String(id))
  const isOpen = article?.area === 'zvra' && (article.personId === me?.id || !drafts.get(article.id))
  if (!isOpen) throw new Refusal('文章不存在或已删除')
  return article
}
function ownArticle(id: unknown, me: Person): Article {
  const article = articleBy(id, me)
  if (article.personId !== me.id) throw new Refusal('文章不存在或已删除')
  return article
}

publicRoute('GET article/page', ({ me, data }) => {
  const isDraft = Number(data.status) === DRAFT
  const personId = isDraft ? (me?.id ?? '') : data.userId ? (findPerson(data.userId)?.id ?? '') : undefined
  const match = { area: 'zvra', personId, subject: data.category2Id ? String(data.category2Id) : undefined }
  const shelf = isDraft ? drafts : articles
  const rows = shelf.find(match, { newest: true, ...pagination(data) })
  return { list: rows.map((article) => entityOf(article, me)), total: shelf.count(match) }
})
publicRoute('GET article/:id', ({ me, context }) => {
  const article = articleBy(context.req.param('id'), me)
  if (me && me.id !== article.personId) readers.set(me.id, article.id, true)
  return entityOf(article, me)
})

function written(data: Data) {
  const text = (value: unknown, most: number, missing: string) => {
    if (typeof value !== 'string' || !value) throw new Refusal(missing)
    if ([...value].length > most) throw new Refusal(`不能超过${most}字`)
    return value
  }
  const title = text(data.title, TITLE_LETTERS, '请输入标题')
  const content = text(data.content, CONTENT_LETTERS, '请输入内容')
  const subject = healthSubjects.find(({ id }) => id === String(data.category2Id))
  if (!subject) throw new Refusal('请选择分类')
  const image = ownFile(data.image)
  return {
    area: 'zvra',
    title,
    content,
    category: subject.category,
    subject: subject.id,
    pictures: image ? [image] : [],
  } satisfies StoredFields<Business['POST zvra/article' | 'PUT zvra/article'], 'image category1Id category2Id status'>
}
const shelfOf = (data: Data) => (Number(data.status) === DRAFT ? drafts : articles)

route('POST article', ({ me, data }) => {
  shelfOf(data).add({ ...written(data), personId: me.id, details: { position: signatureOf(me.id).position } })
})
/** Changes an article or a draft. A draft that is published gets the current time. */
route('PUT article', ({ me, data }) => {
  const before = ownArticle(data.id, me)
  const shelf = shelfOf(data)
  const article = { ...before, ...written(data) }
  if (shelf.get(before.id)) return void shelf.change(before.id, article)
  for (const { remove } of [drafts, articles]) remove({ id: before.id })
  shelf.add({ ...article, createdAt: Date.now() })
})
route('DELETE article', ({ me, data }) => {
  for (const id of Array.isArray(data.list) ? data.list : []) {
    const article = ownArticle(id, me)
    for (const { remove } of [drafts, articles]) remove({ id: article.id })
  }
})

business.route('POST zvraArticleFavorites', ({ me, data }) => favourites.set(me.id, articleBy(data.articleId).id, true))
business.route('POST zvraArticleFavorites/cancel', ({ me, data }) =>
  favourites.set(me.id, String(data.articleId), false),
)
/** Returns the caller's favourite articles, last added first. */
business.route('GET zvraArticleFavorites/page', ({ me, data }) => {
  const marked = favourites.of(me.id).flatMap((id) => articles.get(id) ?? [])
  const own = marked.filter(({ area }) => area === 'zvra')
  const list = pageOf(own, data).map((article): FavouriteArticle => {
    const articleEntity = entityOf(article, me)
    const { zvraUserEntity, zvraDoctorDetailEntity, isDoctor } = articleEntity
    const { header } = zvraUserEntity!
    const userEntity = { header, isDoctor, zvraDoctorDetailEntity, username: authorOf(article.personId).nickname }
    return { articleId: article.id, articleEntity, userEntity }
  })
  return { list, total: own.length }
})
