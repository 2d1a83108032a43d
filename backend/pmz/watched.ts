import { asSideEffect, between, table, type Row } from '../shared/store'
import { marks } from '../shared/store/marks'
import { profiles } from '../shared/store/profiles'

interface Watched extends Row {
  personId: string
  videoId: string
  /** When the user first watched the video. `createdAt` is the last time. */
  first: number
}
export const watched = table<Watched>('children_watched', 'personId', 'videoId')
export function noteWatched(personId: string, videoId: string) {
  const view = { personId, videoId }
  const first = watched.first(view)?.first ?? Date.now()
  watched.remove(view)
  watched.add({ ...view, first })
}

/**
 * Users who have watched a video until they swiped on or closed the page. This also includes the first video of a feed,
 * which isn't in the history.
 */
export const videoReaders = marks('children video reader')

const feeds = profiles('children_feeds', { began: 0 })
/**
 * Returns the videos that the user had watched before the current feed began, so that its pages don't shift. `begins`
 * starts a new feed.
 */
export function watchedBefore(personId: string, isNewFeed: boolean): string[] {
  if (isNewFeed) asSideEffect(() => feeds.change(personId, { began: Date.now() }))
  const { began } = feeds.of(personId)
  const inHistory = watched.find({ personId, first: between(0, began) }).map(({ videoId }) => videoId)
  return [...new Set([...inHistory, ...videoReaders.targetsBefore(personId, began)])]
}
