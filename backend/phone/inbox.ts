import type { PushPayload } from 'contract/vj/push'
import type { Context, Hono } from 'hono'
import type { Data } from '../shared/request/area'
import { readData } from '../shared/request/body'
import { originOf } from '../shared/request/device'
import { isOpenSession, sessionIdOf, tokenFromCookies } from '../shared/request/sessions'
import { socket, type SocketConnection } from '../shared/request/sockets'
import {
  afterCommit,
  asSideEffect,
  between,
  convertRecords,
  newId,
  oneOf,
  table,
  transaction,
  type Row,
} from '../shared/store'
import { expiringMap } from '../shared/store/expiring-map'
import { delayedJob } from '../shared/time/jobs'
import { pushKeys, validSubscription, wakePhone, type Subscription } from './web-push'

/** Open connections, by device. */
const connections = new Map<string, Set<SocketConnection>>()
const MAX_WAITING = 20

/** Text messages that haven't arrived yet, by device. They aren't stored, as they contain codes. */
const waitingTexts = expiringMap<object[]>(24 * 3600_000)

export function sendSms(device: string, text: string) {
  const sms = { kind: 'sms', text: `【Novaru】${text}` }
  waitingTexts.set(device, [...(waitingTexts.get(device) ?? []), sms].slice(-MAX_WAITING))
  connections.get(device)?.forEach((connection) => sendTexts(connection, [sms]))
}
function sendTexts({ device, send, afterDelivery }: SocketConnection, texts: object[]) {
  if (!texts.length) return
  texts.forEach(send)
  afterDelivery(() => {
    const others = waitingTexts.get(device)?.filter((text) => !texts.includes(text))
    if (others?.length) waitingTexts.set(device, others)
    else waitingTexts.delete(device)
  })
}

/** A phone and the user who is logged in there. After another login, it has a new id. */
interface Phone extends Row {
  personId: string
  device: string
  sessionId: string
  /** Set if the phone shows notifications while the app is closed. */
  subscription?: Subscription
  /** When the phone was last woken, in ms. */
  wokenAt?: number
}
const phones = table<Phone>('phones', 'personId', 'device', 'sessionId')
const isLoggedIn = ({ sessionId }: Phone) => isOpenSession(sessionId)
const phoneWith = (token: string) => phones.first({ sessionId: sessionIdOf(token) ?? '' })

interface PushContent {
  title: string
  text: string
  payload: PushPayload
  /** Text that the phone reads aloud when the message arrives. */
  aloud?: string
  /** Number of unread messages, if it is about a conversation. */
  unread?: number
}
export interface PushMessage extends PushContent {
  /**
   * The subject, such as the id of an order or a conversation. Phones show one message about each subject: the newest
   * replaces the earlier one. By default, each message has its own subject.
   */
  about?: string
  /** Whether phones that already have a message about the subject don't get this one. */
  isFirstOnly?: boolean
  /** Whether an earlier text about the subject stays, as this one only stands for a picture, for example. */
  keepsText?: boolean
}
/** A phone's message about one subject. It is kept after its arrival, as it may have to be removed there. */
interface StoredPush extends PushContent, Row {
  personId: string
  phoneId: string
  about: string
  isReceived: boolean
  /**
   * Set until the phone has shown the message or was woken for it. Later messages about the subject keep this id of the
   * first one, so that they don't delay the wake-up.
   */
  wakeId?: string
}
const pushes = table<StoredPush>('push_messages', 'personId', 'phoneId', 'about', 'wakeId')
/** How long a message is kept, in ms. */
const MAX_AGE = 30 * 24 * 3600_000

// Earlier versions have stored messages without a subject.
convertRecords(() => {
  for (const push of pushes.find()) {
    const { id, about, isReceived, hasWoken } = push as StoredPush & { hasWoken?: boolean }
    if (about && hasWoken === undefined) continue
    const wakeId = isReceived || hasWoken ? undefined : id
    pushes.change(id, { about: about || id, wakeId, hasWoken: undefined } as Partial<StoredPush>)
  }
})
/** Changes the subjects of stored messages. Phones that already show them get the newest one again, without ringing. */
export const convertSubjects = (subjectOf: (push: StoredPush) => string | undefined) =>
  convertRecords(() => {
    for (const push of pushes.find({}, { newest: true })) {
      const [{ id, phoneId }, about] = [push, subjectOf(push)]
      if (!about) continue
      if (pushes.first({ phoneId, about })) pushes.remove({ id })
      else pushes.change(id, { about, isReceived: false })
    }
  })

