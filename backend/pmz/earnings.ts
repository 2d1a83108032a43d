import { area } from '../shared/request/area'
import { advertisers } from './advertisers'

const { on } = area('pmz')

/** What a person earns with videos and advertisements. */
on('POST pmzUserOrder/getUserInfo', ({ me }) => ({
  pmzDistributor: [],
  pmzAdvertiserEnter: advertisers.find({ personId: me.id }).map(({ id }) => ({ id })),
}))
