import type { PushPayload } from 'contract/vj/push'
import type { Area } from 'records/mini-apps'
import { forgetPushes, pushTo, takeBack } from '../../phone'
import type { Data } from '../request/area'
import { onceStored, table, type Row } from '../store'
import { countedFor } from '../store/kept-for'
import { DAY } from '../time/terms'

interface Presence extends Row {
  personId: string
  latitude: number
  longitude: number
  areaId: string
  /** The phone on which push messages reach them. */
  cid: string
}
/** Where people were last. */
export const presences = table<Presence>('presences', 'personId', 'cid', 'areaId')

/** A person's phone tells where they are and how to reach it. */
export function reportPresence(personId: string, { latitude, longitude, areaId, cid }: Data) {
  const known = presences.first({ personId })
  presences.remove({ personId })
  // A phone that doesn't say where it is now is where it was last.
  presences.add({
    personId,
    latitude: Number(latitude ?? known?.latitude ?? 0),
    longitude: Number(longitude ?? known?.longitude ?? 0),
    areaId: String(areaId ?? known?.areaId ?? ''),
    cid: String(cid),
  })
}

/** Messages for whoever used a phone until now don't show to whoever uses it next. */
export function leavePhone(cid: string) {
  for (const { id } of presences.find({ cid })) presences.change(id, { cid: '' })
  forgetPushes(cid)
}

/**
 * A message of the phone's own kind; `payload` tells the app what to open, and the phone says `aloud` when it arrives.
 * Whoever has no phone at hand misses it. One `about` a record that others may take first goes with `endNotes`.
 */
export function pushNote(
  personId: string,
  title: string,
  text: string,
  payload: PushPayload,
  { aloud, about }: { aloud?: string; about?: string } = {},
) {
  const presence = presences.first({ personId })
  if (presence?.cid) pushTo(presence.cid, { title, text, payload, aloud, about })
}
/** A record was taken or called off: no phone tells of it any longer. */
export const endNotes = (about: string) => onceStored(() => takeBack(about))

const told = countedFor(DAY)
/** Whether an invitation is news to its receiver: who takes it back and sends it again, over and over, is heard once a day. */
export const isNews = (into: string, from: string, to: string) => told.add(`${into} ${from} ${to}`) === 1
const MOST_COMMENTS = 20
/** Whether someone hears of another comment by the same person: who writes on and on is heard so often in a day. */
export const hearsComment = (from: string, to: string) => told.add(`comment ${from} ${to}`) <= MOST_COMMENTS

interface Notice extends Row {
  personId: string
  area: Area
  title: string
  text: string
  read: boolean
  /** Somebody whom it is about. */
  aboutId?: string
}
export const notices = table<Notice>('notices', 'personId')

/** Tells a person something that stays in the mini-app's notice list. */
export const notify = (personId: string, area: Area, title: string, text: string, aboutId?: string) =>
  notices.add({ personId, area, title, text, read: false, aboutId })
/** All with this title have been seen. */
export function readNotices(personId: string, area: Area, title: string) {
  for (const { id } of notices.find({ personId, area, title, read: false })) notices.change(id, { read: true })
}
