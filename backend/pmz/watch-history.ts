import { area, portion } from '../shared/request/area'
import { either, oneOf } from '../shared/store'
import { videoFor, videos } from './videos'
import { watched } from './watched'

const { on } = area('pmz')

/** What somebody has watched, the last first, without what they may not see any more. */
on('POST pmzVideoRecord/selectPage', ({ me, data }) => {
  const words = String(data.videoTitle ?? '').trim() || undefined
  const videoId = either(videos.those({ isPrivate: false, words }), videos.those({ personId: me.id, words }))
  const match = { personId: me.id, videoId }
  const { limit, offset } = portion(data)
  const ids = watched.find(match, { newest: true, limit, offset }).map((view) => view.videoId)
  const films = new Map(videos.find({ id: oneOf(ids) }).map((film) => [film.id, film]))
  const total = watched.count(match)
  return {
    list: ids.map((id) => ({ ...videoFor(films.get(id)!, me), videoId: id })),
    total,
    pageNum: offset / limit + 1,
    pages: Math.ceil(total / limit),
  }
})
on('POST pmzVideoRecord/delAll', ({ me }) => {
  watched.remove({ personId: me.id })
})
