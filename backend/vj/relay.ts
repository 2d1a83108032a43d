import type { FavouriteHealthArticle, HealthArticle, LifeTip, ParentingQuestion, Relayed } from 'contract/vj/relay'
import { storyOf } from '../kvr/stories'
import { pageOfPosts } from '../lnq/square'
import { textFor } from '../pmz/articles'
import { parentingTopics } from '../pmz/topics'
import { area, pagination, type Data } from '../shared/request/area'
import { articles, CAREER, favourites, TEXT, VIDEO, type Article } from '../shared/text/articles'
import { authorOf, userIdIn, type Person } from '../shared/request/people'
import { oneOf, secondId } from '../shared/store'
import { timeText } from '../shared/time/times'

const { publicRoute } = area('vj')

interface Call {
  data: Data
  me?: Person
}
const author = ({ personId }: Article) => authorOf(personId)

/** One page of a mini-app's articles, newest first, and their total number. */
function page(area: string, { data }: Call, category?: string | ReturnType<typeof oneOf>) {
  const match = { area, category, words: data.title || data.condition || data.content }
  return {
    rows: articles.find(match, { newest: true, ...pagination(data) }),
    get total() {
      return articles.count(match)
    },
  }
}
/** One page of the user's favourites in a mini-app. */
const favouritesIn = (area: string, { data, me }: Call) =>
  articles.find({ area, id: oneOf(me ? favourites.targetsOf(me.id) : []) }, { newest: true, ...pagination(data) })

const lifeTip = (article: Article): LifeTip => ({
  id: article.id,
  header: author(article).header,
  nickname: author(article).nickname,
  createTime: timeText(article.createdAt),
  content: article.content,
  leixing: article.category === VIDEO ? 1 : 0,
  image: article.pictures[0] ?? '',
  pictureList: article.pictures,
})
const parentingQuestion = (article: Article, me?: Person): ParentingQuestion => ({
  id: article.id,
  createId: userIdIn('pmz', article.personId),
  userImg: author(article).header,
  createName: author(article).nickname,
  createTime: timeText(article.createdAt),
  title: article.title,
  text: textFor(article, me),
  coverImg: article.pictures[0] ?? '',
})
const doctorFields = (article: Article) => ({
  header: author(article).header,
  zvraDoctorDetailEntity: { name: author(article).nickname, position: article.details.position },
})
const healthArticle = (article: Article) => ({
  id: article.id,
  title: article.title,
  content: article.content,
  image: article.pictures[0] ?? '',
  createDate: timeText(article.createdAt),
})
/** Articles of the mini-apps for the host's pages, each in the format of its own backend. */
const sources: { [Type in keyof Relayed]: (call: Call) => Relayed[Type]['response'] } = {
  1: (call) => ({ records: page('vq', call).rows.map(lifeTip) }),
  2: (call) => ({ records: page('vq', call, oneOf([TEXT, CAREER])).rows.map(lifeTip) }),
  3: (call) => ({ records: page('vq', call, VIDEO).rows.map(lifeTip) }),
  4: () => parentingTopics,
  5(call) {
    const category = String(call.data.type ?? '').replaceAll(',', '') || undefined
    const { rows, total } = page('pmz', call, category)
    return { list: rows.map((article) => parentingQuestion(article, call.me)), total }
  },
  6(call) {
    const { rows, total } = page('kvr', call)
    return { articles: { records: rows.map((article) => storyOf(article, call.me)), total } }
  },
  7(call) {
    const { rows, total } = page('zvra', call, call.data.category1Id || undefined)
    const list = rows.map((article): HealthArticle => {
      const { header, zvraDoctorDetailEntity } = doctorFields(article)
      return { ...healthArticle(article), zvraUserEntity: { header }, zvraDoctorDetailEntity }
    })
    return { list, total }
  },
  8: ({ data, me }) => pageOfPosts(data, me, data.title || data.condition || data.content),
  // Up to 100, as this list has no pages.
  9: (call) => ({ list: favouritesIn('vq', { ...call, data: { limit: 100 } }).map(lifeTip) }),
  10: (call) => ({ list: favouritesIn('pmz', call).map((article) => parentingQuestion(article, call.me)) }),
  11: (call) =>
    favouritesIn('kvr', call).map((article) => ({
      ...storyOf(article, call.me),
      id: secondId(article.id),
      articleId: article.id,
    })),
  12: (call) => ({
    list: favouritesIn('zvra', call).map((article): FavouriteHealthArticle => ({
      id: secondId(article.id),
      articleId: article.id,
      articleEntity: healthArticle(article),
      userEntity: { username: author(article).nickname, ...doctorFields(article) },
      createDate: timeText(article.createdAt),
    })),
  }),
}
publicRoute('POST ric/list', (call) => {
  const ricType = Number(call.data.ricType) as keyof Relayed
  return Object.hasOwn(sources, ricType) ? sources[ricType](call) : null
})
