import type { FamilyChatFrame } from 'contract/kvr/chat'
import { hasChannel, openChannel } from '@/common/channel'
import { userId } from '@/common/session'
import type { Page } from '@/platform/navigation'
import { parse } from '@/platform/network'
import { BASE_URL } from '@/utils/base-url'

interface Listener {
  onFrame(frame: FamilyChatFrame): void
  /** Each time that the line stands: what came before it has to be asked for. */
  onOpen?(): void
}

const WAIT = 2000
const listeners = new Set<Listener>()
let channel: ReturnType<typeof openChannel> | undefined

function open() {
  const id = userId('kvr')
  if (!id || hasChannel(listeners)) return
  channel = openChannel(listeners, {
    url: `${BASE_URL.kvrWs}/${id}`,
    onOpen: () => listeners.forEach(({ onOpen }) => onOpen?.()),
    onFrame(text) {
      const frame = parse(text)
      if (frame && typeof frame === 'object') listeners.forEach(({ onFrame }) => onFrame(frame as FamilyChatFrame))
    },
    retry: { tries: Infinity, wait: WAIT },
  })
}

/**
 * The one line on which relatives write to each other. It is open while a page listens, comes back by itself when it is
 * lost, and ends with the session.
 */
export const familyLine = {
  /** Until the page ends. */
  listen(page: Page, listener: Listener) {
    listeners.add(listener)
    open()
    // The session may have ended meanwhile, and another one begun.
    page.onShow(open)
    page.onEnd(() => {
      listeners.delete(listener)
      if (!listeners.size) channel?.close()
    })
  },
  /** For whoever misses an answer. */
  renew: () => hasChannel(listeners) && channel!.renew(),
  /** False when nothing went out. */
  send: (frame: FamilyChatFrame) => hasChannel(listeners) && channel!.send(JSON.stringify(frame)),
}
