/*
 * Answers a public route that gives the host app article lists, posts or topics from several
 * mini-apps, picked by the number in `ricType`. The number selects a function in a table, which
 * gets the request's data and the user, if there is one. Most entries read a page of articles or
 * favourites and map each record to the shape that the contract sets for that number. Several
 * entries share the small mapping functions, so a change to one of those shows in several lists.
 */
import type { FavouriteHealthArticle, HealthArticle, LifeTip, ParentingQuestion, Relayed } from 'contract/vj/relay'
import { storyOf } from '../kvr/stories'
import { pageOfPosts } from '../lnq/square'
import { markedArticles, textFor } from '../pmz/articles'
import { parentingTopics } from '../pmz/topics'
import { area, pagination, type Data } from '../shared/request/area'
import { articles, CAREER, favourites, TEXT, VIDEO, type Article } from '../shared/text/articles'
import { authorOf, userIdIn, type Person } from '../shared/request/people'
import { oneOf, secondId } from '../shared/store'
import { timeText } from '../shared/time/times'
import { signatureOf } from '../zvra/articles'

const { publicRoute } = area('vj')

interface ListRequest {
  data: Data
  me?: Person
}
const author = ({ personId }: Article) => authorOf(personId)

/** One page of a mini-app's matching articles, newest first. `total` is the number of all matches. */
function pageOfArticles(area: string, { data }: ListRequest, category?: string | ReturnType<typeof oneOf>) {
  // The first of the three fields that isn't empty becomes the search text. With an empty `title`
  // and '水管' as `condition`, the search is for '水管'.
  const match = articles.about(data.title || data.condition || data.content, { area, category })
  return {
    rows: articles.find(match, { newest: true, ...pagination(data) }),
    // This is a getter so that the count only runs for callers that read `total`. Sources 1 to 3
    // read just `rows` and skip it.
    get total() {
      return articles.count(match)
    },
  }
}
/**
 * Without a user, the condition holds an empty list of ids instead of being left out.
 */
const favouritesIn = (area: string, { data, me }: ListRequest) =>
  articles.find({ area, id: oneOf(me ? favourites.targetsOf(me.id) : []) }, { newest: true, ...pagination(data) })

/**
 * For a video, the first picture is the cover that was stored when it was published, so
 * `pictureList` contains the cover here too.
 */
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
/**
 * Source 7 takes this result apart because it needs `header` in an object of its own, while source
 * 12 spreads it whole into `userEntity`.
 */
const doctorFields = (article: Article) => ({
  header: author(article).header,
  zvraDoctorDetailEntity: { name: author(article).nickname, position: signatureOf(article.personId).position },
})
const healthArticle = (article: Article) => ({
  id: article.id,
  title: article.title,
  content: article.content,
  image: article.pictures[0] ?? '',
  createDate: timeText(article.createdAt),
})
/** Content of the mini-apps for the host app's pages, by the number that the page sends. */
const sources: { [Type in keyof Relayed]: (request: ListRequest) => Relayed[Type]['response'] } = {
  1: (request) => ({ records: pageOfArticles('vq', request).rows.map(lifeTip) }),
  2: (request) => ({ records: pageOfArticles('vq', request, oneOf([TEXT, CAREER])).rows.map(lifeTip) }),
  3: (request) => ({ records: pageOfArticles('vq', request, VIDEO).rows.map(lifeTip) }),
  4: () => parentingTopics,
  5(request) {
    // Commas are removed, so '3,' selects category '3'. If nothing remains, undefined leaves the
    // category open.
    const category = String(request.data.type ?? '').replaceAll(',', '') || undefined
    const { rows, total } = pageOfArticles('pmz', request, category)
    return { list: rows.map((article) => parentingQuestion(article, request.me)), total }
  },
  6(request) {
    const { rows, total } = pageOfArticles('kvr', request)
    return { articles: { records: rows.map((article) => storyOf(article, request.me)), total } }
  },
  7(request) {
    const { rows, total } = pageOfArticles('zvra', request, request.data.category1Id || undefined)
    const list = rows.map((article): HealthArticle => {
      const { header, zvraDoctorDetailEntity } = doctorFields(article)
      return { ...healthArticle(article), zvraUserEntity: { header }, zvraDoctorDetailEntity }
    })
    return { list, total }
  },
  8: ({ data, me }) => pageOfPosts(data, me, data.title || data.condition || data.content),
  // Returns up to 100 favourites at once, as this list isn't split into pages.
  9: (request) => ({ list: favouritesIn('vq', { ...request, data: { limit: 100 } }).map(lifeTip) }),
  10({ data, me }) {
    const found = articles.find(markedArticles(favourites, me?.id ?? '', me), { newest: true, ...pagination(data) })
    return { list: found.map((article) => parentingQuestion(article, me)) }
  },
  // `id` comes after the spread so that it wins over an `id` from `storyOf`. The article's own id
  // stays available as `articleId`.
  11: (request) =>
    favouritesIn('kvr', request).map((article) => ({
      ...storyOf(article, request.me),
      id: secondId(article.id),
      articleId: article.id,
    })),
  12: (request) => ({
    list: favouritesIn('zvra', request).map((article): FavouriteHealthArticle => ({
      id: secondId(article.id),
      articleId: article.id,
      articleEntity: healthArticle(article),
      userEntity: { username: author(article).nickname, ...doctorFields(article) },
      createDate: timeText(article.createdAt),
    })),
  }),
}
publicRoute('POST ric/list', (request) => {
  const ricType = Number(request.data.ricType) as keyof Relayed
  // Checking for an own key limits the lookup to the table. '7' and 7 both select source 7, while
  // 13 or a missing number, which becomes NaN, gives null.
  return Object.hasOwn(sources, ricType) ? sources[ricType](request) : null
})
