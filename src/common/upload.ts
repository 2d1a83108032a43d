import type { FileKind } from 'records/files'
import type { Area } from 'records/mini-apps'
import { toast } from '@/platform/dialogs'
import { chooseImages, type MediaSource } from '@/platform/media'
import type { UploadOptions } from '@/platform/network'
import { pmzApi } from '@/utils/api-pmz'
import { BASE_URL } from '@/utils/base-url'
import { exchangeFile } from '@/utils/client'
import { errorMessage } from './answers'

/** Where a mini-app uploads its files. `formData` contains the fields that the file server needs. */
interface Store {
  url: string
  formData: Record<string, string>
  videos?: string
  sounds?: string
  /** Added in front of returned URLs that have no host. */
  root?: string
}
const stores: Record<Area, Store> = {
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
/** The size limit of all file servers, in MB. They would refuse larger files only after the upload. */
const MAX_MB = 200

/** Finds the URL in a response. Its field name depends on the file server. */
function addressIn(answer: unknown): string | undefined {
  if (typeof answer === 'string') return /^(https?:\/)?\/\/?\w/.test(answer.trim()) ? answer.trim() : undefined
  if (!answer || typeof answer !== 'object') return
  const { data, originUrl, url, fileUrl, thumbUrl, ...others } = answer as Record<string, unknown>
  for (const value of [data, originUrl, url, fileUrl, thumbUrl, ...Object.values(others)]) {
    const found = addressIn(value)
    if (found) return found
  }
}

interface UploadWishes extends Pick<UploadOptions, 'onProgress'> {
  /** The expected kind of file; others are refused. */
  takes?: FileKind
  /** Whether the file is private, such as a picture of an identity card. */
  paper?: boolean
  /** Further fields for this mini-app's file server. */
  fields?: Record<string, string>
}

export interface Stored {
  url: string
  /** The file server's id of the file, if it returns one. */
  id?: string
}
/** Uploads a file and shows errors. Returns `false` if trying again is useless, and `undefined` if it may help. */
export async function storeFile(
  area: Area,
  file: Blob,
  { takes, paper, fields, onProgress }: UploadWishes = {},
): Promise<Stored | false | undefined> {
  if (file.size > MAX_MB * 1024 * 1024) return refuse(`文件不能超过${MAX_MB}MB`)
  const { url: usual, videos = usual, sounds = usual, formData, root = '' } = stores[area]
  const url = { video: videos, sound: sounds, picture: usual, pdf: usual }[takes ?? 'picture']
  const wishes = { ...formData, ...fields, ...(takes && { takes }), ...(paper && { paper: '1' }) }
  const { body, failure } = await exchangeFile({ url, formData: wishes, file, onProgress }).then(
    (body) => ({ body, failure: undefined }),
    (error: { statusCode?: number; message?: string; errMsg?: string }) => ({ body: undefined, failure: error }),
  )
  if (failure) {
    const { statusCode, message, errMsg } = failure
    if (statusCode === 200 && !errMsg) return refuse(message || AGAIN)
    // A full file server (status 507) sends its own message. It may have space later, so the user can try again.
    return toast((statusCode === FULL && message) || (statusCode ? '网络错误，上传超时！' : AGAIN))
  }
  const address = addressIn(body)
  if (!address) return refuse(errorMessage(body) || AGAIN)
  const { id } = Object((body as { data?: unknown }).data) as { id?: string | number }
  return { url: /^\/\w/.test(address) ? root + address : address, ...(id && { id: String(id) }) }
}
const FULL = 507
const AGAIN = '上传失败，请重试！'
function refuse(text: string): false {
  toast(text)
  return false
}
/** Uploads a file and returns its URL. */
export async function uploadFile(...given: Parameters<typeof storeFile>): Promise<string | false | undefined> {
  const stored = await storeFile(...given)
  return stored && stored.url
}

/** Lets the user choose pictures and uploads them. Returns the URLs in the order of the choice. */
export async function selectImg(
  area: Area,
  { count = 1, source, paper }: { count?: number; source?: MediaSource[]; paper?: boolean } = {},
) {
  const files = await chooseImages({ count, source })
  const urls = await Promise.all(files.map((file) => uploadFile(area, file, { takes: 'picture', paper })))
  return urls.filter((url) => typeof url === 'string')
}
