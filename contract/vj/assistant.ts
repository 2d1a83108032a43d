declare module 'contract' {
  interface Account {
    /** Questions to begin with. */
    'GET chat/word': { ask: { type: 1 }; answer: string[] | null }
  }
}
export {}
