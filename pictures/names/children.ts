/*
 * Maps the image paths of a children's mini-app to pictures. Small signs come straight from shared
 * helpers, while scenes that need several layers are put together by the functions below the
 * table. Lists of names are expanded into numbered paths, so a name's position decides which file
 * it fills. The table is built while the module loads: constants it reads have to stand above it,
 * whereas the functions are hoisted and can follow. One of them, the standing child, is exported
 * as well, because its arm can be posed for single frames of an animation.
 */
import { childrenEmoji } from '../emoji'
import { backdrop, disc, drawing, emoji, glyph, icon, slot, tile, type Picture } from '../shapes'

/**
 * Names and values are matched by position, so a new colour has to be added at the same place on
 * both sides.
 */
const [PINK, TEAL, WHITE, GREY, GOLD] = ['#ff6494', '#21b0c2', '#ffffff', '#8b93a5', '#ffc53d']

/** What videos are about, and what stands on the covers of the music for them; both in the order of their files. */
const subjects = `baby-bottle microphone performing-arts artist-palette puzzle-piece open-book telescope soccer-ball
  bowl-with-spoon dog-face luggage seedling grinning-squinting-face light-bulb red-paper-lantern school`.split(/\s+/)
/**
 * Splitting at any white space lets the names run over several lines. The text must neither begin
 * nor end with a space or line break, as that would add an empty name and, at the beginning, shift
 * the numbers. `balloon` fills 01.jpg and `sleeping-face` 26.jpg; a name put in between moves all
 * later ones to other files.
 */
const covers = `balloon footprints crescent-moon candy house-with-garden evergreen-tree teddy-bear baby-chick
  beach-with-umbrella sheaf-of-rice umbrella-with-rain-drops sun-with-face kite potted-plant glowing-star carousel-horse
  alien-monster snowman star tiger-face honeybee ewe musical-notes white-flower bell sleeping-face`.split(/\s+/)
/**
 * Shared by the round pictures for videos and the sleeves for music, which walk through the list
 * in different steps. Changing its length changes the colours of both.
 */
const GROUNDS = ['#ffd9e2', '#ffe7c7', '#d5ecff', '#dcf3d6', '#e8defb', '#d2f1ee']
/**
 * Counts from 1 with at least two digits: index 0 gives "01", index 9 gives "10", and index 99
 * would give "100". The emoji files don't use it; their numbers start at 0 and aren't padded.
 */
const numbered = (index: number) => String(index + 1).padStart(2, '0')

/** The children's mini-app: videos, baby profiles, gifts. */
export default {
  '/pages-pmz/static/boy.png': child('boy-light', '#cfe9ff'),
  '/pages-pmz/static/gerentx.png': child('baby-light', '#ffe3cf'),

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

  '/pages-pmz/static/qyzz.png': slot('certificate-line'),
  '/pages-pmz/static/shangchuanimg.png': slot('pic-line', 400, 260),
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
  '/pages-pmz/static/other/tupian.png': task('artist-palette'),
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
  ...Object.fromEntries(childrenEmoji.map((name, index) => [`/static/img/meme/emoji_${index}.png`, emoji(name, 96)])),
  ...Object.fromEntries(
    subjects.map((name, index) => [`/seed/categories/${numbered(index)}.png`, subject(name, index)]),
  ),
  ...Object.fromEntries(covers.map((name, index) => [`/seed/tracks/${numbered(index)}.jpg`, cover(name, index)])),
  '/pages-pmz/static/user/nanbg.png': backdrop('#4c9bf5'),
  '/pages-pmz/static/user/nvbg.png': backdrop(PINK),
} satisfies Record<string, Picture>

/**
 * Puts a head on a plain square. The icon has 16 units free on either side, but 24 above and only
 * 8 below, so that it sits low, as in a portrait.
 */
function child(name: string, ground: string): Picture {
  return drawing(160, 160, `<rect width="160" height="160" fill="${ground}"/>${icon(name, 128, '', 16, 24)}`)
}

function subject(name: string, index: number): Picture {
  // The colours repeat after six names, so names 1 and 7 share one while neighbours differ.
  const ground = GROUNDS[index % GROUNDS.length]
  // The icon is centred, as 31 + 88 + 31 = 150. Its corners lie about 62 from the middle, inside
  // the radius of 75, so no part of it can stick out of the circle. Outside the circle the picture
  // stays clear.
  return drawing(150, 150, `<circle cx="75" cy="75" r="75" fill="${ground}"/>${icon(name, 88, '', 31, 31)}`)
}

