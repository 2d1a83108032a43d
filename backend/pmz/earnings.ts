import { area } from '../shared/area'
import { roles } from '../shared/roles'

const { on } = area('pmz')

/** What a person earns with videos and advertisements. */
on('pmzUserOrder/getUserInfo', ({ me }) => ({
  pmzDistributor: [],
  pmzAdvertiserEnter: roles.has(me.id, 'videoAdvertiser') ? [{ id: me.id }] : [],
}))
