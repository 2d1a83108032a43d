/*
 * Holds short picture lessons about nature, each a background and a play function that returns the
 * SVG of one moment. A frame is worked out from its time alone: progress and spring are given
 * start times in seconds, and these match the start times in the subtitles, so a change to one
 * needs a change to the other. Films with separate stages go through scenes, where each stage has
 * its own time from 0. Drawings used more than once, such as the twig, the tree and the leaf, are
 * built around the origin and put in place by placeDrawing.
 */
import { mixColours, random, repeat } from '../scenes/landscape'
import { icon, text, tone } from '../shapes'
import {
  iconAt,
  withOpacity,
  falling,
  HEIGHT,
  subtitles,
  meadow,
  mix,
  night,
  progress,
  gradientBackground,
  spring,
  placeDrawing,
  scenes,
  sway,
  mirroredIcon,
  WIDTH,
  type Video,
} from './helpers'

/**
 * The stalk is at the origin and the tip at 1.3 times the size to the right, so a turn swings the
 * leaf around the point where it is attached.
 */
const leaf = (size: number, colour = '#6fb35c') =>
  `<path d="M0 0C${size * 0.3} ${-size * 0.5} ${size} ${-size * 0.5} ${size * 1.3} 0C${size} ${size * 0.4} ${size * 0.3} ${size * 0.4} 0 0Z" fill="${colour}"/><path d="M0 0H${size * 1.1}" stroke="${tone(colour, -0.2)}" stroke-width="4"/>`

/** Draws the moon. `phase` is 0 for new moon and 0.5 for full moon. */
function moon(phase: number, size: number) {
  // Is 1 at new moon, 0 at half moon and -1 at full moon. Its absolute value is the width of the
  // line between light and shade, its sign tells a crescent from a fuller moon.
  const edge = Math.cos(phase * 2 * Math.PI)
  const waxes = phase < 0.5
  // The first arc runs from top to bottom along the lit side, right while waxing and left after
  // that. The second returns along a narrower ellipse. At phase 0.125 it bends to the right and
  // leaves a crescent; at 0.375 it bends to the left and lights more than half.
  const lit = `M0 ${-size}A${size} ${size} 0 0 ${waxes ? 1 : 0} 0 ${size}A${Math.abs(edge) * size} ${size} 0 0 ${edge > 0 === waxes ? 0 : 1} 0 ${-size}Z`
  // The glow grows with the light, from an opacity of 0 at new moon to 0.28 at full moon.
  return `<circle r="${size * 1.5}" fill="#fff3c4" opacity="${(0.14 * (1 - edge)).toFixed(2)}"/><circle r="${size}" fill="#2a376f"/><path d="${lit}" fill="#fff0bd"/>`
}
/**
 * The position in this list is the step of the film: name 4 belongs to phase 4 / 8 and is shown
 * from second 8.
 */
const PHASES = ['新月', '蛾眉月', '上弦月', '盈凸月', '满月', '亏凸月', '下弦月', '残月']

const caterpillar = (time: number, length: number) =>
  repeat(length, (part) => {
    // Counts from the head, so the tail is drawn first and each part overlaps the one behind it.
    // The same number delays the bounce, which sends a wave along the body.
    const from = length - 1 - part
    return `<circle cx="${-from * 34}" cy="${-Math.abs(sway(time, 5, from * 0.9)) * 16}" r="26" fill="${from % 2 ? '#9bd05f' : '#7fbf4b'}"/>`
  }) +
  `<g transform="translate(8 ${-Math.abs(sway(time, 5)) * 16 - 8})"><path d="M-6-24q-8-26-18-30M10-24q6-26 18-28" stroke="#5b8a36" stroke-width="5" fill="none" stroke-linecap="round"/><circle r="31" fill="#f2b84b"/><circle cx="6" cy="-6" r="5" fill="#3d3a52"/><circle cx="20" cy="-6" r="5" fill="#3d3a52"/><path d="M4 8q9 9 18 0" stroke="#3d3a52" stroke-width="4" fill="none" stroke-linecap="round"/></g>`
/**
 * Each of the four butterfly scenes draws the twig itself, so it fades together with its scene.
 */
const twig = `<path d="M-20 560C140 520 330 580 560 520" stroke="#8d6748" stroke-width="20" fill="none" stroke-linecap="round"/>${placeDrawing(leaf(90), 110, 536, 1, -40)}${placeDrawing(leaf(110, '#83c26b'), 400, 548, 1, 24)}`

/**
 * `size` widens the crown but leaves the height of the circles alone, so it still sits on the same
 * trunk. Tones go from 0.07 darker to 0.07 lighter in turn, which keeps the circles apart.
 */
const crown = (colour: string, size: number) =>
  [
    [0, -300, 130],
    [-96, -230, 96],
    [100, -224, 100],
    [-40, -370, 84],
    [50, -360, 90],
    [0, -200, 104],
  ]
    .map(
      ([x, y, r], index) =>
        `<circle cx="${x * size}" cy="${y}" r="${r * size}" fill="${tone(colour, ((index % 3) - 1) * 0.07)}"/>`,
    )
    .join('')
/**
 * The foot is at the origin. Placing trunk and crown at the same point therefore joins them, with
 * the foot on the ground.
 */
const trunk =
  '<path d="M-26 0C-14-90-18-160-10-230L-80-300M-8-200L70-310M0-240L6-360" stroke="#8d6748" stroke-width="26" fill="none" stroke-linecap="round"/>'

/**
 * The order matters, because the seasons film reads the colours by their positions 2 to 4.
 */
