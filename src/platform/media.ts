import { showLoading, hideLoading, toast } from './dialogs'
import { system } from './system'

export type MediaSource = 'camera' | 'album'

function choose(accept: string, { many = false, camera = false } = {}): Promise<File[]> {
  return new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple: many })
    if (camera) input.setAttribute('capture', 'environment')
    input.addEventListener('change', () => resolve([...(input.files ?? [])]))
    input.addEventListener('cancel', () => resolve([]))
    input.click()
  })
}

/** The chosen pictures in the order of choice; none when the user gave up. */
export async function chooseImages({ count = 1, source = ['camera', 'album'] as MediaSource[] } = {}) {
  return (await choose('image/*', { many: count > 1, camera: source.join() === 'camera' })).slice(0, count)
}
export const chooseVideo = async (source: MediaSource[] = ['camera', 'album']) =>
  (await choose('video/*', { camera: source.join() === 'camera' })).at(0)
export const chooseFile = async (accept = '') => (await choose(accept)).at(0)

export async function previewImages(urls: string[], index = 0) {
  const { showImagePreview } = await import('./dialog-kit')
  showImagePreview({ images: urls, startPosition: index, teleport: 'body', closeable: true })
}

export async function saveToAlbum(picture: Blob | string, name = 'novaru.png') {
  showLoading('保存中')
  const address = typeof picture === 'string' ? picture : URL.createObjectURL(picture)
  Object.assign(document.createElement('a'), { href: address, download: name }).click()
  await hideLoading()
  void toast(system.platform === 'iOS' ? '已保存到文件' : '已保存到相册')
}
