/*
 * Supplies the drawing kit for outdoor scenes and composes two of them, a landscape and a city.
 * Small helpers mix colours, repeat fragments and create gradients; on these rest the sky, ridges,
 * trees, water and buildings, which return SVG strings placed by coordinates. The two scenes
 * choose and join those strings from back to front. Variation comes from seeded arithmetic instead
 * of Math.random, so shapes can be reproduced. The one piece of shared state is a counter that
 * numbers gradients.
 */
import { blend, colour } from '../colours'
import { noise } from '../noise'
import { icon, tone } from '../shapes'
import { moods, type Mood, type MoodName } from './moods'

/**
 * All scenes are laid out for this canvas. Several paths hold literal positions such as 750 or
 * 375, so changing these numbers alone would not rescale the drawings.
 */
export const [WIDTH, HEIGHT] = [750, 500]

/**
 * Each part must lie between 0 and 255 after rounding, since only then does it give exactly two
 * digits. For example, 9.6 rounds to 10 and is padded to "0a".
 */
const hex = (parts: number[]) => '#' + parts.map((part) => Math.round(part).toString(16).padStart(2, '0')).join('')
export const mixColours = (from: string, to: string, t: number) => hex(blend(colour(from), colour(to), t))
/** Returns a number from 0 to 1 that looks random, but is always the same for a seed. */
export const random = (seed: number) => Math.abs((Math.sin(seed * 127.1 + 11.3) * 43758.5453) % 1)
/**
 * The index starts at 0, and a count of 0 gives an empty string.
 */
export const repeat = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('')
/**
 * The counter runs on across all pictures of a process and is never reset. Ids must be unique
 * within a document, because a repeated id would make shapes refer to the wrong gradient. The
 * sky's glow takes numbers from it too, with another prefix.
 */
let gradientCount = 0
/**
 * The caller has to insert both results: defs somewhere in the same document, and fill on the
 * shape. Calling it twice yields two ids, even for equal colours. The value of solid sets the
 * opacity of the lower end only.
 */
export function verticalGradient(from: string, to: string, solid = 1): { defs: string; fill: string } {
  const id = `f${++gradientCount}`
  return {
    defs: `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}" stop-opacity="${solid}"/></linearGradient>`,
    fill: `url(#${id})`,
  }
}
/**
 * Bundles a path with its own gradient, for shapes that need the gradient once. The gradient
 * stretches over the bounding box of the path, so its lower colour appears at the lowest point of
 * the shape and not at the bottom of the picture.
 */
const filled = (path: string, from: string, to: string, solid = 1) => {
  const { defs, fill } = verticalGradient(from, to, solid)
  return `<defs>${defs}</defs><path d="${path}" fill="${fill}"/>`
}

/**
 * Keeps the sun between x 180 and 580 and between y 90 and 160, away from the side edges. It is
 * exported so that other drawings can find the same sun from the same seed.
 */
export const sunAt = (seed: number): [x: number, y: number] => [180 + random(seed) * 400, 90 + random(seed + 1) * 70]

/**
 * The sky fills the whole canvas with opaque colour, so it must come before everything else in a
 * scene. Stars follow, then the glow and the disc of the sun, and the three clouds last, so that
 * they can drift in front of it. Passing sunX and sunY overrides the seeded place.
 */
