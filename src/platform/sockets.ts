interface SocketHandlers {
  open?: () => void
  message?: (text: string) => void
  /** After an error as well as after a closing that this side did not ask for. */
  close?: () => void
  error?: () => void
}

export interface Socket {
  /** False when the socket is not open: nothing was sent. */
  send(text: string): boolean
  close(): void
}

const CONNECT_TIMEOUT = 60000

/** Whose it is the backend sees by the session's cookie: a browser sets no headers here, and addresses end up in logs. */
export function connectSocket(url: string, handlers: SocketHandlers): Socket {
  const socket = new WebSocket(url)
  const timer = setTimeout(() => socket.close(), CONNECT_TIMEOUT)
  let closing = false
  socket.onopen = () => {
    clearTimeout(timer)
    handlers.open?.()
  }
  socket.onmessage = (event) => {
    if (!closing) handlers.message?.(String(event.data))
  }
  socket.onerror = () => {
    if (!closing) handlers.error?.()
  }
  socket.onclose = () => {
    clearTimeout(timer)
    if (!closing) handlers.close?.()
  }
  return {
    send(text) {
      if (socket.readyState !== WebSocket.OPEN) return false
      socket.send(text)
      return true
    },
    close() {
      closing = true
      clearTimeout(timer)
      socket.close()
    },
  }
}
