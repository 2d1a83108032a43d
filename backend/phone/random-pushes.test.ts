/*
 * Compares three simulated phones with a simple model while random actions run against a real
 * backend. Each step sends, reads or withdraws a message, or opens or closes a phone. The model
 * keeps the unread messages of each conversation per phone, and `notification` turns them into the
 * expected text. `logIn` plays the phone: it applies frames from the socket or from /phone/pushes
 * to what it shows, and loses some confirmations. After a step both sides must agree.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { seededRandom } from '../../test/random'
import { PASSWORD, phoneOf, seededPerson } from '../seed/people'
import { userIdIn } from '../shared/request/people'
import { openBackends } from '../testing'
import { servicesTalk } from '../vq/chat'
import { medicalTalk } from '../zvra/chat'

/**
 * To repeat a failed run, set the same SEED and at least as many STEPS as the failed step needs.
 */
const { SEED = '1', STEPS = '400' } = process.env
const [WRITER, READER] = [1, 12]

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  // The clock is replaced before the backend opens, so that timers it starts are fake too. Timer
  // functions not listed here stay real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  backends = openBackends()
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

interface Message {
  id: string
  text: string
}
interface Conversation {
  send(message: Message): void
  /** Opens the conversation on a phone. */
  read(phone: Phone): unknown
  withdraw?(id: string): void
  /** Whether reading the messages on one phone removes the notification from the others. */
  isShared: boolean
  /** Returns the notification about these unread messages. */
  notification(unread: Message[]): string
}
interface Frame {
  kind: 'push' | 'over'
  id: string
  about: string
  title: string
  text: string
  payload: { type: string }
  unread: number
}
/** Closed phones hide the texts of consultations, so only the number is compared. */
const CONSULTATION = '16'

/** One of the reader's phones. The confirmation of a notification is lost if `isLost` says so. */
async function logIn(device: string, isLost: () => boolean) {
  const login = { username: phoneOf(READER - 1), type: 'mima', password: PASSWORD }
  const { data: token } = await backends.request('vj/login', login, '', device)
  // Maps the `about` of a notification to its visible text. A later push with the same `about`
  // replaces the earlier one, and `over` removes it.
  const shown = new Map<string, string>()
  let app: ReturnType<typeof backends.open> | undefined
  /** Shows notifications, and returns the ids of those that it confirms. */
  function receive(frames: Frame[]) {
    for (const { kind, about, title, text, payload, unread } of frames)
      if (kind === 'over') shown.delete(about)
      else shown.set(about, payload.type === CONSULTATION ? `咨询：${unread}` : `${title}：${text}`)
    // A push whose confirmation is lost has already been shown. If the backend sends it again, it
    // overwrites the same entry, so the result doesn't change.
    return frames.filter(({ kind }) => kind === 'push' && !isLost()).map(({ id }) => id)
  }
  return {
    token: token as string,
    /** The unread messages that this phone should tell of. */
    unread: new Map<Conversation, Message[]>(),
    isOpen: () => Boolean(app),
    open(hasLostCookie: boolean) {
      // The new id stays in use for later openings, so device a may become ax and then axx. The
      // token and the shown notifications are kept.
      if (hasLostCookie) device += 'x'
      app = backends.open('phone/inbox', token, device)
      app.send({ shown: [...shown.keys()] })
    },
    close() {
      app!.close()
      app = undefined
    },
    /** Returns the notifications. If the app is closed, the service worker updates them first. */
    async notifications() {
      // The splice empties the list of frames, so each frame is applied once.
      if (app) app.send({ received: receive(app.frames.splice(0)) })
      else {
        // There is no device cookie here, so the backend can only recognise this phone by its
        // session.
        const headers = { 'content-type': 'application/json', cookie: `session=${token}` }
        const post = async (frame: object) => {
          const options = { method: 'POST', headers, body: JSON.stringify(frame) }
          return (await backends.app.fetch(new Request('http://app/phone/pushes', options))).json()
        }
        // The inner request runs first and fetches the changes; the outer one then confirms what
        // `receive` returns.
        await post({ received: receive(await post({ shown: [...shown.keys()] })) })
      }
      return [...shown.values()].sort()
    },
  }
}
type Phone = Awaited<ReturnType<typeof logIn>>

