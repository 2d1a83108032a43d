/*
 * Maps paths in the app to pictures for the role icons, order icons and profile tiles. The map is
 * built once, on import; index.ts merges it with the maps of the neighbouring files and writes
 * each entry under public at the path given by its key. The ending of the key also picks the
 * format, so these all become PNG files. Because the merge goes through the files in sorted order,
 * the same key in a later file would replace the entry here.
 */
import { banner, glyph, tile, type Picture } from '../shapes'
import { pastelIcon } from './categories'

/**
 * Names and colours are matched by position, so a colour inserted in the middle shifts the ones
 * after it. Colours needed by a single entry are written at that entry instead.
 */
const [BLUE, GREEN, ORANGE, ROSE, VIOLET] = ['#4f8df5', '#35b38a', '#f2913f', '#ec6f8e', '#8573e6']
/**
 * Shared by the five order glyphs, which should look like one set.
 */
const INK = '#3a4154'

/** Icons of the host app's profile tab, and of the roles in the mini-apps. */
export default {
  '/static/roles/jiazheng.png': pastelIcon('broom', GREEN),
  '/static/roles/weixiu.png': pastelIcon('toolbox', ORANGE),
  '/static/roles/shifu.png': pastelIcon('man-mechanic', BLUE),
  '/static/roles/zhiwei.png': pastelIcon('office-building', VIOLET),
  '/static/roles/boss.png': pastelIcon('briefcase', ORANGE),
  '/static/roles/entrepreneur.png': pastelIcon('rocket', VIOLET),
  '/static/roles/doctor.png': pastelIcon('stethoscope', GREEN),
  '/static/roles/nurse.png': pastelIcon('syringe', ROSE),
  '/static/roles/pmzAdvertiser.png': pastelIcon('megaphone', ROSE),
  '/static/roles/frsAdvertiser.png': pastelIcon('chart-increasing', BLUE),
  '/static/roles/yuelao.png': pastelIcon('love-letter', ROSE),
  '/static/roles/teacher.png': pastelIcon('graduation-cap', BLUE),

  '/static/my/order-1.png': glyph('alarm-1-line', INK),
  '/static/my/order-2.png': glyph('tool-line', INK),
  '/static/my/order-3.png': glyph('wallet-4-line', INK),
  '/static/my/order-4.png': glyph('star-line', INK),
  '/static/my/order-5.png': glyph('file-check-line', INK),
  '/static/my/jianli.png': pastelIcon('memo', BLUE),
  '/static/my/zhiwei.png': pastelIcon('round-pushpin', ORANGE),
  '/static/my/mengbao.png': pastelIcon('teddy-bear', ORANGE),
  '/static/my/chengzhang.png': pastelIcon('seedling', GREEN),
  '/static/my/quwei.png': pastelIcon('artist-palette', VIOLET),
  '/static/my/qinren.png': pastelIcon('house-with-garden', ROSE),
  '/static/my/business.png': banner('rocket', '#5b7cf0'),
  '/static/my/family.png': banner('red-paper-lantern', '#d0694f'),
  '/static/my/dating.png': banner('heart-with-ribbon', '#ee6f9e', 690, 172),

  '/static/my/ruzhu.png': tile('store-2-fill', BLUE),
  '/static/my/guanli.png': tile('dashboard-fill', VIOLET),
  '/static/my/fenxiang.png': tile('share-forward-fill', GREEN),
  '/static/my/shoucang.png': tile('star-fill', '#f5b13d'),
  '/static/my/kefu.png': tile('service-fill', BLUE),
  '/static/my/tousu.png': tile('report-fill', '#ea6a5b'),
  '/static/my/gongyi.png': tile('heart-hand-fill', ROSE),
  '/static/my/wenti.png': tile('question-fill', '#2fa4a0'),
} satisfies Record<string, Picture>
