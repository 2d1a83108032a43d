import { computed, reactive } from 'vue'
import { tellFailure } from '@/common/answers'
import { BASE_URL } from '@/utils/base-url'
import type { Body } from '@/utils/client'
import { requset, requsetFrs, requsetVj } from '@/utils/requset'
import type { ChatEntry } from './entries'
import { openLine } from './line'

/** One side of a conversation, whatever its mini-app calls the fields. */
interface Side {
  id: string
  name: string
  face: string
  phone: string
}
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- kinds of messages carry fields of their own
export type ChatMessage = Record<string, any> & {
  id: string | number
  title: string
  content: string
  flag: number | string
}
type LogEntry = ChatEntry & { message: ChatMessage }

interface Question {
  area: 'vq' | 'frs' | 'zvra'
  /** The other's id in this mini-app. */
  peer: string
  myType: number
  yourType: number
  /** What the conversation is about. */
  operation?: string
}
interface Session {
  sessionId: string
  /** The other has ever written. */
  isAnswered?: boolean
  /** Of a consultation: the extra fee that was asked for, and its record. */
  addMoney?: number
  serviceRecordId?: string
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- people as three backends describe them
function side(record: any): Side {
  const { id, nickname, username, header: face, phone, mobile } = record ?? {}
  if (!id) throw record ?? new Error('Nobody was found')
  return { id: String(id), name: nickname ?? username, face, phone: phone ?? mobile }
}
/** Patients go by their own name, doctors by the one on their door. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- a user with the records of their roles
function patientOrDoctor(user: any, role: number): Side {
  const { name } = { 2: user?.zvraDoctorDetailEntity, 3: user?.zvraDoctorDetailEntityFolk }[role] ?? {}
  return side(name ? { ...user, nickname: name } : user)
}

const frsSession = (path: string) => (question: Question) =>
  requsetFrs<Session>({
    url: path,
    method: 'GET',
    data: { fromType: question.myType, toType: question.yourType, toUserId: question.peer },
  })
const frsRoot = BASE_URL.frsWs + '/vaxi-api/'

const areas = {
  vq: {
    socket: BASE_URL.vqWs + '/websocket/chatLog/',
    from: 'fromMemberId',
    to: 'toMemberId',
    /** Kinds of messages that are plain text; the first is the one to send. */
    texts: [0],
    /** This mini-app's number in the host's lists. */
    hostList: 1,
    // These two answers are the bare record.
    peer: async ({ peer }: Question) =>
      side(await requset({ url: 'member/searchByMid', data: { mId: peer, positionId: '' } })),
    me: async () => side(await requset({ url: 'member/searchGetId' })),
    session: ({ myType, yourType, peer, operation = '' }: Question) =>
      requset<Session>({
        url: 'chat/getSession',
        method: 'GET',
        data: { fromType: myType, toType: yourType, toMemberId: peer, operationId: operation },
      }),
  },
  frs: {
    socket: frsRoot + 'websocket/chatLog/',
    from: 'fromUserId',
    to: 'toUserId',
    texts: [1, 0],
    hostList: 2,
    peer: async ({ peer }: Question) =>
      side(
        (await requsetFrs<unknown>({ url: 'api/vaxi/user/getInfoById/' + encodeURIComponent(peer), method: 'GET' }))
          .data,
      ),
    me: async () => side((await requsetFrs({ url: 'api/vaxi/user/getInfo' })).data),
    session: frsSession('chatSession/getSession'),
  },
  zvra: {
    socket: frsRoot + 'zvra/websocket/chatLog/',
    from: 'fromUserId',
    to: 'toUserId',
    texts: [1, 0],
    hostList: 3,
    peer: async ({ peer, yourType }: Question) =>
      patientOrDoctor(
        (await requsetFrs<unknown>({ url: 'zvra/user/getInfo', data: { userId: peer, type: yourType } })).data,
        yourType,
      ),
    me: async () => side((await requsetFrs({ url: 'zvra/user/getInfo' })).data),
    session: frsSession('zvra/chatSession/getSession'),
  },
}

/** As long as a list has room for. */
const shortened = (text: string) => (text.length < 50 ? text : text.slice(0, 30) + '...')
const ECHO = 6000

/**
 * One conversation: both sides, what was said, and what comes in while it is open. `onNotice` hears what the backend says
 * besides the messages.
 */
