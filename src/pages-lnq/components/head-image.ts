import { uploadFile } from '@/common/upload'
import { azUpload } from '@/components/upload/deve-upload'
import { hideLoading, showLoading } from '@/platform/dialogs'
import { chooseImages, type MediaSource } from '@/platform/media'
import { askPermission } from '@/platform/permissions'
import { renxiangshenhe } from '@/utils/api-lnq'

/** Pictures from the camera or the album. Without a `source` the user is asked for it. */
export async function choosePictures({ count = 1, source }: { count?: number; source?: MediaSource } = {}) {
  const from = source ? (await askPermission(source)) && source : await azUpload()
  return from ? chooseImages({ count: from === 'camera' ? 1 : count, source: [from as MediaSource] }) : []
}

/** A picture that the user has chosen and the store has taken; nothing when they gave up or it was refused. */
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

/** Whether a picture may be a head image. */
export const isPortrait = async (address: string) => (await renxiangshenhe(address)).data === true
