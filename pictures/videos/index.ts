/*
 * Collects the films under their public paths and writes each as an MP4 file. drawVideos picks
 * films by path and lets three loops work through one list; renderVideo draws the background once,
 * lays the SVG of play over it for each frame and pipes the raw pixels to ffmpeg together with a
 * tune. Icons queued by a frame are rendered before the next frame is drawn. Some films also leave
 * a still image, which is drawn after the encoder has closed.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync } from 'node:fs'
import { dirname } from 'node:path'
import sharp from 'sharp'
import { bust } from '../faces'
import { ads } from './ads'
import { dailyLife } from './daily-life'
import { giftVideos } from './gifts'
import { crafts } from './crafts'
import { nature } from './nature'
import { games } from './games'
import { iconAt, landscape, renderPendingIcons, falling, HEIGHT, sway, WIDTH, type Video } from './helpers'
import { standing } from '../icons/children'
import { random, repeat } from '../scenes/landscape'
import { drawing, svg, text } from '../shapes'
import { writeTune } from '../tunes'

/**
 * Frames per second. It sets both the time passed to play and the rate told to ffmpeg, so that a
 * film keeps its length.
 */
const RATE = 24

/**
 * The jump uses the absolute value of the swing and so lands twice per swing, while the turn and
 * the pose follow the swing itself. A `from` of 1.6 is about a quarter swing, so a second child is
 * in the air while the first one lands.
 */
const child = (name: string, colour: string, x: number, time: number, from: number) =>
  `<g transform="translate(${x} ${560 - Math.abs(sway(time, 5, from)) * 34}) rotate(${sway(time, 5, from) * 4} 120 300) scale(.62)">${standing(name, colour, (1 + sway(time, 5, from)) / 2).content}</g>`
/**
 * `x` is the middle of the figure but `y` is its upper edge.
 */
const person = (number: number, x: number, y: number, size: number) =>
  `<svg x="${x - size / 2}" y="${y}" width="${size}" height="${size}" viewBox="0 0 240 240">${bust(number)}</svg>`

/**
 * Draws the ball with a radius of 50 and scales it by size / 100, so `size` is its diameter.
 * `trail` turns the ribbons in degrees and 0 lets them hang down.
 */
function embroideredBall(x: number, y: number, size: number, time: number, trail: number) {
  const ribbon = (index: number) => {
    const swing = sway(time, 5, index) * 16
    // The four ribbons start close together and spread out: ribbon 0 goes from -18 to -51 and
    // ribbon 3 from 18 to 51.
    const [from, to] = [(index - 1.5) * 12, (index - 1.5) * 34]
    return `<path d="M${from} 40C${from + swing} 80 ${to - swing} 110 ${to + swing} 160" fill="none" stroke="${index % 2 ? '#f3b33d' : '#d93a4a'}" stroke-width="9" stroke-linecap="round"/>`
  }
  const panel = (index: number) =>
    `<g transform="rotate(${index * 60})"><ellipse cy="-29" rx="13" ry="19" fill="#f7c552"/><ellipse cy="-29" rx="7" ry="12" fill="#e8515f"/></g>`
  // The ribbons come first so that the ball hides their upper ends. The highlight lies outside the
  // turning group and therefore stays at the upper left while the panels spin.
  return `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) scale(${(size / 100).toFixed(3)})"><g transform="rotate(${trail.toFixed(1)})">${repeat(4, ribbon)}</g><circle r="50" fill="#c8283c"/><g transform="rotate(${(time * 70).toFixed(1)})">${repeat(6, panel)}<circle r="11" fill="#fff1cf"/></g><circle r="50" fill="none" stroke="#f3b33d" stroke-width="4"/><ellipse cx="-17" cy="-20" rx="15" ry="9" fill="#fff" opacity=".35" transform="rotate(-40 -17 -20)"/></g>`
}
const petals = (time: number, count: number) =>
  falling(time, count, (x, y, index) => iconAt('cherry-blossom', x, y, 18 + random(index) * 18, index * 50 + time * 30))

