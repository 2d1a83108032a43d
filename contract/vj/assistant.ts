declare module 'contract' {
  interface Account {
    /** Suggested first questions. */
    'GET chat/word': { ask: { type: 1 }; answer: string[] | null }
  }
}
export {}
