/*
 * Maps the image paths of the children's mini-app, and its seeded category and track images, to
 * pictures. Simple icons come straight from the shape helpers, while larger scenes come from the
 * functions below the table. Numbered sets are generated from lists, where the position of a name
 * decides its file name and, for categories and tracks, its ground colour. The functions are
 * hoisted, so the table can call them early, but the constants they read must stay above the table
 * because it is built while the module loads. The standing figure is exported and also serves as
 * the source of the two portraits.
 */
import { childrenEmoji } from '../emoji'
import { backdrop, disc, drawing, emoji, glyph, icon, placeholder, tile, tone, type Picture } from '../shapes'

/**
 * Paired by position, so a new colour needs its name at the same place in both lists.
 */
const [PINK, TEAL, WHITE, GREY, GOLD] = ['#ff6494', '#21b0c2', '#ffffff', '#8b93a5', '#ffc53d']

/** Icons for video categories, and for the covers of music tracks. Both are in the order of their file names. */
const subjects = `baby-bottle microphone performing-arts artist-palette puzzle-piece open-book telescope soccer-ball
  bowl-with-spoon dog-face luggage seedling grinning-squinting-face light-bulb red-paper-lantern school`.split(/\s+/)
/**
 * The split takes any run of whitespace because the list wraps over indented lines. Text must
 * start right after the backtick, or the first entry would be empty. Append new names at the end:
 * inserting one renumbers all the files after it. Here balloon becomes 01.jpg and sleeping-face
 * 26.jpg.
 */
const covers = `balloon footprints crescent-moon candy house-with-garden evergreen-tree teddy-bear baby-chick
  beach-with-umbrella sheaf-of-rice umbrella-with-rain-drops sun-with-face kite potted-plant glowing-star carousel-horse
  alien-monster snowman star tiger-face honeybee ewe musical-notes cherry-blossom bell sleeping-face`.split(/\s+/)
/**
 * Both subject and cover wrap around this list. The step of 5 in cover visits all the colours only
 * while the length shares no factor with 5: with six colours it does, with five each cover would
 * get the same ground.
 */
const GROUNDS = ['#ffd9e2', '#ffe7c7', '#d5ecff', '#dcf3d6', '#e8defb', '#d2f1ee']
/**
 * Turns a zero-based index into a file number of at least two digits: 0 gives '01', 15 gives '16',
 * and 99 gives '100'.
 */
const numbered = (index: number) => String(index + 1).padStart(2, '0')

/**
 * The spread sets count differently: emoji_ files use the raw index from 0, while the seed files
 * start at 01. Reordering childrenEmoji therefore changes which picture each emoji_ path shows.
 * Should a generated path equal a written one, the entry that comes later in the object wins.
 */
