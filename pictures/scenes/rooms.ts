/*
 * Builds interiors and table arrangements as SVG strings meant to go inside a drawing. `room`
 * stacks wall, window, decoration, furniture, people and objects by the order in which it joins
 * them, since SVG paints later elements over earlier ones. `stillLife` paints a blurred backdrop
 * and a table top, then its objects from far to near. Both take colours from a mood and variation
 * from the seed. Coordinates are absolute, so furniture, seating and object positions have to be
 * changed together.
 */
import { bust } from '../faces'
import { icon, text, tone } from '../shapes'
import { mixColours, random, verticalGradient, HEIGHT, land, repeat, WIDTH } from './landscape'
import { moods, type Mood, type MoodName } from './moods'
import { drawObject } from './things'

/** `y` is the object's lower edge. */
export const objectWithShadow = (name: string, x: number, y: number, size: number) =>
  `<ellipse cx="${x}" cy="${y - size * 0.03}" rx="${size * 0.4}" ry="${size * 0.055}" fill="#2b2233" opacity=".2"/>${drawObject(name, size, x - size / 2, y - size * 0.95)}`

const person = (number: number, x: number, y: number, size: number, coat: boolean) =>
  `<svg x="${x - size / 2}" y="${y - size}" width="${size}" height="${size}" viewBox="0 0 240 240">${bust(number, coat)}</svg>`

/**
 * Each block brings its own gradient definition, so it can go anywhere in a drawing without a
 * shared `defs`.
 */
const block = (x: number, y: number, width: number, height: number, colour: string, corner = 0) => {
  const { defs, fill } = verticalGradient(tone(colour, 0.1), tone(colour, -0.08))
  return `<defs>${defs}</defs><rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${corner}" fill="${fill}"/>`
}

function view(name: MoodName, x: number, y: number, width: number, height: number, seed: number): string {
  const mood: Mood = moods[name]
  const cloth = mixColours(mood.accent, '#ffffff', 0.62)
  // The view box takes the proportions of the opening, so the landscape fills it exactly: at 190
  // by 216 it is 430 * 190 / 216, about 378 units wide, for 430 high. The curtains start 30
  // outside the opening and reach 26 into it at the top. The rod comes last to cover their upper
  // edges.
  return `<rect x="${x - 9}" y="${y - 9}" width="${width + 18}" height="${height + 18}" rx="8" fill="#fff"/><svg x="${x}" y="${y}" width="${width}" height="${height}" viewBox="200 50 ${(430 * width) / height} 430" preserveAspectRatio="xMidYMid slice">${land(name, seed)}</svg>
  <path d="M${x + width / 2} ${y}v${height}M${x} ${y + height * 0.42}h${width}" stroke="#fff" stroke-width="7"/><rect x="${x - 18}" y="${y + height + 7}" width="${width + 36}" height="11" rx="5" fill="#fff"/>
  <path d="M${x - 30} ${y - 22}h56q6 ${height * 0.6}-22 ${height + 46}h-34Z" fill="${cloth}"/><path d="M${x + width + 30} ${y - 22}h-56q-6 ${height * 0.6} 22 ${height + 46}h34Z" fill="${tone(cloth, -0.05)}"/><path d="M${x - 40} ${y - 22}h${width + 80}" stroke="${tone(mood.wood, -0.15)}" stroke-width="7" stroke-linecap="round"/>`
}

const bookColours = ['#d9694f', '#4d7fb8', '#e6b24c', '#5c9a7c', '#8a6fae', '#e9dcc4', '#3f5272']
const books = (x: number, y: number, count: number, seed: number) => {
  // `at` is the left edge of the next spine. It carries over from one callback to the next, so the
  // books must be made in index order; their widths vary, so the index alone doesn't give a
  // position.
  let at = x
  return repeat(count, (index) => {
    const [width, height] = [11 + random(seed + index) * 9, 46 + random(seed + index * 3) * 22]
    // Steps of 3 through seven colours visit each one before repeating: seed 0 gives 0, 3, 6, 2,
    // 5, 1, 4. The seed has to be a whole number of zero or more for the lookup to find a colour.
    const spine = `<rect x="${at}" y="${y - height}" width="${width}" height="${height}" rx="2" fill="${bookColours[(index * 3 + seed) % bookColours.length]}"/><path d="M${at + 2} ${y - height + 10}h${width - 4}" stroke="#fff" stroke-width="2" opacity=".6"/>`
    at += width + 2
    return spine
  })
}

