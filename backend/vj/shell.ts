import { area } from '../shared/request/area'
import { linkPhone } from '../phone'
import { reportPresence } from '../shared/talk/notices'
import { socket } from '../shared/request/sockets'
import { planets } from '../shared/switches'

const { publicRoute, route } = area('vj')

publicRoute('GET redis/cache/getBootPage', () => ({ url: '/static/boot.jpg' }))
publicRoute('GET redis/cache/xingqiu/open', () =>
  Object.entries(planets).map(([dictValue, isOpen]) => ({ dictValue, dictLabel: isOpen ? '1' : '0' })),
)
publicRoute('POST AppVersion/appversion', () => ({ is_update: 0 }))

route('POST realTimeArea/add', ({ me, token, data }) => reportPresence(me.id, token, data))

// Nothing is sent on this socket. It is refused if the phone number in its path isn't the user's.
socket('/vaxi-api/vj/websocket/:phone', ({ me, params, token, device }) => {
  if (me.phone !== params[0]) return false
  linkPhone(me.id, token, device)
})
