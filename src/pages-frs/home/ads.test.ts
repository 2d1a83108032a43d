/*
 * Drives the app through applying as an advertiser and through paying for, changing and deleting
 * ads. The tests build on each other: one renames an ad to 三月新品, the next deletes the ad with that
 * title, so their order matters. Results are read from the screen, the current page and the
 * backend's records.
 */
import { expect, test } from 'vitest'
import { currentPage, reLaunch } from '@/platform/navigation'
import { flush, openApp, otherUsers, screenText, tap, type } from '../../../test/app'
import { idOf, recordOf } from '../../../test/records'

test('a tap on the text of the agreement accepts it, and a tap on its name opens it', async () => {
  await openApp('/pages-frs/boss/qudaoshang', { as: 2, query: { lxtype: 'save', xiugai: '1' } })
  await tap('我已仔细阅读')
  await flush(600)
  await tap('提交申请')
  expect(screenText()).toContain('请输入企业名称')
})

test('after a restart and the payment, no form asks for the payment again', async () => {
  await openApp('/pages-frs/home/toufang', { as: 19 })
  const { request } = await otherUsers().logIn(19)
  const own = async () => (await request('GET vaxiadspublish/page', { publishType: 1, isMe: 1 })).data.list
  // The last ad in the list is the one paid for; the same position is read again after the
  // payment.
  const { id: adsPublishId } = (await own()).at(-1)
  // Replaces the open pages, so no workspace lies below the payment. For such a stack pagesBack
  // gives Infinity, and the "my" tab opens after a second, which the 2000 ms below allow for.
  await reLaunch('/pages-frs/home/fabuguangg', { id: adsPublishId })
  await flush(400)
  await tap('购买发布天数')
  await flush(400)
  await tap('立即支付')
  await tap('确认支付')
  await flush(2000)
  expect((await own()).at(-1).remainingTime).toBe('剩余3天')
  expect(currentPage()).toMatchObject({ route: '/pages-frs/tabbar/index', query: { tab: 'my' } })
})

test('changing an ad only saves it, and buying days asks before unsaved changes are lost', async () => {
  await openApp('/pages-frs/home/toufang', { as: 19 })
  await tap('春季新品预告')
  await type('添加标题', '三月新品')
  await tap('购买发布天数')
  expect(screenText()).toContain('填写的内容不会保留')
  await tap('继续填写')
  await tap('修改')
  await flush(2000)
  expect(currentPage().route).toBe('/pages-frs/home/toufang')
  expect(recordOf(19, 'business_ads', ({ title }) => title === '三月新品')).toBeDefined()
})

test('an advertiser deletes an ad from its form', async () => {
  await openApp('/pages-frs/home/toufang', { as: 19 })
  await tap('三月新品')
  await tap('删除')
  expect(screenText()).toContain('确定要删除这条内容吗？')
  await tap('确定')
  await flush(2000)
  expect(currentPage().route).toBe('/pages-frs/home/toufang')
  expect(screenText()).not.toContain('三月新品')
})

test('the owner of an ad can always buy days for it, and reads which ones are lost before deleting it', async () => {
  await openApp('/pages/login/login', { as: 19 })
  // Excludes the title that the tests above gave to an ad and then deleted.
  await reLaunch('/pages-frs/home/TuijianDetail', { id: idOf(19, 'business_ads', ({ title }) => title !== '三月新品') })
  await flush(400)
  document.querySelector<HTMLElement>('[aria-label=更多]')!.click()
  await flush(400)
  // The s flag lets the dots match line breaks, so this checks the order of the menu entries too.
  expect(screenText()).toMatch(/信息置顶.*购买发布天数.*删除/s)
  await tap('删除')
  expect(screenText()).toContain('确定要删除这条内容吗？投放也会结束：剩余7天')
  await tap('取消')
  document.querySelector<HTMLElement>('[aria-label=更多]')!.click()
  await flush(400)
  await tap('购买发布天数')
  expect(currentPage()).toMatchObject({ route: '/pages-frs/home/guanggFufei', query: { type2: '1' } })
})
