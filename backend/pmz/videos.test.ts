/*
 * Checks what viewers get from video lists as state changes: a video turning private, repeated
 * searches, and views made while scrolling a feed. Requests go through the real routes, and the
 * feed test moves the clock by hand because feeds compare view times with their start.
 */
import { expect, test, vi } from 'vitest'
import { openBackends } from '../testing'

const { logIn, request: asGuest } = openBackends()

async function watcher(position: number) {
  const { request } = await logIn(position)
  return (path: string, data: object | string = {}) => request('pmz/' + path, data as object)
}
/**
 * History entries have an `id` of their own, so they are compared by `videoId`.
 */
const watchedIn = ({ data }: { data: { list: { videoId: string }[] } }) => data.list.map(({ videoId }) => videoId)
const idsOf = ({ data }: { data: { list: { id: string }[] } }) => data.list.map(({ id }) => id)

test('a private video disappears from searches, trends and the histories of others', async () => {
  const [author, stranger] = [await watcher(12), await watcher(2)]
  const search = { videoTitle: '春天的山谷', pageNo: 1, pageSize: 5, status: 0 }
  const [{ id }] = (await author('pmzVideo/selectPage', search)).data.list
  // The author watches too, to show later that the own history keeps the private video.
  for (const watch of [author, stranger]) await watch('pmzVideoRecord/save', { videoId: id })
  const history = { pageNo: 1, pageSize: 15 }
  expect(watchedIn(await stranger('pmzVideoRecord/selectPage', history))[0]).toBe(id)
  const { total } = (await stranger('pmzVideoRecord/selectPage', history)).data

  await author('pmzVideo/update', { id, videoState: '私密' })
  expect(idsOf(await stranger('pmzVideo/selectPage', search))).toEqual([])
  expect(JSON.stringify(await asGuest('pmz/pmzVideo/trendingVideos', {}))).not.toContain(id)
  const left = await stranger('pmzVideoRecord/selectPage', history)
  expect(watchedIn(left)).not.toContain(id)
  expect(left.data.total).toBe(total - 1)
  expect(watchedIn(await author('pmzVideoRecord/selectPage', { ...history, videoTitle: '春天' }))).toEqual([id])

  await author('pmzVideoRecord/delAll')
  expect((await author('pmzVideoRecord/selectPage', history)).data).toMatchObject({ list: [], total: 0 })
})

test('the search history contains each search once, newest first, until it is deleted', async () => {
  const me = await watcher(5)
  const { request } = await logIn(5)
  const past = async () => (await request('pmz/pmzVideo/searchUserHistory')).data
  // The padded title is trimmed and counts as a repeat, which moves it ahead of '彩虹'. The empty
  // search isn't stored.
  for (const videoTitle of ['小熊', '彩虹', ' 小熊 ', ''])
    await me('pmzVideo/selectPage', { videoTitle, pageNo: 1, pageSize: 5 })
  expect(await past()).toEqual(['小熊', '彩虹'])
  await me('pmzVideo/delSearchUserHistoryByValue', { videoTitle: '小熊' })
  expect(await past()).toEqual(['彩虹'])
  await request('pmz/pmzVideo/delSearchUserHistoryAll')
  expect(await past()).toEqual([])
})

test('a feed continues with unseen videos, page by page', async () => {
  const me = await watcher(16)
  const page = async (pageNo: number) =>
    idsOf(await me('pmzVideo/selectPagePush', { labelType: 1, pageNo, pageSize: 2, isAdv: 0 }))
  const [opening, second] = await page(1)
  // Makes the views below later than the start of the feed.
  vi.advanceTimersByTime(1000)
  // One video is only marked as read and the other only enters the history; the feed has to
  // respect both.
  await me('pmzVideo/updateRead', { id: opening })
  await me('pmzVideoRecord/save', { videoId: second })
  const next = await page(2)
  // Had the feed dropped the two watched videos at once, page 2 would have skipped two unseen
  // ones.
  expect(next).not.toContain(opening)
  vi.advanceTimersByTime(1000)
  // Asking for page 1 starts a new feed. The two watched videos now go to the end, so the former
  // page 2 comes first.
  expect(await page(1)).toEqual(next)
})
