/*
 * Builds the SVG content of three kinds of picture: a hall front with its court, a garden seen
 * through a round gate, and a row of shops. Each scene looks up a mood by name, mixes its colours
 * with the mood's land tint, and returns one string. The parts of that string stand in paint
 * order, so a later part covers an earlier one. The seed varies the sky and hills as well as
 * details such as tree kind or shop colours. Objects are requested by name and set on the ground
 * through objectWithShadow.
 */
import { burner } from '../icons/altar'
import { icon, text, tone } from '../shapes'
import { mixColours, eaves, verticalGradient, HEIGHT, repeat, ridges, drawSky, tree, water, WIDTH } from './landscape'
import { moods, type Mood, type MoodName } from './moods'
import { objectWithShadow } from './rooms'

/**
 * Shared by the hall court, the garden path and the street so that their ground matches. The
 * mixing weight is 0.45 at night against 0.08 by day.
 */
const stone = (mood: Mood) => mixColours('#d8cbb8', mood.land[1], mood.night ? 0.45 : 0.08)

/**
 * Four colours that the caller has already fitted to the mood. The drawing of the hall knows
 * nothing of moods and only derives lighter and darker tones from these.
 */
export interface Timber {
  wood: string
  tiles: string
  floor: string
  light: string
}

/** A traditional hall, from y 96 to 454. */
export function building({ wood: red, tiles, floor, light }: Timber, plaque: string): string {
  // The three steps at the bottom share this gradient, so its defs must be in the returned string
  // along with its fill. All coordinates are fixed around x 375, the middle of a picture 750 wide.
  // The wall comes first, then doors, windows and pillars, then the eaves, because the roof has to
  // cover the pillar tops.
  const steps = verticalGradient(tone(floor, 0.15), tone(floor, -0.1))
  return `<defs>${steps.defs}</defs><rect x="150" y="232" width="450" height="160" fill="${tone(red, 0.1)}"/><rect x="150" y="232" width="450" height="30" fill="${tone(red, -0.3)}"/>
  ${[0, 1, 2, 3].map((door) => `<g transform="translate(${291 + door * 43} 268)"><rect width="39" height="124" fill="${tone(red, -0.16)}"/><rect x="5" y="6" width="29" height="70" fill="${light}"/><path d="M5 22h29M5 40h29M5 58h29M14 6v70M25 6v70" stroke="${tone(red, -0.2)}" stroke-width="2.5"/></g>`).join('')}
  ${[176, 516].map((x) => `<rect x="${x}" y="282" width="58" height="66" fill="${light}"/><path d="M${x} 304h58M${x} 326h58M${x + 19} 282v66M${x + 39} 282v66" stroke="${tone(red, -0.2)}" stroke-width="3"/>`).join('')}
  ${[154, 266, 466, 578].map((x) => `<rect x="${x}" y="230" width="18" height="164" fill="${red}"/><rect x="${x + 3}" y="230" width="4" height="164" fill="#fff" opacity=".16"/><rect x="${x - 4}" y="386" width="26" height="10" fill="${floor}"/>`).join('')}
  <g transform="translate(375 226)">${eaves(500, 78, tiles)}</g><g transform="translate(375 150)">${eaves(320, 46, tone(tiles, 0.06))}</g>
  <rect x="303" y="232" width="144" height="40" rx="4" fill="#2d3350"/><rect x="307" y="236" width="136" height="32" rx="2" fill="none" stroke="#e9c47a" stroke-width="2"/>${text(plaque, 375, 262, 26, '#f4d38c', 'text-anchor="middle" font-weight="700" letter-spacing="3"')}
  ${icon('red-paper-lantern', 58, '', 208, 236)}${icon('red-paper-lantern', 58, '', 484, 236)}
  <path d="M120 394H630V412H120ZM96 412H654V432H96ZM72 432H678V454H72Z" fill="${steps.fill}"/><path d="M120 394H630M96 412H654M72 432H678" stroke="#fff" stroke-width="2" opacity=".5"/>`
}

/**
 * Returns the red paper strips and firecracker strings for a hall's court. Their x values match
 * the fixed hall front, so they only fit on top of that drawing.
 */
