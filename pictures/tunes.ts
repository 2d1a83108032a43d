import { execFileSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chance } from './scenes/land'

/** Short tunes on five tones, plucked: each has its pace, its lowest tone in Hz, its seed and how long its tones ring. */
const tunes: Record<string, [pace: number, root: number, seed: number, ring?: number]> = {
  'tune-01': [0.3, 262, 3],
  'tune-02': [0.24, 294, 11],
  'tune-03': [0.42, 220, 23],
  'tune-04': [0.28, 330, 31],
  'tune-05': [0.36, 247, 47],
  'tune-06': [0.22, 349, 53],
  'altar-01': [1.1, 147, 61, 3.4],
  'altar-02': [0.9, 165, 74, 3],
  'altar-03': [1.35, 131, 88, 4],
}
const RATE = 22_050
const SCALE = [0, 2, 4, 7, 9, 12, 14, 16]

/** One tune as a sound file of whole bars, about `seconds` long. */
export function writeTune(name: string, seconds: number): string {
  const [pace, root, seed, ring = 1] = tunes[name]
  const samples = new Float32Array(Math.ceil(seconds * RATE))
  const pluck = (at: number, half: number, loud: number, long: number) => {
    const tone = root * 2 ** (half / 12)
    for (let index = 0; index < long * RATE; index++) {
      const place = Math.floor(at * RATE) + index
      if (place >= samples.length) break
      const time = index / RATE
      const wave = [1, 2, 3, 4.01].reduce(
        (sum, part) => sum + Math.sin(2 * Math.PI * tone * part * time) / part ** 2.1,
        0,
      )
      samples[place] += wave * loud * Math.min(1, time * 220) * Math.exp((-3.6 * time) / long)
    }
  }
  let step = 2
  for (let beat = 0; beat * pace < seconds - 1.2 * ring; beat++) {
    // A phrase of eight beats comes back, so that it is a tune and not a row of tones.
    const place = (beat % 8) + (Math.floor(beat / 16) % 2) * 8
    step = Math.min(7, Math.max(0, place % 8 === 0 ? 2 : step + Math.round(chance(seed + place) * 4 - 2)))
    if (chance(seed + place * 3) > 0.18) pluck(beat * pace, SCALE[step], 0.2, 1.1 * ring)
    if (beat % 4 === 0) pluck(beat * pace, SCALE[(beat / 4) % 2 ? 3 : 0] - 12, 0.2, 2 * ring)
  }
  const bytes = Buffer.alloc(44 + samples.length * 2)
  bytes.write('RIFF', 0)
  bytes.writeUInt32LE(bytes.length - 8, 4)
  bytes.write('WAVEfmt ', 8)
  bytes.writeUInt32LE(16, 16)
  bytes.writeUInt16LE(1, 20)
  bytes.writeUInt16LE(1, 22)
  bytes.writeUInt32LE(RATE, 24)
  bytes.writeUInt32LE(RATE * 2, 28)
  bytes.writeUInt16LE(2, 32)
  bytes.writeUInt16LE(16, 34)
  bytes.write('data', 36)
  bytes.writeUInt32LE(samples.length * 2, 40)
  samples.forEach((sample, index) => bytes.writeInt16LE(Math.round(Math.tanh(sample) * 30_000), 44 + index * 2))
  const file = join(mkdtempSync(join(tmpdir(), 'tune-')), `${name}.wav`)
  writeFileSync(file, bytes)
  return file
}

export function drawTunes() {
  mkdirSync('public/seed/sounds', { recursive: true })
  for (const [name, [, , , ring = 1]] of Object.entries(tunes))
    execFileSync('ffmpeg', [
      '-y',
      '-v',
      'error',
      '-i',
      writeTune(name, ring > 1 ? 56 : 24),
      '-b:a',
      '56k',
      `public/seed/sounds/${name}.mp3`,
    ])
}
