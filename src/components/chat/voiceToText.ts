import { toast } from '@/platform/dialogs'
import { uploadFile } from '@/platform/network'
import { storage } from '@/platform/storage'
import { BASE_URL } from '@/utils/base-url'

/** The business backend requires the name of a mini-app as `source`. */
const endpoints = {
  vq: { url: BASE_URL.vq + 'voiceToText' },
  frs: { url: BASE_URL.frs + 'file/voiceToText', formData: { source: 'zvra' } },
}

/** Returns the text of a recording, or shows why there is none. */
export async function voiceToText(file: File, area: keyof typeof endpoints): Promise<string | undefined> {
  const header = { token: storage.get('access_token') }
  const response = await uploadFile({ ...endpoints[area], file, header }).catch(() => undefined)
  if (!response) return toast('上传失败，请重试！')
  if (response.statusCode !== 200) return toast('网络错误，上传超时！')
  const { code, msg } = JSON.parse(response.data) as { code?: number | string; msg?: string }
  if (code !== undefined && ![0, 200].includes(Number(code))) return toast(msg || '未识别到文字')
  if (!msg) return toast('未识别到文字')
  return msg
}
