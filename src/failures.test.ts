/*
 * Opens pages while the server returns errors or the network is down, and checks that they admit
 * the failure instead of looking as if there were no data. `withServerErrors` and `withoutNetwork`
 * wrap the steps that have to fail, and the patterns `EMPTY` and `FAILED` judge the text on
 * screen. Besides listed pages, one test goes through the registered pages of each folder and
 * compares them with and without errors.
 */
import { miniApps } from 'records/mini-apps'
import { afterEach, expect, test } from 'vitest'
import { toastError } from '@/common/responses'
import { toast } from '@/platform/dialogs'
import { reLaunch } from '@/platform/navigation'
import { requset } from '@/utils/requset'
import { registry } from './pages'
import { flush, openApp, screenText, withoutNetwork, withServerErrors } from '../test/app'

/**
 * Includes the request to log in, which would be just as wrong here, since the tests are logged
 * in.
 */
const EMPTY = /暂无|还没有|请登录|0条评论/
const FAILED = /(加载|连接|获取会员信息)失败|系统异常/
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
  '/pages-pmz/tabbar/babyaskme/babyaskmeinfo?id=1',
])("%s shows an error if it can't be loaded, and never looks empty", async (page) => {
  await openApp('/pages/login/login', { as: 1 })
  // Both kinds of failure are tried, as a page may handle an error response but not a lost
  // connection.
  for (const failing of [withServerErrors, withoutNetwork]) {
    await failing(async () => {
      await reLaunch(page)
      // Pages with conversations try to connect for a while before they show an error.
      await flush(10_000)
      expect(screenText()).toMatch(FAILED)
      expect(screenText()).not.toMatch(EMPTY)
    })
  }
})

/** Pages that may look complete if a detail can't be loaded, such as suggestions. */
const COMPLETE_ENOUGH = [
  '/pages/fanye',
  '/pages/article/edit',
  '/pages-vq/article/edit',
  '/pages-vq/xuqiu/dingdan',
  '/pages-kvr/message/index',
  '/pages-kvr/zor/huaientang/clearhuaientang',
  '/pages-lnq/event/squareDetail/fabu',
  '/pages-lnq/mine/systemSetting/accountsSecurity/bindPhone',
  '/pages-lnq/mine/systemSetting/switchAccounts/switchAccounts',
  '/pages-frs/user/edit',
  '/pages-qf/home/aidoctor',
  '/pages-qf/home/search',
]
/**
 * The set makes sure that a folder is tested once even if several mini apps name it.
 */
const folders = new Set(Object.values(miniApps).map(({ pages }) => pages))
test.each([...folders])(
  "no page in %s takes a backend's error for missing data",
  { timeout: 900_000 },
  async (folder) => {
    await openApp('/pages/login/login', { as: 1 })
    // Goes to the login page first, so that the page is opened anew and keeps nothing from the
    // previous reading. Typed values are added because a form may show its data in fields.
    async function read(page: string) {
      await reLaunch('/pages/login/login')
      await flush(3000)
      await reLaunch(`${page}?isSpecial=0&businessType=1`)
      await flush(1000)
      const typed = [...document.querySelectorAll('input, textarea')].map((field) => (field as HTMLInputElement).value)
      // Ignores numbers, permission dialogs, and a payment method that depends on a setting.
      return [screenText(), ...typed].join().replace(/[\d\s.]|微信支付|应用想使用.*?不允许允许/gs, '')
    }
    // Collects the pages instead of stopping at the first, so that one run names them all, each
    // with both texts.
    const mistaken: Record<string, string[]> = {}
    for (const page of registry.pages.keys()) {
      // The slashes on both sides matter: '/pages/' must not match '/pages-vq/'.
      if (!page.startsWith(`/${folder}/`) || COMPLETE_ENOUGH.includes(page)) continue
      let broken = ''
      await withServerErrors(async () => {
        broken = await read(page)
        // Pages with conversations try to connect for a while before they show an error.
        if (!FAILED.test(broken)) await flush(20_000)
        // Replaces the first reading only if an error has appeared by now.
        if (FAILED.test(screenText())) broken = screenText()
      })
      // A page that shows the error passes without a second reading. Otherwise it is read with a
      // working backend, and a different text means that the failure changed the page without a
      // word.
      const usual = FAILED.test(broken) ? broken : await read(page)
      if (usual !== broken) mistaken[page] = [broken, usual]
    }
    expect(mistaken).toEqual({})
  },
)

test.each([
  '/pages/user/renzheng',
  '/pages/user/renzheng?type=1',
  '/pages-qf/doctor/fuwuManage',
  '/pages-frs/boss/enter?lxtype=save',
  '/pages-vq/master/settled?isSpecial=0',
  '/pages-vq/management/settled?businessType=1',
  '/pages-dvq/teachers/ruzhu',
])('%s never asks for data or payments that a busy backend already has', async (page) => {
  // Logs in before the errors begin, so that only the tested page is affected.
  await openApp('/pages/login/login', { as: 1 })
  await withServerErrors(async () => {
    await reLaunch(page)
    await flush(1000)
    expect(screenText()).toMatch(FAILED)
    expect(screenText()).not.toContain('付费认证')
  })
})

test('a success message stays when the connection is lost afterwards, and the next tap shows the error', async () => {
  await openApp('/pages/login/login', { as: 1 })
  async function readList() {
    // Reports a failure as a toast, which therefore competes with the success message.
    await requset({ url: 'usefulExpressions/get', method: 'GET', data: { type: '8' } }).catch(toastError)
  }
  // Succeeds while there is still a connection, like the saving that the message below confirms.
  await requset({ url: 'member/updateYinTiShi', data: { message16: 1 } })
  toast('保存成功')
  await withoutNetwork(readList)
  await flush()
  expect(screenText()).toContain('保存成功')
  // The user pulls the list to reload it, so errors are shown again.
  document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }))
  // The same failure as before, but now after a touch, so its message has to appear.
  await withoutNetwork(readList)
  await flush()
  expect(screenText()).toContain('网络异常，请重试')
})
