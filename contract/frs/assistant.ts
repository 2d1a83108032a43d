import type { Id, Yuan } from '../values'

declare module 'contract' {
  interface Business {
    /** Suggested questions for the business assistant (1) or the AI doctor (2). */
    'GET chat/word': { request: { type: 1 | 2 }; response: string[] | null }
    'POST api/vaxi/user/searchGetId': { response: { id: Id } }
    /**
     * Checks whether the caller can ask the assistant another question. If not, `code` is 500 and `data` is the price
     * of more questions. `content` is the question: people in need can always ask.
     */
    'POST api/vaxi/user/searchAiNum': { request: { content?: string }; response: Yuan | null }
  }
}