const newYear = () => {
  const paper = (x: number) =>
    `<rect x="${x}" y="276" width="22" height="108" rx="2" fill="#d5352b"/>${repeat(5, (word) => `<path d="M${x + 5} ${288 + word * 19}h12M${x + 11} ${283 + word * 19}v12M${x + 6} ${296 + word * 19}h10" stroke="#f7d27a" stroke-width="2.4" stroke-linecap="round"/>`)}`
  // Eleven crackers hang alternately on both sides of a cord: number 0 lies left of x and is
  // turned by -24 degrees, number 1 lies right and is turned by 24. The crossed strokes at the
  // foot form the spark.
  const crackers = (x: number) =>
    `<path d="M${x} 262v128" stroke="#f2c560" stroke-width="2"/>${repeat(11, (one) => `<rect x="${x + (one % 2 ? 0 : -10)}" y="${268 + one * 10}" width="10" height="7" rx="2" fill="#d5352b" transform="rotate(${one % 2 ? 24 : -24} ${x} ${271 + one * 10})"/>`)}<path d="M${x - 14} 396l28 0M${x} 384v26M${x - 9} 387l18 18M${x + 9} 387l-18 18" stroke="#ffd76a" stroke-width="3" stroke-linecap="round"/>`
  return paper(264) + paper(464) + crackers(150) + crackers(600)
}

/**
 * The court is either exactly "new year" or "burner", which select a fixed decoration, or a list
 * of object names parted by spaces. An empty court adds nothing.
 */
export function hall(name: MoodName, seed: number, plaque: string, court = ''): string {
  const mood: Mood = moods[name]
  const floor = stone(mood)
  const leaf = mixColours(mood.land[1], mood.accent, 0.2)
  const timber = {
    wood: mixColours('#b8463a', mood.land[1], mood.night ? 0.35 : 0.05),
    tiles: mixColours('#5d6877', mood.land[1], 0.3),
    floor,
    light: mood.night ? '#ffdc8f' : '#f8e7c2',
  }
  // Used only when neither special court matches. The first object stands in the middle at x 375
  // and is larger, 106 against 84. There are five x positions, so a court may name at most five
  // objects.
  const things = court.split(' ').filter(Boolean)
  return `${drawSky(mood, seed)}${ridges(mood, seed, 2, 210, 420)}
  ${tree(60, 420, 2.3, leaf, seed % 2 ? 'pine' : 'round')}${tree(700, 420, 2.1, tone(leaf, 0.08), seed % 2 ? 'pine' : 'round')}
  ${building(timber, plaque)}<rect y="454" width="${WIDTH}" height="${HEIGHT - 454}" fill="${tone(floor, -0.14)}"/>
  ${court === 'new year' ? newYear() : court === 'burner' ? `<svg x="321" y="396" width="108" height="90" viewBox="0 0 240 200">${burner().content}</svg>` : things.map((thing, index) => objectWithShadow(thing, [375, 250, 500, 130, 620][index], 486, index ? 84 : 106)).join('')}`
}

export function garden(name: MoodName, seed: number, things = ''): string {
  const mood: Mood = moods[name]
  const wall = verticalGradient(mood.night ? '#8088ad' : '#fdfaf3', mixColours('#e8e4da', mood.sky[0], 0.4))
  const leaf = mixColours(mood.land[1], '#6fa56b', mood.night ? 0.2 : 0.5)
  // Leaves are placed along a straight line that approximates the curved stem. As t runs from 0 to
  // 15/16, they climb from y 400 to about 53, alternating between two angles, with every third
  // leaf in a lighter tone.
  const bamboo = (x: number, lean: number) =>
    `<path d="M${x} 500Q${x + lean} 260 ${x + lean * 2.4} 20" fill="none" stroke="${tone(leaf, 0.12)}" stroke-width="9"/>${repeat(
      16,
      (blade) => {
        const t = blade / 16
        return `<path d="M0 0Q24-10 52 4Q24 12 0 0Z" transform="translate(${x + lean * 2.4 * t} ${400 - t * 370}) rotate(${blade % 2 ? 24 : 150})" fill="${tone(leaf, blade % 3 ? 0 : 0.16)}"/>`
      },
    )}`
  // The view is clipped to a circle of radius 150 around 375, 250. The sun is therefore passed as
  // 440, 150, about 119 from that centre, whereas a seeded position could fall outside the gate.
  // The ring is painted afterwards to cover the clipped edge. The clip id is fixed, so a document
  // can hold one garden.
  return `<defs>${wall.defs}<clipPath id="gate"><circle cx="375" cy="250" r="150"/></clipPath></defs><rect width="${WIDTH}" height="${HEIGHT}" fill="${wall.fill}"/>
  <path d="M0 0H${WIDTH}V46H0Z" fill="${mixColours('#56616f', mood.land[1], 0.3)}"/>${repeat(38, (tile) => `<circle cx="${tile * 20 + 4}" cy="46" r="10" fill="${mixColours('#46505e', mood.land[1], 0.3)}"/>`)}
  <g clip-path="url(#gate)">${drawSky(mood, seed, 440, 150)}${ridges(mood, seed, 3, 190, 380)}${water(mood, 318, seed)}${tree(270, 330, 1.5, mixColours(leaf, mood.accent, 0.2), 'willow')}${icon('lotus', 70, '', 400, 320)}</g>
  <circle cx="375" cy="250" r="156" fill="none" stroke="${mixColours('#8d8678', mood.land[1], 0.2)}" stroke-width="14"/>
  <rect y="420" width="${WIDTH}" height="80" fill="${stone(mood)}"/><path d="M0 421H750" stroke="#fff" stroke-width="3" opacity=".5"/>
  ${bamboo(70, 14)}${bamboo(116, -6)}${bamboo(26, 6)}${bamboo(690, -12)}${bamboo(650, 5)}
  ${things
    .split(' ')
    .filter(Boolean)
    .map((thing, index) => objectWithShadow(thing, [560, 200, 375][index], 482, 112))
    .join('')}`
}

