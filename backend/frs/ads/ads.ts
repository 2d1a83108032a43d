/*
 * Stores business ads, lists the paid ones to visitors and lets owners create, edit and delete
 * theirs. Other people see an ad only while `paidUntil` lies in the future. New ads start at 0,
 * and no route here raises that value: the placement code does so through the exported `ads`
 * table. Pinning is kept apart in `adsOnTop` and decides the order of the public list. Creating
 * and editing share `validAd`, so both keep the same rules.
 */
import type { Business, StoredFields } from 'contract'
import type { Ad, AdCard } from 'contract/frs/ads'
import { area, idsIn, pagination, Refusal, Reply, requireOwn, type Data } from '../../shared/request/area'
import { userIdIn, type Person } from '../../shared/request/people'
import { namesOf } from '../../shared/place/regions'
import { between, table, type Match, type Row } from '../../shared/store'
import { DAY, paidPeriods, topFirst } from '../../shared/time/paid-periods'
import { dayText, timeText } from '../../shared/time/times'
import { validTexts } from '../../shared/request/validation'
import { localFile, localFiles } from '../../shared/request/uploads'
import { companies } from '../partners'
import { dealers, isDealer } from './dealers'

const { route, publicRoute } = area('frs')

/**
 * Requests send these same numbers as `publishType`, and they are stored with each ad.
 */
export const [ADVERTISEMENT, PROMOTION] = [1, 2] as const
const [PICTURES, VIDEO] = [1, 2] as const
const MAX_PICTURES = 6

interface AdRecord extends Row {
  personId: string
  type: typeof PICTURES | typeof VIDEO
  publishType: typeof ADVERTISEMENT | typeof PROMOTION
  /**
   * File paths joined with commas: exactly one for a video, up to `MAX_PICTURES` for pictures.
   */
  imgVideo: string
  /**
   * Filled only for videos. `validAd` empties it for pictures.
   */
  img: string
  title: string
  content: string
  /** Six-digit code of the city that the advertisement is for. */
  cityId: string
  /** End of the paid period, 0 if it was never paid. */
  paidUntil: number
}
export const ads = table<AdRecord>('business_ads', 'personId', 'paidUntil', 'cityId')
ads.searchBy(({ title, content }) => ({ title, texts: [content] }))
export const adsOnTop = paidPeriods('frs', 'ad on top')

/**
 * A function, so that each request compares with its own time. The lower bound is included, so
 * adding 1 gives the same result as the check `paidUntil > Date.now()`.
 */
const unexpired = () => between(Date.now() + 1, Infinity)
/**
 * Status text for the owner, with started days rounded up. An ad that ends in 2.2 days shows 3
 * days left, and a pin with 1.5 days left adds 2 pinned days. A booked pin is mentioned only if
 * none is running.
 */
function remaining({ id, paidUntil }: AdRecord): string {
  if (!paidUntil) return '未投放'
  const days = Math.ceil((paidUntil - Date.now()) / DAY)
  if (days <= 0) return '已结束'
  const pinnedDays = Math.ceil(adsOnTop.left(id) / DAY)
  const booked = adsOnTop.startsAt(id)
  const pin = pinnedDays ? `，置顶${pinnedDays}天` : booked ? `，${dayText(booked).slice(5)}起置顶` : ''
  return `剩余${days}天${pin}`
}
export const cardOf = (ad: AdRecord): AdCard => ({
  id: ad.id,
  type: ad.type,
  imgVideo: ad.imgVideo,
  img: ad.img,
  title: ad.title,
  createDate: timeText(ad.createdAt),
})
/**
 * The province code comes from the first two digits of the city code, so 320500 gives 320000.
 * Promotions prefer the company name and advertisements the dealer's brand. Each falls back to the
 * other, then to an empty text.
 */
const adOf = (ad: AdRecord): Ad => {
  const { province, city } = namesOf(ad.cityId)
  const company = companies.first({ personId: ad.personId })
  const brand = dealers.first({ personId: ad.personId })?.brandName
  return {
    ...cardOf(ad),
    publishType: ad.publishType,
    content: ad.content,
    provinceId: ad.cityId.slice(0, 2) + '0000',
    provinceName: province,
    cityId: ad.cityId,
    cityName: city,
    userId: userIdIn('frs', ad.personId),
    brandName: (ad.publishType === PROMOTION ? company?.name : brand) || brand || company?.name || '',
    logo: company?.logo ?? '',
    status: ad.paidUntil > Date.now() ? 1 : 0,
  }
}

