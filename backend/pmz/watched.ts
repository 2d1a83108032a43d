import { between, table, type Row } from '../shared/store'
import { profiles } from '../shared/store/profiles'

interface Watched extends Row {
  personId: string
  videoId: string
  /** When it was watched for the first time; `createdAt` tells the last one. */
  first: number
}
/** What people have watched. */
export const watched = table<Watched>('children_watched', 'personId', 'videoId')
export function noteWatched(personId: string, videoId: string) {
  const view = { personId, videoId }
  const first = watched.first(view)?.first ?? Date.now()
  watched.remove(view)
  watched.add({ ...view, first })
}

const feeds = profiles('children_feeds', { began: 0 })
/** What somebody had watched before their feed began. It stays the same while they go on from page to page. */
export function watchedBefore(personId: string, begins: boolean): string[] {
  if (begins) feeds.change(personId, { began: Date.now() })
  const before = between(0, feeds.of(personId).began)
  return watched.find({ personId, first: before }).map(({ videoId }) => videoId)
}
