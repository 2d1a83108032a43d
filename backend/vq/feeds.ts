import type { HomeFeedItem, NearbyItem } from 'contract/vq/feeds'
import { area, type Data } from '../shared/request/area'
import { articles, type Article } from '../shared/text/articles'
import { history } from '../shared/store/history'
import { reportPresence } from '../shared/talk/notices'
import { authorOf, type Person } from '../shared/request/people'
import { cityCode, namesOf, nearestCity, within } from '../shared/place/regions'
import { not, oneOf, secondId, type Order, type Row, type Test } from '../shared/store'
import { timeText } from '../shared/time/times'
import { topFirst } from '../shared/time/paid-periods'
import { companies, unlisted } from './companies'
import { suitableFor } from './jobs'
import { masterRow, masters, type Master } from './masters'
import { topPositions, topServices } from './placement'
import { openPositions, positionRow, positions, type OpenPosition } from './positions'
import { CLOSED, houseServices, type HouseService } from './services'

const { publicRoute } = area('vq')

const POSITION = 1
const ARTICLE = 2
const MASTER = 3
const SERVICE = 4

/** "8000-12000元"; negative prices mean negotiable. */
const money = (low: number, up: number) => (low < 0 ? '面议' : `${low}-${up}元`)
const placeText = (code: string) => {
  const { city, district } = namesOf(code)
  return [city, district].filter(Boolean).join('·')
}

const card = (
  type: HomeFeedItem['type'],
  { id, createdAt }: Row,
  more: Partial<HomeFeedItem> & Pick<HomeFeedItem, 'title'>,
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
  image: more.cover ?? '',
  createTime: timeText(createdAt),
  ...more,
})

function positionCard({ position, company }: OpenPosition) {
  const row = positionRow({ position, company })
  return card(POSITION, position, {
    title: row.postName,
    subtitle: money(row.salaryLow, row.salaryUp),
    address: placeText(company.citycode),
    addressInfo: company.addressName,
    tags: [row.expRequire, row.minEducation, ...position.skill],
    header: row.jieshaoHeader,
    nickname: row.jieshaoName,
    cover: company.fullName,
    image: '',
  })
}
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
    subtitle: money(service.salaryLow, service.salaryUp),
    address: placeText(company.citycode),
    tags: service.keyWords,
    header: company.logo,
    nickname: company.fullName,
    cover: service.serviceImgs[0] ?? '',
  })
}

type Page = { limit: number; offset?: number }
interface Wanted {
  words?: string
  /** A condition for the six-digit region code. */
  code?: Test
  me?: Person
}
type Listed = Page & { near?: Data }

/** Returns the ids of entries with a paid top place. With a location, only those in the nearest city. */
function firstNear(paid: string[], inCity: (code: Test) => Row[], near?: Data): string[] {
  const place = { latitude: Number(near?.latitude), longitude: Number(near?.longitude) }
  if (!place.latitude || !paid.length) return paid
  return inCity(within(nearestCity(place))).map(({ id }) => id)
}

/** Services that match, newest first or sorted by distance. */
function openServices({ words, code }: Wanted, { near, ...page }: Listed) {
  const paid = topServices.running()
  const first = firstNear(paid, (serviceCode) => houseServices.find({ id: oneOf(paid), serviceCode }), near)
  const find = (id: Test, page: Page) =>
    houseServices.find(
      { id, cid: not(unlisted()), state: not(oneOf([CLOSED])), words, serviceCode: code },
      { newest: true, near, at: { cid: companies }, ...page },
    )
  return topFirst(first, find, page)
}
const openMasters = ({ words, code }: Wanted, order: Order<Master>) =>
  masters.find({ approved: true, words, xianCode: code }, { newest: true, ...order })
function suitablePositions({ words, code, me }: Wanted, { near, ...page }: Listed) {
  const paid = topPositions.running()
  const from = (code?: Test) => code && companies.those({ citycode: code })
  const first = firstNear(paid, (code) => positions.find({ id: oneOf(paid), companyId: from(code) }), near)
  const match = { words, companyId: from(code), personId: suitableFor(me) }
  return topFirst(first, (id, page) => openPositions({ ...match, id }, { near, ...page }), page)
}
const servicesArticles = ({ words }: Wanted, order: Order<Article>) =>
  articles.find({ area: 'vq', words }, { newest: true, ...order })

