import { asSideEffect, between, table, type Row } from '../shared/store'
import { marks } from '../shared/store/marks'
import { profiles } from '../shared/store/profiles'

interface WatchedVideo extends Row {
  personId: string
  videoId: string
  /** When the user first watched the video. `createdAt` is the last time. */
  first: number
}
export const watchedVideos = table<WatchedVideo>('children_watched', 'personId', 'videoId')
export function recordView(personId: string, videoId: string) {
  const view = { personId, videoId }
  const first = watchedVideos.first(view)?.first ?? Date.now()
  watchedVideos.remove(view)
  watchedVideos.add({ ...view, first })
}

/** Users who have watched a video. */
export const videoViewers = marks('children video reader')

const feeds = profiles('children_feeds', { began: 0 })
/**
 * Returns the ids of the videos that the user had watched before opening the current feed. Later ones don't count, so
 * that the pages of the feed don't shift.
 */
export function watchedBefore(personId: string, isNewFeed: boolean): string[] {
  if (isNewFeed) asSideEffect(() => feeds.change(personId, { began: Date.now() }))
  const { began } = feeds.of(personId)
  const inHistory = watchedVideos.find({ personId, first: between(0, began) }).map(({ videoId }) => videoId)
  return [...new Set([...inHistory, ...videoViewers.targetsBefore(personId, began)])]
}
