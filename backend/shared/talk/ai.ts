import type { TutorAnswer } from 'contract/dvq/tutor'
import type { AssistantChunk } from 'contract/vq/assistant'
import type { DoctorRecommendation } from 'contract/zvra/advice'
import { answerFromGuides } from '../../assistant/guides'
import { helpFor, isClearNeed } from '../../help'
import { isFollowUp, rememberHelp } from '../../help/follow-ups'
import type { Person } from '../request/people'
import { socket } from '../request/sockets'
import { newId } from '../store'

const CHUNK_LENGTH = 4
const CHUNK_INTERVAL_MS = 40
/** The app gives up after three minutes without a frame. */
const HEARTBEAT_MS = 60_000
const MAX_CONVERSATIONS = 500
const MAX_QUESTIONS = 50
const MAX_LENGTH = 1000
const TOO_LONG = `问题不能超过${MAX_LENGTH}字，请缩短后再问。`

/** A question and its answer. Only the last few turns have an answer or help. */
export interface Turn {
  question: string
  /** Not set if the user got help. */
  answer?: string
  /** Whom to call and what to do, if the question came from somebody in need. */
  help?: string
}
const MAX_ANSWERS = 4
export const questionsIn = (turns: Turn[]) => turns.map(({ question }) => question)
/** Turns by conversation. The conversation that was used least recently comes first. */
const conversations = new Map<string, Turn[]>()
function turnsIn(conversation: string): Turn[] {
  const turns = conversations.get(conversation) ?? []
  conversations.delete(conversation)
  conversations.set(conversation, turns)
  if (conversations.size > MAX_CONVERSATIONS) conversations.delete(conversations.keys().next().value!)
  return turns
}

const CALL_AGAIN = '**打不通就再打，或者打 110。门打不开，就打 119。有人受伤或晕倒，就打 120。** 也请邻居或朋友帮忙打。'
/** Returns help for somebody in need. Vague texts such as "打不通" get the last help again. */
function helpIn(text: string, turns: Turn[]): { help: string; answer: string } | undefined {
  const topic = topicOf(text, questionsIn(turns)) ?? ''
  const help = helpFor(topic)
  const last = turns.findLast((turn) => turn.help)?.help
  if (help && (!last || isClearNeed(topic))) return { help, answer: help }
  if (!last || (!help && !isFollowUp(topic))) return
  // Help that names 120 may be for a patient. A question about health is then about the same emergency.
  const guide = help || last.includes('120') ? undefined : answerFromGuides(topic, { onlyHealth: true })
  return { help: last, answer: guide ? `${last.split('\n')[0]}\n\n${guide}` : `${CALL_AGAIN}\n\n${last}` }
}

/** Further fields of a question, such as the URL of a photo or a document. */
interface Attachment {
  img?: unknown
  file?: unknown
  /** The kind of question for the tutor and the medical advisor: 1 a text, 2 a document, 3 a photo. */
  flage?: unknown
}
/**
 * An answer. Its text can arrive in pieces. `then` is sent after the text, and `arrived` is called once the user has
 * received everything or stopped the answer.
 */
export type Answer =
  string | { text: string | AsyncIterable<string>; then?: DoctorRecommendation; arrived?: () => void }
const INTERRUPTED = '\n\n（回答中断了，请再问一次。）'

export interface Question {
  text: string
  me: Person
  /** Earlier turns of the conversation. */
  turns: Turn[]
  shown: Attachment
  /** Aborted after "stop" or a new question, or when the page is closed. */
  signal: AbortSignal
}

function chunkOf(content: string, conversation: string, usesRequestId: boolean): AssistantChunk | TutorAnswer {
  const choices = [{ finishReason: 'null', message: { content } }]
  return usesRequestId
    ? { output: { requestId: conversation, choices } }
    : { output: { sessionId: conversation, choices } }
}

/** The whole text has to consist of these words, unlike "换手机号". */
const ANOTHER_ANSWER =
  /^(请|帮我)?(再|换|重新|重(?=[写来])|另外?|还有)([来写想换给我一个条段句份首篇版种次遍下些点长短]|说一?[遍次]|回答|生成|别的|其他的?|什么|说法|写法|答案|办法)*[吧吗呢。！!？? ]*$/
