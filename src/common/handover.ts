import { currentPage } from '@/platform/navigation'
import type { Stored } from '@/platform/storage'
import { userStorage } from './user-storage'

/* eslint-disable @typescript-eslint/no-empty-object-type -- filled by the modules that send the values */
/** Values that a page stores for the next one, by key. */
export interface Handovers {}
/** Events that open pages send to each other, with their values. */
export interface Events {}
/* eslint-enable @typescript-eslint/no-empty-object-type */

declare module '@/platform/storage' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type -- these values are stored on the phone
  interface Stored extends Handovers {}
}

/** Stores a value until another page takes it or the session ends. */
export function putHandover<Key extends keyof Handovers>(key: Key, value: Stored[Key]) {
  userStorage.set(key, value)
}

export function takeHandover<Key extends keyof Handovers>(key: Key): Stored[Key] | undefined {
  const value = userStorage.get(key)
  userStorage.remove(key)
  return value === '' ? undefined : value
}

const handlers = new Map<keyof Events, Set<(value: never) => void>>()

export function broadcast<Event extends keyof Events>(
  event: Event,
  ...[value]: Events[Event] extends void ? [] : [Events[Event]]
) {
  handlers.get(event)?.forEach((handler) => handler(value as never))
}

/** Listens until the current page closes. */
export function onBroadcast<Event extends keyof Events>(event: Event, handler: (value: Events[Event]) => void) {
  const eventHandlers = handlers.get(event) ?? new Set()
  handlers.set(event, eventHandlers)
  eventHandlers.add(handler)
  currentPage().onEnd(() => eventHandlers.delete(handler))
}
