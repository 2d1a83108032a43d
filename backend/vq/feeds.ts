import type { HomeFeedItem, NearbyItem } from 'records/vq/feeds'
import { area, pageOf } from '../shared/area'
import { articles, type Article } from '../shared/articles'
import { history } from '../shared/history'
import { nearestFirst } from '../shared/landmarks'
import { writerOf, type Person } from '../shared/people'
import { reportPresence } from '../shared/notices'
import { namesOf } from '../shared/regions'
import { lookingFor } from '../shared/search'
import { timeText } from '../shared/times'
import { companies, type Company } from './companies'
import { suitablePositions } from './jobs'
import { masterRow, masters, type Master } from './masters'
import { positionRow, type OpenPosition } from './positions'
import { houseServices, type HouseService } from './services'

const { open, on } = area('vq')

const POSITION = 1
const ARTICLE = 2
const MASTER = 3
const SERVICE = 4
const CLOSED = 1

/** What is offered to a customer's home, with who offers it. */
function openServices(): { service: HouseService; company: Company }[] {
  const known = new Map(companies.find().map((company) => [company.id, company]))
  return houseServices.find({}, { newest: true }).flatMap((service) => {
    const company = known.get(service.cid)
    return company && service.state !== CLOSED ? { service, company } : []
  })
}

/** "8000-12000元"; prices below zero are a matter of talk. */
const money = (low: number, up: number) => (low < 0 ? '面议' : `${low}-${up}元`)
const placeText = (code: string) => {
  const { city, district } = namesOf(code)
  return [city, district].filter(Boolean).join('·')
}

/** `words` are searched besides what the card shows. */
type Card = HomeFeedItem & { city: string; words: string }
const card = (type: Card['type'], id: string, createdAt: number, more: Partial<Card>): Card => ({
  id,
  type,
  title: '',
  subtitle: '',
  address: '',
  addressInfo: '',
  tags: [],
  header: '',
  nickname: '',
  cover: '',
  image: more.cover ?? '',
  createTime: timeText(createdAt),
  city: '',
  words: '',
  ...more,
})

function positionCard({ position, company }: OpenPosition): Card {
  const row = positionRow({ position, company })
  return card(POSITION, position.id, position.createdAt, {
    title: row.postName,
    subtitle: money(row.salaryLow, row.salaryUp),
    address: placeText(company.citycode),
    addressInfo: company.addressName,
    tags: [row.expRequire, row.minEducation, ...row.skill],
    header: row.jieshaoHeader,
    nickname: row.jieshaoName,
    cover: company.fullName,
    image: '',
    city: row.pcity,
  })
}
function articleCard({ id, personId, title, content, pictures, createdAt }: Article): Card {
  const { header, nickname } = writerOf(personId)
  return card(ARTICLE, id, createdAt, {
    title: title || content.replace(/<[^>]+>/g, '').slice(0, 60),
    header,
    nickname,
    cover: pictures[0] ?? '',
    words: content,
  })
}
function masterCard(master: Master): Card {
  const row = masterRow(master)
  return card(MASTER, master.id, master.createdAt, {
    title: master.name,
    subtitle: master.experience,
    address: placeText(master.xianCode),
    tags: row.waiterKeyWords,
    header: master.header,
    city: row.waiterCity,
  })
}
function serviceCard({ service, company }: ReturnType<typeof openServices>[number]): Card {
  return card(SERVICE, service.id, service.createdAt, {
    title: service.title,
    subtitle: money(service.salaryLow, service.salaryUp),
    address: placeText(company.citycode),
    tags: service.keyWords,
    header: company.logo,
    nickname: company.fullName,
    cover: service.serviceImgs[0] ?? '',
    city: service.serviceCity,
    words: service.vcName + service.serviceIntro,
  })
}

const cards = {
  [POSITION]: (me?: Person) => suitablePositions(me).map(positionCard),
  [ARTICLE]: () => articles.find({ area: 'vq' }, { newest: true }).map(articleCard),
  [MASTER]: () => masters.find({ isChecked: 1 }, { newest: true }).map(masterCard),
  [SERVICE]: () => openServices().map(serviceCard),
}

/** Several lists as one in which each is spread evenly. */
const woven = <T>(...lists: T[][]): T[] =>
  lists
    .flatMap((list) => list.map((row, place) => ({ row, at: (place + 0.5) / list.length })))
    .toSorted((a, b) => a.at - b.at)
    .map(({ row }) => row)

const shown = ({ city: _, words: __, ...item }: Card): HomeFeedItem => item

const aroundHere = {
  1: (me?: Person): NearbyPlace[] =>
    suitablePositions(me).map((open) => {
      const row = positionRow(open)
      return {
        at: open.company,
        item: {
          id: row.id,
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
        },
      }
    }),
  2: (): NearbyPlace[] =>
    openServices().map(({ service, company }) => ({
      at: company,
      item: {
        id: service.id,
        type: 2,
        image: service.serviceImgs[0] ?? '',
        serviceId: service.id,
        serviceImgs: service.serviceImgs,
        serviceTitle: service.title,
        serviceKeyWords: service.keyWords,
        serviceCompanyName: company.fullName,
      },
    })),
  3: (): NearbyPlace[] =>
    masters
      .find({ isChecked: 1 })
      .map((master) => ({ at: master, item: { id: master.id, type: 3, image: '', ...masterRow(master) } })),
}
interface NearbyPlace {
  at: { latitude: number; longitude: number }
  item: NearbyItem
}
const MOST_NEARBY = 40

/** What the home tab of the services mini-app shows, and its search. */
open('home/homePage', ({ me, data }) => {
  // What is in the chosen city comes first; articles are for everyone.
  const isNear = ({ city }: Card) => !city || city === data.address
  const lists = Object.values(cards).map((list) => list(me))
  const mixed = woven(...lists.map((list) => [...list.filter(isNear), ...list.filter((item) => !isNear(item))]))
  return pageOf(mixed, data).map(shown)
})

open('home/searchNearbyPage', ({ me, data }) => {
  const kind = Number(data.type)
  const kinds = kind in aroundHere ? [aroundHere[kind as keyof typeof aroundHere]] : Object.values(aroundHere)
  const lists = kinds.map((list) => nearestFirst(list(me), data, ({ at }) => at))
  return woven(...lists.map((list) => list.slice(0, MOST_NEARBY / lists.length))).map(({ item }) => item)
})

const searches = history('services')
open('home/searchHomePage', ({ me, data }) => {
  const text = String(data.str ?? '').trim()
  if (me) searches.add(me.id, text)
  const list = cards[Number(data.type) as keyof typeof cards] ?? cards[SERVICE]
  const fits = lookingFor(text)
  const found = list().filter((item) => fits(item.title, item.nickname, item.address, item.words, ...item.tags))
  return pageOf(found, data).map(shown)
})
open('home/homePageSearchHistory', ({ me }) => (me ? searches.list(me.id).map((keyword) => ({ keyword })) : []))

on('yemiantupian/select2', ({ me, data }) => reportPresence(me.id, data))