export function drawSky(mood: Mood, seed: number, sunX = sunAt(seed)[0], sunY = sunAt(seed)[1]): string {
  const glow = `s${++gradientCount}`
  const cloud = (index: number) => {
    const [x, y, size] = [
      random(seed + index * 3) * 800 - 60,
      40 + random(seed + index * 5) * 130,
      0.5 + random(seed + index * 7) * 0.8,
    ]
    return `<g transform="translate(${x} ${y}) scale(${size})" fill="#fff" opacity="${mood.night ? 0.1 : 0.6}"><path d="M0 40a20 20 0 0 1 18-32a38 38 0 0 1 70-4a28 28 0 0 1 44 14a18 18 0 0 1 6 22Z"/></g>`
  }
  // Sixty stars are spread over the full width but only down to y 230, the upper part of the sky.
  // Multiplying the star number by different factors keeps position, size and opacity from varying
  // together.
  const stars = mood.night
    ? repeat(
        60,
        (star) =>
          `<circle cx="${random(star + seed) * WIDTH}" cy="${random(star * 2 + seed) * 230}" r="${0.6 + random(star * 3) * 1.3}" fill="#fff" opacity="${0.3 + random(star * 5) * 0.6}"/>`,
      )
    : ''
  return `${filled(`M0 0H${WIDTH}V${HEIGHT}H0Z`, ...mood.sky)}<defs><radialGradient id="${glow}"><stop stop-color="${mood.sun}" stop-opacity=".85"/><stop offset="1" stop-color="${mood.sun}" stop-opacity="0"/></radialGradient></defs>${stars}
  <circle cx="${sunX}" cy="${sunY}" r="190" fill="url(#${glow})"/><circle cx="${sunX}" cy="${sunY}" r="34" fill="${mood.sun}"/>${repeat(3, cloud)}`
}

/**
 * Draws layered hills from the farthest to the nearest, so that nearer ones cover those behind.
 * The bottom argument affects only where the ridge lines lie; the filled shapes still reach the
 * lower edge of the canvas.
 */
export function ridges(mood: Mood, seed: number, count = 4, top = 220, bottom = HEIGHT, rough = 1): string {
  return repeat(count, (layer) => {
    // Runs from 0 for the farthest layer to 1 for the nearest; four layers give 0, 1/3, 2/3 and 1.
    // A single layer counts as nearest, which also avoids dividing by zero.
    const near = count > 1 ? layer / (count - 1) : 1
    // The front ridge sits 72 percent of the way down: with top 215 and bottom 500 its base is
    // about 420. Wave height shrinks from 95 at the back to 40 in front, before rough is applied.
    const base = top + (bottom - top) * near * 0.72
    const high = (95 - near * 55) * rough
    // Seventy-six points at steps of 10 cover x 0 to 750 inclusive, so the outline meets both
    // edges. A broad noise gives the hills and a finer one, weighted 0.22, roughens them.
    const points = Array.from({ length: 76 }, (_, step) => {
      const x = step * 10
      const wave =
        noise(x / (230 - near * 60) + seed * 3.1, layer * 5.3 + seed, 0.5) +
        noise(x / 60 + seed, layer * 9.1, 2.5) * 0.22 * rough
      return `${x} ${(base - wave * high * 1.7).toFixed(1)}`
    })
    const shade = mixColours(...mood.land, near)
    // The outline is closed down to the canvas edge. The lower end of the farther layers is
    // blended with the pale lower sky at weight 0.6, which reads as mist between hills, while the
    // front layer uses 0.05 and stays solid.
    return filled(
      `M${points.join('L')}V${HEIGHT}H0Z`,
      shade,
      mixColours(shade, mood.sky[1], layer === count - 1 ? 0.05 : 0.6),
    )
  })
}

/**
 * The point x, y is the foot of the trunk, and scaling happens around it, so a tree of any size
 * stands on the same spot.
 */
