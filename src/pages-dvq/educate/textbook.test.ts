/*
 * Tests the two ways to look something up with the camera: a textbook by its bar code, and a
 * question by its photo. The scanner is mocked, and the photo is handed straight to the file
 * input, so neither test needs a real camera.
 */
import { expect, test, vi } from 'vitest'
import { currentPage, hideTopPage, showTopPage } from '@/platform/navigation'
import { scanCode } from '@/platform/scan'
import { flush, openApp, screenText, tap, withServerErrors } from '../../../test/app'

// Without a factory, the mocked scanner returns undefined until a test sets a result.
vi.mock('@/platform/scan')

test('a textbook is found by its bar code and can be added to the favourites', async () => {
  await openApp('/pages-dvq/educate/textbook', { as: 2 })
  vi.mocked(scanCode).mockResolvedValue('4006381333931')
  await tap('搜索教材')
  expect(screenText()).toContain('该教材未收录')
  vi.mocked(scanCode).mockResolvedValue('2026120000018')
  await tap('搜索教材')
  // The book's address is a parameter of the frame's address, so it appears there in encoded form.
  expect(document.querySelector('iframe')!.src).toContain(encodeURIComponent('/seed/textbooks/poems.pdf'))
  // Simulates a frame that has loaded something other than a book.
  document.querySelector('iframe')!.dispatchEvent(new Event('load'))
  await flush()
  expect(screenText()).toContain('页面加载失败')
  // The failed attempt must leave the button as it was, so that the next tap adds the book.
  await withServerErrors(() => tap('收藏'))
  expect(screenText()).toContain('收藏失败')
  await tap('收藏')
  expect(screenText()).toContain('收藏成功')
  await openApp('/pages-dvq/mine/textbook')
  await tap('小学生古诗三十首')
  await tap('取消收藏')
  await openApp('/pages-dvq/mine/textbook')
  expect(screenText()).toContain('暂无收藏教材')
})

test('the photo search asks once for the camera and finds its photo, also after visits to another app', async () => {
  await openApp('/pages-dvq/educate/photograph', { as: 2 })
  // Leaves the app and returns while the camera question is open. A second question would still be
  // visible after one is answered.
  hideTopPage()
  showTopPage()
  await flush(500)
  await tap('允许')
  expect(screenText()).not.toContain('应用想使用您的相机')
  await tap('相册')
  const input = document.querySelector('input[type=file]')!
  const photo = new File([Uint8Array.of(0x89, 0x50, 0x4e, 0x47)], 'photo.png', { type: 'image/png' })
  // The property accepts only a real FileList, so the array is defined on the element itself.
  Object.defineProperty(input, 'files', { value: [photo] })
  input.dispatchEvent(new Event('change'))
  // Hides the app while the photo is being processed; the search must still reach its answer.
  hideTopPage()
  await flush()
  showTopPage()
  await flush()
  expect(currentPage().route).toBe('/pages-dvq/educate/answer')
})
