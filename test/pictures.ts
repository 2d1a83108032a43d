import { vi } from 'vitest'
import { flush, screenText, tap } from './app'

/** Beginning of a JPEG file. Enough for uploads, but not where a backend decodes the picture. */
const JPEG_START = new Uint8Array([0xff, 0xd8, 0xff, 0xe0, 0, 16])

/** Selects this file in all file dialogs while `work` runs. */
export async function withPicture(work: () => Promise<void>, picture: BlobPart = JPEG_START, name = 'card.jpg') {
  const choose = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: [new File([picture], name)] })
    this.dispatchEvent(new Event('change'))
  })
  Object.assign(URL, { createObjectURL: () => 'blob:card', revokeObjectURL() {} })
  await work()
  choose.mockRestore()
}

/** Adds pictures to all empty fields, in this order. */
export async function addPictures(...pictures: BlobPart[]) {
  for (const [index, place] of document.querySelectorAll<HTMLElement>('[aria-label^="添加"]').entries()) {
    await withPicture(async () => {
      place.click()
      await flush(500)
      await tap('从相册中选择')
      if (screenText().includes('允许')) await tap('允许')
    }, pictures[index])
  }
}
