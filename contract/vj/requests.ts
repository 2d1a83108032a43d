export interface ClosedRequest {
  isDone: boolean
  /** Whether something that it added for the caller still exists: sent again, that would exist twice. */
  isNew?: boolean
  /** The whole body that was sent in response to the request. */
  response?: unknown
}

declare module 'contract' {
  interface Account {
    /** Closes the caller's request with this key, on any backend. If it wasn't processed, it never will be. */
    'POST requests/close': { ask: { key: string }; answer: ClosedRequest }
  }
}