/**
 * Decorations stay to the right of the window, between x 360 and 690. A key added here becomes a
 * valid `Wall`, because that type is taken from the object's keys.
 */
const walls = {
  shelf: (mood: Mood, seed: number) =>
    [112, 206]
      .map(
        (y, row) =>
          `${books(row ? 520 : 440, y, 9, seed + row)}${objectWithShadow(row ? 'potted-plant' : 'trophy', row ? 470 : 640, y + 3, 66)}<rect x="420" y="${y}" width="270" height="12" rx="4" fill="${mood.wood}"/>`,
      )
      .join(''),
  board: () =>
    `<rect x="360" y="46" width="330" height="178" rx="8" fill="#c79a68"/><rect x="371" y="57" width="308" height="156" rx="3" fill="#2f6a58"/><path d="M396 96h120M396 126h170M396 156h90M590 110l40 60h-80Z" stroke="#fff" stroke-width="5" stroke-linecap="round" fill="none" opacity=".75"/>`,
  chart: (mood: Mood) =>
    `<rect x="400" y="50" width="280" height="176" rx="12" fill="#fff"/><path d="M428 196h226" stroke="#cbd3e0" stroke-width="4"/>${[70, 96, 62, 118, 134].map((height, bar) => `<rect x="${440 + bar * 42}" y="${194 - height}" width="24" height="${height}" rx="5" fill="${bar === 4 ? mood.accent : mixColours(mood.accent, '#ffffff', 0.5)}"/>`).join('')}<path d="M446 108l44-18 42 20 44-48 50-4" fill="none" stroke="${tone(mood.accent, -0.25)}" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>`,
  // The painting picks its own mood by the seed and ignores the room's: seed 7 gives 7 % 3 = 1,
  // autumn. Adding 40 keeps its landscape from sharing a seed with the one in the window.
  picture: (_: Mood, seed: number) =>
    `<rect x="440" y="56" width="210" height="150" rx="6" fill="#a9794f"/><svg x="450" y="66" width="190" height="130" viewBox="0 0 750 500" preserveAspectRatio="xMidYMid slice">${land((['spring', 'autumn', 'dusk'] as const)[seed % 3], seed + 40, 'water pagoda')}</svg>`,
  // Holes fill rows of 14: hole 17 is column 3 of row 1, at x 454 and y 100. The tools are laid
  // out the same way in rows of three.
  tools: (mood: Mood) =>
    `<rect x="370" y="44" width="320" height="186" rx="10" fill="${tone(mood.wood, 0.24)}"/>${repeat(70, (hole) => `<circle cx="${388 + (hole % 14) * 22}" cy="${62 + Math.floor(hole / 14) * 38}" r="2.4" fill="${tone(mood.wood, -0.2)}"/>`)}${['hammer', 'wrench', 'carpentry-saw', 'screwdriver', 'paintbrush', 'scissors'].map((tool, index) => icon(tool, 82, '', 386 + (index % 3) * 100, 54 + Math.floor(index / 3) * 88)).join('')}`,
  care: () =>
    `<rect x="420" y="52" width="110" height="150" rx="10" fill="#fff"/><path d="M475 84v56M447 112h56" stroke="#35b08a" stroke-width="16" stroke-linecap="round"/><path d="M446 172h58" stroke="#cfe3dc" stroke-width="8" stroke-linecap="round"/><rect x="556" y="52" width="130" height="150" rx="10" fill="#fff"/><path d="M572 132h24l10-26 16 50 14-34h34" fill="none" stroke="#e8746c" stroke-width="6" stroke-linecap="round" stroke-linejoin="round"/>`,
  cooler: (mood: Mood) =>
    `<rect x="404" y="64" width="250" height="84" rx="16" fill="#fff"/><rect x="422" y="120" width="214" height="12" rx="6" fill="#d5dfe8"/><circle cx="630" cy="86" r="5" fill="${mood.accent}"/>${[0, 1, 2].map((wind) => `<path d="M${456 + wind * 66} 162q-14 16 0 32t0 32" fill="none" stroke="#7fc6e8" stroke-width="7" stroke-linecap="round"/>`).join('')}`,
  clock: (mood: Mood) =>
    `<circle cx="590" cy="118" r="52" fill="#fff"/><circle cx="590" cy="118" r="52" fill="none" stroke="${mood.wood}" stroke-width="9"/><path d="M590 118V84M590 118l24 14" stroke="#3d4254" stroke-width="6" stroke-linecap="round"/>${icon('framed-picture', 96, '', 420, 70)}`,
  // Spreading the string splits it into whole characters, set one below the other 36 apart. The
  // fifth lands at y 220 in a banner that ends at 234, so a sixth would not fit.
  banners: (mood: Mood) =>
    `${['家和万事兴', '福满人间'].map((words, index) => `<rect x="${430 + index * 170}" y="34" width="56" height="200" rx="4" fill="#c8443a"/><rect x="${436 + index * 170}" y="40" width="44" height="188" fill="none" stroke="#f3cf85" stroke-width="2"/>${[...words].map((word, line) => text(word, 458 + index * 170, 76 + line * 36, 28, '#f9dfa2', 'text-anchor="middle" font-weight="700"')).join('')}`).join('')}<circle cx="544" cy="118" r="42" fill="${mood.wood}"/>${text('福', 544, 137, 52, '#fbe9c4', 'text-anchor="middle" font-weight="900"')}`,
}
type Wall = keyof typeof walls

