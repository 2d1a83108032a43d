/*
 * Holds animated guessing, counting and story games, each giving the moving part of an SVG picture
 * for a time in seconds. Single-stage entries compute everything inside play, while riddles with
 * several rounds map a table of rows onto scenes, each round counting its time from its own start.
 * Nothing is stored between frames: counts, positions and entrances are all derived again from the
 * time. Captions carry their own start times, so changing the pace of an animation means changing
 * its captions too. Later pieces of a string cover earlier ones, and several hiding effects depend
 * on that order.
 */
import { mixColours, random, repeat } from '../scenes/landscape'
import { text, tone } from '../shapes'
import { standing } from '../icons/children'
import {
  iconAt,
  withOpacity,
  pathThrough,
  subtitles,
  meadow,
  mix,
  progress,
  gradientBackground,
  spring,
  placeDrawing,
  ellipsePoints,
  room,
  scenes,
  smoothCurve,
  sway,
  mirroredIcon,
  caption,
  type Video,
  type Point,
} from './helpers'

/**
 * Drawn around its own origin, then placed and scaled. The side and top circles take slightly
 * different tones of the one colour, so passing a single colour is enough to keep the leaves
 * apart.
 */
const bush = (x: number, y: number, size: number, colour = '#4f9d55') =>
  placeDrawing(
    `<circle cx="-60" cy="0" r="58" fill="${colour}"/><circle cx="58" cy="4" r="62" fill="${tone(colour, -0.08)}"/><circle cy="-34" r="70" fill="${tone(colour, 0.08)}"/><rect x="-110" y="0" width="220" height="62" rx="30" fill="${colour}"/>`,
    x,
    y,
    size,
  )
/**
 * The text size is fixed at 60 and the balloon is 320 wide, so the content has to stay short. The
 * tail points down and to the left of the centre.
 */
const bubble = (content: string, x: number, y: number, size: number) =>
  placeDrawing(
    `<path d="M-130-60H130Q160-60 160-30V30Q160 60 130 60H-20L-60 104L-66 60H-130Q-160 60-160 30V-30Q-160-60-130-60Z" fill="#fff"/>${text(content, 0, 22, 60, '#e8714f', 'text-anchor="middle" font-weight="700"')}`,
    x,
    y,
    size,
  )

/**
 * Unlike the bush, this is written directly in picture coordinates and goes into the farm's fixed
 * background. It ends at about x 316, and the fence posts there begin at 330.
 */
const barn =
  '<path d="M60 640V430L180 340L300 430V640Z" fill="#d9534a"/><path d="M44 440L180 330L316 440" stroke="#8a3230" stroke-width="20" fill="none" stroke-linecap="round"/><rect x="130" y="510" width="100" height="130" fill="#fff4e4"/><path d="M130 510L230 640M230 510L130 640" stroke="#d9534a" stroke-width="10"/>'

/**
 * Four lines of a classical poem, each with the name of an icon. Row order sets both the height of
 * a verse on the page and the moment it appears.
 */
const GOOSE: [string, string][] = [
  ['鹅，鹅，鹅', 'goose'],
  ['曲项向天歌', 'musical-notes'],
  ['白毛浮绿水', 'feather'],
  ['红掌拨清波', 'water-wave'],
]

/** Ancient pictographs and their modern characters. */
const SIGNS: [written: string, drawn: string, line: string, colour: string][] = [
  [
    '日',
    `<circle r="110" fill="none" stroke="currentColor" stroke-width="20"/><circle r="16" fill="currentColor"/>`,
    '太阳圆圆，中间一点',
    '#f2a03f',
  ],
  [
    '月',
    '<path d="M50-120C-110-80-110 80 50 120C-6 60-6-60 50-120ZM-34-26v52" fill="none" stroke="currentColor" stroke-width="20" stroke-linecap="round" stroke-linejoin="round"/>',
    '月亮弯弯，像小船',
    '#7d8fd8',
  ],
  [
    '山',
    '<path d="M-140 90L-90-10L-50 50L0-110L50 50L90-10L140 90Z" fill="none" stroke="currentColor" stroke-width="20" stroke-linejoin="round"/>',
    '三座山峰，中间最高',
    '#5f9e62',
  ],
  [
    '水',
    '<path d="M0-120Q-30-60 0 0T0 120M-70-70Q-90-30-66 10M-66 50Q-90 80-70 110M70-70Q90-30 66 10M66 50Q90 80 70 110" fill="none" stroke="currentColor" stroke-width="20" stroke-linecap="round"/>',
    '河水弯弯，水花两边',
    '#3f97cf',
  ],
]

