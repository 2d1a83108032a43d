/*
 * Maps the image paths of the host app to pictures, and exports two drawings, `noFace` and
 * `mountains`, for use elsewhere. Tab icons, empty states and buttons come from the shared shape
 * helpers, while the app mark, switches and larger scenes are put together as SVG markup by the
 * functions below the table. A last group of entries is made from `emojiNames`, with the position
 * in that list giving the file number. The table is built when the module loads, so the colour
 * constants have to come before it.
 */
import { emojiNames } from '../emoji'
import { banner, backdrop, disc, drawing, emoji, glyph, icon, hintArrow, tone, type Picture } from '../shapes'

const [BLUE, INK, WHITE, CLAY] = ['#408ef7', '#333333', '#ffffff', '#99441c']
const GRAPHITE = '#4a5163'

/**
 * The emoji at the end are numbered from 1 in the order of `emojiNames`. Inserting a name before
 * the end renumbers the ones after it, so paths that are already in use would show a different
 * emoji; a name added at the end disturbs nothing.
 */
export default {
  '/favicon.png': emoji('ringed-planet', 128),
  '/static/logo.png': appMark(192),
  '/static/app/192.png': appMark(192),
  '/static/app/512.png': appMark(512),
  // Has square corners, because phones round them themselves.
  '/static/app/square.png': appMark(512, { square: true }),
  '/static/novarulogio.png': appMark(192),

  '/static/home/visits.png': visits(),
  '/static/home/tab1.png': glyph('home-4-fill', BLUE),
  '/static/home/tab11.png': glyph('home-4-line', INK),
  '/static/home/tabs1.png': glyph('home-4-line', WHITE),
  '/static/home/tab2.png': glyph('tool-fill', BLUE),
  '/static/home/tab22.png': glyph('tool-line', INK),
  '/static/home/tabs2.png': glyph('tool-line', WHITE),
  '/static/home/tab3.png': glyph('message-3-fill', BLUE),
  '/static/home/tab33.png': glyph('message-3-line', INK),
  '/static/home/tabs3.png': glyph('message-3-line', WHITE),
  '/static/home/tab4.png': glyph('book-6-fill', BLUE),
  '/static/home/tab44.png': glyph('book-6-line', INK),
  '/static/home/tabs4.png': glyph('book-6-line', WHITE),
  '/static/home/tab5.png': glyph('user-3-fill', BLUE),
  '/static/home/tab55.png': glyph('user-3-line', INK),
  '/static/home/tabs5.png': glyph('user-3-line', WHITE),

  '/static/empty/default.png': emoji('open-file-folder', 240),
  '/static/zhuangtai/wuzhuangtai.png': emoji('card-index-dividers', 240),
  '/static/other/xiaoxi.png': emoji('envelope', 240),
  '/static/usericon/nrkong.png': emoji('admission-tickets', 240),
  '/static/usericon/weiruzhu.png': emoji('department-store', 240),
  '/static/static/kong.png': emoji('page-facing-up', 240),
  '/static/updd.png': emoji('rocket', 240),

  '/static/usericon/jzrz.png': banner('broom', '#2fb39a'),
  '/static/usericon/wxrz.png': banner('toolbox', '#f08a4b'),
  '/static/usericon/fjbg.png': backdrop(BLUE, 560),

  '/static/user/usertx.png': noFace('#c9d7f2', WHITE),
  '/static/user/qiehuan.png': glyph('add-circle-line', BLUE),
  '/static/chat/voice.png': glyph('voice-line', GRAPHITE),
  '/static/chat/keyboard.png': glyph('keyboard-line', GRAPHITE),
  '/static/hospital-icon.png': emoji('hospital', 160),

  '/static/index/xz.png': disc('download-2-line', BLUE),
  '/static/index/wx.png': disc('wechat-fill', '#2dc26b'),
  '/static/index/fx.png': disc('message-4-fill', '#f5a53d'),
  '/static/index/fxcard.png': invitation(),
  '/static/weixin.png': disc('wechat-fill', '#2dc26b'),
  '/static/QQ.png': disc('qq-fill', '#3fa2f5'),

  '/static/shouye/address.png': glyph('location-fill', BLUE, 64),
  '/static/shouye/qiehuan.png': glyph('down-small-fill', INK, 64),
  '/static/shouye/addicon.png': drawing(
    120,
    32,
    `<defs><linearGradient id="g"><stop stop-color="${tone(BLUE, 0.5)}"/><stop offset="1" stop-color="${BLUE}"/></linearGradient></defs><path d="M14 9Q60 32 106 9" fill="none" stroke="url(#g)" stroke-width="10" stroke-linecap="round"/>`,
  ),

  '/static/yindao/zuoshang.png': hintArrow(''),
  '/static/yindao/youshang.png': hintArrow('x'),
  '/static/yindao/zuoxia.png': hintArrow('y'),
  '/static/yindao/youxia.png': hintArrow('xy'),
  '/static/yindao/xing.png': glyph('sparkles-2-fill', '#ffd666'),

  '/static/fan2.png': glyph('left-line', WHITE),
  '/static/fanhui-black.png': glyph('left-line', INK),
  '/static/tanchuang.png': glyph('close-circle-fill', '#c9b28a'),
  '/static/sousuoicon.png': glyph('search-line', '#8b93a5'),
  '/static/true.png': toggle(true),
  '/static/false.png': toggle(false),
  '/static/set/2.png': glyph('notification-line', WHITE),
  '/static/moshui.png': ink(),
  '/static/yunbgimg.png': clouds(),

  '/static/jisi/shengyin.png': disc('music-2-fill', '#c98a4a'),
  '/static/fanshanshui.png': mountains(),
  ...Object.fromEntries(emojiNames.map((name, index) => [`/static/emoji/${index + 1}.png`, emoji(name, 72)])),
} satisfies Record<string, Picture>

