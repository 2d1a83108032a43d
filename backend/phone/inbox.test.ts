/*
 * Tests how push messages reach the phones of a user: waiting, confirming, replacing, removing and
 * converting them. Each test runs a real backend on a database in its own temporary folder.
 * `logIn` registers a device and opens its inbox socket, `push` sends to the default user, and
 * `fetch` plays the app being opened. Closing and reopening the backend on the same file stands
 * for a restart.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { createBackend, type Backend } from '../app'
import { addMessage, startConversation } from '../kvr/conversations'
import { changePushes } from '.'
import { PASSWORD, phoneOf, seededPerson } from '../seed/people'
import { userIdIn } from '../shared/request/people'
import { pushMessage, removePushMessages } from '../shared/talk/notices'
import { prepare } from '../shared/store/database'
import { tables } from '../shared/store'
import { callers } from '../testing'
import { servicesTalk } from '../vq/chat'

let folder: string
let backend: Backend
/**
 * The path stays the same within a test, so a second call finds the data of the first.
 */
const openBackend = () => (backend = createBackend(join(folder, 'novaru.db')))
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'novaru-'))
  openBackend()
})
afterEach(() => {
  // The backend is closed first, as the folder contains its open database.
  backend.close()
  rmSync(folder, { recursive: true })
})

/** The inbox of a phone. `fetch` returns what it gets when the user opens the app. */
function inboxOf(device: string) {
  const { frames, send } = callers(backend).open('phone/inbox', '', device)
  const fetch = (...shown: string[]) => {
    // Emptying the array in place keeps the one that the socket fills, so only answers to the next
    // frame are returned.
    frames.length = 0
    send({ shown })
    // Text and `aloud` are joined, so a message that would still be read aloud shows up as a
    // longer string.
    return frames.map(({ text, aloud, kind }) => (kind === 'push' ? [text, aloud].join('') : kind))
  }
  return { frames, send, fetch }
}
const USER = 2
async function logIn(device: string, user = USER) {
  // Users are numbered from 1, but `phoneOf` counts positions from 0.
  const login = { username: phoneOf(user - 1), type: 'mima', password: PASSWORD }
  const { data: token } = await callers(backend).request('vj/login', login, '', device)
  return { ...inboxOf(device), token: token as string }
}
const push = (text: string, options = {}) => pushMessage(seededPerson(USER).id, '陈医生', text, { type: '3' }, options)

test('a push message waits for each phone until that phone has shown it, also after a restart', async () => {
  const [mother, daughter] = [await logIn('mother'), await logIn('daughter')]
  push('请马上去急诊')
  expect([mother.frames, daughter.frames]).toMatchObject([[{ text: '请马上去急诊' }], [{ text: '请马上去急诊' }]])
  mother.send({ received: [mother.frames[0].id] })
  // A phone can only confirm its own messages.
  mother.send({ received: [daughter.frames[0].id] })
  backend.close()
  openBackend()
  // The mother's phone has confirmed its message and gets nothing. The daughter's still gets its
  // own, as the mother's attempt to confirm it had no effect.
  expect([inboxOf('mother').fetch(), inboxOf('daughter').fetch()]).toEqual([[], ['请马上去急诊']])
})

test('an order that a hidden app has read aloud is shown later without being read again', async () => {
  const { frames, send, fetch } = await logIn('phone')
  push('附近有新的订单', { aloud: '您有新的订单' })
  send({ heard: [frames[0].id] })
  // Only the text comes back: `heard` clears `aloud` but leaves the message waiting.
  expect(fetch()).toEqual(['附近有新的订单'])
})

test('a phone that was offline removes messages that are over, and all after the password was changed', async () => {
  const [phone, other] = [await logIn('phone'), await logIn('other')]
  push('新订单', { about: 'order 1' })
  push('新订单', { about: 'order 2' })
  phone.send({ received: phone.frames.map(({ id }) => id) })
  removePushMessages('order 1')
  // Order 1 was withdrawn, so it is over. Order 2 is confirmed but still stored, so it is neither
  // over nor sent again.
  expect(inboxOf('phone').fetch('order 1', 'order 2')).toEqual(['over'])

  push('您的检查结果出来了')
  const change = { password: PASSWORD, newPassword: PASSWORD, confirmNewPassword: PASSWORD }
  // The change is made with the other phone's session, which stays open while the first phone's
  // session ends.
  await callers(backend).request('vj/updateConfirmNewPassword', change, other.token, 'other')
  changePushes('order 2', { title: '陈医生', text: '请今天来复查' })
  expect(phone.frames.at(-1)).toMatchObject({ text: '您的检查结果出来了' })
  // A phone that is logged out has no current messages, so each subject it asks about is over.
  expect(inboxOf('phone').fetch('order 2')).toEqual(['over'])
  expect(inboxOf('other').fetch()).toEqual(['您的检查结果出来了', '请今天来复查'])
})

