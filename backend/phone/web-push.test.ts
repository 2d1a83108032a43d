/*
 * Tests which phones are woken by web push, when, and what they can fetch afterwards. A local HTTP
 * server plays the push service: it checks the signature of each request, decrypts the body and
 * records it in `received`. `logIn` plays a phone that subscribes there, fetches waiting messages
 * and confirms them. Timers are fake but the network is real, so tests first move the clock and
 * then wait for the recorded `fetch` calls before they look at `received`.
 */
import { createDecipheriv, createECDH, createPublicKey, hkdfSync, randomBytes, verify } from 'node:crypto'
import { once } from 'node:events'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { PASSWORD, phoneOf, seededPerson } from '../seed/people'
import { notify, pushMessage } from '../shared/talk/notices'
import { openBackends } from '../testing'
import { pushServices } from './web-push'

const USER = 13
/**
 * All simulated phones share this key pair and the `auth` secret, so `decrypt` needn't know which
 * phone a body is for.
 */
const phoneKeys = createECDH('prime256v1')
phoneKeys.generateKeys()
const auth = randomBytes(16)
const keys = { p256dh: phoneKeys.getPublicKey('base64url'), auth: auth.toString('base64url') }

/** Decrypts the body of a push as a phone does (RFC 8291). */
function decrypt(body: Buffer): string {
  // The body starts with 16 bytes of salt, 4 of record size and 1 of key length, so the sender's
  // 65-byte key runs from 21 to 86 and the encrypted text follows.
  const [salt, serverKey, encrypted] = [body.subarray(0, 16), body.subarray(21, 86), body.subarray(86)]
  const derive = (secret: Uint8Array, salt: Uint8Array, info: string | Buffer, length: number) =>
    Buffer.from(hkdfSync('sha256', secret, salt, info, length))
  // The order is fixed: the phone's key comes before the sender's. Swapped, they would give
  // another secret and decryption would fail.
  const info = Buffer.concat([Buffer.from('WebPush: info\0'), phoneKeys.getPublicKey(), serverKey])
  // The shared secret is first mixed with `auth`, and the key and nonce are then derived from the
  // result with the salt of this message.
  const secret = derive(phoneKeys.computeSecret(serverKey), auth, info, 32)
  const key = derive(secret, salt, 'Content-Encoding: aes128gcm\0', 16)
  const decipher = createDecipheriv('aes-128-gcm', key, derive(secret, salt, 'Content-Encoding: nonce\0', 12))
  // The last 16 bytes are the authentication tag. `final` throws if the tag doesn't fit, so a
  // damaged body is not recorded.
  decipher.setAuthTag(encrypted.subarray(-16))
  const padded = Buffer.concat([decipher.update(encrypted.subarray(0, -16)), decipher.final()])
  // A byte of value 2 ends the content and may be followed by zero padding, so the text is what
  // comes before the last 2.
  return String(padded.subarray(0, padded.lastIndexOf(2)))
}

/** A push service that only accepts valid messages. Contains the content of each by the path of its subscription. */
const received: [path: string, content: string][] = []
let status = 201
let signingKey = ''
async function receive(request: IncomingMessage, response: ServerResponse) {
  const [, token, key] = /^vapid t=(.+), k=(.+)$/.exec(request.headers.authorization!)!
  const [header, claims, signature] = token.split('.')
  // The key is one prefix byte followed by x and y with 32 bytes each: part 0 takes bytes 1 to 33,
  // part 1 takes 33 to 65.
  const [x, y] = [key, key].map((text, part) =>
    Buffer.from(text, 'base64url')
      .subarray(1 + 32 * part, 33 + 32 * part)
      .toString('base64url'),
  )
  const publicKey = createPublicKey({ key: { kty: 'EC', crv: 'P-256', x, y }, format: 'jwk' })
  const { aud } = JSON.parse(String(Buffer.from(claims, 'base64url')))
  const signed = Buffer.from(`${header}.${claims}`)
  // The request must use the key that the backend publishes, name this server as its audience, and
  // be signed with that key. The signature is the plain pair of numbers, not DER, hence
  // `ieee-p1363`.
  const isValid =
    key === signingKey &&
    aud === origin &&
    verify('sha256', signed, { key: publicKey, dsaEncoding: 'ieee-p1363' }, Buffer.from(signature, 'base64url'))
  const content = decrypt(Buffer.concat(await request.toArray()))
  // A valid message is recorded whatever `status` is, so a test can see the attempt even if the
  // service answers 410.
  if (isValid) received.push([request.url!, content])
  response.writeHead(isValid ? status : 403).end()
}
const service = createServer((request, response) => void receive(request, response))
let origin: string
beforeAll(async () => {
  // Port 0 lets the system choose a free port, so `origin` is known only once the server listens.
  await once(service.listen(0, '127.0.0.1'), 'listening')
  origin = `http://127.0.0.1:${(service.address() as AddressInfo).port}`
  // The backend refuses endpoints at unknown services, so the local server has to be added before
  // a phone subscribes.
  pushServices.push(new RegExp(`^${origin}$`))
})
afterAll(() => void service.close())

