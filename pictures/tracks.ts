/*
 * Synthesizes looping music from short descriptions and saves it as numbered MP3 files. A track's
 * pace, chords and instruments go into renderTrack, which adds bass, accompaniment, melody and
 * drums bar by bar into one sample buffer, followed by echoes. Positions are counted in beats and
 * pitches in scale degrees until the moment samples are computed. Children's songs from the tunes
 * module follow the tracks in the same numbering, and both pass through a temporary WAV file to
 * ffmpeg.
 */
import { execFileSync } from 'node:child_process'
import { mkdirSync } from 'node:fs'
import { random } from './scenes/landscape'
import { writeSound, writeTune } from './tunes'

type Voice = 'bells' | 'piano' | 'strings' | 'flute' | 'guitar' | 'whistle'
type Drums = 'none' | 'soft' | 'march' | 'dance' | 'waltz'

interface Track {
  /** Beats per minute. */
  pace: number
  /** Semitones above the low A. */
  key: number
  /** The chord of each bar, as a scale degree from 0. */
  chords: number[]
  melody: Voice
  accompaniment: Voice
  drums: Drums
  /**
   * Selects the minor scale instead of the major one.
   */
  isSad?: boolean
}

/** In the order of their file names. Titles are in backend/seed/pmz/music.ts. */
const tracks: Track[] = [
  { pace: 116, key: 3, chords: [0, 4, 5, 3], melody: 'whistle', accompaniment: 'guitar', drums: 'soft' },
  { pace: 124, key: 5, chords: [0, 3, 4, 0], melody: 'bells', accompaniment: 'guitar', drums: 'march' },
  { pace: 66, key: 0, chords: [0, 5, 3, 4], melody: 'bells', accompaniment: 'strings', drums: 'none' },
  { pace: 128, key: 7, chords: [5, 3, 0, 4], melody: 'piano', accompaniment: 'strings', drums: 'dance' },
  { pace: 84, key: 2, chords: [0, 2, 3, 4], melody: 'guitar', accompaniment: 'strings', drums: 'soft' },
  { pace: 132, key: 3, chords: [0, 0, 3, 4], melody: 'flute', accompaniment: 'piano', drums: 'march' },
  { pace: 138, key: 5, chords: [0, 4, 4, 0], melody: 'piano', accompaniment: 'guitar', drums: 'waltz' },
  { pace: 92, key: 8, chords: [5, 3, 0, 4], melody: 'piano', accompaniment: 'piano', drums: 'none' },
  { pace: 120, key: 0, chords: [0, 3, 0, 4], melody: 'whistle', accompaniment: 'piano', drums: 'dance' },
  { pace: 76, key: 5, chords: [0, 4, 5, 2], melody: 'flute', accompaniment: 'guitar', drums: 'none' },
  { pace: 88, key: 1, chords: [0, 5, 2, 4], melody: 'bells', accompaniment: 'piano', drums: 'soft', isSad: true },
  { pace: 126, key: 10, chords: [0, 4, 5, 3], melody: 'guitar', accompaniment: 'strings', drums: 'dance' },
  { pace: 104, key: 7, chords: [3, 4, 2, 5], melody: 'flute', accompaniment: 'strings', drums: 'soft' },
  { pace: 72, key: 3, chords: [0, 2, 5, 3], melody: 'piano', accompaniment: 'strings', drums: 'none' },
  { pace: 112, key: 2, chords: [0, 5, 3, 4], melody: 'bells', accompaniment: 'guitar', drums: 'soft' },
  { pace: 144, key: 0, chords: [0, 3, 4, 0], melody: 'flute', accompaniment: 'guitar', drums: 'waltz' },
  { pace: 134, key: 5, chords: [0, 5, 3, 4], melody: 'piano', accompaniment: 'guitar', drums: 'march', isSad: true },
  { pace: 60, key: 7, chords: [0, 3, 5, 4], melody: 'strings', accompaniment: 'piano', drums: 'none' },
]

const RATE = 32_000
/** Approximate length in seconds. Tracks end after a full phrase of four bars. */
const SECONDS = 26
/**
 * Frequency in Hz of degree 0 when the key is 0.
 */
const LOW = 110
/**
 * Semitones of the seven scale degrees above the keynote.
 */
const [MAJOR, MINOR] = [
  [0, 2, 4, 5, 7, 9, 11],
  [0, 2, 3, 5, 7, 8, 10],
]
/**
 * The melody leaves out degrees 3 and 6, the fourth and seventh notes of the scale, and so moves
 * on five notes per octave.
 */
const MELODY_DEGREES = [0, 1, 2, 4, 5]

