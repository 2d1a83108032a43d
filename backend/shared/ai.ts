import { socket } from './sockets'
import { newId } from './store'
import type { Person } from './people'

const CHUNK = 4
const BEAT = 40

/** An assistant that writes its answer bit by bit; a new question or "stop" ends the one before. */
export function aiSocket(path: string, answerTo: (question: string, me: Person) => string) {
  socket(path, ({ me, send }) => {
    let writing: ReturnType<typeof setInterval>
    return {
      message({ str, stop, sessionId }) {
        clearInterval(writing)
        if (stop) return
        const output = { sessionId: sessionId || newId() }
        const letters = [...answerTo(String(str), me)]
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
