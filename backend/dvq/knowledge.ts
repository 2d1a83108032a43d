import type { Business, StoredFields } from 'contract'
import type { KnowledgeRecord, KnowledgeType } from 'contract/dvq/knowledge'
import { ARTICLE, VIDEO } from 'records/dvq/knowledge'
import { area, pagination, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { comments } from '../shared/talk/comments'
import { marks } from '../shared/store/marks'
import { findPerson, people, type Person } from '../shared/request/people'
import { yuan } from '../shared/money/ledger'
import { anyOf, between, not, oneOf, table, type Row } from '../shared/store'
import { timeText } from '../shared/time/times'
import { filterValue, validText } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { buyers, hasBought, isOpenTo, isSold, priceOf, sellWorks } from './sales'
import { subjects } from './subjects'
import { cardOf, requireTeacher } from './teachers'

const { route, publicRoute } = area('dvq')

interface Item extends Row {
  personId: string
  type: KnowledgeType
  title: string
  description: string
  subject: string
  imgList: string[]
  video: string
  cover: string
  cents: number
  /** 0 for drafts and withdrawn works. */
  publishedAt: number
  hits: number
}
export const knowledge = table<Item>('education_knowledge', 'personId', 'type', 'subject', 'publishedAt')
// After the author's account is deleted, free works stay published. Others stay only for their buyers.
knowledge.keepAfterDeletion(({ id, cents, publishedAt }) => {
  if (publishedAt && !cents) return {}
  return isSold(id) ? { publishedAt: 0 } : undefined
})
/** Don't search the text, because it may be paid content. */
knowledge.searchBy(({ title, subject }) => ({ title, texts: [subject] }), { personId: people })
export const knowledgeComments = comments('education knowledge')
/** Users can delete entries from their reading history. `readers` keeps all readers, so that each is counted once. */
const readingHistory = marks('education read')
const readers = marks('education reader')

const published = between(1, Number.MAX_SAFE_INTEGER)

const EXCERPT_LENGTH = 60
const shorten = (text: string, maxLength: number) =>
  [...text].length > maxLength ? [...text].slice(0, maxLength).join('').trimEnd() + '…' : text
/** At most a third of a paid text is free. */
const previewOf = (text: string) => shorten(text, Math.min(2 * EXCERPT_LENGTH, Math.floor([...text].length / 3)))

function itemOf(item: Item, me: Person | undefined, { isFull = false } = {}): KnowledgeRecord {
  const { id, personId, type, title, subject, cents, publishedAt, createdAt, hits } = item
  const isOpen = isOpenTo(item, me)
  // The description of a paid video is free.
  const text = isOpen || type === VIDEO ? item.description : previewOf(item.description)
  const { userId, name, header } = cardOf(personId)
  return {
    id,
    userId,
    userName: name,
    header,
    type,
    title,
    description: isFull ? text : shorten(text, EXCERPT_LENGTH),
    subject,
    imgList: !isFull ? item.imgList.slice(0, 1) : isOpen ? item.imgList : [],
    video: { video: isFull ? item.video : '', cover: item.cover },
    acount: cents ? yuan(cents) : '',
    drafts: publishedAt ? 1 : 0,
    createTime: timeText(publishedAt || createdAt).slice(0, 16),
    hits,
    isLock: isOpen ? 1 : 0,
  }
}

const isVisible = ({ id, personId, publishedAt }: Item, me?: Person) =>
  Boolean(publishedAt || (me && (personId === me.id || hasBought(me.id, id))))
export function visibleItem(id: unknown, me?: Person): Item {
  const item = knowledge.get(String(id))
  if (!item || !isVisible(item, me)) throw new Refusal('内容不存在或已删除')
  return item
}

const filtersIn = (data: Data) => ({
  type: filterValue(data.type) as KnowledgeType,
  subject: filterValue(data.subject),
})
const listItems = (match: Parameters<typeof knowledge.find>[0], data: Data, me?: Person) =>
  knowledge
    .find({ ...filtersIn(data), ...match }, { by: 'publishedAt', newest: true, ...pagination(data) })
    .map((item) => itemOf(item, me))

publicRoute('GET knowledge/list', ({ me, data }) => {
  if (data.drafts !== undefined && !Number(data.drafts))
    return me ? listItems({ personId: me.id, publishedAt: 0 }, data, me) : []
  return listItems({ personId: findPerson(data.userId)?.id ?? '', publishedAt: published }, data, me)
})
route('GET knowledge/user', ({ me, data }) => listItems({ personId: me.id, publishedAt: published }, data, me))
publicRoute('GET knowledge/list/other', ({ me, data }) => {
  const personId = me && not(oneOf([me.id]))
  // Buyers also find works that were withdrawn, even without their reading history.
  const id = anyOf(knowledge.matching({ publishedAt: published }), oneOf(me ? buyers.targetsOf(me.id) : []))
  return listItems(knowledge.about(data.title, { ...filtersIn(data), id, personId }), data, me)
})

route('GET knowledge/read', ({ me, data }) => {
  const ids = readingHistory.targetsOf(me.id)
  const match = { id: oneOf(ids), ...filtersIn(data) }
  const items = new Map(knowledge.find(match).map((item) => [item.id, item]))
  const { limit, offset } = pagination(data)
  return ids
    .flatMap((id) => items.get(id) ?? [])
    .filter((item) => isVisible(item, me))
    .slice(offset, offset + limit)
    .map((item) => itemOf(item, me))
})
route('DELETE knowledge/read', ({ me, data }) => readingHistory.set(me.id, String(data.knowledgeId), false))

publicRoute('GET knowledge/:id', ({ me, context }) => {
  const item = visibleItem(context.req.param('id'), me)
  if (!me || me.id === item.personId) return itemOf(item, me, { isFull: true })
  readingHistory.set(me.id, item.id, false)
  readingHistory.set(me.id, item.id, true)
  const isNew = !readers.has(me.id, item.id)
  readers.set(me.id, item.id, true)
  return itemOf(isNew ? knowledge.change(item.id, { hits: item.hits + 1 })! : item, me, { isFull: true })
})

const MAX_PICTURES = 6
function parseItem(data: Data, type: KnowledgeType) {
  const text = (field: string, maxLength: number) => validText(data[field], maxLength)
  const isVideo = type === VIDEO
  const pictures: unknown[] = Array.isArray(data.imgList) ? data.imgList : []
  const item = {
    title: text('title', 100),
    description: text('description', 1000),
    subject: text('subject', 10),
    imgList: isVideo ? [] : pictures.map(localFile).filter(Boolean).slice(0, MAX_PICTURES),
    video: isVideo ? localFile(data.video?.video) : '',
    cover: isVideo ? localFile(data.video?.cover) : '',
    cents: priceOf(data.acount),
  } satisfies StoredFields<Business['POST dvq/knowledge'], 'type acount drafts'>
  if (isVideo ? !item.video : !item.imgList.length) throw new Refusal(isVideo ? '请上传视频' : '请上传图片')
  if (!item.title || !item.description) throw new Refusal('请输入标题和描述内容')
  if (!subjects.has(item.subject)) throw new Refusal('请选择教材分类')
  return item
}
const savedReply = (data: Data) => new Reply(Number(data.drafts) ? '发布成功' : '已存入草稿箱')
route('POST knowledge', ({ me, data }) => {
  requireTeacher(me)
  const type = data.type === VIDEO ? VIDEO : ARTICLE
  const publishedAt = Number(data.drafts) ? Date.now() : 0
  knowledge.add({ ...parseItem(data, type), type, personId: me.id, publishedAt, hits: 0 })
  return savedReply(data)
})
route('PUT knowledge', ({ me, data }) => {
  const { id, type, publishedAt } = requireOwn(knowledge, data.id, me)
  knowledge.change(id, { ...parseItem(data, type), publishedAt: Number(data.drafts) ? publishedAt || Date.now() : 0 })
  return savedReply(data)
})
route('DELETE knowledge/:id', ({ me, context }) => {
  const { id } = requireOwn(knowledge, context.req.param('id'), me)
  if (isSold(id)) throw new Refusal('已有同学购买，不能删除；可以存为草稿，不再展示')
  knowledge.remove({ id })
  knowledgeComments.clear(id)
})

sellWorks('13', '付费阅读', ({ knowledgeId }) => knowledge.first({ id: String(knowledgeId), publishedAt: published }))
