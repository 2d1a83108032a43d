import type { Id, Yuan } from '../values'

declare module 'contract' {
  interface Business {
    /** Suggested first questions: 1 for the business assistant, 2 for the AI doctor. */
    'GET chat/word': { request: { type: 1 | 2 }; response: string[] | null }
    'POST api/vaxi/user/searchGetId': { response: { id: Id } }
    /**
     * Sent before each question. `code` 500 means that no free questions are left, and `data` is then the price of
     * more.
     */
    'POST api/vaxi/user/searchAiNum': { response: Yuan | null }
  }
}
