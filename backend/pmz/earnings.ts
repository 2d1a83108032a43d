import { area } from '../shared/request/area'
import { roles } from '../shared/person/roles'

const { on } = area('pmz')

/** What a person earns with videos and advertisements. */
on('POST pmzUserOrder/getUserInfo', ({ me }) => ({
  pmzDistributor: [],
  pmzAdvertiserEnter: roles.has(me.id, 'videoAdvertiser') ? [{ id: me.id }] : [],
}))
