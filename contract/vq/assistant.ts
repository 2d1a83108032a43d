/** A message to an AI assistant: a question, or `stop` to end the current answer. */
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

/** Part of an AI assistant's answer, in Markdown. The text "[DONE]" follows the last part. */
export interface AssistantChunk {
  output: {
    sessionId: string
    /** Only the first one is used. */
    choices: {
      /** "stop" ends the answer. The app doesn't show the text of this part. */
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
     * Returns `code` 500 and a price in yuan if the caller has to pay for more questions to the AI assistant. `content`
     * is the question: people in need can always ask.
     */
    'POST member/searchAiNum': { request: { content?: string }; response: number | string | null }
    /**
     * Pays from the caller's balance for more questions to the AI assistant. `paypassword` is the six-digit pay
     * password.
     */
    'POST member/zhifuAiNum': { request: { money: number | string; payType: 1; paypassword: string }; response: null }
    /** Returns the text of a recording in `msg`. Empty if nothing was recognised. */
    'POST voiceToText': { upload: true; request: { file: Blob }; response: null }
  }
}
