import { generateRequestDetails, generateVAPIDKeys } from 'web-push'
import type { Data } from '../shared/request/area'
import { Refusal } from '../shared/request/refusal'
import { table, type Row } from '../shared/store'

/** The address of a phone at its browser's push service. */
export interface Subscription {
  endpoint: string
  keys: { p256dh: string; auth: string }
  /** Tells the push service who sends the messages: the app's address or an email address. */
  subject: string
}

/** Origins of the known push services. Phones can't make the server call other addresses. */
export const pushServices = [
  /^https:\/\/(fcm\.googleapis|jmt17\.google)\.com$/,
  /^https:\/\/updates\.push\.services\.mozilla\.com$/,
  /^https:\/\/[\w-]+\.push\.apple\.com$/,
  /^https:\/\/[\w-]+\.notify\.windows\.com$/,
]

interface Keys extends Row {
  publicKey: string
  privateKey: string
}
const keys = table<Keys>('push_keys')
/** The keys with which the server signs its pushes. They are created once, as subscriptions are bound to them. */
export const pushKeys = () => keys.first({}) ?? keys.add(generateVAPIDKeys())

const TIMEOUT_MS = 10_000
/** The push service only learns that there is something new. */
const CONTENT = 'new'
function requestTo({ subject, ...subscription }: Subscription) {
  const { publicKey, privateKey } = pushKeys()
  const vapidDetails = { subject, publicKey, privateKey }
  // With a topic, a phone that was offline gets one push instead of several.
  return generateRequestDetails(subscription, CONTENT, { vapidDetails, urgency: 'high', topic: 'messages' })
}

/** Returns the subscription in a request. Throws a refusal if it is invalid or belongs to an unknown push service. */
export function validSubscription({ endpoint, keys }: Data, origin: string): Subscription {
  const address = URL.canParse(endpoint) ? new URL(endpoint).origin : ''
  if (!pushServices.some((service) => service.test(address))) throw new Refusal('不支持的推送服务')
  const subject = origin.startsWith('https:') ? origin : 'mailto:novaru@localhost'
  const subscription = { endpoint, keys: { p256dh: keys?.p256dh, auth: keys?.auth }, subject }
  try {
    requestTo(subscription)
  } catch {
    throw new Refusal('请求有误，请重试')
  }
  return subscription
}

/** Wakes the app's service worker on a phone. Returns false if the subscription has ended. */
export async function wakePhone(subscription: Subscription): Promise<boolean> {
  const { endpoint, method, headers, body } = requestTo(subscription)
  const options = { method, headers: headers as Record<string, string>, body: new Uint8Array(body!) }
  const signal = AbortSignal.timeout(TIMEOUT_MS)
  const response = await fetch(endpoint, { ...options, redirect: 'error', signal }).catch(() => undefined)
  return ![404, 410].includes(response?.status ?? 0)
}
