import type { PushPayload } from 'contract/vj/push'
import { expect, test } from 'vitest'
import { openApp, pass } from '../test/app'
import { pmztiaozhuan, tongzhi } from './openings'
import { currentPage } from './platform/navigation'

const shown = () => currentPage().route
const query = () => currentPage().query

test('a push message opens its page, whether codes come as texts or as numbers', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  const cases: [PushPayload, string][] = [
    [{ type: '1', isSpecial: '0' }, '/pages-vq/master/preempt'],
    [{ type: '1', isSpecial: 2 }, '/pages-vq/management/index'],
    [{ type: '2', flag1: '2' }, '/pages-vq/message/leavetab'],
    [{ type: 11 as unknown as '11', identityLevel: '2' }, '/pages-frs/boss/index'],
    // It has no page.
    [{ type: '6', sid: '1' }, '/pages-frs/boss/index'],
  ]
  for (const [payload, page] of cases) {
    tongzhi({ payload })
    await pass(1000)
    expect(shown()).toBe(page)
  }
  tongzhi({ payload: { type: '2', flag1: 4 } })
  await pass(1000)
  expect([shown(), query()]).toEqual(['/pages-vq/message/leave', { shenfen: '4' }])
})

test('a shared link opens what it names, once', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  history.replaceState(null, '', '/?identification=3&id=1&zvraId=1')
  pmztiaozhuan()
  await pass(1000)
  expect(shown()).toBe('/pages-qf/home/articleDetails')
  expect(location.search).toBe('')
})
