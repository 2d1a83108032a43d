/*
 * Holds short animated rhymes about everyday habits, each entry with a length in seconds, a tune
 * name, a fixed SVG background and a play function. Given a time in seconds, play returns the
 * moving layers as one SVG string worked out from that time alone, so nothing is carried from
 * frame to frame. Later pieces of a string cover earlier ones, which makes the order of
 * concatenation the depth order. Entries built with scenes pass a list of lengths and drawing
 * functions instead, and each function counts its time from its own start. Coordinates assume a
 * picture 540 wide and 960 tall.
 */
import { random, repeat } from '../scenes/landscape'
import { text } from '../shapes'
import { standing } from '../icons/children'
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
  mirroredIcon,
  type Video,
} from './helpers'

/**
 * Seeds come from the bubble's index and not from the time, so a bubble keeps its speed, place and
 * size between frames. x and y mark the middle of the source, and wide is the full spread around
 * it.
 */
const bubbles = (time: number, count: number, x: number, y: number, wide: number) =>
  repeat(count, (index) => {
    // Position within one rise, from 0 up to but not including 1. The added seed gives the bubbles
    // different starting phases, so they do not leave together.
    const part = (time * (0.3 + random(index) * 0.3) + random(index * 3)) % 1
    // Over one rise the bubble climbs 200 while its opacity falls from 0.95 towards 0.05, so the
    // jump back to the start at the wrap hardly shows.
    return `<circle cx="${(x + (random(index * 5) - 0.5) * wide + sway(time, 3, index) * 8).toFixed(1)}" cy="${(y - part * 200).toFixed(1)}" r="${(7 + random(index * 7) * 18).toFixed(1)}" fill="#fff" stroke="#9fd6ee" stroke-width="3" opacity="${(0.95 - part * 0.9).toFixed(2)}"/>`
  })

/**
 * y is the gum edge: upper teeth hang down from it and lower teeth stand up from it. clean runs
 * from 0 to 1 and shrinks the yellow spots.
 */
const teeth = (y: number, upper: boolean, clean: number) =>
  repeat(6, (tooth) => {
    // The middle teeth are the longest: tooth 0 gets 74 - 2.5 * 7 = 56.5, while teeth 2 and 3 get
    // 70.5. A pitch of 54 with a width of 50 leaves a gap of 4.
    const [x, high] = [108 + tooth * 54, 74 - Math.abs(tooth - 2.5) * 7]
    // Lower teeth subtract their height because an SVG rect grows downwards from y. At clean 1 the
    // spot is left out altogether instead of being drawn with radius 0.
    return `<rect x="${x}" y="${upper ? y : y - high}" width="50" height="${high}" rx="15" fill="#fff"/>${clean < 1 ? `<circle cx="${x + 16 + (tooth % 2) * 16}" cy="${upper ? y + high * 0.6 : y - high * 0.6}" r="${9 * (1 - clean)}" fill="#e6c668"/>` : ''}`
  })

/**
 * Row order is the order of the steps. The washing entry hard-codes seven rows, in its cap of 6,
 * its seven dots and its end at 1.4 + 7 * 2.2 = 16.8, so adding or removing a row means changing
 * those too.
 */
const HANDS: [name: string, line: string, left: string, right: string][] = [
  ['内', '掌心对掌心', 'palm-up-hand', 'palm-down-hand'],
  ['外', '掌心搓手背', 'raised-back-of-hand', 'palm-down-hand'],
  ['夹', '手指交叉搓指缝', 'hand-with-fingers-splayed', 'raised-hand'],
  ['弓', '弯起手指搓一搓', 'left-facing-fist', 'right-facing-fist'],
  ['大', '握住大拇指转一转', 'thumbs-up', 'raised-fist'],
  ['立', '指尖立在掌心搓', 'pinched-fingers', 'palm-up-hand'],
  ['腕', '最后洗洗小手腕', 'raised-hand', 'oncoming-fist'],
]

/**
 * Takes fractional hours on a 24-hour scale and draws the dial around the origin, leaving the
 * caller to place it. No remainder is needed, because whole extra turns look the same: 16 turns
 * the hour hand 480 degrees, which shows as 120, or four o'clock.
 */
