/*
 * Draws the objects of an altar as SVG pictures and maps public paths to them. The pictures in the
 * map are made while the module loads. This works for the `function` declarations further down
 * because they are hoisted, but the constants and arrow helpers that they use have to stand above
 * the map. `flame` and `smoke` are not in the map: they take a moment, so that a caller can render
 * them as the frames of a loop. Gradient and filter ids need to be unique only within one picture,
 * and several pictures use `m`.
 */
import { drawing, tone, type Picture } from '../shapes'

const [BRONZE, GOLD] = ['#8a5f2c', '#c9974b']

/**
 * Without coordinates an SVG gradient runs from left to right. The strongest positive tone is at
 * 38% and negative ones are at both edges, so a flat outline looks like a round metal body lit
 * from the left.
 */
const metal = (id: string, colour: string) =>
  `<linearGradient id="${id}"><stop stop-color="${tone(colour, -0.52)}"/><stop offset=".16" stop-color="${tone(colour, -0.12)}"/><stop offset=".38" stop-color="${tone(colour, 0.62)}"/><stop offset=".58" stop-color="${tone(colour, 0.08)}"/><stop offset=".86" stop-color="${tone(colour, -0.36)}"/><stop offset="1" stop-color="${tone(colour, -0.58)}"/></linearGradient>`
/**
 * The filter area reaches 60% beyond the shape on each side. The default of 10% would cut off a
 * wide blur with a visible edge.
 */
const blur = (id: string, by: number) =>
  `<filter id="${id}" x="-60%" y="-60%" width="220%" height="220%"><feGaussianBlur stdDeviation="${by}"/></filter>`

/** Upper end of a candle and of an incense stick at each stage of burning, as a fraction of the picture's height. */
const WICKS = [0.04, 0.13, 0.23, 0.38, 0.48]
/**
 * The map makes one file per entry and counts from 1, so a sixth value here would add 3-6.png.
 * Values grow as the stick gets shorter, because y is measured from the top.
 */
const TIPS = [0.08, 0.22, 0.42, 0.52, 0.62]

/** Flames and smoke are separate pictures, because they are animated. */
export default {
  '/static/morenuser.png': spiritTablet(),
  '/static/jisi/jisi-deng.png': lamp(),
  '/static/jisi/youhu.png': ewer('#a9763a'),
  '/static/jisi/jisi-lu.png': burner(),
  '/static/jisi/jisi-pan2.png': plate(),
  '/static/jisi/jisi-guang.png': glow(),
  '/static/jisi/gongxiang.png': incense(0),
  '/huopen.png': brazier(),
  '/pages-kvr/static/citanglazhu.png': candle(0, true),
  ...Object.fromEntries(WICKS.map((_, stage) => [`/pages-kvr/static/lazhuxiang/2-${stage + 1}.png`, candle(stage)])),
  ...Object.fromEntries(TIPS.map((_, stage) => [`/pages-kvr/static/lazhuxiang/3-${stage + 1}.png`, incense(stage)])),
  '/pages-kvr/static/altar/lotus.png': lotus(),
  '/pages-kvr/static/altar/crane-1.png': crane(true),
  '/pages-kvr/static/altar/crane-2.png': crane(false),
  '/pages-kvr/static/altar/drop.png': drawing(
    24,
    44,
    '<path d="M12 2c7 15 10 20 10 27a10 10 0 0 1-20 0c0-7 3-12 10-27Z" fill="#e9b35a"/><ellipse cx="9" cy="28" rx="2.5" ry="6" fill="#fff0c9"/>',
  ),
  '/pages-kvr/static/altar/ewer.png': ewer('#7f9a94'),
  '/pages-kvr/static/altar/stream.png': drawing(
    30,
    50,
    '<defs><linearGradient id="s" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#fdf6df" stop-opacity=".95"/><stop offset="1" stop-color="#f3e3b4" stop-opacity=".7"/></linearGradient></defs><path d="M12 0h5q2 24 1 50h-6q-1-26 0-50Z" fill="url(#s)"/>',
  ),
  '/pages-kvr/static/gongde/beizi.png': cup(),
} satisfies Record<string, Picture>

