/*
 * Maps image paths under `/pages-kvr/static` to pictures for the family pages. Icons and buttons
 * come straight from the shared helpers, while papers, tablets, cards and scrolls are put together
 * as SVG markup by the functions below the table. Several of these reuse the `content` of another
 * picture, such as `mountains` from the host icons or a button background, and wrap it in a new
 * `drawing`. Positions inside a picture are worked out for its canvas, so a size and the
 * coordinates that depend on it have to change together.
 */
import { disc, drawing, emoji, glyph, icon, buttonBackground, text, tone, type Picture } from '../shapes'
import { lineLotus } from '../lotus'
import { mountains } from './host'

/**
 * Names and values pair up by position. `INK` is a light grey here, unlike the `#333333` it holds
 * in the other icon files, so the dark glyphs in this table write that colour out.
 */
const [RED, BROWN, INK, GREY, CLAY, GOLD, CREAM] = [
  '#cf4f3a',
  '#aa5500',
  '#969ba5',
  '#8b93a5',
  '#99441c',
  '#d9a14a',
  '#fdf5e1',
]

/**
 * Keys must match the requested path exactly, including the space in `chengg .png`. The extension
 * in a key does not choose how its picture is built: `.png`, `.jpg` and `.svg` entries use the
 * same helpers.
 */
export default {
  '/pages-kvr/static/tabBar/1.png': glyph('home-4-line', INK),
  '/pages-kvr/static/tabBar/11.png': glyph('home-4-fill', BROWN),
  '/pages-kvr/static/tabBar/2.png': glyph('palace-line', INK),
  '/pages-kvr/static/tabBar/22.png': glyph('palace-fill', BROWN),
  '/pages-kvr/static/tabBar/3.png': glyph('lotus-line', INK),
  '/pages-kvr/static/tabBar/33.png': glyph('lotus-fill', BROWN),
  '/pages-kvr/static/tabBar/4.png': glyph('tree-2-line', INK),
  '/pages-kvr/static/tabBar/44.png': glyph('tree-2-fill', BROWN),
  '/pages-kvr/static/tabBar/5.png': glyph('user-3-line', INK),
  '/pages-kvr/static/tabBar/55.png': glyph('user-3-fill', BROWN),

  '/pages-kvr/static/set/2.png': glyph('notification-line', '#333333'),
  '/pages-kvr/static/logo.png': disc('lantern-fill', RED, 160),
  '/pages-kvr/static/fanhui-black.png': glyph('left-line', '#333333'),
  '/pages-kvr/static/kong.svg': emoji('scroll', 240),
  '/pages-kvr/static/rightjt.png': glyph('right-line', GREY, 64),
  '/pages-kvr/static/music.png': disc('music-2-fill', GOLD),
  '/pages-kvr/static/offcopy.png': glyph('star-fill', GOLD),
  '/pages-kvr/static/chengg .png': glyph('star-fill', GOLD),
  '/pages-kvr/static/weishouchang.png': glyph('star-line', GREY),
  '/pages-kvr/static/shouchangxiangqing.png': buttonBackground('#f2b866', CLAY, 160, 160),
  '/pages-kvr/static/fanshanshui.png': mountains(),
  '/pages-kvr/static/yunbgimg.png': paper(750, 1624),

  '/pages-kvr/static/jieqibeijing.png': season(),
  '/pages-kvr/static/jieqitupian.png': underline('#4d7a5a'),
  '/pages-kvr/static/icon/jieqi.png': disc('leaf-2-fill', '#4d7a5a', 96),
  '/pages-kvr/static/tophover.png': glyph('up-line', '#ffffff'),
  '/pages-kvr/static/icon/wx.png': disc('wechat-fill', '#2dc26b'),
  '/pages-kvr/static/icon/pyq.png': disc('moment-fill', '#46b96a'),

  '/pages-kvr/static/paiwei.png': tablet(false),
  '/pages-kvr/static/paiwei1.png': tablet(true),
  '/pages-kvr/static/lazhuxiang/beijingjs.jpg': paper(640, 800),
  '/pages-kvr/static/lazhuxiang/onetree.png': branches(),

  '/pages-kvr/static/jisi/btn.png': buttonBackground('#f6d08a', '#c98a3c', 220, 72),
  '/pages-kvr/static/jisi/btn1.png': buttonBackground('#ea7a5c', RED, 200, 64),
  '/pages-kvr/static/jisi/chuangjian.png': buttonBackground('#ea7a5c', RED, 520, 100),
  '/pages-kvr/static/jisi/kapian.png': card(600, 760),
  '/pages-kvr/static/jisi/qiehuan.png': drawing(
    140,
    20,
    `<path d="M10 6Q70 22 130 6" fill="none" stroke="${GOLD}" stroke-width="7" stroke-linecap="round"/>`,
  ),
  '/pages-kvr/static/jisi/sanheng.png': disc('menu-line', CLAY),

  '/pages-kvr/static/gongde/btn.png': buttonBackground('#c47a45', CLAY, 230, 64),
  '/pages-kvr/static/gongde/close.svg': disc('close-line', '#b99b78', 96),
  '/pages-kvr/static/gongde/fanhui.jpg': drawing(
    96,
    96,
    `<rect width="96" height="96" fill="${CREAM}"/>${icon('mingcute:left-line', 64, CLAY, 16, 16)}`,
  ),
  '/pages-kvr/static/gongde/fxbg.png': card(600, 800),
  '/pages-kvr/static/gongde/yaoqing.png': card(600, 560),
  '/pages-kvr/static/gongde/meritsbg.png': merits(false),
  '/pages-kvr/static/gongde/meritsbg1.png': merits(true),
  '/pages-kvr/static/gongde/share.svg': invite('邀请好友'),
  '/pages-kvr/static/gongde/share1.svg': invite('立即邀请'),

  '/pages-kvr/static/other/guanbi.png': disc('close-line', '#b99b78', 96),
  '/pages-kvr/static/other/jianjie.png': heading('家族简介', CLAY, 300),
  '/pages-kvr/static/other/jianjieBg.png': paper(750, 900),
  '/pages-kvr/static/other/shan.png': mountains(),
  '/pages-kvr/static/other/zupu.png': book(),
  '/pages-kvr/static/other/zupuda.png': scroll(750, 360),
  '/pages-kvr/static/other/zupuci.png': rod(),
} satisfies Record<string, Picture>

