import { Refusal, type Data } from './area'
import { idOn, people, personBy, type Area, type Person } from './people'
import { isOpen, push, socket } from './sockets'
import { table, type Row } from './store'

/** One side of a conversation: a row in the list of the person who sits there. */
export interface Seat extends Row {
  sessionId: string
  area: string
  personId: string
  /** In which of their roles each takes part, as the mini-app counts them. */
  myType: number
  peerId: string
  yourType: number
  /** What the conversation is about. */
  operationId: string
  unread: number
  /** When the last message came; 0 before the first. */
  lastAt: number
}
export interface Message extends Row {
  sessionId: string
  fromId: string
  toId: string
  flag: number | string
  title: string
  content: string
  /** An offer that the receiver answers: 0 waits, 1 accepted, 2 refused. */
  isAgree?: number
  isRead: boolean
  /** What else its kind carries. */
  more: Data
}
export interface Conversation {
  seat: Seat
  peer: Person
  last: Message
}

const seats = table<Seat>('seats', 'personId', 'sessionId')
const messages = table<Message>('messages', 'sessionId')

/** The host's lists of every mini-app's conversations, by its number for the mini-app. */
export const hostLists = new Map<number, (me: Person, myType: number, yourType: number) => unknown>()
export const HOST_LIST = '/vaxi-api/vjapp/ws/chatList/:phone/:myType/:yourType/:objectType'

interface Manner {
  area: Area
  /** Keeps apart mini-apps that share an area's ids. */
  name?: string
  /** Address of the two sockets, up to "chatLog" and "chatList". */
  root: string
  /** This mini-app's number in the host's lists. */
  objectType: number
  message(message: Message): object
  row(conversation: Conversation): object
  /** What accepting an offer changes in its message; a text instead is sent to the one who still lacks something. */
  accept?(offer: Message): Partial<Message> | string
  /** Told to the receiver of such a message in place of the message itself. */
  notes?: Record<string, string>
}

/** Conversations between two people of one mini-app, with their sockets. */
export function talk({ area, name = area, root, objectType, message: shown, row, accept, notes = {} }: Manner) {
  const LOG = root + 'chatLog/:me/:sessionId'
  const LIST = root + 'chatList/:me/:myType/:yourType'

  /** Newest first. The type 0 stands for all roles. */
  const conversations = (personId: string, myType: number, yourType: number): Conversation[] =>
    seats
      .find(
        { area: name, personId, ...(myType && { myType }), ...(yourType && { yourType }) },
        { by: 'lastAt', newest: true },
      )
      .filter(({ lastAt }) => lastAt)
      .map((seat) => ({
        seat,
        peer: people.get(seat.peerId)!,
        last: messages.first({ sessionId: seat.sessionId }, { newest: true })!,
      }))
      .filter(({ peer }) => peer)
  const rows = (me: { id: string }, myType: number, yourType: number) => conversations(me.id, myType, yourType).map(row)

  function refreshLists(personId: string) {
    push(personId, LIST, ([, myType, yourType]) => rows({ id: personId }, Number(myType), Number(yourType)))
    push(personId, HOST_LIST, ([, myType, yourType, type]) =>
      Number(type) === objectType ? rows({ id: personId }, Number(myType), Number(yourType)) : undefined,
    )
  }
  const tell = (personId: string, sessionId: string, frame: object) =>
    push(personId, LOG, ([, id]) => (id === sessionId ? frame : undefined))
  function spread(message: Message) {
    for (const personId of [message.fromId, message.toId]) tell(personId, message.sessionId, shown(message))
  }

  function add(seat: Seat, known: Data): Message {
    const { flag = 0, title = '', content = '', isAgree, ...more } = known
    const { sessionId, personId: fromId, peerId: toId } = seat
    const message = messages.add({
      ...{ sessionId, fromId, toId, flag, title: String(title), content: String(content), isRead: false, more },
      // An offer begins unanswered, whatever its sender says.
      ...(isAgree !== undefined && { isAgree: 0 }),
    })
    for (const { id, personId, unread } of seats.find({ sessionId })) {
      // Who writes has read what came before.
      seats.change(id, { lastAt: message.createdAt, unread: personId === toId ? unread + 1 : 0 })
    }
    return message
  }
  function read(seat: Seat) {
    seats.change(seat.id, { unread: 0 })
    for (const { id } of messages.find({ sessionId: seat.sessionId, toId: seat.personId, isRead: false })) {
      spread(messages.change(id, { isRead: true })!)
    }
  }
  function answer(me: Person, { id, isAgree }: Data) {
    const offer = messages.get(String(id))
    if (offer?.toId !== me.id || offer.isAgree !== 0 || ![1, 2].includes(isAgree)) return
    const change = isAgree === 1 ? (accept?.(offer) ?? {}) : {}
    if (typeof change === 'string') return tell(me.id, offer.sessionId, { flag: change })
    spread(messages.change(offer.id, { ...change, isAgree })!)
  }

  socket(LIST, ({ me, params: [id, myType, yourType], send }) => {
    if (id !== idOn(area, me.id)) return false
    send(rows(me, Number(myType), Number(yourType)))
  })
  socket(LOG, ({ me, params: [id, sessionId], send }) => {
    const seat = seats.first({ sessionId, personId: me.id })
    if (id !== idOn(area, me.id) || !seat) return false
    send(messages.find({ sessionId }).map(shown))
    read(seat)
    refreshLists(me.id)
    return {
      message(frame) {
        if (frame.id) return answer(me, frame)
        const message = add(seat, frame)
        const note = notes[String(message.flag)]
        if (note) tell(seat.peerId, sessionId, { flag: note })
        spread(message)
        const peerSeat = seats.first({ sessionId, personId: seat.peerId })
        if (peerSeat && isOpen(seat.peerId, LOG, ([, id]) => id === sessionId)) read(peerSeat)
        refreshLists(me.id)
        refreshLists(seat.peerId)
      },
    }
  })
  hostLists.set(objectType, rows)

  return {
    /** The same from both sides; it begins with the first question for it. */
    session(me: Person, myType: number, peerId: unknown, yourType: number, operationId = ''): Seat {
      const peer = personBy(peerId)
      if (!peer || peer.id === me.id) throw new Refusal(peer ? '当前信息为自己' : '该用户不存在')
      const side = { area: name, personId: me.id, myType, peerId: peer.id, yourType, operationId }
      const known = seats.first(side)
      if (known) return known
      const mine = seats.add({ ...side, sessionId: '', unread: 0, lastAt: 0 })
      seats.add({
        ...mine,
        id: undefined,
        personId: peer.id,
        myType: yourType,
        peerId: me.id,
        yourType: myType,
        sessionId: mine.id,
      })
      return seats.change(mine.id, { sessionId: mine.id })!
    },
    /** The caller's side of a conversation; nobody else has one. */
    seat(me: Person, sessionId: unknown): Seat {
      const seat = seats.first({ sessionId: String(sessionId), personId: me.id })
      if (!seat) throw new Refusal('会话不存在')
      return seat
    },
    messages: (sessionId: string) => messages.find({ sessionId }),
    add,
    unread: (personId: string, myType: number) =>
      seats.find({ area: name, personId, myType }).reduce((sum, { unread }) => sum + unread, 0),
  }
}