/** Maximum number of phones that get a user's push messages. */
const MAX_PHONES = 20

/** Sends the user's push messages to this phone from now on, and no longer those of its previous user. */
export function linkPhone(personId: string, token: string, device: string) {
  const sessionId = sessionIdOf(token)
  if (!device || !sessionId || phones.first({ device, sessionId })) return
  asSideEffect(() => {
    // iPhones delete the cookie with the device's id after a week, but not the session.
    const known = phoneWith(token)
    const oldest = known ? [] : phones.find({ personId }, { newest: true, offset: MAX_PHONES - 1 })
    for (const { id } of [...phones.find({ device }), ...oldest]) {
      phones.remove({ id })
      pushes.remove({ phoneId: id })
    }
    if (known) phones.change(known.id, { device })
    else phones.add({ personId, device, sessionId })
  })
}

/** How long the open app has time to show a message before the phone is woken, in ms. */
const WAKE_DELAY_MS = 2000
/** Minimum time between two wake-ups of a phone, in ms. */
const WAKE_INTERVAL_MS = 10_000
const wakeLater = delayedJob<string>('push message: not shown yet', (wakeId) => {
  const phone = phones.get(pushes.first({ wakeId })?.phoneId ?? '')
  if (!phone?.subscription || !isLoggedIn(phone)) return
  const pause = (phone.wokenAt ?? 0) + WAKE_INTERVAL_MS - Date.now()
  if (pause > 0) return wakeLater(wakeId, pause)
  // The phone fetches all waiting messages at once.
  for (const { id } of pushes.find({ phoneId: phone.id, isReceived: false })) pushes.change(id, { wakeId: undefined })
  phones.change(phone.id, { wokenAt: Date.now() })
  afterCommit(() => void wake(phone).catch(console.error))
})
async function wake({ id, subscription }: Phone) {
  if (await wakePhone(subscription!)) return
  const isCurrent = phones.get(id)?.subscription?.endpoint === subscription!.endpoint
  if (isCurrent) phones.change(id, { subscription: undefined })
}

const sendFrame = (phone: Phone | undefined, frame: object) =>
  connections.get(phone?.device ?? '')?.forEach(({ send }) => send(frame))
const frameOf = ({ id, title, text, payload, aloud, about, unread = 1, createdAt: sentAt }: StoredPush) => {
  const titleWithNumber = unread > 1 ? `${title}（${unread}条新消息）` : title
  return { kind: 'push', id, title: titleWithNumber, text, payload, aloud, about, unread, sentAt }
}
/** Replaces the phone's message about the same subject. It needs a new id, as the phone may just confirm the old one. */
function replacePush(phone: Phone, push: Omit<StoredPush, 'createdAt' | 'phoneId' | 'isReceived'>) {
  pushes.remove({ phoneId: phone.id, about: push.about })
  sendFrame(phone, frameOf(pushes.add({ ...push, phoneId: phone.id, isReceived: false })))
}

const loggedInPhones = (personId: string) => phones.find({ personId }).filter(isLoggedIn)
/** Sends a push message to all phones on which the user is logged in. */
export function sendPush(personId: string, { isFirstOnly, keepsText, ...message }: PushMessage) {
  asSideEffect(() => {
    pushes.remove({ createdAt: between(0, Date.now() - MAX_AGE) })
    for (const phone of loggedInPhones(personId)) {
      const id = newId()
      const { about = id } = message
      const earlier = pushes.first({ phoneId: phone.id, about })
      if (earlier && isFirstOnly) continue
      const text = earlier && keepsText ? earlier.text : message.text
      // This phone may still show messages that were read on another one.
      const unread = message.unread && Math.max(message.unread, (earlier?.unread ?? 0) + 1)
      const wakeId = earlier?.wakeId ?? id
      replacePush(phone, { ...message, id, personId, about, text, unread, wakeId })
      if (phone.subscription) wakeLater(wakeId, WAKE_DELAY_MS)
    }
  })
}
/** Changes what phones show about a subject, without ringing. With `oldText`, only changes messages with this text. */
export function changePushes(about: string, content: Pick<PushContent, 'title' | 'text' | 'unread'>, oldText?: string) {
  asSideEffect(() => {
    for (const push of pushes.find({ about, text: oldText })) {
      const phone = phones.get(push.phoneId)!
      const changed = { ...push, ...content, id: newId() }
      const isSame = push.title === changed.title && push.text === changed.text && push.unread === changed.unread
      if (!isSame && isLoggedIn(phone)) replacePush(phone, changed)
    }
  })
}
/** Removes the push message about a subject from all phones, or only from the one with this session. */
export function withdrawPushes(about: string, token?: string) {
  const phoneId = token === undefined ? undefined : (phoneWith(token)?.id ?? '')
  const withdrawn = pushes.find({ about, phoneId })
  asSideEffect(() => pushes.remove({ about, phoneId }))
  for (const push of withdrawn) sendFrame(phones.get(push.phoneId), { kind: 'over', about })
}