const YEAR: [name: string, line: string, sky: string, ground: string, crown: string][] = [
  ['春', '花儿开了', '#d7eff5', '#a9d692', '#f6b6c6'],
  ['夏', '树荫真凉快', '#9ed8f2', '#74b965', '#5aa95b'],
  ['秋', '叶子变黄了', '#fbe6bf', '#dcb675', '#e58a3c'],
  ['冬', '下雪啦', '#cfdcea', '#f4f7fb', '#ffffff'],
]

/**
 * Goes from the outermost band to the innermost; two films use it. The position sets the radius of
 * a band, and in the rainbow film also its start time.
 */
const RAINBOW: [name: string, colour: string, thing: string][] = [
  ['红', '#e8515f', 'strawberry'],
  ['橙', '#f28f3b', 'tangerine'],
  ['黄', '#f6cb3c', 'lemon'],
  ['绿', '#5cb85c', 'broccoli'],
  ['青', '#35b5a8', 'green-apple'],
  ['蓝', '#4a90e2', 'blueberries'],
  ['紫', '#9363c9', 'grapes'],
]

/**
 * Neighbours in this list are joined by a line, so the order is the path of the drawing. The last
 * star isn't joined to the first.
 */
const DIPPER = [
  [120, 330],
  [196, 300],
  [262, 332],
  [320, 378],
  [328, 470],
  [446, 486],
  [470, 386],
]

/**
 * The keys become file names: `apples` is written to /seed/videos/apples.mp4.
 */