/**
 * The two wing positions share size, body and head, so swapping the pictures moves nothing but the
 * wing. It comes last in the drawing and covers the back.
 */
function crane(isUp: boolean): Picture {
  const wing = isUp
    ? '<path d="M84 84Q60 40 22 12Q66 14 96 40Q116 58 122 82Z" fill="#fdfbf4"/><path d="M22 12Q40 42 62 56L48 22ZM40 16Q62 50 78 62L66 22Z" fill="#2b2a30"/>'
    : '<path d="M84 86Q66 118 30 140Q76 136 102 114Q118 100 122 86Z" fill="#f1ece0"/><path d="M30 140Q46 116 64 106L54 134ZM48 138Q66 114 80 104L72 132Z" fill="#2b2a30"/>'
  return drawing(
    220,
    150,
    `<path d="M70 92L8 104M72 96L12 110" stroke="#4a4640" stroke-width="2.6" stroke-linecap="round"/>
    <path d="M62 86Q74 74 104 74Q130 74 140 80Q124 98 96 100Q74 100 62 86Z" fill="#fdfbf4"/><path d="M62 86Q52 84 44 90Q56 98 74 96Z" fill="#2b2a30"/>
    <path d="M134 82Q158 80 180 64" fill="none" stroke="#2b2a30" stroke-width="6" stroke-linecap="round"/><path d="M160 78Q172 72 182 63" fill="none" stroke="#fdfbf4" stroke-width="5" stroke-linecap="round"/>
    <circle cx="184" cy="62" r="6" fill="#fdfbf4"/><path d="M180 57a7 6 0 0 1 9 1l-4 2Z" fill="#d0362c"/><path d="M189 60L212 62L189 65Z" fill="#8d8a5a"/><circle cx="186" cy="61" r="1.1" fill="#222"/>${wing}`,
  )
}

/** `isWhole` draws a candle that was never lit. */
function candle(stage: number, isWhole = false): Picture {
  // Stage 0 puts the wick at 0.04 × 320 = 12.8 and stage 4 at 153.6. Just the upper end moves; the
  // stand keeps its place in all stages.
  const top = WICKS[stage] * 320
  // The wick is 20 long, so it ends at `wax + 4`, exactly in the middle of the ellipse that forms
  // the top of the wax. The two offsets have to change together.
  const wax = top + 16
  // Drips of melted wax get longer as the candle burns: the left one is 26 long at stage 0 and 46
  // at stage 4. An unlit candle has none, and its top gets a darker colour.
  const runs = isWhole
    ? ''
    : `<path d="M32 ${wax + 3}v${26 + stage * 5}q4 7 7 0v-${14 + stage * 4}q3 6 6 0v-12ZM62 ${wax + 3}v${17 + stage * 6}q3 6 6 0v-${20 + stage * 6}Z" fill="#e8604c"/>`
  // The wax reaches down to y = 266, below the top of the stand at 258, and the stand is drawn
  // after it. This overlap hides the lower end of the candle.
  return drawing(
    100,
    320,
    `<defs>${metal('m', GOLD)}<linearGradient id="g"><stop stop-color="#7d1414"/><stop offset=".34" stop-color="#d8443a"/><stop offset=".6" stop-color="#b32a26"/><stop offset="1" stop-color="#6d0f12"/></linearGradient></defs>
    <path d="M50 ${top}v20" stroke="#3b231a" stroke-width="4" stroke-linecap="round"/><path d="M31 ${wax + 4}V266H69V${wax + 4}Z" fill="url(#g)"/><ellipse cx="50" cy="${wax + 4}" rx="19" ry="5" fill="${isWhole ? '#d9564a' : '#f4a184'}"/>${runs}
    <path d="M14 258h72q-4 18-26 22h-20q-22-4-26-22Z" fill="url(#m)"/><ellipse cx="50" cy="258" rx="36" ry="5" fill="${tone(GOLD, 0.45)}"/><path d="M31 254h38v6q-19 6-38 0Z" fill="#8e1a19"/><path d="M43 280h14l-2 14h-10Z" fill="url(#m)"/><path d="M45 292h10q5 10 21 12v8H24v-8q16-2 21-12Z" fill="url(#m)"/>`,
  )
}

