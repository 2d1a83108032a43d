import type { StorageForm, UploadPolicy } from 'contract/pmz/uploads'
import { markReported } from '@/common/responses'
import { drafts } from '@/common/user-storage'
import { uploadFile } from '@/common/upload'
import { savedFile } from '@/platform/files'
import { moveMetadataToStart } from '@/platform/video-metadata'
import { fileExists, uploadFile as send } from '@/platform/network'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { withCover } from './video-cover'
import { locationFields } from './video-location'

/** Suffixes that turn a video's URL into the URL of its cover, by type of file server. */
const COVER_SUFFIXES: Record<string, string> = {
  ALI: '?x-oss-process=video/snapshot,t_1000,f_jpg,w_400,h_600,m_fast',
  HUAWEI: '?vframe/jpeg/offset/1',
}

/** Returns a unique name that begins with the time, such as "20250303090507". */
function newFileName() {
  const now = new Date()
  const parts = [now.getMonth() + 1, now.getDate(), now.getHours(), now.getMinutes(), now.getSeconds()]
  const time = now.getFullYear() + parts.map((part) => String(part).padStart(2, '0')).join('')
  return time + crypto.randomUUID().replaceAll('-', '')
}

async function sendToStorage(policy: UploadPolicy, key: string, file: Blob, onProgress: (percent: number) => void) {
  const { host, accessid: OSSAccessKeyId, signature } = policy
  const form: Omit<StorageForm, 'file'> = {
    key,
    policy: policy.policy,
    OSSAccessKeyId,
    success_action_status: '200',
    signature,
  }
  const response = await send({
    url: host,
    file,
    formData: { ...form },
    onProgress: ({ progress }) => onProgress(progress),
  })
  return response.statusCode === 200
}

export interface UploadedVideo extends ReturnType<typeof locationFields> {
  videoAddress: string
  /** URL of the cover, `null` if the file server creates none. */
  image: string | null
}

/** Storage key for recent uploads by local URL, so that a retry doesn't upload a video again. */
const UPLOADS_KEY = 'sentFilms'
const MAX_UPLOADS = 10
const recentUploads = () => drafts.get<Record<string, UploadedVideo>>(UPLOADS_KEY) || {}
function storeUpload(localUrl: string, video: UploadedVideo) {
  const others = Object.entries(recentUploads()).filter(([url]) => url !== localUrl)
  drafts.set(UPLOADS_KEY, Object.fromEntries([...others, [localUrl, video]].slice(-MAX_UPLOADS)))
}

/** Uploads a video to the file server or the backend, depending on the `UploadPolicy`. */
export async function uploadVideo(localUrl: string, onProgress: (percent: number) => void): Promise<UploadedVideo> {
  const earlierUpload = recentUploads()[localUrl]
  if (earlierUpload && (await fileExists(earlierUpload.videoAddress))) return earlierUpload
  const localFile = await savedFile(localUrl)
  if (!localFile) throw { msg: '视频已不在手机上，请重新拍摄或选择' }
  const file = await moveMetadataToStart(localFile)
  const { data: policy } = await request(pmzApi.pmzVideoosspolicy, {})
  const videoAt = (videoAddress: string): UploadedVideo => {
    const cover = COVER_SUFFIXES[policy.type]
    return { ...locationFields(), videoAddress, image: cover ? videoAddress + cover : null }
  }
  if (policy.type === 'ALI') {
    const key = `${policy.dir}${newFileName()}.mp4`
    const video = videoAt(`${policy.host}/${key}`)
    storeUpload(localUrl, video)
    const isUploaded = await sendToStorage(policy, key, await withCover(file), onProgress).catch(() => false)
    if (!isUploaded) throw { msg: '视频上传失败，请重试' }
    return video
  }
  const videoAddress = await uploadFile('pmz', file, {
    takes: 'video',
    fields: { user: 'video' },
    onProgress: ({ progress }) => onProgress(progress),
  })
  if (!videoAddress) throw markReported({})
  const video = videoAt(videoAddress)
  storeUpload(localUrl, video)
  return video
}
