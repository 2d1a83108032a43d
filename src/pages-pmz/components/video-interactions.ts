import type { Video } from 'contract/pmz/videos'
import type { Id } from 'contract/values'
import { toastError } from '@/common/responses'
import { toggle } from '@/common/calls'
import { userStorage } from '@/common/user-storage'
import { needLogin, userId } from '@/common/session'
import { confirm, toast } from '@/platform/dialogs'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { viewers, type Viewer } from './viewers'

// Storage keys for likes and other changes, so that all open pages show them.
const LIKES = 'storage_like_narry'
const COLLECTS = 'storage_Collect_narry'
const followKey = (authorId: Id) => `storage_flag-${authorId}` as const
const commentsKey = (video: Id) => `storage_sms_n-${video}` as const

/** Makes the videos on a profile reload when it is shown again. */
export const markListsOutdated = () => userStorage.set('Operationvideoat', true)

async function hasSucceeded(call: Promise<unknown>) {
  try {
    await call
    return true
  } catch (error) {
    toastError(error)
    return false
  }
}

/** Returns whether the user can interact with the video. If not, shows the reason or the login page. */
export function canInteract({ status }: Video, viewer: Viewer, login = viewers[viewer].login) {
  if (!needLogin(login)) return false
  return isAvailable({ status }, viewer)
}
export function isAvailable({ status }: Pick<Video, 'status'>, viewer: Viewer) {
  const isTakenDown = viewers[viewer].checksStatus && Number(status) === 1
  if (isTakenDown) toast('该视频已下架，不能进行操作！')
  return !isTakenDown
}

/** Option for `toggle`: updates the displayed number, but only below `limit`. */
const countField = <Field extends 'likeCount' | 'collectCount'>(video: Video, field: Field, limit: number) =>
  (Number(video[field]) || 0) < limit ? { count: field } : {}

export async function toggleLike(video: Video, viewer: Viewer) {
  if (!canInteract(video, viewer)) return
  const { id: videoId, userId: authorId } = video
  const save = async (on: boolean) => {
    const call = on
      ? request(pmzApi.pmzVideoLikesave, { createId: userId('pmz'), videoId, userId: authorId }, 'POST')
      : request(pmzApi.videolickdeleteByVideoId, String(videoId), 'POST')
    if (!(await hasSucceeded(call))) return false
    const like = { likeFlag: on ? 1 : 0, likeFlagnum: Number(video.likeCount) } as const
    userStorage.set(LIKES, { ...(userStorage.get(LIKES) || {}), [videoId]: like })
    markListsOutdated()
    return true
  }
  await toggle(video, 'isLike', save, countField(video, 'likeCount', viewers[viewer].maxLikes))
}

export async function toggleCollect(video: Video, viewer: Viewer) {
  if (!canInteract(video, viewer)) return
  const { id: videoId } = video
  const save = async (on: boolean) => {
    const call = on
      ? request(pmzApi.pmzVideoCollectsave, { userId: userId('pmz'), videoId }, 'POST')
      : request(pmzApi.pmzVideoCollectdelete, String(videoId), 'POST')
    if (!(await hasSucceeded(call))) return false
    const collect = { CollectFlag: on ? 1 : 0, Collectnum: Number(video.collectCount) } as const
    userStorage.set(COLLECTS, { ...(userStorage.get(COLLECTS) || {}), [videoId]: collect })
    markListsOutdated()
    if (viewers[viewer].toastsCollect) toast(on ? '收藏成功！' : '取消收藏！')
    return true
  }
  await toggle(video, 'ifCollect', save, countField(video, 'collectCount', viewers[viewer].maxCollects))
}

/** `author.flag` is 1 if the user follows the author. */
export async function toggleFollow(author: Pick<Video, 'userId' | 'flag'>) {
  if (!needLogin('page')) return
  const authorId = author.userId
  if (Number(author.flag) && !(await confirm({ text: '确认取消关注吗？' }))) return
  await toggle(author, 'flag', async (on) => {
    const call = on
      ? request(pmzApi.pmzAttentionsave, { userId: authorId, createId: userId('pmz') }, 'POST')
      : request(pmzApi.deleteByVideoId, String(authorId), 'POST')
    if (!(await hasSucceeded(call))) return false
    userStorage.set(followKey(authorId), on ? 1 : 0)
    toast(on ? '关注成功' : '取关成功')
    return true
  })
}

/** Stores the number of comments, so that other open pages can show it. */
export function storeCommentCount({ id, commentCount }: Video) {
  userStorage.set(commentsKey(id), Number(commentCount))
}

/** Replaces stored numbers of comments with those that were just loaded. */
export function refreshStoredCounts(videos: Video[]) {
  for (const video of videos) {
    const isStored = userStorage.get(commentsKey(video.id)) !== ''
    if (isStored && video.commentCount != null) storeCommentCount(video)
  }
}

/** Applies changes that the user has made on other pages. */
export function applyStoredChanges(videos: Video[]) {
  const [likes, collects] = [userStorage.get(LIKES) || {}, userStorage.get(COLLECTS) || {}]
  for (const video of videos) {
    const [like, collect] = [likes[String(video.id)], collects[String(video.id)]]
    // If the backend already has the user's change, its count is newer than the stored one.
    if (like && like.likeFlag !== Number(video.isLike)) {
      Object.assign(video, { isLike: like.likeFlag, likeCount: like.likeFlagnum })
    }
    if (collect && collect.CollectFlag !== Number(video.ifCollect)) {
      Object.assign(video, { ifCollect: collect.CollectFlag, collectCount: collect.Collectnum })
    }
    const [follows, comments] = [userStorage.get(followKey(video.userId)), userStorage.get(commentsKey(video.id))]
    if (follows !== '') video.flag = Number(follows) as 0 | 1
    if (comments !== '') video.commentCount = Number(comments)
  }
}
