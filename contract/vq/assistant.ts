/**
 * A question for the websocket `/gpt-websocket`, or a request to stop the answer if `stop` is set. The assistants of
 * business (`frsWs` + `/vaxi-api/gpt-websocket`) and of the host (`vjWs` + `/vj/gpt-websocket`) use the same frames.
 */
export interface AssistantQuestion {
  str: string
  type: '1'
  /** The user's id in that mini-app, or the account's id for the host. */
  mid: string
  file: ''
  /** `sessionId` of the last answer, empty for the first question. */
  sessionId: string
  stop?: 'stop'
}

/** Part of an answer, in Markdown. The frame "[DONE]" follows the last one. */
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
    /** Suggested first questions. */
    'GET chat/word': { response: string[] | null }
    /** `code` "500" means that no free questions are left. `data` is then the price of more, in yuan. */
    'POST member/searchAiNum': { response: number | string | null }
    /** Pays from the balance. `paypassword` has six digits. */
    'POST member/zhifuAiNum': { request: { money: number | string; payType: 1; paypassword: string }; response: null }
    /** Converts a recording to text, which is returned in `msg`. Empty if nothing was recognised. */
    'POST voiceToText': { upload: true; request: { file: Blob }; response: null }
  }
}
