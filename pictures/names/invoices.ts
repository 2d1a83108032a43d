import { type Picture, emoji } from '../shapes'

/** The stand-in for an issued invoice. */
export default {
  '/pages-vq/static/user/fapiao.png': emoji('receipt', 240),
} satisfies Record<string, Picture>
