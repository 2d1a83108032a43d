import { answerTo, suggestions } from '../assistant'
import type { Paths } from '../shared/area'
import { aiSocket } from '../shared/ai'

/** The host's question-and-answer assistant. */
export function assistant({ open, on }: Paths) {
  on('searchGetId', ({ me }) => ({ id: me.id }))
  open('chat/word', suggestions)
  aiSocket('/vaxi-api/vj/gpt-websocket', answerTo)
}