function clock(hours: number): string {
  // The hand is drawn pointing at twelve with a tail of 22 behind the pivot, so turning it about
  // the origin needs no further offset.
  const hand = (turn: number, long: number, wide: number, colour: string) =>
    `<path d="M0 22V${-long}" stroke="${colour}" stroke-width="${wide}" stroke-linecap="round" transform="rotate(${turn.toFixed(1)})"/>`
  // Sine for x and minus cosine for y put 12 at the top and run clockwise. For 3 the angle is a
  // quarter turn, giving x 124 and y 15; that 15 lowers the text baseline so the digit looks
  // centred. The minute hand makes one full turn per hour.
  return `<circle r="176" fill="#ff9f7a"/><circle r="154" fill="#fffdf6"/>${repeat(12, (hour) => {
    const angle = ((hour + 1) * Math.PI) / 6
    return text(
      String(hour + 1),
      Math.sin(angle) * 124,
      15 - Math.cos(angle) * 124,
      40,
      '#4a4458',
      'text-anchor="middle" font-weight="700"',
    )
  })}${hand(hours * 30, 70, 17, '#4a4458')}${hand(hours * 360, 104, 11, '#e8515f')}<circle r="14" fill="#4a4458"/>`
}
/**
 * Hours stay on the 24-hour scale and must rise from row to row, or the hands would run backwards
 * between two rows: going from 12 to 16 moves forward, from 12 to 4 would not.
 */
const DAY: [hour: number, line: string, thing: string][] = [
  [7, '七点，起床啦', 'sun-with-face'],
  [8, '八点，上幼儿园', 'backpack'],
  [12, '十二点，吃午饭', 'bento-box'],
  [16, '四点，滑滑梯', 'playground-slide'],
  [21, '九点，睡觉觉', 'bed'],
]

/**
 * Exactly one lamp takes its own colour and a faint halo; the other two are grey. The halo is
 * drawn before its lamp so that it lies behind it.
 */
const light = (lit: 'red' | 'yellow' | 'green') =>
  `<path d="M0 130V350" stroke="#6a7184" stroke-width="22"/><rect x="-62" y="-190" width="124" height="330" rx="40" fill="#3d4457"/>${(
    [
      ['red', '#ff4f5a', -126],
      ['yellow', '#ffc93c', -25],
      ['green', '#43c46b', 76],
    ] as const
  )
    .map(
      ([name, colour, y]) =>
        `${name === lit ? `<circle cy="${y}" r="66" fill="${colour}" opacity=".25"/>` : ''}<circle cy="${y}" r="42" fill="${name === lit ? colour : '#5b6378'}"/>`,
    )
    .join('')}`

/**
 * Each position pairs with the same position in the spots list of the tidying entry, so both lists
 * need the same length. The position also decides when a toy leaves and whether it passes behind
 * or in front of the box.
 */
const TOYS = ['teddy-bear', 'automobile', 'soccer-ball', 'yo-yo', 'puzzle-piece', 'crayon', 'robot', 'blue-book']