/** The sound of each instrument: overtones with their volume, attack and decay. */
const voices: Record<Voice, { parts: [over: number, loud: number][]; attack: number; decay: number; sway?: number }> = {
  bells: {
    parts: [
      [1, 1],
      [2.76, 0.45],
      [5.4, 0.2],
    ],
    attack: 0.003,
    decay: 2.6,
  },
  piano: {
    parts: [
      [1, 1],
      [2, 0.5],
      [3, 0.28],
      [4, 0.16],
      [5, 0.08],
    ],
    attack: 0.005,
    decay: 2.4,
  },
  guitar: {
    parts: [
      [1, 1],
      [2, 0.6],
      [3, 0.4],
      [4, 0.24],
      [6, 0.1],
    ],
    attack: 0.003,
    decay: 4.2,
  },
  strings: {
    parts: [
      [1, 0.8],
      [1.004, 0.8],
      [2, 0.35],
      [3, 0.2],
      [4.01, 0.1],
    ],
    attack: 0.35,
    decay: 0.25,
  },
  flute: {
    parts: [
      [1, 1],
      [2, 0.22],
      [3, 0.08],
    ],
    attack: 0.06,
    decay: 0.5,
    sway: 0.004,
  },
  whistle: {
    parts: [
      [1, 1],
      [2, 0.05],
    ],
    attack: 0.05,
    decay: 0.4,
    sway: 0.007,
  },
}

