/*
 * Runs a real server on a local port and checks how it handles refused, broken, stalled and
 * flooding connections. One server and one temporary data folder serve all the tests. logIn
 * supplies the session that the user sockets and the upload need.
 */
import { once } from 'node:events'
import { mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { sendSms } from './phone'
import { PASSWORD, phoneOf } from './seed/people'
import { startServer } from './server'

let data: string
let server: Awaited<ReturnType<typeof startServer>>
beforeAll(async () => {
  data = mkdtempSync(join(tmpdir(), 'novaru-'))
  // Port 0 lets the system choose a free port, which the tests read from server.port.
  server = await startServer({ port: 0, host: '127.0.0.1', data })
})
afterAll(async () => {
  // The server has to stop using the folder before it is deleted.
  await server.close()
  rmSync(data, { recursive: true })
})

async function logIn(index: number): Promise<string> {
  const body = JSON.stringify({ username: phoneOf(index), password: PASSWORD, type: 'mima' })
  const response = await fetch(`http://127.0.0.1:${server.port}/vaxi-api/vj/login`, { method: 'POST', body })
  return (await response.json()).data
}

test("only the app can open sockets with a session, and a failed one doesn't affect others", async () => {
  const path = '/vaxi-api/vj/websocket/13800000001'
  const host = `127.0.0.1:${server.port}`
  const token = await logIn(0)
  // Resolves in both cases: once rejects on an error event, and the second callback turns that
  // into its message, so the outcomes can be compared as strings.
  const open = (
    session: string,
    origin?: string,
    headers: Record<string, string> = { cookie: `session=${session}` },
  ) => {
    const socket = new WebSocket(`ws://${host}${path}`, { origin, headers })
    return once(socket, 'open').then(
      () => 'open',
      ({ message }) => message,
    )
  }
  const refused = 'Unexpected server response: 403'
  // An unknown session and a foreign origin are refused. The server's own origin passes with the
  // cookie, and a token header passes without cookie or origin.
  const outcomes = [
    open('x'),
    open(token, 'http://elsewhere.example'),
    open(token, `http://${host}`),
    open(token, undefined, { token }),
  ]
  expect(await Promise.all(outcomes)).toEqual([refused, refused, 'open', 'open'])

  // Resets each connection right after its upgrade request, while the server may still be
  // answering. The guest socket below then shows that new connections still work.
  for (let time = 0; time < 50; time++) {
    const connection = connect(server.port, '127.0.0.1')
    await once(connection, 'connect')
    connection.write(`GET ${path} HTTP/1.1\r\nHost: x\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n`)
    setImmediate(() => connection.resetAndDestroy())
    await once(connection, 'close')
  }
  const guest = new WebSocket(`ws://127.0.0.1:${server.port}/phone/inbox`)
  await once(guest, 'open')
})

test('HEAD requests and closed connections leave no files open', async () => {
  const form = new FormData()
  // About 5 MB, so that a download is likely to be still running when its connection is cut.
  form.set('file', new File(['%PDF', 'x'.repeat(5_000_000)], 'long.pdf'))
  const at = `http://127.0.0.1:${server.port}`
  const headers = { token: await logIn(0) }
  const path = `${at}/vaxi-api/vj/api/image/imageUploadUrl`
  const { data } = await (await fetch(path, { method: 'POST', headers, body: form })).json()
  // Counts the open descriptors of this process, in which the server runs too.
  const open = () => readdirSync('/dev/fd').length
  const before = open()
  for (let time = 0; time < 50; time++) {
    await fetch(data, { method: 'HEAD' })
    const connection = connect(server.port, '127.0.0.1')
    await once(connection, 'connect')
    connection.write(`GET ${new URL(data).pathname} HTTP/1.1\r\nHost: x\r\n\r\n`)
    // The changing delay cuts the requests at different stages.
    setTimeout(() => connection.destroy(), time % 3)
    await once(connection, 'close')
  }
  // Files may close a little later, hence the polling. A leak in just the HEAD or just the GET
  // requests would add about 50, far above the margin of 10.
  await vi.waitFor(() => expect(open()).toBeLessThan(before + 10))
})

test('sockets that never read or write too much are closed', async () => {
  const at = `127.0.0.1:${server.port}`
  const deaf = new WebSocket(`ws://${at}/phone/inbox`, { headers: { cookie: 'device=deaf' } })
  await once(deaf, 'open')
  // Stops reading, so that the 20 MB sent below pile up.
  deaf.pause()
  for (let mb = 0; mb < 20; mb++) sendSms('deaf', 'x'.repeat(1024 * 1024))
  // While paused, the client doesn't process the end of the connection, so it has to read again
  // before its close event can come.
  setTimeout(() => deaf.resume(), 100)
  await once(deaf, 'close')

  const headers = { cookie: `session=${await logIn(1)}` }
  const loud = new WebSocket(`ws://${at}/vaxi-api/vj/websocket/${phoneOf(1)}`, { headers })
  await once(loud, 'open')
  // The frames are tiny, so their number is what counts here, not their size.
  for (let frame = 0; frame < 1000; frame++) loud.send('{}')
  await once(loud, 'close')
})

test('a user with more than ten sockets at the same path loses the oldest one', async () => {
  const options = { headers: { cookie: `session=${await logIn(1)}` } }
  const open = async () => {
    const socket = new WebSocket(`ws://127.0.0.1:${server.port}/vaxi-api/vj/websocket/${phoneOf(1)}`, options)
    await once(socket, 'open')
    return socket
  }
  const oldest = await open()
  // Starts listening before the other sockets open, or the event could fire unnoticed.
  const closed = once(oldest, 'close')
  const others = []
  // Together with the oldest one this makes eleven, one above the limit.
  for (let count = 0; count < 10; count++) others.push(await open())
  await closed
  expect(others.every(({ readyState }) => readyState === WebSocket.OPEN)).toBe(true)
})