export const dailyLife: Record<string, Video> = {
  teeth: {
    seconds: 16,
    tune: 'bee',
    background: `${gradientBackground('#ffe3c4', '#ffd0a8')}<circle cx="270" cy="480" r="330" fill="#ffcf9f"/><circle cx="150" cy="300" r="24" fill="#4a4458"/><circle cx="390" cy="300" r="24" fill="#4a4458"/><circle cx="158" cy="291" r="8" fill="#fff"/><circle cx="398" cy="291" r="8" fill="#fff"/><circle cx="60" cy="400" r="44" fill="#ff9d8a" opacity=".5"/><circle cx="480" cy="400" r="44" fill="#ff9d8a" opacity=".5"/><path d="M80 440Q270 390 460 440Q470 720 270 730Q70 720 80 440Z" fill="#a8323f"/><path d="M170 690Q270 610 370 690Q330 726 270 727Q205 724 170 690Z" fill="#f2808a"/>`,
    play(time) {
      // The brush and its foam share this window, which closes at 11.6, just as the rinsing
      // begins.
      const brushing = time > 1 && time < 11.6
      // 0 is the upper row, 1 the lower row and 2 the biting edges; the number also indexes the
      // list of heights below.
      const place = time < 4.6 ? 0 : time < 8.2 ? 1 : 2
      // On the rows the brush drifts slowly sideways while y scrubs quickly up and down. On the
      // biting edges the vertical stroke stops and the sideways one speeds up from 1.7 to 7.
      const x = 270 + sway(time, place === 2 ? 7 : 1.7) * 120
      const y = [480, 660, 570][place] + (place < 2 ? sway(time, 12) * 22 : 0)
      // The upper row comes clean between 1.4 and 5 and the lower between 5 and 8.6, so the spots
      // are gone before the brush is far into the biting edges. Brush, rinse and sparkles follow
      // the teeth in the string so that they appear on top.
      return `${teeth(440, true, progress(time, 1.4, 5))}${teeth(690, false, progress(time, 5, 8.6))}${brushing ? `${bubbles(time, 18, x, y + 30, 190)}${iconAt('toothbrush', x + 70, y + 40, 210, 0)}` : ''}${time > 11.6 && time < 13.6 ? bubbles(time, 30, 270, 720, 300) + iconAt('droplet', 270, 580 + sway(time, 8) * 30, 110) : ''}${time > 13.6 ? repeat(6, (star) => iconAt('sparkles', 110 + star * 64, star % 2 ? 480 : 650, 56 * spring(time, 13.6 + star * 0.12))) : ''}${subtitles(
        time,
        [
          [0, '小牙刷，手里拿'],
          [1.6, '上面的牙，往下刷'],
          [4.8, '下面的牙，往上刷'],
          [8.4, '咬东西的，来回刷'],
          [11.6, '咕噜咕噜，漱漱口'],
          [13.8, '牙齿白白，亮晶晶'],
        ],
        { y: 200 },
      )}`
    },
  },

  washing: {
    seconds: 18,
    cover: 2.6,
    tune: 'star',
    background: `${gradientBackground('#d9f1fb', '#a9ddf3')}<path d="M60 720H480C480 850 400 900 270 900S60 850 60 720Z" fill="#fff"/><ellipse cx="270" cy="720" rx="210" ry="36" fill="#bfe6f7"/>`,
    play(time) {
      // Gives -1 before 1.4, then one more step every 2.2 seconds: at 5.9, 4.5 / 2.2 is about
      // 2.05, so step 2. The cap keeps time 16.8, which still takes the last branch below, on the
      // seventh row.
      const step = Math.min(6, Math.floor((time - 1.4) / 2.2))
      // This runs before the time is tested, so the opening seconds arrive with step -1. Without
      // the lower bound the lookup would give undefined and the destructuring would throw.
      const [name, , left, right] = HANDS[Math.max(0, step)]
      // Added to one hand and taken from the other, so they move against each other: at 22 their
      // centres are 96 apart, at -22 they are 184 apart.
      const rub = sway(time, 9) * 22
      // Three phases: soap, the seven steps, then clean hands. The badge's spring is timed from
      // the start of the current step, so it pops in anew for each one, and the dots fill up to
      // and including that step.
      return time < 1.4
        ? `${iconAt('soap', 270, 520, 230 * spring(time, 0.1), sway(time, 4) * 8)}${bubbles(time, 20, 270, 600, 360)}${subtitles(time, [[0, '洗手七步，一起来']])}`
        : time > 16.8
          ? `${iconAt('raising-hands', 270, 520, 260 * spring(time, 16.8))}${bubbles(time, 20, 270, 700, 360)}${subtitles(time, [[16.8, '小手真干净！']])}`
          : `${iconAt(left, 200 + rub, 500, 220)}${mirroredIcon(right, 340 - rub, 520, 220)}${bubbles(time, 22, 270, 640, 320)}${placeDrawing(`<circle r="62" fill="#2f9bd0"/>${text(name, 0, 26, 74, '#fff', 'text-anchor="middle" font-weight="700"')}`, 270, 290, spring(time, 1.4 + step * 2.2))}${repeat(7, (dot) => `<circle cx="${150 + dot * 40}" cy="800" r="10" fill="${dot <= step ? '#2f9bd0' : '#d5e8f1'}"/>`)}${subtitles(
              time,
              HANDS.map(([, line], index) => [1.4 + index * 2.2, line]),
              { y: 190 },
            )}`
    },
  },

  crossing: {
    seconds: 15,
    tune: 'bridge',
    background: `${gradientBackground('#bfe3f4', '#f4f8ee')}${repeat(5, (house) => `<rect x="${house * 116 - 20}" y="${390 + (house % 2) * 50}" width="104" height="300" rx="8" fill="${['#f3c9a8', '#f7e0a6', '#cfe3c4', '#d9cdea', '#f5c3c3'][house]}"/>${repeat(6, (pane) => `<rect x="${house * 116 + (pane % 2) * 42}" y="${420 + (house % 2) * 50 + Math.floor(pane / 2) * 66}" width="26" height="34" rx="4" fill="#fff" opacity=".8"/>`)}`)}<rect y="640" width="540" height="70" fill="#d9cfc2"/><rect y="700" width="540" height="170" fill="#7d8598"/>${repeat(7, (stripe) => `<rect x="${150 + stripe * 38}" y="706" width="24" height="158" fill="#fff"/>`)}<rect y="866" width="540" height="94" fill="#d9cfc2"/>`,
    play(time) {
      const state = time < 5.4 ? 'red' : time < 7.6 ? 'yellow' : 'green'
      // Runs from -160 to just under 740 and wraps, so both ends of the trip lie outside the
      // 540-wide picture. Car and bus share a pace and start 430 apart, so neither catches the
      // other.
      const drive = (pace: number, from: number) => ((time * pace + from) % 900) - 160
      // The walk starts at 8.2, a little after the light turns green at 7.6, leaving time to look
      // both ways.
      const go = progress(time, 8.2, 13)
      // Zero both before setting off and after arriving, which holds the girl's pose at 0.5 and
      // stops the hops below.
      const walk = go > 0 && go < 1 ? sway(time, 8) : 0
      // The index shifts the phase, so the girl, the dog and the duck do not hop in unison. The
      // absolute value keeps each hop upwards.
      const step = (index: number) => (walk ? Math.abs(sway(time, 8, index)) * 12 : 0)
      // The girl grows as she moves down the picture, which reads as coming nearer.
      const size = mix(0.42, 0.56, go)
      const walkers = `${placeDrawing(standing('girl-light', '#ff6494', (1 + walk) / 2).content, 170, mix(449, 559, go) - step(0), size)}${iconAt('dog', 328, mix(668, 840, go) - step(1), 96)}${iconAt('duck', 396, mix(674, 850, go) - step(2), 74)}`
      // Traffic flows while the walkers have red. On yellow one car rolls up to x 60, left of the
      // first stripe at 150, and on green it is drawn at that same 60, so the change of state
      // causes no jump.
      return `${placeDrawing(light(state), 440, 440, 0.74)}${state === 'red' ? mirroredIcon('automobile', drive(230, 0), 790, 150) + mirroredIcon('bus', drive(230, 430), 780, 170) : state === 'yellow' ? mirroredIcon('automobile', mix(-160, 60, progress(time, 5.4, 7)), 790, 150) : mirroredIcon('automobile', 60, 790, 150)}${walkers}${subtitles(
        time,
        [
          [0, '红灯停，站一站'],
          [5.4, '黄灯亮，等一等'],
          [7.8, '绿灯行，左右看'],
          [10.4, '牵着手，过马路'],
          [13, '平平安安到对面'],
        ],
      )}`
    },
  },

  clock: {
    seconds: 16,
    tune: 'brothers',
    background: room('#e5f1ea', '#d6b48c'),
    play(time) {
      // Five slots of 3.2 seconds fill the 16 seconds exactly; the cap keeps time 16 itself on the
      // last row.
      const step = Math.min(4, Math.floor(time / 3.2))
      // In the last slot this equals step, so the mix below runs from 21 to 21 and the hands rest.
      const next = Math.min(4, step + 1)
      // The hands stand still for 2.3 seconds, then sweep to the next hour during the last 0.9. In
      // slot 2 they go from 12 to 16 between 8.7 and 9.6, and the minute hand makes four full
      // turns.
      const hour = mix(DAY[step][0], DAY[next][0], progress(time, step * 3.2 + 2.3, step * 3.2 + 3.2))
      return `${placeDrawing(clock(hour), 270, 430)}${iconAt(DAY[step][2], 270, 740, 190 * spring(time, step * 3.2), sway(time, 3) * 5)}${subtitles(
        time,
        DAY.map(([, line], index) => [index * 3.2, line]),
        { y: 205 },
      )}`
    },
  },

  helpers: {
    seconds: 14,
    cover: 2.6,
    tune: 'bells',
    background: `${gradientBackground('#cfe7f5', '#f7f7ee')}<rect y="690" width="540" height="150" fill="#7d8598"/>${repeat(7, (dash) => `<rect x="${dash * 88}" y="758" width="50" height="10" rx="5" fill="#fff"/>`)}<rect y="838" width="540" height="122" fill="#a8d391"/>`,
    play: scenes(
      ...(
        [
          ['110', 'police-car', 'police-officer', '迷路了，找警察', '#3f6fd0'],
          ['119', 'fire-engine', 'firefighter', '着火了，找消防员', '#e2483f'],
          ['120', 'ambulance', 'health-worker', '生病了，找医生', '#2da878'],
        ] as const
      ).map(([number, car, who, line, colour]): [number, (time: number) => string] => [
        4.6,
        (time) => {
          // Drives in, waits in the middle, then drives out. Both halves meet at 270, so the
          // switch at 3.6 is seamless.
          const x = time < 3.6 ? mix(-180, 270, progress(time, 0, 1.2)) : mix(270, 760, progress(time, 3.6, 4.8))
          // Painting the stroke first keeps the thick white outline behind the digits instead of
          // eating into them.
          return `${placeDrawing(text(number, 0, 0, 150, colour, 'text-anchor="middle" font-weight="700" stroke="#fff" stroke-width="24" paint-order="stroke" letter-spacing="8"'), 270, 390, spring(time, 0.8))}${iconAt(who, 270, 520, 150 * spring(time, 1.4))}${mirroredIcon(car, x, 720 - Math.abs(sway(time, 14)) * 4, 250)}${subtitles(time, [[0, line]], { y: 200 })}`
        },
      ]),
    ),
  },

  breathing: {
    seconds: 18,
    tune: 'cradle',
    background: `${gradientBackground('#cfe6f2', '#fbeee3')}<path d="M0 760C160 700 360 790 540 730V960H0Z" fill="#b7d9b0"/>`,
    play(time) {
      // Two breaths of 8 seconds share one timetable. The captions repeat it through said(0) and
      // said(8), so a new cycle length must be changed there as well.
      const loopTime = time % 8
      // The first factor fills the balloon, the second empties it. At 4.7 in the cycle both are 1,
      // so it is held full; by 7.9 it is empty again, so wrapping at 8 shows no jump.
      const air = time < 1.6 ? 0 : progress(loopTime, 1.6, 4.4) * (1 - progress(loopTime, 5, 7.9))
      const size = 110 + air * 130
      const said = (start: number): [number, string][] => [
        [start + 1.6, '慢慢吸气……'],
        [start + 4.8, '轻轻呼气……'],
      ]
      // Face, highlight and knot are placed as fractions of size, which runs from 110 to 240, so
      // they stay on the balloon as it swells. The knot starts at 476 + size, 4 inside the lower
      // edge.
      return `<circle cx="270" cy="480" r="${size + 60}" fill="#fff" opacity=".25"/><circle cx="270" cy="480" r="${size + 28}" fill="#fff" opacity=".35"/><circle cx="270" cy="480" r="${size}" fill="#f59aa8"/><ellipse cx="${270 - size * 0.36}" cy="${480 - size * 0.42}" rx="${size * 0.2}" ry="${size * 0.13}" fill="#fff" opacity=".6" transform="rotate(-30 ${270 - size * 0.36} ${480 - size * 0.42})"/><path d="M${270 - size * 0.3} 470q${size * 0.1} ${size * 0.1} ${size * 0.2} 0M${270 + size * 0.1} 470q${size * 0.1} ${size * 0.1} ${size * 0.2} 0M${270 - size * 0.12} ${480 + size * 0.28}q${size * 0.12} ${size * 0.1} ${size * 0.24} 0" stroke="#8a3f56" stroke-width="7" fill="none" stroke-linecap="round"/><path d="M262 ${476 + size}h16l8 14h-32ZM270 ${490 + size}q${sway(time, 2) * 22} 40 0 90" fill="#e07a8c" stroke="#e07a8c" stroke-width="3" fill-opacity="0"/>${subtitles(
        time,
        [[0, '生气了？变成小气球'], ...said(0), ...said(8), [16.4, '好多了吧？']],
      )}`
    },
  },

  tidying: {
    seconds: 13,
    tune: 'lamb',
    background: room('#fdf0d9', '#e6c096'),
    play(time) {
      // Four places in the upper part of the room, then four near the bottom; the split matches
      // the drawing order around the box.
      const spots = [
        [90, 560],
        [200, 600],
        [350, 570],
        [460, 610],
        [110, 850],
        [240, 880],
        [330, 840],
        [460, 870],
      ]
      // Each toy flies for 0.9 seconds, with 0.15 before the next one leaves. The last flies from
      // 9.15 to 10.05, before the closing caption at 10.6.
      const left = TOYS.map((_, index) => progress(time, 1.8 + index * 1.05, 2.7 + index * 1.05))
      const toy = (index: number) => {
        const [x, y] = spots[index]
        const part = left[index]
        // A sine arc lifts the toy without moving either end of its path. Halfway, toy 0 is at x
        // 180 and y 630 - 230 = 400. Once part reaches 1 the toy is no longer drawn, as if it had
        // dropped into the box.
        return part < 1
          ? iconAt(
              TOYS[index],
              mix(x, 270, part),
              mix(y, 700, part) - Math.sin(part * Math.PI) * 230,
              96 * (1 - part * 0.3),
              part * 360 + sway(time, 2, index) * 4,
            )
          : ''
      }
      // Toys 0 to 3 come before the box in the string and pass behind it; toys 4 to 7 come after
      // and fly in front.
      return `${repeat(4, toy)}<path d="M150 680H390L370 800H170Z" fill="#7cc7f2"/><path d="M134 664H406V700H134Z" fill="#5aa7e8"/>${text('玩具的家', 270, 760, 40, '#fff', 'text-anchor="middle" font-weight="700"')}${TOYS.map((_, index) => (index > 3 ? toy(index) : '')).join('')}${time > 10.8 ? iconAt('sparkles', 130, 600, 80 * spring(time, 10.8)) + iconAt('sparkles', 410, 600, 80 * spring(time, 11)) + iconAt('smiling-face-with-hearts', 270, 520, 170 * spring(time, 10.8)) : ''}${subtitles(
        time,
        [
          [0, '玩具们想回家了'],
          [2, '一个一个，送回家'],
          [10.6, '房间变整齐啦！'],
        ],
      )}`
    },
  },

  bedtime: {
    seconds: 20,
    tune: 'cradle',
    background: `${night('#141f52', '#4c5ea8')}<circle cx="410" cy="300" r="110" fill="#fff3c4" opacity=".14"/><circle cx="410" cy="300" r="66" fill="#fff0bd"/><rect y="620" width="540" height="340" fill="#24357c"/>`,
    play(time) {
      // Used for both the boat's shift and its tilt, so it leans the way it is moving.
      const rock = sway(time, 1.1)
      // Draws bands from `from` up to but not including `to`. Splitting the sea into two calls
      // lets the boat be drawn in between.
      const waves = (from: number, to: number) =>
        repeat(to - from, (index) => {
          // The absolute band number sets height, colour and phase, so a band looks the same
          // whichever call draws it. There are five colours, so it must stay below 5.
          const wave = from + index
          return `<path d="M-80 ${650 + wave * 44}q40-18 80 0t80 0t80 0t80 0t80 0t80 0t80 0t80 0V980H-80Z" transform="translate(${(sway(time, 0.7, wave) * 34).toFixed(1)} 0)" fill="${['#2f4391', '#2a3c86', '#26377c', '#213071', '#1c2966'][wave]}"/>`
        })
      // Bands 0 and 1 lie behind the boat, 2 to 4 in front. The hull's lower edge rests near 740
      // and band 2 begins at 738, so the boat seems to sit in the water. The three sleep signs are
      // a third of a cycle apart and fade out as they rise.
      return `${repeat(7, (star) => iconAt('star', 30 + star * 46, 270 + random(star * 3) * 230, 16 + (1 + sway(time, 1.6, star * 2)) * 9))}${waves(0, 2)}<g transform="translate(${250 + rock * 26} ${690 + sway(time, 1.1, 1) * 9}) rotate(${(rock * 4).toFixed(2)})">${iconAt('bear', -62, -96, 130)}${iconAt('rabbit-face', 62, -92, 122)}<path d="M-180-50H180L120 50H-120Z" fill="#f7e9d3"/><path d="M-180-50H180L166-26H-166Z" fill="#e8515f"/></g>${repeat(
        3,
        (sleep) => {
          const part = (time * 0.22 + sleep / 3) % 1
          return withOpacity(iconAt('zzz', 300 + part * 60, 560 - part * 150, 34 + part * 30), 1 - part)
        },
      )}${waves(2, 5)}${subtitles(
        time,
        [
          [0, '小船轻轻摇'],
          [5, '星星眨眼睛'],
          [10, '小熊睡了，小兔睡了'],
          [15, '宝宝，晚安'],
        ],
        { fill: '#fff3c8', edge: '#18245c', y: 200 },
      )}`
    },
  },

  vegetables: {
    seconds: 14,
    cover: 3.2,
    tune: 'farm',
    background: `${gradientBackground('#cdeaf3', '#fdf8e4')}<path d="M0 600C160 570 380 630 540 590V960H0Z" fill="#a8d391"/><path d="M0 680C160 650 380 710 540 670V960H0Z" fill="#b48a60"/>${repeat(5, (furrow) => `<path d="M0 ${730 + furrow * 50}q135-26 270 0t270 0" stroke="#9a7048" stroke-width="9" fill="none"/>`)}`,
    play: scenes(
      ...(
        [
          ['carrot', '橙橙的，长在土里', '胡萝卜，眼睛亮亮'],
          ['broccoli', '绿绿的，像小树', '西兰花，长得高高'],
          ['tomato', '红红的，酸酸甜甜', '西红柿，脸蛋红红'],
        ] as const
      ).map(([thing, riddle, answer]): [number, (time: number) => string] => [
        4.5,
        (time) => {
          // Serves only as a switch: the question mark gives way to the vegetable as soon as this
          // leaves 0.
          const out = progress(time, 1.9, 2.4)
          // The vegetable rises from 760 to 510 on the spring. The mound is drawn afterwards, so
          // it covers the lower part and the plant seems to come out of the soil.
          return `${out ? iconAt(thing, 270, mix(760, 510, spring(time, 1.9)), 270, sway(time, 5) * 6) : placeDrawing(text('?', 0, 60, 200, '#fff', 'text-anchor="middle" font-weight="700" stroke="#7a5a3a" stroke-width="16" paint-order="stroke"'), 270, 520, 1, sway(time, 4) * 10)}<ellipse cx="270" cy="740" rx="190" ry="56" fill="#8a6642"/><ellipse cx="270" cy="730" rx="160" ry="36" fill="#a47c54"/>${subtitles(
            time,
            [
              [0, riddle],
              [2, answer],
            ],
            { size: 42 },
          )}`
        },
      ]),
    ),
  },
}
