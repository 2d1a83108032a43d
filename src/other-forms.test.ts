/*
 * Compares how each listed page looks with the backend's usual answers and with the same data in
 * other formats. The expected result isn't written down: the first visit supplies it, and the
 * second must match it exactly. Both visits go through the same helper, so they start alike and
 * wait equally long.
 */
import { expect, test } from 'vitest'
import { reLaunch } from '@/platform/navigation'
import { flush, openApp, screenText, withOtherFormats } from '../test/app'

/**
 * Goes to the login page first, so the second visit doesn't start from the page that is already
 * open.
 */
async function read(page: string) {
  await reLaunch('/pages/login/login')
  await reLaunch(page)
  await flush(1500)
  // The text alone wouldn't show a lost red dot or selection, so their number is compared too.
  const marks = document.querySelectorAll('.page :is(.van-badge--dot, [aria-checked="true"], [aria-pressed="true"])')
  // Ignores times such as "3秒", which change between two visits.
  return `${screenText().replace(/\d+秒/g, '')}\nRed dots and selected options: ${marks.length}`
}

test.each([
  [1, '/pages/article/enter'],
  [1, '/pages/user/fujinzhiwei'],
  [1, '/pages/seting/qingshaonian'],
  [1, '/pages/tabbar/shopping'],
  [2, '/pages-vq/message/leavetab'],
  [2, '/pages-vq/worker/gerenxinxi'],
  [2, '/pages-vq/xuqiu/order?type=4'],
  [1, '/pages-vq/management/index'],
  [1, '/pages-vq/enterprise/administration'],
  [1, '/pages-frs/boss/index'],
  [1, '/pages-frs/home/huatiList'],
  [1, '/pages-qf/doctor/yisheng'],
  [1, '/pages-qf/home/xunyihenji'],
  [1, '/pages-qf/healthfile/healthArchive'],
  [1, '/pages-qf/doctor/huanzheList'],
  [1, '/pages-dvq/tabbar/index'],
  [1, '/pages-dvq/mine/qianbao'],
  [3, '/pages-lnq/news/news'],
  [1, '/pages-lnq/news/systemMessage/systemMessage'],
  [1, '/pages-lnq/mine/systemSetting/accountsSecurity/wechatInfo'],
  [1, '/pages-kvr/message/message'],
  [1, '/pages-kvr/myqun/qunlist'],
  [1, '/pages-pmz/index/videoHomepageDetails/videoHomeList'],
  [1, '/pages-pmz/tabbar/message'],
  [1, '/pages-pmz/tabbar/babyaskme/babyvideosousuo'],
  [12, '/pages-pmz/aboutPerson/withdrawalBalance?withdrawalindex=0'],
  [19, '/pages-pmz/user/adverPlacement'],
])(
  'as %i, %s looks the same with numeric ids, other numbers as strings, and empty fields missing or "null"',
  async (as, page) => {
    await openApp('/pages/login/login', { as })
    const usual = await read(page)
    // A page that fails on both visits would match itself, so the first one must have loaded.
    expect(usual).not.toContain('加载失败')
    await withOtherFormats(async () => expect(await read(page)).toBe(usual))
  },
)
