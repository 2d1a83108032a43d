/*
 * Serves the articles of the `vq` area with their feeds, favourites and comments. Articles,
 * favourites and comments live in shared stores, and the routes turn the records into response
 * shapes with `articleOf` and `commentOf`. Adding a comment takes several steps: the article is
 * checked, the comment is stored, the mentioned users are resolved and then everyone involved is
 * notified. Articles of other areas are in the same store, so lookups have to check the area.
 */
import type { Acquaintance, ServicesArticle, ServicesArticleComment } from 'contract/vq/articles'
import { area, pagination, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { articles, CAREER, favourites, TEXT, VIDEO, type Article } from '../shared/text/articles'
import { comments, type Comment } from '../shared/talk/comments'
import { mayNotifyOfComment, notify } from '../shared/talk/notices'
import { authorOf, findPerson, people, userIdIn, type Person } from '../shared/request/people'
import { oneOf } from '../shared/store'
import { recentText } from '../shared/time/times'
import { localFile } from '../shared/request/uploads'

const { publicRoute, route } = area('vq')

export const threads = comments('article')
const MAX_LENGTH = 1000
const MAX_PICTURES = 6
const MAX_COMMENT_LENGTH = 120
/** Value of `type` in requests for career questions. */
const QUESTIONS = '1'

function writerOf(personId: string) {
  const { nickname, header } = authorOf(personId)
  return { mid: userIdIn('vq', personId), nickname, header }
}

/**
 * A video shows its first picture as `image` and leaves `pictureList` empty, while other articles
 * do the reverse. A visitor who isn't logged in gets 0 as `collectingFlag`.
 */
function articleOf(article: Article, me?: Person): ServicesArticle {
  const { id, personId, title, content, category, pictures, details, createdAt } = article
  const isVideo = category === VIDEO
  return {
    id,
    title,
    content,
    ...writerOf(personId),
    createTime: recentText(createdAt),
    leixing: isVideo ? 1 : 0,
    pictureList: isVideo ? [] : pictures,
    videosUrl: isVideo ? details.video : '',
    image: isVideo ? (pictures[0] ?? '') : '',
    type: category === CAREER ? 1 : 2,
    collectingFlag: me && favourites.has(me.id, id) ? 1 : 0,
    commentCount: threads.count(id),
  }
}
/**
 * A comment on the article itself has no parent and is sent with '-1', the value the app also uses
 * when it asks for or adds such comments.
 */
const commentOf = ({
  id,
  targetId,
  parentId,
  answered,
  personId,
  text,
  createdAt,
}: Comment): ServicesArticleComment => ({
  id,
  aid: targetId,
  ...writerOf(personId),
  parentId: parentId || '-1',
  content: text,
  times: recentText(createdAt),
  message3: answered && writerOf(answered).nickname,
})

function requireArticle(id: unknown): Article {
  const article = articles.get(String(id))
  if (article?.area !== 'vq') throw new Refusal('文章不存在或已删除')
  return article
}
const textOf = (value: unknown) => (typeof value === 'string' ? value.trim() : '')
/** Returns the trimmed text. Throws a refusal if it is too long. */
function textWithin(maxLength: number, value: unknown): string {
  const text = textOf(value)
  // Spreading the text counts code points, so a character that takes two units in `length` counts
  // as one.
  if ([...text].length > maxLength) throw new Refusal(`不能超过${maxLength}字`)
  return text
}

function publish(me: Person, data: Data): Article {
  const isVideo = Number(data.leixing) === 1
  const content = textWithin(MAX_LENGTH, data.content)
  const video = localFile(data.videosUrl)
  if (isVideo && !video) throw new Refusal('请上传视频')
  if (!content) throw new Refusal('请输入正文')
  // A video has at most one picture, its cover. Entries for which `localFile` returns nothing are
  // dropped before the pictures are counted.
  const images = isVideo ? [data.image] : Array.isArray(data.picture) ? data.picture : []
  const pictures = images.map(localFile).filter(Boolean)
  if (pictures.length > MAX_PICTURES) throw new Refusal(`最多${MAX_PICTURES}张图片`)

  // Being a video takes priority over `type`. Any `type` other than 1, even a missing one, makes a
  // plain text article.
  const category = isVideo ? VIDEO : String(data.type) === QUESTIONS ? CAREER : TEXT
  const details = isVideo ? { video } : {}
  return articles.add({ area: 'vq', category, personId: me.id, title: '', content, pictures, details })
}

function notifyInvolved(me: Person, article: Article, { answered, text }: Comment, mentioned: string[]) {
  // A later entry replaces an earlier one for the same person, so each person gets one message. An
  // author who is also mentioned is only told about the mention.
  const messages = new Map([
    [article.personId, '评论了您的文章'],
    [answered, '回复了您'],
    ...mentioned.map((id): [string, string] => [id, '在评论中提到了您']),
  ])
  messages.delete(me.id)
  for (const [personId, action] of messages) {
    // Skips ids that belong to nobody, such as `answered` when the comment is on the article
    // itself.
    if (!people.get(personId) || !mayNotifyOfComment(me.id, personId)) continue
    notify(personId, 'vq', '文章评论', `${me.nickname}${action}：${text}`)
  }
}

/** Returns the users whom the caller can mention: those to whose articles or comments the caller has replied. */
function acquaintances(me: Person): Acquaintance[] {
  // A reply counts for the person answered, and a comment on an article for its author. If that
  // article has been deleted, the result is undefined and is dropped below.
  const personIds = threads
    .commentsBy(me.id)
    .map(({ answered, targetId }) => answered || articles.get(targetId)?.personId)
  return [...new Set(personIds)].flatMap((id) => {
    const person = id && id !== me.id && people.get(id)
    return person ? { id: userIdIn('vq', person.id), nickname: person.nickname, header: person.header } : []
  })
}

type Feed = 'wenzhangtuijian' | 'jinNengWenZhang' | 'yongHuGuanZhuWenZhangShiPin' | 'wenZhangTuiJianynzz'
/**
 * Registers a public feed that is limited to the given categories.
 */
const feed = (path: Feed, ...categories: string[]) =>
  publicRoute(`GET article/${path}`, ({ me, data }) => {
    const rows = articles.find({ area: 'vq', category: oneOf(categories) }, { newest: true, ...pagination(data) })
    return { records: rows.map((article) => articleOf(article, me)) }
  })
feed('wenzhangtuijian', TEXT, VIDEO, CAREER)
feed('jinNengWenZhang', TEXT, CAREER)
feed('yongHuGuanZhuWenZhangShiPin', VIDEO)
feed('wenZhangTuiJianynzz', CAREER)

route('GET article/woJiaoNiList', ({ me, data }) => {
  const ownArticles = articles.find(
    { area: 'vq', category: CAREER, personId: me.id },
    { newest: true, ...pagination(data) },
  )
  return { records: ownArticles.map((article) => articleOf(article, me)) }
})
route('POST article/articleResultShiJians', ({ me }) =>
  articles.find({ area: 'vq', personId: me.id }, { newest: true }).map((article) => articleOf(article, me)),
)
// Favourites whose article has been deleted are left out. Type 1 keeps only career questions,
// while other types keep every category.
route('POST memberArticle/shouCangWenZhang', ({ me, data }) =>
  favourites
    .targetsOf(me.id)
    .flatMap((id) => articles.get(id) ?? [])
    .filter(({ area, category }) => area === 'vq' && (String(data.type) !== QUESTIONS || category === CAREER))
    .map((article) => articleOf(article, me)),
)

publicRoute('GET article/selectByIdArticle', ({ me, data }) => articleOf(requireArticle(data.id), me))
route('POST article/addArticle', ({ me, data }) => new Reply('发布成功', null, { articleId: publish(me, data).id }))
route('POST article/removeByIdArticle', ({ me, data }) => {
  // Two checks are needed: the first makes sure that the article is in this area, the second that
  // it is the caller's.
  const { id } = requireOwn(articles, requireArticle(data.id).id, me)
  articles.remove({ id })
  // Comments are stored apart from the article, under its id, and have to be cleared separately.
  threads.clear(id)
  return new Reply('删除成功')
})
route('POST memberArticle/collecting', ({ me, data }) => favourites.set(me.id, requireArticle(data.aId).id, true))
// Unlike adding a favourite, this doesn't require the article, so a favourite can still be removed
// after its article was deleted.
route('POST memberArticle/unCollecting', ({ me, data }) => favourites.set(me.id, String(data.aId), false))

publicRoute('POST article/selectComment', ({ data }) =>
  threads
    .list(data.aid)
    .map((comment) => ({ ...commentOf(comment), children: threads.replies(comment.id).map(commentOf) })),
)
route('POST article/addArticleComments', ({ me, data }) => {
  const article = requireArticle(data.aid)
  // '-1', a missing id or text that isn't a number means a comment on the article itself.
  const answerId = Number(data.parentId) > 0 ? String(data.parentId) : ''
  // The comment has to be stored before `acquaintances` runs, so that the person it answers can
  // already be mentioned in it.
  const comment = threads.add(me, article.id, textWithin(MAX_COMMENT_LENGTH, data.content), answerId)
  const mentionedIds = textOf(data.mids).split(',')
  const mentioned = acquaintances(me).flatMap(({ id }) => (mentionedIds.includes(id) ? findPerson(id)!.id : []))
  notifyInvolved(me, article, comment, mentioned)
  return new Reply('评论成功')
})
route('POST article/removeByIdComment', ({ me, data }) => {
  // The callback finds the author of the article that the comment belongs to. The article id in
  // the request isn't used.
  threads.remove(me, data.cid, (articleId) => articles.get(articleId)?.personId)
  return new Reply('删除成功')
})
route('GET member/searchGuanZhuHeHuGuan', ({ me }) => acquaintances(me))