export function tree(
  x: number,
  y: number,
  size: number,
  leaf: string,
  kind: 'round' | 'pine' | 'willow' = 'round',
): string {
  // All three crowns are built on each call and kind picks one. In the willow, verticalGradient is
  // a local number that hides the function of that name: it is the height above the foot where a
  // strand ends. The middle strand ends between 22 and 52, the outermost 13.5 lower. It depends on
  // the strand alone, so willows share one shape.
  const crown = {
    round: `<circle cx="0" cy="-62" r="30" fill="${leaf}"/><circle cx="-20" cy="-46" r="22" fill="${tone(leaf, -0.08)}"/><circle cx="20" cy="-44" r="22" fill="${tone(leaf, -0.14)}"/><circle cx="-8" cy="-70" r="16" fill="${tone(leaf, 0.16)}"/>`,
    pine: `<path d="M0-120L26-66H12L34-28H-34L-12-66H-26Z" fill="${leaf}"/><path d="M0-120L26-66H12L34-28H0Z" fill="${tone(leaf, -0.14)}"/>`,
    willow: `${repeat(19, (strand) => {
      const dx = (strand - 9) * 6.4
      const verticalGradient = 22 + random(strand) * 30 - Math.abs(strand - 9) * 1.5
      return `<path d="M${dx * 0.1} -92C${dx * 0.5} -${122 - Math.abs(dx) * 0.2} ${dx} -100 ${dx} -${verticalGradient}" fill="none" stroke="${tone(leaf, ((strand * 5) % 4) * 0.07 - 0.08)}" stroke-width="7" stroke-linecap="round"/>`
    })}`,
  }[kind]
  return `<g transform="translate(${x} ${y}) scale(${size})"><path d="M0 0V-${kind === 'willow' ? 90 : 50}" stroke="#7a5a48" stroke-width="7" stroke-linecap="round"/>${crown}</g>`
}

/** A traditional roof. Its edge is at y 0. */
export const eaves = (width: number, height: number, tiles: string) => {
  // The roof extends 24 beyond each side of the given width. For a width of 500 the lower edge
  // spans -274 to 274, while the ridge bar reaches only 135 either way. Fifteen tile lines fan out
  // between them.
  const w = width / 2
  return `<path d="M${-w - 24}-8Q${-w * 0.62} 2 ${-w * 0.5} ${-height}H${w * 0.5}Q${w * 0.62} 2 ${w + 24}-8Q${w * 0.9} 10 ${w} 10H${-w}Q${-w * 0.9} 10 ${-w - 24}-8Z" fill="${tiles}"/><path d="M${-w * 0.54} ${-height}h${w * 1.08}" stroke="${tone(tiles, 0.25)}" stroke-width="6" stroke-linecap="round"/>
  ${repeat(15, (line) => `<path d="M${(line - 7) * w * 0.066} ${-height + 4}Q${(line - 7) * w * 0.09}-10 ${(line - 7) * w * 0.13} 8" stroke="${tone(tiles, -0.2)}" stroke-width="2" fill="none" opacity=".6"/>`)}`
}

/**
 * Five storeys narrow from 92 to 40 in steps of 13, each 38 above the last. They are drawn from
 * the ground up, so each wall covers the top of the roof beneath it.
 */
const pagoda = (x: number, y: number, size: number, wall: string, tiles: string) =>
  `<g transform="translate(${x} ${y}) scale(${size})">${repeat(5, (floor) => {
    const width = 92 - floor * 13
    return `<g transform="translate(0 ${-floor * 38})"><rect x="${-width / 2}" y="-34" width="${width}" height="36" fill="${wall}"/><rect x="-6" y="-24" width="12" height="24" fill="${tone(wall, -0.35)}"/><g transform="translate(0 -32)">${eaves(width, 14, tiles)}</g></g>`
  })}<path d="M0-232V-206" stroke="${tiles}" stroke-width="5"/></g>`

const pavilion = (x: number, y: number, size: number, pillar: string, tiles: string) =>
  `<g transform="translate(${x} ${y}) scale(${size})"><path d="M-46 0V-62M46 0V-62M-18 0V-62M18 0V-62" stroke="${pillar}" stroke-width="7"/><path d="M-58 2H58" stroke="${tone(pillar, -0.3)}" stroke-width="9"/><g transform="translate(0 -62)">${eaves(116, 42, tiles)}</g></g>`

const boat = (x: number, y: number, size: number, wood: string) =>
  `<g transform="translate(${x} ${y}) scale(${size})"><path d="M-70-8Q0 16 70-12Q50 18 0 18T-70-8Z" fill="${wood}"/><path d="M-26 0Q-20-34 8-34T34-2Z" fill="${tone(wood, 0.35)}"/><path d="M-60 30H50M-30 40H70" stroke="#fff" stroke-width="3" opacity=".4" stroke-linecap="round"/></g>`

