import { vi } from 'vitest'

/** Replaces the browser's WebSocket. Returns the sockets that the app opens, so that the test can respond. */
export function stubSockets() {
  class StubSocket {
    static OPEN = 1
    readyState = 1
    onopen?: () => void
    onmessage?: (event: { data: string }) => void
    onclose?: () => void
    sent: unknown[] = []
    constructor(readonly url: string) {
      sockets.push(this)
    }
    send = (text: string) => void this.sent.push(JSON.parse(text))
    close = () => void (this.readyState = 3)
  }
  const sockets: StubSocket[] = []
  vi.stubGlobal('WebSocket', StubSocket)
  return sockets
}
