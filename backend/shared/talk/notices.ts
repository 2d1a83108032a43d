import type { PushPayload } from 'contract/vj/push'
import type { Area } from 'records/mini-apps'
import { linkPhone, sendPush, withdrawPushes, type PushMessage } from '../../phone'
import type { Data } from '../request/area'
import { asSideEffect, table, type Row } from '../store'
import { countedFor } from '../store/expiring-map'
import { DAY } from '../time/paid-periods'
import { noticeKinds, type NoticeKind } from './notice-kinds'

/** Where a user was last. */
interface Presence extends Row {
  personId: string
  latitude: number
  longitude: number
  areaId: string
}
export const presences = table<Presence>('presences', 'personId', 'areaId')

/** Stores the user's location. `cid` is the id of the phone, which gets the user's push messages from now on. */
export function reportPresence(personId: string, token: string, { latitude, longitude, areaId, cid }: Data) {
  const known = presences.first({ personId })
  // Without a new location, the last one is kept.
  const presence = {
    personId,
    latitude: Number(latitude ?? known?.latitude ?? 0),
    longitude: Number(longitude ?? known?.longitude ?? 0),
    areaId: String(areaId ?? known?.areaId ?? ''),
  }
  asSideEffect(() => {
    presences.remove({ personId })
    presences.add(presence)
  })
  linkPhone(personId, token, String(cid ?? ''))
}

/** Sends a push message to all phones on which the user is logged in. */
export const pushMessage = (
  personId: string,
  title: string,
  text: string,
  payload: PushPayload,
  options: Omit<PushMessage, 'title' | 'text' | 'payload'> = {},
) => sendPush(personId, { title, text, payload, ...options })
export const removePushMessages = withdrawPushes

const notifications = countedFor(DAY)
/** Whether an invitation should notify its receiver: repeated invitations only do so once a day. */
export const mayNotifyOfInvitation = (into: string, from: string, to: string) =>
  notifications.add(`${into} ${from} ${to}`) === 1
const MAX_COMMENTS = 20
/** Whether a comment should notify its receiver. Only the first 20 a day from the same user do. */
export const mayNotifyOfComment = (from: string, to: string) =>
  notifications.add(`comment ${from} ${to}`) <= MAX_COMMENTS

interface Notice extends Row {
  personId: string
  area: Area
  title: string
  text: string
  read: boolean
  aboutId?: string
  /** Id of the provider whose name and phone number, as in `provider`, are part of the text. */
  providerId?: string
  provider?: string
}
export const notices = table<Notice>('notices', 'personId')

export interface NoticeOptions extends Pick<Notice, 'aboutId' | 'providerId' | 'provider'> {
  /** What a tap on the push message opens. By default, the mini-app's list of notices. */
  opens?: PushPayload
  /** The push message's subject. It replaces the earlier message about it. */
  about?: string
  /** Set to false if the user has already got a push message about the same matter. */
  isPushed?: boolean
}
/** Adds a notice, and sends it as a push message if the user waits for such news. */
export function notify(
  personId: string,
  area: Area,
  title: NoticeKind,
  text: string,
  { opens, about, isPushed = noticeKinds[title], ...reference }: NoticeOptions = {},
) {
  notices.add({ personId, area, title, text, read: false, ...reference })
  if (isPushed) pushMessage(personId, title, text, opens ?? { type: '3', area }, { about })
}
export function markNoticesRead(personId: string, area: Area, title: NoticeKind) {
  for (const { id } of notices.find({ personId, area, title, read: false })) notices.change(id, { read: true })
}
