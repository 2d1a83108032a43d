/*
 * Records which videos a user has watched, and lists or clears that history. Requests by guests to
 * record a view are accepted without effect.
 */
import { area, pageOf, pagination } from '../shared/request/area'
import { oneOf, secondId } from '../shared/store'
import { maySee, videoFor, videoIn, videos } from './videos'
import { recordView, watchedVideos } from './watched-videos'

const { route, publicRoute } = area('pmz')

publicRoute('POST pmzVideoRecord/save', ({ me, data }) => {
  if (me) recordView(me.id, videoIn(data.videoId, me).id)
})

route('POST pmzVideoRecord/selectPage', ({ me, data }) => {
  // The ids are in order of the last view. The map below restores that order after the title
  // search, and videos that are deleted or no longer visible drop out.
  const ids = watchedVideos.find({ personId: me.id }, { newest: true }).map(({ videoId }) => videoId)
  const found = new Map(
    videos.find(videos.about(data.videoTitle, { id: oneOf(ids) })).map((video) => [video.id, video]),
  )
  const shown = ids.flatMap((id) => found.get(id) ?? []).filter((video) => maySee(video, me))
  // The page number is derived from these: offset 15 with limit 15 is page 2.
  const { limit, offset } = pagination(data)
  return {
    list: pageOf(shown, data).map((video) => ({ ...videoFor(video, me), id: secondId(video.id), videoId: video.id })),
    total: shown.length,
    pageNum: offset / limit + 1,
    pages: Math.ceil(shown.length / limit),
  }
})
route('POST pmzVideoRecord/delAll', ({ me }) => {
  watchedVideos.remove({ personId: me.id })
})
