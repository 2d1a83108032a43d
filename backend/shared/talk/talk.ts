import type { Chats } from 'contract'
import type { HostChatListEntry, HostChatListFrame } from 'contract/vj/conversations'
import type { Area } from 'records/mini-apps'
import type { PushMessage } from '../../phone'
import { Refusal, type Data } from '../request/area'
import { authorOf, people, personIdOf, userIdIn, type Person } from '../request/people'
import { beforeAccountDeletion } from '../person/account-deletion'
import { sharePhone } from '../person/phone-numbers'
import { ownPaper } from '../request/papers'
import { afterDelivery, push, pushList, socket } from '../request/sockets'
import { between, table, type Row } from '../store'
import { pushMessage, removePushMessages } from './notices'

/** One user's entry for a conversation between two. */
export interface Participant extends Row {
  sessionId: string
  area: string
  personId: string
  /** Number of the user's role, such as employer. `yourType` is the role of the other user. */
  myType: number
  peerId: string
  yourType: number
  /** Id of what the conversation is about, such as a position. */
  operationId: string
  unread: number
  /** The time of the last message; 0 without one. */
  lastAt: number
}
export interface Message extends Row {
  sessionId: string
  fromId: string
  toId: string
  /** The kind of message. Each mini-app has its own numbers. */
  flag: number
  title: string
  content: string
  /** For requests that the receiver can accept or refuse: 0 open, 1 accepted, 2 refused. */
  isAgree?: 0 | 1 | 2
  isRead: boolean
  /** Further fields of this kind of message. */
  more: Data
}
export interface Conversation {
  participant: Participant
  /** The other user. Deleted accounts have a placeholder as name and picture. */
  peer: Pick<Person, 'id' | 'nickname' | 'header'>
  first: Message
  last: Message
}
type NoticeText<In extends keyof Chats> = Extract<Chats[In]['notice']['flag'], string>
/** Changes to a message, or a notice that says why it can't be sent or accepted. */
type Outcome<In extends keyof Chats> = Partial<Pick<Message, 'title' | 'content'>> | NoticeText<In>