/** Furniture in two layers. People are drawn between them. */
const furniture: Record<Furniture, (mood: Mood) => [behind: string, before: string]> = {
  desk: (mood) => [
    '',
    `${block(215, 352, 470, 18, mood.wood, 7)}<path d="M245 370v92M655 370v92" stroke="${tone(mood.wood, -0.22)}" stroke-width="13"/>${block(520, 370, 120, 62, tone(mood.wood, -0.08), 4)}<circle cx="580" cy="400" r="5" fill="#fff" opacity=".8"/>`,
  ],
  counter: (mood) => [
    '',
    `${block(190, 366, 520, 104, mixColours(mood.accent, '#ffffff', 0.5), 10)}${block(176, 350, 548, 20, mood.wood, 8)}<path d="M290 372v96M390 372v96M490 372v96M590 372v96" stroke="#fff" stroke-width="3" opacity=".5"/>`,
  ],
  table: (mood) => [
    '',
    `<path d="M300 360l-30 110M600 360l30 110" stroke="${tone(mood.wood, -0.22)}" stroke-width="14" stroke-linecap="round"/><ellipse cx="450" cy="362" rx="262" ry="25" fill="${tone(mood.wood, -0.14)}"/><ellipse cx="450" cy="354" rx="262" ry="25" fill="${tone(mood.wood, 0.14)}"/>`,
  ],
  // The back and cushions go behind the people, the seat and arms in front, so that they seem to
  // sit in it.
  sofa: (mood) => {
    const cloth = mixColours(mood.accent, '#ffffff', 0.22)
    return [
      `${block(240, 252, 440, 130, tone(cloth, -0.06), 34)}<rect x="276" y="290" width="76" height="70" rx="16" fill="#fff" opacity=".75" transform="rotate(-9 314 320)"/><rect x="576" y="290" width="76" height="70" rx="16" fill="${tone(mood.accent, -0.14)}" opacity=".75" transform="rotate(9 614 320)"/>`,
      `${block(250, 346, 420, 74, cloth, 20)}<path d="M460 350v66" stroke="${tone(cloth, -0.2)}" stroke-width="4"/>${block(204, 308, 64, 116, tone(cloth, 0.08), 28)}${block(652, 308, 64, 116, tone(cloth, 0.08), 28)}<path d="M240 424v22M680 424v22" stroke="${mood.wood}" stroke-width="13" stroke-linecap="round"/>`,
    ]
  },
  bed: (mood) => [
    `${block(250, 232, 430, 150, mood.wood, 26)}<rect x="284" y="286" width="150" height="74" rx="26" fill="#fff"/><rect x="490" y="286" width="150" height="74" rx="26" fill="#f7f4fb"/>`,
    `${block(232, 340, 466, 112, mixColours(mood.accent, '#ffffff', 0.42), 26)}<path d="M232 376q116 26 233 0t233 0" fill="none" stroke="#fff" stroke-width="9" opacity=".6"/>`,
  ],
  // The mattress and bear are in the first layer so that the bars stand in front of them.
  crib: (mood) => [
    `${block(290, 380, 330, 36, '#ffffff', 14)}${objectWithShadow('teddy-bear', 400, 392, 92)}`,
    `${repeat(11, (bar) => `<path d="M${300 + bar * 31} 296v122" stroke="${tone(mood.wood, 0.2)}" stroke-width="9" stroke-linecap="round"/>`)}${block(276, 284, 358, 18, mood.wood, 9)}${block(276, 416, 358, 18, mood.wood, 9)}<path d="M290 434l-18 30M620 434l18 30" stroke="${mood.wood}" stroke-width="12" stroke-linecap="round"/>`,
  ],
}
type Furniture = 'desk' | 'counter' | 'table' | 'sofa' | 'bed' | 'crib'
/**
 * The y on which objects stand, a little below the surface's upper edge: the desk top begins at
 * 352, its objects end at 354. `room` also seats people by it, so it must follow changes to the
 * shapes above.
 */
