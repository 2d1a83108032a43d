import type { TutorAnswer } from 'contract/dvq/tutor'
import type { AssistantChunk } from 'contract/vq/assistant'
import type { DoctorRecommendation } from 'contract/zvra/advice'
import { helpFor } from '../../help'
import type { Person } from '../request/people'
import { socket } from '../request/sockets'
import { newId } from '../store'

const CHUNK_LENGTH = 4
const CHUNK_INTERVAL_MS = 40
const MAX_CONVERSATIONS = 500
const MAX_QUESTIONS = 50
const MAX_LENGTH = 1000
const TOO_LONG = `问题不能超过${MAX_LENGTH}字，请缩短后再问。`

/** Questions by conversation. The conversation that was used least recently comes first. */
const questionsByConversation = new Map<string, string[]>()
function questionsIn(conversation: string): string[] {
  const questions = questionsByConversation.get(conversation) ?? []
  questionsByConversation.delete(conversation)
  questionsByConversation.set(conversation, questions)
  if (questionsByConversation.size > MAX_CONVERSATIONS)
    questionsByConversation.delete(questionsByConversation.keys().next().value!)
  return questions
}

/** Further fields of a question, such as the URL of a photo or a document. */
interface Attachment {
  img?: unknown
  file?: unknown
  /** The kind of question for the tutor and the medical advisor: 1 a text, 2 a document, 3 a photo. */
  flage?: unknown
}
/**
 * An answer. `then` is sent after the text, and `arrived` is called once the user has received everything or stopped
 * the answer.
 */
export type Answer = string | { text: string; then?: DoctorRecommendation; arrived?: () => void }

function chunkOf(content: string, conversation: string, usesRequestId: boolean): AssistantChunk | TutorAnswer {
  const choices = [{ finishReason: 'null', message: { content } }]
  return usesRequestId
    ? { output: { requestId: conversation, choices } }
    : { output: { sessionId: conversation, choices } }
}

const ANOTHER_ANSWER = /^(?=.{1,9}$)(再|换|重新|另外|还有)/
/** Returns the question, or the last one if the user asks for another answer to it, such as "换一个". */
export const topicOf = (question: string, before: string[]): string | undefined =>
  [...before, question].findLast((text) => !ANOTHER_ANSWER.test(text.trim()))

/**
 * A socket for an assistant that sends its answer in pieces. A new question or "stop" ends the current answer. People
 * in need get help instead, except if `solve` has an answer: exercises can tell of emergencies, too.
 */
export function aiSocket(
  path: string,
  answerTo: (question: string, me: Person, before: string[], shown: Attachment) => Answer | Promise<Answer>,
  solve?: (question: string, me: Person) => string | undefined,
) {
  socket(path, ({ me, send, afterDelivery }) => {
    let writing: ReturnType<typeof setInterval>
    /** Called if the user stops an answer that has begun, which then counts as received. */
    let onStop: (() => void) | undefined
    /** Number of the current question. Late answers to older questions are dropped. */
    let turn = 0
    return {
      async message({ str = '', stop, sessionId, requestId, ...shown }) {
        clearInterval(writing)
        const own = ++turn
        const stopped = onStop
        onStop = undefined
        if (stop) return stopped?.()
        const conversation = String(sessionId || requestId || newId())
        const before = questionsIn(me.id + conversation)
        const question = String(str)
        const isTooLong = [...question].length > MAX_LENGTH
        let answer: Answer
        try {
          answer =
            (isTooLong ? undefined : solve?.(question, me)) ??
            helpFor(topicOf(question, before) ?? '') ??
            (isTooLong ? TOO_LONG : await answerTo(question, me, before, shown))
        } catch (error) {
          // After a new question or a closed connection, the error doesn't matter.
          if (own === turn) console.error(error)
          answer = ''
        }
        before.push(question.slice(0, MAX_LENGTH))
        before.splice(0, before.length - MAX_QUESTIONS)
        if (own !== turn) return
        const { text, then, arrived } = typeof answer === 'string' ? { text: answer } : answer
        const letters = [...text]
        writing = setInterval(() => {
          const content = letters.splice(0, CHUNK_LENGTH).join('')
          if (content) {
            onStop = arrived
            return send(chunkOf(content, conversation, Boolean(shown.flage)))
          }
          clearInterval(writing)
          if (then) send(then)
          send('[DONE]')
          if (arrived) afterDelivery(arrived)
        }, CHUNK_INTERVAL_MS)
      },
      closed() {
        turn++
        clearInterval(writing)
      },
    }
  })
}
