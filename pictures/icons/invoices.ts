/*
 * Maps a single path to the receipt emoji, sized 240.
 */
import { type Picture, emoji } from '../shapes'

export default {
  '/pages-vq/static/user/fapiao.png': emoji('receipt', 240),
} satisfies Record<string, Picture>
