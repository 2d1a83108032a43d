/*
 * Handles what can be done with a video besides watching it: sharing, copying its URL, reporting,
 * changing its visibility and deleting it. Sharing and copying first pass `confirmPrivate`.
 * Visibility changes and deletions go to the backend first and mark the profile lists as outdated
 * only after success, while a failed request ends in a toast.
 */
import type { Video, VideoVisibility } from 'contract/pmz/videos'
import type { Id } from 'contract/values'
import { toastError } from '@/common/responses'
import { share, shareLink } from '@/components/share/share'
import { actionSheet, confirm, toast, withLoading } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'
import { copyText } from '@/platform/system'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { requset } from '@/utils/requset'
import { markListsOutdated } from './video-interactions'
import type { Viewer } from './viewers'

/** Returns an empty string if the request fails. */
export async function loadInvitationCode() {
  const response = await requset({ url: 'member/myQrcode', method: 'GET' }).catch(() => undefined)
  return response?.data?.qrcode ?? ''
}

/**
 * Only private videos open the dialog. For others, the result is true right away.
 */
const confirmPrivate = async ({ videoState }: Video) =>
  videoState !== '私密' || confirm({ text: '私密视频只有您自己能打开，仍要分享吗？' })

export async function shareVideo(video: Video, target: 'wechat' | 'timeline', viewer: Viewer) {
  if (!(await confirmPrivate(video))) return
  const { id, videoTitle, userName } = video
  // If the code can't be loaded, it is an empty string and sharing goes on.
  const invitation = viewer === 'single' ? {} : { invitationuserId: await withLoading(loadInvitationCode()) }
  const card = {
    title: videoTitle || '快来看精彩视频吧',
    summary: userName || 'Novaru',
    picture: '/static/logo.png',
    link: shareLink({ id, identification: 1, ...invitation }),
  }
  // Results other than 'sent' don't raise the number of shares.
  if ((await share(card, [target])) === 'sent') countShare(id)
}

/** Counts a share. Errors aren't shown, as the video was shared anyway. */
export function countShare(id: Id) {
  void request(pmzApi.pmzVideoupdateShare, { id }, 'POST', { quiet: true }).catch(() => undefined)
}

export async function copyVideoUrl(video: Video) {
  // A relative address is resolved against the current page, so that the copied text is a full
  // URL.
  if (await confirmPrivate(video)) await copyText(new URL(video.videoAddress, location.href).href)
}

export function reportVideo({ id, userId: mid, isAdv }: Video) {
  void navigateTo('/pages-pmz/user/reportingarticles', { videoContentReport: { id, mid, isAdv } })
}

const VISIBILITIES = ['公开', '私密'] satisfies VideoVisibility[]
export async function chooseVisibility(video: Video) {
  const title = `当前权限：${video.videoState || '公开'}`
  // The options must be in the same order as `VISIBILITIES`, as the chosen index picks the value:
  // 1 gives '私密'. Without a matching index, nothing is sent.
  const videoState = VISIBILITIES[await actionSheet(['公开 · 所有人可见', '私密 · 仅自己可见'], { title })]
  if (!videoState) return
  try {
    await request(pmzApi.pmzVideoUpdate, { id: video.id, videoState }, 'POST')
    // Set after the request, so that a failure leaves the displayed visibility as it was.
    video.videoState = videoState
    markListsOutdated()
    toast('修改成功')
  } catch (error) {
    toastError(error)
  }
}

/** Returns whether the video was deleted. */
export async function deleteVideo({ id }: Video) {
  if (!(await confirm({ text: '确认删除该条视频吗？' }))) return false
  try {
    await request(pmzApi.pmzVideodelete, String(id), 'POST')
    markListsOutdated()
    toast('删除成功！', { duration: 1000 })
    return true
  } catch (error) {
    toastError(error)
    return false
  }
}
