export interface ClosedRequest {
  isDone: boolean
  /** Whether the earlier request has added a record that still exists. Sending it again would add a second one. */
  isNew?: boolean
  /** Response body of the earlier request. */
  response?: unknown
}

declare module 'contract' {
  interface Account {
    /**
     * Looks up an earlier request to any backend by its idempotency key. If it hasn't been processed yet, it never will
     * be.
     */
    'POST requests/close': { request: { key: string }; response: ClosedRequest }
  }
}
