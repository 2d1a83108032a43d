/*
 * Checks the host app's tabs and the pages near them, mainly when a response is lost, late or
 * empty. `failRequests` puts a spy in place of the global fetch that rejects matching requests and
 * passes on the rest. A test restores the spy itself when a second attempt should succeed;
 * otherwise the hook after each test does so.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { endSession } from '@/common/session'
import { currentPage, navigateTo, switchTab } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'
import { back, flush, openApp, screenText, tap, type } from '../../test/app'

afterEach(() => vi.restoreAllMocks())

/**
 * Rejects each request whose URL contains `path`, as a lost connection would, and returns the spy
 * so that a test can end the failure early. The current fetch has to be saved before the spy is
 * installed, or else the requests passed on would call the spy again without end.
 */
function failRequests(path: string) {
  const { fetch } = globalThis
  return vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation((input, init) =>
      String(input).includes(path) ? Promise.reject(new TypeError('lost')) : fetch(input, init),
    )
}
const identity = async () => (await requsetFrs({ url: 'api/vaxi/user/getInfo' })).data.identityLevel

test('the management page checks all roles without changing them, and a missing response doesn\'t count as "no role"', async () => {
  await openApp('/pages/article/enter', { as: 1 })
  await flush(500)
  // The pattern checks the order of the entries as well. Its `s` flag lets the dots match line
  // breaks in the screen text.
  expect(screenText()).toMatch(/家政公司管理中心.*老板管理中心.*创业者管理中心.*医生入驻.*月老管理中心.*老师管理中心/s)
  // The level is still 1 after all roles were looked up, so the lookups haven't switched the
  // user's role.
  expect(await identity()).toBe(1)

  // Only one of the lookups fails from here on. Roles that were found stay listed, and the page
  // adds that some couldn't be checked.
  failRequests('zvra/user/getInfo')
  await navigateTo('/pages/article/ruzhu')
  await back()
  await flush(500)
  expect(screenText()).toMatch(/老板管理中心.*医生入驻.*有的身份暂时没有查到/s)
})

test('a user without roles is sent to the page for applications', async () => {
  await openApp('/pages/article/enter', { as: 16 })
  await flush(500)
  expect(screenText()).toContain('暂无管理中心，快去入驻吧')
  await tap('去入驻')
  expect(currentPage().route).toBe('/pages/article/ruzhu')
})

test('a missing response never asks a logged-in user to log in', async () => {
  const failing = failRequests('vj/userInfo')
  await openApp('/pages/tabbar/my', { as: 2 })
  expect(screenText()).not.toContain('请登录')
  // The spy has to go before the tap, so that the retry reaches the backend.
  failing.mockRestore()
  await tap('加载失败，点此重试')
  expect(screenText()).toContain('手机号：138****0002')

  // With the session really ended, the same tab must ask for a login and no longer show the
  // previous user's number.
  endSession()
  await switchTab('/pages/tabbar/home')
  await switchTab('/pages/tabbar/my')
  await flush(500)
  expect(screenText()).toContain('请登录')
  expect(screenText()).not.toContain('138****0002')
})

test("conversations that can't be loaded can be requested again", async () => {
  const failing = failRequests('vj/userInfo')
  await openApp('/pages/tabbar/shopping', { as: 1 })
  await flush(20_000)
  failing.mockRestore()
  await tap('重新加载')
  expect(screenText()).toContain('周大勇')
})

test('the knowledge tab only shows the chosen subject', async () => {
  await openApp('/pages/tabbar/guide', { as: 2 })
  await tap('健康保健')
  expect(screenText()).toContain('在家量血压，这样才准')
  await tap('食疗养生')
  expect(screenText()).toContain('胃不好，早餐怎么吃')
  expect(screenText()).not.toContain('在家量血压，这样才准')
})

test('another group of services hides the old one while it is loading, and says if it is empty', async () => {
  await openApp('/pages/tabbar/enterprise')
  expect(screenText()).toContain('日常保洁')
  const { fetch } = globalThis
  // Does nothing until the fetch below stores a request's resolver in it. The test then decides
  // when the response arrives, so it may only call this after the tap has sent the request.
  let answer = (_response: Response) => {}
  vi.spyOn(globalThis, 'fetch').mockImplementation((input, init) =>
    String(input).includes('searchListEJ') ? new Promise((resolve) => (answer = resolve)) : fetch(input, init),
  )
  await tap('家电维修')
  // While the response is pending, neither the old group nor the message for an empty group may be
  // visible.
  expect(screenText()).not.toMatch(/日常保洁|暂无服务/)
  answer(Response.json({ code: '0', data: [] }))
  await flush()
  expect(screenText()).toContain('暂无服务')
})

test('the search history is kept until it was deleted successfully', async () => {
  await openApp('/pages/Address/shaixuan', { as: 2 })
  await type('输入关键字进行搜索', '水龙头')
  await tap('搜索')
  expect(screenText()).toContain('水龙头滴水，八成是阀芯老化')
  await tap('取消')
  await back()

  await navigateTo('/pages/Address/shaixuan')
  await flush(400)
  // Only the deletion fails, so the term has to stay listed next to the error message.
  failRequests('SearchHistory/clear')
  await tap('清空历史搜索')
  await tap('确定')
  expect(screenText()).toMatch(/历史搜索水龙头.*清空失败/s)
  // Lets the second deletion through to the backend. Only after its success may the term
  // disappear.
  vi.restoreAllMocks()
  await tap('清空历史搜索')
  await tap('确定')
  expect(screenText()).toContain('清空成功')
  expect(screenText()).not.toContain('水龙头')
})
