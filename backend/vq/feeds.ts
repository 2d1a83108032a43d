/*
 * Builds the home feed, the nearby list and the search from four kinds of entries: positions,
 * articles, masters and services. Each kind has a finder that takes a `FeedQuery` and a page, and
 * a renderer that turns a row into the shape the app shows; `kinds` pairs them for the feed and
 * the search, `nearbyLists` for the map. `interleave` mixes the kinds. The home feed and the
 * search take their page from `nextPage`, which remembers in memory how far each reader has come.
 */
import type { HomeFeedItem, NearbyItem } from 'contract/vq/feeds'
import { area, type Data } from '../shared/request/area'
import { articles, type Article } from '../shared/text/articles'
import { history } from '../shared/store/history'
import { reportPresence } from '../shared/talk/notices'
import { authorOf, type Person } from '../shared/request/people'
import { nearestDistrict } from '../shared/place/centres'
import { cityCode, namesOf, inRegion } from '../shared/place/regions'
import { not, oneOf, secondId, type FindOptions, type Row, type Condition } from '../shared/store'
import { timeText } from '../shared/time/times'
import { topFirst } from '../shared/time/paid-periods'
import { companies, unlisted } from './companies'
import { suitableFor } from './jobs'
import { masterRow, masters, type Master } from './masters'
import { topPositions, topServices } from './placement'
import { openPositions, positionRow, positions, positionsAbout, type OpenPosition } from './positions'
import { CLOSED, houseServices, type HouseService } from './services'

const { publicRoute } = area('vq')

const POSITION = 1
const ARTICLE = 2
const MASTER = 3
const SERVICE = 4

/** Returns a text such as "8000-12000元". Negative prices mean negotiable. */
const priceText = (low: number, up: number) => (low < 0 ? '面议' : `${low}-${up}元`)
/**
 * Leaves out an empty part together with its dot, so a code without a district gives just the
 * city.
 */
const placeText = (code: string) => {
  const { city, district } = namesOf(code)
  return [city, district].filter(Boolean).join('·')
}

/**
 * Fills in what a kind doesn't have, so that each card carries all fields. `fields` is spread last
 * and wins over the defaults. `image` follows `cover` unless a kind sets it itself.
 */
const card = (
  type: HomeFeedItem['type'],
  { id, createdAt }: Row,
  fields: Partial<HomeFeedItem> & Pick<HomeFeedItem, 'title'>,
): HomeFeedItem => ({
  id,
  type,
  subtitle: '',
  address: '',
  addressInfo: '',
  tags: [],
  header: '',
  nickname: '',
  cover: '',
  image: fields.cover ?? '',
  createTime: timeText(createdAt),
  ...fields,
})

/**
 * `cover` holds the company's name here, not a picture, so `image` must be emptied explicitly or
 * it would take over that name.
 */
function positionCard({ position, company }: OpenPosition) {
  const row = positionRow({ position, company })
  return card(POSITION, position, {
    title: row.postName,
    subtitle: priceText(row.salaryLow, row.salaryUp),
    address: placeText(company.citycode),
    addressInfo: company.addressName,
    tags: [row.expRequire, row.minEducation, ...position.skill],
    header: row.jieshaoHeader,
    nickname: row.jieshaoName,
    cover: company.fullName,
    image: '',
  })
}
/**
 * An article without a title shows the first 60 characters of its content, with the tags removed.
 */
function articleCard(article: Article) {
  const { personId, title, content, pictures } = article
  const { header, nickname } = authorOf(personId)
  return card(ARTICLE, article, {
    title: title || content.replace(/<[^<>]+>/g, '').slice(0, 60),
    header,
    nickname,
    cover: pictures[0] ?? '',
  })
}
function masterCard(master: Master) {
  const row = masterRow(master)
  return card(MASTER, master, {
    title: master.name,
    subtitle: master.experience,
    address: placeText(master.xianCode),
    tags: row.waiterKeyWords,
    header: master.header,
  })
}
function serviceCard(service: HouseService) {
  const company = companies.get(service.cid)!
  return card(SERVICE, service, {
    title: service.title,
    subtitle: priceText(service.salaryLow, service.salaryUp),
    address: placeText(company.citycode),
    tags: service.keyWords,
    header: company.logo,
    nickname: company.fullName,
    cover: service.serviceImgs[0] ?? '',
  })
}

type Page = { limit: number; offset?: number }
interface FeedQuery {
  words?: string
  code?: Condition
  me?: Person
}
type PageOrder = Page & { near?: Data }

