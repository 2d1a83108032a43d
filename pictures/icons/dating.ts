/*
 * Maps image paths under `/pages-lnq/static` to pictures. Simple entries call the shared shape
 * helpers directly, while avatars, sample photos, badges and certificates go through the functions
 * below the table, which put SVG markup together and hand it to `drawing` with a fixed size. Chat
 * stickers are added by spreading the results of `stickers`, which turns lists of names into
 * numbered paths. The table is built once, when the module loads, and the only state shared by its
 * parts is the set of colour constants.
 */
import { datingStickers } from '../emoji'
import { bust } from '../faces'
import { backdrop, banner, disc, drawing, emoji, glyph, icon, placeholder, text, tone, type Picture } from '../shapes'

/**
 * Names and colours pair up by position, so a new colour has to go in at the same place in both
 * lists. These constants must stay above the table, which reads them while the module loads.
 */
const [ROSE, INK, GREY, PLUM] = ['#ff6b9d', '#333333', '#8b93a5', '#a45bd0']
/**
 * Shared by the three certificate glyphs and the icon inside the `verified` badge, so that they
 * match. The badge's words and ground have their own greens.
 */
const VERIFIED = '#35b37e'

/**
 * The functions called here can stand further down because function declarations are hoisted. The
 * keys are complete paths, and a key repeated by a later spread would silently replace the earlier
 * picture, so the numbering rules given to `stickers` must not produce a path that is already
 * taken.
 */
