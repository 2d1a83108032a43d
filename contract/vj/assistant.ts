/**
 * The host has an assistant of its own, with the same frames on the websocket at the root `vjWs` and
 * `/vj/gpt-websocket`. `mid` is the account's id there.
 */
export type { AssistantChunk, AssistantQuestion } from '../vq/assistant'

/** The app event `congzhitit`: a question that had to be paid for first. */
export interface PaidQuestion {
  fkcontent: string
}

declare module 'contract' {
  interface Account {
    /** Questions to begin with. */
    'GET chat/word': { ask: { type: 1 }; answer: string[] | null }
  }
}
