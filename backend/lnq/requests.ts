import type { ContactRequest, PhotoExchange } from 'contract/lnq/chat'
import { area, pagination, Refusal, type Data } from '../shared/request/area'
import { findPerson, userIdIn, type Person } from '../shared/request/people'
import { oneOf } from '../shared/store'
import { timeText } from '../shared/time/times'
import { requireTalk } from './chat'
import { AGREED, hasAgreed, newest, OPEN, REFUSED, requests, type Request, type Shared } from './consent'
import { sendNews } from './events'
import { profileOf, reachable, requireSearching } from './profiles'

const { route } = area('lnq')

const CONTACTS = oneOf(['phone', 'wechat'])

/** Sends a request to share data. Refuses if one of the users is no longer single. */
function ask(me: Person, asked: unknown, what: Shared) {
  requireSearching(me)
  const { personId: askedId } = reachable(me, asked)
  if (askedId === me.id) throw new Refusal('用户不存在或已删除')
  requests.add({ personId: me.id, askedId, what, status: OPEN })
  sendNews(askedId)
}
/** Requires that both have a WeChat id, because they exchange them. */
function requireWechat(me: Person, askerId = me.id) {
  if (!profileOf(me.id).wechatId) throw new Refusal('请先在“账户与安全”添加我的微信号')
  if (!profileOf(askerId).wechatId) throw new Refusal('对方还没有添加微信号')
}
/** Only the receiver can answer a request, and only once. Repeating the same answer is no error. */
function answer(me: Person, id: unknown, status: Request['status'], what: ReturnType<typeof oneOf>) {
  const request = requests.first({ id: String(id), askedId: me.id, what })
  if (!request) throw new Refusal('申请不存在或已撤回')
  if (request.status === status) return
  if (status === AGREED && request.what === 'wechat') requireWechat(me, request.personId)
  if (!requests.change(request.id, { status }, { status: OPEN })) throw new Refusal('您已经处理过这个申请')
  // If both have sent a request, accepting one accepts both, and refusing one deletes the other.
  const own = newest(me.id, request.personId, request.what)
  if (own?.status === OPEN && status === AGREED) requests.change(own.id, { status })
  else if (own?.status === OPEN) requests.remove({ id: own.id })
  for (const personId of [request.personId, me.id]) sendNews(personId)
}
/** Returns a page of requests, newest first. `pageSize` 0 returns the whole list. */
const page = (match: Parameters<typeof requests.find>[0], data: Data) =>
  requests.find(match, { newest: true, ...(Number(data.pageSize) ? pagination(data) : pagination({})) })

const contactRequest = ({ id, personId, askedId, what, status, createdAt }: Request): ContactRequest => ({
  applyId: id,
  senderId: userIdIn('lnq', personId),
  recvId: userIdIn('lnq', askedId),
  applyType: what === 'phone' ? 1 : 2,
  status,
  createDate: createdAt,
})
route('POST user/applyUserInfo', ({ me, data }) => {
  const what = ({ 1: 'phone', 2: 'wechat' } as const)[Number(data.applyType)]
  if (!what) throw new Refusal('申请类型不存在')
  const asked = findPerson(data.recvId)
  if (asked && newest(me.id, asked.id, what)?.status === OPEN) throw new Refusal('已申请，请等待对方同意')
  if (asked) requireTalk(me, asked)
  if (what === 'wechat') requireWechat(me)
  ask(me, data.recvId, what)
})
route('POST user/applyPage', ({ me, data }) => {
  const match = { askedId: me.id, what: CONTACTS }
  return { records: page(match, data).map(contactRequest), total: requests.count(match) }
})
route('POST user/myApplyPage', ({ me, data }) => {
  const askedId = data.userId ? (findPerson(data.userId)?.id ?? '') : undefined
  const match = { personId: me.id, askedId, what: CONTACTS }
  return { records: page(match, data).map(contactRequest), total: requests.count(match) }
})
route('POST user/passApply', ({ me, data }) => {
  const status = Number(data.status)
  if (status !== AGREED && status !== REFUSED) throw new Refusal('请选择同意或拒绝')
  answer(me, data.applyId, status, CONTACTS)
})

const THREE_HOURS = 10_800_000
const PHOTOS = oneOf(['photos'])
const photoExchange = ({ id, personId, askedId, status, createdAt }: Request): PhotoExchange => ({
  exchangeId: id,
  applyId: userIdIn('lnq', personId),
  applyedId: userIdIn('lnq', askedId),
  // If an album is no longer shared, the request counts as refused.
  status: status === AGREED && !hasAgreed(personId, askedId, 'photos') ? REFUSED : status,
  createDate: timeText(createdAt),
})
route('GET user/exchangePhoto', ({ me, data }) => {
  const asked = findPerson(data.userId)
  const last = asked && newest(me.id, asked.id, 'photos')
  if (last && Date.now() - last.createdAt < THREE_HOURS) throw new Refusal('已申请，请勿重复')
  ask(me, data.userId, 'photos')
  // A new request replaces a pending one.
  if (last?.status === OPEN) requests.remove({ id: last.id })
})
route('GET user/confirmExchange', ({ me, data }) => {
  answer(me, data.exchangeId, AGREED, PHOTOS)
  return true
})
route('POST user/refuseExchange', ({ me, data }) => answer(me, data.exchangeId, REFUSED, PHOTOS))
route('POST user/exchangePage', ({ me, data }) => {
  const match = { askedId: me.id, what: PHOTOS }
  return { records: page(match, data).map(photoExchange), total: requests.count(match) }
})
route('POST user/myExchangePage', ({ me, data }) => {
  const match = { personId: me.id, what: PHOTOS }
  return { records: page(match, data).map(photoExchange), total: requests.count(match) }
})
