declare module 'contract' {
  interface Account {
    /**
     * The user's past searches, in display order. Unlike the next two endpoints, this one returns code 0 on success.
     */
    'POST SearchHistory/list': { request: { type: 1 }; response: string[] | null }
    'POST SearchHistory/add': { request: { type: 1; content: string }; response: null }
    'POST SearchHistory/clear': { request: { type: 1 }; response: null }
  }
}

export {}
