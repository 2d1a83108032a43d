import { toastError } from '@/common/responses'
import { POLL_INTERVAL_MS, poll } from '@/common/calls'
import { drafts } from '@/common/user-storage'
import { isGuest, userId } from '@/common/session'
import { removeFile } from '@/platform/files'
import { currentPage } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { uploadVideo, type UploadedVideo } from './video-upload'
import { reportPayments } from './stored-payments'

/** Advertisers pay for views of ads of this type. */
export const PER_VIEW = 1
export const [SHOWN, TAKEN_DOWN] = [0, 1] as const
/** Storage key for the draft of an unpaid advertisement. */
export const AD_DRAFT = 'pmz-ad'

/** Returns the user's company, or `undefined` if the user has never applied as an advertiser. */
export async function loadAdvertiser() {
  const { data } = await request(pmzApi.pmzAdvertiserEnter, { mid: userId('pmz') }, 'POST')
  return data?.[0]
}
const FROZEN = 1
/** Reports whether the user is banned from advertising, now and after each change. */
export function watchFreeze(report: (isFrozen: boolean) => unknown) {
  let wasFrozen: boolean | undefined
  currentPage().onHide(() => (wasFrozen = undefined))
  poll(POLL_INTERVAL_MS, async () => {
    if (isGuest()) return
    const response = await request(pmzApi.getDongJie, {}, 'POST', { quiet: true }).catch(() => undefined)
    const isFrozen = response && Number(response.data) === FROZEN
    if (isFrozen === undefined || isFrozen === wasFrozen) return
    wasFrozen = isFrozen
    await report(isFrozen)
  })
}
export async function loadAdCategories() {
  const { data } = await request(pmzApi.pmzAdvertisingCategory, { type: '发布' }, 'POST')
  return data.map(({ id, name }) => ({ text: name, value: String(id) }))
}

/** Storage key for the URL of a paid ad's video on the phone, set until the ad is published. */
export const adVideoKey = (adId: string) => `pmz-film-of-ad-${adId}`
export const adTextKey = (adId: string) => `pmz-text-of-ad-${adId}`
/** Returns the id of the paid ad that this video belongs to, or an empty string. */
export const paidAdFor = (videoUrl: string) =>
  storage
    .keys(adVideoKey(''))
    .find((key) => storage.get(key) === videoUrl)
    ?.slice(adVideoKey('').length) ?? ''

/** State of an upload, so that a retry continues after the last completed step. */
export interface AdUpload {
  adId: string
  text: string
  /** The video's URL on the phone. */
  videoUrl: string
  uploadedVideo?: UploadedVideo
  videoId?: string
}
/** Uploads a paid ad's video and publishes the ad. Returns `false` after showing an error. */
export async function publishAd(upload: AdUpload, onProgress: (percent: number) => void): Promise<boolean> {
  try {
    await reportPayments()
    upload.uploadedVideo ??= await uploadVideo(upload.videoUrl, onProgress)
    upload.videoId ??= await saveVideo(upload.text, upload.uploadedVideo)
    const { data } = await request(
      pmzApi.pmzAdvertisingPublishupdate,
      { videoId: upload.videoId, id: upload.adId },
      'POST',
    )
    await request(pmzApi.Advertisingupdate, data, 'POST')
    for (const key of [adVideoKey, adTextKey]) drafts.remove(key(upload.adId))
    void removeFile(upload.videoUrl)
    return true
  } catch (error) {
    toastError(error)
    return false
  }
}
async function saveVideo(videoTitle: string, { videoAddress, image, area }: UploadedVideo) {
  const { data: me } = await request(pmzApi.GetUser, {})
  const video = {
    image: image ?? videoAddress + '?vframe/jpeg/offset/1',
    videoAddress,
    videoTitle,
    userId: userId('pmz'),
    userName: me.name,
    userImg: me.headImage,
    isAdv: 1,
    likeCount: 0,
    collectCount: 0,
    commentCount: 0,
    area,
  } as const
  return String((await request(pmzApi.pmzVideosave, video, 'POST')).data.id)
}
