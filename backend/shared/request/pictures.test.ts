import { writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import type { Person } from './people'
import { unpack } from './pictures'

const me = { id: 'me' } as Person
const drawn = async (content: string | Uint8Array) => {
  const file = join(tmpdir(), 'sent')
  writeFileSync(file, content)
  const { width, height } = await (await unpack(file, me, 'b-w')).metadata()
  return [width, height]
}
afterEach(() => void vi.useRealTimers())

test('only pictures are opened, whatever else could be drawn', async () => {
  await expect(drawn('<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>')).rejects.toThrow()
  await expect(drawn('P1 1 1 0')).rejects.toThrow()
  await expect(drawn('')).rejects.toThrow()
})

test('a picture that would be drawn for long is given up, and the next one is drawn', async () => {
  // As many frames as ten million: to count them takes longer than to draw any.
  const start = Buffer.from('GIF89a\x01\0\x01\0\x80\0\0\0\0\0\xff\xff\xff', 'latin1')
  const frame = Buffer.from(',\0\0\0\0\x01\0\x01\0\0\x02\x02\x4c\x01\0', 'latin1')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const given = drawn(Buffer.concat([start, Buffer.alloc(frame.length * 3_000_000, frame), Buffer.from(';')]))
  const outcome = expect(given).rejects.toThrow('too long')
  await vi.advanceTimersByTimeAsync(10_000)
  await outcome
  vi.useRealTimers()
  expect(await drawn(Buffer.concat([start, frame, Buffer.from(';')]))).toEqual([1, 1])
})
