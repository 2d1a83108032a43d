import type { ContactRequest, PhotoExchange } from 'contract/lnq/chat'
import type { SystemNotice } from 'contract/lnq/notices'
import type { ContactProfile } from 'contract/lnq/profiles'
import { rowsOf } from '@/common/responses'
import { userId } from '@/common/session'
import {
  confirmExchangePhoto,
  getApplyUserInfoById,
  getExchangePhotoList,
  getMyExchangePhotoList,
  getMyWechat,
  getPageApplyUserInfo,
  getSystemMessage,
  refuseExchangePhoto,
} from '@/utils/api-lnq'
import { ensureWechatId } from '../own-profile'
import { toMs } from './times'

const [ACCEPTED, REFUSED] = [2, 3] as const
const NOT_FOUND = 404

interface BaseRow {
  /** Unique among notices and requests. */
  id: string
  /** In ms. */
  time: number
}
export interface Notice extends BaseRow {
  title: string
  lines: string[]
  /** The id of the user whose profile opens on a tap. */
  profileId?: string
}
/** A request to see another user's phone number, WeChat id or photos. */
export interface ExchangeRequest extends BaseRow {
  /** The backend's id, which isn't unique among all kinds of requests. */
  requestId: string
  kind: '手机号' | '微信号' | '照片'
  /** Whether the user has sent the request. */
  isOwn: boolean
  otherId: string
  state: 'open' | 'agreed' | 'refused'
}
export type NoticeRow = Notice | ExchangeRequest

const stateOf = (status: unknown) =>
  (({ [ACCEPTED]: 'agreed', [REFUSED]: 'refused' }) as const)[Number(status)] ?? ('open' as const)

const OPENS_PROFILE = 3
const noticeOf = ({ msgId, id, title, content, createDate, createTime, sendId, msgType }: SystemNotice): Notice => ({
  id: msgId || (id ?? ''),
  time: toMs(createDate || createTime),
  title: title || '系统通知',
  lines: (content ?? '').split('\n').filter((line) => line.trim()),
  profileId: (Number(msgType) === OPENS_PROFILE && sendId) || undefined,
})
export const contactRequestOf =
  (isOwn: boolean) =>
  ({ applyId, applyType, senderId, recvId, status, createDate, createTime }: ContactRequest): ExchangeRequest => ({
    id: `${isOwn ? 'my_apply' : 'apply'}_${applyId}`,
    time: toMs(createDate || createTime),
    requestId: applyId,
    kind: Number(applyType) === 1 ? '手机号' : '微信号',
    isOwn,
    otherId: isOwn ? recvId : senderId,
    state: stateOf(status),
  })
const photoRequestOf =
  (isOwn: boolean) =>
  ({ exchangeId, applyId, applyedId, status, createDate, createTime }: PhotoExchange): ExchangeRequest => ({
    id: `${isOwn ? 'my_photo' : 'photo'}_${exchangeId}`,
    time: toMs(createDate || createTime),
    requestId: exchangeId,
    kind: '照片',
    isOwn,
    otherId: isOwn ? applyedId : applyId,
    state: stateOf(status),
  })

const ALL_ROWS = { currentPage: 1, pageSize: 0 }
const LATEST_ROWS = { currentPage: 1, pageSize: 10 }

/** Loads the latest requests for the user's photos, and all older ones that are still open. */
async function loadPhotoRequests(): Promise<ExchangeRequest[]> {
  const me = userId('lnq')
  const found = new Map<string, PhotoExchange>()
  for (let currentPage = 1, hasMore = true; hasMore; currentPage++) {
    const { rows } = rowsOf(await getExchangePhotoList({ ...LATEST_ROWS, currentPage }))
    const knownCount = found.size
    for (const row of rows) found.set(row.exchangeId, row)
    hasMore = rows.length >= LATEST_ROWS.pageSize && found.size > knownCount
  }
  return [...found.values()]
    .filter(({ applyedId }) => applyedId === me)
    .map(photoRequestOf(false))
    .filter(({ state }, index) => index < LATEST_ROWS.pageSize || state === 'open')
}

/** Loads notices and requests, newest first. `errors` contains the errors of lists that couldn't be loaded. */
export async function loadNotices(): Promise<{ rows: NoticeRow[]; errors: unknown[] }> {
  const me = userId('lnq')
  const kinds: Promise<NoticeRow[]>[] = [
    getSystemMessage({ size: 20, page: 1 }).then((response) => rowsOf(response).rows.map(noticeOf)),
    // Some backends include the user's own requests: leave them out.
    getPageApplyUserInfo(ALL_ROWS).then((response) =>
      rowsOf(response)
        .rows.filter(({ recvId }) => recvId === me)
        .map(contactRequestOf(false)),
    ),
    loadPhotoRequests(),
    getMyExchangePhotoList(LATEST_ROWS).then((response) => rowsOf(response).rows.map(photoRequestOf(true))),
    getMyWechat(ALL_ROWS).then((response) => rowsOf(response).rows.map(contactRequestOf(true))),
  ]
  const results = await Promise.allSettled(kinds)
  const rows = results.flatMap((result) => (result.status === 'fulfilled' ? result.value : []))
  return {
    rows: rows.sort((a, b) => b.time - a.time),
    errors: results.flatMap((result) => (result.status === 'rejected' ? [result.reason] : [])),
  }
}

/** Returns the phone number or WeChat id that the other user has shared, or an empty string. */
export const sharedContactOf = (other: Partial<ContactProfile> | undefined, { kind }: Pick<ExchangeRequest, 'kind'>) =>
  (kind === '手机号' ? other?.tel : other?.wechatId) || ''

/** Returns whether the user has the data to exchange. Asks for a missing WeChat id. */
export const canExchange = async (kind: ExchangeRequest['kind']) => kind !== '微信号' || ensureWechatId()

export async function answerRequest({ kind, requestId }: ExchangeRequest, isAgreed: boolean) {
  if (kind !== '照片') return getApplyUserInfoById(requestId, isAgreed ? ACCEPTED : REFUSED)
  if (!isAgreed) {
    return refuseExchangePhoto(requestId).catch((error) => {
      // Some backends can't refuse requests for photos: ignore their error.
      if (Number(error.code) !== NOT_FOUND) throw error
    })
  }
  const response = await confirmExchangePhoto(requestId)
  if (response.data !== true) throw { message: '操作失败' }
}
