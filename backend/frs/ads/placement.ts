/*
 * Sells everything around ads: periods of publication, pinning, the dealer fee and questions for
 * the assistant. For each product, `price` checks the request and returns cents, and `paid`
 * applies the purchase to the ad, the dealer or the quota. The `paid` callbacks don't repeat the
 * checks, so they rely on parameters that have passed `price`.
 */
import { Refusal, requireOwn, type Data } from '../../shared/request/area'
import { dictionary } from '../../shared/text/dictionaries'
import { PLATFORM, sell, type Order } from '../../shared/money/orders'
import { DAY, requireShown, startTimeOf } from '../../shared/time/paid-periods'
import type { Person } from '../../shared/request/people'
import { addQuestions, QUESTIONS_PRICE } from '../assistant'
import { ads, adsOnTop, ADVERTISEMENT, PROMOTION } from './ads'
import { activateDealer, feeOf } from './dealers'

/** Prices in yuan by number of days, such as "3天". */
type Packages = Record<string, number>
/**
 * Each key must begin with its number of days, because `parseInt` reads the length of the period
 * from it: "15天" gives 15.
 */
const placementPrices: Packages = { '3天': 29, '7天': 59, '15天': 109, '30天': 189 }
const pinningPrices: Packages = { '1天': 19, '3天': 49, '7天': 99 }
const registerPrices = (type: string, packages: Packages) =>
  dictionary(
    type,
    Object.entries(packages).map(([days, money]) => [days, String(money)]),
  )
registerPrices('2033347012098875393', placementPrices)
registerPrices('2033348327852040194', pinningPrices)

/**
 * `Object.hasOwn` keeps inherited names such as "constructor" from being taken for a package. "7天"
 * for a placement gives 59 yuan, returned as 5900 cents.
 */
function priceOf(packages: Packages, days: unknown): number {
  const money = Object.hasOwn(packages, String(days)) && packages[String(days)]
  if (!money) throw new Refusal('请选择天数')
  return money * 100
}

function extendPlacement({ params: { adsPublishId, days } }: Order) {
  const { id, paidUntil } = ads.get(String(adsPublishId))!
  // Counts from the current end or from now, whichever is later. With 2 days left, 7 more give 9,
  // while an expired ad gets 7 from now.
  ads.change(id, { paidUntil: Math.max(paidUntil, Date.now()) + parseInt(days) * DAY })
}
const priceOfKind =
  (publishType: number) =>
  ({ adsPublishId, days }: Data, me: Person) => {
    // The two kinds are separate products, so an order for one can't extend an ad of the other.
    if (requireOwn(ads, adsPublishId, me).publishType !== publishType) throw new Refusal('请重新选择要投放的内容')
    return priceOf(placementPrices, days)
  }
sell('frs', '3', { subject: '广告投放', price: priceOfKind(ADVERTISEMENT), methods: [PLATFORM], paid: extendPlacement })
sell('frs', '15', {
  subject: '品牌宣传投放',
  price: priceOfKind(PROMOTION),
  methods: [PLATFORM],
  paid: extendPlacement,
})

function pinToTop(id: string, days: number, start: number) {
  const { added, moved } = adsOnTop.add(id, days, start)
  // If the new pin moved others, the last moved one supplies the end, otherwise the new pin itself
  // does.
  const { endsAt } = moved.at(-1) ?? added
  // The ad stays until then, so that no paid hours are lost.
  ads.change(id, { paidUntil: Math.max(ads.get(id)!.paidUntil, endsAt) })
}

/** Three products share this type: pinning an advertisement, the dealer fee, and questions for the assistant. */
sell('frs', '4', {
  // The ids in the parameters decide the product. `price` and `paid` must test them in this same
  // order, or the buyer would get something other than what was charged.
  subject: ({ adsPublishId, adsId }) => (adsPublishId ? '广告置顶' : adsId ? '渠道商入驻费' : 'AI助手提问'),
  price({ adsPublishId, adsId, days, startTime }, me) {
    if (adsPublishId) {
      const { id, paidUntil } = requireOwn(ads, adsPublishId, me)
      const price = priceOf(pinningPrices, days)
      const pins = adsOnTop.plan(id, parseInt(days), startTimeOf(startTime))
      // The last day counts as a whole one, so that a new ad can be pinned for all its days.
      requireShown(pins, paidUntil + DAY - 1, '请先购买发布天数')
      return price
    }
    return adsId ? feeOf(adsId, me) : QUESTIONS_PRICE
  },
  methods: [PLATFORM],
  paid({ personId, params: { adsPublishId, adsId, days, startTime } }) {
    if (adsPublishId) pinToTop(String(adsPublishId), parseInt(days), startTimeOf(startTime))
    else if (adsId) activateDealer(adsId)
    else addQuestions(personId)
  },
})
