import { onScopeDispose } from 'vue'
import { createSocket, type SocketOptions } from '@/platform/sockets'
import { onSessionEnd } from './session'

/** Creates a socket that closes when the session ends or its component is unmounted. */
export function sessionSocket(options: SocketOptions) {
  const socket = createSocket(options)
  const forget = onSessionEnd(socket.close)
  onScopeDispose(() => {
    socket.close()
    forget()
  }, true)
  return socket
}
