/*
 * Checks when notices are reported as read, first with the list alone and then by visiting its
 * page in the whole app.
 */
import { expect, test, vi } from 'vitest'
import { navigateTo } from '@/platform/navigation'
import { openComponent } from '../../../test/component'
import { back, flush, openApp, screenText, tap } from '../../../test/app'
import noticeList from './notice-list.vue'

test("notices count as read after they were visible, but not if they couldn't be loaded", async () => {
  const rows = [{ id: '7', title: '系统通知', text: '您的发票已开具', time: '今天 09:05' }]
  // The first load fails and later ones succeed, so the retry button leads to the rows.
  const load = vi.fn().mockRejectedValueOnce({}).mockResolvedValue({ rows })
  // Reporting fails too, yet the rows must stay and no second report may follow.
  const markRead = vi.fn().mockRejectedValue(new TypeError('offline'))
  await openComponent(noticeList, { load, markRead })
  await flush(600)
  expect(screenText()).not.toContain('暂无通知')
  expect(markRead).not.toHaveBeenCalled()
  await tap('重新加载')
  await flush(600)
  expect(screenText()).toContain('您的发票已开具')
  expect(markRead).toHaveBeenCalledExactlyOnceWith(['7'])
})

test('notices stay unread if the page is left at once', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  const requests = vi.spyOn(globalThis, 'fetch')
  const reports = () => requests.mock.calls.filter(([url]) => String(url).includes('updateIssurTrue')).length
  await navigateTo('/pages-vq/message/message4')
  await flush(400)
  await back()
  // Waits long enough for a report that was still planned when the page closed to show up.
  await flush(1000)
  expect(reports()).toBe(0)
  await navigateTo('/pages-vq/message/message4')
  await flush(1000)
  expect(reports()).toBe(1)
})
