import { disc, type Picture } from '../shapes'

/** Ways to pay that have no mark of their own. */
export default {
  '/static/my/zhuanzhang.png': disc('transfer-fill', '#35b37e'),
} satisfies Record<string, Picture>
