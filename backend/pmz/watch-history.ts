import { area, pageOf, pagination } from '../shared/request/area'
import { oneOf, secondId } from '../shared/store'
import { maySee, videoFor, videoIn, videos } from './videos'
import { noteWatched, watched } from './watched'

const { route, publicRoute } = area('pmz')

publicRoute('POST pmzVideoRecord/save', ({ me, data }) => {
  if (me) noteWatched(me.id, videoIn(data.videoId, me).id)
})

/** The user's watch history, newest first, without videos that they may no longer see. */
route('POST pmzVideoRecord/selectPage', ({ me, data }) => {
  const ids = watched.find({ personId: me.id }, { newest: true }).map(({ videoId }) => videoId)
  const words = String(data.videoTitle ?? '').trim() || undefined
  const films = new Map(videos.find({ id: oneOf(ids), words }).map((film) => [film.id, film]))
  const shown = ids.flatMap((id) => films.get(id) ?? []).filter((film) => maySee(film, me))
  const { limit, offset } = pagination(data)
  return {
    list: pageOf(shown, data).map((film) => ({ ...videoFor(film, me), id: secondId(film.id), videoId: film.id })),
    total: shown.length,
    pageNum: offset / limit + 1,
    pages: Math.ceil(shown.length / limit),
  }
})
route('POST pmzVideoRecord/delAll', ({ me }) => {
  watched.remove({ personId: me.id })
})
