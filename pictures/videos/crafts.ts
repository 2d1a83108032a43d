/*
 * Builds short animated craft lessons as SVG markup, where a play function turns a time in seconds
 * into the picture for that moment. Fixed data such as tangram corners and lace points is blended
 * between poses by time, and strings are joined from back to front, so later markup covers earlier
 * markup. Some lessons run on one clock for their whole length; others hand scenes a list of
 * lengths and drawing functions, and those functions count time from the start of their own scene.
 * No state is kept here between calls, so a moment can be drawn without drawing the ones before
 * it.
 */
import { repeat } from '../scenes/landscape'
import { icon, text, tone } from '../shapes'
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
  drawStrokes,
  smoothCurve,
  sway,
  type Video,
  type Point,
} from './helpers'

/**
 * Closes the outline with Z, so callers list the corners without repeating the first one. The text
 * in more goes into the tag unescaped and must be complete SVG attributes.
 */
const shape = (points: Point[], fill: string, more = '') =>
  `<path d="M${pathThrough(points)}Z" fill="${fill}" stroke-linejoin="round" ${more}/>`

/** Folds paper over the line from `a` to `b`. `part` goes from 0 (flat) to 1 (folded). */
function folded(points: Point[], [a, b]: [Point, Point], part: number, colour: string): string {
  // The two crease points must differ: with a equal to b the length is 0, the divisions give NaN
  // and the path is unusable.
  const long = Math.hypot(b[0] - a[0], b[1] - a[1])
  const [dx, dy] = [(b[0] - a[0]) / long, (b[1] - a[1]) / long]
  // Cosine runs from 1 through 0 to -1, which looks like paper turning in space: full width at
  // part 0, edge-on at 0.5, mirrored at 1. A linear factor would turn at an even rate and look
  // flat.
  const turn = Math.cos(part * Math.PI)
  const moved = points.map(([x, y]): Point => {
    // Projects the point on the crease direction to find its foot, the nearest point on the
    // crease. The direction has length 1, so no further division is needed.
    const along = (x - a[0]) * dx + (y - a[1]) * dy
    const [footX, footY] = [a[0] + along * dx, a[1] + along * dy]
    // Scales the distance from the crease by turn. In the first plane fold the corner (150, -210)
    // has its foot at (75, -135) on the crease from (0, -210) to (150, -60), so at part 1 it lands
    // on (0, -60), exactly on the centre line. Points on the crease stay where they are.
    return [footX + (x - footX) * turn, footY + (y - footY) * turn]
  })
  // Once turn is negative the back of the paper faces the viewer, so the fill changes to another
  // tone halfway through the fold. At that moment the flap has no width, which hides the switch.
  return shape(moved, turn < 0 ? tone(colour, 0.45) : colour, `stroke="${tone(colour, -0.15)}" stroke-width="3"`)
}
/**
 * The dashes have a fixed length and position; solid only changes their opacity, so a crease fades
 * in rather than being drawn along.
 */
const crease = (a: Point, b: Point, solid: number) =>
  withOpacity(
    `<path d="M${pathThrough([a, b])}" stroke="#fff" stroke-width="5" stroke-dasharray="14 12" stroke-linecap="round"/>`,
    solid,
  )

/**
 * The grain lines lie 150 apart, starting at y 130, and index 5 gives y 880. The string is built
 * once when the module loads and shared by several lessons.
 */
const desk = `${gradientBackground('#f6dcb9', '#eac69a')}${repeat(6, (resolution) => `<path d="M0 ${130 + resolution * 150}C180 ${100 + resolution * 150} 360 ${170 + resolution * 150} 540 ${130 + resolution * 150}" stroke="#dcb382" stroke-width="5" fill="none" opacity=".5"/>`)}`
/**
 * The sheet covers x 40 to 500 and y 270 to 790, and the cat and duck coordinates are chosen to
 * stay inside it. The desk comes first in the string, otherwise it would cover the sheet.
 */
const paper = `${desk}<rect x="40" y="270" width="460" height="520" rx="14" fill="#fffdf8"/><rect x="40" y="270" width="460" height="520" rx="14" fill="none" stroke="#e6cfa9" stroke-width="4"/>`

/**
 * One colour for the flat sheet, its flaps and the flying plane, so the paper seems to be the same
 * piece when a scene changes to the next.
 */
const PLANE = '#5aa7e8'
/**
 * Drawn around the origin with the nose at (150, -40), so that placeDrawing can move, scale and
 * tilt it. The main wing is last because it overlaps the other two parts.
 */
const flown = (size: number) =>
  `<g transform="scale(${size})"><path d="M150-40L-130 10L-40 34Z" fill="${tone(PLANE, 0.3)}"/><path d="M150-40L-40 34L-60 96Z" fill="${tone(PLANE, -0.18)}"/><path d="M150-40L-22 40L60 90Z" fill="${PLANE}"/></g>`

