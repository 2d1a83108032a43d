import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp from 'sharp'
import { films as headings } from '../names/teaching'
import { svg } from '../shapes'
import { writeTune } from '../tunes'
import { films, type Film } from './films'
import { cover, slide } from './paper'

const COVER = 3
/** Returns how long a line is shown before the next one, in seconds. */
const reading = (line: string | string[]) => 1.6 + [...[line].flat().join('')].length / 6
const THINKING = 1.5

async function shoot(name: string, { subject, tune, sheets }: Film) {
  const folder = mkdtempSync(join(tmpdir(), 'lesson-'))
  const shots: [file: string, seconds: number][] = [[join(folder, 'cover.png'), COVER]]
  await sharp(svg(cover(...headings[name])))
    .png()
    .toFile(shots[0][0])
  for (const [title, lines, figure] of sheets)
    for (const [place, line] of lines.entries()) {
      const file = join(folder, `${shots.length}.png`)
      await sharp(svg(slide(subject, title, lines, place + 1, figure)))
        .png()
        .toFile(file)
      shots.push([file, reading(line) + (place === lines.length - 1 ? THINKING : 0)])
    }
  const seconds = shots.reduce((sum, [, time]) => sum + time, 0)
  const list = join(folder, 'list.txt')
  // ffmpeg ignores the duration of the last picture, so add it twice.
  const rows = shots.map(([file, time]) => `file '${file}'\nduration ${time.toFixed(2)}`)
  writeFileSync(list, [...rows, `file '${shots[shots.length - 1][0]}'`].join('\n'))
  const camera = spawn(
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
  await once(camera, 'close')
}

export async function drawCourses() {
  await Promise.all(Object.entries(films).map(([name, film]) => shoot(name, film)))
}
