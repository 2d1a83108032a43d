import type { FamilyChatFrame } from 'contract/kvr/chat'
import { userId } from '@/common/session'
import { sessionSocket } from '@/common/session-socket'
import type { Page } from '@/platform/navigation'
import { BASE_URL } from '@/utils/base-url'

interface Listener {
  onFrame(frame: FamilyChatFrame): void
  /** Called each time the socket connects, as messages may have been missed before. */
  onOpen?(): void
}

const listeners = new Set<Listener>()
const socket = sessionSocket({
  url: () => userId('kvr') && `${BASE_URL.kvrWs}/${userId('kvr')}`,
  onOpen: () => listeners.forEach(({ onOpen }) => onOpen?.()),
  onFrame(frame) {
    if (frame && typeof frame === 'object') listeners.forEach(({ onFrame }) => onFrame(frame as FamilyChatFrame))
  },
  maxAttempts: Infinity,
  interval: 2000,
})

/** The socket for messages between relatives. It is open while a page listens. */
export const familySocket = {
  /** Calls the listener until the page closes. */
  listen(page: Page, listener: Listener) {
    listeners.add(listener)
    socket.open()
    // The user may have logged in again while the page was hidden.
    page.onShow(socket.open)
    page.onEnd(() => {
      listeners.delete(listener)
      if (!listeners.size) socket.close()
    })
  },
  reconnect: socket.reconnect,
  /** Returns whether the frame was sent. */
  send: (frame: FamilyChatFrame) => socket.send(frame),
}