export default {
  '/pages-lnq/static/logo.png': disc('love-fill', ROSE, 160),
  '/pages-lnq/static/default-avatar.png': person('#ffd9e6'),
  '/pages-lnq/static/user/male.png': person('#cfe2ff'),
  '/pages-lnq/static/user/female.png': person('#ffd9e6'),
  '/pages-lnq/static/image/mine/addlunet.png': person('#ead9ff'),
  '/pages-lnq/static/yuelao/teacher.png': emoji('love-letter'),

  '/pages-lnq/static/tabbar/indexF.png': glyph('home-4-line', INK),
  '/pages-lnq/static/tabbar/indexT.png': glyph('home-4-fill', ROSE),
  '/pages-lnq/static/tabbar/eventF.png': glyph('celebrate-line', INK),
  '/pages-lnq/static/tabbar/eventT.png': glyph('celebrate-fill', ROSE),
  '/pages-lnq/static/tabbar/newsF.png': glyph('message-3-line', INK),
  '/pages-lnq/static/tabbar/newsT.png': glyph('message-3-fill', ROSE),
  '/pages-lnq/static/tabbar/mine.png': glyph('user-3-line', INK),
  '/pages-lnq/static/tabbar/mineT.png': glyph('user-3-fill', ROSE),

  '/pages-lnq/static/home/teacher.png': banner('teacup-without-handle', '#f2913f'),
  '/pages-lnq/static/home/match.png': banner('heart-with-arrow', ROSE),
  '/pages-lnq/static/home/single.png': banner('sparkling-heart', PLUM),
  '/pages-lnq/static/home/almanac.png': banner('tear-off-calendar', '#35b38a'),

  '/pages-lnq/static/almanac/date_icon.png': glyph('flower-4-fill', '#e58aa8'),
  '/pages-lnq/static/almanac/peach_flower.png': emoji('cherry-blossom', 240),
  '/pages-lnq/static/chat/emoji.png': glyph('emoji-line', INK),
  '/pages-lnq/static/chat/keyboard.png': glyph('keyboard-line', INK),
  '/pages-lnq/static/chat/more.png': glyph('add-circle-line', INK),
  '/pages-lnq/static/chat/voice2.png': glyph('mic-line', INK),

  '/pages-lnq/static/news/visitors.png': emoji('footprints', 144),
  '/pages-lnq/static/news/favourites.png': emoji('star', 144),
  '/pages-lnq/static/news/notices.png': emoji('bell', 144),

  '/pages-lnq/static/coin/coin_decoration.png': emoji('coin', 240),
  '/pages-lnq/static/coin/smPay.png': disc('scan-line', '#6b7cf5'),
  '/pages-lnq/static/coin/wxPay.png': disc('wechat-pay-fill', '#2dc26b'),
  '/pages-lnq/static/coin/zfbPay.png': disc('alipay-fill', '#3f8ff5'),

  '/pages-lnq/static/event/chakan.png': emoji('wrapped-gift', 240),
  '/pages-lnq/static/event/chakan2.png': emoji('hourglass-not-done', 240),
  '/pages-lnq/static/event/dzh.png': glyph('wave-hand-line', GREY),
  '/pages-lnq/static/event/icon-play.svg': disc('play-fill', '#5b6478'),
  '/pages-lnq/static/event/lsbg.png': backdrop(ROSE),
  '/pages-lnq/static/event/smrz.png': glyph('safety-certificate-fill', VERIFIED),
  '/pages-lnq/static/event/yrz.png': verified('已认证'),

  '/pages-lnq/static/image/index/baguatu.png': emoji('yin-yang', 240),
  '/pages-lnq/static/image/index/laoshitishi.png': emoji('crown', 240),
  '/pages-lnq/static/image/index/tishi.png': emoji('crown', 240),
  '/pages-lnq/static/image/index/sc1.png': disc('star-fill', '#f5b13d'),
  '/pages-lnq/static/image/index/sc2.png': disc('star-line', '#a9b4c9'),
  '/pages-lnq/static/image/mine/shiming.png': emoji('identification-card', 240),
  '/pages-lnq/static/image/my/coins.png': banner('coin', '#e8a93a'),
  '/pages-lnq/static/image/my/favourites.png': banner('star', ROSE),
  '/pages-lnq/static/image/my/member.png': banner('crown', '#d08b34', 700, 150),
  '/pages-lnq/static/image/my/posts.png': emoji('camera-with-flash', 96),
  '/pages-lnq/static/image/my/visitors.png': emoji('eyes', 96),
  '/pages-lnq/static/image/my/identity.png': emoji('identification-card', 96),
  '/pages-lnq/static/image/my/couple.png': emoji('wedding', 96),
  '/pages-lnq/static/image/my/advice.png': emoji('light-bulb', 96),
  '/pages-lnq/static/image/my/appeal.png': emoji('balance-scale', 96),
  '/pages-lnq/static/image/my/service.png': emoji('headphone', 96),
  '/pages-lnq/static/image/my/settings.png': emoji('gear', 96),
  '/pages-lnq/static/image/my/matchmaker.png': emoji('love-letter', 96),
  '/pages-lnq/static/image/member/exclusive.png': emoji('gem-stone', 96),
  '/pages-lnq/static/image/member/badge.png': emoji('sports-medal', 96),
  '/pages-lnq/static/image/member/match.png': emoji('magnifying-glass-tilted-left', 96),
  '/pages-lnq/static/image/member/teacher.png': emoji('teacup-without-handle', 96),
  '/pages-lnq/static/image/my/bg.png': backdrop(ROSE, 620),
  '/pages-lnq/static/image/my/sm.png': glyph('safety-certificate-fill', VERIFIED),
  '/pages-lnq/static/image/my/vsm.png': glyph('safety-certificate-fill', VERIFIED),
  '/pages-lnq/static/user/isthislogin.png': glyph('check-circle-fill', ROSE),
  '/pages-lnq/static/user/rzbg.png': backdrop(ROSE),
  '/pages-lnq/static/user/rzicon.png': verificationHeading(),
  '/pages-lnq/static/userinfo/zj.png': placeholder('camera-2-line', 320),
  '/pages-lnq/static/userinfo/step1.png': emoji('love-letter', 240),
  '/pages-lnq/static/userinfo/step2.png': emoji('birthday-cake', 240),
  '/pages-lnq/static/userinfo/step3.png': emoji('straight-ruler', 240),
  '/pages-lnq/static/userinfo/step4.png': emoji('house-with-garden', 240),
  '/pages-lnq/static/userinfo/step5.png': emoji('camera-with-flash', 240),
  '/pages-lnq/static/userinfo/man.png': portrait(bust(66), '#dcebff'),
  '/pages-lnq/static/userinfo/woman.png': portrait(bust(65), '#ffe1ec'),
  // Examples of unsuitable profile pictures: too dark, covered, several people, too far away.
  '/pages-lnq/static/userinfo/jy1.png': portrait(
    `${bust(62)}<rect width="240" height="240" fill="#10131f" opacity=".78"/>`,
  ),
  '/pages-lnq/static/userinfo/jy2.png': portrait(
    `${bust(61)}<path d="M84 122Q120 138 156 122V150Q120 188 84 150Z" fill="#dfe9f2"/><rect x="82" y="96" width="76" height="24" rx="11" fill="#252a36"/>`,
  ),
  '/pages-lnq/static/userinfo/jy3.png': portrait(
    `<g transform="translate(-52 20)">${bust(64)}</g><g transform="translate(56 20)">${bust(69)}</g>`,
  ),
  '/pages-lnq/static/userinfo/jy4.png': portrait(
    `<rect y="170" width="240" height="70" fill="#b9d8b4"/><g transform="translate(96 116) scale(.26)">${bust(68)}</g>`,
    '#d5e9f7',
  ),
  '/pages-lnq/static/yuelao/icon/team.png': emoji('handshake'),
  '/pages-lnq/static/yuelao/icon/zengjiaxinxi.png': emoji('magnifying-glass-tilted-left'),
  '/pages-lnq/static/yuelao/icon/zu.png': emoji('card-index-dividers'),
  '/pages-lnq/static/yuelao/icon/fabu.png': emoji('memo'),
  '/pages-lnq/static/yuelao/icon/zhengshu.png': emoji('trophy'),
  '/pages-lnq/static/yuelao/ylbg.png': backdrop('#f0607f'),
  '/pages-lnq/static/yuelao/zhengshu.png': certificate('#fff8ec', '#d09a4e', 'hibiscus'),

  ...stickers(datingStickers.lunetta, (number) => `emoji1/emoji${number}`),
  // The files are in two folders, and some numbers are missing.
  ...stickers(datingStickers.oldStyle, (number) =>
    number > 10 ? `emoji3/emoji${number - 9}` : `emoji2/emoji${number > 8 ? number + 1 : number}`,
  ),
  ...stickers(datingStickers.animals, (number) => `emoji4/emoji (${number > 7 ? number + 1 : number})`),

  '/pages-lnq/static/engagementContract/template1.png': certificate('#fff1f4', '#e58aa8', 'cherry-blossom'),
  '/pages-lnq/static/engagementContract/template2.png': certificate('#f4faf0', '#86ac74', 'herb'),
  '/pages-lnq/static/engagementContract/template3.png': certificate('#fff0e4', '#cf3b32', 'red-paper-lantern'),
  '/pages-lnq/static/engagementContract/template4.png': certificate('#f9eeff', '#b07fd6', 'bouquet'),
  '/pages-lnq/static/engagementContract/template5.png': certificate('#b8232a', '#f6d48a', 'red-envelope', '囍'),
  '/pages-lnq/static/engagementContract/template6.png': certificate('#fdf3dc', '#b8232a', 'lotus', '囍'),
} satisfies Record<string, Picture>