export default {
  '/pages-pmz/static/boy.png': child('boy-light', '#4c9bf5', '#cfe9ff'),
  '/pages-pmz/static/gerentx.png': child('girl-light', '#f2a03f', '#ffe3cf'),

  '/pages-pmz/static/neigou.png': disc('shopping-bag-1-fill', '#2b2f3a', 96),
  '/pages-pmz/static/dianzan.png': glyph('heart-fill', WHITE),
  '/pages-pmz/static/dianzan-6.png': glyph('heart-fill', PINK),
  '/pages-pmz/static/hzan.png': glyph('heart-fill', PINK),
  '/pages-pmz/static/nohong.png': glyph('heart-line', GREY),
  '/pages-pmz/static/dzdis.png': glyph('heart-line', GREY),
  '/pages-pmz/static/pinglunds.png': glyph('message-3-line', GREY),
  '/pages-pmz/static/shouc.png': glyph('star-fill', WHITE),
  '/pages-pmz/static/huang.png': glyph('star-fill', GOLD),
  '/pages-pmz/static/paihb.png': glyph('trophy-fill', WHITE),
  '/pages-pmz/static/shousou.png': glyph('search-line', WHITE),
  '/pages-pmz/static/user_PaiHangbang.png': emoji('trophy', 96),
  '/pages-pmz/static/user_rq4.png': emoji('fire', 96),
  '/pages-pmz/static/giftIcon2.png': emoji('wrapped-gift', 96),
  '/pages-pmz/static/biimg.png': emoji('coin', 96),
  '/pages-pmz/static/user/jinbi.png': emoji('coin', 160),
  '/pages-pmz/static/img/index/liaotian-2.png': glyph('message-4-fill', WHITE),
  '/pages-pmz/static/img/index/play.png': glyph('play-fill', WHITE, 160),
  '/pages-pmz/static/img/index/share-fill.png': glyph('share-forward-fill', WHITE),
  '/pages-pmz/static/other/fenxiang.png': glyph('share-forward-fill', WHITE),
  '/pages-pmz/static/other/gengduo.png': glyph('more-1-fill', WHITE),
  '/pages-pmz/static/other/pinglun.png': glyph('message-4-fill', WHITE),
  '/pages-pmz/static/other/weigz.png': disc('add-line', PINK, 64),
  '/pages-pmz/static/other/yigz.png': disc('check-line', '#c3cad8', 64),
  '/pages-pmz/static/other/medal-1.png': emoji('1st-place-medal', 96),
  '/pages-pmz/static/other/medal-2.png': emoji('2nd-place-medal', 96),
  '/pages-pmz/static/other/medal-3.png': emoji('3rd-place-medal', 96),
  '/pages-pmz/static/other/xiaoxiZan.png': disc('heart-fill', PINK, 64),
  '/pages-pmz/static/other/xiaoxiPinglun.png': disc('message-3-fill', TEAL, 64),

  '/pages-pmz/static/qyzz.png': placeholder('certificate-line'),
  '/pages-pmz/static/shangchuanimg.png': placeholder('pic-line', 400, 260),
  '/pages-pmz/static/tupian.png': glyph('pic-line', GREY),
  '/pages-pmz/static/videoaddimg.png': tile('add-line', PINK),
  '/pages-pmz/static/photo.png': glyph('photo-album-fill', WHITE),
  '/pages-pmz/static/ic_camera_music.png': glyph('music-2-fill', WHITE),
  '/pages-pmz/static/ic_camera_record_delete.png': glyph('delete-back-fill', WHITE),
  '/pages-pmz/static/ic_camera_record_done.png': disc('check-line', PINK, 96),
  '/pages-pmz/static/default-task.png': task('star'),
  '/pages-pmz/static/other/help.png': tile('hands-clapping-fill', PINK),
  '/pages-pmz/static/other/knowledge.png': tile('book-2-fill', TEAL),
  '/pages-pmz/static/other/drafts.png': tile('edit-2-fill', '#8a6fd6'),
  '/pages-pmz/static/other/tupian.png': photoPlaceholder(),
  '/pages-pmz/static/other/xiaoshiBg.png': together(),

  '/pages-pmz/static/empty-message.png': emoji('speech-balloon', 240),
  '/pages-pmz/static/empty.png': emoji('teddy-bear', 240),
  '/pages-pmz/static/images/empty-follow.png': emoji('magnifying-glass-tilted-left', 240),
  '/pages-pmz/static/usericon/nrkong.png': emoji('receipt', 240),

  '/pages-pmz/static/image/fabu.png': disc('add-line', PINK, 160),
  '/pages-pmz/static/image/tb4.png': tile('notification-fill', PINK),
  '/pages-pmz/static/image/tb5.png': tile('message-4-fill', TEAL),
  '/pages-pmz/static/image/tb6.png': tile('bill-fill', '#f2a03f'),
  '/pages-pmz/static/image/wx.png': disc('wechat-pay-fill', '#2dc26b'),
  '/pages-pmz/static/image/zfb.png': disc('alipay-fill', '#3f8ff5'),
  '/pages-pmz/static/image/yhk.png': disc('bank-card-fill', '#f2a03f'),
  '/pages-pmz/static/weixin.png': disc('wechat-pay-fill', '#2dc26b'),
  '/pages-pmz/static/zhifubao.png': disc('alipay-fill', '#3f8ff5'),

  '/pages-pmz/static/video-images/jubao.png': disc('alert-fill', '#7b8499'),
  '/pages-pmz/static/video-images/jubao1.png': disc('alert-fill', '#7b8499'),
  '/pages-pmz/static/video-images/renqier.png': disc('fire-fill', '#f2704c'),
  '/pages-pmz/static/video-images/copylianjie.png': disc('link-line', '#4c9bf5'),
  '/pages-pmz/static/video-images/copylianjie1.png': disc('link-line', '#4c9bf5'),
  '/pages-pmz/static/video-images/quanxian.png': disc('lock-fill', '#7b6fd6'),
  '/pages-pmz/static/video-images/shanchu.png': disc('delete-2-fill', '#e5484d'),
  '/pages-pmz/static/video-images/commont.png': disc('star-fill', GOLD),
  '/pages-pmz/static/video-images/pengyy1.png': disc('moment-fill', '#46b96a'),
  '/pages-pmz/static/video-images/weixn1.png': disc('wechat-fill', '#2dc26b'),

  '/pages-pmz/static/baby/dangan.png': tile('folder-2-fill', '#4c9bf5'),
  '/pages-pmz/static/baby/dangan1.png': tile('folder-2-fill', PINK),
  '/pages-pmz/static/baby/zzcz.png': tile('leaf-fill', '#46b96a'),
  '/pages-pmz/static/baby/qinzi.png': tile('heart-hand-fill', '#f2a03f'),
  '/pages-pmz/static/baby/qinyou.png': tile('group-fill', '#8a6fd6'),
  '/pages-pmz/static/baby/wancheng.png': emoji('party-popper', 240),
  '/pages-pmz/static/baby/nan.png': standing('boy-light', '#4c9bf5'),
  '/pages-pmz/static/baby/nv.png': standing('girl-light', PINK),
  '/pages-pmz/static/baby/meadow.png': meadow(),
  ...Object.fromEntries(childrenEmoji.map((name, index) => [`/static/img/meme/emoji_${index}.png`, emoji(name, 96)])),
  ...Object.fromEntries(
    subjects.map((name, index) => [`/seed/categories/${numbered(index)}.png`, subject(name, index)]),
  ),
  ...Object.fromEntries(covers.map((name, index) => [`/seed/tracks/${numbered(index)}.jpg`, cover(name, index)])),
  '/pages-pmz/static/user/nanbg.png': backdrop('#4c9bf5'),
  '/pages-pmz/static/user/nvbg.png': backdrop(PINK),
} satisfies Record<string, Picture>

