/*
 * Maps paths to pictures in four styles: glyphs for the numbered tabs, and tiles, discs and an
 * emoji for the rest. The tab entries are generated in pairs from one table, so outline and filled
 * icons share a name.
 */
import { disc, emoji, glyph, tile, type Picture } from '../shapes'

const [BLUE, INK] = ['#3a62cf', '#333333']
/**
 * Key 1 gives 1.png as a dark outline and 11.png filled in blue. Keys must stay single digits,
 * since a key 11 would overwrite that second file.
 */
const tabs = { 1: 'list-check', 2: 'group', 3: 'message-3', 4: 'briefcase' }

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
} satisfies Record<string, Picture>
