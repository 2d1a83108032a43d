/*
 * Describes short animated advertisements as functions from a time in seconds to SVG markup.
 * Nothing is remembered between frames: positions, sizes and opacity are computed afresh from the
 * time, so the same moment gives the same drawing code. An entry gives its length, tune and
 * background, and its play function draws the scene with subtitles first and the brand card at the
 * end. The drawings are laid out for a portrait picture 540 wide and 960 high.
 */
import { standing } from '../icons/children'
import { repeat } from '../scenes/landscape'
import { text } from '../shapes'
import {
  iconAt,
  withOpacity,
  subtitles,
  mix,
  night,
  progress,
  gradientBackground,
  spring,
  placeDrawing,
  room,
  scenes,
  sway,
  caption,
  type Video,
} from './helpers'

/** Brand and slogan, shown at the end. */
function brandCard(time: number, brand: string, promise: string, colour: string, fill?: string, edge?: string): string {
  // Drawn around 0,0, so the spring enlarges the plate from its middle. The time passed in counts
  // from the card's own start, not from that of the film.
  const plate = `<rect x="-150" y="-38" width="300" height="76" rx="38" fill="${colour}"/>${text(brand, 0, 14, 38, '#fff', 'text-anchor="middle" font-weight="700" letter-spacing="3"')}`
  return (
    placeDrawing(plate, 270, 300, spring(time, 0.1)) +
    withOpacity(caption(promise, 210, 44, fill, edge), progress(time, 0.4, 0.9))
  )
}

/**
 * The offsets hold the point 200,620 of the drawing at x,806 whatever the size, so the child grows
 * upwards from the floor.
 */
const child = (name: string, cloth: string, x: number, size: number, time: number) =>
  placeDrawing(standing(name, cloth, (1 + sway(time, 4)) / 2).content, x - 200 * size, 806 - 620 * size, size)

/**
 * The feet stay at y = 800, and the top and the things on it are placed relative to the given
 * height, so they rise together.
 */
const desk = (high: number) =>
  `<path d="M270 ${800 - high}V800M470 ${800 - high}V800" stroke="#c98f56" stroke-width="20" stroke-linecap="round"/><path d="M244 800H296M444 800H496" stroke="#a8733f" stroke-width="14" stroke-linecap="round"/><rect x="226" y="${780 - high}" width="290" height="28" rx="12" fill="#e9b77d"/>${iconAt('books', 450, 740 - high, 84)}${iconAt('crayon', 300, 758 - high, 50, 30)}`

/** Text and outline colour for dark backgrounds. */
const LIGHT_TEXT = ['#fff8e2', '#2b3670'] as const
/**
 * In the order of the book's pages. A colour is used twice: for the open page, and for the leaf
 * that turns away from it.
 */
const PAGES: [thing: string, line: string, colour: string][] = [
  ['ewe', '摸一摸，小羊软软的', '#cdebc4'],
  ['rabbit', '翻一翻，兔子藏起来', '#ffd9e2'],
  ['tropical-fish', '捏一捏，小鱼沙沙响', '#c3e6f7'],
]
/**
 * One scene of 1.9 seconds each in the last film. Four of them and the closing card of 3.4 make
 * its 11 seconds, so adding an entry also means changing that length and adding a picture colour.
 */
const FIRSTS: [thing: string, line: string][] = [
  ['baby-light', '第一次笑出声'],
  ['footprints', '第一次自己走'],
  ['birthday-cake', '第一个生日'],
  ['backpack', '第一天上学'],
]

