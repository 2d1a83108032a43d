/*
 * Stores the videos and serves their feeds, searches, likes, favourites, views and settings.
 * Routes that take a video id from a viewer mostly go through `videoIn`, which applies the privacy
 * rule of `maySee`, and `videoFor` turns a stored row into what the viewer gets. Counts aren't
 * kept in the row, apart from guest views, but are taken from marks and comments. Likes also feed
 * the interaction log and the author's popularity, so they must be changed through `like`.
 */
import type { Video } from 'contract/pmz/videos'
import { beforeAccountDeletion } from '../shared/person/account-deletion'
import { inRegion } from '../shared/place/regions'
import { area, pageOf, pagination, Refusal, requireOwn, type Data } from '../shared/request/area'
import { limitVideosBy, removeVideo } from '../shared/request/video-storage'
import { authorOf, findPerson, userIdIn, type Person } from '../shared/request/people'
import { not, oneOf, table, type Match, type FindOptions, type Row } from '../shared/store'
import { marks } from '../shared/store/marks'
import { profiles } from '../shared/store/profiles'
import { comments } from '../shared/talk/comments'
import { timeText } from '../shared/time/times'
import { removeLike, interactions, recordLike } from './interaction-log'
import { addPopularity, LIKE } from './popularity'
import { follows } from './users'
import { videoSearches } from './video-searches'
import { videoViewers, watchedBefore } from './watched-videos'

const { route, publicRoute } = area('pmz')

export interface StoredVideo extends Row {
  personId: string
  title: string
  address: string
  cover: string
  isPrivate: boolean
  /** Whether the video belongs to an ad. Feeds and searches leave out such videos. */
  isAd: boolean
  isReprint: boolean
  categories: string[]
  /** Six-digit code of the region where the video was published, or an empty string. */
  code: string
  /** The place that the author has chosen, or empty strings. */
  latitude: number | string
  longitude: number | string
  /** Number of views by guests. */
  views?: number
}
export const videos = table<StoredVideo>('children_videos', 'personId', 'code', 'address')
videos.searchBy(({ title }) => ({ title }))

export const videoLikes = marks('children video like')
export const videoFavourites = marks('children video favourite')
export const videoComments = comments('children video')
const shares = marks('children video share')

const places = profiles('children_places', { code: '' })
/** Returns the six-digit code of the user's current or home region, or an empty string. */
export const placeOf = (person?: Person) => (person && places.of(person.id).code) || person?.regionCode || ''
/**
 * Zeroes the last two digits to get the city, so 330106 becomes 330100. Without a known place the
 * result stays empty.
 */
const cityOf = (person?: Person) => {
  const code = placeOf(person)
  return code && code.slice(0, 4) + '00'
}

/**
 * The viewer `me` decides the like, favourite and follow flags, which are 0 for guests. The
 * coordinates are added only if the viewer is the author.
 */
export function videoFor(video: StoredVideo, me?: Person): Video {
  const { nickname, header } = authorOf(video.personId)
  const flag = (on?: boolean) => (on ? 1 : 0)
  return {
    id: video.id,
    userId: userIdIn('pmz', video.personId),
    userName: nickname,
    userImg: header,
    videoTitle: video.title,
    videoAddress: video.address,
    image: video.cover,
    isAdv: flag(video.isAd),
    type: flag(video.isReprint),
    videoState: video.isPrivate ? '私密' : '公开',
    productId: '0',
    likeCount: videoLikes.count(video.id),
    collectCount: videoFavourites.count(video.id),
    commentCount: videoComments.count(video.id),
    readCount: videoViewers.count(video.id) + (video.views ?? 0),
    flag: flag(me && follows.has(me.id, video.personId)),
    isLike: flag(me && videoLikes.has(me.id, video.id)),
    ifCollect: flag(me && videoFavourites.has(me.id, video.id)),
    status: 0,
    ...(video.personId === me?.id && { whereLatitude: video.latitude, whereLongitude: video.longitude }),
    createTime: timeText(video.createdAt),
  }
}

export const maySee = (video: StoredVideo, me?: Person) => !video.isPrivate || video.personId === me?.id
// Others may have copied the link of a private video while it was public.
limitVideosBy((address, viewer) => {
  // Several videos can share one file. It may be watched if at least one of them is visible to the
  // viewer, or if no video uses the address.
  const found = videos.find({ address })
  return !found.length || found.some((video) => maySee(video, viewer))
})
/**
 * Missing and private videos get the same refusal, so the answer doesn't reveal that a private one
 * exists.
 */