/**
 * Each function returns an outline around the origin for a given size, and the caller closes it.
 * For the half circle the closing line is the flat edge. At size 120 the triangle has its tip at
 * -132 and its base at 108, with corners 138 to either side.
 */
const FORMS: [line: string, points: (size: number) => Point[], thing: string][] = [
  ['圆圆的，像什么？', (size) => ellipsePoints(0, 0, size), 'cookie'],
  [
    '方方的，像什么？',
    (size) => [
      [-size, -size],
      [size, -size],
      [size, size],
      [-size, size],
    ],
    'wrapped-gift',
  ],
  [
    '三角形，像什么？',
    (size) => [
      [0, -size * 1.1],
      [size * 1.15, size * 0.9],
      [-size * 1.15, size * 0.9],
    ],
    'pizza',
  ],
  ['半个圆，像什么？', (size) => ellipsePoints(0, -size * 0.4, size * 1.2, size * 1.2, 0, 180), 'watermelon'],
]

/**
 * Rows are matched by position with the players listed in the band entry, and the same position
 * sets when the pair enters and when its caption shows.
 */
const BAND: [thing: string, line: string][] = [
  ['drum', '小鼓：咚咚咚'],
  ['trumpet', '小号：嘀嘀嗒'],
  ['violin', '小提琴：吱呀呀'],
  ['bell', '铃铛：叮铃铃'],
]

/**
 * For entries using scenes, the rounds have to fit within seconds: the farm's five rounds of 3.1
 * take 15.5 of 16, and the four rounds of 3.8 in signs and shapes take 15.2 of 16.
 */
