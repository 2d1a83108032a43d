import { openSocket, type Socket, type SocketOptions } from '@/platform/sockets'
import { onSessionEnd } from './session'

const channels = new Map<object, Socket>()
onSessionEnd(() => channels.forEach(({ close }) => close()))

/** False once its tries are used up, too. */
export const hasChannel = (owner: object) => channels.has(owner)

/** The one socket of an owner: opening again replaces the old one, the end of the session closes it. */
export function openChannel(owner: object, options: SocketOptions): Socket {
  channels.get(owner)?.close()
  const channel = openSocket({
    ...options,
    onEnd() {
      if (channels.get(owner) === channel) channels.delete(owner)
      options.onEnd?.()
    },
  })
  channels.set(owner, channel)
  return channel
}
