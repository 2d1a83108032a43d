/*
 * Maps image paths under /pages-frs/static to pictures that are described in code. Each value is
 * the result of a shape helper: flat glyphs, discs, emoji, banners, backdrops, placeholders and
 * identity cards, plus three pieces of SVG written by hand through drawing. The helpers run while
 * the module loads, so an importer gets a finished table and has nothing to call. The key is the
 * full path that a page asks for, so renaming a key breaks the match with that path.
 */
import { backdrop, banner, disc, drawing, emoji, glyph, identityCard, placeholder, text, type Picture } from '../shapes'
import { noFace } from './host'

/**
 * Names and values are paired by position. Adding a name in the middle without its colour at the
 * same place shifts the colours after it, and the type checker stays quiet because they are all
 * strings. Several entries below use literal shades such as '#5a7df0', so a new BLUE does not
 * recolour those.
 */
const [BLUE, INK, GREY, GOLD] = ['#3a62cf', '#333333', '#8b93a5', '#f0a63c']

/**
 * The first six entries form pairs: a doubled digit (11, 22, 33) is the filled glyph in BLUE, and
 * the single digit is the outline of the same subject in INK, so change both halves together. In
 * the handwritten drawings the strokes are centred on their paths and need room at the edge: in
 * kuang.png a stroke 10 wide runs at x = 6, covering 1 to 11, and at x = 514 it ends at 519 of
 * 520. Here `satisfies` checks that each value is a Picture while the exported type keeps the
 * exact paths as keys.
 */
export default {
  '/pages-frs/static/navigation/11.png': glyph('home-4-fill', BLUE),
  '/pages-frs/static/navigation/1.png': glyph('home-4-line', INK),
  '/pages-frs/static/navigation/22.png': glyph('chart-pie-2-fill', BLUE),
  '/pages-frs/static/navigation/2.png': glyph('chart-pie-2-line', INK),
  '/pages-frs/static/navigation/33.png': glyph('user-3-fill', BLUE),
  '/pages-frs/static/navigation/3.png': glyph('user-3-line', INK),

  '/pages-frs/static/home/beijing.png': backdrop(BLUE, 620),
  '/pages-frs/static/home/chuangyebg.png': backdrop('#5a7df0', 420, '#ffffff'),
  '/pages-frs/static/home/chuangyetxt.png': drawing(
    300,
    72,
    text('创业热议', 4, 54, 50, '#2b4bb0', 'font-weight="900" font-style="italic"'),
  ),
  '/pages-frs/static/home/jiantou.png': glyph('right-line', GREY, 64),
  '/pages-frs/static/home/shangchuan.png': placeholder('pic-line'),
  '/pages-frs/static/home/zhifu.png': emoji('check-mark-button', 240),
  '/pages-frs/static/icon/return.png': glyph('left-line', '#ffffff'),

  '/pages-frs/static/laoban/bole.png': banner('seedling', BLUE, 690, 368),
  '/pages-frs/static/laoban/qlm.png': banner('horse', BLUE, 690, 368),
  '/pages-frs/static/laoban/ggs.png': banner('megaphone', BLUE, 690, 368),
  '/pages-frs/static/laoban/gsbg.png': backdrop(BLUE, 560),
  '/pages-frs/static/laoban/xqbg.png': backdrop('#5a7df0', 360, '#ffffff'),
  '/pages-frs/static/laoban/lv.png': glyph('vip-3-fill', GOLD),
  '/pages-frs/static/laoban/nan.png': disc('male-line', '#4c9bf5', 64),
  '/pages-frs/static/laoban/nv.png': disc('female-line', '#f56f9f', 64),
  '/pages-frs/static/laoban/pdf.png': disc('pdf-fill', '#ea5a4b'),
  '/pages-frs/static/laoban/upload.png': placeholder('pic-line', 240, 180),
  '/pages-frs/static/laoban/qy.png': disc('building-2-fill', BLUE),
  '/pages-frs/static/laoban/xx.png': disc('edit-2-fill', '#a9b4c9'),
  '/pages-frs/static/laoban/xx1.png': disc('edit-2-fill', BLUE),

  '/pages-frs/static/liaotian/fs.png': disc('send-plane-fill', BLUE),
  '/pages-frs/static/liaotian/pz.png': glyph('pic-line', INK),
  '/pages-frs/static/other/fabu.png': disc('add-line', BLUE, 160),
  '/pages-frs/static/other/jinggao.png': emoji('warning', 200),
  '/pages-frs/static/other/sanjiao.png': disc('play-fill', '#5b6478'),
  '/pages-frs/static/other/shouyi.png': emoji('money-bag', 240),
  '/pages-frs/static/pay/fkcard.png': drawing(
    330,
    330,
    `<rect x="5" y="5" width="320" height="320" rx="28" fill="#fff" stroke="#cfdcf8" stroke-width="4"/><path d="M5 80V33A28 28 0 0 1 33 5H80M250 5h47a28 28 0 0 1 28 28v47M325 250v47a28 28 0 0 1-28 28h-47M80 325H33a28 28 0 0 1-28-28v-47" fill="none" stroke="${BLUE}" stroke-width="9" stroke-linecap="round"/>`,
  ),
  '/pages-frs/static/qiye/pz.png': placeholder('camera-2-line'),
  '/pages-frs/static/qiye/shaixuan.png': glyph('filter-line', GREY),
  '/pages-frs/static/quesheng/1.png': emoji('rocket', 240),
  '/pages-frs/static/quesheng/2.png': emoji('magnifying-glass-tilted-left', 240),
  '/pages-frs/static/shifu/sfz1.png': identityCard('face'),
  '/pages-frs/static/shifu/sfz2.png': identityCard('emblem'),
  '/pages-frs/static/shouye/qiehuan.png': glyph('down-small-fill', INK, 64),
  '/pages-frs/static/ty/tybg.png': banner('newspaper', BLUE, 344, 220),
  '/pages-frs/static/user/kefu.png': disc('service-fill', BLUE, 160),
  '/pages-frs/static/user/usertx.png': noFace('#c9d3ee', '#ffffff'),

  '/pages-frs/static/usericon/cyzsf.png': banner('compass', BLUE, 690, 300),
  '/pages-frs/static/usericon/grys.png': glyph('star-fill', GOLD),
  '/pages-frs/static/usericon/xuqiu.png': glyph('document-fill', BLUE),
  '/pages-frs/static/usericon/qh.png': glyph('transfer-horizontal-line', BLUE),
  '/pages-frs/static/usericon/nrkong.png': emoji('receipt', 240),
  '/pages-frs/static/usericon/sfzzm.png': identityCard('face'),
  '/pages-frs/static/usericon/sfzfm.png': identityCard('emblem'),
  '/pages-frs/static/usericon/kuang.png': drawing(
    520,
    344,
    `<path d="M6 70V40A34 34 0 0 1 40 6h50M430 6h50a34 34 0 0 1 34 34v30M514 274v30a34 34 0 0 1-34 34h-50M90 338H40a34 34 0 0 1-34-34v-30" fill="none" stroke="#408ef7" stroke-width="10" stroke-linecap="round"/>`,
  ),
} satisfies Record<string, Picture>
