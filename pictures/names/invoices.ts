import { empty, type Picture } from '../shapes'

/** The stand-in for an issued invoice. */
export default {
  '/pages-vq/static/user/fapiao.png': empty('receipt'),
} satisfies Record<string, Picture>
