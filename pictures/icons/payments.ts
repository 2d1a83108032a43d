/*
 * Maps one path to a green disc with the transfer icon.
 */
import { disc, type Picture } from '../shapes'

export default {
  '/static/my/zhuanzhang.png': disc('transfer-fill', '#35b37e'),
} satisfies Record<string, Picture>
