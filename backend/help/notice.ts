import type { Area } from 'records/mini-apps'
import { between } from '../shared/store'
import { notices, notify } from '../shared/talk/notices'
import { plainHelpFor } from '.'

const HOUR = 3600_000
/**
 * Tells the author of a text at once whom to call if the text tells of an emergency, as hours may pass before anybody
 * reads it. The same help is sent once an hour.
 */
export function sendHelp(personId: string, area: Area, text: string) {
  const help = plainHelpFor(text)
  const recent = { personId, text: help, createdAt: between(Date.now() - HOUR, Infinity) }
  if (help && !notices.first(recent)) notify(personId, area, '请马上求助', help)
}
