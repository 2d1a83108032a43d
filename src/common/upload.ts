import type { FileKind } from 'records/files'
import type { Area } from 'records/mini-apps'
import { toast } from '@/platform/dialogs'
import { chooseImages, type MediaSource } from '@/platform/media'
import { uploadFile as send, type UploadOptions } from '@/platform/network'
import { storage } from '@/platform/storage'
import { pmzApi } from '@/utils/api-pmz'
import { BASE_URL } from '@/utils/base-url'

/** Where each area's files go, and what the store wants to know with them. */
const stores: Record<Area, { url: string; formData: Record<string, string>; videos?: string }> = {
  vj: { url: BASE_URL.vjImageUpload, formData: {} },
  vq: { url: BASE_URL.vqImageUpload, formData: { source: 'vqapp' } },
  frs: { url: BASE_URL.frsImageUpload, formData: { source: 'frs' } },
  dvq: { url: BASE_URL.frsImageUpload, formData: { source: 'dvq' } },
  zvra: { url: BASE_URL.frsImageUpload, formData: { source: 'zvra' } },
  pmz: { url: pmzApi.UploadUrl, formData: {} },
  kvr: { url: BASE_URL.kvr + 'imageUploadUrl', formData: { user: 'test' } },
  lnq: { url: BASE_URL.frs + 'file/lnqImageUpload', formData: {}, videos: BASE_URL.frs + 'file/lnqVideoUpload' },
}
/** No store takes more, and would say so only after a long wait. */
const MOST_MB = 200

interface Wrapped {
  data?: unknown
  url?: string
  originUrl?: string
  fileUrl?: string
  name?: string
  map?: unknown
}
/**
 * Stores wrap the address as `data`, `data.url`, `data.originUrl`, `data.fileUrl`, `data.data`, `data.data.name` or
 * `map.url`.
 */
function addressIn(answer: unknown): string | undefined {
  if (typeof answer === 'string') return /^https?:\/\//.test(answer) ? answer : undefined
  const { data, url, originUrl, fileUrl, name, map } = (answer ?? {}) as Wrapped
  const inner = data || url || originUrl || fileUrl || name || map
  return inner ? addressIn(inner) : undefined
}

function parse(text: string): { message?: string } {
  try {
    return JSON.parse(text)
  } catch {
    return {}
  }
}

interface UploadWishes extends Pick<UploadOptions, 'onProgress'> {
  /** What the place is for: anything else is refused. */
  takes?: FileKind
  /** A picture or document that only its owner may open, like one of an identity card. */
  paper?: boolean
  /** What the store of this mini-app wants to know besides. */
  fields?: Record<string, string>
}

/** Uploads one file and gives its address. Says itself why not: `false` when this file would be refused again. */
export async function uploadFile(
  area: Area,
  file: Blob,
  { takes, paper, fields, onProgress }: UploadWishes = {},
): Promise<string | false | undefined> {
  if (file.size > MOST_MB * 1024 * 1024) return refuse(`文件不能超过${MOST_MB}MB`)
  const header = { token: storage.get<string>('access_token') }
  const { url: usual, videos = usual, formData } = stores[area]
  const store = takes === 'video' ? videos : usual
  const wishes = { ...formData, ...fields, ...(takes && { takes }), ...(paper && { paper: '1' }) }
  const answer = await send({ url: store, formData: wishes, file, header, onProgress }).catch(() => undefined)
  if (!answer) return void toast('上传失败，请重试！')
  const body = parse(answer.data)
  // A store without room left says so, and may have some later.
  const isFull = answer.statusCode === 507
  if (answer.statusCode !== 200) return void toast((isFull && body.message) || '网络错误，上传超时！')
  // One store says it in place of a message.
  const url = addressIn(body) ?? addressIn(body.message)
  return url ?? refuse(body.message || '上传失败，请重试！')
}
function refuse(text: string): false {
  void toast(text)
  return false
}

/** Lets the user choose pictures and uploads them; their addresses stand in the order of choice. */
export async function selectImg(
  area: Area,
  { count = 1, source, paper }: { count?: number; source?: MediaSource[]; paper?: boolean } = {},
) {
  const files = await chooseImages({ count, source })
  const urls = await Promise.all(files.map((file) => uploadFile(area, file, { takes: 'picture', paper })))
  return urls.filter((url) => typeof url === 'string')
}
