/*
 * Gives a file to the input that `chooseImages` adds while the page counts as hidden, and expects
 * the result only once the page is visible.
 */
import { expect, test, vi } from 'vitest'
import { chooseImages } from './media'

test('a chosen picture waits until the page is visible again', async () => {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  const onChosen = vi.fn()
  void chooseImages().then(onChosen)
  const input = document.querySelector<HTMLInputElement>('input[type=file]')!
  const photo = new File(['x'], 'photo.png', { type: 'image/png' })
  Object.defineProperty(input, 'files', { value: [photo] })
  input.dispatchEvent(new Event('change'))
  await new Promise(setImmediate)
  expect(onChosen).not.toHaveBeenCalled()
  // This must come before the event, because the waiting loop reads `document.hidden` again and
  // would otherwise keep waiting.
  hidden.mockRestore()
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.waitFor(() => expect(onChosen).toHaveBeenCalledExactlyOnceWith([photo]))
})
