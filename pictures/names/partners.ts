/*
 * Collects the pictures of a workspace area: generated tab icons first, then single tiles and
 * discs, and a sample licence drawn as SVG. The tab entries are spread in before the written ones,
 * so a written entry with the same path would win.
 */
import { disc, drawing, emoji, glyph, icon, text, tile, type Picture } from '../shapes'

const [BLUE, INK] = ['#3a62cf', '#333333']
/**
 * Each tab yields two entries: number 1 gives `1.png` with the outline icon in INK and `11.png`
 * with the filled icon in BLUE. A name listed here must therefore exist with both the `-line` and
 * the `-fill` ending. The inner arrays are path and picture pairs; flatMap removes just one level,
 * leaving the pairs whole for fromEntries.
 */
const tabs = { 1: 'list-check', 2: 'group', 3: 'message-3', 4: 'briefcase' }

/** Workspaces of bosses and entrepreneurs. */
export default {
  ...Object.fromEntries(
    Object.entries(tabs).flatMap(([number, name]) => [
      [`/pages-frs/static/guanli/${number}.png`, glyph(`${name}-line`, INK)],
      [`/pages-frs/static/guanli/${number}${number}.png`, glyph(`${name}-fill`, BLUE)],
    ]),
  ),
  '/pages-frs/static/guanli/xiangmu.png': tile('rocket-fill', '#5a7df0'),
  '/pages-frs/static/guanli/pinpai.png': tile('announcement-fill', '#f08a4b'),
  '/pages-frs/static/guanli/fapiao.png': tile('bill-fill', '#35a98a'),
  '/pages-frs/static/guanli/jianyi.png': tile('comment-fill', '#f0a63c'),
  '/pages-frs/static/guanli/kefu.png': tile('service-fill', '#5a7df0'),
  '/pages-frs/static/usericon/sy1.png': tile('wallet-4-fill', '#f0a63c'),
  '/pages-frs/static/usericon/sy4.png': tile('announcement-fill', '#f08a4b'),
  '/pages-frs/static/usericon/sy5.png': tile('notification-fill', '#5a7df0'),
  '/pages-frs/static/usericon/sy6.png': tile('service-fill', '#35a98a'),
  '/pages-frs/static/other/xufei.png': emoji('alarm-clock', 240),
  '/pages-frs/static/pay/kxb.png': disc('copper-coin-fill', '#f0a63c'),
  '/pages-frs/static/pay/sm.png': disc('scan-line', BLUE),
  '/pages-frs/static/laoban/zhizhao.png': drawing(
    480,
    340,
    `<rect width="480" height="340" rx="12" fill="#fffaf0"/><rect x="14" y="14" width="452" height="312" rx="6" fill="none" stroke="#e2b86b" stroke-width="5"/>${icon('mingcute:star-fill', 44, '#e0574a', 218, 34)}${text('营业执照', 144, 132, 48, '#5b4a2c', 'font-weight="700"')}<g fill="#e9dcc0"><rect x="70" y="172" width="340" height="14" rx="7"/><rect x="70" y="206" width="260" height="14" rx="7"/><rect x="70" y="240" width="300" height="14" rx="7"/></g>${text('样例', 340, 296, 26, '#c99f58')}`,
  ),
} satisfies Record<string, Picture>
