/*
 * Composes simple melodies, renders them as samples and writes WAV files. A name selects either a
 * generated tune or a written song; both become lists of notes with start, pitch and duration, so
 * a single loop can mix them. writeSound is the last step and also serves callers that bring their
 * own samples. Some of the tunes are additionally converted to MP3 through ffmpeg.
 */
import { execFileSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { random } from './scenes/landscape'

/** Short pentatonic melodies for videos and altars: seconds per beat, keynote in Hz, seed and decay. */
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
/** Melodies that are also saved as audio files. */
const AUDIO_FILES = ['tune-03', 'altar-01', 'altar-02', 'altar-03']
/**
 * Children's songs: seconds per beat, frequency of note 1 in Hz, and notes. Notes are 1 to 7, with ' for the octave
 * above and , for the one below. "_" is half a beat, "." one and a half, and each "-" adds a beat.
 */
const songs: Record<string, [beat: number, root: number, notes: string]> = {
  star: [0.36, 330, '1 1 5 5 6 6 5- 4 4 3 3 2 2 1- 5 5 4 4 3 3 2- 5 5 4 4 3 3 2- 1 1 5 5 6 6 5- 4 4 3 3 2 2 1-'],
  brothers: [0.32, 349, '1 2 3 1 1 2 3 1 3 4 5- 3 4 5- 5_ 6_ 5_ 4_ 3 1 5_ 6_ 5_ 4_ 3 1 1 5, 1- 1 5, 1-'],
  bee: [0.3, 330, '5 3 3- 4 2 2- 1 2 3 4 5 5 5- 5 3 3- 4 2 2- 1 3 5 5 1--- 2 2 2 2 2 3 4- 3 3 3 3 3 4 5-'],
  lamb: [0.32, 349, '3 2 1 2 3 3 3- 2 2 2- 3 5 5- 3 2 1 2 3 3 3 3 2 2 3 2 1---'],
  joy: [0.34, 294, '3 3 4 5 5 4 3 2 1 1 2 3 3. 2_ 2- 3 3 4 5 5 4 3 2 1 1 2 3 2. 1_ 1-'],
  farm: [0.32, 349, '1 1 1 5, 6, 6, 5,- 3 3 2 2 1-- 5, 1 1 1 5, 6, 6, 5,- 3 3 2 2 1---'],
  jasmine: [
    0.4,
    294,
    "3 3_ 5_ 6_ 1'_ 1'_ 6_ 5 5_ 6_ 5- 3 3_ 5_ 6_ 1'_ 1'_ 6_ 5 5_ 6_ 5- 5 5 5 3_ 5_ 6 6 5- 3 2_ 3_ 5 3_ 2_ 1 1_ 2_ 1-",
  ],
  bridge: [0.34, 330, '5. 6_ 5 4 3 4 5- 2 3 4- 3 4 5- 5. 6_ 5 4 3 4 5- 2- 5- 3 1--'],
  bells: [0.28, 349, '3 3 3- 3 3 3- 3 5 1. 2_ 3--- 4 4 4. 4_ 4 3 3 3_ 3_ 3 2 2 3 2- 5- 3 3 3- 3 3 3- 3 5 1. 2_ 3---'],
  row: [0.19, 294, "1-- 1-- 1- 2 3-- 3- 2 3- 4 5----- 1' 1' 1' 5 5 5 3 3 3 1 1 1 5- 4 3- 2 1-----"],
  cradle: [0.44, 262, "3_ 3_ 5- 3_ 3_ 5- 3_ 5_ 1' 7. 6_ 6 5 2_ 3_ 4 2 2_ 3_ 4- 2_ 4_ 7_ 6_ 5 7 1'--"],
}
/**
 * Semitones of the written notes 1 to 7 above the root.
 */
const MAJOR = [0, 2, 4, 5, 7, 9, 11]

const RATE = 22_050
/**
 * A five-note scale continued past the octave; a melody walks along its eight entries by index.
 */
const SCALE = [0, 2, 4, 7, 9, 12, 14, 16]

interface Note {
  /**
   * Start in seconds.
   */
  at: number
  /** Semitones above the root. */
  semitones: number
  /**
   * In seconds. It also sets how fast the note fades.
   */
  duration: number
}

function notesOfTune(name: string, seconds: number): Note[] {
  const [pace, , seed, decay = 1] = tunes[name]
  const notes: Note[] = []
  let step = 2
  // Stops early enough for the last melody note, which lasts 1.1 * decay, to end within the
  // requested time.
  for (let beat = 0; beat * pace < seconds - 1.2 * decay; beat++) {
    // Eight-beat phrases in the order A A B B: beats 0 to 15 run twice through places 0 to 7,
    // beats 16 to 31 twice through 8 to 15. Since random gets the place and not the beat, a repeat
    // uses the same arguments.
    const place = (beat % 8) + (Math.floor(beat / 16) % 2) * 8
    // Returning to index 2 at each phrase start keeps repeats from depending on where the last
    // phrase ended. The limits 0 and 7 are the ends of SCALE.
    step = Math.min(7, Math.max(0, place % 8 === 0 ? 2 : step + Math.round(random(seed + place) * 4 - 2)))
    // The melody moves on even when a note is left out, so a rest may hide a step.
    if (random(seed + place * 3) > 0.18) notes.push({ at: beat * pace, semitones: SCALE[step], duration: 1.1 * decay })
    // A bass note every four beats, alternating between the root and the fifth, an octave down.
    if (beat % 4 === 0)
      notes.push({ at: beat * pace, semitones: SCALE[(beat / 4) % 2 ? 3 : 0] - 12, duration: 2 * decay })
  }
  return notes
}

function notesOfSong(name: string, seconds: number): Note[] {
  const [pace, , written] = songs[name]
  const notesOfLine = written.split(' ')
  const notes: Note[] = []
  for (let beat = 0, place = 0; beat * pace < seconds - 1.2; place++) {
    // The octave mark must come before the length: "1'_" is a high 1 for half a beat, "5,-" a low
    // 5 for two beats. The song starts over when its notes run out.
    const [, tone, octave, hold] = notesOfLine[place % notesOfLine.length].match(/(\d)([',]?)(.*)/)!
    const semitones = MAJOR[Number(tone) - 1] + (octave === "'" ? 12 : octave === ',' ? -12 : 0)
    const beats = hold === '_' ? 0.5 : hold === '.' ? 1.5 : 1 + hold.length
    // The extra 0.7 seconds let a note ring into the next one.
    notes.push({ at: beat * pace, semitones, duration: 0.7 + beats * pace })
    // Accompanies notes that start on an even beat, an octave lower. Lengths are multiples of a
    // half, which floating point adds exactly, so this comparison is reliable.
    if (beat % 2 === 0) notes.push({ at: beat * pace, semitones: semitones - 12, duration: 1.2 })
    beat += beats
  }
  return notes
}

/** Creates an audio file with a melody or a song, and returns its path. */
export function writeTune(name: string, seconds: number): string {
  // Songs take precedence over tunes. A name found in neither throws on the next line.
  const isSong = name in songs
  const root = (isSong ? songs : tunes)[name][1]
  const samples = new Float32Array(Math.ceil(seconds * RATE))
  for (const { at, semitones, duration } of (isSong ? notesOfSong : notesOfTune)(name, seconds)) {
    const tone = root * 2 ** (semitones / 12)
    for (let index = 0; index < duration * RATE; index++) {
      const place = Math.floor(at * RATE) + index
      // Cuts off notes that would ring beyond the end.
      if (place >= samples.length) break
      const time = index / RATE
      // Higher partials are weaker: the second has about 23% of the first. The slightly sharp 4.01
      // adds a touch of bell.
      const wave = [1, 2, 3, 4.01].reduce(
        (sum, part) => sum + Math.sin(2 * Math.PI * tone * part * time) / part ** 2.1,
        0,
      )
      // Fades in over about 5 milliseconds to avoid a click. At the end of the duration the volume
      // is down to e^-3.6, under 3%, so stopping there is hardly heard.
      samples[place] += wave * 0.2 * Math.min(1, time * 220) * Math.exp((-3.6 * time) / duration)
    }
  }
  return writeSound(name, samples, RATE)
}

/** Saves samples as a mono WAV file. */
export function writeSound(name: string, samples: Float32Array, rate: number): string {
  // 44 bytes of header, then two bytes per sample.
  const bytes = Buffer.alloc(44 + samples.length * 2)
  bytes.write('RIFF', 0)
  // The RIFF size leaves out the first 8 bytes.
  bytes.writeUInt32LE(bytes.length - 8, 4)
  bytes.write('WAVEfmt ', 8)
  bytes.writeUInt32LE(16, 16)
  // Format 1 is uncompressed PCM; the next field is the number of channels.
  bytes.writeUInt16LE(1, 20)
  bytes.writeUInt16LE(1, 22)
  bytes.writeUInt32LE(rate, 24)
  bytes.writeUInt32LE(rate * 2, 28)
  bytes.writeUInt16LE(2, 32)
  bytes.writeUInt16LE(16, 34)
  bytes.write('data', 36)
  bytes.writeUInt32LE(samples.length * 2, 40)
  // Overlapping notes can add up to more than 1. The tanh bends such peaks smoothly below 1, so
  // the result stays within 30,000 and fits 16 bits.
  samples.forEach((sample, index) => bytes.writeInt16LE(Math.round(Math.tanh(sample) * 30_000), 44 + index * 2))
  // A new folder per call keeps files with the same name apart.
  const file = join(mkdtempSync(join(tmpdir(), 'tune-')), `${name}.wav`)
  writeFileSync(file, bytes)
  return file
}

export function drawTunes() {
  mkdirSync('public/seed/sounds', { recursive: true })
  for (const name of AUDIO_FILES) {
    // Melodies with a longer decay are slow and get 56 seconds instead of 24.
    const [, , , decay = 1] = tunes[name]
    execFileSync('ffmpeg', [
      '-y',
      '-v',
      'error',
      '-i',
      writeTune(name, decay > 1 ? 56 : 24),
      '-b:a',
      '56k',
      `public/seed/sounds/${name}.mp3`,
    ])
  }
}