/**
 * Three sticks that fan out from almost the same spot. All stages share one canvas and the same
 * feet, so pictures of different stages can replace each other without a shift.
 */
function incense(stage: number): Picture {
  const tip = TIPS[stage] * 240
  const stick = (lean: number) => {
    // The x of a stick at a given height. For a lean of 1 it is 65 at the foot (y = 240) and about
    // 88.9 at the tip of stage 0 (y = 19.2). Since foot, tip and the parts between use the same
    // line, a shorter stick keeps its slope.
    const at = (y: number) => 60 + lean * (1 - y / 240) * 26 + lean * 5
    // The red foot starts at y = 190 and the last 9 units glow. The lowest tip is at 0.62 × 240 =
    // 148.8; a value above about 0.79 in `TIPS` would let the red part stick out beyond the tip.
    return `<path d="M${at(240)} 240L${at(tip)} ${tip}" stroke="#7b4a2b" stroke-width="4.5" stroke-linecap="round"/><path d="M${at(240)} 240L${at(190)} 190" stroke="#b3302a" stroke-width="4.5"/><path d="M${at(tip + 9)} ${tip + 9}L${at(tip)} ${tip}" stroke="#ff8a3c" stroke-width="5" stroke-linecap="round"/><circle cx="${at(tip)}" cy="${tip}" r="7" fill="#ff7a2f" opacity=".35"/>`
  }
  // The upright stick comes last, so it stands in front of the leaning ones.
  return drawing(120, 240, [-1, 1, 0].map(stick).join(''))
}

/** An oil lamp. The app shows a flame at the wick, so the wick has to stay in its place. */
function lamp(): Picture {
  // A pointed leaf with its foot at (`x`, 128) and its tip at (`x + lean`, 44). `wide` sets how
  // far the sides bulge, and `shade` is passed on to `tone`.
  const petal = (x: number, lean: number, wide: number, shade: number) =>
    `<path d="M${x} 128C${x - wide} 108 ${x - wide + lean} 64 ${x + lean} 44C${x + wide + lean} 64 ${x + wide} 108 ${x} 128Z" fill="${tone(GOLD, shade)}" stroke="${tone(GOLD, -0.45)}" stroke-width="1.5"/>`
  // The outer petals come first, then the inner ones, then the bowl, which hides their feet. The
  // wick is last and ends at (110, 62): half the width and about 24% of the height, the spot that
  // the flame relies on.
  return drawing(
    220,
    260,
    `<defs>${metal('m', GOLD)}<radialGradient id="o" cy=".3"><stop stop-color="#ffe9a8"/><stop offset="1" stop-color="#b97a2c"/></radialGradient></defs>
    <ellipse cx="110" cy="246" rx="66" ry="10" fill="url(#m)"/><path d="M50 244q6-16 44-24h32q38 8 44 24Z" fill="url(#m)"/><path d="M99 222l4-40h14l4 40Z" fill="url(#m)"/><ellipse cx="110" cy="196" rx="17" ry="9" fill="url(#m)"/>
    ${petal(62, -38, 22, -0.3)}${petal(158, 38, 22, -0.3)}${petal(80, -22, 24, -0.16)}${petal(140, 22, 24, -0.16)}<ellipse cx="110" cy="92" rx="74" ry="24" fill="${tone(GOLD, -0.55)}"/><ellipse cx="110" cy="86" rx="58" ry="13" fill="url(#o)"/>
    <path d="M30 92C40 156 74 184 110 184S180 156 190 92C168 100 140 104 110 104S52 100 30 92Z" fill="url(#m)"/>
    ${[-52, -26, 0, 26, 52].map((x) => `<path d="M${110 + x * 0.55} 178C${110 + x - 20} 158 ${110 + x * 1.14 - 12} 118 ${110 + x * 1.14} 98C${110 + x * 1.14 + 12} 118 ${110 + x + 20} 158 ${110 + x * 0.55} 178Z" fill="${tone(GOLD, 0.3 - Math.abs(x) / 120)}" fill-opacity=".55" stroke="${tone(GOLD, -0.4)}" stroke-width="1.5"/>`).join('')}
    <path d="M110 86V62" stroke="#4a2c1a" stroke-width="5" stroke-linecap="round"/>`,
  )
}