export function videoIn(id: unknown, me?: Person): StoredVideo {
  const video = videos.get(String(id))
  if (!video || !maySee(video, me)) throw new Refusal('视频不存在或已删除')
  return video
}
const page = (match: Match<StoredVideo>, data: Data, me?: Person) => ({
  list: videos.find(match, { newest: true, ...pagination(data) }).map((video) => videoFor(video, me)),
  total: videos.count(match),
})

/** Returns a page of videos. Watched ones come last. */
function unwatchedFirst(
  match: Match<StoredVideo>,
  { limit = 0, offset = 0 }: FindOptions<StoredVideo>,
  watchedIds: string[],
) {
  const isFresh = { ...match, id: not(oneOf(watchedIds)) }
  const fresh = videos.find(isFresh, { newest: true, limit, offset })
  // A full page needs no watched videos, and without watched ones there is nothing to append.
  if (fresh.length === limit || !watchedIds.length) return fresh
  // Skips the watched videos that earlier pages have shown. With 5 unwatched videos and pages of
  // 4, offset 4 gives 1 unwatched and 3 watched from position 0; offset 8 then continues with the
  // watched ones at position 3.
  const from = Math.max(0, offset - videos.count(isFresh))
  const again = videos.find(
    { ...match, id: oneOf(watchedIds) },
    { newest: true, limit: limit - fresh.length, offset: from },
  )
  return [...fresh, ...again]
}

const [FOLLOWED, NEARBY] = [0, 2]
publicRoute('POST pmzVideo/selectPagePush', ({ data, me }) => {
  const match: Match<StoredVideo> = { isAd: false, isPrivate: false }
  // For guests the list is empty, so the feed has no videos rather than everyone's.
  if (Number(data.labelType ?? 1) === FOLLOWED) match.personId = oneOf(me ? follows.targetsOf(me.id) : [])
  if (Number(data.labelType) === NEARBY) {
    const city = cityOf(me)
    // Without a city the feed is empty instead of falling back to all regions.
    if (!city) return { list: [] }
    match.code = inRegion(city)
  }
  // Page 1 starts a new feed and fixes which videos count as watched. Later pages reuse that
  // moment, or videos would move between pages.
  const watchedIds = me ? watchedBefore(me.id, Number(data.pageNo) === 1) : []
  return { list: unwatchedFirst(match, pagination(data), watchedIds).map((video) => videoFor(video, me)) }
})
publicRoute('POST pmzVideo/selectPage', ({ data, me }) => {
  const author = data.userId ? findPerson(data.userId)?.id : undefined
  // An unknown author must end here: an undefined `personId` sets no condition, so the search
  // would return everybody's videos.
  if (data.userId && !author) return { list: [], total: 0 }
  const isOwn = Boolean(author && author === me?.id)
  // Authors who list their own videos also see the private ones, because undefined lifts that
  // condition.
  const match = { isAd: false, personId: author, isPrivate: isOwn ? undefined : false }
  const words = String(data.videoTitle ?? '').trim()
  // Only the first page is recorded, so that scrolling through results doesn't count as searching
  // again.
  if (me && Number(data.pageNo) === 1) videoSearches.add(me.id, words)
  return page(videos.about(words, match), data, me)
})

const [NEWEST, SHOWN, DAY] = [100, 10, 86_400_000]
/** Popular videos: likes and comments count less the older the video is. */
publicRoute('POST pmzVideo/trendingVideos', () => {
  // With 3 likes and 2 comments the sum is 7. After one day the heat is 7 / 3, about 2.3, and
  // after five days 7 / 7 = 1. The 2 in the divisor keeps brand-new videos from dividing by almost
  // zero.
  const heat = ({ id, createdAt }: StoredVideo) =>
    (videoLikes.count(id) + 2 * videoComments.count(id)) / (2 + (Date.now() - createdAt) / DAY)
  return videos
    .find({ isAd: false, isPrivate: false }, { newest: true, limit: NEWEST })
    .map((video) => ({ video, heat: heat(video) }))
    .sort((a, b) => b.heat - a.heat)
    .slice(0, SHOWN)
    .map(({ video }) => ({ id: video.id, videoTitle: video.title }))
})
publicRoute('POST pmzVideo/selectById', ({ data, me }) => videoFor(videoIn(data.text, me), me))