function underline(colour: string): Picture {
  // Everything mirrors around x 210, half of 420: the lines run from 20 to 176 and from 244 to
  // 400, and the dots sit at 188 and 232. A different width would mean moving all of these.
  return drawing(
    420,
    36,
    `<path d="M20 18H176M244 18H400" stroke="${colour}" stroke-width="2.5" stroke-linecap="round" opacity=".6"/><circle cx="188" cy="18" r="3" fill="${colour}"/><circle cx="232" cy="18" r="3" fill="${colour}"/><path d="M210 4Q224 18 210 32Q196 18 210 4Z" fill="${colour}"/>`,
  )
}

function heading(words: string, colour: string, width: number): Picture {
  // The width is not fitted to the words. Four characters at size 54 with a spacing of 4 take
  // about 232 of the 300 units used in the table, while six would need about 348 and overflow.
  return drawing(
    width,
    76,
    `<text x="${width / 2}" y="58" text-anchor="middle" font-family="Noto Serif CJK SC" font-weight="700" font-size="54" letter-spacing="4" fill="${colour}">${words}</text>`,
  )
}

/**
 * Serves several canvas sizes by placing the clouds relative to the edges. At 640 by 800 they
 * start at (410, 60), (30, 240), (-30, 670) and (380, 700), and the third is meant to run off the
 * left edge.
 */
