import type { SquareFile, SquareLikeStatus, SquarePost } from 'contract/lnq/square'
import { userStorage } from '@/common/user-storage'
import { userId } from '@/common/session'
import type { TileFile } from '@/components/media/picture-tiles.vue'
import { share, shareLink } from '@/components/share/share'
import { toast } from '@/platform/dialogs'
import { shareSquare } from '@/utils/api-lnq'
import { timeOf } from '../talk/times'

export const isVideo = ({ fileType }: SquareFile) => Number(fileType) === 2
/** Whether an emotion teacher has written the post. */
export const isTeachers = ({ teacherId }: SquarePost) => Number(teacherId) > 0
export const isMine = (post: SquarePost) => post.userId === userId('lnq')

/** Newest first. Posts without a date come last, in their original order. */
export const byDate = <Post extends SquarePost>(posts: Post[]): Post[] =>
  posts.toSorted((a, b) => timeOf(b.createDate) - timeOf(a.createDate))

const OPENED = Date.now()
/**
 * Returns the URL of a video. External URLs get a parameter that changes at each start of the app, as the cache may
 * contain videos that were deleted.
 */
export function addressOf({ url, fileUrl, videoUrl, thumbUrl }: SquareFile): string {
  const address = (url || fileUrl || videoUrl || thumbUrl || '').trim()
  return /^https?:/.test(address) ? `${address}${address.includes('?') ? '&' : '?'}_t=${OPENED}` : address
}
export const tilesOf = (files: SquareFile[]): TileFile[] =>
  files.map((file) => ({
    url: file.fileUrl,
    // Without a cover, the thumbnail is the video itself, which can't be shown as a picture.
    cover: isVideo(file) && file.thumbUrl === file.fileUrl ? '/pages-lnq/static/logo.png' : file.thumbUrl,
    type: isVideo(file) ? 'video' : 'picture',
  }))

/** The first `most` characters. */
function beginning(text: string, most: number) {
  const characters = [...text]
  return characters.length > most ? `${characters.slice(0, most).join('')}...` : text
}
/** Shares a post by WeChat. Returns true if it was sent, which the backend counts. */
export async function sharePost(post: SquarePost): Promise<boolean> {
  const { squareId, content, squareFiles, headImage, photo } = post
  const [file] = squareFiles ?? []
  const card = {
    title: content ? beginning(content, 30) : '来自Lunetta的动态分享',
    summary: content ? beginning(content, 50) : '快来Lunetta看看这条动态吧',
    picture: file?.thumbUrl || file?.fileUrl || headImage || photo || '/pages-lnq/static/user/female.png',
    link: shareLink({ squareId }),
  }
  if ((await share(card, ['wechat', 'timeline'])) !== 'sent') return false
  toast('分享成功')
  await shareSquare(squareId).catch(() => undefined)
  return true
}

const FRESH = 300_000
const keyOf = ({ squareId }: SquarePost) => `square_like_status_${squareId}` as const
/** Keeps the user's latest like when an older copy of the post is loaded. */
export function keepLike(post: SquarePost) {
  const { squareId, lnqShareLikes, likeNum } = post
  const kept: SquareLikeStatus = {
    squareId,
    isLiked: Boolean(lnqShareLikes?.length),
    likeNum: likeNum ?? 0,
    updateTime: Date.now(),
  }
  userStorage.set(keyOf(post), kept)
}
export function withKeptLike(post: SquarePost): SquarePost {
  const kept = userStorage.get(keyOf(post))
  if (!kept || !(Date.now() - kept.updateTime < FRESH)) return post
  return { ...post, lnqShareLikes: kept.isLiked ? [likeOf(post)] : [], likeNum: kept.likeNum || post.likeNum }
}
export const likeOf = ({ squareId }: SquarePost) => ({
  squareId,
  userId: userId('lnq'),
  createDate: new Date().toISOString(),
})