function renderTrack({ pace, key, chords, melody, accompaniment, drums, isSad }: Track, seed: number): Float32Array {
  const beat = 60 / pace
  const beats = drums === 'waltz' ? 3 : 4
  // Rounds to whole phrases of four bars, with at least two. At 116 beats per minute a bar lasts
  // 2.07 seconds, so 26 seconds come to 3.14 phrases and the track gets 12 bars, or 24.8 seconds.
  const bars = Math.max(2, Math.round(SECONDS / (beat * beats) / 4)) * 4
  // The track loops: notes that ring beyond its end continue at its beginning (`% length` below).
  const length = Math.round(bars * beats * beat * RATE)
  const sound = new Float32Array(length)
  const scale = isSad ? MINOR : MAJOR
  // Degrees may be negative or above 6, and each 7 degrees shift by an octave. Step -1 becomes
  // degree 6 one octave lower: 11 - 12 = -1 semitone in major. The double modulo is needed because
  // % keeps the sign in JavaScript.
  const tone = (step: number) => LOW * 2 ** ((key + scale[((step % 7) + 7) % 7] + 12 * Math.floor(step / 7)) / 12)

  // Adds one note to the buffer. Start and length are in beats, the pitch is a scale degree.
  function note(voice: Voice, at: number, step: number, long: number, volume: number) {
    const { parts, attack, decay, sway = 0 } = voices[voice]
    const start = Math.round(at * beat * RATE)
    const held = long * beat
    // The extra quarter of a second is the release, in which the note fades after its held time.
    const count = Math.round((held + 0.25) * RATE)
    const pitch = tone(step) * 2 * Math.PI
    for (let index = 0; index < count; index++) {
      const time = index / RATE
      // Vibrato as a small shift in time. Dividing by 34 makes sway the relative change in pitch:
      // 0.004 means 0.4% up and down, about 5.4 times a second.
      const bend = sway && time > 0.15 ? (sway * Math.sin(time * 34)) / 34 : 0
      // Attack ramp, exponential decay and final fade are multiplied. The ramp starts at 0 and the
      // fade ends at 0, which avoids clicks.
      const shape =
        Math.min(1, time / attack) * Math.exp(-decay * time) * Math.min(1, Math.max(0, (held + 0.25 - time) / 0.25))
      let wave = 0
      // Overtones needn't be whole multiples. The 1 and 1.004 of the strings drift against each
      // other and make the tone waver.
      for (const [over, part] of parts) wave += part * Math.sin(pitch * over * (time + bend))
      sound[(start + index) % length] += wave * shape * volume
    }
  }
  function hit(at: number, kind: 'low' | 'snap' | 'tick', volume: number) {
    const start = Math.round(at * beat * RATE)
    let last = 0
    for (let index = 0; index < RATE * 0.22; index++) {
      const time = index / RATE
      const noise = random(index * 1.37 + start) * 2 - 1
      // The difference between neighbouring noise samples keeps mainly high frequencies, which
      // gives the tick its thin sound.
      const high = noise - last
      last = noise
      // The low drum drops in pitch: its phase starts at about 157 Hz (48 + 4.2 * 26) and soon
      // settles at 48 Hz.
      const wave =
        kind === 'low'
          ? Math.sin(2 * Math.PI * (48 * time + 4.2 * (1 - Math.exp(-time * 26)))) * Math.exp(-time * 15)
          : kind === 'snap'
            ? (noise * 0.6 + Math.sin(time * 1200) * 0.3) * Math.exp(-time * 24)
            : high * 0.5 * Math.exp(-time * 70)
      sound[(start + index) % length] += wave * volume
    }
  }

  // Covers two bars in half beats. The first half beat of both bars always sounds, so the melody
  // states each new chord at once.
  const rhythm = Array.from(
    { length: beats * 4 },
    (_, half) => half % (beats * 2) === 0 || random(seed * 13 + half) > 0.42,
  )
  // Moves of the melody, one per half beat of the same two bars. Reusing them over changing chords
  // makes the tune recognizable.
  const line = Array.from({ length: beats * 4 }, (_, half) => Math.round(random(seed * 29 + half) * 4 - 2))
  // Counted in notes of MELODY_DEGREES, so 5 is one octave above 0.
  let place = 5
  for (let bar = 0; bar < bars; bar++) {
    const chord = chords[bar % chords.length]
    const at = bar * beats
    // A triad: every other degree, starting from the chord's own.
    const tones = [chord, chord + 2, chord + 4]
    // Strings hold the whole chord for a bar; other instruments play its notes one by one in half
    // beats, in the order 0, 1, 2, 1.
    if (accompaniment === 'strings') tones.forEach((step) => note(accompaniment, at, step + 7, beats, 0.07))
    else
      for (let half = 0; half < beats * 2; half++)
        note(accompaniment, at + half / 2, tones[[0, 1, 2, 1][half % 4]] + 7, 1.5, half % 2 ? 0.09 : 0.12)
    // Bass note. Chords above 3 go down an octave to stay in the low range, so chord 5 is played
    // as -2.
    note('piano', at, chord - (chord > 3 ? 7 : 0), beats * 0.9, 0.26)

    // The last bar of every eight falls silent after its third half beat, so the melody can pause.
    const isBreath = bar % 8 === 7
    for (let half = 0; half < beats * 2; half++) {
      const step = (bar % 2) * beats * 2 + half
      if (!rhythm[step] || (isBreath && half > 2)) continue
      // Half beats until the next sounding one. At the end of the pattern findIndex returns -1,
      // the sum is 0 and the fallback of 2 applies.
      const next = rhythm.slice(step + 1).findIndex(Boolean) + 1 || 2
      // Each bar starts afresh near its chord and then wanders between 2 and 9. In the last two
      // bars of eight, every move is raised by one to build towards the end.
      place = half ? Math.min(9, Math.max(2, place + line[step] + (bar % 8 > 5 ? 1 : 0))) : 5 + (chord % 3)
      const sung = MELODY_DEGREES[place % 5] + 7 * Math.floor(place / 5)
      // The first note of a bar is pulled to the closest chord note. With chord 4, place is 6 and
      // sung is 8, so the target is 15; of 18, 20 and 22 the nearest is 18. The wandering goes on
      // from place, not from this corrected note.
      const nearest = tones.map((tone) => tone + 14).sort((a, b) => Math.abs(a - sung - 7) - Math.abs(b - sung - 7))[0]
      note(melody, at + half / 2, half ? sung + 7 : nearest, next / 2 + 0.2, melody === 'strings' ? 0.14 : 0.2)
    }

    for (let count = 0; count < beats; count++) {
      if (drums === 'none') break
      if (drums === 'waltz') hit(at + count, count ? 'tick' : 'low', count ? 0.3 : 0.5)
      if (drums === 'soft') hit(at + count, count % 2 ? 'tick' : 'low', count % 2 ? 0.35 : 0.35)
      if (drums === 'march') hit(at + count, count % 2 ? 'snap' : 'low', count % 2 ? 0.22 : 0.5)
      if (drums === 'dance') hit(at + count, 'low', 0.6)
      if (drums === 'dance' && count % 2) hit(at + count, 'snap', 0.25)
      if (drums === 'dance' || drums === 'march') hit(at + count + 0.5, 'tick', 0.28)
    }
  }
  // Add reverb.
  const [near, far] = [Math.round(RATE * 0.11), Math.round(RATE * 0.19)]
  // The echoes read from an untouched copy. Reading from the buffer being changed would feed
  // echoes into later echoes. The indices wrap around, so the loop's start carries the echo of its
  // end.
  const dry = sound.slice()
  for (let index = 0; index < length; index++)
    sound[index] += 0.2 * dry[(index - near + length) % length] + 0.13 * dry[(index - far + length) % length]
  return sound
}

/** Melodies of children's songs. */
const songs = ['star', 'brothers', 'bee', 'lamb', 'joy', 'jasmine', 'bells', 'cradle']

/**
 * The position in the list gives the file number: 18 tracks, then the songs from 19. It also sets
 * a track's seed, so reordering changes melodies as well as names. The entries are functions, so a
 * sound is rendered only when its turn comes.
 */
export function drawTracks() {
  mkdirSync('public/seed/tracks', { recursive: true })
  const sounds = [
    ...tracks.map((track, index) => () => writeSound('track', renderTrack(track, index + 3), RATE)),
    ...songs.map((song) => () => writeTune(song, SECONDS)),
  ]
  sounds.forEach((write, index) => {
    const file = `public/seed/tracks/${String(index + 1).padStart(2, '0')}.mp3`
    execFileSync('ffmpeg', ['-y', '-v', 'error', '-i', write(), '-b:a', '64k', file])
  })
}
