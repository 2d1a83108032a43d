import type { FamilyMessage } from 'contract/kvr/chat'
import { between, newId, table, type Row } from '../shared/store'

/** One side of a conversation; in a group it is the membership. */
export interface Seat extends Row {
  personId: string
  /** What both or all sides share. */
  talk: string
  /** The relative, or empty in a group. */
  peerId: string
  /** The group, or empty between two. */
  groupId: string
  /** How the person calls themselves in the group. */
  nickname: string
  unread: number
  /** When the last message came; 0 before the first. */
  lastAt: number
}
export const seats = table<Seat>('kin_seats', 'personId', 'talk')

type Content = Pick<FamilyMessage, 'type' | 'payload'>
export interface Said extends Row {
  talk: string
  /** Made by the sender's phone. */
  messageId: string
  fromId: string
  type: Content['type']
  payload: Content['payload']
  recalled: boolean
}
const messages = table<Said>('kin_messages', 'talk', 'messageId')

export const talkOf = (one: string, other: string) => [one, other].sort().join(' ')

/** Gives both their side, whoever begins. */
export function sitDown(one: string, other: string): string {
  const talk = talkOf(one, other)
  const empty = { talk, groupId: '', nickname: '', unread: 0, lastAt: 0 }
  for (const [personId, peerId] of [
    [one, other],
    [other, one],
  ])
    if (!seats.first({ talk, personId })) seats.add({ ...empty, personId, peerId })
  return talk
}

const lastOf = (talk: string) => messages.first({ talk }, { newest: true })
export const said = {
  last: lastOf,
  find: (messageId: string) => messages.first({ messageId }),
  /** One person's message, wherever it was said. */
  by: (fromId: string, messageId: string) => messages.first({ fromId, messageId }),
  /** A page that ends before this moment, oldest first. */
  before: (talk: string, moment: number, limit: number) =>
    messages
      .find({ talk, createdAt: between(0, (moment || Number.MAX_SAFE_INTEGER) - 1) }, { newest: true, limit })
      .reverse(),
  recall: (id: string) => messages.change(id, { recalled: true }),
}

/** Adds a message. No two of a conversation have the same time: by it the phones ask for what was before. */
export function say(
  talk: string,
  fromId: string,
  content: Content,
  { messageId = newId(), at = Date.now() }: { messageId?: string; at?: number } = {},
): Said {
  const createdAt = Math.max(at, (lastOf(talk)?.createdAt ?? 0) + 1)
  const { type, payload } = content
  for (const { id, personId, unread } of seats.find({ talk }))
    seats.change(id, { lastAt: createdAt, unread: personId === fromId ? 0 : unread + 1 })
  return messages.add({ talk, messageId, fromId, type, payload, recalled: false, createdAt })
}

/** A conversation that is over for everyone. */
export function endTalk(talk: string) {
  seats.remove({ talk })
  messages.remove({ talk })
}
