import { answerTo, suggestions } from '../assistant'
import { area } from '../shared/request/area'
import { aiSocket } from '../shared/talk/ai'

const { publicRoute, route } = area('vj')

route('POST searchGetId', ({ me }) => ({ id: me.id }))
publicRoute('GET chat/word', suggestions)
aiSocket('/vaxi-api/vj/gpt-websocket', (question, me, previousQuestions) => answerTo(question, me, previousQuestions))