/**
 * The posts follow the arch through a square term: the middle one starts at y -80 and the outer
 * ones, four places away, at about -14.
 */
const bridge = (x: number, y: number, size: number, stone: string) =>
  `<g transform="translate(${x} ${y}) scale(${size})"><path d="M-150 0Q0-130 150 0H96Q0-70-96 0Z" fill="${stone}"/><path d="M-150-12Q0-142 150-12" fill="none" stroke="${tone(stone, 0.3)}" stroke-width="8"/>${repeat(9, (post) => `<path d="M${(post - 4) * 32} ${-72 + Math.abs(post - 4) ** 2 * 4.1 - 8}v-18" stroke="${tone(stone, 0.3)}" stroke-width="5"/>`)}</g>`

const house = (x: number, y: number, size: number, wall: string, tiles: string) =>
  `<g transform="translate(${x} ${y}) scale(${size})"><rect x="-40" y="-44" width="80" height="46" fill="${wall}"/><rect x="-8" y="-28" width="16" height="30" fill="${tone(wall, -0.4)}"/><rect x="-32" y="-30" width="14" height="13" fill="#ffe3a0"/><rect x="18" y="-30" width="14" height="13" fill="#ffe3a0"/><path d="M-50-42L0-76L50-42Z" fill="${tiles}"/></g>`

const birds = (x: number, y: number, shade: string) =>
  `<path d="M${x} ${y}q10-10 20 0q10-10 20 0M${x + 54} ${y - 18}q8-8 16 0q8-8 16 0M${x + 60} ${y + 14}q7-7 14 0q7-7 14 0" fill="none" stroke="${shade}" stroke-width="3" stroke-linecap="round" opacity=".7"/>`

/**
 * The ripples suggest depth. The power 1.4 pushes values towards 0, so more lines gather near the
 * far shore: 0.5 becomes about 0.38, which puts a line near y 412 when top is 345. Lines also grow
 * thicker the lower they lie.
 */
export function water(mood: Mood, top: number, seed: number): string {
  const [above, below] = [mixColours(mood.sky[1], mood.land[0], 0.45), mixColours(mood.sky[0], mood.land[1], 0.35)]
  return `${filled(`M0 ${top}H${WIDTH}V${HEIGHT}H0Z`, above, below)}${repeat(26, (line) => {
    const y = top + 8 + random(seed + line) ** 1.4 * (HEIGHT - top)
    const x = random(seed + line * 3) * 700
    return `<path d="M${x} ${y}h${24 + random(line) * 90}" stroke="#fff" stroke-width="${1.5 + (y - top) / 60}" opacity="${0.1 + random(line * 7) * 0.3}" stroke-linecap="round"/>`
  })}`
}

/**
 * Guards only the names tested inside land. The things argument is a plain string, so a misspelt
 * word compiles and simply draws nothing.
 */
type Thing =
  | 'water'
  | 'pagoda'
  | 'pavilion'
  | 'boat'
  | 'bridge'
  | 'village'
  | 'birds'
  | 'pines'
  | 'trees'
  | 'willows'
  | 'field'
  | 'lotus'
  | 'blossom'
  | 'tents'

