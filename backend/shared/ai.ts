/*
 * Streams an assistant's answer over a websocket in small pieces, as if it were being typed. A
 * message stops the timer of the one before it, and `answerTo` gets the conversation's earlier
 * questions and returns the whole text at once, before the first piece goes out.
 */
import type { Person } from './people'
import { socket } from './sockets'
import { newId } from './store'

const CHUNK = 4
const BEAT = 40
const KEPT = 500
const MOST_LETTERS = 1000

/** What was asked in each conversation, the oldest conversation first. */
const asked = new Map<string, string[]>()
function rememberedIn(conversation: string): string[] {
  const questions = asked.get(conversation) ?? []
  // Deleting first moves the conversation to the end of the map, so that the first key is the one
  // unused for longest.
  asked.delete(conversation)
  asked.set(conversation, questions)
  if (asked.size > KEPT) asked.delete(asked.keys().next().value!)
  return questions
}

/** An assistant that writes its answer bit by bit; a new question or "stop" ends the one before. */
export function aiSocket(path: string, answerTo: (question: string, me: Person, before: string[]) => string) {
  socket(path, ({ me, send }) => {
    let writing: ReturnType<typeof setInterval>
    return {
      message({ str, stop, sessionId }) {
        clearInterval(writing)
        if (stop) return
        const output = { sessionId: String(sessionId || newId()) }
        const before = rememberedIn(me.id + output.sessionId)
        const question = String(str).slice(0, MOST_LETTERS)
        const letters = [...answerTo(question, me, before)]
        // Added after the answer, so that `answerTo` sees only earlier questions. `before` is the
        // same array that the map holds.
        before.push(question)
        writing = setInterval(() => {
          const content = letters.splice(0, CHUNK).join('')
          if (content) return send({ output: { ...output, choices: [{ finishReason: 'null', message: { content } }] } })
          clearInterval(writing)
          send('[DONE]')
        }, BEAT)
      },
      closed: () => clearInterval(writing),
    }
  })
}
