import { area } from '../shared/request/area'
import { presences, PRESENCE_SOCKET, reportPresence } from '../shared/talk/notices'
import { socket } from '../shared/request/sockets'
import { planets } from '../shared/switches'

const { publicRoute, route } = area('vj')

publicRoute('GET redis/cache/getBootPage', () => ({ url: '/static/boot.jpg' }))
publicRoute('GET redis/cache/xingqiu/open', () =>
  Object.entries(planets).map(([dictValue, isOpen]) => ({ dictValue, dictLabel: isOpen ? '1' : '0' })),
)
publicRoute('POST AppVersion/appversion', () => ({ is_update: 0 }))

route('POST realTimeArea/add', ({ me, data }) => reportPresence(me.id, data))

// Nothing is sent on this socket. It is refused if the phone number in its path isn't the user's.
socket(PRESENCE_SOCKET, ({ me, params, device }) => {
  if (me.phone !== params[0]) return false
  if (!presences.first({ personId: me.id })?.cid) reportPresence(me.id, { cid: device })
})
