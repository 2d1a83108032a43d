/*
 * Builds tiny films byte by byte to check two rewrites of a recording: moving `moov` forward,
 * which must also correct the frame positions, and blanking coordinates, which must keep every
 * length. `box` wraps the output of `bytes` and `letters`, so expected positions can be worked out
 * by hand.
 */
import buffer from 'node:buffer'
import { expect, test, vi } from 'vitest'
import { moveMetadataToStart, removePlace } from './video-metadata'

/**
 * Splits each number into four bytes, highest first. The shifted values may exceed 255, as
 * `Uint8Array` keeps just their low 8 bits.
 */
const bytes = (...values: number[]) => values.flatMap((value) => [value >>> 24, value >>> 16, value >>> 8, value])
const letters = (text: string) => [...text].map((letter) => letter.charCodeAt(0))
const box = (name: string, ...content: number[][]): number[] => {
  const inner = content.flat()
  return [...bytes(inner.length + 8), ...letters(name), ...inner]
}

test('the metadata of a video are moved to its beginning, and its frames are still found', async () => {
  // Replaces the test environment's `Blob`, which can't be read.
  vi.stubGlobal('Blob', buffer.Blob)
  const places = (...at: number[]) =>
    box('moov', box('trak', box('mdia', box('minf', box('stbl', box('stco', bytes(0, at.length, ...at)))))))
  // `ftyp` takes 12 bytes, `free` 8 and the header of `mdat` 8, so "pic" is at 28 and "tur" at 31.
  const parts = [box('ftyp', letters('isom')), box('free'), box('mdat', letters('picture')), places(28, 31)]
  const film = new Blob([new Uint8Array(parts.flat())])
  const moved = Buffer.from(await (await moveMetadataToStart(film)).arrayBuffer())
  // Skips the name, a zero word and the count, 4 bytes each.
  const first = moved.indexOf('stco') + 12
  const found = [0, 4].map((next) => moved.readUInt32BE(first + next))
  expect(found.map((at) => moved.toString('latin1', at, at + 3))).toEqual(['pic', 'tur'])
  expect(moved.indexOf('moov')).toBeLessThan(moved.indexOf('mdat'))
  expect(await moveMetadataToStart(new Blob([moved]))).toMatchObject({ size: film.size })
  vi.unstubAllGlobals()
})

test('the place where a video was filmed is removed, and nothing else changes', async () => {
  vi.stubGlobal('File', buffer.File)
  // The coordinates in `mdat` must survive, as only those in `moov` are overwritten.
  const film = (place: string) =>
    new File(
      [new Uint8Array([box('mdat', letters('+31.3009+120.5811')), box('moov', letters(place))].flat())],
      'home.mov',
    )
  const cleaned = await removePlace(film('xyz+31.3009+120.5811+004.000/'))
  expect(cleaned.name).toBe('home.mov')
  expect(await cleaned.text()).toBe(await film('xyz+00.0000+000.0000+004.000/').text())
  vi.unstubAllGlobals()
})