test('a phone can confirm any number of messages at once, but only ask about 100 subjects', async () => {
  const { frames, send, fetch } = await logIn('phone')
  for (let count = 0; count < 150; count++) push('新订单')
  send({ received: frames.map(({ id }) => id) })
  // All 150 messages are confirmed by now, so the answers consist only of the first 100 of these
  // 4000 subjects.
  const subjects = Array.from({ length: 4000 }, (_, index) => `order ${index}`)
  expect(fetch(...subjects)).toEqual(Array(100).fill('over'))
})

test('reading a conversation on one phone removes its push message from the others', async () => {
  const [phone, other] = [await logIn('phone'), await logIn('other')]
  const [SEEKER, EMPLOYER] = [5, 3]
  const employer = seededPerson(3)
  // A phone that doesn't allow push messages doesn't silence the others.
  await callers(backend).request('vqapp/member/updateYinTiShi', { message16: 0 }, other.token, 'other')
  const seat = servicesTalk.session(employer, EMPLOYER, userIdIn('vq', seededPerson(USER).id), SEEKER, '7')
  for (const content of ['您好', '明天可以来面试吗？']) servicesTalk.sendMessage(seat, { content })
  const [{ about }] = phone.frames
  // Both messages belong to one conversation, so the second has the subject of the first and
  // replaces it on the phone.
  const both = [{ text: '您好' }, { text: '明天可以来面试吗？', about }]
  expect([phone.frames, other.frames]).toMatchObject([both, both])
  const chat = `vaxi-api/vqapp/websocket/chatLog/${userIdIn('vq', seededPerson(USER).id)}/${seat.sessionId}`
  // Opening the chat with the first phone's token counts as reading it, which withdraws the
  // message from the other phone too.
  callers(backend).open(chat, phone.token, 'phone')
  expect(other.frames.at(-1)).toMatchObject({ kind: 'over' })
  expect(other.fetch()).toEqual([])
})

test('only the phones of the latest twenty logins get push messages', async () => {
  const inboxes = []
  // The logins run one after another, so their order is certain. The 21st and 22nd push out the
  // first two, whose sockets stay open but get no frames.
  for (let number = 0; number < 22; number++) inboxes.push(await logIn(`phone${number}`))
  push('师傅已接单')
  expect(inboxes.map(({ frames }) => frames.length)).toEqual([0, 0, ...Array<number>(20).fill(1)])
})

test('messages of earlier versions are kept, one for each conversation, and one for new orders', async () => {
  const MASTER = 4
  await logIn('phone', MASTER)
  const { id: personId } = seededPerson(MASTER)
  const { id: phoneId } = tables.get('phones')!.first({ personId } as object)!
  const relative = seededPerson(1).id
  const talk = startConversation(relative, personId)
  const familyMessages = ['在吗', '到家了吗'].map((text) =>
    addMessage(talk, relative, { type: 'text', payload: { text } }),
  )
  const orders = tables.get('demand_orders')!.find({}, { limit: 2 })
  const add = (text: string, type: string, about?: string) => {
    const payload = { type, ...(type === '1' && { isSpecial: 0 }) }
    // Messages with a subject are stored as received. They can only appear below because
    // converting their subject makes them wait again.
    const push = { personId, phoneId, title: '', text, payload, about, isReceived: Boolean(about), hasWoken: true }
    tables.get('push_messages')!.add(push as never)
  }
  add('请马上去急诊', '16')
  add('提现到账', '3')
  familyMessages.forEach(({ id }, index) => add(`家人${index}`, '15', id))
  orders.forEach(({ id }, index) => add(`新订单${index}`, '1', id))
  // The program has changed.
  prepare('PRAGMA user_version = 1').run()
  // `fetch` confirms nothing, so the second start must return the same messages. This also shows
  // that the converted records survive another start.
  for (let start = 0; start < 2; start++) {
    backend.close()
    openBackend()
    // Of six messages, four remain. The two without a subject each get their own, while only the
    // newest is left of the two family messages and of the two orders.
    expect(inboxOf('phone').fetch()).toEqual(['请马上去急诊', '提现到账', '家人1', '新订单1'])
  }
})
