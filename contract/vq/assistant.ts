/** A question to an AI assistant, sent through a websocket. With `stop`, ends the current answer instead. */
export interface AssistantQuestion {
  str: string
  type: '1'
  /** The user's id in the backend that runs the assistant. */
  mid: string
  file: ''
  /** `sessionId` of the last answer, empty for the first question. */
  sessionId: string
  stop?: 'stop'
}

/** Part of an answer, in Markdown. After the last part, the backend sends "[DONE]". */
export interface AssistantChunk {
  output: {
    sessionId: string
    /** Only the first one is used. */
    choices: {
      /** "stop" ends the answer. The text of that part isn't shown. */
      finishReason?: string | null
      message: { content?: string | null }
    }[]
  }
}

declare module 'contract' {
  interface Services {
    /** Questions that the assistant suggests. */
    'GET chat/word': { response: string[] | null }
    /**
     * Checks whether the caller can ask another question. If not, `code` is 500 and `data` is the price of more
     * questions, in yuan.
     */
    'POST member/searchAiNum': { response: number | string | null }
    /** Pays for more questions from the balance. `paypassword` is the six-digit pay password. */
    'POST member/zhifuAiNum': { request: { money: number | string; payType: 1; paypassword: string }; response: null }
    /** Converts a recording to text, which is returned in `msg`. Empty if nothing was recognised. */
    'POST voiceToText': { upload: true; request: { file: Blob }; response: null }
  }
}
