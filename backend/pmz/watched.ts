import { between, byTheWay, table, type Row } from '../shared/store'
import { marks } from '../shared/store/marks'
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

/** Who has watched a video until they swiped on or closed the page. A feed's first video isn't in the history. */
export const videoReaders = marks('children video reader')

const feeds = profiles('children_feeds', { began: 0 })
/** What somebody had watched before their feed began. It stays the same while they go on from page to page. */
export function watchedBefore(personId: string, begins: boolean): string[] {
  if (begins) byTheWay(() => feeds.change(personId, { began: Date.now() }))
  const { began } = feeds.of(personId)
  const inHistory = watched.find({ personId, first: between(0, began) }).map(({ videoId }) => videoId)
  return [...new Set([...inHistory, ...videoReaders.before(personId, began)])]
}
