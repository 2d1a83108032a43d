declare module 'contract' {
  interface Account {
    /**
     * The user's past searches, in display order. Unlike the next two endpoints, this one returns code 0 on success.
     */
    'POST SearchHistory/list': { ask: { type: 1 }; answer: string[] | null }
    'POST SearchHistory/add': { ask: { type: 1; content: string }; answer: null }
    'POST SearchHistory/clear': { ask: { type: 1 }; answer: null }
  }
}

export {}