const topOf: Record<Furniture, number> = { desk: 354, counter: 352, table: 358, sofa: 350, bed: 352, crib: 392 }
/** Where to place objects so that they don't hide faces, by number of people. */
const objectPositions = [
  [450, 320, 580],
  [300, 600, 660],
  [450, 244, 656],
  [355, 545],
]

/** Draws a room. `on` lists objects on the furniture, `by` those on the floor. */
export function room(
  name: MoodName,
  seed: number,
  wall: Wall,
  at: Furniture,
  on = '',
  by = '',
  people: number[] = [],
): string {
  const mood: Mood = moods[name]
  const floor = verticalGradient(tone(mood.wood, 0.42), tone(mood.wood, 0.16))
  const paint = verticalGradient(tone(mood.wall, mood.night ? 0.08 : 0.3), mood.wall)
  const beside = by.split(' ').filter(Boolean)
  // Splitting an empty string gives one empty name, which the filter drops. The number of people
  // selects the row of positions, so there can be at most three people, and no more objects than
  // that row has entries. Each later object stands 2 lower and is painted over the one before:
  // 354, 356, 358 on a desk.
  const shown = on
    .split(' ')
    .filter(Boolean)
    .map((thing, index) => objectWithShadow(thing, objectPositions[people.length][index], topOf[at] + index * 2, 98))
  const apart = people.length === 3 ? 190 : 210
  // Centres the group on x 450: two people sit at 345 and 555, three at 260, 450 and 640, drawn
  // smaller and closer together. The extra 8 sinks the lower edge of the bust behind a desk,
  // counter or seat. `coat` is set beside a care wall, except for someone in bed.
  const sat = people.map((number, index) =>
    person(
      number,
      450 + (index - (people.length - 1) / 2) * apart,
      topOf[at] + 8,
      people.length === 3 ? 220 : 250,
      wall === 'care' && at !== 'bed',
    ),
  )
  const [behind, before] = furniture[at](mood)
  // The wall runs to 400 and the floor starts at 396, so no gap shows between them. The floor
  // lines fan out from the fourth, which is vertical because `board - 3` is 0. Objects on the
  // furniture come after its front layer, and those on the floor come last, with room for three.
  return `<defs>${floor.defs}${paint.defs}</defs><rect width="${WIDTH}" height="400" fill="${paint.fill}"/><rect y="396" width="${WIDTH}" height="${HEIGHT - 396}" fill="${floor.fill}"/>
  ${repeat(7, (board) => `<path d="M${board * 125 - 20} 396l${(board - 3) * 26} 104" stroke="${tone(mood.wood, -0.1)}" stroke-width="2" opacity=".3"/>`)}<rect y="388" width="${WIDTH}" height="10" fill="#fff" opacity=".7"/>
  ${view(name, 70, 66, 190, 216, seed)}<path d="M300 60L560 396H380L290 250Z" fill="#fff" opacity="${mood.night ? 0.04 : 0.16}"/>
  ${walls[wall](mood, seed)}<ellipse cx="450" cy="466" rx="300" ry="22" fill="${mixColours(mood.accent, '#ffffff', 0.5)}" opacity=".55"/>
  ${behind}${sat.join('')}${before}${shown.join('')}
  ${beside.map((thing, index) => objectWithShadow(thing, [110, 700, 200][index], 480, index === 2 ? 90 : 130)).join('')}`
}