/**
 * The spy still makes the real request. It is there to collect the promises, which tests wait for.
 */
const requests = vi.spyOn(globalThis, 'fetch')
let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  // Only these timers are fake. The requests to the local server go through real sockets, which
  // moving the clock doesn't complete.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  backends = openBackends()
  received.length = 0
  status = 201
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

/** A phone with a service worker. */
async function logIn(device: string, position = USER) {
  const login = { username: phoneOf(position - 1), type: 'mima', password: PASSWORD }
  const { data: token } = await backends.request('vj/login', login, '', device)
  async function send(path: string, data: object) {
    const headers = { 'content-type': 'application/json', cookie: `device=${device}; session=${token}` }
    const request = new Request(`http://app/phone/${path}`, { method: 'POST', headers, body: JSON.stringify(data) })
    const response = await backends.app.fetch(request)
    return { status: response.status, body: await response.json() }
  }
  // The path of the endpoint is the device name, so `received` tells which phone was woken.
  const subscribe = (endpoint = `${origin}/${device}`) =>
    send('subscription', { subscription: { endpoint, keys } }).then((response) => response.status)
  const { key } = await (await backends.app.fetch(new Request('http://app/phone/push-key'))).json()
  // `receive` compares the key of each request with this one, so a phone must log in before a push
  // can count as valid.
  signingKey = key
  return {
    token: token as string,
    subscribe,
    unsubscribe: () => send('subscription', { subscription: null }),
    inbox: backends.open('phone/inbox', '', device),
    fetch: async (...shown: string[]) => (await send('pushes', { shown })).body,
    confirm: (id: string) => send('pushes', { received: [id] }),
  }
}
const push = (text = '请马上去急诊') =>
  pushMessage(seededPerson(USER).id, '陈医生', text, { type: '16', author: '1', toshenfen: 2 })
/** Returns the phones that were woken within three seconds. */
async function wokenPhones() {
  // Three seconds are enough to pass the delay of two seconds after which a phone is woken.
  await vi.advanceTimersByTimeAsync(3000)
  // The server records a message before it answers, so once these requests are done `received` is
  // complete. Both lists are emptied for the next call.
  await Promise.all(requests.mock.results.splice(0).map(({ value }) => value))
  return received.splice(0).map(([path, content]) => `${path} ${content}`)
}

test('only phones that have not shown a message within two seconds are woken, once for several messages', async () => {
  const [open, closed] = [await logIn('open'), await logIn('closed')]
  expect([await open.subscribe(), await closed.subscribe()]).toEqual([200, 200])
  push()
  push('请带上医保卡')
  // Both phones have an open inbox, but only this one confirms. The other counts as not having
  // shown the messages.
  open.inbox.send({ received: open.inbox.frames.map(({ id }) => id) })
  // Two messages cause one wake-up. It carries just `new`; the phone fetches the messages itself.
  expect(await wokenPhones()).toEqual(['/closed new'])

  const hidden = { title: 'Novaru', text: '您有一条新消息', payload: { type: '16' } }
  const waiting = await closed.fetch()
  expect(waiting).toMatchObject([hidden, hidden])
  // Confirming one message leaves the other waiting.
  await closed.confirm(waiting[0].id)
  expect(await closed.fetch()).toHaveLength(1)

  // The text of this notice is hidden as well, although it is not a consultation of type 16.
  notify(seededPerson(USER).id, 'kvr', '请马上求助', '如果您想结束生命，请拨打12356')
  expect(await closed.fetch()).toMatchObject([{}, { title: 'Novaru', text: '您有一条新消息' }])
})

