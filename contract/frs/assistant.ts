import type { Id, Yuan } from '../values'

/**
 * The business assistant has the frames of the services mini-app, on the websocket at the root `frsWs` and
 * `/vaxi-api/gpt-websocket`. `mid` is the member's id there.
 */
export type { AssistantChunk, AssistantQuestion } from '../vq/assistant'
/** The app event "congzhitit" brings back a question that had to be paid for. */
export type { PaidQuestion } from '../vj/assistant'

declare module 'contract' {
  interface Business {
    /** Questions to begin with: for the business assistant 1, for the AI doctor 2. */
    'GET chat/word': { ask: { type: 1 | 2 }; answer: string[] | null }
    'POST api/vaxi/user/searchGetId': { answer: { id: Id } }
    /** Before each question. `code` 500: no free one is left, and the answer is what more of them cost. */
    'POST api/vaxi/user/searchAiNum': { answer: Yuan | null }
  }
}
