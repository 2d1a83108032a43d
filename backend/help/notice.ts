import type { Area } from 'records/mini-apps'
import { countedFor } from '../shared/store/expiring-map'
import { notify } from '../shared/talk/notices'
import { plainHelpFor } from '.'

const recent = countedFor(60 * 60_000)
/**
 * Tells the author of a text at once whom to call if the text tells of an emergency, as hours may pass before anybody
 * reads it. The same help is sent once an hour.
 */
export function sendHelp(authorId: string, area: Area, text: string) {
  const help = plainHelpFor(text)
  if (help && recent.add(authorId + help) === 1) notify(authorId, area, '请马上求助', help)
}
