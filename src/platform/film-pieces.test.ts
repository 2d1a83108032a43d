/*
 * Joins real MP4 data and reads the result back to check its lengths, packet count and start
 * times. The inputs are the seeded film and copies of it that lack one track.
 */
import buffer from 'node:buffer'
import { readFileSync } from 'node:fs'
import {
  BlobSource,
  BufferTarget,
  Conversion,
  EncodedPacketSink,
  Input,
  MP4,
  Mp4OutputFormat,
  Output,
} from 'mediabunny'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { joinPieces, readRecording } from './film-pieces'

// The one of the test's window can't be read.
beforeAll(() => void vi.stubGlobal('Blob', buffer.Blob))
afterAll(() => void vi.unstubAllGlobals())

const seeded = () => new Blob([readFileSync('public/seed/videos/01.mp4')], { type: 'video/mp4' })
/** The same film with only its pictures, or only its sound. */
async function without(part: 'video' | 'audio') {
  const input = new Input({ source: new BlobSource(seeded()), formats: [MP4] })
  const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() })
  await (await Conversion.init({ input, output, [part]: { discard: true } })).execute()
  return new Blob([output.target.buffer!], { type: 'video/mp4' })
}

test('pieces follow each other; a quicker one has all its pictures, and sound as long as they last', async () => {
  const recording = (await readRecording(seeded()))!
  // Both pieces hold the whole 10-second film. The second is played at double speed and fills 10
  // to 15 s; its `seconds` makes the sound stop after 5 s, as sound isn't sped up.
  const joined = await joinPieces([
    { ...recording, seconds: 10, speed: 1 },
    { ...recording, seconds: 5, speed: 2 },
  ])
  const film = new Input({ source: new BlobSource(joined), formats: [MP4] })
  const [pictures, sound] = await film.getTracks()
  expect(await pictures.computeDuration()).toBeCloseTo(15)
  expect(await sound.computeDuration()).toBeCloseTo(15, 1)
  const { packetCount } = await pictures.computePacketStats()
  // No picture is dropped for the higher speed: each piece contributes 240 packets, although the
  // second lasts half as long.
  expect(packetCount).toBe(480)
  // This is 2.5 s into the quick piece, so the packet comes from about 5 s into its source.
  const late = await new EncodedPacketSink(pictures).getPacket(12.5)
  expect(late!.timestamp).toBeCloseTo(12.5, 1)
})

test('what has no picture is no piece; one without sound stands among the others', async () => {
  expect(await readRecording(await without('video'))).toBeUndefined()
  const [silent, loud] = [await readRecording(await without('audio')), await readRecording(seeded())]
  const joined = await joinPieces([silent!, loud!].map((recording) => ({ ...recording, seconds: 10, speed: 1 })))
  const { pictures, sound } = (await readRecording(joined))!
  expect(await pictures.computeDuration()).toBeCloseTo(20)
  // The silent piece adds no sound packets, but its pictures still move the start of the next
  // piece to 10 s. Sound that began at 0 would run ahead of its pictures.
  expect(await sound!.getFirstTimestamp()).toBeCloseTo(10, 1)
})