/**
 * The map uses this shape in two colours, so changes to it affect both ewers. The handle is a wide
 * dark line with a narrow light one on top, which makes it look like a tube, and the body drawn
 * later covers its ends. The spout points left, with its mouth around (18, 55).
 */
function ewer(colour: string): Picture {
  return drawing(
    220,
    200,
    `<defs>${metal('m', colour)}</defs><path d="M150 66q52-10 48 34t-50 44" fill="none" stroke="${tone(colour, -0.4)}" stroke-width="12" stroke-linecap="round"/><path d="M150 66q52-10 48 34t-50 44" fill="none" stroke="${tone(colour, 0.25)}" stroke-width="4" stroke-linecap="round"/>
    <path d="M84 138C44 132 46 84 12 60L24 50C62 70 66 104 92 108Z" fill="url(#m)"/><path d="M92 60h56c26 24 34 50 22 76-8 18-20 26-26 34h-48c-6-8-18-16-26-34-12-26-4-52 22-76Z" fill="url(#m)"/><path d="M90 186q0-12 10-18h40q10 6 10 18Z" fill="url(#m)"/><path d="M94 62V44h52v18Z" fill="url(#m)"/><path d="M88 46q32-28 64 0Z" fill="url(#m)"/><circle cx="120" cy="24" r="9" fill="url(#m)"/>
    <path d="M70 112h100M74 124h92" stroke="${tone(colour, -0.45)}" stroke-width="2.5" opacity=".7"/><path d="M84 118h8v-4h8v8M112 118h8v-4h8v8M140 118h8v-4h8v8" fill="none" stroke="${tone(colour, 0.5)}" stroke-width="2" opacity=".7"/>`,
  )
}

/**
 * Legs and handles come before the bowl, which covers the places where they join. The pale
 * ellipses inside the rim are the ash. The four ornaments are 22 wide and 32 apart, so they don't
 * touch.
 */
export function burner(): Picture {
  return drawing(
    240,
    200,
    `<defs>${metal('bronze', BRONZE)}</defs><path d="M62 152q-4 26-20 44h26q14-18 18-40ZM178 152q4 26 20 44h-26q-14-18-18-40Z" fill="${tone(BRONZE, -0.35)}"/><path d="M108 166h24l-4 32h-16Z" fill="${tone(BRONZE, -0.5)}"/>
    <path d="M36 62C10 46 14 10 40 12q12 2 10 14M204 62c26-16 22-52-4-50q-12 2-10 14" fill="none" stroke="${tone(BRONZE, -0.3)}" stroke-width="14" stroke-linecap="round"/><path d="M36 62C10 46 14 10 40 12M204 62c26-16 22-52-4-50" fill="none" stroke="${tone(BRONZE, 0.35)}" stroke-width="4" stroke-linecap="round"/>
    <path d="M34 74h172c8 60-26 98-86 98S26 134 34 74Z" fill="url(#bronze)"/><path d="M24 54h192q6 12 0 24H24q-6-12 0-24Z" fill="url(#bronze)"/><ellipse cx="120" cy="54" rx="96" ry="11" fill="${tone(BRONZE, 0.3)}"/><ellipse cx="120" cy="55" rx="84" ry="8" fill="#b9ad9b"/><ellipse cx="120" cy="54" rx="60" ry="5" fill="#d3c8b6"/>
    <path d="M40 92h160M44 136h152" stroke="${tone(BRONZE, -0.5)}" stroke-width="3" opacity=".75"/>
    <g fill="none" stroke="${tone(BRONZE, 0.5)}" stroke-width="3.5" opacity=".85">${[58, 90, 122, 154].map((x) => `<path d="M${x} 126v-24h22v18h-14v-10h7"/>`).join('')}</g>`,
  )
}

