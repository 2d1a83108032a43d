/*
 * Renders lesson videos from slide data. For each video it draws a cover and one picture per line
 * of text, adds up how long they are shown, has a tune made for that total, and lets ffmpeg join
 * pictures and sound into an MP4. The frames array ties this together: it names the picture files,
 * gives the total time and supplies the list that ffmpeg reads.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp from 'sharp'
import { videos as headings } from '../icons/teaching'
import { svg } from '../shapes'
import { writeTune } from '../tunes'
import { videos, type TeachingVideo } from './videos'
import { cover, slide } from './cards'

const COVER = 3
/** Returns how long a line is shown before the next one, in seconds. */
const reading = (line: string | string[]) => 1.6 + [...[line].flat().join('')].length / 6
/**
 * Extra seconds on the last line of a sheet, before the next sheet replaces it.
 */
const THINKING = 1.5

async function createVideo(name: string, { subject, tune, sheets }: TeachingVideo) {
  const folder = mkdtempSync(join(tmpdir(), 'lesson-'))
  const frames: [file: string, seconds: number][] = [[join(folder, 'cover.png'), COVER]]
  // A video's key must also exist in the headings, because that entry is spread into the cover's
  // arguments.
  await sharp(svg(cover(...headings[name])))
    .png()
    .toFile(frames[0][0])
  for (const [title, lines, figure] of sheets)
    for (const [place, line] of lines.entries()) {
      // The cover already fills entry 0, so the pictures are numbered from 1 without gaps.
      const file = join(folder, `${frames.length}.png`)
      await sharp(svg(slide(subject, title, lines, place + 1, figure)))
        .png()
        .toFile(file)
      // A last line of 12 characters stays for 1.6 + 12 / 6 + 1.5 = 5.1 seconds.
      frames.push([file, reading(line) + (place === lines.length - 1 ? THINKING : 0)])
    }
  const seconds = frames.reduce((sum, [, time]) => sum + time, 0)
  const list = join(folder, 'list.txt')
  // ffmpeg ignores the duration of the last picture, so add it twice.
  const rows = frames.map(([file, time]) => `file '${file}'\nduration ${time.toFixed(2)}`)
  writeFileSync(list, [...rows, `file '${frames[frames.length - 1][0]}'`].join('\n'))
  // "-safe 0" is needed because the list holds absolute paths, and "-t" ends the film at the
  // computed total despite the repeated last picture.
  const encoder = spawn(
    'ffmpeg',
    [
      ...['-y', '-v', 'error', '-f', 'concat', '-safe', '0', '-i', list, '-i', writeTune(tune, seconds)],
      ...['-vf', 'scale=960:540,format=yuv420p', '-r', '5', '-c:v', 'libx264', '-preset', 'slow', '-crf', '30'],
      ...[
        '-tune',
        'stillimage',
        '-g',
        '60',
        '-af',
        'volume=0.35',
        '-c:a',
        'aac',
        '-ar',
        '16000',
        '-b:a',
        '18k',
        '-t',
        String(seconds),
      ],
      ...['-movflags', '+faststart', `public/seed/courses/${name}.mp4`],
    ],
    { stdio: 'inherit' },
  )
  await once(encoder, 'close')
}

/**
 * The videos are made side by side. Their frame names are alike, so each one needs its own
 * temporary folder.
 */
export async function drawCourses() {
  await Promise.all(Object.entries(videos).map(([name, film]) => createVideo(name, film)))
}
