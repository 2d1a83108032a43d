import type { Id, Yuan } from '../values'

declare module 'contract' {
  interface Business {
    /** Questions to begin with: for the business assistant 1, for the AI doctor 2. */
    'GET chat/word': { ask: { type: 1 | 2 }; answer: string[] | null }
    'POST api/vaxi/user/searchGetId': { answer: { id: Id } }
    /** Before each question. `code` 500: no free one is left, and the answer is what more of them cost. */
    'POST api/vaxi/user/searchAiNum': { answer: Yuan | null }
  }
}