/** The seven pieces of a tangram, with the corners of each in every figure. */
const PIECES: { colour: string; square: Point[]; house: Point[]; boat: Point[] }[] = [
  {
    colour: '#e8515f',
    square: [
      [0, 0],
      [-2, -2],
      [-2, 2],
    ],
    house: [
      [0, -1],
      [0, -3],
      [-2, -1],
    ],
    boat: [
      [0, 0.5],
      [0, -1.5],
      [-2, 0.5],
    ],
  },
  {
    colour: '#f28f3b',
    square: [
      [0, 0],
      [2, -2],
      [-2, -2],
    ],
    house: [
      [0, -1],
      [2, -1],
      [0, -3],
    ],
    boat: [
      [0, 0.5],
      [2, 0.5],
      [0, -1.5],
    ],
  },
  {
    colour: '#f6cb3c',
    square: [
      [2, 2],
      [0, 2],
      [2, 0],
    ],
    house: [
      [0, 0],
      [1, -1],
      [-1, -1],
    ],
    boat: [
      [0.5, 1.7],
      [1.5, 0.7],
      [-0.5, 0.7],
    ],
  },
  {
    colour: '#5cb85c',
    square: [
      [0, 0],
      [1, 1],
      [1, -1],
    ],
    house: [
      [-1, 1],
      [-1, 0],
      [0, 1],
    ],
    boat: [
      [-0.5, 1.7],
      [0.5, 1.7],
      [-0.5, 0.7],
    ],
  },
  {
    colour: '#35b5a8',
    square: [
      [-1, 1],
      [0, 2],
      [-2, 2],
    ],
    house: [
      [1, 0],
      [0, 0],
      [1, -1],
    ],
    boat: [
      [-1.5, 0.7],
      [-1.5, 1.7],
      [-2.5, 0.7],
    ],
  },
  {
    colour: '#4a90e2',
    square: [
      [0, 0],
      [1, 1],
      [0, 2],
      [-1, 1],
    ],
    house: [
      [0, 0],
      [1, 0],
      [1, 1],
      [0, 1],
    ],
    boat: [
      [-1.5, 0.7],
      [-0.5, 0.7],
      [-0.5, 1.7],
      [-1.5, 1.7],
    ],
  },
  {
    colour: '#9363c9',
    square: [
      [1, 1],
      [2, 0],
      [2, -2],
      [1, -1],
    ],
    house: [
      [-1, 0],
      [0, 1],
      [0, 0],
      [-1, -1],
    ],
    boat: [
      [0.5, 1.7],
      [1.5, 1.7],
      [2.5, 0.7],
      [1.5, 0.7],
    ],
  },
]

/** Steps of tying shoelaces: seven points for each lace. */
const BOW: [line: string, left: Point[], right: Point[]][] = [
  [
    '两根鞋带，拉一拉',
    [
      [230, 470],
      [190, 500],
      [150, 540],
      [120, 590],
      [100, 640],
      [90, 690],
      [80, 740],
    ],
    [
      [310, 470],
      [350, 500],
      [390, 540],
      [420, 590],
      [440, 640],
      [450, 690],
      [460, 740],
    ],
  ],
  [
    '交叉，变成小叉叉',
    [
      [230, 470],
      [260, 500],
      [300, 540],
      [340, 590],
      [380, 640],
      [410, 690],
      [430, 740],
    ],
    [
      [310, 470],
      [280, 500],
      [240, 540],
      [200, 590],
      [160, 640],
      [130, 690],
      [110, 740],
    ],
  ],
  [
    '一根钻过去，拉紧',
    [
      [230, 470],
      [262, 492],
      [290, 506],
      [262, 520],
      [200, 570],
      [150, 640],
      [110, 710],
    ],
    [
      [310, 470],
      [278, 492],
      [250, 506],
      [278, 520],
      [340, 570],
      [390, 640],
      [430, 710],
    ],
  ],
  [
    '折出两只兔耳朵',
    [
      [230, 470],
      [262, 500],
      [180, 420],
      [110, 400],
      [120, 490],
      [230, 520],
      [150, 640],
    ],
    [
      [310, 470],
      [278, 500],
      [360, 420],
      [430, 400],
      [420, 490],
      [310, 520],
      [390, 640],
    ],
  ],
  [
    '耳朵也交叉，钻过去',
    [
      [230, 470],
      [290, 500],
      [370, 430],
      [440, 430],
      [420, 520],
      [270, 520],
      [170, 650],
    ],
    [
      [310, 470],
      [250, 500],
      [170, 430],
      [100, 430],
      [120, 520],
      [270, 520],
      [370, 650],
    ],
  ],
  [
    '拉紧，蝴蝶结系好啦！',
    [
      [230, 470],
      [266, 506],
      [170, 440],
      [80, 450],
      [110, 560],
      [262, 512],
      [190, 660],
    ],
    [
      [310, 470],
      [274, 506],
      [370, 440],
      [460, 450],
      [430, 560],
      [278, 512],
      [350, 660],
    ],
  ],
]

/**
 * The order of the rows is the order in time. In the cake lesson row index starts to fall at 0.3 +
 * index * 1.4 and is gone at 1.2 + index * 1.4, so the butter falls from 4.5 to 5.4, inside a
 * scene of 6 seconds. A fifth row would end at 6.8 and need a longer scene.
 */
const STEPS: [name: string, thing: string, line: string][] = [
  ['面粉', 'bowl-with-spoon', '倒一碗面粉'],
  ['鸡蛋', 'egg', '打两个鸡蛋'],
  ['牛奶', 'glass-of-milk', '加一杯牛奶'],
  ['黄油', 'butter', '放一块黄油'],
]

/**
 * Centred on the origin for placeDrawing. The pleats are counted from the middle one: pleat 2
 * stands upright at (0, -24), while pleats 0 and 4 stand at x -28 and 28, 12 lower, and lean
 * outwards to follow the curved top.
 */
const dumpling = `<path d="M-42 12C-40-40 40-40 42 12C20 26-20 26-42 12Z" fill="#fffaf0" stroke="#e6d2b0" stroke-width="3"/>${repeat(5, (pleat) => `<path d="M${(pleat - 2) * 14} ${-24 + Math.abs(pleat - 2) * 6}l${(pleat - 2) * 2} 12" stroke="#dcc39c" stroke-width="4" stroke-linecap="round"/>`)}`

/**
 * Where play is built from scenes, the scene lengths and seconds have to be kept in step by hand:
 * the cake has 6 + 2.6 + 3 + 4.4 = 16. The background is a separate string and is not repeated in
 * what play returns. The cover can be left out, as tangram and colours do.
 */
