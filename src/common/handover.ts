import type { ServiceCategory } from 'records/vq/categories'
import type { PositionDetail } from 'records/vq/positions'
import type { FolkStory } from 'records/relay'
import { currentPage } from '@/platform/navigation'
import { storage } from '@/platform/storage'

/** What one page leaves for the next one. */
interface Handovers {
  shareShipinId: string
  /** Categories of services, as the picker of skills was left. */
  jinengfenlei: ServiceCategory[]
  /** The folk story that was tapped, and that the list it came from need not load anew. */
  xinwenlistdata: FolkStory
  wenzhangbushuaxin: true
  /** The question to the services' assistant that has been paid for. */
  fkcontent: string
  /** The position that its enterprise wants to change. */
  list: PositionDetail
}

/** What a page tells the others that are open. */
interface Events {
  accountSwitched: void
  updateChatList: void
  /** The stock avatar that the user chose. */
  setDefaultAvatar: { header: string }
  /** The city that was chosen for the services home. */
  city: { city: string; cityid: string }
  /** The same for a list of positions. */
  citysx: { city: string; cityid: string }
  /** An article was put among the favourites, or taken out. */
  Collection: { id: string; collectingFlag: 0 | 1 }
  /** How many comments an article has now. */
  follow: { id: string; flag: number }
  /** Something was published. */
  fanhui: true
  /** The question that waited for a payment. */
  congzhitit: { fkcontent: string }
}

/** Kept until someone takes it or the session ends. */
export function put<Key extends keyof Handovers>(key: Key, value: Handovers[Key]) {
  storage.set(`handover:${key}`, value)
}

export function take<Key extends keyof Handovers>(key: Key): Handovers[Key] | undefined {
  const value = storage.get<Handovers[Key]>(`handover:${key}`)
  storage.remove(`handover:${key}`)
  return value === '' ? undefined : value
}

const handlers = new Map<keyof Events, Set<(value: never) => void>>()

export function tell<Event extends keyof Events>(
  event: Event,
  ...[value]: Events[Event] extends void ? [] : [Events[Event]]
) {
  handlers.get(event)?.forEach((handler) => handler(value as never))
}

/** Heard until the page that is open now is closed. */
export function hear<Event extends keyof Events>(event: Event, handler: (value: Events[Event]) => void) {
  const heard = handlers.get(event) ?? new Set()
  handlers.set(event, heard)
  heard.add(handler)
  currentPage().onEnd(() => heard.delete(handler))
}
