/*
 * Checks the joining and filtering of recordings with an example film, from which `converted`
 * makes variants that are silent, without pictures or in fragments. Results are read back through
 * `tracksOf` and compared by duration, packet count and timestamps. The replaced `Blob` has to be
 * in place before a film is made, so films are created inside the tests and not as constants.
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
  type ConversionOptions,
} from 'mediabunny'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { hasPictures, joinPieces } from './video-pieces'

// Replaces the test environment's `Blob`, which can't be read.
beforeAll(() => void vi.stubGlobal('Blob', buffer.Blob))
afterAll(() => void vi.unstubAllGlobals())

const seeded = () => new Blob([readFileSync('public/seed/videos/01.mp4')], { type: 'video/mp4' })
/** Returns the example video after a conversion, for example without pictures. */
async function converted(options: Omit<ConversionOptions, 'input' | 'output'>, format = new Mp4OutputFormat()) {
  const input = new Input({ source: new BlobSource(seeded()), formats: [MP4] })
  const output = new Output({ format, target: new BufferTarget() })
  await (await Conversion.init({ ...options, input, output })).execute()
  return new Blob([output.target.buffer!], { type: 'video/mp4' })
}
/** Returns the example video in fragments, as iPhones record it. */
const fromIphone = (options = {}) => converted(options, new Mp4OutputFormat({ fastStart: 'fragmented' }))
/**
 * The tests take the first track as the pictures and the second as the sound, which relies on
 * `joinPieces` adding the video track first.
 */
const tracksOf = (film: Blob) => new Input({ source: new BlobSource(film), formats: [MP4] }).getTracks()

test('pieces are joined in order, and a faster one has all frames and shorter sound', async () => {
  const joined = await joinPieces([
    { file: seeded(), seconds: 10, speed: 1 },
    { file: await fromIphone(), seconds: 5, speed: 2 },
  ])
  const [pictures, sound] = await tracksOf(joined)
  expect(await pictures.computeDuration()).toBeCloseTo(15)
  // The sound isn't sped up: the second piece stops at its packet for 5 s, which gives 10 + 5 =
  // 15. Packets have a fixed length, so the end is only roughly there.
  expect(await sound.computeDuration()).toBeCloseTo(15, 1)
  const { packetCount } = await pictures.computePacketStats()
  // The same film twice gives 2 × 240 packets. Leaving out frames to reach double speed would give
  // fewer.
  expect(packetCount).toBe(480)
  // This is 2.5 s into the second piece, so it shows the frame from 5 s of the original film.
  const late = await new EncodedPacketSink(pictures).getPacket(12.5)
  expect(late!.timestamp).toBeCloseTo(12.5, 1)
})

test('a piece whose end was recorded twice is cut there', async () => {
  const content = Buffer.from(await (await fromIphone()).arrayBuffer())
  const boxes: { type: string; start: number }[] = []
  // The first four bytes of a box hold its whole size, header included, so adding it leads to the
  // next box.
  for (let start = 0; start < content.length; start += content.readUInt32BE(start))
    boxes.push({ type: content.toString('latin1', start + 4, start + 8), start })
  const [from, to] = ['moof', 'mfra'].map((name) => boxes.find(({ type }) => type === name)!.start)
  // Keeps everything before `mfra` and then repeats all fragments, so the timestamps jump back to
  // the start in the middle of the file.
  const file = new Blob([content.subarray(0, to), content.subarray(from, to)], { type: 'video/mp4' })
  const joined = await joinPieces([file, seeded()].map((file) => ({ file, seconds: 10, speed: 1 })))
  for (const track of await tracksOf(joined)) expect(await track.computeDuration()).toBeCloseTo(20, 1)
})

test('only pieces without any frames are dropped, and silent ones are kept', async () => {
  const noPictures = { video: { discard: true } }
  const silent = await converted({ audio: { discard: true } })
  const unreadable = new Blob(['a form of another phone'])
  // No bytes at all, no video track, and the same in fragments: each must count as lost.
  const lost = [new Blob(), await converted(noPictures), await fromIphone(noPictures)]
  const kept = [seeded(), await fromIphone(), silent, unreadable]
  expect(await Promise.all(lost.map(hasPictures))).toEqual(lost.map(() => false))
  expect(await Promise.all(kept.map(hasPictures))).toEqual(kept.map(() => true))

  const joined = await joinPieces([silent, seeded()].map((file) => ({ file, seconds: 10, speed: 1 })))
  const [pictures, sound] = await tracksOf(joined)
  expect(await pictures.computeDuration()).toBeCloseTo(20)
  // The silent piece fills the first 10 s, so sound begins with the second piece. The sound track
  // must exist although the first piece has none.
  expect(await sound.getFirstTimestamp()).toBeCloseTo(10, 1)
})