/** Creates a handler that lists the videos that a user has liked or favourited. */
function markedVideos(kind: typeof videoLikes) {
  return ({ data, me }: { data: Data; me?: Person }) => {
    const person = findPerson(data.userId)
    const ids = person ? kind.targetsOf(person.id) : []
    // Looking the videos up by id keeps the order of the marks and drops ids whose video has been
    // deleted.
    const found = new Map(videos.find({ id: oneOf(ids) }).map((video) => [video.id, video]))
    // Filtering comes before paging, so that pages are full and the total doesn't count hidden
    // videos.
    const shown = ids.flatMap((id) => found.get(id) ?? []).filter((video) => maySee(video, me))
    return { list: pageOf(shown, data).map((video) => videoFor(video, me)), total: shown.length }
  }
}
publicRoute('POST pmzVideo/selectLikeVideoByUser', markedVideos(videoLikes))
publicRoute('POST pmzVideo/selectCollectVideoByUser', markedVideos(videoFavourites))

/**
 * Does nothing if the like is already in the wanted state; otherwise repeated requests would add
 * popularity or log entries again. Likes on one's own video are logged but earn no popularity.
 */
function like(me: Person, { id, personId }: StoredVideo, on: boolean) {
  if (videoLikes.has(me.id, id) === on) return
  videoLikes.set(me.id, id, on)
  if (on) recordLike(me.id, { about: 'video', id, personId })
  else removeLike(me.id, id)
  if (personId !== me.id) addPopularity(personId, on ? LIKE : -LIKE)
}
// Takes the likes back one by one through `like`, so that the authors also lose the popularity
// gained from them.
beforeAccountDeletion((me) => {
  for (const video of videos.find({ id: oneOf(videoLikes.targetsOf(me.id)) })) like(me, video, false)
})
route('POST pmzVideoLike/save', ({ me, data }) => like(me, videoIn(data.videoId, me), true))
// Doesn't use `videoIn`, because users must be able to withdraw a like after the video has become
// private. A deleted video is ignored.
route('POST pmzVideoLike/deleteByVideoId', ({ me, data }) => {
  const video = videos.get(String(data.text))
  if (video) like(me, video, false)
})
publicRoute('POST pmzVideoLike/selectCountaLL', ({ data }) => {
  // The fallback keeps an unknown user from matching every video, as undefined would.
  const found = videos.find({ personId: findPerson(data.userId)?.id ?? '' })
  return found.reduce((sum, { id }) => sum + videoLikes.count(id), 0)
})
route('POST pmzVideoCollect/save', ({ me, data }) => videoFavourites.set(me.id, videoIn(data.videoId, me).id, true))
route('POST pmzVideoCollect/deleteByVideoId', ({ me, data }) => videoFavourites.set(me.id, String(data.text), false))
// A user counts once per video however often it is watched, while each request by a guest adds a
// view.
publicRoute('POST pmzVideo/updateRead', ({ me, data }) => {
  const { id, views = 0 } = videoIn(data.id, me)
  if (me) videoViewers.set(me.id, id, true)
  else videos.change(id, { views: views + 1 })
})
route('POST pmzVideo/updateShare', ({ me, data }) => shares.set(me.id, videoIn(data.id, me).id, true))

route('POST pmzVideo/update', ({ me, data }) => {
  const { id } = requireOwn(videos, data.id, me)
  // Other values are refused, since the comparison below would make the video public for them.
  if (data.videoState !== '公开' && data.videoState !== '私密') throw new Refusal('请选择谁可以看')
  videos.change(id, { isPrivate: data.videoState === '私密' })
})
route('POST pmzVideo/delete', ({ me, data }) => {
  const { id, address } = requireOwn(videos, data.text, me)
  videos.remove({ id })
  videoComments.clear(id)
  // Has to follow the removal of the row, which would otherwise still be counted. The file stays
  // while another video uses the same address.
  if (!videos.count({ address })) removeVideo(address)
  interactions.remove({ aboutId: id })
})

route('POST address/set', ({ me, data }) => {
  // The area is preferred to the city. Anything but six digits is ignored and the earlier place
  // remains.
  const code = String(data.areaId ?? data.citiesId ?? '')
  if (/^\d{6}$/.test(code)) places.change(me.id, { code })
})
