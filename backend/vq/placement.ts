/*
 * Sells time: listing periods for companies, and top places for positions and services. For each
 * product, `price` checks ownership and state and looks up the amount in `offers`, and `paid`
 * later adds the days. Listing time is kept in the company's `listedUntil`, whereas top time is
 * kept in `topPositions` and `topServices`, which `topOf` reads for display.
 */
import type { PositionDetail } from 'contract/vq/positions'
import { area, Refusal, requireOwn } from '../shared/request/area'
import { PLATFORM, sell, TRANSFER } from '../shared/money/orders'
import { payeeCodes } from '../shared/money/payees'
import { yuan } from '../shared/money/ledger'
import { DAY, paidPeriods, requireShown, startTimeOf } from '../shared/time/paid-periods'
import { dayText } from '../shared/time/times'
import { APPROVED, companies, HOUSEKEEPING, REPAIR } from './companies'
import { positions, RECRUITING, statusOf } from './positions'
import { CLOSED, houseServices } from './services'
import { BALANCE } from './checkout'

const { publicRoute } = area('vq')

/** A period that users can buy for the listing of a company, or for the top place of a position or service. */
interface Offer {
  days: number
  intro: string
  cents: number
}
export const [HOUSEKEEPING_LISTING, REPAIR_LISTING] = [2, 3]
const [POSITION_TOP, SERVICE_TOP] = [4, 5]
/**
 * The keys are also the `type` numbers that the app sends to `companyTimeLimitMoney/getList`, so
 * changing one changes what the app receives.
 */
export const offers: Record<number, Offer[]> = {
  [HOUSEKEEPING_LISTING]: [
    { days: 90, intro: '三个月', cents: 29900 },
    { days: 180, intro: '半年', cents: 49900 },
    { days: 365, intro: '一年', cents: 89900 },
  ],
  [REPAIR_LISTING]: [
    { days: 90, intro: '三个月', cents: 35900 },
    { days: 180, intro: '半年', cents: 59900 },
    { days: 365, intro: '一年', cents: 99900 },
  ],
  [POSITION_TOP]: [
    { days: 1, intro: '1天', cents: 990 },
    { days: 3, intro: '3天', cents: 2690 },
    { days: 7, intro: '7天', cents: 5800 },
    { days: 15, intro: '15天', cents: 10800 },
  ],
  [SERVICE_TOP]: [
    { days: 1, intro: '1天', cents: 690 },
    { days: 3, intro: '3天', cents: 1890 },
    { days: 7, intro: '7天', cents: 3900 },
    { days: 15, intro: '15天', cents: 7500 },
  ],
}
publicRoute('GET companyTimeLimitMoney/getList', ({ data }) =>
  (offers[Number(data.type)] ?? []).map(({ days, intro, cents }) => ({
    id: `${data.type}-${days}`,
    intro,
    days,
    money: yuan(cents),
  })),
)
/**
 * The price comes from the table, not from the request. Only listed periods are sold: '3' finds
 * the offer of 3 days, while 2 is refused for a top place.
 */
function priceOf(list: number, days: unknown): number {
  const offer = offers[list].find((offer) => offer.days === Number(days))
  if (!offer) throw new Refusal('请选择期限')
  return offer.cents
}

sell('vq', '2', {
  subject: '企业端口费',
  price({ caId, days }, me) {
    const { businessType, verifyStatus } = requireOwn(companies, caId, me)
    // Enterprises are refused here even when approved, because only the other two business types
    // have a listing on offer.
    if (verifyStatus !== APPROVED || ![HOUSEKEEPING, REPAIR].includes(businessType))
      throw new Refusal('企业还未通过审核')
    return priceOf(businessType === HOUSEKEEPING ? HOUSEKEEPING_LISTING : REPAIR_LISTING, days)
  },
  methods: [PLATFORM, TRANSFER],
  paid({ params: { caId, days } }) {
    const { listedUntil } = companies.get(caId)!
    // Renewing early loses nothing: 10 days left plus 90 bought make 100 from now. After a lapse
    // the new days count from now, not from the old end.
    companies.change(caId, { listedUntil: Math.max(listedUntil, Date.now()) + Number(days) * DAY })
  },
})

export const topPositions = paidPeriods('vq', 'position top')
export const topServices = paidPeriods('vq', 'service top')
/**
 * Whether a position or service is pinned to the top now (1) or later (2), with the days left or the first day. Services
 * are in `topServices`.
 */
export function topOf({ id }: { id: string }, top = topPositions): Pick<PositionDetail, 'isTop' | 'remainingTime'> {
  // A running period wins over a booked one. Days are rounded up, so 1.2 days left show as 2天, and
  // the last hours still show as 1天.
  const left = top.left(id)
  if (left) return { isTop: 1, remainingTime: `${Math.ceil(left / DAY)}天` }
  const booked = top.startsAt(id)
  return booked ? { isTop: 2, remainingTime: dayText(booked) } : { isTop: 0, remainingTime: null }
}

sell('vq', '3', {
  subject: '职位置顶',
  price({ zwId, days, startTime }, me) {
    const position = requireOwn(positions, zwId, me)
    const { id, startsAt, endsAt } = position
    if (statusOf(position) !== RECRUITING) throw new Refusal('该职位没有在招聘')
    const price = priceOf(POSITION_TOP, days)
    const start = startTimeOf(startTime)
    // Without this check, days before the position's first day would be sold although nobody could
    // see them.
    if (start < startsAt) throw new Refusal(`该职位${dayText(startsAt)}才开始展示，请预约置顶日期`)
    // `endsAt` is the last moment of display and `requireShown` gets the moment after it, hence
    // the added 1. Without it, a booking up to the very end would be a millisecond too long.
    requireShown(topPositions.plan(id, Number(days), start), endsAt + 1, '请选择其他日期')
    return price
  },
  methods: [PLATFORM, BALANCE],
  paid: ({ params }) => void topPositions.add(String(params.zwId), Number(params.days), startTimeOf(params.startTime)),
})
sell('vq', '4', {
  subject: '服务置顶',
  price({ fwId, days, startTime }, me) {
    const { id, state, cid } = requireOwn(houseServices, fwId, me)
    if (state === CLOSED) throw new Refusal('该服务已关闭')
    const price = priceOf(SERVICE_TOP, days)
    const { listedUntil } = companies.get(cid)!
    // A service has no end of its own, so its company's listing sets the limit. `listedUntil` is
    // passed as it is, without the added 1 used for positions.
    requireShown(topServices.plan(id, Number(days), startTimeOf(startTime)), listedUntil, '请先续费')
    return price
  },
  methods: [PLATFORM, BALANCE],
  paid: ({ params }) => void topServices.add(String(params.fwId), Number(params.days), startTimeOf(params.startTime)),
})

publicRoute('GET weixinzhifubao/searchList', () => payeeCodes)
