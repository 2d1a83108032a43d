/*
 * Drives the video feed through the started app and judges it by rendered text and elements. The
 * tests cover tabs with and without content, a failed load that can be retried, a shared video
 * that is handed over before the start, and comments that survive hiding the app but not opening
 * another page.
 */
import { expect, test } from 'vitest'
import { putHandover } from '@/common/handover'
import { hideTopPage, navigateTo, showTopPage } from '@/platform/navigation'
import { back, flush, openApp, otherUsers, screenText, tap, type, valueOf, withoutNetwork } from '../../test/app'

const FEED = '/pages-pmz/index/index'
/**
 * The label changes once the viewer has liked the video, so either one proves that a video is
 * rendered.
 */
const hasVideos = () => Boolean(document.querySelector('[aria-label="点赞"], [aria-label="取消点赞"]'))

test("an empty tab of the feed explains what it will contain, and an error doesn't look empty", async () => {
  await openApp('/pages/tabbar/my', { as: 16 })
  // Only the opening runs without a network, so the retry below can succeed.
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
  // The id has to be stored before the app opens, since the first video shown must already be the
  // shared one.
  putHandover('shareShipinId', id)
  await openApp(FEED)
  expect(document.querySelector('.video-pager section')?.textContent).toContain(videoTitle)
})

test('comments stay open while another app is in front, and close when another page opens', async () => {
  await openApp(FEED, { as: 1 })
  await tap('评论')
  await type('快来积极发言吧~', '拍得真')
  hideTopPage()
  await flush(500)
  showTopPage()
  await flush(500)
  expect(valueOf('快来积极发言吧~')).toBe('拍得真')
  await navigateTo('/pages/user/userInfo')
  await flush(500)
  await back()
  expect(document.querySelector('.video-comments')).toBeNull()
})
