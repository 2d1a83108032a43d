import type { Ask, Business, Chats } from 'contract'
import type { Id } from 'contract/values'
import type { Party } from 'contract/vq/chat'
import type { ConsultRole } from 'contract/zvra/user'
import { computed, reactive } from 'vue'
import { reasonOf, saysNone, tellFailure } from '@/common/answers'
import { BASE_URL } from '@/utils/base-url'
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
type Area = keyof Chats
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- whatever mini-app it comes from
type AnyMessage = Record<string, any> & { id: Id; title: string; content: string; flag: number | string }
type LogEntry<Message = AnyMessage> = ChatEntry & { message: Message }

interface Question<In extends Area = Area> {
  area: In
  /** The other's id in this mini-app. */
  peer: string
  myType: number
  yourType: number
  /** What the conversation is about. */
  operation?: string
}
interface Session {
  sessionId: string
  /** Of a consultation. */
  serviceRecordId?: string
  /** What a doctor asks for besides the fee. */
  addMoney?: string | number | null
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

const frsRoot = BASE_URL.frsWs + '/vaxi-api/'

const areas = {
  vq: {
    socket: BASE_URL.vqWs + '/websocket/chatLog/',
    from: 'fromMemberId',
    to: 'toMemberId',
    /** Kinds of messages that are plain text; the first is the one to send. */
    texts: [0],
    // These two answers are the bare record.
    peer: async ({ peer }: Question) =>
      side(await requset({ url: 'member/searchByMid', data: { mId: peer, positionId: '' } })),
    me: async () => side(await requset({ url: 'member/searchGetId' })),
    session: ({ myType, yourType, peer, operation = '' }: Question) =>
      requset({
        url: 'chat/getSession',
        method: 'GET',
        data: { fromType: myType as Party, toType: yourType as Party, toMemberId: peer, operationId: operation },
      }),
  },
  frs: {
    socket: frsRoot + 'websocket/chatLog/',
    from: 'fromUserId',
    to: 'toUserId',
    texts: [1, 0],
    peer: async ({ peer }: Question) =>
      side((await requsetFrs({ url: `api/vaxi/user/getInfoById/${encodeURIComponent(peer)}`, method: 'GET' })).data),
    me: async () => side((await requsetFrs({ url: 'api/vaxi/user/getInfo' })).data),
    session: ({ myType, yourType, peer: toUserId }: Question) => {
      const data = { fromType: `${myType}`, toType: `${yourType}`, toUserId } as Ask<
        Business['GET chatSession/getSession']
      >
      return requsetFrs({ url: 'chatSession/getSession', method: 'GET', data })
    },
  },
  zvra: {
    socket: frsRoot + 'zvra/websocket/chatLog/',
    from: 'fromUserId',
    to: 'toUserId',
    texts: [1, 0],
    peer: async ({ peer, yourType }: Question) =>
      patientOrDoctor(
        (await requsetFrs({ url: 'zvra/user/getInfo', data: { userId: peer, type: yourType as ConsultRole } })).data,
        yourType,
      ),
    me: async () => side((await requsetFrs({ url: 'zvra/user/getInfo' })).data),
    session: ({ myType, yourType, peer: toUserId }: Question) => {
      const data = { fromType: myType as ConsultRole, toType: yourType as ConsultRole, toUserId }
      return requsetFrs({ url: 'zvra/chatSession/getSession', method: 'GET', data })
    },
  },
}

/** The mini-apps whose lists in the host are asked for anew after a message, and by whose phone number. */
const hostLists = { vq: { objectType: 1, of: 'peer' }, frs: { objectType: 2, of: 'me' }, zvra: undefined } as const

/** Comes beside a message, and says nothing of whether that was taken. */
const MARKED = '对方标记了不合适'
/** Kinds that tell something besides the messages. Only a provider hears of the end in this way. */
const isNotice = ({ id, flag }: AnyMessage, { area, myType }: Question) =>
  !id || [MARKED, '请先完善个人简历'].includes(String(flag)) || (area === 'zvra' && myType !== 1 && Number(flag) === 5)

/** As long as a list has room for. */
const shortened = (text: string) => (text.length < 50 ? text : text.slice(0, 30) + '...')
/** So long an echo may take, and the beginning of a line before it is opened anew. */
const [ECHO, PATIENCE] = [6000, 3000]

/** What the backend has made of something; nothing when it wasn't heard of again. */
type Outcome = 'taken' | 'refused' | undefined
interface Pending {
  frame: object
  isEcho(message: AnyMessage, known: Set<string>): boolean
  /** The messages that were there when it went out; before that it has no echo. */
  known?: Set<string>
  outcome?: Promise<Outcome>
  /** Missing once nobody waits any more: then it may have arrived or not. */
  settle?(outcome: Outcome): void
}

function openLog(question: Question, onNotice: (notice: AnyMessage) => void = () => {}) {
  const { socket, from, to, texts, ...ask } = areas[question.area]
  /** What went out and has not come back yet, by what it says. */
  const pending = new Map<string, Pending>()
  /** The backend has kept back what was said before; it is on its way. */
  let [hasOlder, isAsked] = [false, false]
  /** The line has told what there is. Only then something goes out: else nobody could tell it from what was there. */
  let hasBegun = false

  const line = openLine(
    async () => {
      log.refusal = ''
      try {
        const [peer, me, answer] = await Promise.all([ask.peer(question), ask.me(), ask.session(question)])
        if (!answer.data) throw answer
        Object.assign(log, { peer, me, session: answer.data })
        return socket + me.id + '/' + answer.data.sessionId
      } catch (failure) {
        // Who was refused would be refused again.
        if (!saysNone(failure)) throw failure
        log.refusal = reasonOf(failure)
        if (log.session) tellFailure(failure)
      }
    },
    receive,
    { onLost: () => (hasBegun = false), onSilent: begin },
  )

  const isMine = (message: AnyMessage) => String(message[from]) === log.me?.id
  const kindOf = ({ flag }: Partial<AnyMessage>) => (texts.includes(Number(flag)) ? 'text' : String(flag))

  function receive(frame: unknown) {
    if (!frame || typeof frame !== 'object') return
    if ('older' in frame) return putBefore(frame.older as AnyMessage[])
    if (Array.isArray(frame)) return putAll(frame)
    const message = frame as AnyMessage
    if (isNotice(message, question)) {
      const [first] = [...pending.values()].filter(({ settle }) => settle)
      if (message.flag !== MARKED) first?.settle?.('refused')
      return onNotice(message)
    }
    hear(message)
    const place = log.messages.findLastIndex(({ id }) => String(id) === String(message.id))
    if (place >= 0) log.messages[place] = message
    // Else an old one has changed that isn't here.
    else if (!(Number(message.time1) < Number(log.messages[0]?.time1))) log.messages.push(message)
  }
  /** The newest messages, or all: a line begins with them. */
  function putAll(messages: AnyMessage[]) {
    messages.forEach(hear)
    // What the reader has gone back to stays, unless too much came in the meantime.
    const known = log.messages.findIndex(({ id }) => id === messages[0]?.id)
    if (known < 1) hasOlder = Boolean(messages[0]?.hasOlder)
    log.messages = [...log.messages.slice(0, Math.max(0, known)), ...messages]
    log.isAnswered = log.messages.some((message) => !isMine(message))
    isAsked = false
    begin()
  }
  /** What didn't come with a new line has waited for it, or was lost with the one before. */
  function begin() {
    if (hasBegun) return
    hasBegun = true
    for (const [text, one] of pending) {
      if (one.settle) transmit(one)
      else pending.delete(text)
    }
  }
  function transmit(one: Pending) {
    one.known ??= new Set(log.messages.map(({ id }) => String(id)))
    void line.send(one.frame)
  }
  function putBefore(older: AnyMessage[]) {
    const known = new Set(log.messages.map(({ id }) => id))
    log.messages = [...older.filter(({ id }) => !known.has(id)), ...log.messages]
    hasOlder = Boolean(older[0]?.hasOlder)
    isAsked = false
  }

  /** What has come back is no longer waited for. */
  function hear(message: AnyMessage) {
    for (const [text, { isEcho, known, settle }] of pending) {
      if (!known || !isEcho(message, known)) continue
      pending.delete(text)
      return settle?.('taken')
    }
  }
  function deliver(text: string, frame: object, isEcho: Pending['isEcho']): Promise<Outcome> {
    const before = pending.get(text)
    if (before?.settle) return before.outcome!
    const own: Pending = { frame, isEcho, ...before }
    pending.set(text, own)
    own.outcome = new Promise((resolve) => {
      const timer = setTimeout(() => {
        own.settle!(undefined)
        // It may have died silently. Another one tells what has arrived.
        line.renew()
      }, ECHO)
      own.settle = (outcome) => {
        clearTimeout(timer)
        delete own.settle
        if (outcome) pending.delete(text)
        resolve(outcome)
      }
    })
    // Whether it has arrived after all, the messages tell with which a new line begins.
    if (before) void line.open()
    else if (hasBegun) transmit(own)
    else setTimeout(giveUp, PATIENCE)
    /** What never went out is in no doubt. */
    function giveUp() {
      if (own.known || !own.settle) return
      own.settle(undefined)
      pending.delete(text)
      void line.open()
    }
    return own.outcome
  }

  const entryOf = (message: AnyMessage): LogEntry => {
    const mine = isMine(message)
    return {
      id: message.id,
      mine,
      time: message.time1,
      message,
      face: (mine ? log.me : log.peer)?.face,
      sender: log.peer?.name,
      ...(kindOf(message) === 'text' && { text: message.content }),
      ...(mine && 'isRead' in message && { isRead: Number(message.isRead) === 1 }),
    }
  }

  const sendingOf = (text: string, place: number): LogEntry => {
    const id = `sending ${place}`
    return { id, mine: true, face: log.me?.face, text, message: { id, title: '', content: text, flag: texts[0] } }
  }

  function refreshHost() {
    const list = hostLists[question.area]
    const phone = list && log[list.of]?.phone
    if (!phone) return
    const { myType, yourType } = question
    const data = { phone, objectType: list.objectType, myType, yourType }
    void requsetVj({ url: 'api/chat/refreshChatList', method: 'GET', data }).catch(() => undefined)
  }

  const log = reactive({
    area: question.area,
    peer: undefined as Side | undefined,
    me: undefined as Side | undefined,
    session: undefined as Session | undefined,
    /** Why there is none. */
    refusal: '',
    /** The newest, and as many before them as were asked for; a new list when some were put in front. */
    messages: [] as AnyMessage[],
    /** What is being sent besides texts, in words: a picture takes its time on a slow line. */
    sending: [] as string[],
    /** The messages as `chat-view` draws them. */
    entries: computed((): LogEntry[] => [...log.messages.map(entryOf), ...log.sending.map(sendingOf)]),
    /** The other had written when the line was opened. */
    isAnswered: false,
    open: line.open,
    close: line.close,
    /** Fetches what was said before, where it was kept back. */
    async older() {
      if (isAsked || !hasOlder) return
      isAsked = true
      if (!(await line.send({ older: log.messages.length }))) isAsked = false
    },

    /** True when the backend has it. `more` names another kind (`flag`), its title and what it carries. */
    async send(content: string, more: Partial<AnyMessage> = {}): Promise<boolean> {
      const { title = shortened(content), flag = texts[0], isAgree, key, ...media } = more
      const frame = {
        title,
        content,
        ...media,
        // Known as soon as there is a line.
        get [from]() {
          return log.me?.id
        },
        [to]: question.peer,
        flag,
        isAgree,
        key,
      }
      const isEcho = (message: AnyMessage, known: Set<string>) =>
        isMine(message) &&
        !known.has(String(message.id)) &&
        kindOf(message) === kindOf(frame) &&
        // What an exchange or a picture holds may be the backend's own.
        (kindOf(frame) !== 'text' || message.content.trim() === content.trim())
      const isTaken = (await deliver(JSON.stringify([content, more]), frame, isEcho)) === 'taken'
      if (isTaken) refreshHost()
      return isTaken
    },
    /** The conversation shows these words as long as something takes. */
    async meanwhile<T>(text: string, work: Promise<T>): Promise<T> {
      log.sending.push(text)
      try {
        return await work
      } finally {
        log.sending.splice(log.sending.indexOf(text), 1)
      }
    },
    /** Accepts (1) or refuses (2) what a message offers. True once the backend has answered, if only with a notice. */
    async answer(id: string | number, isAgree: 1 | 2): Promise<boolean> {
      const isEcho = (message: AnyMessage) => String(message.id) === String(id) && Number(message.isAgree) > 0
      return Boolean(await deliver(`${id} ${isAgree}`, { isAgree, id }, isEcho))
    },
  })
  return log
}

/** Besides its text: the kind of a message, and what that carries. */
type More<Sent> = Sent extends { title: string } ? Partial<Omit<Sent, `${'from' | 'to'}${string}` | 'content'>> : never
export type ChatLog<In extends Area> = Omit<ReturnType<typeof openLog>, 'area' | 'messages' | 'entries' | 'send'> & {
  area: In
  messages: Chats[In]['message'][]
  entries: LogEntry<Chats[In]['message']>[]
  send(content: string, more?: More<Chats[In]['sent']>): Promise<boolean>
}
/**
 * One conversation: both sides, what was said, and what comes in while it is open. `onNotice` hears what the backend says
 * besides the messages.
 */
export const chatLogSocket = openLog as <In extends Area>(
  question: Question<In>,
  onNotice?: (notice: Chats[In]['notice']) => void,
) => ChatLog<In>
