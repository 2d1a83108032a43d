export interface ClosedRequest {
  isDone: boolean
  /**
   * Whether a record that the request added for the caller still exists. Sending the request again would add a second
   * one.
   */
  isNew?: boolean
  /** The whole body that was sent in response to the request. */
  response?: unknown
}

declare module 'contract' {
  interface Account {
    /**
     * Returns the result of the caller's request with this idempotency key, whichever backend it was sent to. If it
     * hasn't been processed yet, it never will be.
     */
    'POST requests/close': { request: { key: string }; response: ClosedRequest }
  }
}
