export interface ClosedRequest {
  isDone: boolean
  /** Whether something that it added for the caller still exists: sent again, that would exist twice. */
  isNew?: boolean
  /** The whole body that was sent in response to the request. */
  response?: unknown
}

declare module 'contract' {
  interface Account {
    /** Closes the caller's request with this idempotency key, on whichever backend: if it wasn't done, it never will be. */
    'POST requests/close': { ask: { key: string }; answer: ClosedRequest }
  }
}