/** Returns the question, or the last one if the user asks for another answer to it, such as "换一个". */
export const topicOf = (question: string, before: string[]): string | undefined =>
  [...before, question].findLast((text) => !ANOTHER_ANSWER.test(text.trim()))

/**
 * A socket for an assistant that sends its answer in pieces. A new question or "stop" ends the current answer. People
 * in need get help instead, except if `solve` has an answer: exercises can tell of emergencies, too.
 */
export function aiSocket(
  path: string,
  answerTo: (question: Question) => Answer | Promise<Answer>,
  solve?: (question: string, me: Person) => string | undefined,
) {
  socket(path, ({ me, send, afterDelivery }) => {
    let writing: ReturnType<typeof setInterval>
    let heartbeat: ReturnType<typeof setInterval>
    /** Called if the user stops an answer that has begun, which then counts as received. */
    let onStop: (() => void) | undefined
    /** Belongs to the current question. Late answers to older questions are dropped. */
    let current = new AbortController()
    function endAnswer() {
      clearInterval(writing)
      clearInterval(heartbeat)
      current.abort()
      current = new AbortController()
      return current.signal
    }
    return {
      async message({ str = '', stop, sessionId, requestId, ...shown }) {
        const signal = endAnswer()
        const stopped = onStop
        onStop = undefined
        if (stop) return stopped?.()
        heartbeat = setInterval(() => send({}), HEARTBEAT_MS)
        const conversation = String(sessionId || requestId || newId())
        const turns = turnsIn(me.id + conversation)
        const text = String(str)
        const isTooLong = [...text].length > MAX_LENGTH
        const turn: Turn = { question: text.slice(0, MAX_LENGTH) }
        let answer: Answer
        let prepared: string | undefined
        try {
          prepared = isTooLong ? undefined : solve?.(text, me)
          const found = prepared ? undefined : helpIn(text, turns)
          if (found) {
            turn.help = found.help
            prepared = found.answer
            rememberHelp(me.id)
          }
          answer = prepared ?? (isTooLong ? TOO_LONG : await answerTo({ text, me, turns: [...turns], shown, signal }))
        } catch (error) {
          // After a new question or a closed connection, the error doesn't matter.
          if (!signal.aborted) console.error(error)
          answer = ''
        }
        turns.push(turn)
        turns.splice(0, turns.length - MAX_QUESTIONS)
        const old = turns.at(-1 - MAX_ANSWERS)
        delete old?.answer
        delete old?.help
        if (signal.aborted) return

        const { text: content, then, arrived } = typeof answer === 'string' ? { text: answer } : answer
        const isWhole = typeof content === 'string'
        if (!prepared) turn.answer = isWhole ? content.slice(0, MAX_LENGTH) : ''
        const letters = isWhole ? [...content] : []
        let state: 'arriving' | 'whole' | 'interrupted' = isWhole ? 'whole' : 'arriving'
        async function receive(pieces: AsyncIterable<string>) {
          try {
            for await (const piece of pieces) letters.push(...piece)
            state = 'whole'
          } catch (error) {
            if (signal.aborted) return
            console.error(error)
            letters.push(...INTERRUPTED)
            state = 'interrupted'
          }
        }
        if (!isWhole) void receive(content)
        writing = setInterval(() => {
          const part = letters.splice(0, isWhole ? CHUNK_LENGTH : letters.length).join('')
          if (part) {
            onStop = arrived
            if (!isWhole) turn.answer = (turn.answer + part).slice(0, MAX_LENGTH)
            return send(chunkOf(part, conversation, Boolean(shown.flage)))
          }
          if (state === 'arriving') return
          endAnswer()
          if (then) send(then)
          send('[DONE]')
          if (arrived && state === 'whole') afterDelivery(arrived)
        }, CHUNK_INTERVAL_MS)
      },
      closed: () => void endAnswer(),
    }
  })
}