/** Draws a landscape. `things` lists what it contains, such as "water bridge". */
export function land(name: MoodName, seed: number, things = ''): string {
  const mood: Mood = moods[name]
  // Compares whole words, so "pine" does not count as "pines". Order and repetition in the list
  // have no effect.
  const has = (thing: Thing) => things.split(' ').includes(thing)
  const near = mood.land[1]
  const wet = has('water')
  // Blossom overrides the mood's leaf colour with pink, which also affects the field rows and any
  // grove in the picture.
  const leaf = has('blossom') ? '#f0a3b4' : mixColours(near, mood.accent, name === 'autumn' ? 0.5 : 0.12)
  // The line on which things stand. It is higher with water, to leave 155 units for the lake, and
  // most objects are placed relative to it.
  const ground = wet ? 345 : 400
  // Even trees start at the left edge and odd ones at the right, both moving inward and losing
  // size by 0.05 per index. They stand at x -20 to 188 and 602 to 746, which leaves the middle
  // open for the view.
  const grove = (kind: 'round' | 'pine' | 'willow') =>
    repeat(9, (index) => {
      const left = index % 2 === 0
      const x = left ? index * 26 - 20 : WIDTH + 20 - index * 24
      return tree(
        x,
        470 + random(seed + index) * 26,
        1.1 + random(seed + index * 2) * 0.9 - index * 0.05,
        mixColours(leaf, near, random(index) * 0.35),
        kind,
      )
    })
  // The array order is the paint order and does not follow the order of words in things. Water
  // comes after the hills and buildings but before the bridge, pavilion, boat and lotus, which it
  // would otherwise hide. The bridge moves from x 375 to 500 when a pavilion takes the left side.
  // Groves come last as a foreground frame.
  return [
    drawSky(mood, seed),
    has('birds') ? birds(430 + random(seed) * 120, 130, near) : '',
    ridges(mood, seed, wet ? 3 : 4, 215, wet ? 400 : HEIGHT),
    has('pagoda')
      ? pagoda(
          560,
          ground - 26,
          0.92,
          mixColours('#f2e3cf', mood.sky[0], mood.night ? 0.4 : 0.1),
          mixColours('#5c6b7a', near, 0.4),
        )
      : '',
    has('village')
      ? repeat(6, (index) =>
          house(
            150 + index * 78 + random(index + seed) * 20,
            ground - 16 + (index % 2) * 18,
            0.7 + random(index) * 0.25,
            '#f6ead9',
            mixColours(mood.accent, near, 0.35),
          ),
        )
      : '',
    wet ? water(mood, ground, seed) : '',
    has('field')
      ? repeat(
          8,
          (row) =>
            `<path d="M${375 + (row - 3.5) * 60} 392L${375 + (row - 3.5) * 300} 500" stroke="${tone(leaf, row % 2 ? 0.2 : 0.34)}" stroke-width="14" opacity=".6"/>`,
        )
      : '',
    has('bridge')
      ? bridge(has('pavilion') ? 500 : 375, ground + 44, 1.25, mixColours('#c9bba8', near, mood.night ? 0.5 : 0.15))
      : '',
    has('pavilion') ? pavilion(180, ground + (wet ? 14 : -6), 1.25, '#b5473c', mixColours('#4f5f6e', near, 0.35)) : '',
    has('boat') ? boat(490, ground + 72, 1.1, mixColours('#8a5a3c', near, 0.3)) : '',
    has('lotus')
      ? repeat(6, (index) =>
          icon('lotus', 54 + random(index + seed) * 34, '', 210 + index * 58, 388 + (index % 3) * 30),
        )
      : '',
    has('tents')
      ? `<path d="M290 470L380 340L470 470Z" fill="#e9a45a"/><path d="M380 340L470 470H400Z" fill="#c77f3d"/><path d="M380 340L352 470H398Z" fill="#ffe6a6"/>` +
        icon('fire', 56, '', 480, 430)
      : '',
    has('pines') ? grove('pine') : '',
    has('trees') || has('blossom') ? grove('round') : '',
    has('willows') ? grove('willow') : '',
  ].join('')
}

/**
 * Draws three rows of towers, then a foreground chosen by foot. A river raises the ground line
 * from 430 to 380 to make room for the water.
 */
