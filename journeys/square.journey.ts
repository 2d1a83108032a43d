/*
 * Follows a post from the writer's phone to a reader in the app and on to a visitor of the share
 * page. Each stage uses the result of the one before: the reader's URL yields the id for the
 * shared link, and the reader's like is the one that the visitor sees counted.
 */
import sharp from 'sharp'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { pageText, startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

test('a post with a picture reaches another user, and a visitor without the app', async () => {
  const [writer, reader] = [await testApp.phone(2), await testApp.phone(10)]
  // IFD3 holds the GPS data of EXIF. The three fractions are degrees, minutes and seconds, here
  // 31° 18′ 3″ north.
  const place = { GPSLatitudeRef: 'N', GPSLatitude: '31/1 18/1 3/1' }
  const buffer = await sharp('public/seed/home-05.jpg').withExif({ IFD3: place }).toBuffer()
  await writer.goto(testApp.address + '/#/pages-lnq/event/squareDetail/fabu')
  await writer.getByPlaceholder('分享自己的社交观念').fill('第一场雪，谁来堆雪人？')
  await writer.getByRole('button', { name: '添加图片' }).click()
  // Listening has to begin before the taps that open the chooser, or the event could be missed.
  // The promise is awaited after permission is given.
  const choosing = writer.waitForEvent('filechooser')
  await writer.getByText('从相册中选择').click()
  await writer.getByRole('button', { name: '允许', exact: true }).click()
  await (await choosing).setFiles({ name: 'snow.jpg', mimeType: 'image/jpeg', buffer })
  await writer.getByRole('button', { name: '更换' }).waitFor()
  await writer.getByRole('button', { name: '发布', exact: true }).click()

  await reader.goto(testApp.address + '/#/pages-lnq/event/event')
  await reader.getByRole('button', { name: '关闭' }).click()
  await pageText(reader, '第一场雪').click()
  // Photos from phones contain the place, which may be the writer's home.
  const picture = await reader.locator('article img[src*="/uploads/"]').first().getAttribute('src')
  // Checks the bytes that readers receive, not the file on the writer's phone.
  const download = await reader.request.get(new URL(picture!, testApp.address).href)
  expect((await sharp(await download.body()).metadata()).exif?.length).toBeUndefined()
  await reader.getByRole('button', { name: '点赞', exact: true }).click()
  await reader.getByRole('button', { name: '取消点赞' }).waitFor()

  const squareId = new URL(reader.url()).hash.match(/squareId=(\d+)/)![1]
  const visitor = await testApp.phone()
  await visitor.goto(`${testApp.address}/share/#/pages/loginFenxiang?squareId=${squareId}`)
  await visitor.getByText('1人喜欢').waitFor()
  expect(await visitor.title()).toBe('第一场雪，谁来堆雪人？ - Lunetta广场')
  // The app opens in a new tab, which belongs to the visitor's context and not to the current
  // page.
  const opening = visitor.context().waitForEvent('page')
  await visitor.getByRole('button', { name: '立即下载' }).click()
  const app = await opening
  await app.getByRole('heading', { name: '详情' }).waitFor()
  await app.getByText('第一场雪').waitFor()
})