/**
 * Every measure is a share of `size`, so the mark looks the same at 192 and 512. The empty default
 * object lets callers leave out the options.
 */
function appMark(size: number, { square = false } = {}): Picture {
  // The square version has a smaller planet, which leaves a margin of 20% instead of 14% on each
  // side, so rounding the corners later cuts less close to it.
  const planet = size * (square ? 0.6 : 0.72)
  // Centres the planet both ways. At 192 it is 138.24 wide and starts at 26.88; the square mark at
  // 512 has 307.2 and 102.4.
  const place = (size - planet) / 2
  return drawing(
    size,
    size,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#4b7df0"/><stop offset="1" stop-color="#1b2766"/></linearGradient></defs><rect width="${size}" height="${size}" rx="${square ? 0 : size * 0.23}" fill="url(#g)"/>${icon('ringed-planet', planet, '', place, place)}`,
  )
}

/**
 * Takes both colours from the caller, and shades the ground from a `tone` of it at the top to the
 * given colour at the bottom. The figure is one flat colour, so it needs to stand out from both
 * ends of that shading.
 */
export function noFace(ground: string, figure: string): Picture {
  return drawing(
    160,
    160,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${tone(ground, 0.3)}"/><stop offset="1" stop-color="${ground}"/></linearGradient></defs><rect width="160" height="160" fill="url(#g)"/><circle cx="80" cy="64" r="28" fill="${figure}"/><path d="M24 160c2-40 26-58 56-58s54 18 56 58Z" fill="${figure}"/>`,
  )
}

function toggle(on: boolean): Picture {
  // The knob has radius 25 in a track 60 high, which leaves 5 units around it. Its centre moves
  // from 30 to 74 so that the same 5 units remain at either end: 30 - 25 = 5 and 104 - 99 = 5.
  return drawing(
    104,
    60,
    `<rect width="104" height="60" rx="30" fill="${on ? '#d9913d' : '#d9dce3'}"/><circle cx="${on ? 74 : 30}" cy="30" r="25" fill="#fff"/>`,
  )
}

function invitation(): Picture {
  // The white panel is 420 square and centred, with 100 units left at the sides and 150 above and
  // below. It is painted last, over the glows, and stays empty. The planet ends at y 148, just
  // above it.
  return drawing(
    620,
    720,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#6fb1ff"/><stop offset="1" stop-color="#3c6ff0"/></linearGradient><radialGradient id="l"><stop stop-color="#fff" stop-opacity=".45"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>
    <rect width="620" height="720" rx="40" fill="url(#g)"/><circle cx="520" cy="80" r="240" fill="url(#l)"/><circle cx="60" cy="660" r="200" fill="url(#l)"/>
    ${icon('ringed-planet', 120, '', 464, 28)}${icon('sparkles', 56, '', 52, 56)}<rect x="100" y="150" width="420" height="420" rx="32" fill="#fff"/>`,
  )
}

function clouds(): Picture {
  // The same outline as in `paper` of the family icons, but with its own opacity for each cloud.
  const cloud = (x: number, y: number, scale: number, opacity: number) =>
    `<g transform="translate(${x} ${y}) scale(${scale})" fill="none" stroke="#d2a867" stroke-width="5" opacity="${opacity}" stroke-linecap="round"><path d="M0 60h190M24 60a30 30 0 0 1 6-58 44 44 0 0 1 82 8 32 32 0 0 1 44 28 22 22 0 0 1 4 22M52 38a16 16 0 1 1 20-18M104 40a18 18 0 1 0-14-24"/></g>`
  // The positions are fixed for this one canvas, unlike those in `paper`. The clouds are faintest
  // in the middle, at .2, and strongest near the top and bottom, at .4. The one at x -40 is cut by
  // the left edge.
  return drawing(
    750,
    1624,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#fbecd0"/><stop offset=".5" stop-color="#fdf7ea"/><stop offset="1" stop-color="#f7e6c8"/></linearGradient></defs><rect width="750" height="1624" fill="url(#g)"/>
    ${cloud(480, 120, 1.1, 0.4)}${cloud(40, 330, 0.8, 0.28)}${cloud(430, 760, 0.7, 0.2)}${cloud(-40, 1020, 1.1, 0.26)}${cloud(470, 1330, 1.2, 0.4)}${cloud(60, 1480, 0.9, 0.34)}`,
  )
}

function ink(): Picture {
  // There is no ground, so the page shows through. Both shapes are translucent and darken each
  // other where they cross: opacities of .3 and .4 together cover 1 - .7 × .6 = 58%.
  return drawing(
    400,
    90,
    `<path d="M8 54C60 20 130 62 196 40S330 22 392 44C340 70 250 60 190 70S50 84 8 54Z" fill="${CLAY}" opacity=".3"/><path d="M60 50c80-18 180 14 280-8" fill="none" stroke="${CLAY}" stroke-width="7" stroke-linecap="round" opacity=".4"/>`,
  )
}

/**
 * Other pictures embed the `content` of this one in an svg with the viewBox `0 0 750 300`, so a
 * change of size here has to be repeated there. The gradient ids start with `m` because those
 * pictures define a `g` of their own, and equal ids in one document would clash.
 */
export function mountains(): Picture {
  // The ridges are painted from back to front, so the palest, `m2`, comes first and the darkest,
  // `m0`, last. Each fades to nothing at its foot and no sky is drawn, which lets the hills blend
  // into whatever ground lies behind them.
  return drawing(
    750,
    300,
    `<defs>${['#6f8f86', '#8fae9f', '#b8cdbd'].map((colour, layer) => `<linearGradient id="m${layer}" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${colour}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></linearGradient>`).join('')}</defs>
    <circle cx="590" cy="70" r="34" fill="#e8a06a" opacity=".75"/>
    <path d="M0 200Q80 120 150 150T290 80Q340 50 380 110T520 130Q600 90 750 190V300H0Z" fill="url(#m2)"/>
    <path d="M0 240Q60 130 120 170T250 130Q320 100 360 190T560 190Q640 140 750 230V300H0Z" fill="url(#m1)"/>
    <path d="M0 270Q90 180 170 230T360 240Q470 200 560 240T750 260V300H0Z" fill="url(#m0)"/>
    <path d="M440 96q12-12 24 0q12-12 24 0M500 64q8-8 16 0q8-8 16 0" fill="none" stroke="#5c736b" stroke-width="4" stroke-linecap="round"/>`,
  )
}

function visits(): Picture {
  // The tuple type is needed: without it, each entry would be an array of mixed strings and
  // numbers, and `204 - size` would not compile. Order matters too, as the toolbox starts at x
  // 386, before the mechanic ends at 418, and stands in front because it comes later.
  const things: [name: string, x: number, size: number][] = [
    ['house-with-garden', 40, 190],
    ['man-mechanic-light', 268, 150],
    ['toolbox', 386, 92],
    ['woman-health-worker-light', 500, 150],
  ]
  // Subtracting the size from 204 puts every foot on one line, whatever the height: the house
  // starts at y 14, the mechanic at 54 and the toolbox at 112. That line lies within the green
  // ground, so nothing seems to float.
  return drawing(
    686,
    220,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#d3e6ff"/><stop offset="1" stop-color="#a9cbfb"/></linearGradient></defs><rect width="686" height="220" fill="url(#g)"/><circle cx="560" cy="60" r="170" fill="#fff" opacity=".28"/><path d="M0 176Q340 150 686 180V220H0Z" fill="#8fc7a3"/>${things.map(([name, x, size]) => icon(name, size, '', x, 204 - size)).join('')}`,
  )
}