const throwingVideo: Video = {
  background: landscape('rose', 37, 'water blossom'),
  seconds: 8,
  tune: 'tune-02',
  play(time) {
    // The ball rests for one second. Flight is 1 at 5.5 seconds and 1.2 at 6.4, where the ball is
    // at about y 1488, far below the picture, and is no longer drawn.
    const flight = Math.max(0, (time - 1) / 4.5)
    const ball =
      flight < 1.2
        ? embroideredBall(
            270 + flight * 190 + sway(time, 1.5) * 8,
            520 - Math.sin(Math.min(1, flight) * Math.PI) * 260 + flight ** 3 * 560,
            110 + flight * 150,
            time,
            flight && 150 - flight * 130,
          )
        : ''
    const post = (x: number) => `<rect x="${x}" y="170" width="26" height="480" rx="4" fill="#a93a3c"/>`
    const lattice = repeat(
      9,
      (index) =>
        `<path d="M${54 + index * 48} 566v76M${54 + index * 48} 604h48" stroke="#f0c27a" stroke-width="5" fill="none"/>`,
    )
    // The order gives depth: the person stands behind the posts, roof, rails and lattice, and the
    // petals and the ball pass in front of them.
    return `<rect x="60" y="180" width="420" height="400" fill="#fff3ea" opacity=".72"/>${person(11, 270, 236, 350)}${post(52)}${post(462)}<path d="M-20 196C60 190 110 150 150 96H390C430 150 480 190 560 196L548 222H-8Z" fill="#5a4a5e"/><path d="M-20 196C60 190 110 150 150 96H390C430 150 480 190 560 196" fill="none" stroke="#f0c27a" stroke-width="6"/><path d="M30 552h480v22H30zM30 636h480v26H30z" fill="#a93a3c"/>${lattice}${petals(time, 14)}${ball}`
  },
}
/** A man reaches for a ball. The video ends before he catches it. */
const reachingVideo: Video = {
  background: landscape('rose', 35, 'water bridge blossom'),
  seconds: 8,
  tune: 'tune-02',
  play(time) {
    // The ball comes down from y -90 to 500 and grows from 90 to 160. The sideways swing is
    // multiplied by what is left of the way, so it ends in the middle.
    const approach = Math.min(1, time / 6.4)
    // Grows from 0 at 6 seconds to 1 at 8. The circle reaches the corners, about 568 pixels away,
    // at a light of 0.63, so the picture ends nearly white.
    const light = Math.max(0, (time - 6) / 2)
    return `${person(12, 270, 590, 390)}${petals(time, 18)}${embroideredBall(270 + sway(time, 1.8) * 120 * (1 - approach), -90 + approach * 590, 90 + approach * 70, time, 180 + sway(time, 1.8, 1.5) * 24)}<circle cx="270" cy="500" r="${(light * 900).toFixed(0)}" fill="#fff4ee" opacity="${(0.95 * Math.min(1, light * 1.4)).toFixed(2)}"/>`
  },
}

/**
 * Each key is the path below `public` and also what drawVideos filters by. The table is filled
 * when the module loads, so the constants it names have to stand above it; greeting can stand
 * below because function declarations are hoisted.
 */