/**
 * Makes a square portrait by placing the whole standing figure at half size and letting the canvas
 * crop it. The figure's middle, x = 200, lands at 200 × 0.5 - 20 = 80, the centre of 160. The
 * lower edge falls at (160 + 14) / 0.5 = 348 in the figure's units, just below the shoulders, so
 * the hands at y = 436 are out of view. Moving the head or shoulders in standing changes these
 * portraits too.
 */
function child(name: string, cloth: string, ground: string): Picture {
  const whole = standing(name, cloth).content
  return drawing(
    160,
    160,
    `<rect width="160" height="160" fill="${ground}"/><g transform="translate(-20 -14) scale(.5)">${whole}</g>`,
  )
}

function subject(name: string, index: number): Picture {
  // Index 7 gives 7 % 6 = 1, the second colour, so neighbours differ and the colours repeat after
  // six.
  const ground = GROUNDS[index % GROUNDS.length]
  // The offset 31 centres the icon: (150 - 88) / 2.
  return drawing(150, 150, `<circle cx="75" cy="75" r="75" fill="${ground}"/>${icon(name, 88, '', 31, 31)}`)
}

function cover(name: string, index: number): Picture {
  // Walks the colours in another order than subject does: indexes 0, 1, 2, 3 give 2, 1, 0, 5.
  const ground = GROUNDS[(index * 5 + 2) % GROUNDS.length]
  // The rings are centred right of and below the middle. The largest reaches 165 + 86 = 251, so
  // the 240 unit canvas cuts it at the right and bottom.
  const rings = [86, 72, 58].map(
    (r) => `<circle cx="165" cy="165" r="${r}" fill="none" stroke="#fff" stroke-width="3"/>`,
  )
  // The icon comes after the rings so that it covers them where they meet. It spans 50 to 190 and
  // is centred.
  return drawing(
    240,
    240,
    `<rect width="240" height="240" fill="${ground}"/><g opacity=".75">${rings.join('')}</g>${icon(name, 140, '', 50, 50)}`,
  )
}