export const nature: Record<string, Video> = {
  apples: {
    seconds: 14,
    tune: 'star',
    background: `${meadow()}${placeDrawing(trunk, 270, 700, 1.15)}${placeDrawing(crown('#6bb562', 1.25), 270, 700, 1.05)}`,
    play(time) {
      const hung = [
        [150, 400],
        [240, 330],
        [330, 420],
        [400, 340],
        [285, 470],
      ]
      // Places in the basket, in the order of the apples and measured from its middle.
      const inside = [-52, -18, 18, 50, 0]
      // Apple 0 falls from 1.4 to 2 seconds, and each next one two seconds later. Squaring makes
      // the fall speed up: at 1.7 seconds apple 0 has covered 0.5 ** 2 = 0.25 of the way.
      const fallen = hung.map((_, index) => Math.min(1, Math.max(0, (time - 1.4 - index * 2) / 0.6)) ** 2)
      // Comparing with exactly 1 works because the values are clamped, so an apple counts from the
      // moment it lands.
      const count = fallen.filter((part) => part === 1).length
      // Hanging apples swing, falling ones make one full turn. The last apple stops 24 pixels
      // higher than the others, on top of the middle.
      const apples = hung
        .map(([x, y], index) =>
          iconAt(
            'red-apple',
            mix(x, 270 + inside[index], fallen[index]),
            mix(y, index === 4 ? 700 : 724, fallen[index]),
            74,
            fallen[index] ? fallen[index] * 360 : sway(time, 3, index) * 5,
          ),
        )
        .join('')
      // The hedgehog starts to hop when the fifth apple is in the basket, at about 10 seconds.
      const hop = count === 5 ? Math.abs(sway(time, 6)) * 40 : 0
      // The basket is drawn after the apples and hides their lower parts. The big number springs
      // up anew at each landing, for apple 3 at 2 + 2 * 2 = 6 seconds, and is left out for the
      // fifth, which the subtitle announces.
      return `${apples}${iconAt('basket', 270, 780, 230)}${iconAt('hedgehog', 100, 810 - hop, 130)}${
        count && count < 5
          ? placeDrawing(
              text(
                String(count),
                0,
                50,
                150,
                '#e8515f',
                'text-anchor="middle" font-weight="700" stroke="#fff" stroke-width="22" paint-order="stroke"',
              ),
              430,
              640,
              spring(time, 2 + (count - 1) * 2),
            )
          : ''
      }${subtitles(time, [
        [0, '数一数，几个苹果？'],
        [2, '一个苹果'],
        [4, '两个苹果'],
        [6, '三个苹果'],
        [8, '四个苹果'],
        [10, '一共五个苹果！'],
      ])}`
    },
  },

  moon: {
    seconds: 16,
    cover: 8.6,
    tune: 'cradle',
    background: `${night()}<path d="M0 760C150 690 330 740 540 680V960H0Z" fill="#1d2a5c"/><path d="M0 850C200 790 360 860 540 800V960H0Z" fill="#131d45"/>`,
    play(time) {
      const step = Math.min(7, Math.floor(time / 2))
      // The moon rests for 1.3 seconds and then changes for 0.7. At 3.65 seconds the step is 1 and
      // its change is half done, so the phase is 1.5 / 8 = 0.1875. Step 7 has no next phase and
      // stays still.
      const phase = (step + (step < 7 ? progress(time, step * 2 + 1.3, step * 2 + 2) : 0)) / 8
      // The row of small moons shows the whole cycle, with the current one enlarged from 0.85 to
      // 1.25.
      return `${placeDrawing(moon(phase, 130), 270, 430)}${repeat(8, (place) =>
        placeDrawing(moon(place / 8, 17), 60 + place * 60, 650, place === step ? 1.25 : 0.85),
      )}${iconAt('rabbit', 250, 770, 120)}${iconAt('owl', 400, 765, 90)}${subtitles(
        time,
        PHASES.map((name, index) => [index * 2, name]),
        { size: 60, fill: '#fff3c8', edge: '#1b2760' },
      )}`
    },
  },

  butterfly: {
    seconds: 15,
    cover: 13.6,
    tune: 'bee',
    background: meadow('#c9ecef', '#fff8e2'),
    play: scenes(
      [
        3,
        (time) =>
          `${twig}${repeat(4, (egg) => `<ellipse cx="${236 + egg * 26}" cy="${534 - (egg % 2) * 8}" rx="12" ry="16" fill="#fffbe8" stroke="#e9dcae" stroke-width="3" transform="rotate(${sway(time, 9, egg) * 5} ${236 + egg * 26} 540)"/>`)}${subtitles(time, [[0, '叶子上有几颗小小的卵']], { size: 40 })}`,
      ],
      [
        4.2,
        (time) =>
          `${twig}${placeDrawing(leaf(210 * (1 - progress(time, 1.6, 4) * 0.75), '#83c26b'), 500, 500, 1, 186)}${placeDrawing(caterpillar(time, 3 + Math.floor(time)), mix(90, 300, progress(time, 0, 4)), 514)}${subtitles(time, [[0, '毛毛虫吃呀吃，长大了']], { size: 40 })}`,
      ],
      [
        3.2,
        (time) =>
          `${twig}${placeDrawing(`<path d="M0-20V10" stroke="#c9a26a" stroke-width="5"/><path d="M0 0C60 30 60 130 0 190C-60 130-60 30 0 0Z" fill="#d9b06f"/><path d="M-38 50Q0 70 38 50M-44 90Q0 112 44 90M-34 132Q0 150 34 132" stroke="#b98d4d" stroke-width="6" fill="none"/>`, 270, 560, 1, sway(time, 4) * (2 + time * 3))}${iconAt('zzz', 350, 560 - time * 14, 60)}${subtitles(time, [[0, '它把自己裹起来，睡一觉']], { size: 40 })}`,
      ],
      [
        4.6,
        (time) => {
          // Width of the butterfly, from 0.45 to 1. It doesn't reach 0, so the wings never vanish.
          const flap = 0.45 + Math.abs(sway(time, 9)) * 0.55
          const way = progress(time, 0.4, 4.4)
          // placeDrawing scales both directions alike, so the flap is put in afterwards. This
          // depends on the scale being exactly 1, which is written as `scale(1.000)`. replace
          // changes the first match, and that is the outer transform because it comes before the
          // icon.
          return `${twig}${placeDrawing(icon('butterfly', 250, '', -125, -125), 270 + sway(time, 1.8) * 120, mix(520, 360, way), 1).replace('scale(1.000)', `scale(${flap.toFixed(2)} 1)`)}${iconAt('tulip', 110, 800, 130)}${iconAt('sunflower', 420, 800, 150)}${subtitles(time, [[0, '变成蝴蝶，飞起来啦！']], { size: 42 })}`
        },
      ],
    ),
  },

  seasons: {
    seconds: 16,
    tune: 'jasmine',
    background: gradientBackground('#fff', '#fff'),
    play(time) {
      // Four seconds for each season. The limit of 3 keeps the index valid at the very end too.
      const place = Math.min(3, Math.floor(time / 4))
      const next = Math.min(3, place + 1)
      // Goes from 0 to 1 in the last 0.8 seconds of a season, for spring from 3.2 to 4, and drives
      // the change of colours.
      const turn = progress(time, place * 4 + 3.2, place * 4 + 4)
      // Winter is its own next season, so it keeps its colours instead of turning into anything.
      const colour = (part: 2 | 3 | 4) => mixColours(YEAR[place][part], YEAR[next][part], place === next ? 0 : turn)
      // This is the opacity of the crown: full in spring and summer, fading out at the end of
      // autumn and 0 in winter.
      const bare = place === 3 ? 0 : place === 2 ? 1 - turn : 1
      // Nothing falls in summer; the empty name switches the layer off.
      const fall = ['cherry-blossom', '', 'maple-leaf', 'snowflake'][place]
      // Fades in during the first 0.6 seconds of a season and out while the colours turn. Snow
      // keeps falling to the end, since no season follows.
      const loose = fall
        ? withOpacity(
            falling(time, 16, (x, y, index) => iconAt(fall, x, y, 26 + random(index) * 16, time * 40 + index * 50)),
            Math.min(progress(time, place * 4, place * 4 + 0.6), 1 - (place < 3 ? turn : 0)),
          )
        : ''
      // The second name is just a mark for summer. The drawing below replaces it with a cat and a
      // watermelon.
      const friend = ['bird', 'sleeping-face', 'chipmunk', 'snowman'][place]
      // The sky and the ground are drawn anew in each frame because their colours change, so they
      // cover the white background. The white strokes on the bare branches appear with winter.
      return `<rect width="${WIDTH}" height="${HEIGHT}" fill="${colour(2)}"/><path d="M0 720C170 660 360 740 540 690V960H0Z" fill="${colour(3)}"/>${placeDrawing(trunk, 270, 760, 1.2)}${withOpacity(placeDrawing(crown(colour(4), 1), 270, 760, 1.2), bare)}${place === 3 ? placeDrawing('<path d="M-100-306q18-16 38-4M50-318q20-14 40 0M-10-370q16-14 32 0" stroke="#fff" stroke-width="20" stroke-linecap="round" fill="none"/>', 270, 760, 1.2) : ''}${loose}${friend === 'sleeping-face' ? iconAt('cat', 400, 780, 130) + iconAt('watermelon', 130, 800, 110) : iconAt(friend, 400, 770 - Math.abs(sway(time, 4)) * 14, 130)}${placeDrawing(text(YEAR[place][0], 0, 0, 110, '#fff', 'text-anchor="middle" font-weight="700" stroke="#3d3a52" stroke-opacity=".35" stroke-width="10" paint-order="stroke"'), 90, 250, spring(time, place * 4))}${subtitles(
        time,
        YEAR.map(([, line], season) => [season * 4 + 0.3, line]),
        { y: 240, size: 42 },
      )}`
    },
  },

  sunflower: {
    seconds: 14,
    cover: 12.6,
    tune: 'lamb',
    background: `${gradientBackground('#bfe6f7', '#fdf8e6')}<circle cx="430" cy="130" r="54" fill="#ffe58a"/><path d="M0 720H540V960H0Z" fill="#a9744a"/><path d="M0 700Q60 684 120 700T240 700T360 700T480 700T600 700V730H0Z" fill="#7fbf74"/>`,
    play(time) {
      const high = progress(time, 4, 10) * 330
      // The foot stays fixed and the swing grows upwards, from 8 to 14 to 18 pixels. The blossom
      // uses the same 18, so it stays on the tip.
      const stalk = `<path d="M270 720C${270 + sway(time, 1.4) * 8} ${720 - high / 2} ${270 + sway(time, 1.4) * 14} ${720 - high * 0.8} ${270 + sway(time, 1.4) * 18} ${720 - high}" stroke="#5b9a48" stroke-width="18" fill="none" stroke-linecap="round"/>`
      const root = progress(time, 2.4, 5)
      // The cloud and its drops are shown while the seed lies in the earth and the roots begin to
      // grow.
      const drops = time > 1.6 && time < 4.6
      // The seed falls to y 790, below the ground line. The seedling shows from 3.4 seconds and
      // gives way to the stalk once that is higher than 5 pixels. The leaves hang at 35 and 55
      // percent of the current height, so they rise with the stalk while they unfold.
      return `<g stroke="#e9d3b4" stroke-width="7" fill="none" stroke-linecap="round">${repeat(root ? 5 : 0, (index) => `<path d="M270 800q${(index - 2) * 20 * root} ${30 * root} ${(index - 2) * 34 * root} ${90 * root}"/>`)}</g><ellipse cx="270" cy="${mix(480, 790, progress(time, 0.5, 1.3))}" rx="18" ry="26" fill="#4f4238"/><path d="M270 ${mix(480, 790, progress(time, 0.5, 1.3)) - 20}v36" stroke="#f3e4cb" stroke-width="4"/>${drops ? repeat(9, (index) => iconAt('droplet', 190 + index * 20, 440 + ((time * 300 + index * 90) % 260), 26)) + iconAt('cloud', 270, 420, 200) : ''}${high > 5 ? stalk + placeDrawing(leaf(90), 276, 720 - high * 0.35, progress(time, 5, 7), -24) + placeDrawing(leaf(90), 266, 720 - high * 0.55, progress(time, 6, 8), 204) : time > 3.4 ? iconAt('seedling', 270, 700, 90 * spring(time, 3.4)) : ''}${time > 9 ? iconAt('sunflower', 270 + sway(time, 1.4) * 18, 720 - high, 250 * spring(time, 9), sway(time, 1.4) * 6) : ''}${time > 11 ? iconAt('honeybee', mix(-60, 400, progress(time, 11, 12.5)), 330 + sway(time, 7) * 16, 80) : ''}${subtitles(
        time,
        [
          [0, '种下一颗小种子'],
          [1.8, '喝饱水'],
          [4, '长出根，长出叶'],
          [7, '越长越高'],
          [9.6, '向日葵开花啦！'],
        ],
      )}`
    },
  },

  rain: {
    seconds: 15,
    cover: 13.6,
    tune: 'row',
    background: `${gradientBackground('#a8dcf4', '#f2f9f2')}<path d="M0 560L150 400L280 560L380 450L540 600V760H0Z" fill="#9cc7a4"/><path d="M0 690H540V960H0Z" fill="#4aa3d6"/>${repeat(16, (wave) => `<path d="M${random(wave) * 500} ${710 + random(wave * 3) * 230}q14-10 28 0t28 0" stroke="#fff" stroke-width="4" fill="none" opacity=".5"/>`)}`,
    play(time) {
      // The second factor turns the cloud white again: grey rises from 5.5 to 7.5 seconds and
      // returns to 0 between 11 and 12.
      const grey = progress(time, 5.5, 7.5) * (1 - progress(time, 11, 12))
      const size = progress(time, 3.2, 6)
      // The cloud moves left by 100 pixels. The rain takes its x from the same value and so stays
      // below it.
      const drift = mix(330, 230, progress(time, 5, 8))
      const cloudColour = mixColours('#ffffff', '#8fa3ba', grey)
      // The stages follow each other: vapour until 6 seconds, rain from 7 to 11.6, then the
      // rainbow. The cloud is drawn after the rain, so the drops, which start at y 430, come out
      // from behind its lower edge.
      return `${iconAt('sun-with-face', 110, 330, 150 + sway(time, 3) * 6, time * 10)}${
        time < 6
          ? repeat(12, (index) => {
              const part = (time * 0.5 + random(index)) % 1
              return withOpacity(
                `<path d="M${150 + index * 28} ${mix(700, 420, part)}q10-14 0-28t0-28" stroke="#fff" stroke-width="7" fill="none" stroke-linecap="round"/>`,
                (1 - part) * progress(time, 0.8, 1.6) * (1 - progress(time, 5, 6)),
              )
            })
          : ''
      }${time > 7 && time < 11.6 ? repeat(26, (index) => `<path d="M${drift - 130 + random(index) * 270} ${430 + ((time * 420 + random(index * 3) * 300) % 290)}v24" stroke="#3f8fce" stroke-width="6" stroke-linecap="round"/>`) : ''}${time > 11.6 ? withOpacity('<g fill="none" stroke-width="20" transform="translate(270 700)">' + RAINBOW.map(([, colour], band) => `<path d="M${-250 + band * 18} 0A${250 - band * 18} ${250 - band * 18} 0 0 1 ${250 - band * 18} 0" stroke="${colour}"/>`).join('') + '</g>', 0.85 * progress(time, 11.6, 12.8)) : ''}${withOpacity(placeDrawing(`<path d="M-110 40a40 40 0 0 1 26-66a70 70 0 0 1 126-14a54 54 0 0 1 76 80Z" fill="${cloudColour}"/>`, drift, 390, size * 1.25), 1 - progress(time, 11, 12.4))}${iconAt('duck', 380 + sway(time, 1) * 30, 740, 110)}${subtitles(
        time,
        [
          [0, '太阳晒着大海'],
          [2, '水变成看不见的水汽'],
          [4.4, '升到天上，变成云'],
          [7.2, '云太重了，下雨啦！'],
          [11.8, '雨停了，彩虹来了'],
        ],
        { size: 42 },
      )}`
    },
  },

  frog: {
    seconds: 14,
    cover: 13,
    tune: 'bee',
    background: `${gradientBackground('#9fd9d6', '#3f9aa5')}${repeat(7, (pad) => placeDrawing('<path d="M0 0L47-12A50 36 0 1 0 47 12Z" fill="#5fae5a"/>', [60, 470, 90, 480, 40, 500, 290][pad], [300, 330, 800, 840, 600, 580, 880][pad], 1 + random(pad) * 0.5, pad * 40))}`,
    // The tadpole needs the time of the whole film for its tail, so the scenes are put together
    // again in each frame and called at once with that time.
    play(time) {
      // `legs` above 0 draws the hind pair, longer with the value, and above 1 adds the front
      // pair. The body turns from dark to green on the way to 2. `tail` goes from 1 for a full
      // tail down to 0. `x` also shifts the beat of the tail, so a swarm doesn't wag in step.
      const tadpole = (x: number, y: number, legs: number, tail: number) =>
        placeDrawing(
          `<path d="M-30 0C${-60 - tail * 60} ${sway(time, 9, x) * 24} ${-80 - tail * 70} ${-sway(time, 9, x) * 24} ${-40 - tail * 130} ${sway(time, 9, x) * 14}" stroke="#3c4a3f" stroke-width="${10 + tail * 12}" fill="none" stroke-linecap="round"/>${legs > 0 ? `<path d="M-20 34l-26 ${24 * legs}l24 6M-20-34l-26-${24 * legs}l24-6" stroke="#4d6b45" stroke-width="12" fill="none" stroke-linecap="round"/>` : ''}${legs > 1 ? '<path d="M26 32l14 26l18-6M26-32l14-26l18 6" stroke="#4d6b45" stroke-width="11" fill="none" stroke-linecap="round"/>' : ''}<ellipse rx="52" ry="42" fill="${mixColours('#3c4a3f', '#6fae54', Math.min(1, legs / 2))}"/><circle cx="26" cy="-16" r="8" fill="#fff"/><circle cx="26" cy="16" r="8" fill="#fff"/><circle cx="28" cy="-16" r="4" fill="#222"/><circle cx="28" cy="16" r="4" fill="#222"/>`,
          x,
          y,
        )
      // Each stage begins with the legs and tail the one before ended with: legs 1, then 2, and
      // tail 0.7. The two stages of 2.8 seconds swim until 3, which is the end of their fade-out,
      // so the movement doesn't stop in view.
      return scenes(
        [
          3,
          (own) =>
            `${repeat(6, (index) => tadpole(((own * 70 + index * 90) % 640) - 50, 370 + index * 64 + sway(own, 3, index) * 16, 0, 1))}${subtitles(own, [[0, '小蝌蚪，找妈妈']])}`,
        ],
        [
          2.8,
          (own) =>
            `${tadpole(mix(180, 340, progress(own, 0, 3)), 500, spring(own, 0.5), 1)}${subtitles(own, [[0, '先长出后腿']])}`,
        ],
        [
          2.8,
          (own) =>
            `${tadpole(mix(180, 340, progress(own, 0, 3)), 500, 1 + spring(own, 0.5), 0.7)}${subtitles(own, [[0, '再长出前腿']])}`,
        ],
        [
          2.4,
          (own) =>
            `${tadpole(mix(200, 320, progress(own, 0, 3)), 500, 2, 0.7 * (1 - progress(own, 0.4, 2)))}${subtitles(own, [[0, '尾巴不见了']])}`,
        ],
        [
          3.4,
          (own) =>
            `${placeDrawing('<path d="M0 0L122-28A130 80 0 1 0 122 28Z" fill="#5fae5a"/>', 250, 640, 1.3)}${iconAt('frog', 250, 560 - Math.abs(sway(own, 4)) * 90, 220)}${subtitles(own, [[0, '呱呱！变成小青蛙了']])}`,
        ],
      )(time)
    },
  },

  rainbow: {
    seconds: 16,
    cover: 15,
    tune: 'joy',
    background: meadow('#bfe7f8', '#fffaf0'),
    // Each band is one dash that grows along the half circle, followed by a gap as long as the
    // whole arc so that no second dash appears. The outer arc is about 785 long; halfway the dash
    // is 393. Radii shrink by 27, the width of the stroke, so the bands touch. Band 1 starts at
    // 2.9 seconds and its fruit springs up at 3.5.
    play: (time) =>
      `<g fill="none" stroke-width="27" transform="translate(270 690)">${RAINBOW.map(([, colour], band) => {
        const radius = 250 - band * 27
        const long = Math.PI * radius
        const part = progress(time, 1 + band * 1.9, 2.2 + band * 1.9)
        return part
          ? `<path d="M${-radius} 0A${radius} ${radius} 0 0 1 ${radius} 0" stroke="${colour}" stroke-dasharray="${(long * part).toFixed(0)} ${long.toFixed(0)}"/>`
          : ''
      }).join('')}</g>${RAINBOW.map(([, , thing], place) =>
        iconAt(
          thing,
          66 + place * 68,
          780 - (time > 14.2 ? Math.abs(sway(time, 6, place)) * 30 : 0),
          66 * spring(time, 1.6 + place * 1.9),
        ),
      ).join('')}${subtitles(
        time,
        [
          [0, '彩虹有几种颜色？'],
          ...RAINBOW.map(([name], place): [number, string] => [1.3 + place * 1.9, `${name}色`]),
          [14.4, '红橙黄绿青蓝紫'],
        ],
        { y: 250, size: 54 },
      )}`,
  },

  dipper: {
    seconds: 13,
    cover: 8.8,
    tune: 'star',
    background: `${night('#0f1a4a', '#46589f')}<path d="M0 800L110 720L220 800L360 690L540 810V960H0Z" fill="#131d45"/>`,
    play(time) {
      // The stars light up 0.9 seconds apart. Before that they are drawn at a quarter of their
      // size, so the figure can already be guessed.
      const lit = DIPPER.map((_, index) => spring(time, 1 + index * 0.9))
      // Leaving out the first star makes `index` point to the one before, where the line starts.
      // The line to star 1 starts at 1.9 seconds, just when that star lights up, and takes 0.7
      // seconds.
      return `${DIPPER.slice(1)
        .map(([x, y], index) => {
          const part = progress(time, 1.9 + index * 0.9, 2.6 + index * 0.9)
          const [fromX, fromY] = DIPPER[index]
          return part
            ? `<path d="M${fromX} ${fromY}L${mix(fromX, x, part)} ${mix(fromY, y, part)}" stroke="#ffe9a8" stroke-width="5" opacity=".7" stroke-linecap="round"/>`
            : ''
        })
        .join(
          '',
        )}${DIPPER.map(([x, y], index) => iconAt('star', x, y, (44 + sway(time, 4, index) * 5) * Math.max(0.25, lit[index]))).join('')}${time > 9 ? withOpacity(iconAt('bowl-with-spoon', 410, 620, 110), progress(time, 9, 9.6)) : ''}${iconAt('tent', 130, 810, 150)}${iconAt('bear', 290, 820, 120)}${iconAt('fire', 400, 840, 70 + sway(time, 11) * 4)}${subtitles(
        time,
        [
          [0, '找一找天上的星星'],
          [2, '一颗一颗连起来'],
          [7.6, '像一把大勺子！'],
          [10, '它叫北斗七星'],
        ],
        { fill: '#fff3c8', edge: '#17225a' },
      )}`
    },
  },

  chick: {
    seconds: 12,
    cover: 9.4,
    tune: 'lamb',
    background: meadow('#fbe9c4', '#fffaf0', '#cfe3a0', '#9fca72'),
    play(time) {
      // The egg trembles in the last 0.8 seconds of each two, at 3.5 but not at 3, and is still
      // from second 6, when it opens.
      const shake = time < 6 ? sway(time, 16) * (time % 2 > 1.2 ? 7 : 0) : 0
      const crack = progress(time, 2.4, 5.6)
      const open = progress(time, 6, 6.6)
      // Both halves run through the same zigzag points, so the closed egg shows no gap. A change
      // to one edge has to be made in the other too.
      const egg = (upper: boolean) =>
        upper
          ? '<path d="M-112 20C-108-90-60-170 0-170S108-90 112 20L80-6L46 24L12-8L-24 24L-58-6L-84 22Z" fill="#fff6e2"/>'
          : '<path d="M-112 20L-84 22L-58-6L-24 24L12-8L46 24L80-6L112 20C112 96 66 140 0 140S-112 96-112 20Z" fill="#fdeccb"/>'
      // The chick is drawn before the shells and seems to climb out from behind them. The upper
      // half moves 150 to the right in a bow while it turns by 130 degrees. The crack is a dash
      // that grows to 330; it shakes with the egg and goes when the egg opens.
      return `${iconAt('chicken', mix(470, 400, progress(time, 7, 8)), 620, 190)}${open ? iconAt('front-facing-baby-chick', 230, mix(640, 540, progress(time, 6.2, 7)) - (time > 8 ? Math.abs(sway(time, 7)) * 24 : 0), 190) : ''}${placeDrawing(egg(false), 230, 650, 1, shake)}${placeDrawing(egg(true), 230 + open * 150, 650 - Math.sin(open * 3.1) * 160 + open * 90, 1, shake + open * 130)}${
        open
          ? ''
          : placeDrawing(
              `<path d="M-112 20L-84 22L-58-6L-24 24L12-8L46 24L80-6L112 20" fill="none" stroke="#a98f68" stroke-width="6" stroke-dasharray="${(crack * 330).toFixed(0)} 400"/>`,
              230,
              650,
              1,
              shake,
            )
      }${subtitles(time, [
        [0, '蛋里面是谁呀？'],
        [2.4, '咔，咔，咔……'],
        [6, '小鸡出壳啦！'],
        [8.6, '叽叽，妈妈好'],
      ])}`
    },
  },

  shadow: {
    seconds: 13,
    tune: 'joy',
    background: `${gradientBackground('#bfe6f7', '#fff6de')}<path d="M0 680H540V960H0Z" fill="#a8d391"/>`,
    play(time) {
      const way = progress(time, 0.8, 11)
      // Goes from 0.93π at the left to 0.07π at the right. Halfway it is π / 2, where the sun is
      // highest, at y 310.
      const angle = Math.PI * (0.93 - way * 0.86)
      const [x, y] = [270 + Math.cos(angle) * 230, 640 - Math.sin(angle) * 330]
      // Sideways length of the shadow per unit of height. It is about 1.85 in the morning, 0 at
      // noon and -1.85 in the evening, so it points away from the sun.
      const long = -Math.cos(angle) * 1.9
      // The matrix slants a simple tree and flips it to the front at 0.42 of its height. With 1.85
      // the top of the trunk, at -150, lands about 278 to the right and 63 below the foot. Tree
      // and shadow share the point 270, 740, so they stay joined.
      return `<g transform="translate(270 740) matrix(1 0 ${(-long).toFixed(2)} -0.42 0 0)" opacity=".26"><rect x="-14" y="-150" width="28" height="150" fill="#31502f"/><ellipse cy="-170" rx="74" ry="66" fill="#31502f"/></g>${iconAt('sun-with-face', x, y, 120, sway(time, 2) * 8)}${placeDrawing('<path d="M0 0V-150" stroke="#8d6748" stroke-width="28"/><circle cy="-180" r="70" fill="#5fae5a"/><circle cx="-50" cy="-150" r="46" fill="#6bb562"/><circle cx="50" cy="-150" r="46" fill="#55a153"/>', 270, 740)}${mirroredIcon('bird', 120 + sway(time, 0.8) * 30, 420 + sway(time, 4) * 10, 70)}${subtitles(
        time,
        [
          [0, '早上，影子长长的'],
          [4.6, '中午，影子短短的'],
          [7.8, '傍晚，影子又变长了'],
          [11, '影子会跟着太阳走'],
        ],
        { size: 42 },
      )}`
    },
  },

  whale: {
    seconds: 13,
    cover: 12.6,
    tune: 'row',
    background: `${gradientBackground('#5fc0e4', '#0f5c93')}<path d="M80 0L-60 960H120L200 0ZM330 0L300 960H470L420 0Z" fill="#fff" opacity=".08"/>`,
    play(time) {
      // The bubbles are drawn outside the scenes with the time of the whole film, so they rise on
      // while the animals fade.
      const sea = (own: number) =>
        repeat(
          14,
          (index) =>
            `<circle cx="${random(index) * WIDTH}" cy="${960 - ((own * (70 + index * 5) + random(index * 5) * 960) % 1000)}" r="${4 + random(index * 3) * 9}" fill="#fff" opacity=".3"/>`,
        )
      // From the second scene on, the animal of the scene before is shown again, much smaller, as
      // a measure. The fish shrinks from 140 to 44 beside the dolphin. The three buses spring up
      // 0.4 seconds apart, from 1.6 seconds of the last scene.
      return `${sea(time)}${scenes(
        [
          3,
          (own) =>
            `${iconAt('shrimp', 270, 480 + sway(own, 3) * 10, 60)}${subtitles(own, [[0, '小虾，像手指一样长']], { size: 42 })}`,
        ],
        [
          3,
          (own) =>
            `${iconAt('tropical-fish', 270, 480 + sway(own, 3) * 10, 140)}${iconAt('shrimp', 420, 620, 34)}${subtitles(own, [[0, '小鱼，像手掌一样长']], { size: 42 })}`,
        ],
        [
          3,
          (own) =>
            `${iconAt('dolphin', 270, 470 + sway(own, 2) * 16, 280)}${iconAt('tropical-fish', 440, 670, 44)}${subtitles(own, [[0, '海豚，比爸爸还长']], { size: 42 })}`,
        ],
        [
          4,
          (own) =>
            `${iconAt('whale', mix(640, 250, progress(own, 0, 2)), 480 + sway(own, 1.6) * 12, 560)}${iconAt('dolphin', 450, 690, 50)}${repeat(3, (bus) => iconAt('bus', 105 + bus * 165, 780, 160 * spring(own, 1.6 + bus * 0.4)))}${subtitles(own, [[0.2, '蓝鲸，有三辆公交车那么长！']], { size: 36 })}`,
        ],
      )(time)}`
    },
  },

  planets: {
    seconds: 15,
    cover: 13,
    tune: 'cradle',
    background: `<rect width="540" height="960" fill="#0f1740"/>${repeat(90, (star) => `<circle cx="${random(star) * WIDTH}" cy="${random(star * 3) * 960}" r="${1 + random(star * 5) * 1.6}" fill="#fff" opacity="${0.3 + random(star * 7) * 0.6}"/>`)}`,
    play(time) {
      // Ordered from the inside out, with the pace falling as the distance grows. The order also
      // sets when a planet appears.
      const round: [name: string, far: number, size: number, colour: string, pace: number][] = [
        ['水', 92, 12, '#c9b8a4', 2.4],
        ['金', 122, 17, '#f0c67a', 1.8],
        ['地', 156, 19, '#5aa7e8', 1.4],
        ['火', 188, 15, '#e8714f', 1.1],
        ['木', 232, 34, '#e0b083', 0.8],
        ['土', 284, 28, '#e9cf95', 0.6],
        ['天王', 326, 23, '#9bdde0', 0.45],
        ['海王', 364, 23, '#5478e0', 0.35],
      ]
      // Orbits and planets use the same factors, 0.68 across and 0.9 down, so a planet stays on
      // its line. The outermost orbit reaches 364 * 0.68, about 248, and fits into the half width
      // of 270. Planet 2 appears at 1.4 + 2.6 = 4 seconds together with its subtitle, and starting
      // angles 2.1 radians apart keep them from standing in a row.
      return `<g transform="translate(270 500)">${round.map(([, far]) => `<ellipse rx="${far * 0.68}" ry="${far * 0.9}" fill="none" stroke="#fff" stroke-opacity=".16" stroke-width="2"/>`).join('')}${icon('sun-with-face', 110 + sway(time, 2) * 4, '', -56, -56)}${round
        .map(([name, far, size, colour, pace], index) => {
          const shown = spring(time, 1.4 + index * 1.3)
          const angle = time * pace * 0.7 + index * 2.1
          const [x, y] = [Math.cos(angle) * far * 0.68, Math.sin(angle) * far * 0.9]
          return placeDrawing(
            `${name === '土' ? `<ellipse rx="${size * 1.8}" ry="${size * 0.5}" fill="none" stroke="#d9bd7d" stroke-width="7" transform="rotate(-18)"/>` : ''}<circle r="${size}" fill="${colour}"/><path d="M${-size * 0.6} ${-size * 0.3}A${size * 0.7} ${size * 0.7} 0 0 1 0 ${-size * 0.68}" stroke="#fff" stroke-opacity=".6" stroke-width="4" fill="none" stroke-linecap="round"/>`,
            x,
            y,
            shown,
          )
        })
        .join('')}</g>${subtitles(
        time,
        [
          [0, '太阳的八个孩子'],
          ...round.map(([name], index): [number, string] => [
            1.4 + index * 1.3,
            index === 2 ? '地球，我们的家' : `${name}星`,
          ]),
          [12.2, '手拉手，转圈圈'],
        ],
        { fill: '#fff3c8', edge: '#0f1740', size: 50, y: 150 },
      )}`
    },
  },

  snowman: {
    seconds: 13,
    cover: 12,
    tune: 'bells',
    background: `${gradientBackground('#a9c6e4', '#eef4fb')}<path d="M0 700C160 650 380 720 540 670V960H0Z" fill="#fbfdff"/>${repeat(5, (pine) => placeDrawing('<path d="M0-120L26-66H12L34-28H-34L-12-66H-26Z" fill="#5f8f86"/><path d="M0-120L14-92Q0-84-14-92ZM-26-66L-8-72Q0-58 8-72L26-66" fill="#fff"/>', 40 + pine * 115, 700 - (pine % 2) * 16, 1 + random(pine) * 0.5))}`,
    play(time) {
      // Rolls a ball in from the left within 1.4 seconds. It makes one full turn, so its shading
      // ends the right way up. Nothing is drawn before the start.
      const ball = (from: number, y: number, size: number) => {
        const part = progress(time, from, from + 1.4)
        return part
          ? placeDrawing(
              `<circle r="${size}" fill="#fff" stroke="#d3e0ee" stroke-width="5"/><path d="M${-size * 0.5} ${size * 0.4}q${size * 0.3} ${size * 0.3} ${size * 0.7} ${size * 0.16}" stroke="#d3e0ee" stroke-width="6" fill="none" stroke-linecap="round"/>`,
              mix(-120, 270, part),
              y,
              1,
              part * 360,
            )
          : ''
      }
      // Fades a part in at a fixed place. The parts are drawn for the finished snowman and don't
      // follow the balls, so the first may come after the last ball has stopped, at 5.8 seconds.
      const dressed = (from: number, content: string) => withOpacity(content, progress(time, from, from + 0.3))
      // The largest ball comes first, so each smaller one overlaps the one below. The hat drops
      // from y 200, sinks a little past 345 and springs back. The snow is drawn over the whole
      // figure but below the subtitles.
      return `${ball(0.4, 750, 130)}${ball(2.4, 570, 96)}${ball(4.4, 430, 72)}${dressed(6.2, '<circle cx="246" cy="416" r="8" fill="#3d3a52"/><circle cx="296" cy="416" r="8" fill="#3d3a52"/>')}${dressed(7, '<path d="M270 430L338 446L270 452Z" fill="#f28f3b"/>')}${dressed(7.8, '<path d="M244 468q26 18 50 0" stroke="#3d3a52" stroke-width="6" fill="none" stroke-linecap="round"/>')}${dressed(8.4, '<path d="M200 492Q270 528 342 490L344 514Q270 556 198 514Z" fill="#e8515f"/><path d="M316 512l26 84h-34l-20-76Z" fill="#d43f50"/>')}${dressed(9.2, '<path d="M174 590L70 530M100 548L84 510M366 590L470 520M442 540L462 490" stroke="#8d6748" stroke-width="11" stroke-linecap="round"/>')}${time > 9.8 ? iconAt('top-hat', 270, mix(200, 345, spring(time, 9.8)), 150) : ''}${falling(time, 26, (x, y, index) => `<circle cx="${x}" cy="${y}" r="${3 + random(index) * 5}" fill="#fff" opacity=".9"/>`)}${subtitles(
        time,
        [
          [0, '滚一个大雪球'],
          [2.4, '再滚一个'],
          [4.4, '小的当脑袋'],
          [6.2, '眼睛，鼻子，嘴巴'],
          [8.4, '戴上围巾和帽子'],
          [10.8, '雪人，你好呀！'],
        ],
      )}`
    },
  },
}
