import type { PushPayload } from 'contract/vj/push'
import { isOpenSession, sessionIdOf } from '../shared/request/sessions'
import { socket, type SocketConnection } from '../shared/request/sockets'
import { asSideEffect, between, table, type Row } from '../shared/store'
import { expiringMap } from '../shared/store/expiring-map'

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
}
const pushes = table<StoredPush>('push_messages', 'personId', 'phoneId', 'about')
/** How long a message waits for a phone, in ms. */
const MAX_AGE = 30 * 24 * 3600_000

/** Sends the user's push messages to this phone from now on, and no longer those of its previous user. */
export function linkPhone(personId: string, token: string, device: string) {
  const sessionId = sessionIdOf(token)
  if (!device || !sessionId || phones.first({ device, sessionId })) return
  asSideEffect(() => {
    for (const { id } of [...phones.find({ device }), ...phones.find({ sessionId })]) {
      phones.remove({ id })
      pushes.remove({ phoneId: id })
    }
    phones.add({ personId, device, sessionId })
  })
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
    for (const { id: phoneId, device } of receivers) {
      const push = pushes.add({ ...message, personId, phoneId, isReceived: false })
      const oldest = pushes.first({ phoneId }, { newest: true, offset: MAX_WAITING })
      if (oldest) pushes.remove({ id: oldest.id })
      connections.get(device)?.forEach(({ send }) => send(frameOf(push)))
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

socket(
  '/phone/inbox',
  (connection) => {
    const { device, send } = connection
    const deviceConnections = connections.get(device) ?? new Set()
    connections.set(device, deviceConnections.add(connection))
    sendTexts(connection, waitingTexts.get(device) ?? [])
    return {
      /**
       * The app asks for waiting push messages with the records (`shown`) whose messages it still shows. For each
       * message, it confirms that it has shown it (`received`) or read it aloud (`heard`).
       */
      message({ shown, received, heard }) {
        const phoneId = phones.find({ device }).find(isLoggedIn)?.id ?? ''
        if (Array.isArray(shown)) {
          for (const about of shown.map(String)) if (!pushes.first({ phoneId, about })) send({ kind: 'over', about })
          for (const push of pushes.find({ phoneId, isReceived: false })) send(frameOf(push))
        }
        const push = pushes.first({ phoneId, id: String(heard ?? received) })
        if (!push) return
        if (heard) pushes.change(push.id, { aloud: undefined })
        else if (push.about) pushes.change(push.id, { isReceived: true })
        else pushes.remove({ id: push.id })
      },
      closed() {
        deviceConnections.delete(connection)
        if (!deviceConnections.size) connections.delete(device)
      },
    }
  },
  { guest: true },
)