export const games: Record<string, Video> = {
  farm: {
    seconds: 16,
    cover: 2.4,
    tune: 'farm',
    background: `${meadow()}${barn}${repeat(7, (post) => `<path d="M${330 + post * 36} 560v90" stroke="#fff" stroke-width="13" stroke-linecap="round"/>`)}<path d="M310 585H560M310 620H560" stroke="#fff" stroke-width="11"/>`,
    play: scenes(
      ...(
        [
          ['cow', '哞——', '是奶牛！'],
          ['ewe', '咩——', '是绵羊！'],
          ['duck', '嘎嘎嘎', '是鸭子！'],
          ['rooster', '喔喔喔', '是公鸡！'],
          ['pig', '哼哼哼', '是小猪！'],
        ] as const
      ).map(([who, sound, answer]): [number, (time: number) => string] => [
        3.1,
        (time) =>
          `${iconAt(who, mix(700, 280, progress(time, 1.2, 1.8)), 740 - (time > 1.8 ? Math.abs(sway(time, 7)) * 30 : 0), 250)}${bubble(sound, 270, 400, spring(time, 0.1))}${subtitles(
            time,
            [
              [0, '猜猜谁在叫？'],
              [1.5, answer],
            ],
          )}`,
      ]),
    ),
  },

  hiding: {
    seconds: 15,
    cover: 12,
    tune: 'brothers',
    background: meadow('#bfe6ee', '#fff9e6'),
    play(time) {
      // The last number is the moment of discovery. It matches the start of the caption naming the
      // animal, so the two must be changed together.
      const found: [who: string, x: number, y: number, from: number][] = [
        ['rabbit-face', 130, 620, 3],
        ['fox', 400, 590, 5.6],
        ['panda', 270, 740, 8.2],
      ]
      // Before its moment an animal only bobs by 12 around a peek of 34; afterwards the spring
      // adds 110. The rabbit's centre thus goes from about 626 up to 516, clear of its bush. Each
      // bush directly follows its animal in the string, which is what hides it.
      return `${found
        .map(([who, x, y, from], index) => {
          const peek = time < from ? 34 + sway(time, 2.4, index * 2) * 12 : 34 + spring(time, from) * 110
          return (
            iconAt(who, x, y - peek + 40, 150, time > from ? sway(time, 5, index) * 7 : 0) +
            bush(x, y + 30, 0.95, ['#4f9d55', '#5cab52', '#438f57'][index])
          )
        })
        .join(
          '',
        )}${time > 11 ? repeat(3, (heart) => iconAt('sparkles', 130 + heart * 140, 440 + (heart % 2) * 40, 60 * spring(time, 11 + heart * 0.2))) : ''}${subtitles(
        time,
        [
          [0, '躲猫猫，谁藏起来了？'],
          [3, '长耳朵，是小兔！'],
          [5.6, '红尾巴，是小狐狸！'],
          [8.2, '黑眼圈，是大熊猫！'],
          [11, '都找到啦，再来一次'],
        ],
        { size: 44 },
      )}`
    },
  },

  train: {
    seconds: 15,
    cover: 11.6,
    tune: 'row',
    background: `${meadow('#b5e0f3', '#fdf7df')}<path d="M0 742H540" stroke="#7a5a48" stroke-width="10"/>${repeat(16, (sleeper) => `<rect x="${sleeper * 36}" y="746" width="20" height="24" fill="#8d6748"/>`)}`,
    play(time) {
      const riders = ['monkey-face', 'pig-face', 'tiger-face', 'koala']
      // The engine is at the left end, so the train travels leftwards: in from the right by 2.6,
      // at rest until 13, then away. The departure is timed to 16 although the entry lasts 15, so
      // the picture ends while the train is still moving.
      const roll = mix(470, -60, progress(time, 0.2, 2.6)) - progress(time, 13, 16) * 900
      const cars = riders.map((who, index) => {
        const x = 210 + index * 122
        // Riders board 2.2 seconds apart, at 3, 5.2, 7.4 and 9.6, the same times as their
        // captions.
        const board = progress(time, 3 + index * 2.2, 3.8 + index * 2.2)
        // The rider is drawn before the carriage, so the carriage hides its lower part once it
        // drops to 640. The bobbing and the number wait until board is exactly 1, which is when
        // the rider has landed.
        return `${board ? iconAt(who, x, mix(330, 640, board) - (board === 1 ? Math.abs(sway(time, 6, index)) * 10 : 0), 96) : ''}<rect x="${x - 54}" y="668" width="108" height="54" rx="10" fill="${['#f2a03f', '#5cb85c', '#4a90e2', '#9363c9'][index]}"/><circle cx="${x - 28}" cy="728" r="17" fill="#4a4458"/><circle cx="${x + 28}" cy="728" r="17" fill="#4a4458"/><path d="M${x - 66} 704h14" stroke="#4a4458" stroke-width="8"/>${board === 1 ? text(String(index + 1), x, 710, 40, '#fff', 'text-anchor="middle" font-weight="700"') : ''}`
      })
      const puffs = repeat(4, (puff) => {
        // The four puffs are a quarter of a cycle apart, which keeps the smoke even. Each has
        // faded to nothing when it wraps back to the chimney.
        const part = (time * 0.7 + puff / 4) % 1
        return `<circle cx="${96 + part * 70}" cy="${560 - part * 130}" r="${12 + part * 26}" fill="#fff" opacity="${(0.9 - part * 0.9).toFixed(2)}"/>`
      })
      const engine = `${puffs}<path d="M40 590h100v132H20v-60Z" fill="#e8515f"/><rect x="76" y="606" width="46" height="44" rx="6" fill="#dff2fb"/><rect x="30" y="580" width="28" height="50" fill="#4a4458"/><circle cx="52" cy="728" r="20" fill="#4a4458"/><circle cx="112" cy="728" r="20" fill="#4a4458"/>`
      // At rest the offset is 10, so the last carriage ends at 10 + 630 * 0.84 = 539.2, just
      // inside the 540 width. The carriage wheels reach 116 + 745 * 0.84 = 741.8, level with the
      // rail at 742. Changing the scale means working out both offsets again.
      return `${placeDrawing(engine + cars.join(''), roll + 70, 116, 0.84)}${subtitles(
        time,
        [
          [0, '呜——火车进站了'],
          [3, '一号车厢，小猴上车'],
          [5.2, '二号车厢，小猪上车'],
          [7.4, '三号车厢，老虎上车'],
          [9.6, '四号车厢，考拉上车'],
          [12.2, '坐稳了，出发！'],
        ],
        { size: 42 },
      )}`
    },
  },

  race: {
    seconds: 16,
    cover: 6,
    tune: 'joy',
    background: `${meadow('#c3e7f2', '#fff6da')}<path d="M0 800C160 760 380 830 540 790V880C380 920 160 850 0 890Z" fill="#e8c995"/>`,
    play(time) {
      // Runs to 330, stays there through the nap, then sets off again at 12. Neighbouring pieces
      // share the value 330, so the hare does not jump where they meet.
      const hare =
        time < 4 ? mix(60, 330, progress(time, 1, 3.4)) : time < 12 ? 330 : mix(330, 420, progress(time, 12, 14.6))
      // A steady pace, clamped by hand so the tortoise waits until 1 and stops at 12.6. It passes
      // the sleeping hare's 330 at about 9.3 and reaches 440 before the hare has got far.
      const tortoise = mix(50, 440, Math.min(1, Math.max(0, (time - 1) / 11.6)))
      const asleep = time > 4 && time < 12
      // The hare hops only while awake and after the start. The medal comes at 12.8, just after
      // the tortoise arrives, and is placed above its final position.
      return `${iconAt('chequered-flag', 480, 690, 130)}${mirroredIcon('rabbit', hare, 700 - (asleep || time < 1 ? 0 : Math.abs(sway(time, 11)) * 60), 130)}${asleep ? iconAt('zzz', hare + 50, 620 - ((time * 20) % 30), 60) : ''}${mirroredIcon('turtle', tortoise, 820 + sway(time, 8) * 3, 130)}${time > 12.8 ? iconAt('1st-place-medal', tortoise, 700, 100 * spring(time, 12.8)) : ''}${subtitles(
        time,
        [
          [0, '预备，跑！'],
          [2, '小兔跑得快'],
          [4.2, '“我先睡一会儿”'],
          [7.4, '小乌龟，一步一步走'],
          [12.6, '小乌龟赢了！'],
        ],
      )}`
    },
  },

  ducklings: {
    seconds: 14,
    cover: 10,
    tune: 'lamb',
    background: `${gradientBackground('#bfe7ee', '#f6fbe9')}<path d="M0 470C180 420 360 500 540 450V960H0Z" fill="#8cc97a"/><path d="M0 620C180 590 360 640 540 610V960H0Z" fill="#5fb3d9"/>`,
    play(time) {
      // The first duckling counts at 1.6 and another every 1.7 seconds: at 5.5, 3.9 / 1.7 is about
      // 2.29, so the count is 3. The limits give 0 before the first and 5 after the last.
      const count = Math.min(5, Math.max(0, Math.floor((time - 1.6) / 1.7) + 1))
      // Uses the same 1.6 and 1.7 as the count, so a duckling drops in just as the number changes.
      // Each falls 170 in half a second, and from 11 on the row drifts left at 40 a second.
      const row = repeat(5, (place) => {
        const from = 1.6 + place * 1.7
        return time > from
          ? iconAt(
              'baby-chick',
              220 + place * 62 - (time > 11 ? (time - 11) * 40 : 0),
              716 + sway(time, 3, place) * 9 - (1 - progress(time, from, from + 0.5)) * 170,
              68,
            )
          : ''
      })
      // The mother uses the same drift as the row, so the gaps between them hold; by 14 they have
      // all moved 120. The number's spring is timed from the latest arrival, so it pops again at
      // each count, and nothing is shown while the count is 0.
      return `${iconAt('duck', 110 - (time > 11 ? (time - 11) * 40 : 0), 690 + sway(time, 3) * 8, 170)}${row}${repeat(12, (wave) => `<path d="M${random(wave) * 500} ${770 + random(wave * 3) * 160}q14-10 28 0t28 0" stroke="#fff" stroke-width="4" fill="none" opacity=".6" transform="translate(${sway(time, 1, wave) * 12} 0)"/>`)}${count ? placeDrawing(text(String(count), 0, 60, 190, '#f2a03f', 'text-anchor="middle" font-weight="700" stroke="#fff" stroke-width="26" paint-order="stroke"'), 270, 400, spring(time, 1.6 + (count - 1) * 1.7)) : ''}${subtitles(
        time,
        [
          [0, '鸭妈妈，数宝宝'],
          [1.6, '一只'],
          [3.3, '两只'],
          [5, '三只'],
          [6.7, '四只'],
          [8.4, '五只，都到齐啦！'],
          [11, '排好队，游呀游'],
        ],
      )}`
    },
  },

  goose: {
    seconds: 16,
    tune: 'jasmine',
    background: `${gradientBackground('#d5ecdf', '#f9f7e6')}<path d="M0 560C180 520 360 590 540 550V960H0Z" fill="#7fc4a8"/>${repeat(16, (wave) => `<path d="M${random(wave) * 500} ${590 + random(wave * 3) * 340}q18-10 36 0t36 0" stroke="#fff" stroke-width="4" fill="none" opacity=".55"/>`)}<path d="M470-20C450 140 480 260 440 380M510-20C500 120 520 220 500 330M420-20C420 90 430 150 400 250" stroke="#6fae62" stroke-width="10" fill="none" stroke-linecap="round"/>`,
    play(time) {
      // Each verse has 3.6 seconds, so four take 14.4. The cap then holds the last line, and the
      // time test below removes the highlight for the closing moments.
      const line = Math.min(3, Math.floor(time / 3.6))
      // A verse fades in over 0.8 seconds and stays, so the poem builds up down the page. Only the
      // current line is red.
      const shown = GOOSE.map(([verse], index) =>
        withOpacity(
          caption(verse, 170 + index * 66, 46, index === line && time < 14.4 ? '#c4523f' : '#3f5a4c'),
          progress(time, index * 3.6, index * 3.6 + 0.8),
        ),
      ).join('')
      // Added to one foot and taken from the other, so the feet paddle in opposite directions.
      const paddle = sway(time, 5) * 14
      // Both ripple radii wrap every 3.75 seconds, since 150 / 40 equals 30 / 8, so a ripple keeps
      // its growth in step in both directions. Its opacity falls from 0.7 to about 0.02 by then,
      // which hides the restart.
      return `${repeat(3, (circle) => `<ellipse cx="250" cy="790" rx="${120 + ((time * 40 + circle * 50) % 150)}" ry="${24 + ((time * 8 + circle * 10) % 30)}" fill="none" stroke="#fff" stroke-width="4" opacity="${0.7 - ((time * 40 + circle * 50) % 150) / 220}"/>`)}<path d="M210 800l${-16 + paddle} 40l34 0ZM280 800l${-16 - paddle} 40l34 0Z" fill="#f2803a"/>${iconAt('swan', 250, 690 + sway(time, 2) * 8, 300, line === 1 ? -6 : 0)}${line ? iconAt(GOOSE[line][1], 430, 560 + sway(time, 2) * 14, 84) : ''}${shown}`
    },
  },

  signs: {
    seconds: 16,
    tune: 'jasmine',
    background: `${gradientBackground('#f6ead3', '#eed9b4')}<rect x="60" y="290" width="420" height="420" rx="20" fill="#fffaf0"/><path d="M60 500H480M270 290V710" stroke="#e3b7a0" stroke-width="3" stroke-dasharray="14 12"/><rect x="60" y="290" width="420" height="420" rx="20" fill="none" stroke="#c96a54" stroke-width="6"/>`,
    play: scenes(
      ...SIGNS.map(([written, drawn, line, colour]): [number, (time: number) => string] => [
        3.8,
        (time) => {
          // The two opacities always add up to 1, so the old drawing dissolves into the modern
          // character in the same place.
          const change = progress(time, 1.7, 2.3)
          // The pictographs are stroked in currentColor, so setting color on the group is what
          // tints them; the character keeps its own dark fill.
          return `${withOpacity(placeDrawing(`<g color="${colour}">${drawn}</g>`, 270, 500, 0.6 + spring(time, 0.1) * 0.6), 1 - change)}${withOpacity(text(written, 270, 610, 300, '#3d3a52', 'text-anchor="middle" font-weight="500"'), change)}${subtitles(time, [[0, line]], { size: 42 })}`
        },
      ]),
    ),
  },

  shapes: {
    seconds: 16,
    tune: 'bridge',
    background: room('#e7eefb', '#cfd9ee'),
    play: scenes(
      ...FORMS.map(([line, points, thing], index): [number, (time: number) => string] => [
        3.8,
        (time) => {
          // The outline fades out over 0.4 seconds while the matching object springs up from 1.9,
          // so the two overlap briefly.
          const change = progress(time, 1.9, 2.3)
          const colour = ['#f6b73c', '#5cb85c', '#e8714f', '#e8515f'][index]
          // The outline functions return open point lists, so the Z is needed to draw the last
          // edge, which for the half circle is its straight side.
          return `${withOpacity(placeDrawing(`<path d="M${pathThrough(points(120))}Z" fill="${colour}" stroke="#fff" stroke-width="10" stroke-linejoin="round"/>`, 270, 500, spring(time, 0.1), sway(time, 2) * 6), 1 - change)}${time > 1.9 ? iconAt(thing, 270, 500, 310 * spring(time, 1.9)) : ''}${subtitles(
            time,
            [
              [0, line],
              [2, ['像一块饼干！', '像一个礼物！', '像一块比萨！', '像一片西瓜！'][index]],
            ],
          )}`
        },
      ]),
    ),
  },

  band: {
    seconds: 14,
    cover: 11.4,
    tune: 'bells',
    background: `${gradientBackground('#5b3f7d', '#c56b82')}<path d="M0 0H540V60Q495 110 450 60Q405 110 360 60Q315 110 270 60Q225 110 180 60Q135 110 90 60Q45 110 0 60Z" fill="#d9363e"/><path d="M0 730H540V960H0Z" fill="#8a5a48"/><path d="M0 730H540" stroke="#f6c667" stroke-width="10"/>`,
    play(time) {
      // Paired by position with BAND: the bear has the drum, the cat the trumpet, the fox the
      // violin and the panda the bell.
      const players = ['bear', 'cat-face', 'fox', 'panda']
      // Players enter at 0.6, 3, 5.4 and 7.8, and each stands still until then. The instrument
      // follows 0.2 later and is drawn over its player, moving with the dance at 0.6 of its
      // height. The first caption is moved to 0 so the opening is not left without text.
      return `${repeat(4, (beam) => `<path d="M${70 + beam * 134} 60L${20 + beam * 134 + sway(time, 1.4, beam) * 50} 740h110Z" fill="#fff" opacity=".09"/>`)}${players
        .map((who, index) => {
          const from = 0.6 + index * 2.4
          const [x, y] = [90 + index * 120, 650 - (index % 2) * 24]
          const dance = time > from ? Math.abs(sway(time, 6, index * 0.5)) * 22 : 0
          return `${iconAt(who, x, y - dance, 128 * spring(time, from))}${iconAt(BAND[index][0], x + 14, y + 82 - dance * 0.6, 96 * spring(time, from + 0.2), sway(time, 10, index) * 9)}`
        })
        .join(
          '',
        )}${repeat(5, (note) => (time > 1 ? iconAt(note % 2 ? 'musical-note' : 'musical-notes', 50 + note * 110, 470 - ((time * 46 + note * 67) % 230), 46, sway(time, 3, note) * 14) : ''))}${subtitles(
        time,
        [
          ...BAND.map(([, line], index): [number, string] => [index ? 0.6 + index * 2.4 : 0, line]),
          [10.4, '动物乐队，演出开始！'],
        ],
        { fill: '#fff6da', edge: '#533a74' },
      )}`
    },
  },

  kite: {
    seconds: 13,
    tune: 'joy',
    background: meadow('#9ed6f3', '#f4fbf2'),
    play(time) {
      // One value drives the climb, the sideways swing and the slack in the line, so they stay in
      // step.
      const high = progress(time, 2, 8)
      // The swing is multiplied by high, so the kite hardly strays sideways near the ground and
      // moves by up to 46 once it is up.
      const [x, y] = [mix(230, 330, high) + sway(time, 1.3) * 46 * high, mix(660, 330, high) + sway(time, 1.9) * 20]
      // The line runs from the child's hand at 174, 628 to the kite's centre. Its middle point
      // starts at 730, below both ends, so the line sags, and moves to 620 as the kite climbs,
      // which draws it tighter. The hand is listed first explicitly so the path begins there.
      const string = pathThrough([
        [174, 628],
        ...smoothCurve([
          [174, 628],
          [mix(160, 190, high), mix(730, 620, high)],
          [x, y],
        ]),
      ])
      // Knots hang 26 apart from the kite's current position, each with its own phase, so the tail
      // ripples while following every move.
      const tail = (knot: number) =>
        `<path d="M${x - 20 - knot * 4 + sway(time, 4, knot) * 10} ${y + 60 + knot * 26}l-14-8v16l28-16v16Z" fill="${['#f6b73c', '#5cb85c', '#4a90e2'][knot % 3]}"/>`
      // Line and tail come before the kite in the string, so their ends are tucked behind it. Each
      // gust travels from -120 to 640 and so enters and leaves outside the picture.
      return `<path d="M${string}" stroke="#fff" stroke-width="4" fill="none"/>${repeat(5, tail)}${placeDrawing('<path d="M0-90L66 0L0 70L-66 0Z" fill="#e8515f"/><path d="M0-90L66 0H0Z" fill="#f6b73c"/><path d="M0 70L-66 0H0Z" fill="#4a90e2"/><path d="M0-90V70M-66 0H66" stroke="#fff" stroke-width="5"/>', x, y, 1, sway(time, 1.9) * 12)}${placeDrawing(standing('boy-light', '#4c9bf5', 1).content, 20, 516 - (time > 1 && time < 5 ? Math.abs(sway(time, 8)) * 18 : 0), 0.45)}${time < 9 ? repeat(3, (gust) => `<path d="M${-120 + ((time * 200 + gust * 240) % 760)} ${360 + gust * 90}h70q24 0 20-20" stroke="#fff" stroke-width="7" fill="none" stroke-linecap="round" opacity=".7"/>`) : ''}${subtitles(
        time,
        [
          [0, '风来了，拉着线跑'],
          [3, '松一松线，它飞高'],
          [6.4, '拉一拉线，它不掉'],
          [9.6, '飞得比小鸟还高！'],
        ],
      )}`
    },
  },

  ladybird: {
    seconds: 13,
    cover: 9.4,
    tune: 'bee',
    background: `${gradientBackground('#dff0c8', '#b5db92')}<path d="M-20 900C160 560 380 420 560 330L560 700C420 740 200 800 60 980Z" fill="#5fae5a"/><path d="M0 930C200 640 380 530 560 480" stroke="#4a9350" stroke-width="12" fill="none"/>`,
    play(time) {
      // One spot on the middle line, then three mirrored pairs. The order is the counting order,
      // and the cap of 7 below has to match the length.
      const spots: Point[] = [
        [0, -58],
        [-52, -20],
        [52, -20],
        [-58, 40],
        [58, 40],
        [-28, 84],
        [28, 84],
      ]
      // The first spot counts at 1.2 and the seventh at 1.2 + 6 * 1.25 = 8.7, just ahead of the
      // caption at 9.
      const count = Math.min(7, Math.max(0, Math.floor((time - 1.2) / 1.25) + 1))
      // The flight starts at 11, after the number has been taken away at 10.4, and ends with the
      // entry at 13.
      const away = progress(time, 11, 13)
      // Each spot grows from the same moment at which the count reaches it, so changing 1.2 or
      // 1.25 means changing it in the count, the spots and the number. In flight the insect moves
      // from 250, 560 to 590, 200 at half size, which carries its centre past the right edge.
      return `${placeDrawing(`<path d="M-70-76q-30-40-60-34M70-76q30-40 60-34M-112 0h-44M112 0h44M-104 60l-40 24M104 60l40 24" stroke="#3d3a52" stroke-width="10" fill="none" stroke-linecap="round"/><circle cy="-96" r="56" fill="#3d3a52"/><circle cx="-20" cy="-112" r="11" fill="#fff"/><circle cx="20" cy="-112" r="11" fill="#fff"/><ellipse rx="120" ry="128" cy="20" fill="${mixColours('#e8404f', '#ff6b5e', 0.3)}"/><path d="M0-100V146" stroke="#3d3a52" stroke-width="8"/>${spots.map(([x, y], index) => `<circle cx="${x}" cy="${y + 6}" r="${(20 * spring(time, 1.2 + index * 1.25)).toFixed(1)}" fill="#3d3a52"/>`).join('')}`, 250 + away * 340, 560 - away * 360 + sway(time, 3) * 6, 1 - away * 0.5, 20 + sway(time, 2) * 4)}${count && time < 10.4 ? placeDrawing(text(String(count), 0, 50, 140, '#e8404f', 'text-anchor="middle" font-weight="700" stroke="#fff" stroke-width="22" paint-order="stroke"'), 430, 330, spring(time, 1.2 + (count - 1) * 1.25)) : ''}${subtitles(
        time,
        [
          [0, '七星瓢虫，几颗星？'],
          [2.4, '一起数一数'],
          [9, '七颗星，吃蚜虫的好帮手'],
        ],
        { size: 42 },
      )}`
    },
  },
}
