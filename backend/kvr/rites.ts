/*
 * Serves altars with their offerings, the lists of past rites, eulogies, portraits and the free
 * daily incense. Routes pass the id from the request to a check such as requireVisitor or
 * requireManager, which also supplies the hall or the kind of altar for the next step. Paid and
 * free offerings share one table and differ in the order id, which is empty for free incense. The
 * daily limits and the search for an offering without a eulogy depend on this.
 */
import type { AltarState } from 'contract/kvr/rites'
import { sendHelp } from '../help/notice'
import { area, Refusal, Reply } from '../shared/request/area'
import { findPerson, type Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { localFile } from '../shared/request/uploads'
import { between, not, oneOf, secondId } from '../shared/store'
import { DAY } from '../shared/time/paid-periods'
import { dayText } from '../shared/time/times'
import { founderAltar } from './founders'
import { requireAltar } from './altars'
import { requireHall, memorialHalls } from './halls'
import { membershipIn, requireManager, requireMember, requireVisitor, markRitesSeen } from './members'
import { holdRite, offeringsAt, rites, ritesOf } from './offerings'
import { findPublicHall } from './public-halls'
import { sceneOf } from './scenes'
import { spouses, spousesOf } from './spouses'
import { tablets } from './tablets'

const { route } = area('kvr')

/** Returns the name and other data of the deceased to whom an altar is dedicated. */
function deceasedOf(id: string, me: Person) {
  // The check comes before any data is read, and altarOf relies on it too: it calls this function
  // before it loads the offerings.
  const { kind } = requireVisitor(id, me)
  if (kind === 'founder') return founderAltar(id)
  if (kind === 'public') {
    const { name, content: introduction, couplet: wanLian } = findPublicHall(id)!
    return { name, introduction, wanLian }
  }
  const { name, portrait: icon, introduction, couplet: wanLian } = requireHall(id)
  return { name, icon, introduction, wanLian, jstSpouse: spousesOf(id) }
}
function altarOf(value: unknown, me: Person): AltarState {
  const id = String(value)
  // Clients get two ids for an altar. updateImage expects the first one and converts it back with
  // secondId.
  return { id: secondId(id), jiSiTangId: id, ...deceasedOf(id, me), ...offeringsAt(id) }
}
route('GET JST/queryJSTSacrifice', ({ me, data }) => altarOf(data.jstId, me))
route('GET JST/queryJSTSacrificeGJG', ({ me, data }) => ({
  ...altarOf(data.jstId, me),
  chaJiuImg: '/pages-kvr/static/altar/ewer.png',
}))
route('GET ct/queryJianZhu', ({ data }) => {
  const hall = findPublicHall(data.id)
  if (!hall) throw new Refusal('没有找到这座公祭馆')
  const { neijingerbeijing: beijing, neijingerzhuozi: zhuozi } = sceneOf('memorial', hall.buildId)
  return { beijing, zhuozi, shibei: `/seed/halls/stele-${hall.buildId}.png` }
})

route('GET JST/QueryJiSiJiLu', ({ me, data }) => {
  const altarId = String(data.id)
  requireVisitor(altarId, me)
  return ritesOf({ altarId })
})
// The list covers all altars of the hall, not just the one whose id was sent.
route('GET JST/QueryJiSiJiLuCT', ({ me, data }) =>
  ritesOf({ hallId: requireVisitor('id' in data ? data.id : data.ciTangId, me).hallId }),
)
/** Lists a member's offerings. Only the member and members with a higher role can load this list. */
route('GET JS/queryJiSiRecord', ({ me, data }) => {
  const hallId = String(data.id)
  const ownMembership = requireMember(hallId, me)
  // An unknown user leads to an empty person id and so to the same refusal as someone who has left
  // the hall.
  const viewedMembership = membershipIn(hallId, findPerson(data.viewedUser)?.id ?? '')
  if (!viewedMembership) throw new Refusal('该成员已不在祠堂中')
  // An equal role isn't enough: role 9 can view role 1, but two members with role 1 can't view
  // each other.
  if (viewedMembership.personId !== me.id && ownMembership.role <= viewedMembership.role)
    throw new Refusal('暂无权限！')
  markRitesSeen(hallId, viewedMembership.personId, me)
  return ritesOf({ hallId, personId: viewedMembership.personId })
})
// No visitor check is needed, because the filter leaves only the caller's own offerings.
route('GET inviteDeity/queryInvitedeityJiLu', ({ me, data }) => ritesOf({ altarId: String(data.id), personId: me.id }))

route('POST JST/updateJiYu', ({ me, data }) => {
  const orderId = String(data.orderId ?? '')
  // Without an order id, take the caller's last paid offering without a eulogy.
  const paid = orderId ? { orderId } : { orderId: not(oneOf([''])), message: '' }
  // The caller's id is part of the search, so the order id of someone else finds nothing.
  const rite = rites.first({ ...paid, personId: me.id }, { newest: true })
  if (!rite) throw new Refusal('没有找到这次祭祀')
  // The caller may have lost access to the altar since the offering was made.
  requireVisitor(rite.altarId, me)
  const { message } = rites.change(rite.id, { message: validText(data.message, 5000) })!
  sendHelp(me.id, 'kvr', message)
  return new Reply('祭文已敬上')
})

route('GET JST/updateImage', ({ me, data }) => {
  const id = String(data.id)
  const portrait = localFile(data.image)
  if (!portrait) throw new Refusal('请重新选择照片')
  // With type 2, the id is looked up among the spouses. If none is found, it is treated as the id
  // of an altar.
  const spouse = Number(data.type) === 2 ? spouses.get(id) : undefined
  // A spouse has no altar of their own, so the rights are checked at the altar of the person they
  // are linked to.
  const deadId = spouse?.deadId ?? secondId(id)
  const { hallId, kind } = requireAltar(deadId)
  requireManager(hallId, me)
  const records = kind === 'memorial' ? memorialHalls : tablets
  // A change returns nothing if the record doesn't exist, for example when the altar is neither a
  // memorial hall nor a tablet.
  if (!(spouse ? spouses.change(id, { portrait }) : records.change(deadId, { portrait })))
    throw new Refusal('请求有误，请重试')
  return new Reply('照片已更换')
})

/** Number of altars at which a user can offer free incense each day. */
const FREE_INCENSE_PER_DAY = 3
const midnight = () => Date.parse(`${dayText(Date.now())}T00:00:00+08:00`)
/**
 * Without an altar id, the incense at all altars is counted. Paid offerings never count, as they
 * have an order id.
 */
const countFreeToday = ({ id: personId }: Person, altarId?: string) =>
  rites.count({ personId, orderId: '', altarId, createdAt: between(midnight(), Infinity) })
const countFreeLeft = (me: Person) => Math.max(0, FREE_INCENSE_PER_DAY - countFreeToday(me))
/**
 * There is no await between counting and recording, so two simultaneous requests in one process
 * can't both pass the limits.
 */
function offerIncense(id: unknown, me: Person) {
  const altarId = String(id)
  const { hallId } = requireVisitor(altarId, me)
  if (countFreeToday(me, altarId)) throw new Refusal('今天已在此上过香')
  if (!countFreeLeft(me)) throw new Refusal('今天的香已用完')
  // Incense burns until the next midnight, when the user may offer again: at 22:30 that is 1.5
  // hours.
  const hours = (midnight() + DAY - Date.now()) / 3600_000
  holdRite({ altarId, hallId, personId: me.id }, [{ place: 'incense', name: '清香一炷', icon: '', count: 1, hours }])
}
route('POST Songhua/gethuaUserId', ({ me }) => countFreeLeft(me))
// Unlike the route above, which returns how many are left, this one and the next return how many
// were offered today at one altar.
route('GET Songhua/gethuaUser', ({ me, data }) => countFreeToday(me, String(data.jstId)))
route('POST Songhua/gethuaUserCT', ({ me, data }) => countFreeToday(me, String(data.ctId)))
route('POST Songhua/gosonghua', ({ me, data }) => offerIncense(data.jstId, me))
route('POST Songhua/gosonghuaCT', ({ me, data }) => offerIncense(data.ctId, me))