const participants = table<Participant>('seats', 'personId', 'sessionId')
const messages = table<Message>('messages', 'sessionId')
const FILE_DELETED = '[文件已删除]'
const PAPER_URLS = /\/uploads\/papers\/[^",\\]+/g
// The user's private files are deleted with the account.
beforeAccountDeletion((me) => {
  for (const { sessionId } of participants.find({ personId: me.id }))
    for (const { id, content } of messages.find({ sessionId })) {
      const rest = content.replace(PAPER_URLS, (address) => (ownPaper(address, me) ? '' : address))
      // The title of a résumé is its owner's name.
      const removed = { flag: 0, title: FILE_DELETED, content: FILE_DELETED }
      if (rest !== content) messages.change(id, rest ? { content: rest } : removed)
    }
})
const MESSAGES_PER_PAGE = 40
export const CONVERSATIONS_PER_PAGE = 100
/** Maximum number of conversations in which a user can write to the same person without an answer. */
const MAX_UNANSWERED = 10
/** Maximum number of conversations that a user can open with the same person without an answer. */
const MAX_OPENED = 100
const NOT_ACCEPTED = '对方目前不接受新的联系'
const HAS_MESSAGES = between(1, Number.MAX_SAFE_INTEGER)

/**
 * Returns the first `size` records of `found`, converted by `show`. If `found` has more, the last one is marked with
 * `hasOlder`.
 */
export function pageWithHasOlder<T, Shown extends object>(
  size: number,
  found: T[],
  show: (record: T) => Shown | undefined,
) {
  const page = found.slice(0, size).flatMap((record) => show(record) ?? []) as (Shown & { hasOlder?: true })[]
  if (found.length > size && page.length) page.push({ ...page.pop()!, hasOlder: true })
  return page
}

export type ChatPush = Pick<PushMessage, 'title' | 'text' | 'payload' | 'keepsText'>

/** Functions that load a mini-app's conversations for the host app's chat list, by the number of the mini-app. */
export const hostLists = new Map<
  number,
  (me: Person, myType: number, yourType: number, newer?: number) => HostChatListFrame
>()
export const HOST_LIST = '/vaxi-api/vjapp/ws/chatList/:phone/:myType/:yourType/:objectType'

export function refreshHostList(personId: string, objectType: number) {
  pushList(`host ${objectType}`, personId, HOST_LIST, ([, myType, yourType, type]) => {
    const me = people.get(personId)
    return me && Number(type) === objectType
      ? hostLists.get(objectType)?.(me, Number(myType), Number(yourType))
      : undefined
  })
}

interface ConversationOptions<Entry extends HostChatListEntry = HostChatListEntry> {
  area: Area
  /** Number of the mini-app in the host app's chat list. */
  objectType: number
  /** Returns the phone number that the receiver gets with this message, if any. */
  phoneWith?(message: Message): string | undefined
  /**
   * Whether push messages stay on each phone until the conversation is opened there, as relatives may use the same
   * account.
   */
  staysOnPhones?: boolean
  row(conversation: Conversation): Entry
}

export const haveConversation = (area: Area, personId: string, peerId: string) =>
  Boolean(participants.first({ area, personId, peerId }))
const hasSent = (fromId: string, sessionId: string, flag?: number) =>
  Boolean(messages.first({ sessionId, fromId, flag }))

/** Conversations in which the other user hasn't written anything. */
const unanswered = ({ area, personId, peerId }: Pick<Participant, 'area' | 'personId' | 'peerId'>) =>
  participants
    .find({ area, personId, peerId }, { newest: true, limit: MAX_OPENED })
    .filter(({ sessionId }) => !hasSent(peerId, sessionId))
const hasTooManyUnanswered = (unanswered: Participant[]) =>
  unanswered.filter(({ lastAt }) => lastAt).length >= MAX_UNANSWERED

export const hasWritten = (
  side: Pick<Participant, 'area' | 'personId' | 'myType' | 'peerId' | 'yourType'> &
    Partial<Pick<Participant, 'operationId'>>,
  flags: number[],
): boolean =>
  participants.find(side).some(({ sessionId }) => flags.some((flag) => hasSent(side.personId, sessionId, flag)))

/** The conversations of a mini-app, which also appear in the host app's chat list. */
export function conversations<Entry extends HostChatListEntry>({
  area,
  objectType,
  phoneWith,
  staysOnPhones,
  row,
}: ConversationOptions<Entry>) {
  /** Marks the unread messages as read and returns them. */
  function read({ id, sessionId, personId: toId }: Participant): Message[] {
    // The entry is missing if the account was deleted in the meantime.
    const unread = participants.get(id)?.unread
    if (!unread) return []
    participants.change(id, { unread: 0 })
    if (!staysOnPhones) removePushMessages(id)
    return messages
      .find({ sessionId, toId, isRead: false }, { newest: true, limit: unread })
      .map((message) => messages.change(message.id, { isRead: true })!)
      .reverse()
  }

  /**
   * Returns a function that loads a page of conversations, newest first. It skips the first `newer` ones. 0 as `myType`
   * or `yourType` means all roles.
   */
  const rowsWith =
    <Shown extends object>(show: (conversation: Conversation) => Shown) =>
    ({ id: personId }: { id: string }, myType: number, yourType: number, newer = 0) =>
      pageWithHasOlder(
        CONVERSATIONS_PER_PAGE,
        participants.find(
          { area, personId, myType: myType || undefined, yourType: yourType || undefined, lastAt: HAS_MESSAGES },
          { by: 'lastAt', newest: true, limit: CONVERSATIONS_PER_PAGE + 1, offset: newer },
        ),
        (participant) => {
          const [{ sessionId, peerId: id }, peer] = [participant, authorOf(participant.peerId)]
          const [first, last] = [messages.first({ sessionId })!, messages.first({ sessionId }, { newest: true })!]
          return show({ participant, peer: { ...peer, id }, first, last })
        },
      )
  const rows = rowsWith(row)
  hostLists.set(objectType, rows)

  return {
    rows,
    rowsWith,
    refreshHost: (personId: string) => refreshHostList(personId, objectType),
    /** Returns the user's entry for a conversation. Creates the conversation if there is none. */
    session(me: Person, myType: number, peerId: unknown, yourType: number, operationId = ''): Participant {
      const id = personIdOf(peerId)
      if (id === me.id) throw new Refusal('当前信息为自己')
      const side = { area, personId: me.id, myType, peerId: id, yourType, operationId }
      const known = participants.first(side)
      if (known?.lastAt) return known
      if (!people.get(id)) throw new Refusal('该用户不存在')
      const silent = unanswered(side)
      if (hasTooManyUnanswered(silent) || (!known && silent.length >= MAX_OPENED))
        throw new Refusal('对方还没有回复您，请耐心等待')
      if (known) return known
      const mine = participants.add({ ...side, sessionId: '', unread: 0, lastAt: 0 })
      participants.add({
        ...mine,
        id: undefined,
        personId: id,
        myType: yourType,
        peerId: me.id,
        yourType: myType,
        sessionId: mine.id,
      })
      return participants.change(mine.id, { sessionId: mine.id })!
    },
    findParticipant: (personId: string, peerId: string) => participants.first({ area, personId, peerId }),
    /** Returns the user's entry for a conversation. Throws a refusal if the user doesn't take part in it. */
    participantIn(me: Person, sessionId: unknown): Participant {
      const participant = participants.first({ sessionId: String(sessionId), personId: me.id })
      if (!participant) throw new Refusal('会话不存在')
      return participant
    },
    /** A user's conversations, including those without messages. */
    participantsOf: (personId: string, page: { limit: number; offset?: number }) =>
      participants.find({ area, personId }, { by: 'lastAt', newest: true, ...page }),
    latestMessages: (sessionId: string, page: { limit: number; offset?: number }) =>
      messages.find({ sessionId }, { newest: true, ...page }),
    read,
    messages: (sessionId: string, flag: number) => messages.find({ sessionId, flag }),
    messagesBetween: (sessionId: string, from: number, to: number) =>
      messages.find({ sessionId, createdAt: between(from, to) }),
    add(participant: Participant, known: Data, createdAt = Date.now()): Message {
      const { flag = 0, title = '', content = '', isAgree, ...more } = known
      const { sessionId, personId: fromId, peerId: toId } = participant
      const message = messages.add({
        sessionId,
        fromId,
        toId,
        flag,
        createdAt,
        more,
        isRead: false,
        title: String(title),
        content: String(content),
        // A new request is always open, whatever the sender claims.
        ...(isAgree !== undefined && { isAgree: 0 }),
      })
      for (const side of participants.find({ sessionId })) {
        // Writing marks the other user's messages as read.
        if (side.personId === fromId) read(side)
        const unread = side.personId === toId ? side.unread + 1 : 0
        participants.change(side.id, { lastAt: message.createdAt, unread })
      }
      const phone = phoneWith?.(message)
      if (phone) sharePhone(fromId, toId, phone)
      return message
    },
    pushToPeer({ id: about, personId }: Participant, { title, text, payload, keepsText }: ChatPush) {
      const { unread } = participants.get(about)!
      pushMessage(personId, title, text, payload, { about, unread, keepsText })
    },
    hasSent,
    latestFrom: (fromId: string, sessionId: string) => messages.first({ sessionId, fromId }, { newest: true }),
    /** Ids of the users to whom a user in this role has sent a message of this kind. */
    peersWrittenTo: (fromId: string, myType: number, flag: number) =>
      participants
        .find({ area, personId: fromId, myType })
        .filter(({ sessionId }) => hasSent(fromId, sessionId, flag))
        .map(({ peerId }) => peerId),
    /** The number of unread messages. Without `yourType`, from users in all roles. */
    unread: (personId: string, myType: number, yourType?: number) =>
      participants.sum('unread', { area, personId, myType, yourType }),
  }
}

interface TalkOptions<In extends keyof Chats> extends ConversationOptions {
  area: In
  /** The part of the socket URLs before "chatLog" and "chatList". */
  root: string
  /** Converts a conversation for the mini-app's own chat list. By default, `row` does this. */
  ownRow?(conversation: Conversation): Chats[In]['row']
  /** Whether a user may write to somebody with whom they have no messages yet. By default, everybody may. */
  mayWriteFirst?(sender: Participant): boolean
  /** Converts a message for the user who sees it. */
  message(message: Message, viewer: Participant): Chats[In]['message']
  /** Returns changes to a message before it is stored, or a notice if it can't be sent. */
  prepare?(draft: Data, sender: Participant): Outcome<In>
  /** Returns changes to a request when it is accepted, or a notice if that isn't possible. */
  accept?(offer: Message): Outcome<In>
  noticesAfter?(message: Message): { to: string; text: NoticeText<In> }[]
  /** Returns the push message for the receiver. Some messages need none. */
  pushFor?(receiver: Participant, message: Message): ChatPush | undefined
  /** Returns a notice to show below the messages when the user opens the conversation. */
  greet?(viewer: Participant): Chats[In]['notice'] | undefined
}

/** Conversations between users of a mini-app, with their sockets. */
export function talk<In extends keyof Chats>(options: TalkOptions<In>) {
  const { root, message: shown, ownRow, prepare, accept, noticesAfter, pushFor, greet, ...place } = options
  const { area, mayWriteFirst } = place
  const LOG_PATH = root + 'chatLog/:me/:sessionId'
  const LIST_PATH = root + 'chatList/:me/:myType/:yourType'
  const store = conversations(place)
  const { add, read, refreshHost } = store
  const rows = store.rowsWith<object>(ownRow ?? place.row)

  const haveTalked = ({ personId, myType, peerId, yourType }: Participant) =>
    Boolean(participants.first({ area, personId, myType, peerId, yourType, lastAt: HAS_MESSAGES }))
  const mayWrite = (sender: Participant) => !mayWriteFirst || haveTalked(sender) || mayWriteFirst(sender)
  /** Like `session`, but refuses conversations in which the user may not write. */
  function openConversation(...users: Parameters<typeof store.session>): Participant {
    const participant = store.session(...users)
    if (!mayWrite(participant)) throw new Refusal(NOT_ACCEPTED)
    return participant
  }

  function refreshLists(personId: string) {
    pushList(area, personId, LIST_PATH, ([, myType, yourType]) =>
      rows({ id: personId }, Number(myType), Number(yourType)),
    )
    refreshHost(personId)
  }
  const sendNotice = (personId: string, sessionId: string, frame: object) =>
    push(personId, LOG_PATH, ([, id]) => (id === sessionId ? frame : undefined))
  function broadcastMessage(message: Message) {
    for (const participant of participants.find({ sessionId: message.sessionId }))
      sendNotice(participant.personId, participant.sessionId, shown(message, participant))
  }

  /** A page of messages, oldest first. Skips the `newer` newest ones, which the client already has. */
  function history(viewer: Participant, newer = 0) {
    const { sessionId } = viewer
    const found = messages.find({ sessionId }, { newest: true, limit: MESSAGES_PER_PAGE + 1, offset: newer })
    return pageWithHasOlder(MESSAGES_PER_PAGE, found, (message) => shown(message, viewer)).reverse()
  }

  /** Marks messages as read on the phone with this session, and shows this to both users. */
  function markSeen(participant: Participant, token: string) {
    removePushMessages(participant.id, token)
    const messages = read(participant)
    if (!messages.length) return
    messages.forEach(broadcastMessage)
    refreshLists(participant.personId)
  }

  function sendMessage(participant: Participant, known: Data): Message {
    const { sessionId, personId: fromId, peerId } = participant
    // Show both users that the earlier messages were read.
    read(participant).forEach(broadcastMessage)
    const peerBefore = participants.first({ sessionId, personId: peerId })
    const message = add(participant, known)
    broadcastMessage(message)
    for (const { to, text } of noticesAfter?.(message) ?? []) sendNotice(to, sessionId, { flag: text })
    refreshLists(fromId)
    refreshLists(peerId)
    if (!peerBefore) return message
    const push = pushFor?.(peerBefore, message)
    if (push) store.pushToPeer(peerBefore, push)
    const isHere = ([, id]: string[]) => id === sessionId
    afterDelivery(peerId, LOG_PATH, isHere, ({ token }) => markSeen(peerBefore, token))
    return message
  }
  function receiveMessage(participant: Participant, { flag, ...more }: Data) {
    const frame: Data = { ...more, flag: Number(flag) || 0 }
    const { sessionId, personId: fromId } = participant
    if (!people.get(participant.peerId)) return sendNotice(fromId, sessionId, { flag: '对方已注销' })
    if (!participants.get(participant.id)!.lastAt) {
      // The other user may have withdrawn the offer since the conversation was opened.
      if (!mayWrite(participant)) return sendNotice(fromId, sessionId, { flag: NOT_ACCEPTED })
      // The user may have opened many conversations with the same person before writing.
      if (hasTooManyUnanswered(unanswered(participant))) return
    }
    const change = prepare?.(frame, participant) ?? {}
    if (typeof change === 'string') return sendNotice(fromId, sessionId, { flag: change })
    sendMessage(participant, { ...frame, ...change })
  }
  function answer(participant: Participant, { id, isAgree }: Data) {
    const { sessionId, personId } = participant
    const offer = messages.get(String(id))
    if (offer?.toId !== personId || offer.sessionId !== sessionId || ![1, 2].includes(isAgree)) return
    // The request was already answered, perhaps on a connection that was lost. Send the result again.
    if (offer.isAgree) return sendNotice(personId, sessionId, shown(offer, participant))
    if (offer.isAgree === undefined) return
    const change = isAgree === 1 ? (accept?.(offer) ?? {}) : {}
    if (typeof change === 'string') return sendNotice(personId, sessionId, { flag: change })
    broadcastMessage(messages.change(offer.id, { ...change, isAgree })!)
  }

  socket(LIST_PATH, ({ me, params: [id, myType, yourType], send }) => {
    if (id !== userIdIn(area, me.id)) return false
    send(rows(me, Number(myType), Number(yourType)))
    return {
      message({ older }) {
        if (Number.isInteger(older)) send({ older: rows(me, Number(myType), Number(yourType), Math.max(0, older)) })
      },
    }
  })
  const latest = new Map<string, object>()
  socket(LOG_PATH, (connection) => {
    const { me, params, device, token, send } = connection
    const [id, sessionId] = params
    const participant = participants.first({ sessionId, personId: me.id })
    if (id !== userIdIn(area, me.id) || !participant) return false
    send(history(participant))
    const greeting = greet?.(participant)
    if (greeting) send(greeting)
    connection.afterDelivery(() => markSeen(participant, token))
    const phone = `${device} ${participant.id}`
    latest.set(phone, connection)
    return {
      message(frame) {
        // The phone has a newer connection, on which it sends missing messages again.
        if (latest.get(phone) !== connection) return connection.close()
        if (Number.isInteger(frame.older)) send({ older: history(participant, Math.max(0, frame.older)) })
        else if (frame.id) answer(participant, frame)
        else receiveMessage(participant, frame)
      },
      closed() {
        if (latest.get(phone) === connection) latest.delete(phone)
      },
    }
  })
  return { ...store, openConversation, sendMessage, sendNotice, refreshLists, markSeen }
}
