import { afterEach, expect, test } from 'vitest'
import { reLaunch } from '@/platform/navigation'
import { openApp, pass, screenText, withoutNetwork, withRefusals } from '../test/app'

const EMPTY = /暂无|还没有|请登录/
afterEach(() => reLaunch('/pages/login/login'))

test.each([
  '/pages/tabbar/my',
  '/pages/tabbar/shopping',
  '/pages/tabbar/enterprise',
  '/pages/user/userInfo',
  '/pages-vq/message/leavetab',
  '/pages-vq/message/message4',
  '/pages-vq/message/changyylb',
  '/pages-vq/tabbar/index?tab=guide',
  '/pages-vq/user/favorite',
  '/pages-frs/tabbar/index?tab=enterprise',
  '/pages-frs/boss/xiangmu',
  '/pages-lnq/news/news',
  '/pages-lnq/news/systemMessage/systemMessage',
  '/pages-lnq/news/favorite/favorite',
])('%s says when it could not be loaded, and never looks empty', async (page) => {
  await openApp('/pages/login/login', { as: 1 })
  for (const failing of [withRefusals, withoutNetwork]) {
    await failing(async () => {
      await reLaunch(page)
      // Conversations try for a while.
      await pass(10_000)
      expect(screenText()).toMatch(/加载失败|连接失败/)
      expect(screenText()).not.toMatch(EMPTY)
    })
  }
})