export function city(name: MoodName, seed: number, foot: 'river' | 'park' | 'street' = 'park'): string {
  const mood: Mood = moods[name]
  const ground = foot === 'river' ? 380 : 430
  // Layer 0 is the farthest and tallest row. Towers there are about 115 to 288 high, against 65 to
  // 163 in layer 2, so the back rows remain visible above the front ones.
  const row = (layer: number) => {
    const shade = mixColours(
      mixColours(mood.sky[1], mood.land[0], 0.75),
      mood.night ? mood.land[1] : mixColours(mood.land[1], mood.accent, 0.3),
      layer * 0.42,
    )
    // The row starts 20 to 50 units outside the left edge and goes on until x passes the canvas
    // width. The last tower may run over the right edge, so no gap shows at either side.
    let x = -20 - random(seed + layer) * 30
    let towers = ''
    for (let index = 0; x < WIDTH; index++) {
      const pick = random(seed * 3 + layer * 17 + index * 5)
      const width = 42 + random(seed + index * 3 + layer) * 44
      const height = (230 - layer * 50) * (0.5 + pick * 0.75)
      const top = ground - height
      // In every group of four towers the first gets a mast and the third a gable; the other two
      // get an empty path and stay flat.
      const roof =
        index % 4 === 0
          ? `M${x + width / 2} ${top - 34}v36`
          : index % 4 === 2
            ? `M${x + 8} ${top}l${width / 2 - 8}-20l${width / 2 - 8} 20Z`
            : ''
      // Windows sit on a grid with cells 13 by 18: a tower 60 wide and 180 high has 4 columns and
      // 10 rows. Widths are at least 42, so there are at least 3 columns and the modulus below
      // cannot be zero.
      const windows = repeat(Math.floor(width / 13) * Math.floor(height / 18), (window) => {
        const across = Math.floor(width / 13)
        const lit = random(window * 3 + index * 7 + seed + layer)
        // Values under the limit leave a window out, so by night about 55 percent are drawn and by
        // day about 75 percent.
        if (lit < (mood.night ? 0.45 : 0.25)) return ''
        return `<rect x="${(x + 5 + (window % across) * 13).toFixed(1)}" y="${(top + 9 + Math.floor(window / across) * 18).toFixed(1)}" width="6" height="9" rx="1" fill="${mood.night ? '#ffd98a' : '#fff'}" opacity="${((mood.night ? 0.85 : 0.42) * (0.35 + layer * 0.3)).toFixed(2)}"/>`
      })
      // Walls reach 4 units below the ground line, so the foreground painted later overlaps them
      // and no seam shows.
      towers += `${filled(`M${x} ${top}h${width}V${ground + 4}H${x}Z`, shade, mixColours(shade, mood.sky[1], 0.35))}<path d="${roof}" fill="${shade}" stroke="${shade}" stroke-width="4"/>${windows}`
      x += width + 3 + random(index + layer) * 10
    }
    return towers
  }
  const leaf = mixColours(mood.land[1], mood.night ? '#3f7a80' : mood.accent, mood.night ? 0.4 : 0.1)
  return [
    drawSky(mood, seed),
    row(0),
    row(1),
    row(2),
    foot === 'river'
      ? water(mood, ground, seed)
      : filled(
          `M0 ${ground}H${WIDTH}V${HEIGHT}H0Z`,
          foot === 'park' ? tone(leaf, 0.25) : '#8c93a5',
          foot === 'park' ? leaf : '#6a7184',
        ),
    foot === 'river' ? boat(240, 440, 1, '#7a5548') : '',
    foot === 'park'
      ? repeat(11, (index) =>
          tree(
            index * 74 + 10,
            462 + (index % 3) * 14,
            0.7 + random(seed + index) * 0.5,
            mixColours(leaf, '#ffffff', random(index) * 0.15),
          ),
        )
      : '',
    foot === 'street'
      ? `<path d="M0 468H750" stroke="#fff" stroke-width="5" stroke-dasharray="46 34" opacity=".8"/>${icon('bus', 120, '', 90, 372)}${icon('taxi', 84, '', 420, 410)}${icon('bicycle', 70, '', 610, 402)}`
      : '',
  ].join('')
}
