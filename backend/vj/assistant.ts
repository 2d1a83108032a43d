import { suggestions } from '../assistant'
import { respond } from '../assistant/respond'
import { area } from '../shared/request/area'
import { aiSocket } from '../shared/talk/ai'

const { publicRoute, route } = area('vj')

route('POST searchGetId', ({ me }) => ({ id: me.id }))
publicRoute('GET chat/word', suggestions)
aiSocket('/vaxi-api/vj/gpt-websocket', (question) => respond(question, { role: 'household' }))
