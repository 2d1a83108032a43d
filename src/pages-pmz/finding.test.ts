/*
 * Searches for videos, shares and watches them, and checks the search and viewing histories. Most
 * steps go through the pages, while a second session asks the backend for the watch count, so that
 * the count doesn't depend on what a page displays.
 */
import { expect, test } from 'vitest'
import { currentPage } from '@/platform/navigation'
import { back, openApp, otherUsers, screenText, tap, type, withoutNetwork, withServerErrors } from '../../test/app'

test('a parent finds a video by its title, likes it, and deletes a search from the history', async () => {
  await openApp('/pages-pmz/tabbar/babyaskme/babyvideosousuo', { as: 12 })
  expect(screenText()).toContain('热搜榜')
  await type('搜索视频标题', '海底')
  await tap('搜索')
  expect(screenText()).toContain('海底世界大点名')
  await tap('点赞')
  await tap('取消点赞')
  await tap('取消')
  await tap('清空历史搜索')
  // The failed deletion must leave the entry in place: the button for deleting everything is still
  // shown, and the same tap works once the network is back.
  await withoutNetwork(() => tap('删除海底'))
  expect(screenText()).toContain('全部删除')
  await tap('删除海底')
  expect(screenText()).toContain('已清空所有历史记录')
  expect(screenText()).not.toContain('全部删除')
})

test("a shared video doesn't report that the share couldn't be counted", async () => {
  await openApp('/pages-pmz/tabbar/babyaskme/babyvideosousuo', { as: 12 })
  await type('搜索视频标题', '海底')
  await tap('搜索')
  await tap('分享')
  // Only the sending gets server errors, so the search and the share dialog before it work
  // normally.
  await withServerErrors(() => tap('发送'))
  expect(screenText()).not.toMatch(/失败|异常|繁忙/)
})

test('a video that was opened from a search counts as watched without a swipe', async () => {
  const { request } = await otherUsers().logIn(16)
  const find = async () =>
    (await request('pmz/pmzVideo/selectPage', { pageNo: 1, pageSize: 5, videoTitle: '海底' })).data.list
  // The count is read before the video is opened. Opening it once and going back, without a swipe,
  // has to raise it by exactly one.
  const [{ id, videoTitle, readCount }] = await find()
  const tapped = { selectId: 3, storeName: '海底', viodidnex: 0, id }
  await openApp('/pages-pmz/index/indextab', { as: 16, query: tapped })
  await back()
  expect(await find()).toMatchObject([{ readCount: readCount + 1 }])
  await openApp('/pages-pmz/tabbar/history', { as: 16 })
  await tap(videoTitle)
  expect(currentPage().query).toMatchObject({ id })
})

test('watched videos are listed until the history is cleared', async () => {
  await openApp('/pages-pmz/tabbar/searchHistory', { as: 1 })
  // A search of nothing but spaces has to end in the message for no videos.
  await type('搜索你最近看过的视频', '   ')
  await tap('搜索')
  expect(screenText()).toContain('暂无视频')
  await openApp('/pages-pmz/tabbar/history', { as: 1 })
  expect(screenText()).not.toContain('暂无观看历史')
  await tap('清空')
  // Cancelling the question keeps the history, so the message for an empty one must still be
  // absent.
  await tap('取消')
  expect(screenText()).not.toContain('暂无观看历史')
})