export const crafts: Record<string, Video> = {
  plane: {
    seconds: 17,
    cover: 14.6,
    tune: 'lamb',
    background: desk,
    // Mixes two clocks. The folding scenes count from their own start, while the subtitles use the
    // time of the whole lesson. The scenes start at 0, 2, 5, 8 and 10.6, so after the first one
    // the captions come 0.2 seconds later, at 2.2, 5.2, 8.2 and 10.8. Changing a scene length
    // means moving the later captions too.
    play(time) {
      // Half the width and the two ends of a 300 by 420 sheet around the origin. The 152 in the
      // later folds depends on these values: the second crease halves the 45 degree angle at the
      // nose, so it meets the side at -210 + 150 / tan(22.5°), about 152. Change w or top and that
      // number must be worked out again.
      const [w, top, bottom] = [150, -210, 210]
      // Shared end of the creases in the first four scenes. Because points on a crease do not
      // move, the tip stays still while the flaps turn around it.
      const nose: Point = [0, top]
      // Draws the left side (-1) before the right (1), so the right flap lies on top where they
      // meet. The callers also use the sign for timing: in the first corner fold the left flap
      // moves from 0.5 to 1.4 and the right from 1.4 to 2.3.
      const both = (draw: (side: number) => string) => draw(-1) + draw(1)
      const white = '#ffffff'
      // In the folding scenes the resting sheet is drawn without the part that moves, and that
      // part is added as a flap. If the sheet kept its corners, they would still be visible after
      // being folded away. The function returned by scenes is called at once with the time of the
      // whole lesson.
      const sheet = scenes(
        [
          2,
          (sceneTime) =>
            placeDrawing(
              `${shape(
                [
                  [-w, top],
                  [w, top],
                  [w, bottom],
                  [-w, bottom],
                ],
                PLANE,
              )}${crease([0, top], [0, bottom], progress(sceneTime, 0.8, 1.4))}`,
              270,
              520,
              spring(sceneTime, 0.1),
            ),
        ],
        [
          3,
          (sceneTime) =>
            placeDrawing(
              `${shape([nose, [w, top + w], [w, bottom], [-w, bottom], [-w, top + w]], PLANE)}${both((side) =>
                folded(
                  [nose, [side * w, top], [side * w, top + w]],
                  [nose, [side * w, top + w]],
                  progress(sceneTime, side < 0 ? 0.5 : 1.4, side < 0 ? 1.4 : 2.3),
                  PLANE,
                ),
              )}`,
              270,
              520,
            ),
        ],
        [
          3,
          (sceneTime) =>
            placeDrawing(
              `${shape([nose, [w, 152], [w, bottom], [-w, bottom], [-w, 152]], PLANE)}${both((side) =>
                folded(
                  [nose, [side * w, top + w], [side * w, 152]],
                  [nose, [side * w, 152]],
                  progress(sceneTime, side < 0 ? 0.4 : 1.3, side < 0 ? 1.3 : 2.2),
                  tone(PLANE, 0.2),
                ),
              )}`,
              270,
              520,
            ),
        ],
        [
          2.6,
          (sceneTime) =>
            placeDrawing(
              `${shape([nose, [w, 152], [w, bottom], [0, bottom]], PLANE)}${folded([nose, [-w, 152], [-w, bottom], [0, bottom]], [nose, [0, bottom]], progress(sceneTime, 0.4, 1.8), tone(PLANE, 0.25))}`,
              mix(270, 200, progress(sceneTime, 1.2, 2.2)),
              520,
            ),
        ],
        [
          6.4,
          (sceneTime) => {
            // Drives both the drift to the right and the height. The sine makes an arc: y is 560
            // at way 0, 400 at way 0.5 and 560 again at way 1.
            const way = progress(sceneTime, 1.2, 5.8)
            // The streaks wait for 1.2, the same moment at which way starts, so there is no trace
            // of speed while the plane is still on the spot. They slide left by 20 a second,
            // against the flight.
            return `${sceneTime > 1.2 ? repeat(5, (puff) => `<path d="M${60 + puff * 60 - sceneTime * 20} ${690 - puff * 60}h34" stroke="#fff" stroke-width="7" stroke-linecap="round" opacity=".6"/>`) : ''}${placeDrawing(flown(1), mix(250, 330, way) + sway(sceneTime, 2.2) * 60, 560 - Math.sin(way * Math.PI) * 160, 0.9 + spring(sceneTime, 0) * 0.2, sway(sceneTime, 2.2, 1.4) * 16 - 8)}`
          },
        ],
      )(time)
      // Added after the sheet so that the captions lie over the paper.
      return `${sheet}${subtitles(
        time,
        [
          [0, '拿一张纸，对折再打开'],
          [2.2, '两个角折到中间'],
          [5.2, '再往中间折一次'],
          [8.2, '对折'],
          [10.8, '翻出翅膀'],
          [12.4, '飞喽！'],
        ],
        { edge: white },
      )}`
    },
  },

  cat: {
    seconds: 14,
    cover: 12.6,
    tune: 'star',
    background: paper,
    // Runs on one clock for the whole lesson. The paint comes first in the result, then the
    // strokes, the eyes and the captions, so the outlines stay visible once the colour fades in
    // below them.
    play(time) {
      // Begins at 10.4, the moment the last stroke, the tail, is finished.
      const done = progress(time, 10.4, 11.4)
      // The same list is used for the pen stroke and for the fill, so paint and outline match
      // without further care.
      const face = ellipsePoints(270, 470, 130, 112)
      // The stroke from 8.9 to 9.7 repeats these seven points. Move a point in both places, or the
      // paint will no longer fit its outline.
      const body = smoothCurve([
        [200, 570],
        [160, 660],
        [170, 745],
        [270, 760],
        [370, 745],
        [380, 660],
        [340, 570],
      ])
      // Corners for the fill. The ear strokes pass through the same corners but have an extra
      // point on two sides, such as (157, 370), which gives the drawn line a slight bend. Both
      // sets must be changed together.
      const ears: Point[][] = [
        [
          [160, 410],
          [160, 330],
          [230, 368],
        ],
        [
          [310, 368],
          [380, 330],
          [380, 410],
        ],
      ]
      // The face is painted after the body and ears and hides their edges where they run under it:
      // the body starts at y 570, while the face reaches down to 582.
      const colour = withOpacity(
        `${shape(body, '#f6b15c')}${ears.map((ear) => shape(ear, '#f6b15c')).join('')}${shape(face, '#f9c27c')}<path d="M250 376v44M270 372v56M290 376v44" stroke="#d98a35" stroke-width="10" stroke-linecap="round"/><circle cx="200" cy="500" r="18" fill="#f59a8c" opacity=".6"/><circle cx="340" cy="500" r="18" fill="#f59a8c" opacity=".6"/>`,
        done,
      )
      // Shuts the eyes for 0.16 seconds in a cycle of 1.4. The check on 12 keeps blinks out of the
      // drawing and colouring; the first one after it falls at about 12.6.
      const blink = time > 12 && time % 1.4 < 0.16
      // The left eye, at x 225, grows from 5.2 and the right from 5.6. They use the pause between
      // the second ear, done at 4.5, and the mouth, which starts at 6.
      const eyes =
        time > 5.2
          ? [225, 315]
              .map((x) =>
                blink
                  ? `<path d="M${x - 14} 464h28" stroke="#4a4458" stroke-width="8" stroke-linecap="round"/>`
                  : `<circle cx="${x}" cy="464" r="${15 * spring(time, x === 225 ? 5.2 : 5.6)}" fill="#4a4458"/><circle cx="${x + 5}" cy="459" r="5" fill="#fff"/>`,
              )
              .join('')
          : ''
      // The from and to values are seconds of the whole lesson and do not overlap, so one line is
      // drawn at a time. A new stroke needs a free gap, or the later strokes, the colouring and
      // the captions have to move along with it.
      return `${colour}${drawStrokes(time, [
        { from: 0.5, to: 2.2, points: face },
        {
          from: 2.5,
          to: 3.4,
          points: [
            [160, 410],
            [157, 370],
            [160, 330],
            [195, 345],
            [230, 368],
          ],
        },
        {
          from: 3.6,
          to: 4.5,
          points: [
            [310, 368],
            [345, 345],
            [380, 330],
            [383, 370],
            [380, 410],
          ],
        },
        {
          from: 6,
          to: 6.8,
          points: [
            [240, 510],
            [255, 522],
            [270, 508],
            [285, 522],
            [300, 510],
          ],
        },
        {
          from: 7,
          to: 7.4,
          points: [
            [185, 486],
            [110, 476],
          ],
        },
        {
          from: 7.4,
          to: 7.8,
          points: [
            [185, 504],
            [112, 516],
          ],
        },
        {
          from: 7.9,
          to: 8.3,
          points: [
            [355, 486],
            [430, 476],
          ],
        },
        {
          from: 8.3,
          to: 8.7,
          points: [
            [355, 504],
            [428, 516],
          ],
        },
        {
          from: 8.9,
          to: 9.7,
          points: [
            [200, 570],
            [160, 660],
            [170, 745],
            [270, 760],
            [370, 745],
            [380, 660],
            [340, 570],
          ],
        },
        {
          from: 9.8,
          to: 10.4,
          points: [
            [376, 730],
            [440, 740],
            [460, 670],
            [430, 640],
          ],
        },
      ])}${eyes}${subtitles(time, [
        [0, '先画一个圆圆的头'],
        [2.4, '两只尖尖的耳朵'],
        [5, '眼睛，嘴巴'],
        [7, '长长的胡须'],
        [8.9, '身体和尾巴'],
        [10.6, '喵！涂上颜色'],
      ])}`
    },
  },

  duck: {
    seconds: 13,
    cover: 10,
    tune: 'brothers',
    background: paper,
    // The swimming shift is put on a group around the paint, strokes and eye. The waves and
    // captions stay outside that group, so the duck moves against still surroundings.
    play(time) {
      // Used twice: as the pen stroke of the digit and as the front part of the painted outline.
      // Its last point, (350, 590), must remain the first point of back, or the digit and the tail
      // come apart.
      const two: Point[] = [
        [190, 400],
        [230, 345],
        [300, 360],
        [310, 430],
        [250, 510],
        [180, 590],
        [260, 592],
        [350, 590],
      ]
      // Starts 0.2 seconds after the last stroke, the wing, ends at 7.2.
      const done = progress(time, 7.4, 8.4)
      // Kept at 0 until 9 so that the duck holds still while it is drawn and painted. The swimming
      // starts together with the last caption.
      const swim = time > 9 ? sway(time, 3) * 10 : 0
      const back: Point[] = [
        [350, 590],
        [420, 560],
        [430, 500],
        [380, 540],
        [290, 510],
      ]
      // Joins both lists before smoothing, so the painted edge has no corner where the digit meets
      // the tail. The point (266, 490) then leads back inside the neck, and the closing line runs
      // from there to the first point.
      return `<g transform="translate(${swim} 0)">${withOpacity(
        shape([two[0], ...smoothCurve([...two, ...back]), [266, 490]], '#ffe08a'),
        done,
      )}${drawStrokes(time, [
        { from: 0.8, to: 3.2, points: two },
        { from: 3.8, to: 5, points: back },
        {
          from: 5.2,
          to: 6.2,
          points: [
            [192, 396],
            [140, 404],
            [130, 424],
            [196, 430],
          ],
          colour: '#f28f3b',
        },
        {
          from: 6.4,
          to: 7.2,
          points: [
            [290, 560],
            [330, 580],
            [370, 550],
          ],
        },
      ])}${time > 6.2 ? '<circle cx="246" cy="384" r="10" fill="#4a4458"/>' : ''}</g>${
        time > 8.4
          ? withOpacity(
              repeat(
                4,
                (wave) =>
                  `<path d="M${80 + wave * 95} ${650 + (wave % 2) * 30 + sway(time, 3, wave) * 5}q24-18 48 0t48 0" stroke="#5aa7e8" stroke-width="8" fill="none" stroke-linecap="round"/>`,
              ),
              progress(time, 8.4, 9.2),
            )
          : ''
      }${subtitles(time, [
        [0, '写一个数字“2”'],
        [3.6, '添上翘翘的尾巴'],
        [5.2, '扁扁的嘴巴'],
        [7.4, '涂上颜色'],
        [9, '“2”像小鸭水上漂'],
      ])}`
    },
  },

  tangram: {
    seconds: 14,
    tune: 'joy',
    background: desk,
    // The corners in PIECES are in small units around the middle of a figure. Here they are
    // multiplied by 84 and moved to (270, 540), so the square, from -2 to 2, is 336 wide. A piece
    // turns around its own centre while it slides, which keeps it looking like a solid tile.
    play(time) {
      // The order is the order of the show: a move goes from figures[stage] to the next entry.
      // With three names stage may be 0 or 1 at most; a higher value would read past the end.
      const figures = ['square', 'house', 'boat'] as const
      const moving = (from: Point[], to: Point[], part: number): Point[] => {
        const middle = (points: Point[]): Point =>
          [0, 1].map((axis) => points.reduce((sum, point) => sum + point[axis], 0) / points.length) as Point
        // The centres are averages of the corners. The red triangle in the square has corners (0,
        // 0), (-2, -2) and (-2, 2), so its centre is about (-1.33, 0).
        const [a, b] = [middle(from), middle(to)]
        // Takes the direction from the centre to the first corner as the direction of the piece.
        // The corners must therefore be listed in matching order in the three figures; starting
        // one list at another corner would make the piece spin wrongly.
        const angle = (points: Point[], [x, y]: Point) => Math.atan2(points[0][1] - y, points[0][0] - x)
        // Brings the difference into the range from -180 up to 180 degrees, so a piece takes the
        // shorter way round. A difference of 270 becomes (270 + 540) % 360 - 180 = -90. Adding 3π
        // first keeps the left side positive, since % in JavaScript keeps the sign of a negative
        // number.
        const turn = ((angle(to, b) - angle(from, a) + 3 * Math.PI) % (2 * Math.PI)) - Math.PI
        return from.map(([x, y], corner) => {
          const [cos, sin] = [Math.cos(turn * part), Math.sin(turn * part)]
          const [dx, dy] = [x - a[0], y - a[1]]
          // Holds a corner position, not a time: the corner after part of the slide and part of
          // the turn.
          const sceneTime: Point = [
            mix(a[0], b[0], part) + dx * cos - dy * sin,
            mix(a[1], b[1], part) + dx * sin + dy * cos,
          ]
          // The full turn is needed as well, to find where sliding and turning alone would leave
          // this corner at the end.
          const [cosAll, sinAll] = [Math.cos(turn), Math.sin(turn)]
          const end: Point = [b[0] + dx * cosAll - dy * sinAll, b[1] + dx * sinAll + dy * cosAll]
          // Spreads the remaining error over the move, so the corner is exact at part 1 even if
          // the piece changes size or is mirrored. The red triangle has legs of 2.83 units in the
          // square and 2 in the house: its second corner would end near (0.28, -3.55), and the
          // correction brings it to (0, -3).
          return [sceneTime[0] + (to[corner][0] - end[0]) * part, sceneTime[1] + (to[corner][1] - end[1]) * part]
        })
      }
      // The switch at 5 is invisible because the house is at rest then. The last piece arrives at
      // 2.4 + 6 * 0.22 + 1 = 4.72, and the second move starts at 7. Slower pieces or a larger
      // delay between them must still fit in before 5.
      const stage = time < 5 ? 0 : 1
      // Moves the boat up to 60 to the right. It starts at 11, well after the last piece settles
      // at 9.32.
      const sail = progress(time, 11, 14) * 60
      // The waves come before the pieces in the string, so the boat floats in front of them.
      return `${
        time > 9.4
          ? withOpacity(
              repeat(
                3,
                (wave) =>
                  `<path d="M-20 ${690 + wave * 34}q40-26 80 0t80 0t80 0t80 0t80 0t80 0t80 0" transform="translate(${sway(time, 2, wave) * 14} 0)" stroke="#5aa7e8" stroke-width="12" fill="none" opacity="${0.9 - wave * 0.25}"/>`,
              ),
              progress(time, 9.4, 10),
            )
          : ''
      }${PIECES.map((piece, index) => {
        const [from, to] = [piece[figures[stage]], piece[figures[stage + 1]]]
        const start = (stage ? 7 : 2.4) + index * 0.22
        const part = progress(time, start, start + 1)
        const points = moving(from, to, part).map(([x, y]): Point => [
          270 + sail + x * 84,
          540 + (time > 10 ? sway(time, 2.4) * 6 : 0) + y * 84,
        ])
        return shape(points, piece.colour, 'stroke="#fff" stroke-width="5"')
      }).join('')}${subtitles(time, [
        [0, '七巧板，七块板'],
        [2.4, '转一转，拼一拼'],
        [4.8, '小房子！'],
        [7, '再来一个'],
        [9.6, '小帆船，出发喽！'],
      ])}`
    },
  },

  laces: {
    seconds: 17,
    cover: 15.6,
    tune: 'brothers',
    background: `${room('#e3f1f6', '#d9b083')}<path d="M110 760C100 560 150 330 200 300H340C390 330 440 560 430 760C430 860 360 900 270 900S110 860 110 760Z" fill="#e8515f"/><path d="M200 300H340C356 380 350 440 330 480H210C190 440 184 380 200 300Z" fill="#fff4e4"/><path d="M118 770C150 700 390 700 422 770C426 860 360 900 270 900S114 860 118 770Z" fill="#fff"/>${repeat(3, (row) => `<path d="M206 ${340 + row * 42}L334 ${370 + row * 42}M334 ${340 + row * 42}L206 ${370 + row * 42}" stroke="#fff" stroke-width="13" stroke-linecap="round"/>${[206, 334].map((x) => `<circle cx="${x}" cy="${340 + row * 42}" r="10" fill="#b93443"/>`).join('')}`)}`,
    // A step lasts 2.7 seconds: the laces rest for 1.7 and then move to the next pose for 1. The
    // two poses are blended point by point, so the lists in BOW need the same number of points,
    // and a point should stand for the same place on the lace throughout.
    play(time) {
      // Limited to the last pose, because at 17 seconds the division gives 6, one past the final
      // index of 5.
      const step = Math.min(BOW.length - 1, Math.floor(time / 2.7))
      // In the last pose this equals step, so the blend runs between identical points and the
      // finished bow stays still.
      const next = Math.min(BOW.length - 1, step + 1)
      // For step 1 this runs from 4.4 to 5.4. At 5.4 step becomes 2 and part starts again from 0,
      // which shows the same points, so there is no jump.
      const part = progress(time, step * 2.7 + 1.7, step * 2.7 + 2.7)
      const lace = (side: 1 | 2, colour: string) => {
        const points = BOW[step][side].map(([x, y], index): Point => {
          const [toX, toY] = BOW[next][side][index]
          return [mix(x, toX, part), mix(y, toY, part)]
        })
        // The first point is added in front of the smoothed curve to keep the lace tied to its
        // hole. That point is the same in the six poses: (230, 470) on the left and (310, 470) on
        // the right.
        const line = pathThrough([points[0], ...smoothCurve(points)])
        // The same line is drawn twice. The dark one is 24 wide and the coloured one 17, which
        // leaves a rim of 3.5 on both sides and makes the crossings readable.
        return `<path d="M${line}" fill="none" stroke="#4a4458" stroke-opacity=".25" stroke-width="24" stroke-linecap="round" stroke-linejoin="round"/><path d="M${line}" fill="none" stroke="${colour}" stroke-width="17" stroke-linecap="round" stroke-linejoin="round"/>`
      }
      // The last movement ends at 13.5, so the sparkles wait until the bow has been still for a
      // moment.
      const tied = time > 14.4
      // The right lace is drawn second and lies on top at the crossings; the knot then covers the
      // middle. Captions start 0.9 before their pose is reached, just after the laces begin to
      // move: index 1 at 1.8. The first one is set to 0, as the formula would give a negative
      // time.
      return `${lace(1, '#ffd25e')}${lace(2, '#7cc7f2')}${time > 10 ? `<circle cx="270" cy="510" r="${20 * progress(time, 12.4, 13.4)}" fill="#f6b73c"/>` : ''}${tied ? repeat(6, (star) => iconAt('sparkles', 90 + star * 74, 420 + (star % 2) * 230, 44 * spring(time, 14.4 + star * 0.12))) : ''}${subtitles(
        time,
        BOW.map(([line], index) => [index ? index * 2.7 - 0.9 : 0, line]),
      )}`
    },
  },

  cake: {
    seconds: 16,
    cover: 13.4,
    tune: 'bells',
    background: room('#fdeee4', '#e8bd90'),
    play: scenes(
      [
        6,
        (time) =>
          `${STEPS.map(([, thing], index) => {
            const fall = progress(time, 0.3 + index * 1.4, 1.2 + index * 1.4)
            return fall < 1 ? iconAt(thing, 270, mix(250, 620, fall), 130 * Math.min(1, fall * 5), fall * 40) : ''
          }).join(
            '',
          )}<path d="M110 610H430C430 740 370 800 270 800S110 740 110 610Z" fill="#7cc7f2"/><ellipse cx="270" cy="610" rx="160" ry="30" fill="${time > 1.2 ? '#fff4d6' : '#a9dcf7'}"/><path d="M110 610H430" stroke="#5aa7e8" stroke-width="0"/>${subtitles(
            time,
            STEPS.map(([, , line], index) => [index * 1.4 + 0.1, line]),
          )}`,
      ],
      [
        2.6,
        (time) =>
          `<path d="M110 610H430C430 740 370 800 270 800S110 740 110 610Z" fill="#7cc7f2"/><ellipse cx="270" cy="610" rx="160" ry="30" fill="#ffe9b0"/><path d="M${270 + sway(time, 7) * 90} ${606 + sway(time, 7, 1.57) * 14}L${300 + sway(time, 7) * 60} 420" stroke="#b97c4d" stroke-width="18" stroke-linecap="round"/>${subtitles(time, [[0, '搅一搅，转圈圈']])}`,
      ],
      [
        3,
        (time) =>
          `<rect x="80" y="360" width="380" height="400" rx="28" fill="#8793a8"/><rect x="116" y="450" width="308" height="260" rx="18" fill="#4a3030"/><rect x="116" y="450" width="308" height="260" rx="18" fill="#ff9a3c" opacity="${0.4 + sway(time, 6) * 0.1}"/><path d="M180 680V${mix(640, 560, progress(time, 0.3, 2.6))}Q270 ${mix(630, 510, progress(time, 0.3, 2.6))} 360 ${mix(640, 560, progress(time, 0.3, 2.6))}V680Z" fill="#f3c27b"/><circle cx="150" cy="405" r="17" fill="#fff"/><circle cx="210" cy="405" r="17" fill="#fff"/>${text(`${Math.max(0, 30 - Math.floor(time * 11))}:00`, 340, 420, 40, '#c9ffd6', 'font-weight="700"')}${subtitles(time, [[0, '进烤箱，慢慢长高']])}`,
      ],
      [
        4.4,
        (time) =>
          `${iconAt('birthday-cake', 270, 590, 380 * spring(time, 0.1))}${repeat(12, (piece) => iconAt(piece % 2 ? 'strawberry' : 'confetti-ball', 40 + piece * 42, 330 + ((time * 130 + piece * 97) % 460), 40))}${subtitles(time, [[0.2, '蛋糕做好啦，请你吃！']])}`,
      ],
    ),
  },

  papercut: {
    seconds: 14,
    cover: 13,
    tune: 'jasmine',
    background: desk,
    // Unlike in the plane lesson, the captions are made inside the scenes and use the scene clock,
    // so a scene can change length without moving the captions of the others.
    play(time) {
      const red = '#d9363e'
      // The petal starts at the origin and points upwards, so turning it around the origin places
      // it in the flower. The pale shapes are painted on top to look like cuts; they are not real
      // holes.
      const petal = `<path d="M0 0C40-50 90-90 92-190C60-210 30-196 0-160C-30-196-60-210-92-190C-90-90-40-50 0 0Z" fill="${red}"/><path d="M0-60C16-84 24-100 20-130Q0-110-20-130C-24-100-16-84 0-60ZM44-150q16-4 22-24q-22-2-30 14ZM-44-150q-16-4-22-24q22-2 30 14Z" fill="#f3d2a7"/>`
      // Adds petals 60 degrees apart as open grows. Petal 0 is there even at 0, an open of 0.5
      // shows petals 0 to 3, and petal 5 appears at 5/6. The two circles come last to cover the
      // point where the petals meet.
      const flower = (open: number) =>
        repeat(6, (place) => (place / 6 <= open ? placeDrawing(petal, 0, 0, 1, place * 60) : '')) +
        `<circle r="26" fill="#f3d2a7"/><circle r="14" fill="${red}"/>`
      // The two folds are layered differently. In the first scene the still half is drawn after
      // the flap, so the flap disappears beneath it; in the second the flap is drawn last and
      // comes to lie on top.
      return scenes(
        [
          2.4,
          (sceneTime) =>
            `${placeDrawing(
              folded(
                [
                  [-170, -170],
                  [170, -170],
                  [-170, 170],
                ],
                [
                  [170, -170],
                  [-170, 170],
                ],
                progress(sceneTime, 0.8, 2),
                red,
              ) +
                shape(
                  [
                    [170, -170],
                    [170, 170],
                    [-170, 170],
                  ],
                  red,
                ),
              270,
              520,
            )}${subtitles(sceneTime, [[0, '红纸对折']])}`,
        ],
        [
          2.2,
          (sceneTime) =>
            `${placeDrawing(
              shape(
                [
                  [0, 170],
                  [0, -150],
                  [150, 20],
                ],
                red,
              ) +
                folded(
                  [
                    [0, 170],
                    [0, -150],
                    [-150, 20],
                  ],
                  [
                    [0, 170],
                    [0, -150],
                  ],
                  progress(sceneTime, 0.3, 1.6),
                  tone(red, 0.1),
                ),
              250,
              540,
            )}${subtitles(sceneTime, [[0, '再折一折']])}`,
        ],
        [
          3.4,
          (sceneTime) =>
            `${placeDrawing(petal, 270, 680, 1.7)}${placeDrawing(icon('scissors', 130, '', -65, -65), mix(430, 150, progress(sceneTime, 0, 3)), 400 + sway(sceneTime, 3) * 30, 1, -90 + sway(sceneTime, 14) * 10)}${repeat(8, (scrap) => `<path d="M${120 + scrap * 40} ${700 + ((sceneTime * 160 + scrap * 61) % 160)}l14 6l-8 12Z" fill="${red}"/>`)}${subtitles(sceneTime, [[0, '咔嚓咔嚓，剪一剪']])}`,
        ],
        [
          6,
          (sceneTime) =>
            `${placeDrawing(flower(progress(sceneTime, 0.4, 2.6)), 270, 520, 1 + (sceneTime > 3 ? sway(sceneTime, 3) * 0.03 : 0), sceneTime > 3 ? sway(sceneTime, 1) * 6 : 0)}${subtitles(
              sceneTime,
              [
                [0, '轻轻打开……'],
                [2.6, '一朵窗花！'],
              ],
            )}`,
        ],
      )(time)
    },
  },

  colours: {
    seconds: 15,
    tune: 'bridge',
    background: room('#f4f0fb', '#d9c4ea'),
    play: scenes(
      ...(
        [
          ['#e8404f', '#ffd43b', '#f58a2c', '红色加黄色', '变成橙色！', 'tangerine'],
          ['#ffd43b', '#3f86e0', '#49ab54', '黄色加蓝色', '变成绿色！', 'frog'],
          ['#e8404f', '#3f86e0', '#8b55c4', '红色加蓝色', '变成紫色！', 'grapes'],
        ] as const
      ).map(([left, right, both, line, result, thing]): [number, (time: number) => string] => [
        4.9,
        (time) => {
          // Brings the centres from 130 and 410 to 235 and 305. They end 70 apart with a radius of
          // about 92, so the blobs clearly overlap.
          const near = progress(time, 0.8, 2.2)
          // Starts 0.2 seconds before the blobs stop moving, so the new colour appears while they
          // are still flowing together.
          const mixed = progress(time, 2, 2.8)
          // The width and height sway with an offset of 1.5 between them, so the blob wobbles
          // instead of just growing and shrinking. The from value shifts that rhythm, which keeps
          // the two blobs from moving in step.
          const blob = (x: number, colour: string, size: number, from: number) =>
            shape(ellipsePoints(x, 520, size + sway(time, 3, from) * 5, size + sway(time, 3, from + 1.5) * 5), colour) +
            `<ellipse cx="${x - size * 0.35}" cy="${520 - size * 0.45}" rx="${size * 0.2}" ry="${size * 0.12}" fill="#fff" opacity=".6"/>`
          // The two blobs remain until mixed reaches 1, since removing them earlier would leave a
          // gap behind the half-transparent result. By then its radius has grown from 92 to 142,
          // reaching from about 128 to 412, which covers the blobs at 143 to 397.
          return `${mixed < 1 ? blob(mix(130, 235, near), left, 92, 0) + blob(mix(410, 305, near), right, 92, 2) : ''}${mixed ? withOpacity(blob(270, both, 92 + mixed * 50, 1), mixed) : ''}${iconAt(thing, 270, 520, 150 * spring(time, 3.1))}${subtitles(
            time,
            [
              [0, line],
              [2.4, result],
            ],
            { size: 52 },
          )}`
        },
      ]),
    ),
  },

  dumplings: {
    seconds: 14,
    cover: 12,
    tune: 'jasmine',
    background: desk,
    play: scenes(
      [
        3,
        (time) =>
          `${shape(ellipsePoints(270, 540, mix(70, 170, progress(time, 0.3, 2.6)), mix(64, 170, progress(time, 0.3, 2.6))), '#fffaf0', 'stroke="#ecd9bb" stroke-width="6"')}<g transform="translate(0 ${sway(time, 5) * 90})"><rect x="90" y="516" width="360" height="48" rx="24" fill="#c98f5a"/><rect x="50" y="528" width="440" height="24" rx="12" fill="#a9713f"/></g>${subtitles(time, [[0, '擀一张圆圆的皮']])}`,
      ],
      [
        3,
        (time) =>
          `${shape(ellipsePoints(270, 540, 170), '#fffaf0', 'stroke="#ecd9bb" stroke-width="6"')}${repeat(9, (bit) => `<circle cx="${270 + Math.cos(bit * 0.7) * 40 * (bit % 3)}" cy="${mix(200, 540 + Math.sin(bit * 0.7) * 34 * (bit % 3), progress(time, 0.2 + bit * 0.1, 1.2 + bit * 0.1))}" r="24" fill="${['#79b85a', '#e08a6a', '#f2c14e'][bit % 3]}"/>`)}${subtitles(time, [[0, '放上馅儿，别太多哦']])}`,
      ],
      [
        3.4,
        (time) => {
          // The fold ends at 1.6 and the first pleat appears just after 1.7, so the edge is not
          // pinched while the dough is still moving.
          const part = progress(time, 0.3, 1.6)
          // The lower half of the circle, since y grows downwards. The upper half is the flap, and
          // its crease from (100, 540) to (440, 540) is the diameter, so the folded flap fits
          // exactly on this half.
          const half = ellipsePoints(270, 540, 170, 170, 0, 180)
          // The flap is left out once part is 1, because it then lies on the lower half, which
          // carries the outline. The pleats stand at 20 to 160 degrees in steps of 17.5 and run
          // from radius 150 in to 112. The last appears after 2.82, within the scene of 3.4
          // seconds.
          return `${shape(half, '#fffaf0', 'stroke="#ecd9bb" stroke-width="6"')}${
            part < 1
              ? folded(
                  ellipsePoints(270, 540, 170, 170, 180, 180),
                  [
                    [100, 540],
                    [440, 540],
                  ],
                  part,
                  '#fff4e0',
                )
              : ''
          }${repeat(9, (pleat) => {
            const angle = ((20 + pleat * 17.5) * Math.PI) / 180
            const [x, y] = [270 + Math.cos(angle) * 150, 540 + Math.sin(angle) * 150]
            return time > 1.7 + pleat * 0.14
              ? `<path d="M${x} ${y}L${270 + Math.cos(angle) * 112} ${540 + Math.sin(angle) * 112}" stroke="#dcc39c" stroke-width="8" stroke-linecap="round"/>`
              : ''
          })}${subtitles(time, [
            [0, '对折'],
            [1.6, '捏一捏，捏出花边'],
          ])}`
        },
      ],
      [
        4.6,
        (time) =>
          `<path d="M70 600H470L440 770Q270 810 100 770Z" fill="#5d6b82"/><ellipse cx="270" cy="600" rx="200" ry="46" fill="#dff2fb"/>${repeat(6, (place) => placeDrawing(dumpling, 140 + place * 54, 590 + sway(time, 3, place) * 12, 1.2, sway(time, 2, place) * 8))}${repeat(4, (steam) => `<path d="M${150 + steam * 80} ${500 - ((time * 60 + steam * 30) % 110)}q16-20 0-40t0-40" stroke="#fff" stroke-width="10" fill="none" stroke-linecap="round" opacity=".6"/>`)}${subtitles(time, [[0, '下锅，煮得白白胖胖']])}`,
      ],
    ),
  },

  bear: {
    seconds: 12,
    cover: 10.6,
    tune: 'lamb',
    background: meadow('#f9d9c8', '#fff8ee', '#d6e3a6', '#a7cf7c'),
    // The position of a circle in the list sets its start time, 0.5 + index * 0.6, so the last of
    // the thirteen begins at 7.7. Adding circles pushes that towards the smile at 9 and the waving
    // at 9.4.
    play(time) {
      // The order is also the painting order: the ears come before the head, which covers their
      // lower edges, and the eyes and nose come after the head and muzzle. The raised hand is
      // found by its index, 10, so inserting a circle before it would make another part wave.
      const circles: [x: number, y: number, size: number, colour: string][] = [
        [190, 330, 50, '#b9794a'],
        [350, 330, 50, '#b9794a'],
        [270, 420, 120, '#c98a58'],
        [270, 640, 150, '#c98a58'],
        [270, 660, 96, '#f3d3ab'],
        [270, 462, 52, '#f3d3ab'],
        [226, 396, 13, '#3d3a52'],
        [314, 396, 13, '#3d3a52'],
        [270, 440, 18, '#3d3a52'],
        [130, 600, 44, '#b9794a'],
        [410, 600, 44, '#b9794a'],
        [190, 770, 54, '#b9794a'],
        [350, 770, 54, '#b9794a'],
      ]
      // Stays 0 until 9.4. The drawing uses its absolute value, so the hand bobs upwards from its
      // raised position and does not drop below it: with a wave of 34 or -34 its y is 600 - 34 -
      // 60 = 506.
      const wave = time > 9.4 ? sway(time, 9) * 34 : 0
      // A circle whose spring value is still 0 is left out of the markup. The radius is rounded to
      // one decimal, which keeps the string short while the circle grows.
      return `${circles
        .map(([x, y, size, colour], index) => {
          const part = spring(time, 0.5 + index * 0.6)
          return part
            ? `<circle cx="${x}" cy="${y - (index === 10 ? Math.abs(wave) + (time > 9.4 ? 60 : 0) : 0)}" r="${(size * part).toFixed(1)}" fill="${colour}"/>`
            : ''
        })
        .join(
          '',
        )}${time > 9 ? '<path d="M246 478q24 22 48 0" stroke="#3d3a52" stroke-width="6" fill="none" stroke-linecap="round"/>' : ''}${subtitles(
        time,
        [
          [0, '圆圆圆，画个圆'],
          [3.4, '大圆，小圆'],
          [6.4, '圆手，圆脚'],
          [9, '小熊，你好！'],
        ],
      )}`
    },
  },
}
