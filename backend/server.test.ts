import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { startServer } from './server'

test('a socket without a session never opens, and one that breaks off ends nothing else', async () => {
  const data = mkdtempSync(join(tmpdir(), 'novaru-'))
  const server = await startServer({ port: 0, host: '127.0.0.1', data })
  const path = '/vaxi-api/vj/websocket/13800000001'
  const refused = new WebSocket(`ws://127.0.0.1:${server.port}${path}`, ['novaru', 'x'])
  expect(await once(refused, 'error').catch(String)).toMatchObject([{ message: 'Unexpected server response: 403' }])

  for (let time = 0; time < 50; time++) {
    const line = connect(server.port, '127.0.0.1')
    await once(line, 'connect')
    line.write(`GET ${path} HTTP/1.1\r\nHost: x\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n`)
    setImmediate(() => line.resetAndDestroy())
    await once(line, 'close')
  }
  const guest = new WebSocket(`ws://127.0.0.1:${server.port}/phone/inbox`)
  await once(guest, 'open')
  await server.close()
  rmSync(data, { recursive: true })
})
