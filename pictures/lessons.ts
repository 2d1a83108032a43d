/*
 * Brings the folder of lesson pictures and films into line with the map `drawings`: files without
 * an entry are deleted, and entries without a file are drawn. Several workers take entries from
 * one shared list until it is empty. A still becomes SVG and then WebP. A film goes through a
 * temporary folder, where each slide becomes a picture, a spoken track and a short clip, before
 * the clips are joined into one file.
 */
import { execFile } from 'node:child_process'
import { existsSync, mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { availableParallelism, tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import sharp from 'sharp'
import { parseThinkTanks } from '../backend/seed/learning/lessons'
import { drawings, type Drawing, type Slide } from '../backend/seed/learning/drawings'
import { speak } from './readings'
import { drawing, icon, svg, text, tone, type Picture } from './shapes'
import { emblem, type Subject } from './teaching/cards'

const run = promisify(execFile)
const [WIDTH, HEIGHT] = [960, 540]
/**
 * Slides and book covers look up their subject here, so a new subject needs a colour, and for
 * books an icon too.
 */
const colours: Record<string, string> = { 语文: '#c8654f', 数学: '#3f86d8', 英语: '#3c9d7c' }

/**
 * The ampersand has to go first; otherwise "<" would end up as "&amp;lt;".
 */
const escaped = (words: string) => words.replace(/&/g, '&amp;').replace(/</g, '&lt;')
const isWide = (letter: string) => /[\p{Script=Han}\u3000-\u303f\uff00-\uffef“”‘’…—]/u.test(letter)
/** Returns the width of a text, in Chinese characters. */
const widthOf = (words: string) => [...words].reduce((sum, letter) => sum + (isWide(letter) ? 1 : 0.55), 0)
/** Wraps a line, but never before a mark such as "，". */
function wrapLine(line: string, maxWidth: number): string[] {
  const lines = ['']
  // A run of Latin letters, digits and signs stays whole, with one space after it; any other
  // character is a piece of its own. An empty line has no match and gives one empty row.
  for (const piece of line.match(/[\w'’.,()=+−×÷?!:-]+ ?|./gu) ?? []) {
    // A closing mark may stick out past the limit: nine Chinese characters at a width of 9 still
    // take a following "，", which makes 10.
    if (widthOf(lines.at(-1) + piece) > maxWidth && !/^[，。？！；：、”’]/.test(piece)) lines.push('')
    lines[lines.length - 1] += piece
  }
  return lines
}

function slide({ subject, title, icon: name, lines }: Slide): Picture {
  const colour = colours[subject]
  if (!lines.length) {
    return drawing(
      WIDTH,
      HEIGHT,
      `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${tone(colour, 0.25)}"/><stop offset="1" stop-color="${tone(colour, -0.08)}"/></linearGradient></defs>
      <rect width="960" height="540" fill="url(#g)"/><circle cx="760" cy="270" r="230" fill="#fff" opacity=".13"/><circle cx="760" cy="270" r="160" fill="#fff" opacity=".16"/>
      ${icon(name, 210, '#fff', 655, 165)}${wrapLine(title, 9)
        .map((line, at) => text(escaped(line), 72, 262 + at * 72, 56, '#fff', 'font-weight="700"'))
        .join('')}${text(subject, 74, 180, 28, '#fff', 'opacity=".85"')}`,
    )
  }
  const rows = lines.flatMap((line) => wrapLine(line, 23))
  // Up to three rows keep the full step of 84; five get 330 / 5 = 66 and letters of at most 42.24.
  // The last limit shrinks the letters so that the widest row fits into 820.
  const step = Math.min(84, 330 / rows.length)
  const size = Math.min(46, step * 0.64, 820 / Math.max(...rows.map(widthOf)))
  return drawing(
    WIDTH,
    HEIGHT,
    `<rect width="960" height="540" fill="${tone(colour, 0.93)}"/><rect width="960" height="104" fill="${colour}"/>${text(escaped(title), 56, 68, 40, '#fff', 'font-weight="700"')}
    <rect x="32" y="132" width="896" height="376" rx="20" fill="#fff"/>${icon(name, 92, colour, 820, 404)}
    ${rows.map((row, at) => text(escaped(row), 64, 200 + at * step, size, '#2c3242')).join('')}`,
  )
}

const book = ([subject, volume, version]: string[]): Picture =>
  drawing(
    360,
    480,
    `<rect width="360" height="480" fill="${colours[subject]}"/><rect width="26" height="480" fill="${tone(colours[subject], -0.2)}"/><circle cx="250" cy="350" r="150" fill="#fff" opacity=".14"/>
    ${icon({ 语文: 'scroll', 数学: 'abacus', 英语: 'input-latin-letters' }[subject]!, 150, '#fff', 170, 280)}${text(subject, 56, 110, 64, '#fff', 'font-weight="700"')}${text(volume, 58, 160, 28)}${text(version, 58, 440, 22, '#fff', 'opacity=".85"')}`,
  )

/** Creates a video from slides. Each is shown while its text is read aloud, with a short pause after it. */
async function createVideo(slides: Slide[], file: string, folder: string) {
  const part = (index: number, ending: string) => join(folder, `${index}.${ending}`)
  const isEnglish = slides[0].subject === '英语'
  for (const [index, { title, lines }] of slides.entries()) {
    await sharp(svg(slide(slides[index])))
      .png()
      .toFile(part(index, 'png'))
    await speak([title, ...lines].join(isEnglish ? '\n' : '。'), isEnglish ? 'en-us' : 'cmn', part(index, 'wav'))
    const still = ['-loop', '1', '-framerate', '8', '-i', part(index, 'png'), '-i', part(index, 'wav')]
    // The looped picture has no end of its own, so `-shortest` stops the clip with the sound,
    // which is padded by one second of silence.
    const breath = ['-af', 'apad=pad_dur=1', '-shortest']
    const packing = '-c:v libx264 -tune stillimage -crf 27 -pix_fmt yuv420p -c:a aac -ar 22050 -b:a 32k'.split(' ')
    await run('ffmpeg', ['-y', '-v', 'error', ...still, ...breath, ...packing, part(index, 'mp4')])
  }
  // Clips are joined without encoding them again, which works because they share one size and the
  // same settings. The list holds full paths, which ffmpeg accepts only with `-safe 0`.
  writeFileSync(join(folder, 'all.txt'), slides.map((_, index) => `file '${part(index, 'mp4')}'`).join('\n'))
  const all = ['-f', 'concat', '-safe', '0', '-i', join(folder, 'all.txt'), '-c', 'copy', '-movflags', '+faststart']
  await run('ffmpeg', ['-y', '-v', 'error', ...all, file])
}

async function draw(address: string, what: Drawing) {
  const file = 'public' + address
  // An existing file is kept even if its drawing has changed; delete it to have it drawn again.
  if (existsSync(file)) return
  if ('film' in what) {
    const folder = mkdtempSync(join(tmpdir(), 'lesson-'))
    await createVideo(what.film, file, folder)
    return rmSync(folder, { recursive: true })
  }
  const picture =
    'slide' in what
      ? slide(what.slide)
      : 'emblem' in what
        ? emblem(what.emblem.subject as Subject, what.emblem.icon)
        : book(what.book)
  await sharp(svg(picture)).webp({ quality: 82 }).toFile(file)
}

/**
 * Creates slides, videos and covers of lessons, unless they exist. Deletes files that are no longer used. Needs
 * espeak-ng and ffmpeg.
 */
export async function drawLessons() {
  // Has to run before `drawings` is read: its result is dropped, so it is called for its effects.
  // If the map were empty at the loop below, all finished files would be deleted.
  parseThinkTanks()
  mkdirSync('public/seed/lessons', { recursive: true })
  for (const name of readdirSync('public/seed/lessons'))
    if (!drawings.has(`/seed/lessons/${name}`)) rmSync(`public/seed/lessons/${name}`)
  const pending = [...drawings]
  const work = async () => {
    // Taking an entry is synchronous, so no two workers get the same one. An empty list gives
    // undefined and ends the loop.
    for (let next = pending.pop(); next; next = pending.pop()) await draw(...next)
  }
  await Promise.all(Array.from({ length: availableParallelism() }, work))
}
