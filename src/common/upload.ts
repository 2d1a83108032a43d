import type { FileKind } from 'records/files'
import type { Area } from 'records/mini-apps'
import { toast } from '@/platform/dialogs'
import { chooseImages, type MediaSource } from '@/platform/media'
import type { UploadOptions } from '@/platform/network'
import { pmzApi } from '@/utils/api-pmz'
import { BASE_URL } from '@/utils/base-url'
import { sendFile } from '@/utils/client'
import { errorMessage } from './responses'

/** Where a mini-app uploads its files. `formData` contains the fields that the file server needs. */
interface FileServer {
  url: string
  formData: Record<string, string>
  videos?: string
  sounds?: string
  /** Added in front of returned URLs that have no host. */
  root?: string
}
const fileServers: Record<Area, FileServer> = {
  vj: { url: BASE_URL.vjImageUpload, formData: {} },
  vq: { url: BASE_URL.vqImageUpload, formData: { source: 'vqapp' } },
  frs: { url: BASE_URL.frsImageUpload, formData: { source: 'frs' } },
  dvq: { url: BASE_URL.frsImageUpload, formData: { source: 'dvq' } },
  zvra: { url: BASE_URL.frsImageUpload, formData: { source: 'zvra' } },
  pmz: { url: pmzApi.UploadUrl, formData: {} },
  kvr: { url: BASE_URL.kvr + 'imageUploadUrl', formData: { user: 'test' } },
  lnq: {
    url: BASE_URL.frs + 'file/lnqImageUpload',
    formData: {},
    videos: BASE_URL.frs + 'file/lnqVideoUpload',
    sounds: BASE_URL.frs + 'file/lnqUpload?isPermanent=true',
    root: BASE_URL.lnq,
  },
}
/** The file servers would refuse larger files only after the upload. */
const MAX_MB = 200

/** Finds the URL in a response. The name of its field depends on the file server. */
function findUrl(answer: unknown): string | undefined {
  if (typeof answer === 'string') return /^(https?:\/)?\/\/?\w/.test(answer.trim()) ? answer.trim() : undefined
  if (!answer || typeof answer !== 'object') return
  const { data, originUrl, url, fileUrl, thumbUrl, ...others } = answer as Record<string, unknown>
  for (const value of [data, originUrl, url, fileUrl, thumbUrl, ...Object.values(others)]) {
    const found = findUrl(value)
    if (found) return found
  }
}

interface UploadSettings extends Pick<UploadOptions, 'onProgress'> {
  /** The expected kind of file; others are refused. */
  takes?: FileKind
  /** Whether the file is private, such as a picture of an identity card. */
  paper?: boolean
  fields?: Record<string, string>
}

export interface UploadedFile {
  url: string
  id?: string
}
/** Uploads a file and shows errors. Returns `false` if trying again is useless, and `undefined` if it may help. */
export async function uploadWithId(
  area: Area,
  file: Blob,
  { takes, paper, fields, onProgress }: UploadSettings = {},
): Promise<UploadedFile | false | undefined> {
  if (file.size > MAX_MB * 1024 * 1024) return rejectFile(`文件不能超过${MAX_MB}MB`)
  const { url: defaultUrl, videos = defaultUrl, sounds = defaultUrl, formData, root = '' } = fileServers[area]
  const url = { video: videos, sound: sounds, picture: defaultUrl, pdf: defaultUrl }[takes ?? 'picture']
  const allFields = { ...formData, ...fields, ...(takes && { takes }), ...(paper && { paper: '1' }) }
  const { body, failure } = await sendFile({ url, formData: allFields, file, onProgress }).then(
    (body) => ({ body, failure: undefined }),
    (error: { statusCode?: number; message?: string; errMsg?: string }) => ({ body: undefined, failure: error }),
  )
  if (failure) {
    const { statusCode, message, errMsg } = failure
    if (statusCode === 200 && !errMsg) return rejectFile(message || TRY_AGAIN)
    // If its storage is full, the file server sends its own message.
    return toast((statusCode === STORAGE_FULL && message) || (statusCode ? '网络错误，上传超时！' : TRY_AGAIN))
  }
  const fileUrl = findUrl(body)
  if (!fileUrl) return rejectFile(errorMessage(body) || TRY_AGAIN)
  const { id } = Object((body as { data?: unknown }).data) as { id?: string | number }
  return { url: /^\/\w/.test(fileUrl) ? root + fileUrl : fileUrl, ...(id && { id: String(id) }) }
}
const STORAGE_FULL = 507
const TRY_AGAIN = '上传失败，请重试！'
function rejectFile(text: string): false {
  toast(text)
  return false
}
export async function uploadFile(...args: Parameters<typeof uploadWithId>): Promise<string | false | undefined> {
  const uploaded = await uploadWithId(...args)
  return uploaded && uploaded.url
}

/** Lets the user choose pictures, uploads them and returns their URLs. */
export async function selectImg(
  area: Area,
  { count = 1, source, paper }: { count?: number; source?: MediaSource[]; paper?: boolean } = {},
) {
  const files = await chooseImages({ count, source })
  const urls = await Promise.all(files.map((file) => uploadFile(area, file, { takes: 'picture', paper })))
  return urls.filter((url) => typeof url === 'string')
}
