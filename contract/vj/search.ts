declare module 'contract' {
  interface Account {
    /** What the user searched for, in the order to show. These three answer code 0. */
    'POST SearchHistory/list': { ask: { type: 1 }; answer: string[] | null }
    'POST SearchHistory/add': { ask: { type: 1; content: string }; answer: null }
    'POST SearchHistory/clear': { ask: { type: 1 }; answer: null }
  }
}

export {}
