/*
 * Runs `createSocket` against stubbed WebSockets and a fake clock. The tests play the backend by
 * calling the handlers that the socket has set, then count the connections in `sockets`, where
 * each new one is appended. Handlers are called with `?.` because the socket removes them from
 * connections that it has given up.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { stubSockets } from '../../test/sockets'
import { createSocket } from './sockets'

let sockets: ReturnType<typeof stubSockets>
/**
 * Also runs promise callbacks, so `wait(0)` is enough for a URL to resolve and a connection to be
 * created.
 */
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)
beforeEach(() => {
  vi.useFakeTimers()
  sockets = stubSockets()
  vi.stubGlobal('fetch', async () => new Response())
})

test('a lost connection is replaced immediately, then with pauses, and again when the user returns', async () => {
  const onLost = vi.fn()
  const socket = createSocket({ url: () => 'ws://x', onFrame() {}, onClose: onLost, maxAttempts: 2, interval: 1000 })
  socket.open()
  await wait(0)
  sockets[0].onopen?.()
  await wait(5000)
  // The attempt started 5 s ago, longer than the interval of 1 s, so the next one starts without a
  // pause.
  sockets[0].onclose?.()
  await wait(0)
  expect(sockets).toHaveLength(2)
  for (let time = 0; time < 3; time++) {
    sockets.at(-1)!.onclose?.()
    await wait(900)
    // Has no effect, as the handler was removed when the connection was lost. The next attempt
    // starts 100 ms later, a full second after the previous one.
    sockets.at(-1)!.onclose?.()
    await wait(100)
  }
  // The first loss and one failure each lead to a new attempt. The next failure exceeds
  // `maxAttempts`, so three connections have ended and no fourth follows.
  expect([sockets.length, onLost.mock.calls.length]).toEqual([3, 3])
  await wait(600_000)
  expect(sockets).toHaveLength(3)

  document.dispatchEvent(new Event('visibilitychange'))
  await wait(0)
  expect(sockets).toHaveLength(4)
  socket.close()
  window.dispatchEvent(new Event('online'))
  await wait(10_000)
  expect(sockets).toHaveLength(4)
})

test('a dead connection is replaced, but not without a network', async () => {
  const socket = createSocket({ url: () => 'ws://x', onFrame() {}, maxAttempts: Infinity })
  socket.open()
  await wait(0)
  sockets[0].onopen?.()
  await wait(50_000)
  sockets[0].onmessage?.({ data: '{}' })
  await wait(50_000)
  expect(sockets).toHaveLength(1)
  // The last frame came at 50 s. The check at 110 s finds exactly 60 s of silence, which is not
  // yet too long; the one at 115 s reconnects.
  await wait(20_000)
  expect(sockets.map(({ readyState }) => readyState)).toEqual([3, 1])

  sockets[1].onopen?.()
  await wait(25_000)
  document.dispatchEvent(new Event('visibilitychange'))
  // The first event has already dropped the silent connection, so the second finds none to replace
  // and only one new socket appears.
  document.dispatchEvent(new Event('visibilitychange'))
  await wait(0)
  expect(sockets).toHaveLength(3)

  const network = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  sockets[2].onclose?.()
  await wait(600_000)
  expect(sockets).toHaveLength(3)
  network.mockReturnValue(true)
  // Both the waiting attempt and the `online` listener may react to this, but only the current
  // attempt may connect.
  window.dispatchEvent(new Event('online'))
  await wait(0)
  expect(sockets).toHaveLength(4)
  socket.close()
})

test('a late URL opens no second connection, and heartbeats are sent', async () => {
  const responses: ((url: string) => void)[] = []
  const url = () => new Promise<string>((resolve) => responses.push(resolve))
  const socket = createSocket({ url, onFrame() {}, heartbeat: { frame: { cmd: 1 }, interval: 500 } })
  socket.open()
  socket.reconnect()
  responses[1]('ws://new')
  // Belongs to the attempt that `reconnect` has replaced, so its URL is ignored although it
  // arrives last.
  responses[0]('ws://old')
  await wait(0)
  expect(sockets.map(({ url }) => url)).toEqual(['ws://new'])
  sockets[0].onopen?.()
  await wait(1000)
  expect(sockets[0].sent).toEqual([{ cmd: 1 }, { cmd: 1 }])
  socket.close()
})
