/*
 * Follows a video from the camera to another user's screen. One browser grants the permissions,
 * records two clips at different speeds and publishes them under a title. A second browser
 * searches for that title, likes the video and plays it, which shows that the recorded file can be
 * decoded. The title links the two halves, so it has to differ from those of other videos.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

const TITLE = '第一次放风筝'

test('a parent records and publishes a video, and another user finds and likes it', async () => {
  const [parent, stranger] = [await testApp.phone(12), await testApp.phone(2)]
  await parent.goto(testApp.address + '/#/pages-pmz/tabbar/babyaskme/babyaskme')
  await parent.getByRole('button', { name: '上传' }).click()
  const allow = async () => {
    // Holds on to the button of this very dialog. A locator would be resolved again and could find
    // the button of the next dialog, which would never become hidden.
    const button = (await parent.getByRole('button', { name: '允许', exact: true }).last().elementHandle())!
    await button.click()
    // Wait until this dialog is gone, because the next one opens while it fades out.
    await button.waitForElementState('hidden')
  }
  // Permissions for camera, microphone and storage.
  for (let step = 0; step < 3; step++) await allow()
  // The pattern is the shortest time to wait for before pausing. In the first round "0.9s" doesn't
  // match but "1.2s" does, and the second round needs at least 2 seconds.
  for (const [speed, seconds] of [
    ['标准', /^[1-9][\d.]+s$/],
    ['快', /^[2-9][\d.]+s$/],
  ] as const) {
    await parent.getByRole('button', { name: speed, exact: true }).click()
    await parent.getByRole('button', { name: '拍摄' }).click()
    await parent.getByText(seconds).waitFor()
    await parent.getByRole('button', { name: '暂停' }).click()
    // An accidental double tap records no frames and must not break the video.
    await parent.getByRole('button', { name: '拍摄' }).dblclick({ delay: 60 })
  }
  await parent.getByRole('button', { name: '下一步' }).click()
  // Going on from the recording asks for one more permission.
  await allow()
  await parent.getByPlaceholder('添加作品描述....').fill(TITLE)
  await parent.getByText('发布类型').click()
  await parent.getByRole('button', { name: '亲子游戏' }).click()
  await parent.getByRole('button', { name: '确定' }).click()
  await parent.getByRole('button', { name: '发 布' }).click()
  await parent.getByText('发布成功').waitFor()

  await stranger.goto(testApp.address + '/#/pages-pmz/tabbar/babyaskme/babyvideosousuo')
  await stranger.getByPlaceholder('搜索视频标题').fill(TITLE)
  await stranger.getByRole('button', { name: '搜索', exact: true }).click()
  await stranger.getByRole('button', { name: '点赞' }).click()
  await stranger.getByRole('button', { name: '取消点赞' }).waitFor()
  await stranger.getByRole('button', { name: TITLE }).click()
  // A width above 0 means that the browser has read the video's format, and a time above 0.5 that
  // it really plays.
  const film = await stranger.waitForFunction(() =>
    [...document.querySelectorAll('video')].find(({ videoWidth, currentTime }) => videoWidth && currentTime > 0.5),
  )
  const { width, height } = await film.evaluate((video) => {
    const { videoWidth: width, videoHeight: height } = video as HTMLVideoElement
    return { width, height }
  })
  // Compares the shape, not the size, so 1080 by 1920 would pass as well. Both give 0.5625.
  expect(width / height).toBe(540 / 960)
})