export const ads: Record<string, Video> = {
  'ad-desk': {
    seconds: 10,
    tune: 'tune-04',
    background: room('#e4f3ea', '#dcb98f'),
    play(time) {
      // Two growth spurts count half each: grown is 0 at first, 0.5 between seconds 3 and 4.6, and
      // 1 from 5.4. Child and desk use the same value and so grow in step; half way the desk is at
      // 181.
      const grown = (progress(time, 2.2, 3) + progress(time, 4.6, 5.4)) / 2
      return `${child('girl-light', '#21a67a', 138, mix(0.42, 0.72, grown), time)}${desk(mix(126, 236, grown))}${
        time < 7
          ? subtitles(time, [
              [0, '三岁，刚刚好'],
              [2.4, '七岁，还是刚刚好'],
              [4.8, '十二岁，照样刚刚好'],
            ])
          : brandCard(time - 7, '小鹿成长', '会长高的书桌', '#21a67a')
      }`
    },
  },
  'ad-book': {
    seconds: 10,
    tune: 'tune-02',
    background: gradientBackground('#fff1dc', '#ffdcc0'),
    play(time) {
      // A page lasts 2.3 seconds. The limit keeps the last one open from 6.9 on, while the brand
      // card is shown.
      const page = Math.min(2, Math.floor(time / 2.3))
      const [thing, , colour] = PAGES[page]
      const pageTime = time - page * 2.3
      // Runs from 1 to 0 in the first half second of a page. The first page has no predecessor, so
      // nothing turns there.
      const turn = page && pageTime < 0.5 ? 1 - progress(pageTime, 0, 0.5) : 0
      const book = `<rect x="-216" y="-176" width="432" height="352" rx="44" fill="#f2946b"/><rect x="-200" y="-160" width="400" height="320" rx="36" fill="${colour}"/><rect x="-186" y="-146" width="372" height="292" rx="28" fill="none" stroke="#fff" stroke-width="5" stroke-dasharray="16 12"/><path d="M0-160V160" stroke="#fff" stroke-width="6" opacity=".6"/>`
      // The old page shrinks towards the spine at x = 0. It comes last in the book's drawing, so
      // it covers the new picture until it has gone.
      const leaf = turn
        ? `<rect x="0" y="-160" width="${200 * turn}" height="320" rx="24" fill="${PAGES[page - 1][2]}"/>`
        : ''
      return `${placeDrawing(book + iconAt(thing, 0, 0, 210 * spring(pageTime, 0.15), sway(time, 5) * 5) + leaf, 270, 580, 1, sway(time, 1.4) * 2)}${
        time < 7
          ? subtitles(
              time,
              PAGES.map(([, line], index) => [index * 2.3, line]),
              { size: 42 },
            )
          : brandCard(time - 7, '小鹿布书', '咬不坏的第一本书', '#e8734a')
      }`
    },
  },
  'ad-night': {
    seconds: 10,
    tune: 'tune-05',
    background: `${night('#1b2559', '#4d5a9c')}<rect y="760" width="540" height="200" fill="#38427d"/>`,
    play(time) {
      // Goes from 0 to 1 between seconds 4 and 5.4 and drives the whole change of mood: slower and
      // smaller rocking, and the sleep signs fading in.
      const calm = progress(time, 4, 5.4)
      const rocking = sway(time, mix(9, 1.6, calm)) * mix(5, 3, calm)
      // The baby is placed between the basket and the blanket, so the blanket covers its lower
      // part.
      const cradle = `<path d="M-170-40H170L130 90H-130Z" fill="#f3d9b1"/><path d="M-100 80L-112 128M100 80L112 128" stroke="#d9b07c" stroke-width="16"/><path d="M-180 112Q0 160 180 112" fill="none" stroke="#d9b07c" stroke-width="18" stroke-linecap="round"/>${iconAt('baby-light', 0, -92, 170)}<path d="M-150 0Q0-50 150 0L130 90H-130Z" fill="#8fc7e8"/>`
      const notes = repeat(3, (index) =>
        withOpacity(iconAt('zzz', 380 + index * 30, 480 - index * 66 + sway(time, 2, index) * 8, 50), calm),
      )
      return `${iconAt('crescent-moon', 440, 84, 90, sway(time, 1) * 4)}${placeDrawing(cradle, 270, 690, 1, rocking)}${notes}${iconAt('baby-bottle', 110, 560 + sway(time, 2) * 8, 110 * spring(time, 2.8), -14)}${
        time < 6.8
          ? subtitles(
              time,
              [
                [0, '凌晨三点，宝宝醒了'],
                [2.6, '有人来抱，您接着睡'],
              ],
              { size: 42, fill: LIGHT_TEXT[0], edge: LIGHT_TEXT[1] },
            )
          : brandCard(time - 6.8, '秀兰育儿嫂', '持证上岗，夜里也在', '#d96a8a', ...LIGHT_TEXT)
      }`
    },
  },
  'ad-year': {
    seconds: 11,
    tune: 'tune-01',
    background: gradientBackground('#f4ecff', '#cfd8ff'),
    play: scenes(
      ...FIRSTS.map(([thing, line], place): [number, (time: number) => string] => [
        1.9,
        (time) =>
          placeDrawing(
            `<rect x="-170" y="-200" width="340" height="400" rx="14" fill="#fff"/><rect x="-146" y="-176" width="292" height="290" rx="8" fill="${['#ffe3c4', '#cdebc4', '#ffd9e2', '#c3e6f7'][place]}"/>${iconAt(thing, 0, -30, 190 + time * 14)}${text(line, 0, 168, 36, '#4a4458', 'text-anchor="middle" font-weight="700"')}`,
            270,
            560,
            spring(time, 0),
            place % 2 ? 4 : -4,
          ),
      ]),
      [
        3.4,
        (time) =>
          iconAt('movie-camera', 270, 600, 250 * spring(time, 0.1), sway(time, 2) * 4) +
          brandCard(time, '知远文化', '一年，拍成一部短片', '#5a6ad8'),
      ],
    ),
  },
}