/** The subjects of news begin with this. */
const NEWS = 'news: '
/** Shows news in the user's open apps, in place of earlier news with the same title. Closed phones never get them. */
export function sendNews(personId: string, news: Pick<PushContent, 'title' | 'text' | 'payload'>) {
  const frame = { kind: 'push', ...news, id: newId(), about: NEWS + news.title, sentAt: Date.now() }
  for (const phone of loggedInPhones(personId)) sendFrame(phone, frame)
}

/** Maximum number of subjects that a phone can ask about in a frame, as each can get an answer. */
const MAX_SHOWN = 100
const listOf = (value: unknown) => (Array.isArray(value) ? value.map(String) : [])
/**
 * Processes a frame from a phone and returns the answers. The phone asks for waiting push messages with the subjects
 * (`shown`) whose messages it still shows. It confirms those that it has shown (`received`) or read aloud (`heard`).
 */
function answer(phoneId: string, { shown, received, heard }: Data): object[] {
  for (const { id } of pushes.find({ phoneId, id: oneOf(listOf(heard)) })) pushes.change(id, { aloud: undefined })
  for (const { id } of pushes.find({ phoneId, id: oneOf(listOf(received)) }))
    pushes.change(id, { isReceived: true, wakeId: undefined })
  if (!Array.isArray(shown)) return []
  const current = new Set(pushes.find({ phoneId }).map(({ about }) => about))
  const over = listOf(shown.slice(0, MAX_SHOWN)).filter((about) => !current.has(about) && !about.startsWith(NEWS))
  return [
    ...over.map((about) => ({ kind: 'over', about })),
    ...pushes.find({ phoneId, isReceived: false }).map(frameOf),
  ]
}

socket(
  '/phone/inbox',
  (connection) => {
    const { device, token, send } = connection
    const deviceConnections = connections.get(device) ?? new Set()
    connections.set(device, deviceConnections.add(connection))
    const known = phoneWith(token)
    if (known) linkPhone(known.personId, token, device)
    sendTexts(connection, waitingTexts.get(device) ?? [])
    return {
      message: (frame) => answer(phones.find({ device }).find(isLoggedIn)?.id ?? '', frame).forEach(send),
      closed() {
        deviceConnections.delete(connection)
        if (!deviceConnections.size) connections.delete(device)
      },
    }
  },
  { guest: true },
)

/** Returns the phone that sends the request if its user is logged in there. */
const phoneOf = ({ req }: Context) => phoneWith(tokenFromCookies(req.header('cookie')) ?? '')

/** Health, dating and emergencies are private, and others may see the notification. */
const PRIVATE_TYPES: PushPayload['type'][] = ['9', '10', '12', '16', '17']
const isPrivate = ({ title, payload }: Pick<PushContent, 'title' | 'payload'>) =>
  title === '请马上求助' ||
  PRIVATE_TYPES.includes(payload.type) ||
  (payload.type === '3' && ['zvra', 'lnq'].includes(payload.area ?? ''))

/** Lets the service worker show push messages while the app is closed. */
export function notifications(app: Hono) {
  app.get('/phone/push-key', (context) => context.json({ key: transaction(pushKeys).publicKey }))
  app.post('/phone/subscription', async (context) => {
    const { subscription } = await readData(context)
    const phone = phoneOf(context)
    if (phone)
      phones.change(phone.id, {
        subscription: subscription ? validSubscription(subscription, originOf(context)) : undefined,
      })
    return context.json({})
  })
  // The service worker sends the same frames as the app, which has a socket.
  app.post('/phone/pushes', async (context) => {
    const frame = await readData(context)
    const answers = transaction(() => answer(phoneOf(context)?.id ?? '', frame)) as ReturnType<typeof frameOf>[]
    const hidden = (unread: number) => ({ title: 'Novaru', text: `您有${unread > 1 ? unread : '一'}条新消息` })
    return context.json(
      answers.map((push) => (push.payload && isPrivate(push) ? { ...push, ...hidden(push.unread) } : push)),
    )
  })
}
