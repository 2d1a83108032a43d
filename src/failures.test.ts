import { miniApps } from 'records/mini-apps'
import { afterEach, expect, test } from 'vitest'
import { tellFailure } from '@/common/answers'
import { toast } from '@/platform/dialogs'
import { reLaunch } from '@/platform/navigation'
import { requset } from '@/utils/requset'
import { registry } from './pages'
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

const folders = new Set(Object.values(miniApps).map(({ pages }) => pages))
const OFFERS =
  /暂无|还没有|还不是|不存在|未(注册|认证|设置|绑定|开通)|请先?登录|去(注册|认证|登录)|付费|申请|开通|成功/g
test.each([...folders])('no page in %s takes a backend that broke down for one that has nothing', async (folder) => {
  await openApp('/pages/login/login', { as: 1 })
  async function wordsOn(page: string) {
    await reLaunch('/pages/login/login')
    await reLaunch(`${page}?id=1&userId=1&orderId=1&type=1`)
    await pass(1000)
    return screenText().match(OFFERS) ?? []
  }
  const mistaken: Record<string, string[]> = {}
  for (const page of registry.pages.keys()) {
    if (!page.startsWith(`/${folder}/`)) continue
    let words: string[] = []
    await withRefusals(async () => void (words = await wordsOn(page)))
    // What stands there always says nothing of a record.
    const usual = words.length ? await wordsOn(page) : []
    const own = words.filter((word) => !usual.includes(word))
    if (own.length) mistaken[page] = own
  }
  expect(mistaken).toEqual({})
})

test.each([
  '/pages/user/renzheng',
  '/pages/user/renzheng?type=1',
  '/pages-qf/doctor/fuwuManage',
  '/pages-frs/boss/enter?lxtype=save',
  '/pages-vq/master/settled?isSpecial=0',
  '/pages-vq/management/settled?businessType=1',
  '/pages-dvq/teachers/ruzhu',
])('%s asks nobody to fill in or pay again what a busy backend has', async (page) => {
  await openApp('/pages/login/login', { as: 1 })
  await withRefusals(async () => {
    await reLaunch(page)
    await pass(1000)
    expect(screenText()).toContain('加载失败')
    expect(screenText()).not.toContain('付费认证')
  })
})

test('what was done and said stays so when a line is lost behind it; the next touch hears of the line', async () => {
  await openApp('/pages/login/login', { as: 1 })
  async function readList() {
    await requset({ url: 'usefulExpressions/get', method: 'GET', data: { type: '8' } }).catch(tellFailure)
  }
  await requset({ url: 'member/updateYinTiShi', data: { message16: 1 } })
  toast('保存成功')
  await withoutNetwork(readList)
  await pass()
  expect(screenText()).toContain('保存成功')
  // A finger that pulls the page down taps nothing.
  document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }))
  await withoutNetwork(readList)
  await pass()
  expect(screenText()).toContain('网络异常，请重试')
})