test('each phone shows the newest unread message of each conversation, whatever happens', async () => {
  const { chance, oneOf } = seededRandom(Number(SEED))
  const [writer, reader] = [seededPerson(WRITER), seededPerson(READER)]
  const { token, request } = await backends.logIn(WRITER)
  const phones: Phone[] = []
  for (const device of ['a', 'b', 'c']) phones.push(await logIn(device, () => chance(0.2)))

  // The socket and the chat requests use the ids of the `kvr` app, not the ids of the seeded
  // people.
  const [writerId, receiverId] = [writer, reader].map(({ id }) => userIdIn('kvr', id))
  const familySocket = backends.open(`vaxi-api/qpapi/chat/${writerId}`, token)
  await request('qpapi/qinyouqun/createQun', { userid: '', list: JSON.stringify([receiverId]) })
  const [{ id: groupId }] = (await request('qpapi/qinyouqun/searchByUserId', {})).data
  // `to` addresses what the writer sends, and `from` names what the reader has read. They differ
  // in a direct chat, where each side names the other, but are the same for a group.
  const family = (to: object, from: object) => ({
    send({ id: messageId, text }: Message) {
      familySocket.send({ messageId, type: 'text', payload: { text }, timestamp: 1, status: 'success', ...to })
    },
    read: ({ token }: Phone) => backends.request('qpapi/chat/readMessage', from, token),
    withdraw: (messageId: string) => familySocket.send({ action: 'recall', messageId }),
    isShared: true,
  })
  const services = servicesTalk.session(writer, 3, reader.id, 5)
  const medicine = medicalTalk.session(writer, 2, reader.id, 1)
  // Opening the chat log is what marks the messages as read, so the socket can be closed at once.
  const openChat = (path: string, { token }: Phone) => backends.open(`vaxi-api/${path}`, token).close()
  // One unread message gives `name：text`. With three, the count is added and the last text is
  // shown: `name（3条新消息）：text`.
  const newest = (unread: Message[]) =>
    `${writer.nickname}${unread.length > 1 ? `（${unread.length}条新消息）` : ''}：${unread.at(-1)!.text}`
  const conversations: Conversation[] = [
    { ...family({ receiverId }, { receiverId: writerId }), notification: newest },
    // Groups only ring for the first unread message.
    { ...family({ groupId }, { groupId }), notification: ([{ text }]) => `${writer.nickname}（群聊）：${text}` },
    {
      send: ({ text: content }) => void servicesTalk.sendMessage(services, { content }),
      read: (phone) => openChat(`vqapp/websocket/chatLog/${userIdIn('vq', reader.id)}/${services.sessionId}`, phone),
      isShared: true,
      notification: newest,
    },
    {
      send: ({ text: content }) => void medicalTalk.sendMessage(medicine, { content }),
      read: (phone) => openChat(`zvra/websocket/chatLog/${userIdIn('zvra', reader.id)}/${medicine.sessionId}`, phone),
      isShared: false,
      // Has to match the form in which `receive` stores consultations, which leaves out title and
      // text.
      notification: ({ length }) => `咨询：${length}`,
    },
  ]
  // The model starts with nothing unread, so every conversation is read once before the first
  // step.
  for (const { read } of conversations) await read(phones[0])

  for (let step = 0; step < Number(STEPS); step++) {
    const [phone, conversation] = [oneOf(phones), oneOf(conversations)]
    // `send` is listed three times, so about half of the steps send a message and unread messages
    // can pile up.
    const action = oneOf(['send', 'send', 'send', 'read', 'withdraw', 'open or close'])
    if (action === 'send') {
      const message = { id: `message ${step}`, text: `第${step}条` }
      conversation.send(message)
      for (const { unread } of phones) unread.set(conversation, [...(unread.get(conversation) ?? []), message])
    } else if (action === 'read') {
      await conversation.read(phone)
      // In a consultation the other phones keep their notification, so only the list of this phone
      // is cleared.
      for (const { unread } of conversation.isShared ? phones : [phone]) unread.delete(conversation)
    } else if (action === 'withdraw') {
      const messages = phone.unread.get(conversation)
      // With nothing to withdraw, the step ends here, without a comparison and without moving the
      // clock.
      if (!messages?.length || !conversation.withdraw) continue
      const { id } = oneOf(messages)
      // Conversations that can withdraw are also shared, so all phones have the same unread list.
      // The list of one phone can therefore be filtered and stored for all of them.
      conversation.withdraw(id)
      for (const { unread } of phones)
        unread.set(
          conversation,
          messages.filter((message) => message.id !== id),
        )
    } else if (phone.isOpen()) phone.close()
    else phone.open(chance(0.3))

    for (const phone of phones) {
      // Closed phones miss some changes.
      if (!phone.isOpen() && chance(0.5)) continue
      // A list may be empty after its last message was withdrawn. It is skipped, as `notification`
      // needs at least one message.
      const expected = [...phone.unread].flatMap(([{ notification }, unread]) =>
        unread.length ? notification(unread) : [],
      )
      // Both sides are sorted, because the order of notifications is not part of the test.
      expect(await phone.notifications(), `step ${step}`).toEqual(expected.sort())
    }
    // Moves the fake clock so that delayed work of the backend gets its turn between steps.
    await vi.advanceTimersByTimeAsync(100)
  }
})