function paper(width: number, height: number): Picture {
  // Drawn about 190 units wide from its own origin, then moved and scaled. The scale also thins or
  // thickens the stroke: at 0.7, a width of 5 becomes 3.5.
  const cloud = (x: number, y: number, size: number) =>
    `<g transform="translate(${x} ${y}) scale(${size})" fill="none" stroke="${GOLD}" stroke-width="5" opacity=".3" stroke-linecap="round"><path d="M0 60h190M24 60a30 30 0 0 1 6-58 44 44 0 0 1 82 8 32 32 0 0 1 44 28 22 22 0 0 1 4 22M52 38a16 16 0 1 1 20-18M104 40a18 18 0 1 0-14-24"/></g>`
  return drawing(
    width,
    height,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#fbecd0"/><stop offset=".5" stop-color="#fef9ee"/><stop offset="1" stop-color="#f7e6c8"/></linearGradient></defs><rect width="${width}" height="${height}" fill="url(#g)"/>${cloud(width - 230, 60, 1)}${cloud(30, height * 0.3, 0.7)}${cloud(-30, height - 130, 1)}${cloud(width - 260, height - 100, 1.1)}`,
  )
}

function season(): Picture {
  // The hills are 300 high but have to fill the 354 units from y 980 to the bottom, so
  // `preserveAspectRatio="none"` stretches them by 1.18. Without it they would keep their shape
  // and leave a gap above and below. Their gradients have ids of their own, so this picture's `g`
  // does not clash with them.
  return drawing(
    750,
    1334,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#dcefe2"/><stop offset="1" stop-color="#f8f4e4"/></linearGradient></defs><rect width="750" height="1334" fill="url(#g)"/><svg y="980" width="750" height="354" viewBox="0 0 750 300" preserveAspectRatio="none">${mountains().content}</svg>`,
  )
}

/** A memorial tablet without the name, which the app adds. */
function tablet(lit: boolean): Picture {
  // Both states share one shape and differ in these four colours and the glow, so the two pictures
  // line up exactly when one replaces the other.
  const [wood, edge, gold, board] = lit
    ? ['#c4502a', '#8f2d17', '#ffe08a', '#fff1c4']
    : ['#7a3222', '#45180f', '#d9a650', '#571a12']
  // Each petal is 32 wide and they start 32 apart, so the five join into a row from x 40 to 200,
  // centred on 120. Their feet end at y 352, just below the top of the base, which is painted
  // later and hides them.
  const petals = [40, 72, 104, 136, 168].map(
    (x) =>
      `<path d="M${x} 352q-4-26 16-34 20 8 16 34Z" fill="${tone(wood, 0.18)}" stroke="${gold}" stroke-width="2.5"/>`,
  )
  // Nine knots run from y 112 to 304, inside the panel's 94 to 322. The rails at x 55 and 185 are
  // equally far from the centre and fall in the strips beside the board.
  const rail = (x: number) =>
    Array.from({ length: 9 }, (_, knot) => `<circle cx="${x}" cy="${112 + knot * 24}" r="4.5" fill="${gold}"/>`).join(
      '',
    )
  // Painted from back to front: glow, crown, panel, board, petals, base. The gradient `g` is
  // fitted to each shape's own box, so the crown, panel and base all get dark edges although their
  // widths differ.
  return drawing(
    240,
    400,
    `<defs><linearGradient id="g"><stop stop-color="${edge}"/><stop offset=".2" stop-color="${wood}"/><stop offset=".5" stop-color="${tone(wood, 0.14)}"/><stop offset=".8" stop-color="${wood}"/><stop offset="1" stop-color="${edge}"/></linearGradient><radialGradient id="l"><stop offset=".35" stop-color="#ffd27a" stop-opacity=".95"/><stop offset="1" stop-color="#ffd27a" stop-opacity="0"/></radialGradient></defs>
    ${lit ? '<ellipse cx="120" cy="200" rx="120" ry="200" fill="url(#l)"/>' : ''}
    <path d="M44 96C20 78 36 46 66 52 68 22 98 14 120 6 142 14 172 22 174 52 204 46 220 78 196 96Z" fill="url(#g)" stroke="${gold}" stroke-width="4" stroke-linejoin="round"/>
    <circle cx="120" cy="50" r="15" fill="${gold}"/><path d="M62 82q-14-14 6-18 14 0 12 14M178 82q14-14-6-18-14 0-12 14M96 84q24-18 48 0" fill="none" stroke="${gold}" stroke-width="4" stroke-linecap="round"/>
    <rect x="42" y="94" width="156" height="228" rx="4" fill="url(#g)" stroke="${gold}" stroke-width="3"/>${rail(55)}${rail(185)}
    <rect x="70" y="104" width="100" height="212" rx="5" fill="${board}" stroke="${gold}" stroke-width="4"/>
    ${petals.join('')}<path d="M34 350H206L216 368H24ZM14 368H226V392H14Z" fill="url(#g)" stroke="${gold}" stroke-width="3" stroke-linejoin="round"/>`,
  )
}

