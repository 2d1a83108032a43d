import { between } from '../shared/store'
import { notify } from '../shared/talk/notices'
import { reviews } from '../shared/time/reviews'
import { ads, BY_VIEW } from './ads'
import { advertisers } from './advertisers'

/** Approving a complaint freezes the advertiser's ads, approving an appeal releases them. */
const complaints = reviews<object>('children ad complaint', ({ personId }) => freeze(personId, true))
const appeals = reviews<object>('children ad appeal', ({ personId }) => freeze(personId, false))
export function complainAbout(personId: string) {
  if (!complaints.waits(personId)) complaints.submit(personId, {})
}
export function appeal(personId: string) {
  if (advertisers.first({ personId })?.isFrozen && !appeals.waits(personId)) appeals.submit(personId, {})
}
/** Ads that are sold by days get back the days of the pause. Views are only paid for while an ad is shown. */
function extendAds(advertiserId: string, frozenAt: number) {
  for (const { id, type, startsAt, endsAt } of ads.find({ advertiserId, endsAt: between(frozenAt, Infinity) }))
    if (type !== BY_VIEW) ads.change(id, { endsAt: endsAt + Math.max(0, Date.now() - Math.max(frozenAt, startsAt)) })
}
function freeze(personId: string, isFrozen: boolean) {
  const company = advertisers.first({ personId })
  if (!company || company.isFrozen === isFrozen) return
  if (!isFrozen) extendAds(company.id, company.frozenAt ?? Date.now())
  advertisers.change(company.id, isFrozen ? { isFrozen, frozenAt: Date.now() } : { isFrozen })
  if (isFrozen) notify(personId, 'pmz', '广告被投诉', '您的广告已自动暂停展示。请在“广告投放”里申诉。')
  else notify(personId, 'pmz', '申诉已通过', '您的广告已恢复展示，按天投放的已补回暂停的天数。')
}
