import type { StorageForm, UploadPolicy } from 'contract/pmz/uploads'
import { markTold } from '@/common/answers'
import { uploadFile } from '@/common/upload'
import { headFirst } from '@/platform/film-pieces'
import { uploadFile as send } from '@/platform/network'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { withCover } from './film-cover'

/** What storages answer with a picture of a film's first second, behind the film's address. */
const COVERS: Record<string, string> = {
  ALI: '?x-oss-process=video/snapshot,t_1000,f_jpg,w_400,h_600,m_fast',
  HUAWEI: '?vframe/jpeg/offset/1',
}

/** "20250303090507", and what nobody guesses. */
function nameNow() {
  const now = new Date()
  const parts = [now.getMonth() + 1, now.getDate(), now.getHours(), now.getMinutes(), now.getSeconds()]
  const time = now.getFullYear() + parts.map((part) => String(part).padStart(2, '0')).join('')
  return time + crypto.randomUUID().replaceAll('-', '')
}

async function sendToStorage(policy: UploadPolicy, file: Blob, onProgress: (percent: number) => void) {
  const { host, accessid: OSSAccessKeyId, signature } = policy
  const form: Omit<StorageForm, 'file'> = {
    key: `${policy.dir}${nameNow()}.mp4`,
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
  return answer.statusCode === 200 ? `${host}/${form.key}` : undefined
}

export interface StoredFilm {
  videoAddress: string
  /** Address of its cover; null where the storage makes none. */
  image: string | null
}

/** Brings a film from the phone to the storage that the backend names. Rejects, having said so, unless it has arrived. */
export async function uploadFilm(address: string, onProgress: (percent: number) => void): Promise<StoredFilm> {
  const saved = await fetch(address)
  if (!saved.ok) throw { msg: '视频已不在手机上，请重新拍摄或选择' }
  const file = await headFirst(await saved.blob())
  const { data: policy } = await request(pmzApi.pmzVideoosspolicy, {})
  const videoAddress =
    policy.type === 'ALI'
      ? await sendToStorage(policy, await withCover(file), onProgress).catch(() => undefined)
      : await uploadFile('pmz', file, {
          takes: 'video',
          fields: { user: 'video' },
          onProgress: ({ progress }) => onProgress(progress),
        })
  if (!videoAddress) throw policy.type === 'ALI' ? { msg: '视频上传失败，请重试' } : markTold({})
  const cover = COVERS[policy.type]
  return { videoAddress, image: cover ? videoAddress + cover : null }
}
