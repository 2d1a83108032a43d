import { expect, test } from 'vitest'
import { intercept } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'
import { flush, openApp } from '../../test/app'
import { openWorkspace } from './roles'

const identity = async () => (await requsetFrs({ url: 'api/vaxi/user/getInfo' })).data.identityLevel

test("if a workspace doesn't open, the role in the business mini-app stays the same", async () => {
  await openApp('/pages/tabbar/my', { as: 1 })
  await requsetFrs({ url: 'api/user/context/identity/level', method: 'PUT', data: { identityLevel: '1' } })
  intercept(({ path }) => path !== '/pages-frs/boss/index')
  const opening = openWorkspace('boss')
  await flush(1000)
  await opening
  expect(Number(await identity())).toBe(1)
})
