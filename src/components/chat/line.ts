import { onScopeDispose } from 'vue'
import { hasChannel, openChannel } from '@/common/channel'
import { parse } from '@/platform/network'

const TRIES = 5
const WAIT = 3000
/** Backends begin with what there is; some say nothing when there is nothing. */
const SILENCE = 3000
const later = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

interface LineEvents {
  /** Each end of a connection. */
  onLost?(): void
  /** A connection stands, and nothing has come. */
  onSilent?(): void
}

/**
 * A socket whose address has to be asked for first. Opening again replaces it, and what an older opening still finds
 * out is dropped. Lost connections and unanswered questions are tried again five times. Made while a view is
 * created, it ends with that view.
 */
export function openLine(
  address: () => Promise<string | undefined>,
  onFrame: (frame: unknown) => void,
  { onLost, onSilent }: LineEvents = {},
) {
  let opening = 0
  let silence: ReturnType<typeof setTimeout> | undefined
  let channel: ReturnType<typeof openChannel> | undefined

  async function find(own: number): Promise<string | undefined> {
    for (let tries = TRIES; own === opening; tries--) {
      try {
        return await address()
      } catch {
        if (!tries) return
        await later(WAIT)
      }
    }
  }
  /** A channel comes back by itself; an address that could not be asked for, or one that was given up, doesn't. */
  const returned = () => hasChannel(line) || void line.open()
  const line = {
    async open() {
      line.close()
      window.addEventListener('online', returned)
      const own = opening
      const url = await find(own)
      if (!url || own !== opening) return
      channel = openChannel(line, {
        url,
        onOpen() {
          silence = setTimeout(() => onSilent?.(), SILENCE)
        },
        onFrame(text) {
          clearTimeout(silence)
          if (own === opening) onFrame(parse(text))
        },
        onLost() {
          clearTimeout(silence)
          onLost?.()
        },
        retry: { tries: TRIES, wait: WAIT },
      })
    },
    close() {
      opening++
      clearTimeout(silence)
      window.removeEventListener('online', returned)
      if (!channel) return
      channel.close()
      channel = undefined
      onLost?.()
    },
    /** For whoever misses an answer. */
    renew: () => channel?.renew(),
    /** False when nothing went out. A line that is just being opened is waited for; one that was given up opens anew. */
    async send(frame: object): Promise<boolean> {
      const own = opening
      for (let passed = 0; passed <= WAIT && own === opening; passed += 200) {
        if (channel?.send(JSON.stringify(frame))) return true
        await later(200)
      }
      if (own === opening) void line.open()
      return false
    },
  }
  onScopeDispose(line.close, true)
  return line
}
