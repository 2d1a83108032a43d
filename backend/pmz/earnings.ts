import type { Paths } from '../shared/area'
import { roles } from '../shared/roles'

/** What a person earns with videos and advertisements. */
export function earnings({ on }: Paths) {
  on('pmzUserOrder/getUserInfo', ({ me }) => ({
    pmzDistributor: [],
    pmzAdvertiserEnter: roles.has(me.id, 'videoAdvertiser') ? [{ id: me.id }] : [],
  }))
}