/**
 * The rim ellipse spans 130 ± 122, so 8 to 252, the same as the top of the bowl's outline.
 * Changing one width without the other would leave a step at the edge.
 */
function plate(): Picture {
  return drawing(
    260,
    110,
    `<defs>${metal('m', GOLD)}<radialGradient id="i"><stop stop-color="${tone(GOLD, -0.1)}"/><stop offset="1" stop-color="${tone(GOLD, 0.28)}"/></radialGradient></defs><path d="M98 56h64q4 30 28 44v6H70v-6q24-14 28-44Z" fill="url(#m)"/><path d="M8 26c16 32 58 42 122 42s106-10 122-42Z" fill="url(#m)"/><ellipse cx="130" cy="26" rx="122" ry="18" fill="${tone(GOLD, 0.55)}"/><ellipse cx="130" cy="27" rx="108" ry="13" fill="url(#i)"/>`,
  )
}

/**
 * The blurred shadow lies under everything else and keeps clear of the lower edge. The dark red
 * gradient fills the opening, and the pale lines across it come after it so that they stay
 * visible.
 */
function brazier(): Picture {
  const iron = '#5b5660'
  return drawing(
    450,
    220,
    `<defs>${metal('m', iron)}<radialGradient id="e"><stop stop-color="#8d4a2c"/><stop offset=".6" stop-color="#4a3330"/><stop offset="1" stop-color="#2b262b"/></radialGradient>${blur('b', 8)}</defs><ellipse cx="225" cy="204" rx="120" ry="10" fill="#000" opacity=".4" filter="url(#b)"/>
    <path d="M150 150l-22 56h18l34-46ZM300 150l22 56h-18l-34-46Z" fill="${tone(iron, -0.55)}"/><path d="M98 92h254c-8 56-52 88-127 88S106 148 98 92Z" fill="url(#m)"/><path d="M88 80h274q5 10 0 20H88q-5-10 0-20Z" fill="url(#m)"/><ellipse cx="225" cy="80" rx="137" ry="20" fill="${tone(iron, 0.35)}"/><ellipse cx="225" cy="82" rx="122" ry="15" fill="url(#e)"/>
    <path d="M130 84q24-12 46-2t44-4 46 6 50-4M160 90q30-8 62 0t70-2" fill="none" stroke="#a89c94" stroke-width="4" stroke-linecap="round" opacity=".55"/>
    <g fill="none" stroke="${tone(iron, 0.35)}" stroke-width="3" opacity=".6">${[150, 190, 230, 270].map((x) => `<path d="M${x} 142v-20h22v14h-14v-7h7"/>`).join('')}</g>`,
  )
}

/** A flame. Its base has to stay at four fifths of the height. */
export function flame(moment = 0): Picture {
  // `turns` has to be a whole number: then each wave ends where it began, and moment 1 equals
  // moment 0. With 1.5 turns the flame would jump at the end of the loop.
  const wave = (turns: number, from = 0) => Math.sin((moment * turns + from) * 2 * Math.PI)
  // The slow and the fast wave together lean the flame by at most 2.6 + 1.6 = 4.2 degrees.
  const lean = wave(1) * 2.6 + wave(3, 0.2) * 1.6
  // Stays between 0.925 and 1.075, so the flame flickers by no more than 7.5% of its height.
  const height = 1 + wave(2, 0.4) * 0.05 + wave(5) * 0.025
  // Transforms apply from right to left: the base at (80, 160) is moved to the origin, the flame
  // is stretched and skewed there, then moved back. That keeps the base still, at 160 of 200. The
  // halo is outside the group and doesn't move.
  return drawing(
    160,
    200,
    `<defs><radialGradient id="h"><stop stop-color="#ffc861" stop-opacity=".6"/><stop offset=".45" stop-color="#ff9a3c" stop-opacity=".2"/><stop offset="1" stop-color="#ff8a2c" stop-opacity="0"/></radialGradient><linearGradient id="f" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#ff9a33" stop-opacity=".75"/><stop offset=".35" stop-color="#ffc04a"/><stop offset=".72" stop-color="#fff1b8"/><stop offset=".92" stop-color="#ffd58a"/><stop offset="1" stop-color="#7d9be0" stop-opacity=".55"/></linearGradient>${blur('b', 1.6)}${blur('c', 3)}</defs>
    <ellipse cx="80" cy="108" rx="80" ry="96" fill="url(#h)"/><g transform="translate(80 160) skewX(${lean}) scale(1 ${height}) translate(-80 -160)"><path d="M80 36C84 74 104 98 102 130Q100 160 80 160T58 130C57 100 76 76 80 36Z" fill="url(#f)" filter="url(#b)"/><path d="M80 92C84 112 91 122 90 136Q88 150 80 150T70 136C70 122 77 112 80 92Z" fill="#fffbe6" filter="url(#c)"/></g>`,
  )
}

