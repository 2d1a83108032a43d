/*
 * Runs `openWorkspace` in the opened app and disturbs it on the way to a business page, once by a
 * navigation in between and once by blocking the page.
 */
import { expect, test, vi } from 'vitest'
import { currentPage, intercept, navigateTo } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'
import { flush, openApp } from '../../test/app'
import { openWorkspace } from './roles'

const identity = async () => (await requsetFrs({ url: 'api/vaxi/user/getInfo' })).data.identityLevel

test('a workspace stays closed if the user has opened another page in the meantime', async () => {
  await openApp('/pages-frs/tabbar/index', { as: 1, query: { tab: 'my' } })
  const { fetch } = globalThis
  const connection = vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    // The role switch is a PUT, so the user leaves after `openWorkspace` has noted the current
    // page but before it opens the workspace.
    if (request[1]?.method === 'PUT') await navigateTo('/pages-frs/message/message4')
    return fetch(...request)
  })
  const opening = openWorkspace('entrepreneur')
  await flush(1000)
  await opening
  connection.mockRestore()
  expect(currentPage().route).toBe('/pages-frs/message/message4')
})

test("if a workspace doesn't open, the role in the business mini-app stays the same", async () => {
  await openApp('/pages/tabbar/my', { as: 1 })
  // Starting from role 1, the check switches to 2 and back, `enterAs` switches to 2 again, and the
  // blocked page makes it restore 1.
  await requsetFrs({ url: 'api/user/context/identity/level', method: 'PUT', data: { identityLevel: '1' } })
  intercept(({ path }) => path !== '/pages-frs/boss/index')
  const opening = openWorkspace('boss')
  await flush(1000)
  await opening
  expect(Number(await identity())).toBe(1)
})