function task(name: string): Picture {
  // The gradient id must match the url(#g) in the fill. The function together uses the same id, so
  // the two markups can't be joined in one SVG without renaming one. The icon is centred by (320 -
  // 150) / 2 = 85.
  return drawing(
    320,
    320,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#fff1e2"/><stop offset="1" stop-color="#ffe0ea"/></linearGradient></defs><rect width="320" height="320" rx="32" fill="url(#g)"/>${icon(name, 150, '', 85, 85)}`,
  )
}

function photoPlaceholder(): Picture {
  return drawing(
    320,
    320,
    `<rect width="320" height="320" rx="32" fill="#fbf1f1"/>${icon('mingcute:camera-2-line', 104, '#dcaab0', 108, 108)}`,
  )
}

function together(): Picture {
  // The icons sit at the right, leaving the area left of x = 440 plain. The balloon spans x 440 to
  // 530 and the bear starts at 500, so they overlap, and the balloon is in front because it is
  // drawn last.
  return drawing(
    690,
    260,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#ffb3c6"/><stop offset="1" stop-color="#ffd9a0"/></linearGradient></defs><rect width="690" height="260" rx="32" fill="url(#g)"/><circle cx="590" cy="150" r="150" fill="#fff" opacity=".3"/>${icon('teddy-bear', 160, '', 500, 76)}${icon('balloon', 90, '', 440, 30)}`,
  )
}

/** Background for a child, whom the app shows near the lower edge. */
function meadow(): Picture {
  // Translation comes before scaling, so x and y are canvas units whatever the size. The flat base
  // lies 60 × size below y: a cloud at y = 500 with size 0.9 rests at 554.
  const cloud = (x: number, y: number, size: number) =>
    `<path transform="translate(${x} ${y}) scale(${size})" d="M0 60a30 30 0 0 1 26-48a56 56 0 0 1 104-6a42 42 0 0 1 66 22a27 27 0 0 1 8 32Z" fill="#fff" opacity=".8"/>`
  // The point given is the centre of the blossom, and the stem ends 30 below it. Circles that omit
  // cx or cy rely on the SVG default of 0.
  const flower = (x: number, y: number, colour: string) =>
    `<g transform="translate(${x} ${y})"><path d="M0 6V30" stroke="#63ad6a" stroke-width="4"/><circle cx="-8" r="7" fill="${colour}"/><circle cx="8" r="7" fill="${colour}"/><circle cy="-8" r="7" fill="${colour}"/><circle cy="8" r="7" fill="${colour}"/><circle r="6" fill="#fff3c4"/></g>`
  // The point given is the top of the trunk, not its foot, which lies 60 × size lower: y = 970 at
  // size 0.9 puts the foot at 1024. The crown is drawn after the trunk and hides its top.
  const tree = (x: number, y: number, size: number) =>
    `<g transform="translate(${x} ${y}) scale(${size})"><path d="M-7 0h14v60h-14Z" fill="#b98a64"/><circle cy="-34" r="52" fill="#8fd3a0"/><circle cx="-16" cy="-46" r="22" fill="#a9e0b4"/></g>`
  // Painted from back to front: sky, sun and clouds, far hill, trees, two nearer hills, then
  // flowers. Each hill runs down to the canvas edge, so its closing vertical must make up the rest
  // of the height. The far one ends its curve at 1010 - 40 - 50 = 920 and needs v480 to reach
  // 1400. Changing a curve's end without that number leaves a gap or an overshoot.
  return drawing(
    780,
    1400,
    `<defs><linearGradient id="s" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#bfe6fb"/><stop offset=".7" stop-color="#f3fbf4"/></linearGradient></defs>
    <rect width="780" height="1400" fill="url(#s)"/><circle cx="660" cy="500" r="70" fill="#ffe7a8"/>${cloud(60, 500, 0.9)}${cloud(420, 400, 0.6)}${cloud(560, 640, 0.75)}
    <path d="M0 1010q190-130 420-40t360-50v480H0Z" fill="#d6f1d3"/>${tree(90, 970, 0.9)}${tree(700, 930, 1.15)}
    <path d="M0 1110q240-90 470-20t310-30v340H0Z" fill="#bce6ba"/><path d="M0 1200q300-60 780-10v210H0Z" fill="#a3daa4"/>
    ${flower(60, 1250, '#ff9fb8')}${flower(130, 1330, '#fff')}${flower(650, 1310, '#ffd36b')}${flower(730, 1250, '#fff')}${flower(300, 1355, '#ff9fb8')}${flower(540, 1360, '#8fc4ff')}`,
  )
}

