/*
 * Keeps the music tracks, searchable by title and singer, and serves them in pages on a public
 * route.
 */
import { area, pagination } from '../shared/request/area'
import { table, type Row } from '../shared/store'

const { publicRoute } = area('pmz')

interface Track extends Row {
  title: string
  singerName: string
  picture: string
  musicAddress: string
  /** In seconds. */
  musicLength: number
}
export const tracks = table<Track>('children_tracks')
tracks.searchBy(({ title, singerName }) => ({ title, names: [singerName] }))

publicRoute('POST pmzVideoMusic/selectPage', ({ data }) => {
  // Both calls need the same match, so that `total` counts the hits on all pages.
  const match = tracks.about(data.title)
  return { list: tracks.find(match, pagination(data)), total: tracks.count(match) }
})
