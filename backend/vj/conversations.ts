import { area } from '../shared/request/area'
import { people, type Person } from '../shared/request/people'
import { socket } from '../shared/request/sockets'
import { HOST_LIST, hostLists, refreshHostList } from '../shared/talk/talk'

const { route } = area('vj')

/** Returns a mini-app's conversations for the host app's message tab. `objectType` is the number of the mini-app. */
const conversationsOf = (person: Person, params: string[], newer?: number) => {
  const [, myType, yourType, objectType] = params.map(Number)
  return hostLists.get(objectType)?.(person, myType, yourType, newer) ?? []
}
socket(HOST_LIST, ({ me, params, send }) => {
  if (params[0] !== me.phone) return false
  send(conversationsOf(me, params))
  return {
    message({ older }) {
      if (Number.isInteger(older)) send({ older: conversationsOf(me, params, Math.max(0, older)) })
    },
  }
})
route('GET api/chat/refreshChatList', ({ data }) => {
  const person = people.first({ phone: String(data.phone) })
  if (person) refreshHostList(person.id, Number(data.objectType))
})
