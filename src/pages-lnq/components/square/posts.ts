/*
 * Prepares posts for display and sharing, and remembers the user's likes for a short time.
 * `storeLike` saves a post's like state in the user's storage, and `withStoredLike` puts it back
 * onto a copy of the same post that is loaded later. The remaining functions derive tiles, video
 * URLs and share cards from a post's files and text.
 */
import type { SquareFile, SquareLikeStatus, SquarePost } from 'contract/lnq/square'
import { userStorage } from '@/common/user-storage'
import { userId } from '@/common/session'
import type { TileFile } from '@/components/media/picture-tiles.vue'
import { share, shareLink } from '@/components/share/share'
import { toast } from '@/platform/dialogs'
import { shareSquare } from '@/utils/api-lnq'
import { toMs } from '../talk/times'

export const isVideo = ({ fileType }: SquareFile) => Number(fileType) === 2
/**
 * A missing `teacherId` becomes NaN, which is not above 0, so such a post doesn't count as a
 * teacher's.
 */
export const isFromTeacher = ({ teacherId }: SquarePost) => Number(teacherId) > 0
export const isOwnPost = (post: SquarePost) => post.userId === userId('lnq')

/** Newest first, posts without a date last. */
export const sortByDate = <Post extends SquarePost>(posts: Post[]): Post[] =>
  posts.toSorted((a, b) => toMs(b.createDate) - toMs(a.createDate))

const APP_STARTED_AT = Date.now()
/** Returns the URL of a video. `_t` keeps browsers from using copies cached before the app started. */
export function videoUrlOf(file: SquareFile): string {
  const url = (file.url || file.fileUrl || file.videoUrl || file.thumbUrl || '').trim()
  // Only http and https URLs get the parameter; other paths stay as they are. A URL that already
  // has a query, such as one ending in `?a=1`, is continued with `&`.
  return /^https?:/.test(url) ? `${url}${url.includes('?') ? '&' : '?'}_t=${APP_STARTED_AT}` : url
}
export const tilesOf = (files: SquareFile[]): TileFile[] =>
  files.map((file) => ({
    url: file.fileUrl,
    // Without a cover, the thumbnail is the video itself: show the logo instead.
    cover: isVideo(file) && file.thumbUrl === file.fileUrl ? '/pages-lnq/static/logo.png' : file.thumbUrl,
    type: isVideo(file) ? 'video' : 'picture',
  }))

function shorten(text: string, maxLength: number) {
  // Spreading splits the text by code points, so the cut can't fall inside an emoji's surrogate
  // pair, as `slice` on the text could.
  const characters = [...text]
  return characters.length > maxLength ? `${characters.slice(0, maxLength).join('')}...` : text
}
/** Returns whether the post was shared. */
export async function sharePost(post: SquarePost): Promise<boolean> {
  const { squareId, content, squareFiles, headImage, photo } = post
  const [file] = squareFiles ?? []
  const card = {
    title: content ? shorten(content, 30) : '来自Lunetta的动态分享',
    summary: content ? shorten(content, 50) : '快来Lunetta看看这条动态吧',
    picture: file?.thumbUrl || file?.fileUrl || headImage || photo || '/pages-lnq/static/user/female.png',
    link: shareLink({ squareId }),
  }
  if ((await share(card, ['wechat', 'timeline'])) !== 'sent') return false
  toast('分享成功')
  // The user has already shared the post by now, so a failure of this request doesn't change the
  // result.
  await shareSquare(squareId).catch(() => undefined)
  return true
}

/**
 * Five minutes. After that, `withStoredLike` returns the post unchanged.
 */
const LIKE_LIFETIME_MS = 300_000
const keyOf = ({ squareId }: SquarePost) => `square_like_status_${squareId}` as const
/** Stores whether the user likes the post. */
export function storeLike(post: SquarePost) {
  const { squareId, lnqShareLikes, likeNum } = post
  const storedLike: SquareLikeStatus = {
    squareId,
    isLiked: Boolean(lnqShareLikes?.length),
    likeNum: likeNum ?? 0,
    updateTime: Date.now(),
  }
  userStorage.set(keyOf(post), storedLike)
}
export function withStoredLike(post: SquarePost): SquarePost {
  const storedLike = userStorage.get(keyOf(post))
  // The negated comparison also rejects an entry without a valid `updateTime`, because comparisons
  // with NaN are false.
  if (!storedLike || !(Date.now() - storedLike.updateTime < LIKE_LIFETIME_MS)) return post
  return {
    ...post,
    lnqShareLikes: storedLike.isLiked ? [newLike(post)] : [],
    likeNum: storedLike.likeNum || post.likeNum,
  }
}
/**
 * Builds a like entry for the current user, dated now. `withStoredLike` needs one because
 * `storeLike` reads a non-empty list as liked.
 */
export const newLike = ({ squareId }: SquarePost) => ({
  squareId,
  userId: userId('lnq'),
  createDate: new Date().toISOString(),
})
