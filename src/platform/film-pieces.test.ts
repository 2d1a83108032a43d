import buffer from 'node:buffer'
import { expect, test, vi } from 'vitest'
import { headFirst, joinPieces } from './film-pieces'

const bytes = (...values: number[]) => values.flatMap((value) => [value >>> 24, value >>> 16, value >>> 8, value])
const letters = (text: string) => [...text].map((letter) => letter.charCodeAt(0))
const box = (name: string, ...content: number[][]): number[] => {
  const inner = content.flat()
  return [...bytes(inner.length + 8), ...letters(name), ...inner]
}
const SCALES = { vide: 1000, soun: 48000 }
type Kind = keyof typeof SCALES

/** A film as phones record them, in which each track has its samples in one portion. */
function film(tracks: [kind: Kind, ...lengths: number[]][]) {
  const heads = tracks.map(([kind], index) =>
    box(
      'trak',
      box('tkhd', bytes(0, 0, 0, index + 1, 0, 0)),
      box('mdia', box('mdhd', bytes(0, 0, 0, SCALES[kind], 0)), box('hdlr', bytes(0, 0), letters(kind))),
    ),
  )
  const portions = tracks.map(([, ...lengths], index) =>
    box(
      'traf',
      box('tfhd', bytes(0x020000, index + 1)),
      box('tfdt', bytes(0, 0)),
      box('trun', bytes(0x100, lengths.length, ...lengths)),
    ),
  )
  const parts = [
    box('ftyp', letters('isom')),
    box('moov', box('mvhd', bytes(0, 0, 0, 1000, 0)), ...heads),
    box('moof', box('mfhd', bytes(0, 1)), ...portions),
    box('mdat', letters(tracks[0][0])),
    box('mfra'),
  ]
  return new Uint8Array(parts.flat()).buffer
}

test('pieces follow each other, also when their tracks stand in another order', () => {
  const first = film([
    ['vide', 500, 500],
    ['soun', 24000],
  ])
  const second = film([
    ['soun', 4800, 4800, 38400],
    ['vide', 400],
  ])
  const joined = Buffer.concat(
    joinPieces([
      { film: first, seconds: 1, speed: 1 },
      { film: second, seconds: 0.2, speed: 2 },
    ]).map((part) => Buffer.from(part)),
  )
  const all = (name: string) => {
    const found: number[] = []
    for (let at = joined.indexOf(name); at >= 0; at = joined.indexOf(name, at + 4)) found.push(at + 4)
    return found
  }
  const numbers = (name: string, place: number) => all(name).map((at) => joined.readUInt32BE(at + place))
  expect(['ftyp', 'moov', 'moof', 'mdat', 'mfra'].map((name) => all(name).length)).toEqual([1, 1, 2, 2, 0])
  expect(numbers('mfhd', 4)).toEqual([1, 2])
  // Picture, sound; sound, picture: the second piece begins after the second that the first one lasts.
  expect(numbers('tfhd', 4)).toEqual([1, 2, 2, 1])
  expect(numbers('tfdt', 4)).toEqual([0, 0, 48000, 1000])
  // It runs twice as fast, and its sound ends with its pictures.
  expect(numbers('trun', 4)).toEqual([2, 1, 2, 1])
  expect(numbers('trun', 8)).toEqual([500, 24000, 4800, 200])
  expect(numbers('mvhd', 16)).toEqual([1200])
  expect(numbers('mdhd', 16)).toEqual([1200, 57600])
})

test('a film from the album gets its head in front, and its pictures are still found', async () => {
  // The one of the test's window can't be read.
  vi.stubGlobal('Blob', buffer.Blob)
  const places = (...at: number[]) =>
    box('moov', box('trak', box('mdia', box('minf', box('stbl', box('stco', bytes(0, at.length, ...at)))))))
  const parts = [box('ftyp', letters('isom')), box('free'), box('mdat', letters('picture')), places(28, 31)]
  const film = new Blob([new Uint8Array(parts.flat())])
  const moved = Buffer.from(await (await headFirst(film)).arrayBuffer())
  const first = moved.indexOf('stco') + 12
  const found = [0, 4].map((next) => moved.readUInt32BE(first + next))
  expect(found.map((at) => moved.toString('latin1', at, at + 3))).toEqual(['pic', 'tur'])
  expect(moved.indexOf('moov')).toBeLessThan(moved.indexOf('mdat'))
  expect(await headFirst(new Blob([moved]))).toMatchObject({ size: film.size })
  vi.unstubAllGlobals()
})
