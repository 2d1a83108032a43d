import { area } from '../shared/request/area'
import { advertisers } from './advertisers'

const { on, open } = area('pmz')

/** What a person earns with videos and advertisements. */
on('POST pmzUserOrder/getUserInfo', ({ me }) => ({
  pmzDistributor: [],
  pmzAdvertiserEnter: advertisers.find({ personId: me.id }).map(({ id }) => ({ id })),
}))

/** Nobody sells products with videos yet. */
open('POST pmzDistributor/selectList', () => [])
