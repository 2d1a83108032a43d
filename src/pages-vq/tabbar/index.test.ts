/*
 * Checks the frame with its tabs, from the home page to the nearby lists, and the application form
 * that needs an SMS code. An interceptor records each requested path in `requestedPaths`, so a
 * test can see where a link leads even if that page doesn't exist. The list is emptied before each
 * test, and once more before the tap that matters.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { currentPage, intercept } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { flush, openApp, screenText, tap, type } from '../../../test/app'

const FRAME = '/pages-vq/tabbar/index'
/** Requested page URLs, including those of missing pages. */
const requestedPaths: string[] = []
// `void` keeps the callback from returning the new length of the array to `intercept`.
beforeAll(() => intercept(({ path }) => void requestedPaths.push(path)))
beforeEach(() => {
  requestedPaths.length = 0
  for (const key of ['vq_home_guide_seen', 'vq_my_guide_seen'] as const) storage.set(key, true)
})

test.each<[who: string, as: number | undefined, opens: string | undefined]>([
  ['a guest', undefined, undefined],
  ['someone without a company', 16, '/pages-vq/article/ruzhu'],
  ['a company', 5, '/pages-vq/management/index'],
])('the link to the housekeeping centre opens the right page for %s', async (_, as, route) => {
  await openApp(FRAME, { as })
  await tap('我的')
  requestedPaths.length = 0
  await tap('家政公司管理中心')
  await flush(400)
  // A guest has `undefined` as the expected route, which means that no page was requested at all.
  expect(requestedPaths[0]).toBe(route)
  if (as === 16) expect(screenText()).toContain('家政企业入驻')
  if (!as) expect(screenText()).toContain('请先登录账号！')
})

test('the home tab shows offers in the chosen city, and remembers the city', async () => {
  await openApp(FRAME, { as: 2 })
  await tap('切换城市')
  await flush(400)
  await tap('上海市')
  await flush(600)
  expect(currentPage().route).toBe(FRAME)
  expect(screenText()).toMatch(/上海市.*上海市·徐汇区/s)
  expect(storage.get('chengshibianma')).toBe('310100')
})

test("nearby positions use the phone's last location", async () => {
  storage.set('lat', 22.54)
  storage.set('lon', 113.95)
  await openApp(FRAME, { as: 2 })
  await tap('企业招工')
  await tap('附近')
  const names = [...document.querySelectorAll('.jobs article h3')].map(({ textContent }) => textContent)
  // Only the three nearest positions are compared. Both sides are in sorted order, so their order
  // among themselves doesn't matter.
  expect(names.slice(0, 3).sort()).toEqual(['仓储主管', '分拣员', '配送司机'])
})

test.each(['岗位热招', '企业服务推荐', '师傅推荐'])(
  'an entry in the nearby list for %s is opened by its own id',
  async (kind) => {
    await openApp(FRAME, { as: 2 })
    await tap('附近')
    await tap(kind)
    const name = document.querySelector('.waterfall h3')!.textContent
    await tap(name)
    expect(currentPage().route).not.toBe(FRAME)
    expect(screenText()).toContain(name)
  },
)

test('an application needs the SMS code, and keeps the input', async () => {
  await openApp('/pages-vq/article/enter?type=3', { as: 2 })
  await type('请输入您的姓名', '苏婉清')
  await type('请输入您的手机号码', '13800000002')
  await tap('获取验证码')
  const code = /验证码是(\d{4})/.exec(screenText())![1]
  await tap('城市')
  await tap('苏州市')
  // Chooses a code that differs from the real one, even if that happens to be 1111.
  await type('请输入验证码', code === '1111' ? '2222' : '1111')
  await tap('提交申请')
  expect(screenText()).toContain('验证码错误或已过期')
  expect(currentPage().route).toBe('/pages-vq/article/enter')
  // Only the code is typed again, so this succeeds only if the form has kept the name, the number
  // and the city.
  await type('请输入验证码', code)
  await tap('提交申请')
  await flush(600)
  expect(currentPage().route).toBe('/pages/tabbar/home')
})
