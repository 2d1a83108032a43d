/**
 * A question to the websocket `/gpt-websocket`, or with `stop` the end of an answer. Business and the host have assistants
 * with the same frames: at the root `frsWs` and `/vaxi-api/gpt-websocket`, at `vjWs` and `/vj/gpt-websocket`.
 */
export interface AssistantQuestion {
  str: string
  type: '1'
  /** The member's id in that mini-app, or the account's. */
  mid: string
  file: ''
  /** From the last answer; empty before the first. */
  sessionId: string
  stop?: 'stop'
}

/** The next piece of an answer, which is Markdown. After the last one comes the text "[DONE]". */
export interface AssistantChunk {
  output: {
    sessionId: string
    /** Only the first counts. */
    choices: {
      /** "stop" ends the answer; the content doesn't count then. */
      finishReason?: string | null
      message: { content?: string | null }
    }[]
  }
}

declare module 'contract' {
  interface Services {
    /** Questions to begin with. */
    'GET chat/word': { answer: string[] | null }
    /** `code` "500": no free question is left. The answer is then what more of them cost, in yuan. */
    'POST member/searchAiNum': { answer: number | string | null }
    /** Pays from the balance; `paypassword` are six digits. */
    'POST member/zhifuAiNum': { ask: { money: number | string; payType: 1; paypassword: string }; answer: null }
    /** A recording; `msg` is what was said, empty when nothing was understood. */
    'POST voiceToText': { upload: true; ask: { file: Blob }; answer: null }
  }
}