/** Draws a group of objects. The first one is the largest. */
export function stillLife(
  name: MoodName,
  seed: number,
  things: string,
  cloth: 'wood' | 'linen' | 'stone' = 'wood',
): string {
  const mood: Mood = moods[name]
  const paint = verticalGradient(tone(mood.wall, mood.night ? 0.16 : 0.36), mixColours(mood.wall, mood.accent, 0.3))
  const ground = { wood: mood.wood, linen: mixColours(mood.accent, '#ffffff', 0.72), stone: '#dfe1e8' }[cloth]
  const top = verticalGradient(tone(ground, 0.22), tone(ground, -0.06))
  const names = things.split(' ').filter(Boolean)
  // Places go to the names in the order given, so six names are the limit. They all lie below the
  // table's far edge at y 352.
  const places: [x: number, y: number, size: number][] = [
    [375, 436, 262],
    [172, 420, 176],
    [580, 424, 184],
    [272, 470, 116],
    [486, 474, 112],
    [672, 470, 104],
  ]
  // Even seeds mirror the arrangement: the second object moves from x 172 to `WIDTH - 172`.
  const flip = seed % 2 ? 1 : -1
  // Names get their places before the sort, so the first keeps the largest. Ascending y then
  // paints near objects last: the first, at 436, covers those at 420 and 424 where they overlap.
  const order = names.map((thing, index) => ({ thing, place: places[index] })).sort((a, b) => a.place[1] - b.place[1])
  // Seeds divisible by 3 get a round glow on the wall, the others slanted window light.
  return `<defs>${paint.defs}${top.defs}<filter id="blur"><feGaussianBlur stdDeviation="14"/></filter></defs><rect width="${WIDTH}" height="${HEIGHT}" fill="${paint.fill}"/>
  <g filter="url(#blur)">${repeat(7, (spot) => `<circle cx="${random(seed + spot) * WIDTH}" cy="${random(seed + spot * 3) * 260}" r="${26 + random(seed + spot * 5) * 46}" fill="${spot % 2 ? '#fff' : mixColours(mood.accent, '#ffffff', 0.4)}" opacity=".34"/>`)}</g>
  ${seed % 3 ? `<g fill="#fff" opacity="${mood.night ? 0.08 : 0.26}" transform="translate(${flip > 0 ? 0 : 60} 0)"><path d="M70 40l110-24 40 180-110 24ZM196 12l110-24 40 180-110 24ZM116 236l110-24 30 130-110 24ZM242 208l110-24 30 130-110 24Z"/></g>` : `<circle cx="${375 + flip * 170}" cy="170" r="120" fill="#fff" opacity=".28"/>`}
  <path d="M0 352H${WIDTH}V${HEIGHT}H0Z" fill="${top.fill}"/><path d="M0 353H${WIDTH}" stroke="#fff" stroke-width="3" opacity=".55"/>
  ${cloth === 'wood' ? repeat(5, (grain) => `<path d="M0 ${378 + grain * 27}Q${200 + grain * 60} ${370 + grain * 27} 400 ${380 + grain * 27}T750 ${376 + grain * 27}" fill="none" stroke="${tone(ground, -0.16)}" stroke-width="2" opacity=".35"/>`) : ''}
  ${order.map(({ thing, place: [x, y, size] }) => objectWithShadow(thing, flip > 0 ? x : WIDTH - x, y, size)).join('')}`
}