function branches(): Picture {
  // The leaves look scattered but are computed, so every run gives the same picture. Random
  // numbers would change it each time.
  const leaves = Array.from({ length: 46 }, (_, leaf) => {
    // Multiplying and taking the remainder spreads the leaves over x -20 to 309 and y -30 to 299.
    // Leaf 1 lands at (117, 41), and leaf 2 at (254, 112) before mirroring.
    const [x, y] = [((leaf * 137) % 330) - 20, ((leaf * 71) % 330) - 30]
    // Odd leaves stay on the left and even ones are mirrored to the right, so leaf 2 moves to x
    // 496 and the middle stays open. The rotation names the leaf's own centre, because turning
    // around the origin would throw it far from its place.
    return `<ellipse cx="${leaf % 2 ? x : 750 - x}" cy="${y}" rx="40" ry="24" transform="rotate(${leaf * 40} ${leaf % 2 ? x : 750 - x} ${y})" fill="${['#6b9a6a', '#88b27c', '#4f8060'][leaf % 3]}" opacity=".9"/>`
  })
  return drawing(
    750,
    1624,
    `<path d="M-20 40Q120 90 260 60M770 30Q640 100 500 56" fill="none" stroke="#7a5a40" stroke-width="18" stroke-linecap="round"/>${leaves.join('')}`,
  )
}

/**
 * The frame is inset by 18 on each side, hence the 36 taken off both sizes. The lotus is 84 wide,
 * so starting 42 left of the middle centres it, at x 258 on a 600-unit card. It is drawn last and
 * interrupts the frame's top line.
 */
function card(width: number, height: number): Picture {
  return drawing(
    width,
    height,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#fff6df"/><stop offset="1" stop-color="#f8dfb0"/></linearGradient></defs><rect width="${width}" height="${height}" rx="36" fill="url(#g)"/><rect x="18" y="18" width="${width - 36}" height="${height - 36}" rx="24" fill="none" stroke="${GOLD}" stroke-width="3" opacity=".7"/>${icon('lotus', 84, '', width / 2 - 42, 4)}`,
  )
}

function merits(invited: boolean): Picture {
  // `invited` changes only the top colour of the background. The hills are stretched from 300 to
  // 324 to reach from y 1010 to the bottom edge, and the lotuses come after them so that they
  // stand in front.
  return drawing(
    750,
    1334,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${invited ? '#ffdca0' : '#fbe3b4'}"/><stop offset=".55" stop-color="#fff5de"/><stop offset="1" stop-color="#f3d49a"/></linearGradient><radialGradient id="l"><stop stop-color="#fff" stop-opacity=".9"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs><rect width="750" height="1334" fill="url(#g)"/><circle cx="375" cy="360" r="360" fill="url(#l)"/><svg y="1010" width="750" height="324" viewBox="0 0 750 300" preserveAspectRatio="none">${mountains().content}</svg><g opacity=".55"><g transform="translate(120 1236) scale(1.3)">${lineLotus('#b07a3c', 2, 3)}</g><g transform="translate(640 1262) scale(.95)">${lineLotus('#b07a3c', 2, 3)}</g></g>`,
  )
}

