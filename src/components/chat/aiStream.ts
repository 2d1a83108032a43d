import { reactive } from 'vue'
import { openLine } from './line'

interface AiEntry {
  id: number
  mine: boolean
  text: string
}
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

  const line = openLine(async () => {
    mid = (await me?.()) ?? ''
    return url
  }, receive)

  function end() {
    clearTimeout(silence)
    stream.writing = false
  }
  function wait() {
    clearTimeout(silence)
    silence = setTimeout(end, SILENCE)
  }
  function receive(frame: unknown) {
    if (!stream.writing) return
    if (frame === '[DONE]') return end()
    const { output } = (frame ?? {}) as Chunk
    if (!output) return
    conversation = output[session] ?? conversation
    const choice = output.choices?.[0]
    if (choice?.finishReason === 'stop') return end()
    const content = choice?.message?.content
    const text = (Array.isArray(content) ? content[0]?.text : content) ?? ''
    wait()
    const last = stream.entries.at(-1)!
    if (last.mine) stream.entries.push({ id: stream.entries.length, mine: false, text })
    else last.text += text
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
    /** False when the question could not go out; then nothing has changed. */
    async ask(question: string): Promise<boolean> {
      if (stream.writing || !(await line.send(frameOf(question)))) return false
      stream.show(question)
      stream.writing = true
      wait()
      return true
    },
    stop() {
      void line.send({ ...frameOf(''), stop: 'stop' })
      end()
    },
  })
  return stream
}
