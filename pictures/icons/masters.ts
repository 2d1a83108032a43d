/*
 * Maps four paths to disc pictures, each with an icon and a colour of its own, shared with no
 * other.
 */
import { disc, type Picture } from '../shapes'

export default {
  '/pages-vq/static/shifu/qiangdan.png': disc('flash-fill', '#f2764c'),
  '/pages-vq/static/shifu/jiedan.png': disc('list-check-fill', '#408ef7'),
  '/pages-vq/static/shifu/jineng.png': disc('certificate-fill', '#35b37e'),
  '/pages-vq/static/shifu/yuyin.png': disc('volume-fill', '#8b6cf0'),
} satisfies Record<string, Picture>
