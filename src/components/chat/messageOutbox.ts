import { onScopeDispose } from 'vue'
import { drafts } from '@/common/user-storage'

/** How long a message may take to arrive, in ms. */
const TIMEOUT_MS = 6000
const OFFLINE_TIMEOUT_MS = 3000

/** Whether the message has arrived, or the backend's reason for refusing it. */
export type Outcome = boolean | { msg: string }

interface Item<Frame> {
  frame: Frame
  /** Whether users never send this message twice on purpose, such as an uploaded file. */
  isUnique: boolean
  /**
   * Id of the conversation's last message when this one was first sent, or '' if there was none. Undefined until then.
   */
  after?: string
}

export interface OutboxOptions<Frame> {
  storageKey: string
  isConnected(): boolean
  /**
   * Whether the conversation shows all messages that have arrived. `after` is the id of the last one when the message
   * was first sent, which is still known after a restart.
   */
  isUpToDate(after: string): boolean
  transmit(frame: Frame): void
  reconnect(): void
  /** Returns the id of the conversation's last message, or '' if there is none. */
  lastId(): string
  /** Whether `frame` appears in the conversation below the message with the id `after`, or anywhere if that is ''. */
  isShown(frame: Frame, after: string): boolean
  /** Called when a message arrives late, for example after its timeout. */
  onLateArrival(frame: Frame): void
}

/**
 * Sends chat messages over an unreliable connection. Backends don't confirm messages, so each one stays in the outbox
 * until it appears in the conversation or is refused.
 */
export function messageOutbox<Frame extends object>(options: OutboxOptions<Frame>) {
  const { storageKey, isConnected, isUpToDate, transmit, reconnect, lastId, isShown, onLateArrival } = options
  /** Includes messages that have timed out, as they may still arrive. */
  const items = drafts.get<Item<Frame>[]>(storageKey) || []
  const store = () => drafts.set(storageKey, items)
  /** For each message, the callers that wait for its outcome. Oldest message first. */
  const waitingCalls = new Map<Item<Frame>, ((outcome: Outcome) => void)[]>()
  /** Messages that were sent over the current connection. */
  const sentItems = new Set<Item<Frame>>()
  onScopeDispose(() => waitingCalls.clear(), true)

  function hasArrived({ frame, isUnique, after }: Item<Frame>): boolean {
    if (isUnique) return isShown(frame, '')
    return after !== undefined && isShown(frame, after)
  }
  function send(item: Item<Frame>) {
    item.after ??= lastId()
    sentItems.add(item)
    store()
    transmit(item.frame)
  }
  function finish(item: Item<Frame>, outcome: Outcome) {
    waitingCalls.get(item)?.forEach((resolve) => resolve(outcome))
    waitingCalls.delete(item)
    const mayStillArrive = outcome === false
    if (!mayStillArrive) items.splice(items.indexOf(item), 1)
    store()
  }

  return {
    isSending: () => waitingCalls.size > 0,
    /**
     * Sends a message. Returns false if it doesn't arrive in time. `isUnique` is for content that users never send
     * twice on purpose, such as an uploaded file.
     */
    async deliver(frame: Frame, { isUnique = false } = {}): Promise<Outcome> {
      if (isUnique && isShown(frame, '')) return true
      const isSameMessage = (item: Item<Frame>) => JSON.stringify(item.frame) === JSON.stringify(frame)
      const item = items.find(isSameMessage) ?? { frame, isUnique }
      if (!items.includes(item)) items.push(item)

      return new Promise((resolve) => {
        const earlierCalls = waitingCalls.get(item)
        const calls = [...(earlierCalls ?? []), resolve]
        waitingCalls.set(item, calls)
        const mayHaveArrived = item.after !== undefined && !isUpToDate(item.after)
        if (isConnected() && !earlierCalls && !mayHaveArrived) send(item)

        const giveUp = () => {
          const isFinishedOrRepeated = waitingCalls.get(item) !== calls
          if (isFinishedOrRepeated) return
          finish(item, false)
          // The connection may be dead without an error.
          reconnect()
        }
        setTimeout(() => {
          if (!isConnected()) giveUp()
        }, OFFLINE_TIMEOUT_MS)
        setTimeout(giveUp, TIMEOUT_MS)
      })
    },
    removeArrived() {
      for (const item of items.filter(hasArrived)) {
        if (!waitingCalls.has(item)) onLateArrival(item.frame)
        finish(item, true)
      }
    },
    /** A refusal doesn't name its message, so it is applied to the oldest one. */
    refuseOldest(refusal: { msg: string }) {
      const [oldest] = waitingCalls.keys()
      if (oldest) finish(oldest, refusal)
    },
    /** Sends all waiting messages again, but only once over each connection. */
    resendWaiting() {
      for (const item of waitingCalls.keys()) if (!sentItems.has(item)) send(item)
    },
    noteClosed: () => sentItems.clear(),
    /** Sends the waiting messages that were never sent before. */
    sendNew() {
      for (const item of waitingCalls.keys()) if (item.after === undefined) send(item)
    },
  }
}
