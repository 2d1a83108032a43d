import { reactive } from 'vue'
import { openLine } from './line'

interface AiEntry {
  id: number
  mine: boolean
  text: string
  /** How an answer ended; nothing while it is being written. */
  end?: End
}
type End = 'whole' | 'stopped' | 'broken'
interface Options {
  url: string
  /** How the backend wants questions: "question" for the AI tutor and the AI doctor. */
  dialect?: 'assistant' | 'question'
  /** The user's id, as the assistants want it. */
  me?: () => Promise<string>
}
interface Chunk {
  output?: {
    sessionId?: string
    requestId?: string
    choices?: { finishReason?: string; message?: { content?: string | { text: string }[] } }[]
  }
}

/** An answer that says nothing more for so long has ended. */
const SILENCE = 20_000

/** Questions and the answers that an AI writes bit by bit. */
export function aiStream({ url, dialect = 'assistant', me }: Options) {
  const session = dialect === 'assistant' ? 'sessionId' : 'requestId'
  let mid = ''
  let conversation = ''
  let silence: ReturnType<typeof setTimeout> | undefined
  /** Tells the one who asked whether an answer came. */
  let settle: (isAnswered: boolean) => void = () => {}

  const line = openLine(
    async () => {
      mid = (await me?.()) ?? ''
      return url
    },
    receive,
    () => end('broken'),
  )

  function end(how: End) {
    if (!stream.writing) return
    clearTimeout(silence)
    stream.writing = false
    const last = stream.entries.at(-1)!
    const isUnanswered = last.mine && how !== 'stopped'
    if (!last.mine) last.end = how
    else if (isUnanswered) {
      stream.entries.pop()
      stream.unanswered = last.text
    }
    settle(!isUnanswered)
  }
  function wait() {
    clearTimeout(silence)
    silence = setTimeout(() => end('broken'), SILENCE)
  }
  function receive(frame: unknown) {
    if (!stream.writing) return
    if (frame === '[DONE]') return end('whole')
    const { output } = (frame ?? {}) as Chunk
    if (!output) return
    conversation = output[session] ?? conversation
    const choice = output.choices?.[0]
    if (choice?.finishReason === 'stop') return end('whole')
    const content = choice?.message?.content
    const text = (Array.isArray(content) ? content[0]?.text : content) ?? ''
    wait()
    const last = stream.entries.at(-1)!
    if (last.mine) stream.entries.push({ id: stream.entries.length, mine: false, text })
    else last.text += text
    settle(true)
  }
  const frameOf = (str: string) => ({
    str,
    type: '1',
    ...(dialect === 'assistant' ? { mid, file: '' } : { flage: 1 }),
    [session]: conversation,
  })

  const stream = reactive({
    entries: [] as AiEntry[],
    writing: false,
    /** The last question, when no answer came to it. */
    unanswered: '',
    /** An answer that is being written is not cut off. */
    async open() {
      if (!stream.writing) await line.open()
    },
    /** Shows a question that is asked later. Asked again right away it is not shown twice. */
    show(question: string) {
      const last = stream.entries.at(-1)
      if (!last?.mine || last.text !== question) {
        stream.entries.push({ id: stream.entries.length, mine: true, text: question })
      }
    },
    /** True once the answer begins, or the user wants none. Without an answer nothing has changed. */
    async ask(question: string): Promise<boolean> {
      if (stream.writing || !(await line.send(frameOf(question)))) return false
      stream.show(question)
      stream.unanswered = ''
      stream.writing = true
      wait()
      return new Promise((resolve) => (settle = resolve))
    },
    stop() {
      void line.send({ ...frameOf(''), stop: 'stop' })
      end('stopped')
    },
  })
  return stream
}
