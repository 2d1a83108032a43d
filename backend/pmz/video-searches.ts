/*
 * Lets users list their past video searches, remove one or clear them all; guests get an empty
 * list. The searches are added elsewhere, through `videoSearches`.
 */
import { area } from '../shared/request/area'
import { history } from '../shared/store/history'

const { route, publicRoute } = area('pmz')

export const videoSearches = history('children videos')
publicRoute('GET pmzVideo/searchUserHistory', ({ me }) => (me ? videoSearches.list(me.id) : []))
route('POST pmzVideo/delSearchUserHistoryByValue', ({ me, data }) => {
  videoSearches.remove(me.id, String(data.videoTitle))
})
route('GET pmzVideo/delSearchUserHistoryAll', ({ me }) => {
  videoSearches.clear(me.id)
})
