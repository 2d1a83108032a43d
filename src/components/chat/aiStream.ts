import type { TutorAnswer, TutorQuestion } from 'contract/dvq/tutor'
import type { AssistantChunk, AssistantQuestion } from 'contract/vq/assistant'
import type { AdviceQuestion, AdviceStop, DoctorRecommendation } from 'contract/zvra/advice'
import { reactive } from 'vue'
import { sessionSocket } from '@/common/session-socket'
import { isOnline } from '@/platform/connection'

export type AiQuestion = string | { picture: string } | { document: string }
export interface AiEntry {
  id: number
  mine: boolean
  text: string
  picture?: string
  document?: string
  /** Content that the page renders instead of a text. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each page has its own type of cards
  card?: any
  /** Set when the answer has ended. */
  end?: AnswerEnd
}
/** A question goes back into its field if no frame arrives for this time, in ms. */
const MAX_SILENCE_MS = 180_000
type AnswerEnd = 'whole' | 'stopped' | 'broken'
interface Options {
  url: string
  format?: keyof typeof questionFormats
  loadUserId?: () => Promise<string>
}

/** Returns '' for pictures and documents. */
const questionText = (question: AiQuestion) => (typeof question === 'string' ? question : '')
const questionFormats = {
  assistant: (question: AiQuestion, sessionId: string, mid: string): AssistantQuestion => ({
    str: questionText(question),
    type: '1',
    mid,
    file: '',
    sessionId,
  }),
  doctor(question: AiQuestion, requestId: string): AdviceQuestion {
    if (typeof question === 'string') return { str: question, type: '1', flage: 1, requestId }
    if ('picture' in question) return { img: question.picture, type: '1', flage: 3, requestId }
    return { file: question.document, type: 'pdf', flage: 2, requestId }
  },
  tutor: (question: AiQuestion, requestId: string): TutorQuestion =>
    typeof question !== 'string' && 'picture' in question
      ? { file: question.picture, type: '1', flage: 3, requestId }
      : { str: questionText(question), type: '1', flage: 1, requestId },
}

/** A conversation with an AI assistant, whose answers arrive in pieces. */
export function aiStream({ url, format = 'assistant', loadUserId }: Options) {
  let userId = ''
  let conversationId = ''
  let resolveAsk: (isAnswered: boolean) => void = () => {}

  const socket = sessionSocket({
    async url() {
      userId = (await loadUserId?.()) ?? ''
      return url
    },
    onOpen: () => onConnected(),
    onFrame: receive,
    onClose() {
      onConnected()
      end('broken')
    },
    isWaiting: () => stream.isAnswering,
  })
  let onConnected = () => {}
  let silenceTimer: ReturnType<typeof setTimeout> | undefined
  function limitSilence() {
    clearTimeout(silenceTimer)
    silenceTimer = setTimeout(socket.reconnect, MAX_SILENCE_MS)
  }

  /** Sends a question as soon as the socket is open. Returns false if that takes longer than 3 s. */
  async function sendWhenConnected(question: () => object): Promise<boolean> {
    for (let waited = 0; waited <= 3000; waited += 200) {
      // A socket may still look open after the phone has lost its connection.
      if ((navigator.onLine || (await isOnline())) && socket.send(question())) return true
      await new Promise((resolve) => setTimeout(resolve, 200))
    }
    socket.reconnect()
    return false
  }

  let lastId = 0
  function addEntry(entry: Omit<AiEntry, 'id'>): AiEntry {
    stream.entries.push({ ...entry, id: ++lastId })
    return stream.entries.at(-1)!
  }
  let lastQuestion: AiEntry
  let lastAnswer: AiEntry | undefined

  function end(reason: AnswerEnd) {
    if (!stream.isAnswering) return
    stream.isAnswering = false
    clearTimeout(silenceTimer)
    const isUnanswered = !lastAnswer && reason !== 'stopped'
    if (lastAnswer) lastAnswer.end = reason
    else if (isUnanswered) {
      stream.entries = stream.entries.filter(({ id }) => id !== lastQuestion.id)
      stream.unanswered = lastQuestion.text
    }
    resolveAsk(!isUnanswered)
  }
  function receive(frame: unknown) {
    if (frame === '[DONE]') return end('whole')
    if (!frame || typeof frame !== 'object') return
    const chunk = frame as Partial<AssistantChunk | TutorAnswer | DoctorRecommendation>
    // Recommended doctors may arrive after the end of the answer.
    if ('data' in chunk && chunk.data && Number(chunk.code) === 0) {
      const card = addEntry({ mine: false, text: '', card: chunk.data })
      lastAnswer ??= card
      return end('whole')
    }
    if (!stream.isAnswering) return
    limitSilence()
    if (!('output' in chunk) || !chunk.output) return
    const { output } = chunk
    conversationId = ('sessionId' in output ? output.sessionId : output.requestId) ?? conversationId
    const choice = output.choices?.[0]
    if (choice?.finishReason === 'stop') return end('whole')
    const content = choice?.message?.content
    const text = (Array.isArray(content) ? content[0]?.text : content) ?? ''
    lastAnswer ??= addEntry({ mine: false, text: '' })
    lastAnswer.text += text
    resolveAsk(true)
  }

  const stream = reactive({
    format,
    entries: [] as AiEntry[],
    /** Whether a question is waiting for the connection. */
    isSending: false,
    isAnswering: false,
    /** The text of the last question if the assistant failed to answer it, otherwise ''. */
    unanswered: '',
    /** Connects to the assistant. Also resolves if that fails. */
    open: () =>
      new Promise<void>((resolve) => {
        // Reconnecting would interrupt the answer.
        if (stream.isAnswering) return resolve()
        socket.close()
        onConnected = resolve
        socket.open()
      }),
    /** Shows a question, unless the same text is already the last entry. */
    showQuestion(question: AiQuestion): AiEntry {
      const last = stream.entries.at(-1)
      if (last?.mine && last.text === question) return last
      return addEntry({ mine: true, text: '', ...(typeof question === 'string' ? { text: question } : question) })
    },
    // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each page has its own type of cards
    insertCard: (card: any) => void addEntry({ mine: false, text: '', card }),
    /** Returns true when the answer begins or the user stops it, otherwise false. */
    async ask(question: AiQuestion): Promise<boolean> {
      if (stream.isSending || stream.isAnswering) return false
      stream.isSending = true
      const isSent = await sendWhenConnected(() => questionFormats[format](question, conversationId, userId))
      stream.isSending = false
      if (!isSent) return false
      lastQuestion = stream.showQuestion(question)
      lastAnswer = undefined
      stream.unanswered = ''
      stream.isAnswering = true
      limitSilence()
      return new Promise((resolve) => (resolveAsk = resolve))
    },
    stop() {
      const stop = { str: '', type: '1', file: '', stop: 'stop' } as const
      const frame: AssistantQuestion | AdviceStop =
        format === 'assistant'
          ? { ...stop, mid: userId, sessionId: conversationId }
          : { ...stop, requestId: conversationId }
      socket.send(frame)
      end('stopped')
    },
  })
  return stream
}
