import { vi } from 'vitest'
import { pass, screenText, tap } from './app'

/** Chooses the same picture for every empty place. */
export async function addPictures() {
  const choose = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: [new File(['card'], 'card.jpg')] })
    this.dispatchEvent(new Event('change'))
  })
  Object.assign(URL, { createObjectURL: () => 'blob:card', revokeObjectURL() {} })
  const places = document.querySelectorAll<HTMLElement>('[aria-label="添加"]')
  for (const place of places) {
    place.click()
    await pass(500)
    await tap('从相册中选择')
    if (screenText().includes('允许')) await tap('允许')
  }
  choose.mockRestore()
}
