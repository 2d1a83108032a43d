import buffer from 'node:buffer'
import { readFileSync } from 'node:fs'
import { BlobSource, EncodedPacketSink, Input, MP4 } from 'mediabunny'
import { expect, test, vi } from 'vitest'
import { joinPieces } from './film-pieces'

test('pieces follow each other; a quicker one has all its pictures, and sound as long as they last', async () => {
  // The one of the test's window can't be read.
  vi.stubGlobal('Blob', buffer.Blob)
  const file = new Blob([readFileSync('public/seed/videos/01.mp4')], { type: 'video/mp4' })
  const joined = await joinPieces([
    { file, seconds: 10, speed: 1 },
    { file, seconds: 5, speed: 2 },
  ])
  const film = new Input({ source: new BlobSource(joined), formats: [MP4] })
  const [pictures, sound] = await film.getTracks()
  expect(await pictures.computeDuration()).toBeCloseTo(15)
  expect(await sound.computeDuration()).toBeCloseTo(15, 1)
  const { packetCount } = await pictures.computePacketStats()
  expect(packetCount).toBe(480)
  const late = await new EncodedPacketSink(pictures).getPacket(12.5)
  expect(late!.timestamp).toBeCloseTo(12.5, 1)
  vi.unstubAllGlobals()
})
