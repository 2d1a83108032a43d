export interface ClosedRequest {
  isDone: boolean
  /** Whether the earlier request has added a record that still exists. Sending it with a new key would add another. */
  isNew?: boolean
  /** Whether the records that the earlier request has added or changed have changed again. */
  hasChanged?: boolean
  /** Response body of the earlier request. */
  response?: unknown
}

declare module 'contract' {
  interface Account {
    /**
     * Looks up an earlier request to any backend by its idempotency key. A request that hasn't been processed yet is
     * cancelled.
     */
    'POST requests/close': { request: { key: string }; response: ClosedRequest }
  }
}
