import { expect, test } from 'vitest'
import { putHandover } from '@/common/handover'
import { openApp, otherUsers, screenText, tap, withoutNetwork } from '../../test/app'

const FEED = '/pages-pmz/index/index'
const hasVideos = () => Boolean(document.querySelector('[aria-label="点赞"], [aria-label="取消点赞"]'))

test("an empty tab of the feed explains what it will contain, and an error doesn't look empty", async () => {
  await openApp('/pages/tabbar/my', { as: 16 })
  await withoutNetwork(() => openApp(FEED))
  expect(screenText()).toContain('加载失败')
  await tap('重新加载')
  expect(hasVideos()).toBe(true)
  await tap('关注')
  expect(screenText()).toContain('关注喜欢的人，他们的视频会出现在这里')
  await tap('看看推荐')
  expect(hasVideos()).toBe(true)
  await tap('作者主页')
  expect(screenText()).toContain('获赞')
})

test('a shared video comes first, also right after the start', async () => {
  const { data } = await otherUsers().request('pmz/pmzVideo/selectPage', {
    pageNo: 1,
    pageSize: 50,
    videoTitle: '元宵',
  })
  const [{ id, videoTitle }] = data.list
  putHandover('shareShipinId', id)
  await openApp(FEED)
  expect(document.querySelector('.video-pager section')?.textContent).toContain(videoTitle)
})
