import { createHash } from 'node:crypto'
import type { PushPayload } from 'contract/vj/push'
import type { Hono } from 'hono'
import { readData } from '../shared/request/body'
import type { WechatUser } from '../shared/request/people'
import { expiringMap } from '../shared/store/expiring-map'
import { socket, type SocketConnection } from '../shared/request/sockets'
import { deviceFromCookies } from '../shared/request/device'
import { appStore } from './app-store'
import { mapService } from './map-service'
import { payments } from './payments'
import { oneTimeCodes } from './tickets'

/** Simulated services for phones: text and push messages, payments, carrier login, WeChat accounts, and maps. */
export { onPaid, createPayment, refundPayment } from './payments'
export { redeemReceipt } from './app-store'

interface PushMessage {
  title: string
  text: string
  payload: PushPayload
  /** Text that the phone reads aloud when the message arrives. */
  aloud?: string
  /** Id of the record that the message is about. */
  about?: string
}
/** Devices to which push messages about a record were sent, by the record's id (`about`). */
const devicesByRecord = expiringMap<Set<string>>(24 * 3600_000)

const MAX_WAITING = 20
const connections = new Map<string, Set<SocketConnection>>()
/** Messages that haven't been received yet, by device. */
const waiting = expiringMap<object[]>(24 * 3600_000)

function deliver(device: string, delivery: object) {
  waiting.set(device, [...(waiting.get(device) ?? []), delivery].slice(-MAX_WAITING))
  connections.get(device)?.forEach((connection) => sendDeliveries(connection, [delivery]))
}
function sendDeliveries({ device, send, afterDelivery }: SocketConnection, deliveries: object[]) {
  if (!deliveries.length) return
  deliveries.forEach(send)
  afterDelivery(() => {
    const others = waiting.get(device)?.filter((delivery) => !deliveries.includes(delivery))
    if (others?.length) waiting.set(device, others)
    else waiting.delete(device)
  })
}
export const sendSms = (device: string, text: string) => deliver(device, { kind: 'sms', text: `【Novaru】${text}` })
/** Sends a push message. `device` is the push client id reported by the app. */
export function sendPush(device: string, message: PushMessage) {
  const { about } = message
  if (about) devicesByRecord.set(about, (devicesByRecord.get(about) ?? new Set()).add(device))
  deliver(device, { kind: 'push', ...message })
}
/**
 * Deletes the push messages that a device hasn't received yet, as its next user mustn't see them. Text messages stay.
 */
export function removePushes(device: string) {
  const undelivered = waiting.get(device)?.filter((delivery) => (delivery as { kind: string }).kind === 'sms')
  if (undelivered) waiting.set(device, undelivered)
}
export function withdrawPushes(about: string) {
  for (const device of devicesByRecord.get(about) ?? []) {
    const undelivered = waiting.get(device)
    if (undelivered)
      waiting.set(
        device,
        undelivered.filter((delivery) => (delivery as Partial<PushMessage>).about !== about),
      )
    deliver(device, { kind: 'over', about })
  }
  devicesByRecord.delete(about)
}

const carrierTokens = oneTimeCodes<string>()
/** Returns whether the carrier's proof belongs to this phone number. Each proof is valid once. */
export const isNumberConfirmed = (phone: string, access_token: string, openid: string) =>
  openid === `sim-${phone}` && carrierTokens.redeem(access_token) === phone

const wechatCodes = oneTimeCodes<WechatUser>()
/** Returns the WeChat user for an authorisation code. Each code is valid once. */
export const wechatUser = (code: string) => wechatCodes.redeem(code)

/** Returns a device's simulated WeChat account, which is always the same. */
function wechatAccount(device: string): WechatUser {
  const mark = createHash('sha256').update(device).digest('hex')
  const face = String(17 + (parseInt(mark.slice(0, 4), 16) % 44)).padStart(2, '0')
  return {
    openid: 'o' + mark.slice(0, 27),
    unionid: 'u' + mark.slice(27, 54),
    nickname: '微信用户' + mark.slice(0, 4),
    picture: `/seed/faces/${face}.jpg`,
  }
}

/** Phone numbers of the simulated SIM cards. They belong to test users. */
const SIMS = ['13800000001', '13800000002', '13800000016']

export function phone(app: Hono) {
  socket(
    '/phone/inbox',
    (connection) => {
      const { device } = connection
      const deviceConnections = connections.get(device) ?? new Set()
      connections.set(device, deviceConnections.add(connection))
      sendDeliveries(connection, waiting.get(device) ?? [])
      return {
        closed() {
          deviceConnections.delete(connection)
          if (!deviceConnections.size) connections.delete(device)
        },
      }
    },
    { guest: true },
  )

  payments(app)
  appStore(app)
  mapService(app)

  app.get('/phone/carrier', (context) => context.json({ numbers: SIMS }))
  app.post('/phone/carrier', async (context) => {
    const { number } = await readData(context)
    if (!SIMS.includes(number)) return context.json({}, 404)
    return context.json({ username: number, access_token: carrierTokens.issue(number), openid: `sim-${number}` })
  })
  app.post('/phone/wechat', (context) => {
    const device = deviceFromCookies(context.req.header('cookie'))
    return device ? context.json({ code: wechatCodes.issue(wechatAccount(device)) }) : context.json({}, 400)
  })
}