const videos: Record<string, Video> = {
  // Balloons above a spring landscape.
  '/seed/videos/01.mp4': {
    background: landscape('spring', 20, 'field blossom'),
    seconds: 10,
    tune: 'tune-02',
    play: (time) =>
      repeat(9, (index) =>
        iconAt(
          'balloon',
          60 + index * 56 + sway(time, 1.4, index) * 16,
          1010 - ((time * (62 + random(index) * 46) + random(index * 3) * 1100) % 1100),
          96 + (index % 3) * 24,
          sway(time, 1.4, index) * 6,
        ),
      ) + iconAt('teddy-bear', 270, 800 - Math.abs(sway(time, 4)) * 26, 210, sway(time, 4) * 6),
  },
  // Two dancing children.
  '/seed/videos/02.mp4': {
    background: landscape('summer', 21, 'village trees'),
    seconds: 10,
    tune: 'tune-04',
    play: (time) =>
      child('girl-light', '#ff6494', 40, time, 0) +
      child('boy-light', '#4c9bf5', 270, time, 1.6) +
      repeat(5, (index) =>
        iconAt(
          index % 2 ? 'musical-note' : 'musical-notes',
          70 + index * 100,
          400 + sway(time, 2.4, index) * 50,
          66,
          sway(time, 3, index) * 14,
        ),
      ),
  },
  // An underwater scene.
  '/seed/videos/03.mp4': {
    background: landscape('night', 22, 'water'),
    seconds: 10,
    tune: 'tune-03',
    play: (time) =>
      `<rect width="540" height="960" fill="#1578a8" opacity=".82"/><path d="M80 0L-60 960H120L200 0ZM330 0L300 960H470L420 0Z" fill="#fff" opacity=".08"/>` +
      repeat(5, (index) => {
        // Runs from -110 to 650 and is taken from WIDTH, so a fish comes in at x 650 and leaves at
        // -110, both out of sight for sizes up to 170.
        const approach = ((time * (38 + index * 13) + index * 190) % 760) - 110
        return iconAt(
          ['tropical-fish', 'blowfish', 'dolphin', 'octopus', 'turtle'][index],
          WIDTH - approach,
          170 + index * 140 + sway(time, 2, index) * 18,
          110 + (index % 3) * 30,
        )
      }) +
      repeat(
        16,
        (index) =>
          `<circle cx="${random(index) * WIDTH + sway(time, 2, index) * 10}" cy="${960 - ((time * (70 + index * 5) + random(index * 5) * 960) % 1000)}" r="${4 + random(index * 3) * 10}" fill="#fff" opacity=".3"/>`,
      ) +
      iconAt('coral', 90, 890, 170) +
      iconAt('coral', 470, 910, 130) +
      iconAt('spiral-shell', 290, 915, 90),
  },
  // A rocket between planets.
  '/seed/videos/04.mp4': {
    background: landscape('night', 23, ''),
    seconds: 10,
    tune: 'tune-06',
    // The plain rectangle covers the landscape completely. Stars move down at 8, 20 or 32 pixels a
    // second depending on their number, which gives a feeling of depth.
    play: (time) =>
      `<rect width="540" height="960" fill="#111b47"/>` +
      repeat(
        90,
        (star) =>
          `<circle cx="${random(star) * WIDTH}" cy="${(random(star * 3) * 960 + time * (8 + (star % 3) * 12)) % 960}" r="${1 + random(star * 5) * 2}" fill="#fff" opacity="${(0.45 + 0.4 * sway(time, 3, star)).toFixed(2)}"/>`,
      ) +
      iconAt('ringed-planet', 130, 250 + time * 6, 190, -8) +
      iconAt('full-moon', 420, 620 + time * 9, 130) +
      iconAt('globe-showing-asia-australia', 120, 830 + time * 3, 150) +
      iconAt('rocket', 290 + sway(time, 1.3) * 90, 520 - sway(time, 0.9) * 70, 220, sway(time, 1.3, 1.6) * 14),
  },
  // Blossoms falling on a lake.
  '/seed/videos/05.mp4': {
    background: landscape('rose', 24, 'water bridge blossom'),
    seconds: 10,
    tune: 'tune-05',
    play: (time) =>
      falling(time, 24, (x, y, index) =>
        iconAt('cherry-blossom', x, y, 22 + random(index) * 24, time * 40 + index * 50),
      ),
  },
  // Lanterns in a moonlit night.
  '/seed/videos/06.mp4': {
    background: landscape('night', 25, 'water pagoda boat'),
    seconds: 10,
    tune: 'tune-01',
    play: (time) =>
      repeat(12, (index) =>
        iconAt(
          'red-paper-lantern',
          40 + random(index * 3) * 460 + sway(time, 0.9, index) * 14,
          980 - ((time * (34 + random(index) * 34) + random(index * 7) * 1060) % 1060),
          46 + random(index * 5) * 52,
        ),
      ),
  },
  ...Object.fromEntries(
    Object.entries({ ...nature, ...crafts, ...dailyLife, ...games, ...ads }).map(([name, film]) => [
      `/seed/videos/${name}.mp4`,
      film,
    ]),
  ),
  ...Object.fromEntries(Object.entries(giftVideos).map(([id, film]) => [`/seed/gifts/${id}-film.mp4`, film])),
  '/pages-lnq/static/chat/kaiping.mp4': greeting(38, '相遇', '从一句你好开始'),
  '/pages-lnq/static/engagementContract/kaiping.mp4': greeting(52, '良缘', '执子之手，与子偕老'),
  '/pages-lnq/static/event/women.mp4': throwingVideo,
  '/pages-lnq/static/event/men.mp4': reachingVideo,
  '/pages-lnq/static/image/index/fortuneTelling.mp4': {
    background: landscape('dusk', 52, 'water pagoda'),
    seconds: 6,
    tune: 'tune-03',
    play: (time) =>
      `<g transform="translate(270 420) rotate(${time * 30})"><circle r="150" fill="none" stroke="#ffe2a8" stroke-width="3" opacity=".8"/>${repeat(8, (side) => `<g transform="rotate(${side * 45})">${repeat(3, (line) => `<path d="${(side >> line) % 2 ? `M-34 ${-196 + line * 16}h28M6 ${-196 + line * 16}h28` : `M-34 ${-196 + line * 16}h68`}" stroke="#ffe2a8" stroke-width="8" stroke-linecap="round"/>`)}</g>`)}<circle r="110" fill="#2a2748"/><path d="M0-110A110 110 0 0 1 0 110A55 55 0 0 1 0 0A55 55 0 0 0 0-110Z" fill="#fff5dd"/><circle cy="-55" r="16" fill="#fff5dd"/><circle cy="55" r="16" fill="#2a2748"/></g>${text('观天地之大', 270, 730, 44, '#fff1d0', 'text-anchor="middle" letter-spacing="8"')}`,
  },
}

