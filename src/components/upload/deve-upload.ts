import { selectImg } from '@/common/upload'
import type { Area } from 'records/mini-apps'
import { actionSheet } from '@/platform/dialogs'
import type { MediaSource } from '@/platform/media'
import { askPermission } from '@/platform/permissions'

const DEFAULT_PICTURE = '系统默认头像'

/**
 * Asks whether to use the camera or the album, and for the permission to do so. Returns the source or one of the
 * `extraChoices`, or `undefined` if the user cancels or refuses.
 */
export async function azUpload(extraChoices: string[] = []): Promise<MediaSource | string | undefined> {
  const choices = ['拍摄', '从相册中选择', ...extraChoices]
  const choice = await actionSheet(choices)
  if (choice > 1) return choices[choice]
  const source = (['camera', 'album'] as const)[choice]
  return source && (await askPermission(source)) ? source : undefined
}

/** Uploads pictures from the camera or album. Returns their URLs, or "default" if the user wants a stock picture. */
export async function deveUpload(
  area: Area,
  { count = 1, showDefaultAvatar = false, paper = false } = {},
): Promise<string[] | 'default'> {
  const source = await azUpload(showDefaultAvatar ? [DEFAULT_PICTURE] : [])
  if (source === DEFAULT_PICTURE) return 'default'
  return source
    ? selectImg(area, { count: source === 'camera' ? 1 : count, source: [source as MediaSource], paper })
    : []
}