/**
 * Turns an ordered list of emoji names into path and picture pairs. `file` receives a number
 * counted from 1 and returns the path below `chat/` without its extension, which lets each set
 * skip its own gaps. For `oldStyle`, 8 gives `emoji2/emoji8`, 9 gives `emoji2/emoji10`, 10 gives
 * `emoji2/emoji11`, and 11 starts the next folder at `emoji3/emoji2`. For `animals`, 7 stays 7 but
 * 8 becomes `emoji (9)`.
 */
function stickers(drawn: string[], file: (number: number) => string) {
  // The position in the list decides the file name, so inserting or removing a name shifts every
  // sticker after it to another path. An empty list gives an empty object, which spreads to
  // nothing.
  return Object.fromEntries(
    drawn.map((name, index) => [`/pages-lnq/static/chat/${file(index + 1)}.png`, emoji(name, 120)]),
  )
}

/**
 * `people` is raw SVG markup in a 240 by 240 space, painted over the ground. That order lets a
 * caller add covering shapes after the figure: the dark sheet in `jy1` has opacity .78, so 22% of
 * both the figure and the ground still shows through. In `jy4`, scale .26 shrinks a 240-unit box
 * to about 62 units, for a figure far from the camera.
 */
function portrait(people: string, ground = '#e8ebf3'): Picture {
  return drawing(240, 240, `<rect width="240" height="240" fill="${ground}"/>${people}`)
}

