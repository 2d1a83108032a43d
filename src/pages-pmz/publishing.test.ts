/*
 * Takes the publishing pages from a saved film to a public video, and checks the permission and
 * music pages on the way to it. Navigation and stored values are shared with the app, so the tests
 * can read the page stack, the permission and the chosen music directly. Files under `/saved/`
 * don't exist in the test environment, which is why they are stubbed.
 */
import { expect, test } from 'vitest'
import { userStorage } from '@/common/user-storage'
import { storage } from '@/platform/storage'
import { back, openApp, otherUsers, screenText, tap, type, withoutNetwork } from '../../test/app'
import { stubSavedFile, stubSavedVideo } from '../../test/files'

const FILM = '/saved/film'

test('a video is published with up to three categories, also after an interrupted upload', async () => {
  await openApp('/pages-pmz/tabbar/user/index', { as: 12 })
  const { navigateTo, pageStack } = await import('@/platform/navigation')
  await navigateTo('/pages-pmz/tabbar/videoYl', { video: FILM, shuiyin: FILM })
  stubSavedVideo(FILM)
  await tap('允许')
  await type('添加作品描述....', '周末放风筝')
  await tap('发 布')
  expect(screenText()).toContain('请选择发布类型')

  await tap('发布类型')
  // The fourth category exceeds the limit and is refused. Tapping 亲子游戏 again then deselects it,
  // which leaves 萌娃日常 and 旅行见闻, joined by a comma in the form.
  for (const category of ['萌娃日常', '亲子游戏', '旅行见闻', '校园生活']) await tap(category)
  expect(screenText()).toContain('最多选取3项')
  await tap('亲子游戏')
  await tap('确定')
  // Closing the picker without a new choice keeps the old one.
  await tap('发布类型')
  await tap('确定')
  const written = [...document.querySelectorAll('textarea')].map(({ value }) => value)
  expect(written).toContain('萌娃日常,旅行见闻')
  await tap('转载')
  expect(screenText()).toContain('请确保转载视频符合使用规范')

  await withoutNetwork(() => tap('发 布'))
  expect(screenText()).toMatch(/网络异常|请重试/)
  const reader = await otherUsers().logIn(2)
  const videoTitle = '周末放风筝'
  const find = async () => (await reader.request('pmz/pmzVideo/selectPage', { videoTitle })).data.list
  // Another user searches for the title, so this also proves that the failed attempt has published
  // nothing to others.
  expect(await find()).not.toContainEqual(expect.objectContaining({ videoTitle }))
  await tap('发 布')
  // The array has to match in length too: the repeated attempt must produce exactly one video.
  expect(await find()).toMatchObject([{ videoTitle, type: 1, videoState: '公开' }])
  expect(pageStack().map(({ route }) => route)).toEqual(['/pages-pmz/tabbar/user/index'])
})

test('without the camera permission the page closes, otherwise the microphone is next', async () => {
  await openApp('/pages-pmz/tabbar/help', { as: 12 })
  const { navigateTo, currentPage } = await import('@/platform/navigation')
  await navigateTo('/pages-pmz/tabbar/ox')
  await tap('不允许')
  expect(currentPage().route).toBe('/pages-pmz/tabbar/help')

  // Forgets the refusal from above, so that the page asks again and the permission can be granted.
  storage.remove('permission:camera')
  await navigateTo('/pages-pmz/tabbar/ox')
  await tap('允许')
  expect(currentPage().route).toBe('/pages-pmz/tabbar/oxMicrophone')
  // Going back skips the camera page, so the microphone page must have replaced it instead of
  // being put on top of it.
  await back()
  expect(currentPage().route).toBe('/pages-pmz/tabbar/help')
})

test('music can be chosen after it was played', async () => {
  await openApp('/pages-pmz/tabbar/music', { as: 12 })
  stubSavedFile('/seed/tracks/02.mp3', new Response('music'))
  await tap('气球飞过操场')
  expect(screenText()).toContain('音乐加载失败')
  await type('搜索歌曲名称', '小脚丫')
  await tap('搜索')
  expect(screenText()).not.toContain('气球飞过操场')
  await tap('小脚丫出发')
  await tap('提交')
  // The stored address has to point to the saved copy of the track, not to its source under
  // `/seed/`.
  expect(userStorage.get('music')).toMatchObject({ name: '小脚丫出发', url: expect.stringMatching(/^\/saved\//) })
})
