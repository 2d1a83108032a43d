/*
 * Brings rows of different backend lists into the common `Offer` shape and opens the page that
 * belongs to an offer. `offerOf` and `offerOfPosition` do the mapping with the help of the text
 * functions, which skip missing parts. The resulting `type` then selects the route and the name of
 * its id parameter in `details`, so a type without an entry there can't be opened.
 */
import type { HomeFeedItem, NearbyItem } from 'contract/vq/feeds'
import type { PositionRow } from 'contract/vq/positions'
import { userId } from '@/common/session'
import type { Query } from '@/platform/page-urls'
import { navigateTo } from '@/platform/navigation'

/**
 * The values of `type` in an `Offer`. The nearby list numbers its items differently, see
 * `offerOf`.
 */
export const POSITION = 1
export const ARTICLE = 2
export const MASTER = 3
export const SERVICE = 4

export type Offer = Omit<HomeFeedItem, 'createTime'>

/**
 * May be '' or null, which `moneyText` has to rule out before converting: `Number` makes 0 of
 * both, and 0 is a valid minimum.
 */
type Money = number | string | null
/** Returns a salary, such as "8000-12000元", or "面议" (negotiable) if the minimum is missing or negative. */
export const moneyText = (low: Money, up?: Money) => ((low ?? '') === '' || Number(low) < 0 ? '面议' : `${low}-${up}元`)

/** Returns a place, such as "江苏省·苏州市·姑苏区". Repeated names appear only once. */
export const placeText = (...names: (string | null | undefined)[]) => [...new Set(names.filter(Boolean))].join('·')

/** Returns age, experience and education, such as "43岁·十五年家电维修·大专". */
export const careerText = (age: number | string | null | undefined, ...details: (string | null | undefined)[]) =>
  [Number(age) ? `${age}岁` : '', ...details].filter(Boolean).join('·')

/** Some backends send the type as a string. */
export const withType = <Item extends { type: number }>(item: Item): Item => ({ ...item, type: Number(item.type) })

/** `recordId` is the id of the position, service or master; `id` is that of the entry in the nearby list. */
export type NearbyOffer = Offer & { recordId: string }

export function offerOf(item: NearbyItem): NearbyOffer {
  // Spread first in each case, so that the fields set after it replace these empty defaults.
  const common = { id: item.id, image: item.image, header: '', nickname: '', addressInfo: '', cover: '', subtitle: '' }
  // Translates the list's own numbers: 2 means a service here, but `ARTICLE` in an `Offer`.
  // Whatever is neither 1 nor 2 becomes a master.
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

/**
 * The recruiter's fields come from the caller, as the row isn't asked for them. In the address,
 * `pcity` is the level between `province` and `city`.
 */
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

/**
 * Each page expects the id under another parameter name.
 */
const details: Record<Offer['type'], (id: string) => [url: string, query: Query]> = {
  [POSITION]: (id) => ['/pages-vq/enterprise/xiangqing', { tszwid: id }],
  [ARTICLE]: (id) => ['/pages-vq/article/index', { id }],
  [MASTER]: (id) => ['/pages-vq/master/resume', { waiterId: id }],
  [SERVICE]: (id) => ['/pages-vq/management/details', { zhiweiId: id }],
}

/**
 * For a `NearbyOffer`, pass the `recordId` as `id`, since its own `id` belongs to the list entry.
 */
export const openOffer = ({ type, id }: Pick<Offer, 'type' | 'id'>) => navigateTo(...details[type](id))

/**
 * Without a user id for 'vq', the login page opens and isn't told about the offer.
 */
export const openOfferAsMember = (offer: Pick<Offer, 'type' | 'id'>) =>
  userId('vq') ? openOffer(offer) : navigateTo('/pages/login/login')
