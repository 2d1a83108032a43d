/*
 * Buys offerings and buildings in the shop with vouchers and with the platform's payment sheet.
 * `openShop` runs before each test and leaves a logged-in caller in `lin` and the hall's id in
 * `hall`, which the tests and `loadVouchers` rely on. A purchase goes through the basket, the
 * choice of a method and the confirmation; afterwards, the screen, the voucher balance or the
 * values handed over to the next page are checked.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { takeHandover } from '@/common/handover'
import { currentPage } from '@/platform/navigation'
import { flush, openApp, otherUsers, screenText, tap, withOtherFormats } from '../../../../test/app'

const SHOP = '/pages-kvr/zor/jisi/shangpin'
const CHOOSE_METHOD = '请选择支付方式'
type Caller = Awaited<ReturnType<ReturnType<typeof otherUsers>['logIn']>>
let lin: Caller
let hall = ''
/**
 * The shop's URL contains the hall's id, so the hall has to be looked up before the shop can be
 * opened.
 */
async function openShop() {
  await openApp('/pages-kvr/message/jbjilu', { as: 1 })
  lin = await otherUsers().logIn(1)
  const { data: halls } = await lin.request('qpapi/JST/queryJiSiTangRecord', { userid: '', name: '', type: 0 })
  hall = halls[0].ji_si_tang_id
  await openApp(SHOP, { query: { type: 1, types: 0, num: 1, citangID: hall, jstId: hall } })
}
const loadVouchers = async () => (await lin.request('qpapi/tgy/tgyMoneySum')).data.voucher
async function typeDigits(digits: string) {
  for (const digit of digits) await tap(digit)
}
beforeEach(openShop)

test('an offering is paid with vouchers and appears on the altar', async () => {
  await tap('平安果￥3')
  await tap('去付款 ￥3')
  // No method has been chosen yet, so this tap only brings up the request to choose one.
  await tap('支付￥3')
  expect(screenText()).toContain(CHOOSE_METHOD)
  await tap('代金券支付')
  await tap('支付￥3')
  // A wrong password comes first. It must not cost anything, and the payment can be tried again
  // without choosing the method anew.
  await typeDigits('000000')
  expect(screenText()).toContain('支付密码错误')
  await tap('知道了')
  await tap('支付￥3')
  await typeDigits('202612')
  expect(screenText()).toContain('支付成功')
  await flush(1500)
  expect(currentPage().route).not.toBe(SHOP)
  expect([takeHandover('diao'), takeHandover('ranshao'), takeHandover('ranshaoDH'), takeHandover('youjiu')]).toEqual([
    true,
    undefined,
    undefined,
    0,
  ])
  expect(takeHandover('order')).toMatch(/^\d+$/)
  // One purchase of ￥3 was charged, so the balance before it was 22. A charge for the wrong
  // password would leave less than 19.
  expect(await loadVouchers()).toBe(19)
})

test("a payment with a lost response isn't charged twice", async () => {
  await tap('福橘￥3')
  await tap('去付款 ￥3')
  await tap('代金券支付')
  // Has to be read before `fetch` is replaced, as this request would otherwise be subject to the
  // staged loss too.
  const before = await loadVouchers()
  const { fetch } = globalThis
  let isLost = false
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    const response = await fetch(input, init)
    // The request has already reached the server when its response is dropped, so the order may
    // exist without the page knowing. From then on, all responses are lost, and the page can't
    // find out by asking again.
    isLost ||= String(input).includes('addItemOrder')
    if (isLost) throw new TypeError('offline')
    return response
  })
  await tap('支付￥3')
  await typeDigits('202612')
  expect(screenText()).toContain('不会重复扣款')
  vi.restoreAllMocks()
  // The second attempt takes no password and must end with the first order, not with a new one.
  await tap('支付￥3')
  await tap('知道了')
  expect(screenText()).toContain('支付成功')
  expect(await loadVouchers()).toBe(before - 3)
  // The altar gets the order's id, and then asks for a eulogy.
  expect(takeHandover('order')).toMatch(/^\d+$/)
})

test('the sheet waits for the platform, and a cancelled payment can be repeated', async () => {
  await tap('寿桃￥3.8')
  await tap('清茶￥1.8')
  // The sum of both offerings: 3.8 + 1.8 = 5.6.
  await tap('去付款 ￥5.6')
  await tap('支付￥5.6')
  await tap('支付宝支付')
  await tap('支付￥5.6')
  expect(screenText()).toContain('供奉：寿桃、清茶')
  await tap('模拟支付失败')
  expect(screenText()).toContain('尚未完成支付！')
  await tap('知道了')
  expect(screenText()).toContain(CHOOSE_METHOD)
  // The method chosen before the failure still applies, so it isn't tapped again.
  await tap('支付￥5.6')
  await tap('确认支付')
  expect(screenText()).toContain('支付成功')
  await flush(1500)
  expect(currentPage().route).not.toBe(SHOP)
})

test('a building is bought for a hall and used', async () => {
  await openApp('/pages-kvr/zor/jisi/jianzhulist', { query: { type: 1, id: hall } })
  await tap('购买')
  await tap('支付￥38')
  await tap('微信支付')
  await tap('支付￥38')
  await tap('确认支付')
  await flush(500)
  expect(screenText()).toMatch(/金顶朱堂使用中[^]*月夜静堂使用/)
  await tap('使用')
  // The message and the list may appear in either order in the text, so both are accepted. `[^]`
  // also matches line breaks.
  expect(screenText()).toMatch(/修建成功[^]*月夜静堂使用中|月夜静堂使用中[^]*修建成功/)
  await flush(1500)
  expect(currentPage().route).not.toContain('jianzhulist')
})

test('ids and codes of other backends are accepted in other formats', () =>
  withOtherFormats(async () => {
    await openApp('/pages-kvr/jisi/jisi1', { query: { type: 1, citangID: hall, isXiugai: 0, types: 1 } })
    await tap('香炉')
    expect(screenText()).toMatch(/祭品详情檀香[^]*2.小时/)
    await tap('购买')
    await tap('支付宝支付')
    await tap('支付￥1')
    await tap('确认支付')
    expect(screenText()).toContain('支付成功')
    // The eulogy is not offered together with the success message, but only after the wait below.
    expect(screenText()).not.toContain('祭文')
    await flush(1500)
    expect(screenText()).toContain('祭文')
  }))
