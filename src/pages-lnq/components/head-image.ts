import { toast } from '@/platform/dialogs'
import { chooseImages, type MediaSource } from '@/platform/media'
import { showLoading, hideLoading } from '@/platform/dialogs'
import { renxiangshenhe, uploadImageFile } from '@/utils/api-lnq'
import type { UploadedPicture } from 'contract/lnq/uploads'

/** A picture that the user has chosen and the store has taken; nothing when they gave up or it was refused. */
export async function uploadPicture(source?: MediaSource[]): Promise<string | undefined> {
  const [file] = await chooseImages({ source })
  if (!file) return
  showLoading('图片上传中')
  try {
    const { originUrl, url, thumbUrl } = ((await uploadImageFile(file)).data ?? {}) as Partial<UploadedPicture>
    const address = originUrl || url || thumbUrl
    if (!address) void toast('图片地址为空')
    return address || undefined
  } catch {
    // The client has said why.
    return undefined
  } finally {
    hideLoading()
  }
}

/** Whether a picture may be a head image. */
export const isPortrait = async (address: string) => (await renxiangshenhe(address)).data === true