/** A record in its sleeve. */
function cover(name: string, index: number): Picture {
  // Steps of 5 through six colours still reach all of them, because 5 and 6 have no common factor:
  // indexes 0 to 5 give 2, 1, 0, 5, 4 and 3. With a list of five colours the same formula would
  // stay on one colour for good, so check the step when the list changes.
  const ground = GROUNDS[(index * 5 + 2) % GROUNDS.length]
  // The grooves share a centre at (165, 165), towards the lower right. The largest reaches 165 +
  // 86 = 251 and is cut off by the edge at 240, as if the record were lying partly out of view.
  const rings = [86, 72, 58].map(
    (r) => `<circle cx="165" cy="165" r="${r}" fill="none" stroke="#fff" stroke-width="3"/>`,
  )
  // The icon comes after the rings and covers their middle. It is centred on the sleeve, 50 + 140
  // + 50 = 240, and not on the record.
  return drawing(
    240,
    240,
    `<rect width="240" height="240" fill="${ground}"/><g opacity=".75">${rings.join('')}</g>${icon(name, 140, '', 50, 50)}`,
  )
}

/**
 * Draws a large emoji in the middle of a soft, rounded square: 85 + 150 + 85 = 320. The name is
 * passed to `icon` with an empty colour, as for the other emoji here, so it has to be one that
 * brings its own colours.
 */
function task(name: string): Picture {
  return drawing(
    320,
    320,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#fff1e2"/><stop offset="1" stop-color="#ffe0ea"/></linearGradient></defs><rect width="320" height="320" rx="32" fill="url(#g)"/>${icon(name, 150, '', 85, 85)}`,
  )
}

function together(): Picture {
  // Everything but the gradient is kept to the right: circle and balloon both begin at x 440,
  // which leaves the left part of the banner free. The circle reaches beyond the right and lower
  // edges and is cut off there. The balloon is drawn last and so lies over the bear where their
  // boxes meet, between x 500 and 530.
  return drawing(
    690,
    260,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="#ffb3c6"/><stop offset="1" stop-color="#ffd9a0"/></linearGradient></defs><rect width="690" height="260" rx="32" fill="url(#g)"/><circle cx="590" cy="150" r="150" fill="#fff" opacity=".3"/>${icon('teddy-bear', 160, '', 500, 76)}${icon('balloon', 90, '', 440, 30)}`,
  )
}

/** A whole child, arms at ease or, by `wave` from 0 to 1, one hand waving. */
export function standing(name: string, cloth: string, wave = 0): Picture {
  // Used for arms and legs only, as the head comes from the icon. A head of another skin tone
  // would need a matching colour here.
  const skin = '#f7c9a8'
  // The name chooses both the head and the clothes: `girl-light` gives a dress, and any name that
  // doesn't begin with "girl" gives a shirt with short trousers.
  const girl = name.startsWith('girl')
  // Layers go from back to front. Limbs come first so that the clothes cover their upper ends, and
  // the head comes last, overlapping the top of the clothes at y 316 with its lower edge at 330.
  // Only the arm on the right depends on `wave`: its hand goes from (292, 440) at 0 through (317,
  // 345) at 0.5 to (342, 250) at 1, and the elbow rises with it. The sleeve has just two positions
  // and switches once `wave` passes 0.3, so it doesn't hang down beside a raised arm.
  return drawing(
    400,
    640,
    `<ellipse cx="200" cy="622" rx="120" ry="14" fill="#000" opacity=".12"/>
    <g stroke-linecap="round" fill="none"><path d="M168 470V586M232 470V586" stroke="${skin}" stroke-width="34"/><path d="M160 600h18M222 600h18" stroke="#fff" stroke-width="34"/><path d="M156 606h24M220 606h24" stroke="${cloth}" stroke-width="24"/>
    <path d="M140 344Q104 390 108 440" stroke="${skin}" stroke-width="30"/><path d="M260 344Q${300 + wave * 24} ${390 - wave * 60} ${292 + wave * 50} ${440 - wave * 190}" stroke="${skin}" stroke-width="30"/></g>
    <path d="${girl ? 'M146 316h108q14 0 18 14l40 150q-112 34-224 0l40-150q4-14 18-14Z' : 'M146 316h108q20 0 20 22v116h-148V338q0-22 20-22Z'}" fill="${cloth}"/>
    ${girl ? '' : '<path d="M126 446h148v62h-64l-10-22-10 22h-64Z" fill="#3f5f9a"/>'}
    <path d="M140 330q-26 18-32 56l34 10ZM260 330q26 18 32 ${wave > 0.3 ? 30 : 56}l-34 10Z" fill="${cloth}"/><circle cx="200" cy="390" r="20" fill="#fff" opacity=".85"/>
    ${icon(name, 280, '', 60, 50)}`,
  )
}
