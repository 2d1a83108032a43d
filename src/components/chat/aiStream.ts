import type { TutorAnswer, TutorQuestion } from 'contract/dvq/tutor'
import type { AssistantChunk, AssistantQuestion } from 'contract/vq/assistant'
import type { AdviceQuestion, AdviceStop, DoctorRecommendation } from 'contract/zvra/advice'
import { reactive } from 'vue'
import { sessionSocket } from '@/common/session-socket'

/** A question: a text, or an uploaded file. */
export type AiQuestion = string | { picture: string } | { document: string }
export interface AiEntry {
  id: number
  mine: boolean
  text: string
  /** The URLs of uploaded files in a question. */
  picture?: string
  document?: string
  /** Content that the page renders: its own, or additional data from the backend. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each page has a type of its own
  card?: any
  /** How an answer has ended; undefined while it is being written. */
  end?: End
}
type End = 'whole' | 'stopped' | 'broken'
interface Options {
  url: string
  /** The format of questions for this backend. */
  dialect?: keyof typeof dialects
  /** Returns the user's id for the assistant. */
  me?: () => Promise<string>
}

/** Returns the text of a question, or '' for a file. For backends that only accept text. */
const textOf = (asked: AiQuestion) => (typeof asked === 'string' ? asked : '')
const dialects = {
  assistant: (asked: AiQuestion, sessionId: string, mid: string): AssistantQuestion => ({
    str: textOf(asked),
    type: '1',
    mid,
    file: '',
    sessionId,
  }),
  doctor(asked: AiQuestion, requestId: string): AdviceQuestion {
    if (typeof asked === 'string') return { str: asked, type: '1', flage: 1, requestId }
    if ('picture' in asked) return { img: asked.picture, type: '1', flage: 3, requestId }
    return { file: asked.document, type: 'pdf', flage: 2, requestId }
  },
  tutor: (asked: AiQuestion, requestId: string): TutorQuestion =>
    typeof asked !== 'string' && 'picture' in asked
      ? { file: asked.picture, type: '1', flage: 3, requestId }
      : { str: textOf(asked), type: '1', flage: 1, requestId },
}

/** Questions and the answers of an AI, which arrive in pieces. */
export function aiStream({ url, dialect = 'assistant', me }: Options) {
  let mid = ''
  let conversation = ''
  /** Resolves the promise of `ask`. A question that the user has stopped counts as answered. */
  let settle: (isAnswered: boolean) => void = () => {}

  const socket = sessionSocket({
    async url() {
      mid = (await me?.()) ?? ''
      return url
    },
    onOpen: () => opened(),
    onFrame: receive,
    onLost() {
      opened()
      end('broken')
    },
  })
  let opened = () => {}

  /** Sends a question, and waits up to 3 s for the connection. Returns whether it was sent. */
  async function sendSoon(question: () => object): Promise<boolean> {
    for (let waited = 0; waited <= 3000; waited += 200) {
      if (socket.send(question())) return true
      await new Promise((resolve) => setTimeout(resolve, 200))
    }
    socket.reconnect()
    return false
  }

  let lastId = 0
  function put(entry: Omit<AiEntry, 'id'>): AiEntry {
    stream.entries.push({ ...entry, id: ++lastId })
    return stream.entries.at(-1)!
  }
  /** The last question and its answer so far. */
  let question: AiEntry
  let answer: AiEntry | undefined

  function end(how: End) {
    if (!stream.writing) return
    stream.writing = false
    const isUnanswered = !answer && how !== 'stopped'
    if (answer) answer.end = how
    else if (isUnanswered) {
      stream.entries = stream.entries.filter(({ id }) => id !== question.id)
      stream.unanswered = question.text
    }
    settle(!isUnanswered)
  }
  function receive(frame: unknown) {
    if (!stream.writing) return
    if (frame === '[DONE]') return end('whole')
    if (!frame || typeof frame !== 'object') return
    const heard = frame as Partial<AssistantChunk | TutorAnswer | DoctorRecommendation>
    if ('data' in heard && heard.data && Number(heard.code) === 0) {
      const card = put({ mine: false, text: '', card: heard.data })
      answer ??= card
      return end('whole')
    }
    if (!('output' in heard) || !heard.output) return
    const { output } = heard
    conversation = ('sessionId' in output ? output.sessionId : output.requestId) ?? conversation
    const choice = output.choices?.[0]
    if (choice?.finishReason === 'stop') return end('whole')
    const content = choice?.message?.content
    const text = (Array.isArray(content) ? content[0]?.text : content) ?? ''
    answer ??= put({ mine: false, text: '' })
    answer.text += text
    settle(true)
  }

  const stream = reactive({
    dialect,
    entries: [] as AiEntry[],
    writing: false,
    /** The text of the last question if it has failed without an answer, otherwise ''. */
    unanswered: '',
    /** Connects, and resolves when the first attempt has succeeded or failed. */
    open: () =>
      new Promise<void>((resolve) => {
        // Reconnecting would interrupt the answer.
        if (stream.writing) return resolve()
        socket.close()
        opened = resolve
        socket.open()
      }),
    /** Shows a question that will be sent later. If the same question is sent next, it isn't shown twice. */
    show(asked: AiQuestion): AiEntry {
      const last = stream.entries.at(-1)
      if (last?.mine && last.text === asked) return last
      return put({ mine: true, text: '', ...(typeof asked === 'string' ? { text: asked } : asked) })
    },
    /** Adds content that the page renders. */
    // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each page has a type of its own
    insert: (card: any) => void put({ mine: false, text: '', card }),
    /**
     * Sends a question. Resolves with true when the answer begins or is stopped. Resolves with false if there is no
     * answer, and doesn't show the question then.
     */
    async ask(asked: AiQuestion): Promise<boolean> {
      if (stream.writing || !(await sendSoon(() => dialects[dialect](asked, conversation, mid)))) return false
      question = stream.show(asked)
      answer = undefined
      stream.unanswered = ''
      stream.writing = true
      return new Promise((resolve) => (settle = resolve))
    },
    stop() {
      const stop = { str: '', type: '1', file: '', stop: 'stop' } as const
      const frame: AssistantQuestion | AdviceStop =
        dialect === 'assistant' ? { ...stop, mid, sessionId: conversation } : { ...stop, requestId: conversation }
      socket.send(frame)
      end('stopped')
    },
  })
  return stream
}
