/*
 * Sells ads to advertisers and picks the ad that a viewer gets next. An ad is stored unpaid under
 * its order's id; payment sets `paidAt`, then the owner attaches a video and publishes it, which
 * fixes the end. From then on `isRunning` decides whether it can be shown or charged, so a freeze,
 * a private video or a passed end hides it without a change to the ad itself. Ads by day run until
 * their end, while ads by view draw on a balance that the advertiser's ads share.
 */
import type { Children, StoredFields } from 'contract'
import type { Ad, AdPackage } from 'contract/pmz/ads'
import { adRegion, regionOfAd } from 'records/pmz/advertisers'
import { ownOrder, placeOrder, PLATFORM, sell } from '../shared/money/orders'
import { yuan } from '../shared/money/ledger'
import { codesOf, namesOf, inRegion } from '../shared/place/regions'
import { area, pagination, Refusal, requireOwn } from '../shared/request/area'
import { userIdIn, type Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { asSideEffect, between, anyOf, containing, not, oneOf, table, type Match, type Row } from '../shared/store'
import { marks } from '../shared/store/marks'
import { notify } from '../shared/talk/notices'
import { DAY } from '../shared/time/paid-periods'
import { dayText, timeText } from '../shared/time/times'
import { requireAdvertiser, canAdvertise, adMoney, advertisers, categoryIn } from './advertisers'
import { dictionary } from './dictionaries'
import { hobbiesOf } from './users'
import { placeOf, videoFor, videos } from './videos'

const { route, publicRoute } = area('pmz')

/** Type of ads that are charged per view, from the advertiser's balance. */
export const BY_VIEW = 1
/**
 * Price of one view. The package for 50 yuan adds 5000 cents to the balance, which pays for 100
 * views.
 */
export const VIEW_CENTS = 50
interface Package extends AdPackage {
  price: number
  days: number
}
/**
 * Prices are in yuan. Ads that are charged per view have no last day, so their days are infinite
 * and the end is capped when they are published.
 */
const packages: Package[] = [
  { name: '3天', type: 2, price: 39, days: 3 },
  { name: '7天', type: 3, price: 79, days: 7 },
  { name: '15天', type: 4, price: 149, days: 15 },
  { name: '30天', type: 5, price: 269, days: 30 },
  { name: '点击收费', type: BY_VIEW, price: 50, days: Infinity },
]
/**
 * Also accepts the type as text, such as "3". An unknown type is refused, so callers can rely on a
 * package.
 */
function packageIn(type: unknown): Package {
  const known = packages.find((one) => one.type === Number(type))
  if (!known) throw new Refusal('请选择置顶天数')
  return known
}
publicRoute('POST pmzAdvertisingPublishCategory/selectList', () =>
  packages.map(({ name, type, price }) => ({ name, type, price })),
)

const interests = ['绘本', '玩具', '音乐', '画画', '手工', '运动', '科学', '旅行', '烘焙', '亲子活动']
dictionary(
  'interest',
  interests.map((dictName) => ({ dictName })),
)
/**
 * Finds the known interests that occur anywhere in a free text: "周末做烘焙" gives 烘焙. Missing text
 * gives an empty list.
 */
const interestsIn = (text: unknown) => interests.filter((name) => String(text ?? '').includes(name))

/** An ad that an advertiser has ordered. It has the same id as its order. */
interface Placement extends Row {
  personId: string
  advertiserId: string
  /**
   * Replaced by the video's title when a video is attached.
   */
  text: string
  /** Six-digit code of the district where the ad is shown; empty for the whole country. */
  code: string
  categoryId: string
  interests: string[]
  type: number
  /**
   * 0 until the order is paid. Unpaid ads aren't listed and can't be published.
   */
  paidAt: number
  /**
   * Empty until a video is attached. The video may be deleted later, so a lookup can find nothing.
   */
  videoId: string
  /**
   * The switch for display. It stays true when the time is over or the advertiser is frozen, so it
   * doesn't prove that the ad is visible.
   */
  isShown: boolean
  /** Start time. `AT_ONCE` for ads that are shown immediately. */
  startsAt: number
  /** End time. 0 until the ad is published for the first time. */
  endsAt: number
}
export const ads = table<Placement>('children_ads', 'personId', 'endsAt', 'videoId')

/**
 * The order of the checks matters: an ad that is over says so even without a video, and a missing
 * video comes before the states that need one.
 */
function remaining({ videoId, startsAt, endsAt, isShown, type, advertiserId }: Placement): string {
  const company = advertisers.get(advertiserId)
  // Ads that run when a pause begins get its days back, so they haven't ended.
  const isPaused = company?.isFrozen && endsAt > (company.frozenAt ?? 0)
  if (endsAt && endsAt <= Date.now() && !isPaused) return '已结束'
  // Rounded up, so the last hours still count as one day. The text is meaningless while `endsAt`
  // is 0, which `isCounting` rules out for ads without a video.
  const daysLeft = `剩余${Math.ceil((endsAt - Date.now()) / DAY)}天`
  const isCounting = endsAt && !isPaused && type !== BY_VIEW
  const video = videos.get(videoId)
  if (!video) return isCounting ? `待上传视频，${daysLeft}` : '待上传视频'
  if (!isShown) return '已下架'
  if (video.isPrivate) return '视频为私密，未展示'
  if (isPaused) return '暂停展示'
  if (startsAt > Date.now()) return `${dayText(startsAt)}开始展示`
  return type === BY_VIEW ? '展示中' : daysLeft
}
/**
 * Converts an ad to the form that the app expects. `status` is computed: it is 0 only while the ad
 * is switched on and its end lies ahead. The price is the package's current one, not the amount
 * paid.
 */
function adOf(ad: Placement): Ad {
  const video = videos.get(ad.videoId)
  return {
    id: ad.id,
    userId: userIdIn('pmz', ad.personId),
    advEnterId: ad.advertiserId,
    videoName: ad.text,
    site: ad.code ? Object.values(namesOf(ad.code)).join('-') : '全国',
    area: ad.code ? codesOf(adRegion(ad.code)).join() : ',,',
    advType: ad.categoryId,
    hobby: ad.interests.join(),
    type: ad.type,
    price: packageIn(ad.type).price,
    payType: 0,
    periodOfStart: timeText(ad.startsAt),
    videoId: ad.videoId || null,
    status: ad.isShown && ad.endsAt > Date.now() ? 0 : 1,
    videoAddress: video?.address,
    image: video?.cover,
    remainingTime: remaining(ad),
    createTime: timeText(ad.createdAt),
  }
}

// The list and the total share one condition, so the pages add up.
route('POST pmzAdvertisingPublish/selectPage', ({ me, data }) => {
  const paid = { personId: me.id, paidAt: between(1, Infinity) }
  const list = ads.find(paid, { newest: true, ...pagination(data) }).map(adOf)
  return { list, total: ads.count(paid) }
})
route('POST pmzAdvertisingPublish/selectById', ({ me, data }) => adOf(requireOwn(ads, data.text, me)))

/** Start time of ads that are shown immediately. Requests contain it as "2000-01-01 00:00:00". */
const AT_ONCE = Date.parse('2000-01-01T00:00:00+08:00')
/**
 * Links the orders placed below to the sale that handles their price and payment, so both must use
 * the same name.
 */
const PLACEMENT = 'advertisement'
route('POST pmzAdvertisingPublish/save', ({ me, data }) => {
  const { id: advertiserId } = requireAdvertiser(me)
  // The last code of the area counts: "330000,330100,330106" gives the district 330106, and ",,"
  // gives no code, which means the whole country.
  const code = regionOfAd(
    String(data.area ?? '')
      .split(',')
      .at(-1)!,
  )
  if (code && !namesOf(code).district) throw new Refusal('请选择投放城市')
  const group = interestsIn(data.hobby)
  if (!group.length) throw new Refusal('请选择投放群体！')
  const { type } = packageIn(data.type)
  // The start is read as UTC+8. A missing or unreadable date becomes 0 and is then raised to
  // `AT_ONCE`, so the ad can start immediately.
  const ad = {
    personId: me.id,
    advertiserId,
    text: validText(data.videoName, 300),
    code,
    categoryId: categoryIn('发布', data.advType),
    interests: group,
    type,
    paidAt: 0,
    videoId: '',
    isShown: false,
    startsAt: Math.max(AT_ONCE, Date.parse(`${data.periodOfStart}+08:00`.replace(' ', 'T')) || 0),
    endsAt: 0,
  } satisfies StoredFields<
    Children['POST /pmzAdvertisingPublish/save'],
    'advEnterId videoName site area advType hobby price payType periodOfStart'
  >
  // If an ad with the order's id is already there, it is kept instead of being added twice.
  const { id } = placeOrder('pmz', PLACEMENT, { type, ad }, me)
  return { id: (ads.get(id) ?? ads.add({ ...ad, id })).id }
})
sell('pmz', PLACEMENT, {
  subject: '广告投放',
  // Returns cents: 79 yuan become 7900. The advertiser is checked here too, as the approval may
  // have changed since the order.
  price({ type }, me) {
    requireAdvertiser(me)
    return packageIn(type).price * 100
  },
  methods: [PLATFORM, { from: 'pmz', password: true }],
  // The order's id is also the ad's id. For ads by view the payment becomes balance, which later
  // views use up.
  paid({ id, personId, cents }) {
    const ad = ads.change(id, { paidAt: Date.now() })
    if (!ad) throw new Refusal('该广告已删除，请重新发布')
    if (ad.type === BY_VIEW) adMoney.add(personId, cents, '广告投放')
  },
})
route('POST pmzAdvertisingPublish/delete', ({ me, data }) => {
  const { id } = requireOwn(ads, data.text, me)
  if (ownOrder('pmz', id, me).paidAt) throw new Refusal('广告已付款，可以在“广告投放”里下架')
  ads.remove({ id })
})

route('POST pmzAdvertisingPublish/update', ({ me, data }) => {
  const { id, paidAt, videoId } = requireOwn(ads, data.id, me)
  const video = requireOwn(videos, data.videoId, me)
  if (!paidAt) throw new Refusal('请先完成支付')
  if (!video.isAd) throw new Refusal('请上传广告视频')
  // A video can be replaced only after it was deleted. Sending the same video again is allowed.
  if (videoId !== video.id && videos.get(videoId)) throw new Refusal('该广告已有视频')
  // The app sends this response back to show the ad, which requires `status` 0.
  return { ...adOf(ads.change(id, { videoId: video.id, text: video.title })!), status: 0 as const }
})
const [SHOWN, TAKEN_DOWN] = [0, 1]
route('POST pmzAdvertisingPublish/putawayAndDelete', ({ me, data }) => {
  const ad = requireOwn(ads, data.id, me)
  // Comes before the checks below, so an owner can take an ad down even if publishing it would be
  // refused.
  if (Number(data.status) === TAKEN_DOWN) return void ads.change(ad.id, { isShown: false })
  if (Number(data.status) !== SHOWN) throw new Refusal('请选择上架或下架')
  requireAdvertiser(me)
  if (!ad.paidAt) throw new Refusal('请先完成支付')
  if (!videos.get(ad.videoId)) throw new Refusal('请先上传广告视频')
  if (ad.endsAt && ad.endsAt <= Date.now()) throw new Refusal('投放时间已结束，请重新发布')
  if (ad.type === BY_VIEW && adMoney.balance(me.id) < VIEW_CENTS) throw new Refusal('广告余额不足，请先充值')
  const startsAt = Math.max(ad.startsAt, Date.now())
  // The end is set once and kept when the ad is published again, so days off display aren't given
  // back here. A 7-day ad that starts in 2 days ends 9 days from now. The cap turns the infinite
  // end of ads by view into a number that can be stored.
  const endsAt = ad.endsAt || Math.min(startsAt + packageIn(ad.type).days * DAY, Number.MAX_SAFE_INTEGER)
  ads.change(ad.id, { isShown: true, endsAt })
})

/**
 * A function, because the times must be those of the current request. An end equal to the present
 * is already over, as in `remaining`.
 */
const isRunning = (): Match<Placement> => ({
  isShown: true,
  startsAt: between(0, Date.now()),
  endsAt: between(Date.now() + 1, Infinity),
  advertiserId: canAdvertise(),
  videoId: videos.matching({ isAd: true, isPrivate: false }),
})
/** Ads that each user has seen. After the last matching ad, the first is shown again. */
const shownAds = marks('children ad shown')

/** Returns the next ad for a user. Users without a known region only get ads for the whole country. */
function adFor(me?: Person): Placement | undefined {
  const place = placeOf(me)
  const hobbies = interestsIn(me && hobbiesOf(me))
  // A user without any known interest gets ads regardless of their interests.
  const matching: Match<Placement> = {
    ...isRunning(),
    code: place ? anyOf(oneOf(['']), inRegion(place)) : '',
    interests: hobbies.length ? containing(hobbies) : undefined,
  }
  // Guests have no marks of what they saw, so they get the newest ad each time.
  if (!me) return ads.first(matching, { newest: true })
  const seen = shownAds.targetsOf(me.id)
  const next = ads.first({ ...matching, id: not(oneOf(seen)) }, { newest: true })
  if (next || !seen.length) return next
  // With a newer ad B and an older ad A, the user gets B, then A. The third request finds nothing
  // unseen, clears the marks and starts again with B.
  asSideEffect(() => seen.forEach((id) => shownAds.set(me.id, id, false)))
  return ads.first(matching, { newest: true })
}
publicRoute('POST pmzAdvertisingPublish/selectByAdvVideo', ({ me }) => {
  const ad = adFor(me)
  if (!ad) return { id: null }
  if (me) asSideEffect(() => shownAds.set(me.id, ad.id, true))
  // The video exists, because `isRunning` only matches ads with a public ad video.
  return videoFor(videos.get(ad.videoId)!, me)
})

/** After a paid view, further views by the same user are free for this time, in ms. */
const FREE_VIEWS_MS = 30 * 60_000
const viewed = marks('children ad viewed')
publicRoute('POST pmzAdvertisingPublish/advertisingClickExpense', ({ me, data }) => {
  const ad = ads.first({ ...isRunning(), type: BY_VIEW, videoId: String(data.videoId) })
  // Advertisers don't pay for guests' views, because the limit below needs an account.
  if (!ad || !me || me.id === ad.personId) return
  // Without an earlier paid view the time counts as 0, so the first view is charged.
  if (Date.now() - (viewed.markedAt(me.id, ad.id) ?? 0) < FREE_VIEWS_MS) return
  // The old mark is removed first, so that the new one carries the time of this view and the free
  // period starts over.
  viewed.set(me.id, ad.id, false)
  viewed.set(me.id, ad.id, true)
  adMoney.take(ad.personId, VIEW_CENTS, '广告点击')
  const left = adMoney.balance(ad.personId)
  if (left >= VIEW_CENTS) return
  // These ads share one balance, so all of the advertiser's ads by view go down together. With 100
  // cents, the first view leaves 50 and changes nothing; the second leaves 0 and ends up here.
  for (const { id } of ads.find({ personId: ad.personId, type: BY_VIEW, isShown: true }))
    ads.change(id, { isShown: false })
  notify(
    ad.personId,
    'pmz',
    '广告余额不足',
    `广告余额还剩${yuan(left)}元，按点击收费的广告已下架。充值后可以重新上架。`,
  )
})