/**
 * `hills` is the seed of the landscape, so two greetings with the same mood can have different
 * scenery.
 */
function greeting(hills: number, title: string, line: string): Video {
  return {
    background: landscape('rose', hills, 'water bridge blossom'),
    seconds: 5,
    tune: 'tune-05',
    play: (time) => {
      // The words fade in and rise by 30 pixels during the first 1.2 seconds.
      const come = Math.min(1, time / 1.2)
      return `${falling(time, 16, (x, y, index) => iconAt('two-hearts', x, y, 26 + random(index) * 26))}<g opacity="${come}" transform="translate(0 ${30 - come * 30})">${text(title, 270, 390, 92, '#b93864', 'text-anchor="middle" font-weight="700" letter-spacing="14"')}${text(line, 270, 456, 32, '#a04c68', 'text-anchor="middle" letter-spacing="3"')}</g>`
    },
  }
}

async function renderVideo(path: string, { background, seconds, cover = 1, tune, play }: Video) {
  const file = 'public' + path
  mkdirSync(dirname(file), { recursive: true })
  // Rendering this once saves drawing the landscape for each frame. Removing alpha leaves three
  // bytes per pixel, which the `channels: 3` below relies on.
  const backgroundPixels = await sharp(svg(drawing(WIDTH, HEIGHT, background)))
    .removeAlpha()
    .raw()
    .toBuffer()
  // Lays the moving parts over the stored pixels. Alpha has to go again afterwards, because rgb24
  // expects exactly 540 * 960 * 3 = 1555200 bytes per frame and an extra channel would shift the
  // picture.
  const picture = (time: number) =>
    sharp(backgroundPixels, { raw: { width: WIDTH, height: HEIGHT, channels: 3 } })
      .composite([{ input: svg(drawing(WIDTH, HEIGHT, play(time))) }])
      .removeAlpha()
  // Raw video has no header, so its format, size and rate must stand before `-i -`, which reads
  // from standard input. The text is split at spaces, so no single option may contain one.
  const pictures = `-f rawvideo -pix_fmt rgb24 -s ${WIDTH}x${HEIGHT} -r ${RATE} -i -`.split(' ')
  // Keeps the beginning of the file small, so that it plays immediately on slow connections.
  const encodingOptions =
    '-c:v libx264 -profile:v main -preset slow -tune animation -crf 28 -maxrate 500k -bufsize 500k -pix_fmt yuv420p -c:a aac -b:a 40k -shortest -movflags +faststart'
  const encoder = spawn(
    'ffmpeg',
    ['-y', '-v', 'error', ...pictures, '-i', writeTune(tune, seconds), ...encodingOptions.split(' '), file],
    { stdio: ['pipe', 'inherit', 'inherit'] },
  )
  // Five seconds give frames 0 to 119, so the last time passed to play is about 4.96 and not 5.
  for (let frame = 0; frame < seconds * RATE; frame++) {
    const pixels = await picture(frame / RATE)
      .raw()
      .toBuffer()
    // Comes after the frame, as play has to run first to queue its icons. From the next frame on
    // they are ready as images.
    await renderPendingIcons()
    // A false result means that the pipe is full. Waiting for ffmpeg to catch up keeps frames from
    // piling up in memory.
    if (!encoder.stdin.write(pixels)) await once(encoder.stdin, 'drain')
  }
  // Closing the input tells ffmpeg that the film is complete; without it the wait for `close`
  // wouldn't end.
  encoder.stdin.end()
  await once(encoder, 'close')
  // Films below this path get a JPEG cover with the same name next to them.
  if (path.startsWith('/seed/videos'))
    await picture(cover).jpeg({ quality: 80, mozjpeg: true }).toFile(file.replace('.mp4', '.jpg'))
  // This one film also gets a PNG of its first second, in a different folder.
  if (path.endsWith('/women.mp4')) {
    mkdirSync('public/upload/lnq/system', { recursive: true })
    await picture(1).png({ palette: true }).toFile('public/upload/lnq/system/women-cover.png')
  }
}

/** Creates all videos, or only those whose path contains `word`. */
export async function drawVideos(word = '') {
  const wanted = Object.entries(videos).filter(([path]) => path.includes(word))
  // The three loops share `wanted`. shift runs without a pause in between, so no film is taken
  // twice, and a loop that finishes a short film simply takes the next one.
  const drawNext = async () => {
    for (let next = wanted.shift(); next; next = wanted.shift()) await renderVideo(...next)
  }
  await Promise.all([drawNext(), drawNext(), drawNext()])
}