/**
 * Only the ground differs between these avatars. The white head ends at y 92 and the shoulders
 * begin at y 102, so a strip of 10 units keeps them apart. The outline is the same as that of
 * `noFace` in the host icons.
 */
function person(ground: string): Picture {
  return drawing(
    160,
    160,
    `<rect width="160" height="160" fill="${ground}"/><circle cx="80" cy="64" r="28" fill="#fff"/><path d="M24 160c2-40 26-58 56-58s54 18 56 58Z" fill="#fff"/>`,
  )
}

function verified(words: string): Picture {
  // The radius of 26 is half the height, which makes the ends fully round. The icon is 34 high and
  // starts at y 9, so it is centred in 52. It ends at x 46, leaving 8 units before the words at x
  // 54. The width is fixed, so longer words would need a wider badge.
  return drawing(
    170,
    52,
    `<rect width="170" height="52" rx="26" fill="#e5f5ec"/>${icon('mingcute:safety-certificate-fill', 34, VERIFIED, 12, 9)}${text(words, 54, 36, 28, '#1c6b4b')}`,
  )
}

/** Background for a heading, which the app shows on the left. */
function verificationHeading(): Picture {
  // The pale circle reaches past the right and bottom edges, to x 740 and y 420, so the group is
  // clipped to the rounded rectangle to keep the corners clear. The icon covers x 462 to 632,
  // which leaves the left side free for the heading.
  return drawing(
    675,
    300,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#fff6f3"/><stop offset="1" stop-color="#ffd9e0"/></linearGradient><clipPath id="c"><rect width="675" height="300" rx="36"/></clipPath></defs><g clip-path="url(#c)"><rect width="675" height="300" fill="url(#g)"/><circle cx="560" cy="240" r="180" fill="#fff" opacity=".25"/></g>${icon('identification-card', 170, '', 462, 66)}`,
  )
}

/**
 * `line` colours both frames and the mark near the bottom. A non-empty `seal` is drawn as large,
 * faint text centred on x 375. The default empty string is falsy and gives a 150-unit heart from x
 * 300 instead, which is centred on the same 375.
 */
function certificate(paper: string, line: string, blossom: string, seal = ''): Picture {
  // The frames are inset by 36 and 52 units on each side, so their sizes depend on the 750 by 1334
  // canvas: 750 - 2 × 36 = 678 and 750 - 2 × 52 = 646. The large blossoms sit 20 units from the
  // top left and bottom right corners, since 580 + 150 = 730. The blossoms come after the frames
  // and so cover the lines there.
  return drawing(
    750,
    1334,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${tone(paper, 0.25)}"/><stop offset="1" stop-color="${paper}"/></linearGradient></defs><rect width="750" height="1334" fill="url(#g)"/>
    <rect x="36" y="36" width="678" height="1262" rx="26" fill="none" stroke="${line}" stroke-width="5"/><rect x="52" y="52" width="646" height="1230" rx="16" fill="none" stroke="${line}" stroke-width="2" opacity=".7"/>
    <g opacity=".95">${icon(blossom, 150, '', 20, 20)}${icon(blossom, 96, '', 150, 34)}${icon(blossom, 150, '', 580, 1164)}${icon(blossom, 96, '', 500, 1204)}</g>
    ${seal ? text(seal, 375, 1120, 190, line, 'text-anchor="middle" opacity=".22" font-weight="900"') : icon('mingcute:love-fill', 150, tone(line, 0.6), 300, 1030)}`,
  )
}
