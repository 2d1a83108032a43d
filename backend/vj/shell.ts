import { area } from '../shared/request/area'
import { reportPresence } from '../shared/talk/notices'
import { socket } from '../shared/request/sockets'
import { planets } from '../shared/switches'

const { publicRoute, route } = area('vj')

publicRoute('GET redis/cache/getBootPage', () => ({ url: '/static/boot.jpg' }))
publicRoute('GET redis/cache/xingqiu/open', () =>
  Object.entries(planets).map(([dictValue, isOpen]) => ({ dictValue, dictLabel: isOpen ? '1' : '0' })),
)
publicRoute('POST AppVersion/appversion', () => ({ is_update: 0 }))

route('POST realTimeArea/add', ({ me, data }) => reportPresence(me.id, data))

// This socket only shows that the user is online. It is refused if the phone number in its path isn't the user's.
socket('/vaxi-api/vj/websocket/:phone', ({ me, params }) => me.phone === params[0] && {})
