import type { PushPayload } from 'contract/vj/push'
import type { Context, Hono } from 'hono'
import type { Data } from '../shared/request/area'
import { readData } from '../shared/request/body'
import { deviceFromCookies, originOf } from '../shared/request/device'
import { isOpenSession, sessionIdOf, tokenFromCookies } from '../shared/request/sessions'
import { socket, type SocketConnection } from '../shared/request/sockets'
import { afterCommit, asSideEffect, between, oneOf, table, transaction, type Row } from '../shared/store'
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
}
const phones = table<Phone>('phones', 'personId', 'device', 'sessionId')
const isLoggedIn = ({ sessionId }: Phone) => isOpenSession(sessionId)

interface PushMessage {
  title: string
  text: string
  payload: PushPayload
  /** Text that the phone reads aloud when the message arrives. */
  aloud?: string
  /** Id of the record that the message is about. */
  about?: string
}
/**
 * A push message for one phone. If it is about a record, it is kept after its arrival, as it may have to be removed
 * there.
 */
interface StoredPush extends PushMessage, Row {
  personId: string
  phoneId: string
  isReceived: boolean
  /** Whether the phone was woken to fetch it. */
  hasWoken: boolean
}
const pushes = table<StoredPush>('push_messages', 'personId', 'phoneId', 'about')
/** How long a message waits for a phone, in ms. */
const MAX_AGE = 30 * 24 * 3600_000

/** Maximum number of phones that get a user's push messages. */
const MAX_PHONES = 20

/** Sends the user's push messages to this phone from now on, and no longer those of its previous user. */
export function linkPhone(personId: string, token: string, device: string) {
  const sessionId = sessionIdOf(token)
  if (!device || !sessionId || phones.first({ device, sessionId })) return
  asSideEffect(() => {
    const oldest = phones.find({ personId }, { newest: true, offset: MAX_PHONES - 1 })
    for (const { id } of [...phones.find({ device }), ...phones.find({ sessionId }), ...oldest]) {
      phones.remove({ id })
      pushes.remove({ phoneId: id })
    }
    phones.add({ personId, device, sessionId })
  })
}

/** How long the open app has time to show a message before the phone is woken, in ms. */
const WAKE_DELAY_MS = 2000
const wakeLater = delayedJob<string>('push message: not shown yet', (id) => {
  const push = pushes.first({ id, isReceived: false, hasWoken: false })
  const phone = phones.get(push?.phoneId ?? '')
  if (!phone?.subscription || !isLoggedIn(phone)) return
  // The phone fetches all waiting messages at once.
  for (const { id } of pushes.find({ phoneId: phone.id, isReceived: false })) pushes.change(id, { hasWoken: true })
  afterCommit(() => void wake(phone).catch(console.error))
})
async function wake({ id, subscription }: Phone) {
  if (await wakePhone(subscription!)) return
  const isCurrent = phones.get(id)?.subscription?.endpoint === subscription!.endpoint
  if (isCurrent) phones.change(id, { subscription: undefined })
}

const frameOf = ({ id, title, text, payload, aloud, about, createdAt: sentAt }: StoredPush) => {
  return { kind: 'push', id, title, text, payload, aloud, about, sentAt }
}
/**
 * Sends a push message to all phones on which the user is logged in, except those with the ids `told`. Returns the ids
 * of the phones.
 */
export function sendPush(personId: string, message: PushMessage, told: string[] = []): string[] {
  const receivers = phones.find({ personId }).filter((phone) => isLoggedIn(phone) && !told.includes(phone.id))
  asSideEffect(() => {
    pushes.remove({ createdAt: between(0, Date.now() - MAX_AGE) })
    for (const { id: phoneId, device, subscription } of receivers) {
      const push = pushes.add({ ...message, personId, phoneId, isReceived: false, hasWoken: false })
      const oldest = pushes.first({ phoneId }, { newest: true, offset: MAX_WAITING })
      if (oldest) pushes.remove({ id: oldest.id })
      connections.get(device)?.forEach(({ send }) => send(frameOf(push)))
      if (subscription) wakeLater(push.id, WAKE_DELAY_MS)
    }
  })
  return receivers.map(({ id }) => id)
}
/** Removes the push messages about a record from all phones. */
export function withdrawPushes(about: string) {
  const phoneIds = new Set(pushes.find({ about }).map(({ phoneId }) => phoneId))
  asSideEffect(() => pushes.remove({ about }))
  for (const id of phoneIds)
    connections.get(phones.get(id)?.device ?? '')?.forEach(({ send }) => send({ kind: 'over', about }))
}

const listOf = (value: unknown) => (Array.isArray(value) ? value.map(String) : [])
/**
 * Processes a frame from a phone and returns the answers. The phone asks for waiting push messages with the records
 * (`shown`) whose messages it still shows. It confirms those that it has shown (`received`) or read aloud (`heard`).
 */
function answer(phoneId: string, { shown, received, heard }: Data): object[] {
  for (const { id } of pushes.find({ phoneId, id: oneOf(listOf(heard)) })) pushes.change(id, { aloud: undefined })
  for (const push of pushes.find({ phoneId, id: oneOf(listOf(received)) }))
    if (push.about) pushes.change(push.id, { isReceived: true })
    else pushes.remove({ id: push.id })
  if (!Array.isArray(shown)) return []
  const current = new Set(pushes.find({ phoneId }).map(({ about }) => about))
  const over = listOf(shown).filter((about) => !current.has(about))
  return [
    ...over.map((about) => ({ kind: 'over', about })),
    ...pushes.find({ phoneId, isReceived: false }).map(frameOf),
  ]
}

socket(
  '/phone/inbox',
  (connection) => {
    const { device, send } = connection
    const deviceConnections = connections.get(device) ?? new Set()
    connections.set(device, deviceConnections.add(connection))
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
function phoneOf({ req }: Context): Phone | undefined {
  const cookies = req.header('cookie')
  const sessionId = sessionIdOf(tokenFromCookies(cookies) ?? '')
  return sessionId ? phones.first({ device: deviceFromCookies(cookies), sessionId }) : undefined
}

/** Health, dating and emergencies are private, and others may see the notification. */
const PRIVATE_TYPES: PushPayload['type'][] = ['9', '10', '12', '16', '17']
const isPrivate = ({ title, payload }: PushMessage) =>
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
    const hidden = { title: 'Novaru', text: '您有一条新消息' }
    return context.json(answers.map((push) => (push.payload && isPrivate(push) ? { ...push, ...hidden } : push)))
  })
}
