/*
 * Passes handmade pictures to `decodePicture` and checks which ones are decoded, and what happens
 * if decoding takes too long or its process dies. `drawn` returns width and height, or `undefined`
 * for a picture that was given up. The child processes are recorded as they start, so that the
 * last test can kill the current one.
 */
import type { ChildProcess } from 'node:child_process'
import { subscribe } from 'node:diagnostics_channel'
import { writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { crc32, deflateSync } from 'node:zlib'
import { afterEach, expect, test, vi } from 'vitest'
import type { Person } from './people'
import { decodePicture } from './pictures'

const me = { id: 'me' } as Person
/**
 * Each call overwrites the same file, so a second call must wait until the first has ended.
 */
const drawn = async (content: string | Uint8Array) => {
  const file = join(tmpdir(), 'sent')
  writeFileSync(file, content)
  const { width, height } = (await (await decodePicture({ file, colours: 'b-w' }, { me }))?.metadata()) ?? {}
  return width && [width, height]
}
afterEach(() => void vi.useRealTimers())

const processes: ChildProcess[] = []
// Node.js announces new child processes on this channel. The subscription must exist before the
// first picture, which starts the process.
subscribe('child_process', (message) => processes.push((message as { process: ChildProcess }).process))

test('only known picture formats are opened', async () => {
  expect(await drawn('<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>')).toBeUndefined()
  expect(await drawn('P1 1 1 0')).toBeUndefined()
  expect(await drawn('')).toBeUndefined()
})

test('a picture that takes too long to decode is given up, and the next one is processed', async () => {
  // A GIF with three million frames takes too long to read.
  const start = Buffer.from('GIF89a\x01\0\x01\0\x80\0\0\0\0\0\xff\xff\xff', 'latin1')
  // One frame of 1 × 1 pixel in 15 bytes. Three million of them make a file of 45 MB.
  const frame = Buffer.from(',\0\0\0\0\x01\0\x01\0\0\x02\x02\x4c\x01\0', 'latin1')
  // Faking only these two functions lets the test skip the ten seconds of the time limit, while
  // `process.nextTick`, which the queue needs, stays real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const given = drawn(Buffer.concat([start, Buffer.alloc(frame.length * 3_000_000, frame), Buffer.from(';')]))
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await given).toBeUndefined()
  vi.useRealTimers()
  expect(await drawn(Buffer.concat([start, frame, Buffer.from(';')]))).toEqual([1, 1])
})

test('a small file with a very long side is refused before it is decoded', async () => {
  // A PNG chunk has the length of its data, its type, the data, and a checksum over type and data.
  const chunk = (type: string, data: Buffer) => {
    const content = Buffer.concat([Buffer.from(type), data])
    const [length, sum] = [Buffer.alloc(4), Buffer.alloc(4)]
    length.writeUInt32BE(data.length)
    sum.writeUInt32BE(crc32(content))
    return Buffer.concat([length, content, sum])
  }
  const png = (width: number, height: number) => {
    const head = Buffer.from([0, 0, 0, 0, 0, 0, 0, 0, 8, 0, 0, 0, 0])
    head.writeUInt32BE(width)
    head.writeUInt32BE(height, 4)
    const begins = Buffer.from('\x89PNG\r\n\x1a\n', 'latin1')
    // Nine bytes of image data keep the file tiny, whatever sides the header claims.
    return Buffer.concat([begins, chunk('IHDR', head), chunk('IDAT', deflateSync(Buffer.alloc(9)))])
  }
  // 65,535 pixels is the longest side that is accepted; one more is refused in either direction.
  expect(await drawn(png(65_535, 1))).toEqual([65_535, 1])
  expect(await drawn(png(65_536, 1))).toBeUndefined()
  expect(await drawn(png(1, 65_536))).toBeUndefined()
})

test('a picture is processed although the image process dies', async () => {
  const gif = Buffer.from('R0lGODlhAQABAIAAAP///wAAACwAAAAAAQABAAACAkQBADs=', 'base64')
  expect(await drawn(gif)).toEqual([1, 1])
  processes.at(-1)!.kill('SIGKILL')
  expect(await drawn(gif)).toEqual([1, 1])
  // A stopped process can't answer but can still be killed. The job can therefore only succeed
  // through the second attempt of `processFor`, in a new process.
  processes.at(-1)!.kill('SIGSTOP')
  const given = drawn(gif)
  processes.at(-1)!.kill('SIGKILL')
  expect(await given).toEqual([1, 1])
})
