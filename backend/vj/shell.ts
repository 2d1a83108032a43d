import { area } from '../shared/area'
import { table, type Row } from '../shared/store'
import { socket } from '../shared/sockets'
import { planets } from '../shared/switches'

interface Presence extends Row {
  personId: string
  latitude: number
  longitude: number
  areaId: string
  cid: string
}
/** Where a person was last, and on which phone push messages reach them. */
export const presences = table<Presence>('presences', 'personId')
const online = new Map<string, number>()
export const isOnline = (personId: string) => online.has(personId)

/** What the splash page and the home tab ask for. */
export function shell({ open, on }: ReturnType<typeof area>) {
  open('redis/cache/getBootPage', () => ({ url: '/static/boot.jpg' }))
  open('redis/cache/xingqiu/open', () =>
    Object.entries(planets).map(([dictValue, isOpen]) => ({ dictValue, dictLabel: isOpen ? '1' : '0' })),
  )
  open('AppVersion/appversion', () => ({ is_update: 0 }))

  on('realTimeArea/add', ({ me, data }) => {
    presences.remove({ personId: me.id })
    const { latitude, longitude, areaId, cid } = data
    presences.add({
      personId: me.id,
      latitude: Number(latitude),
      longitude: Number(longitude),
      areaId: String(areaId),
      cid: String(cid),
    })
  })

  socket('/vaxi-api/vj/websocket/:phone', ({ me }) => {
    online.set(me.id, (online.get(me.id) ?? 0) + 1)
    return {
      closed() {
        const left = online.get(me.id)! - 1
        if (left) online.set(me.id, left)
        else online.delete(me.id)
      },
    }
  })
}
