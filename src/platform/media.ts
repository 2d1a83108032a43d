import { confirm, toast } from './dialogs'
import { system } from './system'
import { removePlace } from './video-metadata'
import { showImagePreview } from 'vant/es/image-preview'
import 'vant/es/image-preview/style/index'

export type MediaSource = 'camera' | 'album'

async function untilVisible() {
  while (document.hidden)
    await new Promise((resolve) => document.addEventListener('visibilitychange', resolve, { once: true }))
}

let currentInput: HTMLInputElement | undefined
function chooseFiles(accept: string, { multiple = false, camera = false } = {}): Promise<File[]> {
  return new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), {
      type: 'file',
      accept,
      multiple,
      hidden: true,
    })
    if (camera) input.setAttribute('capture', 'environment')
    async function end() {
      input.remove()
      // On Android, files may arrive before the page is visible again. Pages ignore results while they are hidden.
      await untilVisible()
      resolve([...(input.files ?? [])])
    }
    input.addEventListener('change', end)
    input.addEventListener('cancel', end)
    // Old browsers have no "cancel" event, so the previous field may still be there.
    currentInput?.remove()
    // iPhones lose the chosen file if the field isn't in the document.
    currentInput = document.body.appendChild(input)
    input.click()
  })
}

const MAX_SIDE = 1920
const MIN_COMPRESSED_BYTES = 300_000

/** Camera data of a photo, such as the place where it was taken, is at its start. */
const hasCameraData = async (file: File) => (await file.slice(0, 65_536).text()).includes('Exif\0\0')

/** Small pictures without camera data, GIFs and unreadable files stay as they are. */
async function compressPhoto(file: File): Promise<File> {
  if (file.type === 'image/gif') return file
  try {
    const isPrivate = await hasCameraData(file)
    if (file.size <= MIN_COMPRESSED_BYTES && !isPrivate) return file
    const photo = await createImageBitmap(file)
    const scale = Math.min(1, MAX_SIDE / Math.max(photo.width, photo.height))
    const [width, height] = [photo.width, photo.height].map((side) => Math.round(side * scale))
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    const context = canvas.getContext('2d')!
    // Transparent areas would become black.
    context.fillStyle = '#fff'
    context.fillRect(0, 0, width, height)
    context.drawImage(photo, 0, 0, width, height)
    photo.close()
    const smaller = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.85))
    if (!smaller || (smaller.size >= file.size && !isPrivate)) return file
    return new File([smaller], file.name.replace(/\.\w+$/, '') + '.jpg', { type: smaller.type })
  } catch {
    return file
  }
}

/** Returns up to `count` chosen pictures. The list is empty if the user cancels. */
export async function chooseImages({ count = 1, source = ['camera', 'album'] as MediaSource[] } = {}) {
  const files = await chooseFiles('image/*', { multiple: count > 1, camera: source.join() === 'camera' })
  if (files.length > count) toast(`最多再选${count}张，多出的${files.length - count}张没有添加`)
  return Promise.all(files.slice(0, count).map(compressPhoto))
}
export async function chooseVideo(source: MediaSource[] = ['camera', 'album']): Promise<File | undefined> {
  const [video] = await chooseFiles('video/*', { camera: source.join() === 'camera' })
  return video && removePlace(video).catch(() => video)
}

/** Returns the length in seconds. Rejects if the phone can't play the video. */
export function videoDuration(video: File): Promise<number> {
  const player = Object.assign(document.createElement('video'), { preload: 'metadata', muted: true })
  return new Promise<number>((resolve, reject) => {
    player.ondurationchange = () => {
      // Videos that a browser has recorded may only report their length after seeking to the end.
      if (player.duration === Infinity) player.currentTime = 1e7
      else resolve(player.duration)
    }
    player.onerror = () => reject(new Error('视频无法读取'))
    player.src = URL.createObjectURL(video)
  }).finally(() => URL.revokeObjectURL(player.src))
}

export const chooseDocument = async (): Promise<File | undefined> => (await chooseFiles('application/pdf'))[0]

export const previewImages = (urls: string[], index = 0) =>
  void showImagePreview({ images: urls, startPosition: index, teleport: 'body', closeable: true })

/** Saves a file. Returns false if the user has to do that in the phone's share dialog. */
export async function saveToAlbum(picture: Blob, name = 'novaru.png'): Promise<boolean> {
  const files = [new File([picture], name, { type: picture.type })]
  const isIphone = system.platform === 'iOS' && navigator.maxTouchPoints > 0
  if (isIphone && navigator.canShare?.({ files })) {
    const share = () => navigator.share({ files })
    await share().catch(async ({ name }: Error) => {
      // Browsers only open the share dialog shortly after a tap, so the user has to tap again.
      const mayAsk = name === 'NotAllowedError' && (await confirm({ text: '图片已生成', confirmText: '保存' }))
      if (mayAsk) await share().catch(() => undefined)
    })
    return false
  }
  const url = URL.createObjectURL(picture)
  Object.assign(document.createElement('a'), { href: url, download: name }).click()
  setTimeout(() => URL.revokeObjectURL(url), 60_000)
  return true
}