/** Returns the ids of entries pinned to the top. With a location, only those in the nearest city. */
function topNear(paidIds: string[], inCity: (code: Condition) => Row[], near?: Data): string[] {
  // Missing coordinates become `NaN`, which counts as no location, and then all paid ids are
  // returned.
  const place = { latitude: Number(near?.latitude), longitude: Number(near?.longitude) }
  if (!place.latitude || !paidIds.length) return paidIds
  // The first four digits of a district's code name its city: 320508 becomes 320500.
  return inCity(inRegion(nearestDistrict(place).slice(0, 4) + '00')).map(({ id }) => id)
}

function openServices({ words, code }: FeedQuery, { near, ...page }: PageOrder) {
  const paidIds = topServices.running()
  const topIds = topNear(paidIds, (serviceCode) => houseServices.find({ id: oneOf(paidIds), serviceCode }), near)
  const match = houseServices.about(words, {
    cid: not(unlisted()),
    state: not(oneOf([CLOSED])),
    serviceCode: code,
  })
  // `topFirst` calls this with its own condition on the id and its own page, which hides the outer
  // `page`. The other conditions stay the same for pinned and ordinary entries.
  const find = (id: Condition, page: Page) =>
    houseServices.find({ ...match, id }, { newest: true, near, at: { cid: companies }, ...page })
  return topFirst(topIds, find, page)
}
const openMasters = ({ words, code }: FeedQuery, order: FindOptions<Master>) =>
  masters.find(masters.about(words, { approved: true, xianCode: code }), { newest: true, ...order })
function suitablePositions({ words, code, me }: FeedQuery, { near, ...page }: PageOrder) {
  const paidIds = topPositions.running()
  // Positions carry no place of their own, so a region is turned into a condition on their
  // companies. Without a code there is no condition.
  const companiesIn = (code?: Condition) => code && companies.matching({ citycode: code })
  const topIds = topNear(paidIds, (code) => positions.find({ id: oneOf(paidIds), companyId: companiesIn(code) }), near)
  const match = positionsAbout(words, { companyId: companiesIn(code), personId: suitableFor(me) })
  return topFirst(topIds, (id, page) => openPositions({ ...match, id }, { near, ...page }), page)
}
const servicesArticles = ({ words }: FeedQuery, order: FindOptions<Article>) =>
  articles.find(articles.about(words, { area: 'vq' }), { newest: true, ...order })

/** Returns a search for one kind of entries. */
const cards =
  <T>(find: (query: FeedQuery, order: Page) => T[], render: (row: T) => HomeFeedItem) =>
  (query: FeedQuery, order: Page) =>
    find(query, order).map((row) => () => render(row))
/**
 * The entries return functions instead of finished cards, so that the home feed renders only the
 * ten it shows out of all it had to find.
 */
const kinds = {
  [POSITION]: cards(suitablePositions, positionCard),
  [ARTICLE]: cards(servicesArticles, articleCard),
  [MASTER]: cards(openMasters, masterCard),
  [SERVICE]: cards(openServices, serviceCard),
}

/**
 * Takes the first of each list, then the second of each, and so on: `[a, b, c]` and `[x]` give a,
 * x, b, c. The empty slice of a list that has run out adds nothing.
 */
function interleave<T>(...lists: T[][]): T[] {
  const longest = Math.max(...lists.map(({ length }) => length))
  return Array.from({ length: longest }, (_, index) => lists.flatMap((list) => list.slice(index, index + 1))).flat()
}

/** Maximum length of the home feed, as each further page takes longer to load. */
const MAX_ENTRIES = 2000
const PAGE = 10

type Reader = { me?: Person; device: string }
/** Number of entries that each user has loaded, by list. Requests contain no page number. */
const offsets = new Map<string, number>()
const MAX_READERS = 10_000
/**
 * A refresh starts at 0, and the calls after it get 10, 20 and so on. The offset advances on each
 * call, even if the page turns out empty.
 */
function nextPage({ me, device }: Reader, list: string, isFirst: boolean) {
  const reader = [list, me?.id, device].join()
  const offset = isFirst ? 0 : (offsets.get(reader) ?? 0)
  // Deleting before setting moves the reader to the end of the map. The first key is then the one
  // unused for longest, which is removed when there are too many. That reader starts again from
  // the top.
  offsets.delete(reader)
  offsets.set(reader, offset + PAGE)
  if (offsets.size > MAX_READERS) offsets.delete(offsets.keys().next().value!)
  return { limit: PAGE, offset }
}

