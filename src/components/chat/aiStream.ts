import { reactive } from 'vue'
import { openLine } from './line'

/** What can be asked: a text, or something uploaded that the AI should look at. */
export type AiQuestion = string | { picture: string } | { document: string }
export interface AiEntry {
  id: number
  mine: boolean
  text: string
  /** Of a question: the addresses of what was shown. */
  picture?: string
  document?: string
  /** Drawn by the page: what it has put there itself, or what the backend has sent besides its answer. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each page knows its own
  card?: any
  /** How an answer ended; nothing while it is being written. */
  end?: End
}
type End = 'whole' | 'stopped' | 'broken'
interface Options {
  url: string
  /** How the backend wants questions. A picture is a `file` to the tutor, and an `img` to all others. */
  dialect?: 'assistant' | 'doctor' | 'tutor'
  /** The user's id, as the assistants want it. */
  me?: () => Promise<string>
}
interface Chunk {
  code?: number | string
  data?: object
  output?: {
    sessionId?: string
    requestId?: string
    choices?: { finishReason?: string; message?: { content?: string | { text: string }[] } }[]
  }
}

/** Questions and the answers that an AI writes bit by bit. */
export function aiStream({ url, dialect = 'assistant', me }: Options) {
  const session = dialect === 'assistant' ? 'sessionId' : 'requestId'
  let mid = ''
  let conversation = ''
  /** Tells the one who asked whether an answer came. */
  let settle: (isAnswered: boolean) => void = () => {}

  const line = openLine(
    async () => {
      mid = (await me?.()) ?? ''
      return url
    },
    receive,
    { onLost: () => end('broken') },
  )

  let lastId = 0
  function put(entry: Omit<AiEntry, 'id'>): AiEntry {
    stream.entries.push({ ...entry, id: ++lastId })
    return stream.entries.at(-1)!
  }
  /** The last question, and what came back so far. */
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
    const { output, code, data } = (frame ?? {}) as Chunk
    if (data && Number(code) === 0) {
      const card = put({ mine: false, text: '', card: data })
      answer ??= card
      return end('whole')
    }
    if (!output) return
    conversation = output[session] ?? conversation
    const choice = output.choices?.[0]
    if (choice?.finishReason === 'stop') return end('whole')
    const content = choice?.message?.content
    const text = (Array.isArray(content) ? content[0]?.text : content) ?? ''
    answer ??= put({ mine: false, text: '' })
    answer.text += text
    settle(true)
  }
  const inDialect = (asked: AiQuestion) => {
    if (typeof asked !== 'string')
      return 'picture' in asked
        ? { [dialect === 'tutor' ? 'file' : 'img']: asked.picture, type: '1', flage: 3 }
        : { file: asked.document, type: 'pdf', flage: 2 }
    return { str: asked, type: '1', ...(dialect === 'assistant' ? { mid, file: '' } : { flage: 1 }) }
  }
  const frameOf = (asked: AiQuestion) => ({ ...inDialect(asked), [session]: conversation })

  const stream = reactive({
    dialect,
    entries: [] as AiEntry[],
    writing: false,
    /** The last question, when no answer came to it. */
    unanswered: '',
    /** An answer that is being written is not cut off. */
    async open() {
      if (!stream.writing) await line.open()
    },
    /** Shows a question that is asked later. Asked again right away it is not shown twice. */
    show(asked: AiQuestion): AiEntry {
      const last = stream.entries.at(-1)
      if (last?.mine && last.text === asked) return last
      return put({ mine: true, text: '', ...(typeof asked === 'string' ? { text: asked } : asked) })
    },
    /** Puts something among the answers that the page draws. */
    // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each page knows its own
    insert: (card: any) => void put({ mine: false, text: '', card }),
    /** True once the answer begins, or the user wants none. Without an answer nothing has changed. */
    async ask(asked: AiQuestion): Promise<boolean> {
      if (stream.writing || !(await line.send(frameOf(asked)))) return false
      question = stream.show(asked)
      answer = undefined
      stream.unanswered = ''
      stream.writing = true
      return new Promise((resolve) => (settle = resolve))
    },
    stop() {
      const own = dialect === 'assistant' && { mid }
      void line.send({ str: '', type: '1', ...own, file: '', [session]: conversation, stop: 'stop' })
      end('stopped')
    },
  })
  return stream
}
