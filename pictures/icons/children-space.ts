/*
 * Maps the icon names of one folder to tiles, plus one emoji, with a helper that spells out the
 * path.
 */
import { emoji, tile, type Picture } from '../shapes'

/**
 * Turns 'message' into '/pages-pmz/static/space/message.png'. Keys computed this way are plain
 * strings to the compiler, so a repeated name silently replaces the earlier entry.
 */
const at = (name: string) => `/pages-pmz/static/space/${name}.png`

/** Icons of the profile page in the children's mini-app. */
export default {
  [at('message')]: tile('message-4-fill', '#21b0c2'),
  [at('wallet')]: tile('wallet-4-fill', '#f2a03f'),
  [at('warehouse')]: tile('gift-fill', '#ff6494'),
  [at('all')]: tile('grid-fill', '#8a6fd6'),
  [at('advertiser')]: tile('announcement-fill', '#f2704c'),
  [at('service')]: tile('headphone-fill', '#46b96a'),
  [at('history')]: tile('history-fill', '#4c9bf5'),
  [at('notices')]: tile('notification-fill', '#ff6494'),
  [at('appeal')]: tile('scale-fill', '#7b8499'),
  [at('liked')]: emoji('thumbs-up', 240),
} satisfies Record<string, Picture>
