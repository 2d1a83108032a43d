import type { StorageForm, UploadPolicy } from 'contract/pmz/uploads'
import { markReported } from '@/common/answers'
import { drafts } from '@/common/user-storage'
import { uploadFile } from '@/common/upload'
import { savedFile } from '@/platform/files'
import { moveMetadataToStart } from '@/platform/video-metadata'
import { fileExists, uploadFile as send } from '@/platform/network'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { withCover } from './film-cover'
import { whereabouts } from './whereabouts'

/** Suffixes for a video's URL with which storages return its cover. */
const COVERS: Record<string, string> = {
  ALI: '?x-oss-process=video/snapshot,t_1000,f_jpg,w_400,h_600,m_fast',
  HUAWEI: '?vframe/jpeg/offset/1',
}

/** "20250303090507", followed by random characters. */
function nameNow() {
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
  const answer = await send({
    url: host,
    file,
    formData: { ...form },
    onProgress: ({ progress }) => onProgress(progress),
  })
  return answer.statusCode === 200
}

/** An uploaded video with the phone's location. */
export interface StoredFilm extends ReturnType<typeof whereabouts> {
  videoAddress: string
  /** URL of the cover; null if the storage creates none. */
  image: string | null
}

/**
 * URLs of recent uploads, by the video's URL on the phone. After a lost response or a restart, a video isn't uploaded
 * again.
 */
const SENT = 'sentFilms'
const MAX = 10
const sentFilms = () => drafts.get<Record<string, StoredFilm>>(SENT) || {}
function noteSent(address: string, film: StoredFilm) {
  const others = Object.entries(sentFilms()).filter(([other]) => other !== address)
  drafts.set(SENT, Object.fromEntries([...others, [address, film]].slice(-MAX)))
}

/** Uploads a video to the storage that the backend names. Rejects after showing the error. */
export async function uploadFilm(address: string, onProgress: (percent: number) => void): Promise<StoredFilm> {
  const sent = sentFilms()[address]
  if (sent && (await fileExists(sent.videoAddress))) return sent
  const saved = await savedFile(address)
  if (!saved) throw { msg: '视频已不在手机上，请重新拍摄或选择' }
  const file = await moveMetadataToStart(saved)
  const { data: policy } = await request(pmzApi.pmzVideoosspolicy, {})
  const filmAt = (videoAddress: string): StoredFilm => {
    const cover = COVERS[policy.type]
    return { ...whereabouts(), videoAddress, image: cover ? videoAddress + cover : null }
  }
  if (policy.type === 'ALI') {
    const key = `${policy.dir}${nameNow()}.mp4`
    const film = filmAt(`${policy.host}/${key}`)
    noteSent(address, film)
    const hasArrived = await sendToStorage(policy, key, await withCover(file), onProgress).catch(() => false)
    if (!hasArrived) throw { msg: '视频上传失败，请重试' }
    return film
  }
  const videoAddress = await uploadFile('pmz', file, {
    takes: 'video',
    fields: { user: 'video' },
    onProgress: ({ progress }) => onProgress(progress),
  })
  if (!videoAddress) throw markReported({})
  const film = filmAt(videoAddress)
  noteSent(address, film)
  return film
}
