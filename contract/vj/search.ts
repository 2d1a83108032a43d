declare module 'contract' {
  interface Account {
    /** Returns what the caller has searched for. The code is 0 on success. */
    'POST SearchHistory/list': { request: { type: 1 }; response: string[] | null }
    'POST SearchHistory/add': { request: { type: 1; content: string }; response: null }
    'POST SearchHistory/clear': { request: { type: 1 }; response: null }
  }
}

export {}
