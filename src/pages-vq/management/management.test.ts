/*
 * Runs the pages on which a company handles its orders and services, and some that its customers
 * see. The tests open the app as a numbered user and act by tapping. Several change the stored
 * data before the page under test loads. Two replace `fetch` for a while to delay answers, which
 * makes it possible to leave a page while its request is still running. They put the original back
 * before the final checks.
 */
import { expect, test, vi } from 'vitest'
import { currentPage, navigateTo, reLaunch, systemBack } from '@/platform/navigation'
import { DAY } from '../../../backend/shared/time/paid-periods'
import { dayText } from '../../../backend/shared/time/times'
import { topServices } from '../../../backend/vq/placement'
import { flush, openApp, screenText, tap, type } from '../../../test/app'
import { idOf, recordOf, table } from '../../../test/records'

test('a company accepts an order, sends an employee and asks the customer for the payment', async () => {
  await openApp('/pages-vq/management/index', { as: 5, query: { businessType: 1, current: 1 } })
  await flush(1000)
  // Opens the first order in the list.
  document.querySelector<HTMLElement>('.order-card')!.click()
  await flush(500)
  await tap('立即接单')
  await flush(1000)
  await tap('分享到微信')
  await tap('发送')
  await flush(1000)
  // The online payment is requested after the order has been shared, and the amount is typed by
  // the company.
  await tap('线上支付')
  await type('请输入', '260')
  await tap('发起收款')
  await flush(1000)
  expect(screenText()).toContain('等待用户支付')
})

test('the result of accepting an order is shown, also after leaving its page', async () => {
  await openApp('/pages-vq/management/index', { as: 5, query: { businessType: 1, current: 1 } })
  await flush(1000)
  document.querySelector<HTMLElement>('.order-card')!.click()
  await flush(500)
  // Kept so that the wrapper can call the original and the test can restore it.
  const { fetch } = globalThis
  globalThis.fetch = async (...call) => {
    const response = await fetch(...call)
    // Acts on the request that accepts the order and lets the others pass. The answer is already
    // there when the page is left, but the page gets it a second later, when it is no longer on
    // top.
    if (String(call[0]).includes('acceptOrder')) {
      systemBack()
      await new Promise((resolve) => setTimeout(resolve, 1000))
    }
    return response
  }
  await tap('立即接单')
  // `finally` restores `fetch` even if waiting fails, so the wrapper doesn't reach the next test.
  await flush(1000).finally(() => (globalThis.fetch = fetch))
  expect(screenText()).toContain('接单成功')
})

test("a company without a phone number isn't called", async () => {
  // The replacement keeps a window from opening and records whether a call was tried.
  const call = vi.spyOn(window, 'open').mockReturnValue(null)
  table('companies').change(idOf(5, 'companies'), { contactsPhone: '' } as object)
  await openApp('/pages-vq/management/details', { as: 2, query: { zhiweiId: idOf(5, 'house_services') } })
  await tap('电话咨询')
  expect(screenText()).toContain('暂无联系方式')
  expect(call).not.toHaveBeenCalled()
})

test('a company sees when its service will be on top, and can pin it earlier', async () => {
  // Starts the app on another page, so the booking below exists before the company's page loads.
  await openApp('/pages/login/login', { as: 5 })
  // Three days ahead, so the service waits for its top place and the row shows the day on which it
  // begins.
  const start = Date.now() + 3 * DAY
  topServices.add(idOf(5, 'house_services'), 3, start)
  await reLaunch('/pages-vq/management/index', { businessType: 1 })
  await flush(400)
  const row = [...document.querySelectorAll('article')].find(({ textContent }) => textContent!.includes('待置顶'))!
  expect(row.textContent).toContain(`待置顶(${dayText(start)})`)
  // The button for pinning stays available although a later booking exists.
  expect([...row.querySelectorAll('button')].map(({ textContent }) => textContent!.trim())).toContain('置顶')
  row.querySelector<HTMLElement>('footer .van-button:last-child')!.click()
  await flush(500)
  expect(screenText()).toContain('确认关闭服务吗？已付费的置顶时间不会顺延')
})

test('a company whose paid listing has ended is told so', async () => {
  await openApp('/pages/login/login', { as: 6 })
  // One day in the past is enough for the listing to count as ended.
  table('companies').change(idOf(6, 'companies'), { listedUntil: Date.now() - DAY } as object)
  await reLaunch('/pages-vq/management/index', { businessType: 2 })
  await flush(400)
  expect(screenText()).toContain('您的权益已到期')
})

test('a service keeps the input while keywords and category are chosen', async () => {
  await openApp('/pages-vq/management/dprelease', { as: 5, query: { isSpecial: 1, cid: '1' } })
  await type('请输入', '深度保洁')
  // Opens the picker of the first field that contains the label. The typed title must survive both
  // pickers.
  const choose = async (label: string) => {
    const field = [...document.querySelectorAll('.van-field')].find((row) => row.textContent!.includes(label))!
    field.querySelector<HTMLElement>('textarea, input')!.click()
    await flush(500)
  }
  await choose('服务关键词')
  await tap('工具自带')
  await tap('完成')
  await choose('服务类型')
  await tap('深度保洁')
  await tap('确定')
  await flush(500)
  const texts = [...document.querySelectorAll<HTMLInputElement>('.page:last-of-type .van-field__control')]
  // `arrayContaining` ignores the order and the other fields of the form.
  expect(texts.map(({ value }) => value)).toEqual(expect.arrayContaining(['深度保洁', '工具自带']))
  await tap('发布')
  // The missing price stops the form, so nothing is published here.
  expect(screenText()).toContain('请选择服务价格')
})

// Services and positions have separate forms but must behave alike, so both go through the same
// steps.
test.each([
  { url: '/pages-vq/management/dprelease', name: 'service', as: 5, table: 'house_services' },
  { url: '/pages-vq/enterprise/release', name: 'position', as: 3, table: 'positions' },
])('a new $name is announced at once, also if another page lies above its form', async ({ url, as, table }) => {
  await openApp(url, { as })
  // Without the id the record counts as new. With it, the form could treat the input as a change
  // to an existing one.
  const { id: _, ...record } = recordOf(as, table)
  // Fills the form through its component instance, which spares the test all the pickers.
  const form = currentPage().instance as unknown as { fillForm(fields: object): void }
  form.fillForm({ ...record, words: '上门', address: '苏州市', addressName: '320500' })
  await flush()
  const { fetch } = globalThis
  const urls: string[] = []
  // Notes each address at once but sends the request a second later, so that publishing is still
  // under way when the other page opens.
  globalThis.fetch = async (...call) => {
    urls.push(String(call[0]))
    await new Promise((resolve) => setTimeout(resolve, 1000))
    return fetch(...call)
  }
  await tap('发布')
  // Not awaited: the navigation has to overlap with the publishing.
  void navigateTo('/pages/seting/fontSize')
  // Long enough for several delayed requests that wait for one another.
  await flush(5000)
  globalThis.fetch = fetch
  // Finishing the form must not close or replace the page above it, while the announcement still
  // has to be sent.
  expect(currentPage().route).toBe('/pages/seting/fontSize')
  expect(urls.join()).toContain('appMessage')
})