/** Smoke that rises from the centre of the lower edge. */
export function smoke(moment: number): Picture {
  // One strand of smoke. `from` shifts its start within the loop, and a `side` of -1 mirrors it,
  // so one pair of paths serves for both strands.
  const wisp = (from: number, side: 1 | -1) => {
    const rise = (moment + from) % 1
    // The strand spreads while it rises, from 0.6 to 1.3 times its width. The sign of `side` does
    // the mirroring.
    const wide = side * (0.6 + rise * 0.7)
    // The foot of the path, (45, 298), is moved to the origin first, so scaling happens around it.
    // At the end of the rise the foot is at y = 230 and the strand 296 × 0.76 ≈ 225 high, which
    // still fits below the upper edge. Opacity is 0 at both ends of the rise, so the return to the
    // start can't be seen.
    return `<g transform="translate(60 ${300 - rise * 70}) scale(${wide} ${0.62 + rise * 0.14}) translate(-45 -298)" opacity="${Math.sin(rise * Math.PI) * 0.9}"><path d="M45 298C43 262 30 244 36 212S66 172 58 136 22 92 36 50 60 16 52 2C74 28 62 52 56 70S84 112 76 150 50 196 50 226 50 270 45 298Z" fill="url(#g)" filter="url(#b)"/><path d="M45 298C45 262 36 246 42 212S68 176 62 136 32 94 42 56" fill="none" stroke="url(#g)" stroke-width="3" filter="url(#c)"/></g>`
  }
  // The second strand is half a loop behind: when one has faded out, the other is at its
  // strongest, and the smoke never stops.
  return drawing(
    120,
    300,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#fff" stop-opacity="0"/><stop offset=".35" stop-color="#f3efe9" stop-opacity=".4"/><stop offset=".8" stop-color="#f3efe9" stop-opacity=".6"/><stop offset="1" stop-color="#f3efe9" stop-opacity=".2"/></linearGradient>${blur('b', 3.4)}${blur('c', 1.3)}</defs>${wisp(0, 1)}${wisp(0.5, -1)}`,
  )
}

/**
 * Unlike the other pictures here, this one has an opaque ground over the full canvas. The light
 * panel in the middle, 38 wide and 144 high, stays without any text.
 */
function spiritTablet(): Picture {
  const wood = '#5a2f20'
  return drawing(
    270,
    360,
    `<defs><linearGradient id="w"><stop stop-color="${tone(wood, -0.4)}"/><stop offset=".45" stop-color="${tone(wood, 0.16)}"/><stop offset="1" stop-color="${tone(wood, -0.5)}"/></linearGradient><radialGradient id="l" cy=".45" r=".7"><stop stop-color="#f1dcb4"/><stop offset="1" stop-color="#b8925e"/></radialGradient></defs>
    <rect width="270" height="360" fill="url(#l)"/><path d="M88 92Q135 34 182 92V282H88Z" fill="url(#w)"/><path d="M100 98Q135 56 170 98V270H100Z" fill="none" stroke="${GOLD}" stroke-width="3"/><rect x="116" y="112" width="38" height="144" rx="3" fill="#e9cf9c"/><rect x="121" y="117" width="28" height="134" rx="2" fill="none" stroke="#b98a44" stroke-width="1.5"/>
    <path d="M72 282H198L208 300H62ZM56 300H214V318H56Z" fill="url(#w)"/><path d="M62 300H208M56 317H214" stroke="${GOLD}" stroke-width="2"/><path d="M122 84q13-20 26 0M110 90q4-8 10-8M160 90q-4-8-10-8" fill="none" stroke="${GOLD}" stroke-width="2.5" stroke-linecap="round"/>`,
  )
}