test('a phone to which somebody writes every second is woken after two seconds, and then every ten', async () => {
  const phone = await logIn('phone')
  await phone.subscribe()
  const start = Date.now()
  const wokenAt: number[] = []
  for (let second = 0; second < 30; second++) {
    // Messages with the same `about` replace each other, so a single one waits, however many were
    // sent.
    pushMessage(seededPerson(USER).id, '周大勇', `第${second}条`, { type: '2', flag1: 2 }, { about: 'chat' })
    await vi.advanceTimersByTimeAsync(1000)
    await Promise.all(requests.mock.results.splice(0).map(({ value }) => value))
    if (!received.splice(0).length) continue
    wokenAt.push(Math.round((Date.now() - start) / 1000))
    const waiting = await phone.fetch()
    // The waiting message is the newest: at second 2 it is 第1条, as 第2条 has not been sent yet.
    expect(waiting).toMatchObject([{ text: `第${second}条`, about: 'chat' }])
    await phone.confirm(waiting[0].id)
  }
  // The first message is sent at second 0, which gives 2; each further wake-up comes ten seconds
  // after the last. The next would be at 32, after the loop has ended.
  expect(wokenAt).toEqual([2, 12, 22])
})

test('an iPhone that has lost its cookie with the device still gets its messages', async () => {
  const phone = await logIn('phone')
  await phone.subscribe()
  push()
  expect(await wokenPhones()).toEqual(['/phone new'])
  // Without the device cookie, the session alone has to lead to the waiting message.
  const headers = { 'content-type': 'application/json', cookie: `session=${phone.token}` }
  const request = new Request('http://app/phone/pushes', { method: 'POST', headers, body: '{"shown":[]}' })
  expect(await (await backends.app.fetch(request)).json()).toHaveLength(1)
  // The app creates a new id when it is opened.
  const { send, frames } = backends.open('phone/inbox', phone.token, 'new-id')
  // The earlier fetch was not confirmed, so the message is still waiting and also reaches the new
  // id.
  send({ shown: [] })
  expect(frames).toMatchObject([{ text: '请马上去急诊' }])
})

test('a phone only gets messages of the user who is logged in there', async () => {
  const phone = await logIn('phone')
  await phone.subscribe()
  push()
  // Another user logs in on the same device before the two seconds are over. The message must then
  // reach neither session, and the wake-up must not happen.
  const next = await logIn('phone', 10)
  expect([await phone.fetch(), await next.fetch(), await wokenPhones()]).toEqual([[], [], []])

  const [kept, lost] = [await logIn('kept'), await logIn('lost')]
  await lost.subscribe()
  push()
  const change = { password: PASSWORD, newPassword: PASSWORD, confirmNewPassword: PASSWORD }
  // Changing the password on `kept` ends the other session, even though the new password equals
  // the old one. `lost` then gets nothing, while `kept` still has its message.
  await backends.request('vj/updateConfirmNewPassword', change, kept.token, 'kept')
  expect([await lost.fetch(), await wokenPhones()]).toEqual([[], []])
  expect(await kept.fetch()).toHaveLength(1)
})

test('phones without a subscription are never woken, and others only at known push services', async () => {
  const phone = await logIn('phone')
  // Some of these addresses contain the name of a known service, but as the start of a longer host
  // or in the path, which must not be enough.
  const addresses = [
    'http://127.0.0.1:1/',
    'https://fcm.googleapis.com.example/',
    'https://example/fcm.googleapis.com',
    '',
  ]
  for (const address of addresses) expect(await phone.subscribe(address)).toBe(400)
  expect(await phone.subscribe('https://web.push.apple.com/a')).toBe(200)

  await phone.subscribe()
  await phone.unsubscribe()
  push()
  expect(await wokenPhones()).toEqual([])

  // The push service says that the subscription has ended.
  await phone.subscribe()
  // The first push still reaches the service and is answered with 410. The backend then drops the
  // subscription, so the second push wakes nobody.
  status = 410
  push()
  expect(await wokenPhones()).toHaveLength(1)
  push()
  expect(await wokenPhones()).toEqual([])
})
