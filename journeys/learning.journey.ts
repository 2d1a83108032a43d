/*
 * Tests the learning pages with real input: a photo of exercises, a paused video and a photo of a
 * barcode. Each test opens its own phone for the same user and ends when a text derived from that
 * input appears. Steps that depend on text recognition wait up to `READING` instead of the default
 * 30 seconds.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

/** Timeout for text recognition, in ms. It is slow on a busy machine. */
const READING = 120_000

test('a photo of exercises is split into questions, and each gets an answer', async () => {
  const phone = await testApp.phone(12)
  await phone.goto(testApp.address + '/#/pages-dvq/educate/photograph')
  await phone.getByText('允许', { exact: true }).click()
  // Not awaited yet: the listener has to exist before the tap that opens the file chooser, or the
  // event could be missed.
  const chooser = phone.waitForEvent('filechooser')
  await phone.getByLabel('相册').click()
  await (await chooser).setFiles('backend/dvq/exercises.test.jpg')
  await phone.getByText('17', { exact: true }).waitFor({ timeout: READING })
  await phone.getByLabel('第6题').click()
  await phone.getByText('王之涣', { exact: true }).waitFor({ timeout: READING })
})

test('the tutor explains the frame at which a video is paused', async () => {
  const phone = await testApp.phone(12)
  await phone.goto(testApp.address + '/#/pages-dvq/home/zhiku')
  await phone.getByText('三年级语文上册').click()
  await phone.getByText('把句子写具体').click()
  await phone.locator('video').waitFor()
  // Seeking is asynchronous. Waiting for `timeupdate` makes sure that the video has moved to
  // second 12 before the question is asked. The listener still comes in time, because the event is
  // fired in a later task.
  await phone.evaluate(async () => {
    const film = document.querySelector('video')!
    film.currentTime = 12
    await new Promise((resolve) => film.addEventListener('timeupdate', resolve, { once: true }))
  })
  await phone.getByRole('button', { name: '提问', exact: true }).click()
  await phone.getByText('这是《把句子写具体》里的').waitFor({ timeout: READING })
})

test('a textbook opens by a photo of its barcode, and its pages can be turned', async () => {
  const phone = await testApp.phone(12)
  await phone.goto(testApp.address + '/#/pages-dvq/educate/textbook')
  await phone.getByRole('button', { name: '搜索教材' }).click()
  await phone.getByText('允许', { exact: true }).click()
  const chooser = phone.waitForEvent('filechooser')
  await phone.getByText('相册', { exact: true }).click()
  await (await chooser).setFiles('public/seed/textbooks/maths-code.png')
  // The book is shown in a frame, which locators of the phone itself don't search.
  const book = phone.frameLocator('iframe')
  await book.getByText('1 / 12').waitFor()
  await book.getByRole('button', { name: '下一页' }).click()
  await book.getByText('2 / 12').waitFor()
  // The button for the first page is of use only after leaving page 1, so it must be enabled on
  // page 2.
  expect(await book.getByRole('button', { name: '首页' }).isEnabled()).toBe(true)
})
