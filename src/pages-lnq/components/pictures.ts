import { uploadFile } from '@/common/upload'
import { azUpload } from '@/components/upload/deve-upload'
import { hideLoading, showLoading } from '@/platform/dialogs'
import { chooseImages, type MediaSource } from '@/platform/media'
import { askPermission } from '@/platform/permissions'
import { renxiangshenhe } from '@/utils/api-lnq'

/** Without a `source`, asks whether to use the camera or the phone's photos. */
export async function choosePictures({ count = 1, source }: { count?: number; source?: MediaSource } = {}) {
  const mediaSource = source ? (await askPermission(source)) && source : await azUpload()
  return mediaSource
    ? chooseImages({ count: mediaSource === 'camera' ? 1 : count, source: [mediaSource as MediaSource] })
    : []
}

/** Returns the URL of the uploaded picture, or `undefined` if nothing was uploaded. */
export async function uploadPicture(source?: MediaSource): Promise<string | undefined> {
  const [file] = await choosePictures({ source })
  if (!file) return
  showLoading('图片上传中')
  try {
    return (await uploadFile('lnq', file, { takes: 'picture' })) || undefined
  } finally {
    hideLoading()
  }
}

export const isPortrait = async (url: string) => (await renxiangshenhe(url)).data === true