/**
 * Returns a function that finds entries of one kind. For each entry, it returns a function that builds the card, as
 * most cards are never shown.
 */
const cards =
  <T>(find: (wanted: Wanted, order: Page) => T[], draw: (row: T) => HomeFeedItem) =>
  (wanted: Wanted, order: Page) =>
    find(wanted, order).map((row) => () => draw(row))
const kinds = {
  [POSITION]: cards(suitablePositions, positionCard),
  [ARTICLE]: cards(servicesArticles, articleCard),
  [MASTER]: cards(openMasters, masterCard),
  [SERVICE]: cards(openServices, serviceCard),
}

/** Merges lists by taking one entry from each in turn. */
function inTurn<T>(...lists: T[][]): T[] {
  const longest = Math.max(...lists.map(({ length }) => length))
  return Array.from({ length: longest }, (_, index) => lists.flatMap((list) => list.slice(index, index + 1))).flat()
}

/** Maximum number of entries in the home feed, as each page reads all kinds from their start. */
const DEEPEST = 2000
const PAGE = 10

type Reader = { me?: Person; device: string }
/** How far each reader has scrolled, as pages only ask for the next entries. */
const reached = new Map<string, number>()
const MAX_READERS = 10_000
function nextPage({ me, device }: Reader, list: string, begins: boolean) {
  const reader = [list, me?.id, device].join()
  const offset = begins ? 0 : (reached.get(reader) ?? 0)
  reached.delete(reader)
  reached.set(reader, offset + PAGE)
  if (reached.size > MAX_READERS) reached.delete(reached.keys().next().value!)
  return { limit: PAGE, offset }
}

/** The home feed of the services mini-app: a mix of all kinds. */
publicRoute('POST home/homePage', ({ me, device, data }) => {
  const { limit, offset } = nextPage({ me, device }, 'home', Number(data.refresh) === 1)
  const end = offset + limit
  if (end > DEEPEST) return []
  const city = cityCode(data.address)
  /** Entries in the chosen city come first. */
  const cityFirst = <T>(find: (wanted: Wanted, order: Page) => T[]) => {
    const near = find({ me, code: city ? within(city) : undefined }, { limit: end })
    if (!city || near.length === end) return near
    return [...near, ...find({ me, code: not(within(city)) }, { limit: end - near.length })]
  }
  return inTurn(
    cityFirst(kinds[POSITION]),
    kinds[ARTICLE]({}, { limit: end }),
    cityFirst(kinds[MASTER]),
    cityFirst(kinds[SERVICE]),
  )
    .slice(offset, end)
    .map((draw) => draw())
})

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
const nearbyMaster = (master: Master): NearbyItem => ({
  id: secondId(master.id),
  type: 3,
  image: '',
  ...masterRow(master),
})

const MAX_NEARBY = 40
type Around = { near: Data; limit: number }
const aroundHere: Record<string, (order: Around, me?: Person) => NearbyItem[]> = {
  1: (order, me) => suitablePositions({ me }, order).map(nearbyPosition),
  2: (order) => openServices({}, order).map(nearbyService),
  3: (order) => openMasters({}, order).map(nearbyMaster),
}
publicRoute('POST home/searchNearbyPage', ({ me, data }) => {
  const kinds = Object.hasOwn(aroundHere, String(data.type))
    ? [aroundHere[String(data.type)]]
    : Object.values(aroundHere)
  const limit = Math.ceil(MAX_NEARBY / kinds.length)
  return inTurn(...kinds.map((list) => list({ near: data, limit }, me)))
})

const searches = history('services')
publicRoute('GET home/searchHomePage', ({ me, device, data }) => {
  const words = String(data.str ?? '').trim()
  if (me) searches.add(me.id, words)
  const type = Number(data.type) as keyof typeof kinds
  const page = nextPage({ me, device }, `search ${type}`, Number(data.refresh) === 1)
  return (kinds[type] ?? kinds[SERVICE])({ words }, page).map((draw) => draw())
})
publicRoute('GET home/homePageSearchHistory', ({ me }) =>
  me ? searches.list(me.id).map((keyword) => ({ keyword })) : [],
)

/** Guests send their location, too, but only users can get messages. */
publicRoute('POST yemiantupian/select2', ({ me, data }) => {
  if (me) reportPresence(me.id, data)
})
