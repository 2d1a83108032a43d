declare module 'contract' {
  interface Account {
    /** Questions that the AI assistant suggests. */
    'GET chat/word': { request: { type: 1 }; response: string[] | null }
  }
}
export {}