function lotus(): Picture {
  // A fan of equal petals that grow upwards from the origin, hence the negative y values. `light`
  // selects the gradient `p0`, `p1` or `p2`, so `shade` has to be called with the same number.
  const petals = (count: number, spread: number, tall: number, light: number) =>
    Array.from({ length: count }, (_, index) => {
      // Centres the fan on the vertical: 8 petals 22 degrees apart run from -77 to 77, and 3
      // petals stand at -22, 0 and 22.
      const angle = (index - (count - 1) / 2) * spread
      return `<path d="M0 0C-30 ${-tall * 0.36} -24 ${-tall * 0.84} 0 ${-tall}C24 ${-tall * 0.84} 30 ${-tall * 0.36} 0 0Z" transform="rotate(${angle})" fill="url(#p${light})" stroke="#fff" stroke-opacity=".35" stroke-width="1.5"/>`
    }).join('')
  const shade = (light: number, tip: string, foot: string) =>
    `<linearGradient id="p${light}" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${tip}"/><stop offset="1" stop-color="${foot}"/></linearGradient>`
  // Rows go from back to front. The three front petals stand in the gaps of the rows behind, whose
  // even counts leave the middle open. The shift to (130, 150) sets the shared foot of all petals
  // on the leaf.
  return drawing(
    260,
    170,
    `<defs>${shade(0, '#d98a9c', '#f3dfe0')}${shade(1, '#e7a9b6', '#fbeef0')}${shade(2, '#f3cbd2', '#fffaf8')}</defs><ellipse cx="130" cy="152" rx="116" ry="14" fill="#3f6b56"/><ellipse cx="130" cy="150" rx="104" ry="9" fill="#5a8a6e"/><g transform="translate(130 150)">${petals(8, 22, 108, 0)}${petals(6, 22, 116, 1)}${petals(3, 22, 108, 2)}</g>`,
  )
}

/**
 * The upper ellipse, 60 ± 40, has the same width as the outline at y = 26. The smaller one, a unit
 * lower, is the filling, and the rim stays visible around it.
 */
function cup(): Picture {
  const jade = '#93a89c'
  return drawing(
    120,
    120,
    `<defs>${metal('m', jade)}</defs><path d="M20 26h80c0 38-14 58-32 62v10q2 8 18 12H34q16-4 18-12V88C34 84 20 64 20 26Z" fill="url(#m)"/><ellipse cx="60" cy="26" rx="40" ry="9" fill="${tone(jade, 0.5)}"/><ellipse cx="60" cy="27" rx="34" ry="6" fill="#d8c896"/><path d="M26 48h68" stroke="${tone(jade, -0.4)}" stroke-width="2" opacity=".6"/>`,
  )
}

/**
 * The opacity falls to 0 exactly at the circle's edge, which touches the sides of the canvas, so
 * no border shows when the glow lies over another picture.
 */
function glow(): Picture {
  return drawing(
    600,
    600,
    '<defs><radialGradient id="g"><stop stop-color="#fff1c6" stop-opacity=".8"/><stop offset=".35" stop-color="#ffd98c" stop-opacity=".38"/><stop offset=".7" stop-color="#ffc76a" stop-opacity=".1"/><stop offset="1" stop-color="#ffc45e" stop-opacity="0"/></radialGradient></defs><circle cx="300" cy="300" r="300" fill="url(#g)"/>',
  )
}
