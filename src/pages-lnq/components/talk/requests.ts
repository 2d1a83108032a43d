import type { ContactRequest, PhotoExchange } from 'contract/lnq/chat'
import type { SystemNotice } from 'contract/lnq/notices'
import type { ContactProfile } from 'contract/lnq/profiles'
import { rowsOf } from '@/common/answers'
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
import { hasWechat } from '../myself'
import { timeOf } from './times'

const [AGREED, REFUSED] = [2, 3] as const
const NOWHERE = 404

interface Dated {
  /** Unique across all kinds. */
  id: string
  time: number
}
export interface Notice extends Dated {
  title: string
  lines: string[]
  /** The id of the user whose profile opens with a tap. */
  aboutId?: string
}
/** A request to see somebody's number or photos. */
export interface Request extends Dated {
  /** The backend's id. */
  requestId: string
  what: '手机号' | '微信号' | '照片'
  /** Whether the user has sent it. */
  isMine: boolean
  otherId: string
  state: 'open' | 'agreed' | 'refused'
}
export type News = Notice | Request

const stateOf = (status: unknown) =>
  (({ [AGREED]: 'agreed', [REFUSED]: 'refused' }) as const)[Number(status)] ?? ('open' as const)

const OPENS_PROFILE = 3
const noticeOf = ({ msgId, id, title, content, createDate, createTime, sendId, msgType }: SystemNotice): Notice => ({
  id: msgId || (id ?? ''),
  time: timeOf(createDate || createTime),
  title: title || '系统通知',
  lines: (content ?? '').split('\n').filter((line) => line.trim()),
  aboutId: (Number(msgType) === OPENS_PROFILE && sendId) || undefined,
})
export const contactOf =
  (isMine: boolean) =>
  ({ applyId, applyType, senderId, recvId, status, createDate, createTime }: ContactRequest): Request => ({
    id: `${isMine ? 'my_apply' : 'apply'}_${applyId}`,
    time: timeOf(createDate || createTime),
    requestId: applyId,
    what: Number(applyType) === 1 ? '手机号' : '微信号',
    isMine,
    otherId: isMine ? recvId : senderId,
    state: stateOf(status),
  })
const photosOf =
  (isMine: boolean) =>
  ({ exchangeId, applyId, applyedId, status, createDate, createTime }: PhotoExchange): Request => ({
    id: `${isMine ? 'my_photo' : 'photo'}_${exchangeId}`,
    time: timeOf(createDate || createTime),
    requestId: exchangeId,
    what: '照片',
    isMine,
    otherId: isMine ? applyedId : applyId,
    state: stateOf(status),
  })

const ALL = { currentPage: 1, pageSize: 0 }
const SOME = { currentPage: 1, pageSize: 10 }
/** Loads notices and requests, newest first. `missing` contains the errors of those that couldn't be loaded. */
export async function loadNews(): Promise<{ rows: News[]; missing: unknown[] }> {
  const me = userId('lnq')
  const kinds: Promise<News[]>[] = [
    getSystemMessage({ size: 20, page: 1 }).then((response) => rowsOf(response).rows.map(noticeOf)),
    // Some backends also return the user's own requests here.
    getPageApplyUserInfo(ALL).then((response) =>
      rowsOf(response)
        .rows.filter(({ recvId }) => recvId === me)
        .map(contactOf(false)),
    ),
    getExchangePhotoList(SOME).then((response) =>
      rowsOf(response)
        .rows.filter(({ applyedId }) => applyedId === me)
        .map(photosOf(false)),
    ),
    getMyExchangePhotoList(SOME).then((response) => rowsOf(response).rows.map(photosOf(true))),
    getMyWechat(ALL).then((response) => rowsOf(response).rows.map(contactOf(true))),
  ]
  const answers = await Promise.allSettled(kinds)
  const rows = answers.flatMap((answer) => (answer.status === 'fulfilled' ? answer.value : []))
  return {
    rows: rows.sort((a, b) => b.time - a.time),
    missing: answers.flatMap((answer) => (answer.status === 'rejected' ? [answer.reason] : [])),
  }
}

/** Returns the phone number or WeChat id that the other user has shared, or an empty string. */
export const sharedBy = (other: Partial<ContactProfile> | undefined, { what }: Pick<Request, 'what'>) =>
  (what === '手机号' ? other?.tel : other?.wechatId) || ''

/**
 * Returns whether the user can exchange this kind of data. A WeChat id is only exchanged if the user has one, so this
 * asks for a missing one.
 */
export const mayExchange = async (what: Request['what']) => what !== '微信号' || hasWechat()

export async function answerRequest({ what, requestId }: Request, isAgreed: boolean) {
  if (what !== '照片') return getApplyUserInfoById(requestId, isAgreed ? AGREED : REFUSED)
  if (!isAgreed) {
    return refuseExchangePhoto(requestId).catch((error) => {
      // Some backends don't store refusals. The request is then only removed from this list.
      if (Number(error.code) !== NOWHERE) throw error
    })
  }
  const response = await confirmExchangePhoto(requestId)
  if (response.data !== true) throw { message: '操作失败' }
}
