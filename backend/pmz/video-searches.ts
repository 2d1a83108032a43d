import { area } from '../shared/request/area'
import { history } from '../shared/store/history'

const { on, open } = area('pmz')

/** Search history of the videos. */
export const videoSearches = history('children videos')
open('GET pmzVideo/searchUserHistory', ({ me }) => (me ? videoSearches.list(me.id) : []))
on('POST pmzVideo/delSearchUserHistoryByValue', ({ me, data }) => {
  videoSearches.remove(me.id, String(data.videoTitle))
})
on('GET pmzVideo/delSearchUserHistoryAll', ({ me }) => {
  videoSearches.clear(me.id)
})