export function street(name: MoodName, seed: number, shops: [sign: string, thing: string][]): string {
  const mood: Mood = moods[name]
  // The seed shifts the starting colour, and neighbours differ because the index moves on by one.
  // Roof heights alternate in the same way: with seed 1, the first shop takes the second colour
  // and top 130, the next takes the third colour and top 96.
  const colours = [mood.accent, mixColours(mood.accent, '#e9b44c', 0.7), mixColours(mood.accent, '#4f8a78', 0.7)]
  // Shops share the picture equally, so three shops get 250 each. Inner measures such as windows
  // and awning stripes derive from this width, and potted plants stand on the boundaries between
  // shops, skipping the left edge.
  const width = WIDTH / shops.length
  return `${drawSky(mood, seed)}<rect y="430" width="${WIDTH}" height="70" fill="${stone(mood)}"/>
  ${shops
    .map(([sign, thing], index) => {
      const [x, colour, top] = [index * width, colours[(index + seed) % 3], 96 + ((index + seed) % 2) * 34]
      const front = verticalGradient(mixColours('#fbf3e6', colour, 0.1), mixColours('#f0e2cd', colour, 0.18))
      return `<defs>${front.defs}</defs><rect x="${x + 4}" y="${top}" width="${width - 8}" height="${436 - top}" fill="${front.fill}"/><rect x="${x - 2}" y="${top - 14}" width="${width + 4}" height="18" rx="5" fill="${tone(colour, -0.3)}"/>
      ${[0.2, 0.6].map((at) => `<rect x="${x + width * at}" y="${top + 26}" width="${width * 0.2}" height="46" rx="4" fill="${mood.night ? '#ffdf94' : '#cfe2ee'}"/>`).join('')}
      <rect x="${x + 20}" y="196" width="${width - 40}" height="46" rx="8" fill="${tone(colour, -0.34)}"/>${text(sign, x + width / 2, 230, 28, '#fff', 'text-anchor="middle" font-weight="700" letter-spacing="4"')}
      <rect x="${x + 24}" y="290" width="${width - 48}" height="142" rx="6" fill="${mood.night ? '#ffe6ab' : '#e4eff4'}"/>${icon(thing, 120, '', x + width / 2 - 60, 308)}<path d="M${x + 24} 300l${width * 0.3}-10h30l-${width * 0.3 + 30} 60Z" fill="#fff" opacity=".4"/>
      ${repeat(6, (stripe) => `<path d="M${x + 10 + (stripe * (width - 20)) / 6} 250h${(width - 20) / 6}v36a${(width - 20) / 12} 14 0 0 1-${(width - 20) / 6} 0Z" fill="${stripe % 2 ? '#fffaf0' : colour}"/>`)}`
    })
    .join('')}
  ${shops.map((_, index) => (index ? objectWithShadow('potted-plant', index * width, 470, 74) : '')).join('')}${icon('bicycle', 92, '', 40, 392)}`
}
