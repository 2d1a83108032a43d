import type { FamilyMessage } from 'contract/kvr/chat'
import { convertSubjects } from '../phone'
import { between, newId, table, type Match, type Row } from '../shared/store'
import { removePushMessages } from '../shared/talk/notices'

/** A participant in a conversation, or a member of a group. */
export interface Participant extends Row {
  personId: string
  /** Id of the conversation, the same for all participants. */
  talk: string
  /** Id of the other participant, empty in groups. */
  peerId: string
  /** Id of the group, empty in private conversations. */
  groupId: string
  /** The participant's name in the group. */
  nickname: string
  unread: number
  /** Time of the last message since the participant joined, or 0. */
  lastAt: number
}
export const participants = table<Participant>('kin_seats', 'personId', 'talk')

type Content = Pick<FamilyMessage, 'type' | 'payload'>
export interface MessageRow extends Row {
  talk: string
  /** Id that the sender's phone has created. */
  messageId: string
  fromId: string
  type: Content['type']
  payload: Content['payload']
  recalled: boolean
}
const messages = table<MessageRow>('kin_messages', 'talk', 'messageId')
// Earlier versions had a push message for each message, not for each conversation.
convertSubjects(({ about, personId }) => {
  const message = messages.get(about)
  return message && participants.first({ talk: message.talk, personId })?.id
})

export const conversationId = (one: string, other: string) => [one, other].sort().join(' ')

/** Returns the id of the conversation between two users. Creates it if necessary. */
export function startConversation(one: string, other: string): string {
  const talk = conversationId(one, other)
  const empty = { talk, groupId: '', nickname: '', unread: 0, lastAt: 0 }
  for (const [personId, peerId] of [
    [one, other],
    [other, one],
  ])
    if (!participants.first({ talk, personId })) participants.add({ ...empty, personId, peerId })
  return talk
}

const lastMessage = (talk: string) => messages.first({ talk }, { newest: true })
const messagesBefore = (talk: string, time: number, limit: number, since = 0) =>
  messages
    .find({ talk, createdAt: between(since, (time || Number.MAX_SAFE_INTEGER) - 1) }, { newest: true, limit })
    .reverse()
/** Maximum number of unread messages that are loaded, as some members never read their group. */
const MAX_UNREAD = 100
export const storedMessages = {
  last: lastMessage,
  find: (messageId: string) => messages.first({ messageId }),
  findOwn: (fromId: string, messageId: string) => messages.first({ fromId, messageId }),
  /** Returns the last messages before `time`, oldest first. If `time` is 0, returns the newest ones. */
  before: messagesBefore,
  /** Returns the latest unread messages that weren't withdrawn, oldest first. */
  unread: ({ talk, unread }: Participant) =>
    messagesBefore(talk, 0, Math.min(unread, MAX_UNREAD)).filter(({ recalled }) => !recalled),
  recall: (id: string) => messages.change(id, { recalled: true }),
}

export function markRead({ id, unread }: Participant) {
  if (!unread) return
  participants.change(id, { unread: 0 })
  removePushMessages(id)
}

/** Adds a message at a unique time, because phones load older messages by time. */
export function addMessage(
  talk: string,
  fromId: string,
  content: Content,
  { messageId = newId(), at = Date.now() }: { messageId?: string; at?: number } = {},
): MessageRow {
  const createdAt = Math.max(at, (lastMessage(talk)?.createdAt ?? 0) + 1)
  const { type, payload } = content
  for (const participant of participants.find({ talk })) {
    if (participant.personId === fromId) markRead(participant)
    participants.change(participant.id, {
      lastAt: createdAt,
      unread: participant.personId === fromId ? 0 : participant.unread + 1,
    })
  }
  return messages.add({ talk, messageId, fromId, type, payload, recalled: false, createdAt })
}

export function removeParticipants(match: Pick<Match<Participant>, 'talk' | 'personId'>) {
  for (const { id } of participants.find(match)) removePushMessages(id)
  participants.remove(match)
}
export function deleteConversation(talk: string) {
  removeParticipants({ talk })
  messages.remove({ talk })
}