/** Draws a standing child. One hand rises while `wave` goes from 0 to 1. */
export function standing(name: string, cloth: string, wave = 0): Picture {
  // Just the start of the name matters: 'girl-light' gives the girl, and any name that doesn't
  // begin with 'girl' gives the boy.
  const girl = name.startsWith('girl')
  const [skin, shade, hair, ink] = ['#fcdcc4', '#f2bd9e', '#51392f', '#3b2b29']
  // Sleeves, shoes and trim derive from the one clothing colour, so a caller recolours them
  // together. The boy's trousers keep a fixed blue.
  const [dark, light] = [tone(cloth, -0.1), tone(cloth, 0.55)]
  // Moves in a straight line from (296, 436) at 0 to (370, 224) at 1; halfway it is at (333, 330).
  // At 0 it mirrors the fixed left hand at x = 104. The value is not clamped, and at 1.5 the hand
  // would be at x = 407, past the 400 unit canvas.
  const hand = { x: 296 + wave * 74, y: 436 - wave * 212 }
  // The sleeve has two fixed shapes and switches above 0.3 instead of bending gradually; exactly
  // 0.3 still counts as lowered. The final drawing tests the same limit three more times to choose
  // the layer of the arm, so change all four together.
  const sleeve =
    wave > 0.3 ? 'M242 316q40-2 62 26l-24 26Q252 372 244 352Z' : 'M250 322q30 10 44 52l-32 14Q250 360 244 344Z'
  // The curve's control point rises with the hand, from (292, 388) to (336, 344), to keep the arm
  // bent. At 0 it mirrors the left arm. The sleeve follows the arm in the string so that it covers
  // the shoulder end.
  const arm = `<path d="M258 344Q${292 + wave * 44} ${388 - wave * 44} ${hand.x} ${hand.y}" fill="none" stroke="${skin}" stroke-width="30" stroke-linecap="round"/><path d="${sleeve}" fill="${dark}"/>`
  // Repeats a part mirrored about x = 200, since the matrix maps x to 400 - x: an ear at 102 gets
  // its twin at 298. Pass parts drawn on the left side, and change the 400 if the canvas width
  // changes.
  const both = (left: string) => `${left}<g transform="matrix(-1 0 0 1 400 0)">${left}</g>`
  // The boy's trousers come before the shirt, whose lower edge overlaps their top at y = 432 and
  // hides the seam.
  const body = girl
    ? `<path d="M154 306h92q16 2 20 18l34 142q2 12-10 16-90 28-180 0-12-4-10-16l34-142q4-16 20-18Z" fill="${cloth}"/>
      <path d="M104 450q96 32 192 0l5 20q0 10-11 12-90 28-180 0-11-2-11-12Z" fill="${light}"/>
      <path d="M126 372q74 20 148 0l4 16q-78 22-156 0Z" fill="${dark}"/>`
    : `<path d="M128 432h144l6 74q0 12-12 12h-46q-10 0-12-10l-8-34-8 34q-2 10-12 10h-46q-12 0-12-12Z" fill="#4b6796"/>
      <path d="M152 306h96q26 2 28 28l4 104q0 12-12 13-68 8-136 0-12-1-12-13l4-104q2-26 28-28Z" fill="${cloth}"/>
      <path d="M122 382q78 14 156 0l2 26q-80 14-160 0Z" fill="${light}"/>`
  // Holds the left eye with its brow and cheek, so mirroring it completes both sides of the face.
  const eye = `<ellipse cx="160" cy="208" rx="10" ry="12.5" fill="${ink}"/><circle cx="163.5" cy="203.5" r="4" fill="#fff"/>
    <path d="M146 182q13-9 27-3" fill="none" stroke="${hair}" stroke-width="5" stroke-linecap="round"/><ellipse cx="137" cy="238" rx="17" ry="11" fill="#f58f80" opacity=".42"/>`
  const tail = `<path d="M104 188C72 168 42 190 40 226 38 262 56 288 76 284 100 280 96 244 114 222Z" fill="${hair}"/>`
  // Kept apart from the tail because the two need different layers: tails go behind the head, bows
  // on top of the front hair.
  const bow = `<path d="M94 184l-26-15q-8 13 0 30ZM94 184l18-22q13 7 12 24Z" fill="${cloth}"/><circle cx="95" cy="184" r="8" fill="${dark}"/>`
  // Order in this string is depth. Legs come first so that clothes cover their tops, and back hair
  // and ears precede the face, which leaves just the outer part of the ears showing. Front hair
  // follows the face. A lowered arm goes behind the body, and its sleeve is then drawn again on
  // top because the clothes have covered it. A raised arm is left to the very end, so it passes in
  // front of the head and hair.
  return drawing(
    400,
    640,
    `<ellipse cx="200" cy="620" rx="118" ry="13" fill="#1d4a33" opacity=".13"/>
    ${both(`<path d="M168 470V584" stroke="${skin}" stroke-width="36" stroke-linecap="round"/><path d="M150 560h36v34h-36Z" fill="#fff"/><path d="M188 614h-52q-12 0-12-11 0-17 26-23h38Z" fill="${dark}"/>`)}
    <path d="M142 344Q108 388 104 436" fill="none" stroke="${skin}" stroke-width="30" stroke-linecap="round"/>${wave > 0.3 ? '' : arm}
    <path d="M180 270h40v46q-20 18-40 0Z" fill="${shade}"/>${body}
    <path d="M150 322q-30 10-44 52l32 14Q150 360 156 344Z" fill="${dark}"/>${wave > 0.3 ? '' : `<path d="${sleeve}" fill="${dark}"/>`}
    <path d="M172 304q28 24 56 0l10 10q-14 30-38 14-24 16-38-14Z" fill="#fff"/>
    ${girl ? both(tail) : ''}<path d="M94 204C82 108 140 66 200 66S318 108 306 204Z" fill="${hair}"/>
    ${both(`<circle cx="102" cy="210" r="17" fill="${shade}"/>`)}
    <path d="M101 186C101 116 146 86 200 86S299 116 299 186C299 254 256 290 200 290S101 254 101 186Z" fill="${skin}"/>
    ${
      girl
        ? `<path d="M95 202C78 104 142 58 200 58S322 104 305 202C304 170 292 146 268 136 232 128 206 112 196 98 178 132 128 144 112 158 100 170 97 184 95 202Z" fill="${hair}"/>`
        : `<path d="M96 196C74 104 130 62 190 62 196 46 214 40 232 44 222 50 218 56 218 64 284 66 324 116 304 196 300 168 290 148 274 138 240 150 182 142 156 120 146 142 112 158 96 196Z" fill="${hair}"/>`
    }
    ${both(eye)}
    <path d="M195 228q5 4 10 0" fill="none" stroke="${shade}" stroke-width="4" stroke-linecap="round"/>
    <path d="M178 246q22 7 44 0-4 25-22 25t-22-25Z" fill="#b8453f"/><path d="M188 264q12-8 24 0-5 7-12 7t-12-7Z" fill="#f58f80"/>
    ${girl ? both(bow) : ''}${wave > 0.3 ? arm : ''}`,
  )
}
