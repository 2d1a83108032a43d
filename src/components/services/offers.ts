import type { HomeFeedItem, NearbyItem } from 'contract/vq/feeds'
import type { PositionRow } from 'contract/vq/positions'
import { userId } from '@/common/session'
import type { Query } from '@/platform/addresses'
import { navigateTo } from '@/platform/navigation'

export const POSITION = 1
export const ARTICLE = 2
export const MASTER = 3
export const SERVICE = 4

/** What a card shows of a position, an article, a master or a service. */
export type Offer = Omit<HomeFeedItem, 'createTime'>

type Money = number | string | null
/** "8000-12000元"; below zero, or without a beginning, it is a matter of talk. */
export const moneyText = (low: Money, up?: Money) => (Number(low || -1) < 0 ? '面议' : `${low}-${up}元`)

/** "江苏省·苏州市·姑苏区"; a municipality is named once. */
export const placeText = (...names: (string | null | undefined)[]) => [...new Set(names.filter(Boolean))].join('·')

/** "43岁·十五年家电维修·大专" */
export const careerText = (age: number | string | null | undefined, ...more: (string | null | undefined)[]) =>
  [Number(age) ? `${age}岁` : '', ...more].filter(Boolean).join('·')

/** Some backends write the type as a text. */
export const withType = <Item extends { type: number }>(item: Item): Item => ({ ...item, type: Number(item.type) })

/** Opened by `recordId`: what lies near has rows with ids of their own. */
export type NearbyOffer = Offer & { recordId: string }

export function offerOf(item: NearbyItem): NearbyOffer {
  const common = { id: item.id, image: item.image, header: '', nickname: '', addressInfo: '', cover: '', subtitle: '' }
  switch (item.type) {
    case 1:
      return {
        ...common,
        type: POSITION,
        recordId: item.cpId,
        title: item.cpName,
        subtitle: moneyText(item.cpSalaryLow, item.cpSalaryUp),
        address: placeText(item.cpProvince, item.cpCity, item.cpArea),
        addressInfo: item.cpCompanyName,
        tags: [item.cpExpRequire, item.cpMinEducation],
        header: item.cpHeader || '/static/user/usertx.png',
      }
    case 2:
      return {
        ...common,
        type: SERVICE,
        recordId: item.serviceId,
        title: item.serviceTitle,
        address: item.serviceCompanyName,
        tags: item.serviceKeyWords,
        cover: item.serviceImgs?.[0] ?? '',
      }
    default:
      return {
        ...common,
        type: MASTER,
        recordId: item.waiterId,
        title: item.waiterName,
        subtitle: careerText(item.waiterAge, item.waiterExperience, item.waiterXueli),
        address: item.waiterProvince && placeText(item.waiterProvince, item.waiterCity, item.waiterCounty),
        tags: item.waiterKeyWords,
        header: item.waiterHeader || '/static/user/usertx.png',
      }
  }
}

/** A position from a list of positions; each list has its own words for the recruiter and for the company (`cover`). */
export const offerOfPosition = (
  row: Omit<PositionRow, `jieshao${string}` | 'gongsiName'>,
  recruiter: Pick<Offer, 'header' | 'nickname' | 'cover'>,
): Offer => ({
  id: row.id,
  type: POSITION,
  title: row.postName,
  image: '',
  addressInfo: '',
  subtitle: moneyText(row.salaryLow, row.salaryUp),
  address: placeText(row.province, row.pcity, row.city),
  tags: [row.expRequire, row.minEducation],
  ...recruiter,
})

const details: Record<Offer['type'], (id: string) => [url: string, query: Query]> = {
  [POSITION]: (id) => ['/pages-vq/enterprise/xiangqing', { tszwid: id }],
  [ARTICLE]: (id) => ['/pages-vq/article/index', { id }],
  [MASTER]: (id) => ['/pages-vq/master/resume', { waiterId: id }],
  [SERVICE]: (id) => ['/pages-vq/management/details', { zhiweiId: id }],
}

/** Opens what a card is about. */
export const openOffer = ({ type, id }: Pick<Offer, 'type' | 'id'>) => navigateTo(...details[type](id))

/** The same for members only; guests log in first. */
export const openOfferAsMember = (offer: Pick<Offer, 'type' | 'id'>) =>
  userId('vq') ? openOffer(offer) : navigateTo('/pages/login/login')
