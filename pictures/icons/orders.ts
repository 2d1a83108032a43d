/*
 * Maps four faces, numbered 1 to 4 from frowning to delighted, and a star disc to their paths. The
 * numbers must follow the mood.
 */
import { disc, emoji, type Picture } from '../shapes'

export default {
  '/pages-vq/static/dingdan/pingjia1.png': emoji('slightly-frowning-face'),
  '/pages-vq/static/dingdan/pingjia2.png': emoji('neutral-face'),
  '/pages-vq/static/dingdan/pingjia3.png': emoji('slightly-smiling-face'),
  '/pages-vq/static/dingdan/pingjia4.png': emoji('smiling-face-with-heart-eyes'),
  '/pages-vq/static/dingdan/jifen.png': disc('star-fill', '#f2764c'),
} satisfies Record<string, Picture>
