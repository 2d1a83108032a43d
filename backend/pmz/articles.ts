/*
 * Stores and serves parenting articles, including paid ones, of which others see only the
 * beginning. An article's `area` tells whether it is published, a draft or withdrawn, and the
 * marks in `buyers` tell who has paid. Routes send articles through `shown`, which cuts the text
 * with `textFor`, while `requireReadable` decides which articles a user may open at all. Forms
 * pass through `articleIn` before they are stored. Sold articles are withdrawn instead of removed,
 * so that their buyers can go on reading.
 */
import type { Children, StoredFields } from 'contract'
import type { Article } from 'contract/pmz/articles'
import { parentingTopics } from './topics'
import { beforeAccountDeletion } from '../shared/person/account-deletion'
import { notify } from '../shared/talk/notices'
import { namesOf } from '../shared/place/regions'
import { area, pagination, Refusal, requireOwn, type Data } from '../shared/request/area'
import { authorOf, findPerson, people, userIdIn, type Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { yuan } from '../shared/money/ledger'
import { placeOrder, PLATFORM, sell } from '../shared/money/orders'
import { oneOf } from '../shared/store'
import { marks } from '../shared/store/marks'
import { articles, favourites, type Article as StoredArticle } from '../shared/text/articles'
import { timeText } from '../shared/time/times'
import { comments } from '../shared/talk/comments'
import { removeLike, interactions, recordLike } from './interaction-log'
import { articleMoney, follows } from './users'
import { requireDecent } from './forbidden-words'

const { route, publicRoute } = area('pmz')

/** Values of `area` for articles. */
const [PUBLISHED, DRAFTS, WITHDRAWN] = ['pmz', 'pmz drafts', 'pmz withdrawn']
/**
 * Questions are a topic of their own beside `parentingTopics`, and `articleIn` refuses a price for
 * them.
 */
const QUESTIONS = '1'

export const articleLikes = marks('parenting like')
export const articleReaders = marks('parenting reader')
const shares = marks('parenting share')
const buyers = marks('parenting buyer')
export const articleComments = comments('parenting')

/** Removes HTML tags and non-breaking spaces. `[^>]` instead of `[^<>]` would be slow for texts with many "<". */
const plainText = (html: string) => html.replace(/<[^<>]*>|&nbsp;/g, '')
/**
 * In cents. A missing or unreadable price becomes 0, which means free.
 */
const priceOf = ({ details }: StoredArticle) => Number(details.cents) || 0
/**
 * True for free articles, for the author and for buyers. A guest can read the full text of free
 * ones only.
 */
const mayRead = (article: StoredArticle, me?: Person) =>
  !priceOf(article) || article.personId === me?.id || Boolean(me && buyers.has(me.id, article.id))

const BEGINNING = 100
/**
 * Tags are removed before cutting, so the 100 characters are all visible text and no tag is cut in
 * half. Any "<" that is left belongs to an incomplete tag and is escaped last, so that the cut
 * can't split "&lt;". For example, "<p>ab</p>" becomes "<p>ab…</p>".
 */
export const textFor = (article: StoredArticle, me?: Person) =>
  mayRead(article, me)
    ? article.content
    : `<p>${plainText(article.content).slice(0, BEGINNING).replaceAll('<', '&lt;')}…</p>`

/**
 * The view depends on `me`: the text and the flags differ between guests, buyers and the author.
 * Without `me`, the flags for likes, collections and follows are 0.
 */
function shown(article: StoredArticle, me?: Person): Article {
  const { id, personId, title, category, pictures, createdAt, area: place } = article
  const { nickname, header } = authorOf(personId)
  const flag = (on: boolean) => (on ? 1 : 0)
  return {
    id,
    title,
    text: textFor(article, me),
    type: `,${category},`,
    chargeStatus: priceOf(article) ? yuan(priceOf(article)) : 0,
    coverImg: pictures[0] ?? '',
    createId: userIdIn('pmz', personId),
    createName: nickname,
    userImg: header,
    status: place === DRAFTS ? 1 : 0,
    createTime: timeText(createdAt),
    site: Object.values(namesOf(people.get(personId)?.regionCode ?? ''))
      .filter(Boolean)
      .join(','),
    likeCount: articleLikes.count(id),
    commentCount: articleComments.count(id),
    shareCount: shares.count(id),
    collectCount: favourites.count(id),
    readCount: articleReaders.count(id) + (article.views ?? 0),
    ifLike: flag(Boolean(me && articleLikes.has(me.id, id))),
    ifCollect: flag(Boolean(me && favourites.has(me.id, id))),
    ifBy: flag(mayRead(article, me)),
    ifAttention: flag(Boolean(me && follows.has(me.id, personId))),
  }
}

publicRoute('POST pmzArticleClassify/selectList', () => [
  ...parentingTopics,
  { classifyId: QUESTIONS, classifyName: '问知' },
])
publicRoute('GET pmzHomeCarousel/selectEnabledList', () =>
  ['baby-02', 'baby-04', 'baby-07'].map((name) => ({ imageUrl: `/seed/${name}.jpg` })),
)

/**
 * Clients send a topic between commas: ",13," becomes "13". An empty or missing type becomes
 * undefined, which leaves lists unfiltered and is refused by `articleIn`.
 */
const topicIn = (type: unknown) => String(type ?? '').replaceAll(',', '') || undefined
/**
 * `total` counts all matches, not just the rows of this page.
 */
function page(match: Parameters<typeof articles.find>[0], data: Data, me?: Person) {
  const rows = articles.find(match, { newest: true, ...pagination(data) })
  return { list: rows.map((article) => shown(article, me)), total: articles.count(match) }
}
publicRoute('POST pmzArticle/selectPmzarticlePage', ({ data, me }) =>
  page({ area: PUBLISHED, category: topicIn(data.type) }, data, me),
)
publicRoute('POST pmzArticle/selectPage', ({ data, me }) => {
  const author = data.createId ? findPerson(data.createId)?.id : undefined
  // An unknown author must end here. Passing on undefined as `personId` would list the articles of
  // all authors.
  if (data.createId && !author) return { list: [], total: 0 }
  const isDraft = Number(data.status) === 1
  // Drafts are listed only if users ask for their own. Without a `createId` the author is
  // undefined, so that request also gets an empty list.
  if (isDraft && (!me || author !== me.id)) return { list: [], total: 0 }
  const match = { area: isDraft ? DRAFTS : PUBLISHED, category: topicIn(data.type), personId: author }
  return page(articles.about(data.title, match), data, me)
})
/** Matches the articles that a user has marked. Withdrawn ones only match if `me` has bought them. */
export function markedArticles(kind: typeof articleLikes, personId: string, me?: Person) {
  // `personId` is the owner of the marks and `me` the one who looks at them. Purchases of the
  // viewer count, so a buyer's collection shows withdrawn articles to that buyer but not to other
  // visitors.
  const ids = kind.targetsOf(personId)
  const unavailable = articles
    .find({ area: WITHDRAWN, id: oneOf(ids) })
    .filter(({ id }) => !me || !buyers.has(me.id, id))
  const available = oneOf(ids.filter((id) => !unavailable.some((article) => article.id === id)))
  // Drafts are left out: an article that went back to being a draft disappears from these lists
  // although its marks remain.
  return { area: oneOf([PUBLISHED, WITHDRAWN]), id: available }
}
const marked =
  (kind: typeof articleLikes) =>
  ({ data, me }: { data: Data; me?: Person }) =>
    page(markedArticles(kind, findPerson(data.createId)?.id ?? '', me), data, me)
publicRoute('POST pmzArticle/selectLikeVideoByUser', marked(articleLikes))
publicRoute('POST pmzArticle/selectCollectVideoByUser', marked(favourites))

/**
 * Drafts, withdrawn articles and unknown ids get the same refusal, so the answer doesn't reveal
 * which of them it was.
 */
function published(id: unknown): StoredArticle {
  const article = articles.get(String(id))
  if (article?.area !== PUBLISHED) throw new Refusal('文章不存在或已删除')
  return article
}
/** Returns a published article, or a withdrawn one if the user has bought it. Throws a refusal for all others. */
export function requireReadable(id: unknown, me?: Person): StoredArticle {
  const article = articles.get(String(id))
  return article?.area === WITHDRAWN && me && buyers.has(me.id, article.id) ? article : published(id)
}
// Clients send the bare id as the body, which arrives in `data.text`.
publicRoute('POST pmzArticle/selectById', ({ data, me }) => {
  const article = articles.get(String(data.text))
  // `requireReadable` refuses drafts even to their author, so the author's own draft is let
  // through here.
  const isOwnDraft = article?.area === DRAFTS && article.personId === me?.id
  return shown(isOwnDraft ? article : requireReadable(data.text, me), me)
})

/**
 * The first is a number of characters, the second a price in cents: 100,000 cents are 1,000 yuan.
 */
const [LEAST_PAID, MOST] = [200, 100_000]
/**
 * Checks a form for both saving and updating and returns the fields to store. It doesn't know
 * about buyers, so the update route checks their rights itself.
 */
function articleIn(me: Person, data: Data) {
  const [title, content] = [validText(data.title, 60).trim(), validText(data.text, 50_000)]
  if (!title) throw new Refusal('标题不可为空！')
  // An article can consist of pictures alone. `plainText` removes their tags, so they are looked
  // for in the original HTML.
  if (!plainText(content).trim() && !content.includes('<img')) throw new Refusal('内容不可为空！')
  const category = topicIn(data.type)
  if (category !== QUESTIONS && !parentingTopics.some(({ classifyId }) => classifyId === category))
    throw new Refusal('请选择分类！')
  // Checked without tags, so that a tag in the middle of a word can't hide it.
  requireDecent(plainText(content) + title)
  // Rounding is needed because 8.8 * 100 gives 880.0000000000001.
  const cents = Math.round(Number(data.chargeStatus || 0) * 100)
  // Written as a negated range so that NaN, from a price that isn't a number, is refused too.
  if (!(cents >= 0 && cents <= MOST)) throw new Refusal('请设置阅读价格')
  const isDraft = Number(data.status) === 1
  // Drafts may be short and already have a price. Publishing sends them through this check again,
  // now with the minimum.
  if (cents && (category === QUESTIONS || (!isDraft && plainText(content).length < LEAST_PAID)))
    throw new Refusal('内容低于200字不能收费！')
  const cover = localFile(data.coverImg)
  return {
    area: isDraft ? DRAFTS : PUBLISHED,
    category: category!,
    personId: me.id,
    title,
    content,
    pictures: cover ? [cover] : [],
    details: { cents },
  } satisfies StoredFields<
    Children['POST /pmzArticle/save' | 'POST /pmzArticle/update'],
    'type text status chargeStatus coverImg createId createName'
  >
}
/**
 * Withdrawn articles are refused even to their author, so they can't be changed, published again
 * or withdrawn twice.
 */
function ownArticle(me: Person, id: unknown): StoredArticle {
  const article = requireOwn(articles, id, me)
  if (article.area !== PUBLISHED && article.area !== DRAFTS) throw new Refusal('文章不存在或已删除')
  return article
}
route('POST pmzArticle/save', ({ me, data }) => void articles.add(articleIn(me, data)))
/** Changes an article or a draft. Publishing a draft sets its date to the current time. */
route('POST pmzArticle/update', ({ me, data }) => {
  const stored = ownArticle(me, data.id)
  const { id } = stored
  const article = articleIn(me, data)
  if (article.area === DRAFTS && buyers.count(id)) throw new Refusal('已有读者付费，不能转为草稿')
  // Applies at any price: making a sold article free doesn't allow emptying it.
  if (plainText(article.content).length < LEAST_PAID && buyers.count(id))
    throw new Refusal('已有读者付费，内容不能低于200字')
  // Changes within the same area and a return to draft keep the date. What remains is a draft that
  // gets published.
  if (stored.area === article.area || article.area === DRAFTS) return void articles.change(id, article)
  articles.remove({ id })
  // `stored` comes first, so the id survives and fields from the form replace the old ones. The
  // old row has to be removed before this one takes its id.
  articles.add({ ...stored, ...article, createdAt: Date.now() })
})
/**
 * Takes an article away from the public. With buyers it only changes its area, without them it is
 * removed together with its comments and log entries.
 */
function withdraw({ id, title }: StoredArticle) {
  if (buyers.count(id)) {
    for (const buyerId of buyers.usersOf(id)) {
      // Buyers find withdrawn articles through their collection, so the article is added for those
      // who hadn't collected it.
      favourites.set(buyerId, id, true)
      notify(buyerId, 'pmz', '文章已下架', `您付费的《${title}》已被作者删除。您仍可以在“收藏”里阅读全文。`)
    }
    return void articles.change(id, { area: WITHDRAWN })
  }
  articles.remove({ id })
  articleComments.clear(id)
  interactions.remove({ aboutId: id })
}
route('POST pmzArticle/delete', ({ me, data }) => withdraw(ownArticle(me, data.text)))
// After the author's account is deleted, free articles stay published. Paid ones stay only for their buyers.
beforeAccountDeletion(({ id: personId }) => {
  // Articles withdrawn earlier are left out, otherwise their buyers would be notified again.
  const written = articles.find({ personId, area: oneOf([PUBLISHED, DRAFTS]) })
  written.filter((article) => article.area === DRAFTS || priceOf(article)).forEach(withdraw)
})

publicRoute('POST pmzArticle/addRead', ({ me, data }) => {
  const { id, personId, views = 0 } = requireReadable(data.id, me)
  // Guests can't be told apart, so each of their visits adds to `views`. Users are marked once,
  // and authors don't count for their own articles. Three guest visits and two by the same user
  // give a `readCount` of 4.
  if (!me) articles.change(id, { views: views + 1 })
  else if (personId !== me.id) articleReaders.set(me.id, id, true)
})
route('POST pmzArticle/updateShare', ({ me, data }) => shares.set(me.id, requireReadable(data.id, me).id, true))
route('POST pmzArticleLike/save', ({ me, data }) => {
  const article = requireReadable(data.articleId, me)
  articleLikes.set(me.id, article.id, true)
  recordLike(me.id, { about: 'article', ...article })
})
// Doesn't ask whether the article is readable, so a like can be taken back after the article is
// gone.
route('POST pmzArticleLike/deleteByArticleId', ({ me, data }) => {
  articleLikes.set(me.id, String(data.text), false)
  removeLike(me.id, String(data.text))
})
route('POST pmzArticleCollect/save', ({ me, data }) =>
  favourites.set(me.id, requireReadable(data.articleId, me).id, true),
)
route('POST pmzArticleCollect/deleteByArticleId', ({ me, data }) => {
  const id = String(data.text)
  // Buyers have no other way to find a withdrawn article.
  if (articles.get(id)?.area === WITHDRAWN && buyers.has(me.id, id))
    throw new Refusal('作者已删除这篇文章，保留收藏才能继续阅读')
  favourites.set(me.id, id, false)
})

/**
 * Records a sale in two places: the mark that gives the buyer access and the author's earnings in
 * cents. A given `createdAt` dates both.
 */
export function addSale(
  { id, title, personId: author }: StoredArticle,
  buyerId: string,
  cents: number,
  createdAt?: number,
) {
  buyers.set(buyerId, id, true, createdAt)
  articleMoney.add(author, cents, `《${title}》`, { about: buyerId, createdAt })
}
// Tells the shared order system what an article costs and what happens after payment.
sell('pmz', 'article', {
  subject: ({ articleId }) => `阅读《${published(articleId).title}》`,
  price({ articleId }, me) {
    const article = published(articleId)
    // Prevents paying twice, and also orders by the author or for free articles.
    if (mayRead(article, me)) throw new Refusal('您已可以阅读全文')
    return priceOf(article)
  },
  methods: [PLATFORM, { from: 'pmz', password: true }],
  paid({ personId, params, cents }) {
    const article = published(params.articleId)
    addSale(article, personId, cents)
    notify(article.personId, 'pmz', '文章收益', `有人付费阅读了您的《${article.title}》，收益${yuan(cents)}元已到账。`)
  },
})
// Any price in the request is ignored. The amount comes from `price` above.
route('POST pmzArticleEarnings/saveDistributor', ({ me, data }) => {
  const { id } = placeOrder('pmz', 'article', { articleId: String(data.articleId) }, me)
  return { id }
})
