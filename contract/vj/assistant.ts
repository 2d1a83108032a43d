declare module 'contract' {
  interface Account {
    /** Suggested first questions. */
    'GET chat/word': { request: { type: 1 }; response: string[] | null }
  }
}
export {}