function invite(words: string): Picture {
  // Only the `content` of this button is used, because the words have to be inside the same
  // picture. Its size must equal that of the `drawing` below, or the ground would not fit. The
  // words are centred on x 170, half the width.
  const ground = buttonBackground('#f0a45c', CLAY, 340, 92)
  return drawing(340, 92, ground.content + text(words, 170, 59, 36, CREAM, 'text-anchor="middle" font-weight="700"'))
}

function book(): Picture {
  // The pale rectangle behind the cover shows 10 units on the right and 4 at the bottom, which
  // reads as the edges of the pages. The label is left blank.
  return drawing(
    300,
    400,
    `<defs><linearGradient id="g"><stop stop-color="#274a6b"/><stop offset="1" stop-color="#3c6a92"/></linearGradient></defs><rect x="10" y="8" width="284" height="384" rx="8" fill="${tone('#e9dcc0', -0.08)}"/><rect x="4" y="4" width="280" height="384" rx="8" fill="url(#g)"/><path d="M44 4v384" stroke="#f4ead0" stroke-width="4"/><path d="M4 70h40M4 150h40M4 240h40M4 320h40" stroke="#f4ead0" stroke-width="4"/><rect x="180" y="40" width="70" height="250" fill="#fbf3de"/><rect x="188" y="48" width="54" height="234" fill="none" stroke="#b59a66" stroke-width="2"/>`,
  )
}

function scroll(width: number, height: number): Picture {
  // The hills start at 30% of the height and take the other 70%, so they always end at the bottom.
  // At 750 by 360 they start at 108 and are 252 high, which flattens them from their usual 300.
  return drawing(
    width,
    height,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#f9ecd0"/><stop offset="1" stop-color="#f1d9ad"/></linearGradient></defs><rect width="${width}" height="${height}" fill="url(#g)"/><svg y="${height * 0.3}" width="${width}" height="${height * 0.7}" viewBox="0 0 750 300" preserveAspectRatio="none">${mountains().content}</svg>`,
  )
}

function rod(): Picture {
  // A coil and its tail are 50 wide and the next one starts 51 further on. The round ends of the
  // 3-unit stroke close the gap of 1, so the pattern looks continuous.
  const coil = (x: number) =>
    `<path d="M${x} 92a15 15 0 0 1 30 0a10 10 0 0 1-20 0a5 5 0 0 1 10 0M${x + 30} 92h20" fill="none" stroke="${GOLD}" stroke-width="3" opacity=".7" stroke-linecap="round"/>`
  // Fifteen coils start at x -14 and the last ends at 700 + 50 = 750, which fills the width. The
  // rod is painted over the lower edge of the paper, and the knobs come after it to cover its
  // ends.
  return drawing(
    750,
    200,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#8a5a36"/><stop offset=".35" stop-color="#b27a4c"/><stop offset="1" stop-color="#5b3722"/></linearGradient></defs><rect width="750" height="150" fill="#f9ecd0"/><rect y="52" width="750" height="66" fill="#efd9ac"/><path d="M0 52H750M0 118H750" stroke="${GOLD}" stroke-width="3" opacity=".7"/>${Array.from({ length: 15 }, (_, index) => coil(index * 51 - 14)).join('')}<rect x="18" y="138" width="714" height="36" rx="8" fill="url(#g)"/><rect y="132" width="26" height="48" rx="10" fill="#3f2517"/><rect x="724" y="132" width="26" height="48" rx="10" fill="#3f2517"/><path d="M40 148H710" stroke="#fff" stroke-width="3" opacity=".25" stroke-linecap="round"/>`,
  )
}