publicRoute('POST home/homePage', ({ me, device, data }) => {
  const { limit, offset } = nextPage({ me, device }, 'home', Number(data.refresh) === 1)
  // Where an entry lands in the mixed feed depends on all entries before it. Each kind is
  // therefore fetched from its start up to `end`, and the page is cut out at the very end.
  const end = offset + limit
  // The page from 1990 to 2000 is the last one; the next would end at 2010 and stays empty.
  if (end > MAX_ENTRIES) return []
  const city = cityCode(data.address)
  const cityFirst = <T>(find: (query: FeedQuery, order: Page) => T[]) => {
    const near = find({ me, code: city ? inRegion(city) : undefined }, { limit: end })
    if (!city || near.length === end) return near
    // Fills up with entries from elsewhere. With `end` at 30 and 12 entries in the city, 18 more
    // are fetched. The negated region keeps those 12 from appearing twice.
    return [...near, ...find({ me, code: not(inRegion(city)) }, { limit: end - near.length })]
  }
  return interleave(
    cityFirst(kinds[POSITION]),
    kinds[ARTICLE]({}, { limit: end }),
    cityFirst(kinds[MASTER]),
    cityFirst(kinds[SERVICE]),
  )
    .slice(offset, end)
    .map((render) => render())
})

/**
 * `id` is the value from `secondId`; the position's own id travels in `cpId`.
 */
const nearbyPosition = (open: OpenPosition): NearbyItem => {
  const row = positionRow(open)
  return {
    id: secondId(row.id),
    type: 1,
    image: '',
    cpId: row.id,
    cpName: row.postName,
    cpHeader: row.jieshaoHeader,
    cpSalaryLow: row.salaryLow,
    cpSalaryUp: row.salaryUp,
    cpCompanyName: row.gongsiName,
    cpProvince: row.province,
    cpCity: row.pcity,
    cpArea: row.city,
    cpExpRequire: row.expRequire,
    cpMinEducation: row.minEducation,
  }
}
const nearbyService = (service: HouseService): NearbyItem => ({
  id: secondId(service.id),
  type: 2,
  image: service.serviceImgs[0] ?? '',
  serviceId: service.id,
  serviceImgs: service.serviceImgs,
  serviceTitle: service.title,
  serviceKeyWords: service.keyWords,
  serviceCompanyName: companies.get(service.cid)!.fullName,
})
/**
 * `masterRow` is spread last, so its fields replace those above if they have the same name.
 */
const nearbyMaster = (master: Master): NearbyItem => ({
  id: secondId(master.id),
  type: 3,
  image: '',
  ...masterRow(master),
})

const MAX_NEARBY = 40
type NearbyOrder = { near: Data; limit: number }
const nearbyLists: Record<string, (order: NearbyOrder, me?: Person) => NearbyItem[]> = {
  1: (order, me) => suitablePositions({ me }, order).map(nearbyPosition),
  2: (order) => openServices({}, order).map(nearbyService),
  3: (order) => openMasters({}, order).map(nearbyMaster),
}
publicRoute('POST home/searchNearbyPage', ({ me, data }) => {
  // `hasOwn` keeps inherited names such as `constructor` from being taken for a list. An unknown
  // or missing type shows all three kinds.
  const kinds = Object.hasOwn(nearbyLists, String(data.type))
    ? [nearbyLists[String(data.type)]]
    : Object.values(nearbyLists)
  // One kind gets all 40 places. Three kinds get 14 each, rounded up, so the answer can hold 42.
  const limit = Math.ceil(MAX_NEARBY / kinds.length)
  return interleave(...kinds.map((list) => list({ near: data, limit }, me)))
})

const searches = history('services')
publicRoute('GET home/searchHomePage', ({ me, device, data }) => {
  const words = String(data.str ?? '').trim()
  if (me) searches.add(me.id, words)
  const type = Number(data.type) as keyof typeof kinds
  // The offset is kept by kind, not by words, so a search for new words must send `refresh` 1 to
  // begin at its first page.
  const page = nextPage({ me, device }, `search ${type}`, Number(data.refresh) === 1)
  // An unknown or missing type searches the services.
  return (kinds[type] ?? kinds[SERVICE])({ words }, page).map((render) => render())
})
publicRoute('GET home/homePageSearchHistory', ({ me }) =>
  me ? searches.list(me.id).map((keyword) => ({ keyword })) : [],
)

// Only reports the presence of a logged-in user, and answers with no data.
publicRoute('POST yemiantupian/select2', ({ me, token, data }) => {
  if (me) reportPresence(me.id, token, data)
})