export function chatLogSocket(question: Question, onNotice: (notice: ChatMessage) => void = () => {}) {
  const { socket, from, to, texts, hostList, ...ask } = areas[question.area]
  /** What went out and has not come back yet, by its key. */
  const awaited = new Map<string, { frame: object; settle: (echo?: Partial<ChatMessage>) => void }>()
  /** Keys of what was not heard of again: sent anew, it is still the same message. */
  const keys = new Map<string, string>()
  /** Older messages are on their way, or there are none. */
  let isAsked = false

  const line = openLine(async () => {
    try {
      const [peer, me, answer] = await Promise.all([ask.peer(question), ask.me(), ask.session(question)])
      if (!answer.data) throw answer
      Object.assign(log, { peer, me, session: answer.data })
      return socket + me.id + '/' + answer.data.sessionId
    } catch (failure) {
      // Who was refused would be refused again.
      if ((failure as Partial<Body>).code === undefined) throw failure
      return tellFailure(failure as Partial<Body>)
    }
  }, receive)

  function receive(frame: unknown) {
    if (!frame || typeof frame !== 'object') return
    if ('older' in frame) return putBefore(frame.older as ChatMessage[])
    const messages = [frame].flat() as ChatMessage[]
    messages.forEach(settle)
    if (Array.isArray(frame)) {
      // What the reader has gone back to stays, unless too much came in the meantime.
      const known = log.messages.findIndex(({ id }) => id === messages[0]?.id)
      log.messages = [...log.messages.slice(0, Math.max(0, known)), ...messages]
      isAsked = false
      // The line was cut before it had arrived.
      for (const { frame } of awaited.values()) void line.send(frame)
      return
    }
    const [message] = messages
    if (!message.id) return onNotice(message)
    const place = log.messages.findLastIndex(({ id }) => String(id) === String(message.id))
    if (place >= 0) log.messages[place] = message
    // Else an old one has changed that isn't here.
    else if (!(Number(message.time1) < Number(log.messages[0]?.time1))) log.messages.push(message)
  }

  /** What has come back in any way is no longer waited for. */
  function settle(echo: ChatMessage) {
    const { key, id, isAgree } = echo
    awaited.get(key ?? (isAgree ? String(id) : ''))?.settle(echo)
    for (const [text, unheard] of keys) if (unheard === key && id) keys.delete(text)
  }
  /** An own message that goes out, or an answer, until the backend says what became of it. */
  const echoOf = (key: string, frame: object) =>
    new Promise<Partial<ChatMessage> | undefined>((resolve) => {
      const timer = setTimeout(() => settle(), ECHO)
      const settle = (echo?: Partial<ChatMessage>) => {
        clearTimeout(timer)
        awaited.delete(key)
        resolve(echo)
      }
      awaited.set(key, { frame, settle })
      void line.send(frame).then((isOut) => isOut || settle())
    })

  function putBefore(older: ChatMessage[]) {
    const known = new Set(log.messages.map(({ id }) => id))
    log.messages = [...older.filter(({ id }) => !known.has(id)), ...log.messages]
    isAsked = !older.length
  }

  const entryOf = (message: ChatMessage): LogEntry => {
    const mine = String(message[from]) === log.me?.id
    return {
      id: message.id,
      mine,
      time: message.time1,
      message,
      face: (mine ? log.me : log.peer)?.face,
      ...(texts.includes(Number(message.flag)) && { text: message.content }),
      ...(mine && 'isRead' in message && { isRead: Number(message.isRead) === 1 }),
    }
  }

  const log = reactive({
    peer: undefined as Side | undefined,
    me: undefined as Side | undefined,
    session: undefined as Session | undefined,
    /** The newest, and as many before them as were asked for; a new list when some were put in front. */
    messages: [] as ChatMessage[],
    /** The messages as `chat-view` draws them. */
    entries: computed((): LogEntry[] => log.messages.map(entryOf)),
    open: line.open,
    close: line.close,
    /** Fetches what was said before, if there is more. */
    async older() {
      if (isAsked) return
      isAsked = true
      if (!(await line.send({ older: log.messages.length }))) isAsked = false
    },

    /** True when the backend has it. `more` names another kind (`flag`), its title and what it carries. */
    async send(content: string, more: Partial<ChatMessage> = {}): Promise<boolean> {
      const message = { title: shortened(content), content, flag: texts[0], ...more }
      const text = JSON.stringify(message)
      const key = keys.get(text) ?? `${Date.now()}-${Math.random()}`
      keys.set(text, key)
      const frame = { ...message, key, [from]: log.me?.id, [to]: question.peer }
      const echo = await echoOf(key, frame)
      if (!echo?.id) return false
      const data = {
        phone: log.peer?.phone,
        objectType: hostList,
        myType: question.myType,
        yourType: question.yourType,
      }
      void requsetVj<unknown>({ url: 'api/chat/refreshChatList', method: 'GET', data }).catch(() => undefined)
      return true
    },
    /** Accepts (1) or refuses (2) what a message offers. True once the backend has answered, if only with a notice. */
    answer: async (id: string | number, isAgree: 1 | 2) => Boolean(await echoOf(String(id), { isAgree, id })),
  })
  return log
}
