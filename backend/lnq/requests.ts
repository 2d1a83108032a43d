/*
 * Lets users ask each other for a phone number, a WeChat id or photos, and answer such requests.
 * All three kinds are rows of one `requests` table that differ in `what`; contacts and photos have
 * separate routes but share `sendRequest`, `answerRequest` and `loadPage`. A row starts as pending
 * and is then accepted or refused by the asked user, and `sendNews` is called for the users
 * concerned. Checks for repeated requests are up to the routes, before they call `sendRequest`.
 */
import type { ContactRequest, PhotoExchange } from 'contract/lnq/chat'
import { area, pagination, Refusal, type Data } from '../shared/request/area'
import { findPerson, userIdIn, type Person } from '../shared/request/people'
import { oneOf } from '../shared/store'
import { timeText } from '../shared/time/times'
import { requireChatAccess } from './chat'
import {
  ACCEPTED,
  isShared,
  latestRequest,
  PENDING,
  REFUSED,
  requests,
  type SharingRequest,
  type SharedData,
} from './consent'
import { sendNews } from './events'
import { profileOf, findReachable, requireSingle } from './profiles'

const { route } = area('lnq')

const CONTACTS = oneOf(['phone', 'wechat'])

/** Requests contact data or photos. */
function sendRequest(me: Person, asked: unknown, what: SharedData) {
  requireSingle(me)
  const { personId: askedId } = findReachable(me, asked)
  if (askedId === me.id) throw new Refusal('用户不存在或已删除')
  requests.add({ personId: me.id, askedId, what, status: PENDING })
  sendNews(askedId)
}
/** Users exchange their WeChat ids, so both need one. */
function requireWechat(me: Person, askerId = me.id) {
  if (!profileOf(me.id).wechatId) throw new Refusal('请先在“账户与安全”添加我的微信号')
  if (!profileOf(askerId).wechatId) throw new Refusal('对方还没有添加微信号')
}
/** A request can only be answered once, but the same answer can be repeated. */
function answerRequest(me: Person, id: unknown, status: SharingRequest['status'], what: ReturnType<typeof oneOf>) {
  // Matching on `askedId` keeps anyone but the asked user from answering, and `what` keeps the
  // contact route from answering a photo request and the other way round.
  const request = requests.first({ id: String(id), askedId: me.id, what })
  if (!request) throw new Refusal('申请不存在或已撤回')
  // A repeated answer ends here, before the WeChat check, the opposite request and the news.
  if (request.status === status) return
  if (status === ACCEPTED && request.what === 'wechat') requireWechat(me, request.personId)
  // Changes the row only while it is still pending. Accepting a request that was refused before
  // passes the check above but fails here.
  if (!requests.change(request.id, { status }, { status: PENDING })) throw new Refusal('您已经处理过这个申请')
  // If both users have sent a request, accepting one accepts both, and refusing one deletes the other.
  const ownRequest = latestRequest(me.id, request.personId, request.what)
  if (ownRequest?.status === PENDING && status === ACCEPTED) requests.change(ownRequest.id, { status })
  else if (ownRequest?.status === PENDING) requests.remove({ id: ownRequest.id })
  for (const personId of [request.personId, me.id]) sendNews(personId)
}
/** If `pageSize` is 0, the list has no pages. */
const loadPage = (match: Parameters<typeof requests.find>[0], data: Data) =>
  requests.find(match, { newest: true, ...(Number(data.pageSize) ? pagination(data) : pagination({})) })

const contactRequestOf = ({ id, personId, askedId, what, status, createdAt }: SharingRequest): ContactRequest => ({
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
  const recipient = findPerson(data.recvId)
  // Just the latest request counts: once it has been answered, the user may ask again.
  if (recipient && latestRequest(me.id, recipient.id, what)?.status === PENDING)
    throw new Refusal('已申请，请等待对方同意')
  // An unknown recipient skips the checks on this route and is left to `findReachable` in
  // `sendRequest`.
  if (recipient) requireChatAccess(me, recipient)
  if (what === 'wechat') requireWechat(me)
  sendRequest(me, data.recvId, what)
})
route('POST user/applyPage', ({ me, data }) => {
  const match = { askedId: me.id, what: CONTACTS }
  return { records: loadPage(match, data).map(contactRequestOf), total: requests.count(match) }
})
route('POST user/myApplyPage', ({ me, data }) => {
  // A `userId` that belongs to nobody gives an empty id instead of undefined, so it isn't mistaken
  // for a missing filter.
  const askedId = data.userId ? (findPerson(data.userId)?.id ?? '') : undefined
  const match = { personId: me.id, askedId, what: CONTACTS }
  return { records: loadPage(match, data).map(contactRequestOf), total: requests.count(match) }
})
route('POST user/passApply', ({ me, data }) => {
  const status = Number(data.status)
  if (status !== ACCEPTED && status !== REFUSED) throw new Refusal('请选择同意或拒绝')
  answerRequest(me, data.applyId, status, CONTACTS)
})

/**
 * Three hours: 3 × 60 × 60 × 1000 ms.
 */
const PHOTO_INTERVAL_MS = 10_800_000
const PHOTOS = oneOf(['photos'])
const photoExchangeOf = ({ id, personId, askedId, status, createdAt }: SharingRequest): PhotoExchange => ({
  exchangeId: id,
  applyId: userIdIn('lnq', personId),
  applyedId: userIdIn('lnq', askedId),
  // An accepted request is shown as refused if a later one was refused.
  status: status === ACCEPTED && !isShared(personId, askedId, 'photos') ? REFUSED : status,
  createDate: timeText(createdAt),
})
route('GET user/exchangePhoto', ({ me, data }) => {
  const recipient = findPerson(data.userId)
  const last = recipient && latestRequest(me.id, recipient.id, 'photos')
  // Applies whatever became of the last request, so even a refused one blocks a new one for three
  // hours.
  if (last && Date.now() - last.createdAt < PHOTO_INTERVAL_MS) throw new Refusal('已申请，请勿重复')
  sendRequest(me, data.userId, 'photos')
  // An older request that is still pending is replaced. It goes last, so it stays if `sendRequest`
  // refuses the new one; `last` was read before the new row was added and so can't be that row.
  if (last?.status === PENDING) requests.remove({ id: last.id })
})
route('GET user/confirmExchange', ({ me, data }) => {
  answerRequest(me, data.exchangeId, ACCEPTED, PHOTOS)
  return true
})
route('POST user/refuseExchange', ({ me, data }) => answerRequest(me, data.exchangeId, REFUSED, PHOTOS))
route('POST user/exchangePage', ({ me, data }) => {
  const match = { askedId: me.id, what: PHOTOS }
  return { records: loadPage(match, data).map(photoExchangeOf), total: requests.count(match) }
})
route('POST user/myExchangePage', ({ me, data }) => {
  const match = { personId: me.id, what: PHOTOS }
  return { records: loadPage(match, data).map(photoExchangeOf), total: requests.count(match) }
})
