declare module 'contract' {
  interface Account {
    /** The user's past searches, in display order. These three endpoints return code 0 on success. */
    'POST SearchHistory/list': { ask: { type: 1 }; answer: string[] | null }
    'POST SearchHistory/add': { ask: { type: 1; content: string }; answer: null }
    'POST SearchHistory/clear': { ask: { type: 1 }; answer: null }
  }
}

export {}
