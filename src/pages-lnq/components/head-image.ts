import { uploadFile } from '@/common/upload'
import { azUpload } from '@/components/upload/deve-upload'
import { hideLoading, showLoading } from '@/platform/dialogs'
import { chooseImages, type MediaSource } from '@/platform/media'
import { askPermission } from '@/platform/permissions'
import { renxiangshenhe } from '@/utils/api-lnq'

/** Pictures from the camera or the album. Without a `source`, the user is asked. */
export async function choosePictures({ count = 1, source }: { count?: number; source?: MediaSource } = {}) {
  const from = source ? (await askPermission(source)) && source : await azUpload()
  return from ? chooseImages({ count: from === 'camera' ? 1 : count, source: [from as MediaSource] }) : []
}

/** Chooses and uploads a picture. Returns `undefined` if that was cancelled or refused. */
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

/** Whether a picture can be used as a profile picture. */
export const isPortrait = async (address: string) => (await renxiangshenhe(address)).data === true
