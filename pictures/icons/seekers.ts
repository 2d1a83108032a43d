/*
 * A plain table from image paths to pictures, either emoji or symbols on a coloured disc.
 * `satisfies` checks that each value is a Picture, yet leaves the exact paths in the type of the
 * export.
 */
import { disc, emoji, type Picture } from '../shapes'

export default {
  '/pages-vq/static/worker/jianli.png': emoji('page-facing-up', 160),
  '/pages-vq/static/worker/zhengshu.png': emoji('trophy', 160),
  '/pages-vq/static/worker/yixiang.png': emoji('bullseye', 160),
  '/pages-vq/static/worker/yinsi.png': emoji('locked', 160),
  '/pages-vq/static/worker/yc.png': disc('eye-close-fill', '#408ef7'),
  '/pages-vq/static/worker/px.png': disc('certificate-fill', '#f2a03f'),
  '/pages-vq/static/worker/gs.png': disc('building-2-fill', '#f2604c'),
  '/pages-vq/static/worker/hy.png': disc('briefcase-fill', '#8b6cf0'),
  '/pages-vq/static/worker/xm.png': disc('user-3-fill', '#35b37e'),
} satisfies Record<string, Picture>
