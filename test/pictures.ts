import { vi } from 'vitest'
import { pass, screenText, tap } from './app'

/** As a photo begins: that much the backends look at. */
const PHOTO = new Uint8Array([0xff, 0xd8, 0xff, 0xe0, 0, 16])

/** Whatever asks for a picture meanwhile gets this one. */
export async function withPicture(work: () => Promise<void>, picture: BlobPart = PHOTO) {
  const choose = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: [new File([picture], 'card.jpg')] })
    this.dispatchEvent(new Event('change'))
  })
  Object.assign(URL, { createObjectURL: () => 'blob:card', revokeObjectURL() {} })
  await work()
  choose.mockRestore()
}

/** Chooses the same picture for every empty place. */
export const addPictures = () =>
  withPicture(async () => {
    const places = document.querySelectorAll<HTMLElement>('[aria-label^="添加"]')
    for (const place of places) {
      place.click()
      await pass(500)
      await tap('从相册中选择')
      if (screenText().includes('允许')) await tap('允许')
    }
  })
