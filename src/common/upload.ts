import { toast } from '@/platform/dialogs'
import { chooseImages, type MediaSource } from '@/platform/media'
import { uploadFile as send, type UploadOptions } from '@/platform/network'
import { storage } from '@/platform/storage'
import { pmzApi } from '@/utils/api-pmz'
import { BASE_URL } from '@/utils/base-url'

/** Where each area's files go, and what the store wants to know with them. */
const stores = {
  vj: { url: BASE_URL.vjImageUpload, formData: {} },
  vq: { url: BASE_URL.vqImageUpload, formData: { source: 'vqapp' } },
  frs: { url: BASE_URL.frsImageUpload, formData: { source: 'frs' } },
  dvq: { url: BASE_URL.frsImageUpload, formData: { source: 'dvq' } },
  zvra: { url: BASE_URL.frsImageUpload, formData: { source: 'zvra' } },
  pmz: { url: pmzApi.UploadUrl, formData: {} },
}
export type UploadArea = keyof typeof stores
/** No store takes more, and would say so only after a long wait. */
const MOST_MB = 200

interface Wrapped {
  data?: unknown
  url?: string
  name?: string
  map?: unknown
}
/** Stores wrap the address as `data`, `data.url`, `data.data`, `data.data.name` or `map.url`. */
function addressIn(answer: unknown): string | undefined {
  if (typeof answer === 'string') return /^https?:\/\//.test(answer) ? answer : undefined
  const { data, url, name, map } = (answer ?? {}) as Wrapped
  const inner = data || url || name || map
  return inner ? addressIn(inner) : undefined
}

function parse(text: string): { message?: string } {
  try {
    return JSON.parse(text)
  } catch {
    return {}
  }
}

/** Uploads one file and gives its address; says itself why not. */
export async function uploadFile(
  area: UploadArea,
  file: Blob,
  onProgress?: UploadOptions['onProgress'],
): Promise<string | undefined> {
  if (file.size > MOST_MB * 1024 * 1024) return void toast(`文件不能超过${MOST_MB}MB`)
  const header = { token: storage.get<string>('access_token') }
  const answer = await send({ ...stores[area], file, header, onProgress }).catch(() => undefined)
  if (answer?.statusCode !== 200) {
    return void toast(answer ? '网络错误，上传超时！' : '上传失败，请重试！')
  }
  const body = parse(answer.data)
  const url = addressIn(body)
  if (!url) void toast(body.message || '上传失败，请重试！')
  return url
}

/** Lets the user choose pictures and uploads them; their addresses stand in the order of choice. */
export async function selectImg(
  area: UploadArea,
  { count = 1, source }: { count?: number; source?: MediaSource[] } = {},
) {
  const files = await chooseImages({ count, source })
  const urls = await Promise.all(files.map((file) => uploadFile(area, file)))
  return urls.filter((url) => url !== undefined)
}
