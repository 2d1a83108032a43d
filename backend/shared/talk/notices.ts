import type { PushPayload } from 'contract/vj/push'
import type { Area } from 'records/mini-apps'
import { removePushes, sendPush, withdrawPushes } from '../../phone'
import type { Data } from '../request/area'
import { devicesOf } from '../request/sockets'
import { afterCommit, asSideEffect, table, type Row } from '../store'
import { countedFor } from '../store/expiring-map'
import { DAY } from '../time/paid-periods'

interface Presence extends Row {
  personId: string
  latitude: number
  longitude: number
  areaId: string
  /** Id of the phone that receives push messages. Empty if there is none. */
  cid: string
  /** Since when this phone receives them. */
  linkedAt?: number
}
export const presences = table<Presence>('presences', 'personId', 'cid', 'areaId')

export function reportPresence(personId: string, { latitude, longitude, areaId, cid }: Data) {
  const known = presences.first({ personId })
  // Without a new location, the last one is kept.
  const presence = {
    personId,
    latitude: Number(latitude ?? known?.latitude ?? 0),
    longitude: Number(longitude ?? known?.longitude ?? 0),
    areaId: String(areaId ?? known?.areaId ?? ''),
    cid: String(cid),
    linkedAt: known?.cid === String(cid) ? known.linkedAt : Date.now(),
  }
  asSideEffect(() => {
    presences.remove({ personId })
    presences.add(presence)
  })
}

/** Path of the socket that shows that a user is online. */
export const PRESENCE_SOCKET = '/vaxi-api/vj/websocket/:phone'

/** Stops push messages for the previous user of a phone. They go to another phone on which that user is online. */
export function unlinkPhone(cid: string) {
  for (const { id, personId } of presences.find({ cid })) {
    const other = devicesOf(personId, PRESENCE_SOCKET).find((device) => device !== cid) ?? ''
    presences.change(id, { cid: other, linkedAt: Date.now() })
  }
  removePushes(cid)
}
/** Sends push messages to this phone instead of another one, which has been logged out. */
export function relinkPhone(personId: string, cid: string) {
  const previous = presences.first({ personId })?.cid
  if (previous && previous !== cid) removePushes(previous)
  reportPresence(personId, { cid })
}

/** Sends a push message to the user's phone, if there is one. */
export function pushMessage(
  personId: string,
  title: string,
  text: string,
  payload: PushPayload,
  { aloud, about }: { aloud?: string; about?: string } = {},
) {
  const presence = presences.first({ personId })
  if (presence?.cid) sendPush(presence.cid, { title, text, payload, aloud, about })
}
/**
 * Whether the next chat message to this user needs a push message: only the first unread one on a phone does.
 * `unread` and `lastAt` are those before the message.
 */
export const needsPush = ({ personId, unread, lastAt }: { personId: string; unread: number; lastAt: number }) =>
  !unread || lastAt < (presences.first({ personId })?.linkedAt ?? 0)
export const removePushMessages = (about: string) => afterCommit(() => withdrawPushes(about))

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

type Reference = Pick<Notice, 'aboutId' | 'providerId' | 'provider'>
export const notify = (personId: string, area: Area, title: string, text: string, reference: Reference = {}) =>
  notices.add({ personId, area, title, text, read: false, ...reference })
export function markNoticesRead(personId: string, area: Area, title: string) {
  for (const { id } of notices.find({ personId, area, title, read: false })) notices.change(id, { read: true })
}
