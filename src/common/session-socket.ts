import { onScopeDispose } from 'vue'
import { createSocket, type SocketOptions } from '@/platform/sockets'
import { onSessionEnd } from './session'

/** A socket that closes with the session and with its component. */
export function sessionSocket(options: SocketOptions) {
  const socket = createSocket(options)
  const forget = onSessionEnd(socket.close)
  onScopeDispose(() => {
    socket.close()
    forget()
  }, true)
  return socket
}