/** Published ads, pinned ones first. With `isMe`, the caller's own ads. */
publicRoute('GET vaxiadspublish/page', ({ me, data }) => {
  // Stays undefined for a kind other than 1 or 2, like a missing `cityId` below.
  const filter: Match<AdRecord> = {
    publishType: [ADVERTISEMENT, PROMOTION].find((kind) => kind === Number(data.publishType)),
  }
  if (Number(data.isMe) !== 1) {
    const publishedFilter = ads.about(data.title, {
      ...filter,
      cityId: data.cityId ? String(data.cityId) : undefined,
      paidUntil: unexpired(),
    })
    // `topFirst` supplies the id condition and the page, so pinned and other ads pass through the
    // same filter.
    const find = (id: Match<AdRecord>['id'], page: object) =>
      ads.find({ ...publishedFilter, id }, { newest: true, ...page })
    return { list: topFirst(adsOnTop.running(), find, pagination(data)).map(cardOf), total: ads.count(publishedFilter) }
  }
  // The route is public, so `me` can be missing, but this branch needs an owner.
  if (!me) throw new Refusal('请先登录')
  // Has no condition on `paidUntil`, so that owners also find their unpaid and expired ads.
  const own = ads.about(data.title, { ...filter, personId: me.id })
  const rows = ads.find(own, { newest: true, ...pagination(data) })
  return { list: rows.map((ad) => ({ ...cardOf(ad), remainingTime: remaining(ad) })), total: ads.count(own) }
})
publicRoute('GET vaxiadspublish/:id', ({ me, context }) => {
  const ad = ads.get(context.req.param('id')!)
  // Also true if the ad doesn't exist and nobody is logged in, because both sides are undefined.
  // The next line must therefore test `!ad` first.
  const isOwn = ad?.personId === me?.id
  if (!ad || !(isOwn || ad.paidUntil > Date.now())) throw new Refusal('该内容已下架')
  return { ...adOf(ad), ...(isOwn && { remainingTime: remaining(ad) }) }
})

/**
 * Returns neither `publishType` nor `paidUntil`, so an edit keeps the kind and the paid period of
 * the ad.
 */
function validAd(data: Data) {
  const texts = validTexts(data, { title: 1000, content: 300 })
  const type = Number(data.type) === VIDEO ? VIDEO : PICTURES
  const files = localFiles(data.imgVideo, type === VIDEO ? 1 : MAX_PICTURES)
  const cityId = String(data.cityId ?? '')
  if (!files.length) throw new Refusal(type === VIDEO ? '请上传视频' : '请上传图片')
  if (!texts.title) throw new Refusal('请输入标题')
  if (!texts.content) throw new Refusal('请输入描述')
  if (!namesOf(cityId).city) throw new Refusal('请选择地址')
  return {
    ...texts,
    type,
    cityId,
    imgVideo: files.join(),
    img: type === VIDEO ? localFile(data.img) : '',
  } satisfies StoredFields<
    Business['POST vaxiadspublish' | 'PUT vaxiadspublish'],
    'publishType provinceId provinceName cityName'
  >
}
/**
 * Promotions need a company record, advertisements a dealer who has paid the fee. Checking on
 * creation is enough for the kind, since edits can't change it.
 */
function requireRole(publishType: AdRecord['publishType'], { id: personId }: Person) {
  if (publishType === PROMOTION && !companies.first({ personId })) throw new Refusal('请先完善企业信息')
  if (publishType === ADVERTISEMENT && !isDealer(personId)) throw new Refusal('请先入驻成为品牌广告渠道商')
}

route('POST vaxiadspublish', ({ me, data }) => {
  // Anything but 2 counts as an advertisement.
  const publishType = Number(data.publishType) === PROMOTION ? PROMOTION : ADVERTISEMENT
  requireRole(publishType, me)
  const { id } = ads.add({ ...validAd(data), publishType, personId: me.id, paidUntil: 0 })
  return new Reply('保存成功', { id })
})
route('PUT vaxiadspublish', ({ me, data }) => {
  const { id } = requireOwn(ads, data.id, me)
  ads.change(id, validAd(data))
  return new Reply('修改成功')
})
route('DELETE vaxiadspublish', ({ me, data }) => {
  for (const id of idsIn(data)) ads.remove({ id: requireOwn(ads, id, me).id })
  return new Reply('删除成功')
})
