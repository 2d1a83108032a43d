/*
 * Drives the pages on which masters and companies accept, bill, end and return orders, and those
 * on which a master applies and edits their details. Some tests tap through the app and read the
 * result from the test records or through a second login. Others let another user act and watch
 * the open page. Where an order must start in a certain state, the test writes it into
 * `demand_orders` before it opens the page.
 */
import { expect, test } from 'vitest'
import { reLaunch } from '@/platform/navigation'
import { back, flush, openApp, otherUsers, screenText, tap, withServerErrors } from '../../../test/app'
import { idOf, recordOf, table } from '../../../test/records'

test('a master accepts an order, pays for the phone number and asks for the payment', async () => {
  await openApp('/pages-vq/master/index', { as: 4 })
  await tap('抢单信息')
  await flush(500)
  const [card] = document.querySelectorAll<HTMLElement>('.order-card')
  card.click()
  await flush(500)
  await tap('立即抢单')
  await flush(1000)
  await back()
  await tap('接单列表')
  await tap('已接单')
  // `.page:last-of-type` limits the search to the last page in the document, so a card of an
  // earlier page isn't clicked.
  document.querySelector<HTMLElement>('.page:last-of-type .order-card')!.click()
  await flush(500)
  await tap('点击获取电话')
  await flush(500)
  await tap('积分支付')
  expect(screenText()).toContain('80积分')
  await tap('立即支付')
  await flush(1500)
  expect(screenText()).toContain('退单')

  // The same account asks the backend directly, so this checks the returned number and not its
  // display. The pattern wants a 1 and ten more digits, which a masked number would fail.
  const zhou = await otherUsers().logIn(4)
  const { data } = await zhou.request('vqapp/waiterOrderJieDan/waterOrderlist', { isSpecial: 0, status: 2 })
  const [{ woId: worderid, woMphone }] = data
  expect(woMphone).toMatch(/^1\d{10}$/)
  expect(worderid).toBeTruthy()
})

const [master, company] = ['/pages-vq/master/details', '/pages-vq/management/orderpage']
test.each([
  ['a master confirms cash after asking for a payment in the app', master, 0, '确认收款', 'billed', 18000],
  ['a company confirms cash after asking for a payment in the app', company, 2, '线下支付', 'billed', 18000],
  ["a company can't end an order that has just begun with a single tap", company, 2, '线下支付', 'serving', 0],
])('%s', async (_name, path, isSpecial, button, state, cents) => {
  await openApp('/pages/login/login', { as: 6 })
  const id = idOf(1, 'demand_orders')
  const providerPerson = idOf(6, 'people')
  // The order gets its provider and state directly. Person 6 is also the one who is logged in, so
  // the order is their own.
  table('demand_orders').change(id, { state, cents, providerPerson, isSpecial } as object)
  await reLaunch(path, { id, isSpecial })
  await flush(500)
  await tap(button)
  // 18000 cents appear as 180.00元 in the question. With 0 cents the amount is left out, and the
  // question is just 客户已线下支付吗？
  expect(screenText()).toContain(`客户已线下支付${cents ? '180.00元' : ''}吗？`)
  // The first tap may only ask. The order has to keep its state until the question is confirmed.
  expect(recordOf(1, 'demand_orders').state).toBe(state)
  await tap('确定')
  expect(recordOf(1, 'demand_orders').state).toBe('ended')
})

test.each([
  ['a master', master, 0, 'cash'],
  ['a master', master, 0, 'online'],
  ['a company', company, 2, 'serving'],
])('%s can give an order back: %s, %i, %s', async (_name, path, isSpecial, state) => {
  await openApp('/pages/login/login', { as: 4 })
  const id = idOf(1, 'demand_orders')
  table('demand_orders').change(id, { state, providerPerson: idOf(4, 'people'), isSpecial } as object)
  await reLaunch(path, { id, isSpecial })
  await flush(500)
  await tap('退单')
  await tap('确定')
  expect(recordOf(1, 'demand_orders').state).toBe('returned')
})

test('an order that was accepted by somebody else disappears from the list', async () => {
  await openApp('/pages-vq/master/preempt', { as: 4 })
  // A function, because the cards must be counted again after the list has changed.
  const cards = () => document.querySelectorAll('.order-card').length
  const before = cards()
  const su = await otherUsers().logIn(2)
  const { data } = await su.request('vqapp/waiterOrder/list', { ostate: 1 })
  const lin = await otherUsers().logIn(1)
  // The order is taken from what a second user sees, and a third one accepts it. The page of the
  // master isn't touched, so it has to notice the change during the flush below.
  const grab = { orderid: data.records[0].woId, isSpecial: 0 }
  expect(await lin.request('vqapp/waiterOrderJieDan/waiterjiedan', grab)).toMatchObject({ code: 0 })
  await flush(5000)
  expect(cards()).toBe(before - 1)
})

test("skills that couldn't be loaded aren't overwritten", async () => {
  const zhou = await otherUsers().logIn(4)
  const skills = async () => (await zhou.request('vqapp/waiter/search', { isSpecial: 0 })).data.skillIntro
  const before = await skills()
  await openApp('/pages-vq/master/index', { as: 4 })
  // A form without the loaded text could be submitted and would replace the stored skills, so only
  // the button for loading again may appear.
  await withServerErrors(async () => {
    await tap('技能简介')
    expect(screenText()).toContain('重新加载')
    expect(screenText()).not.toContain('提交')
  })
  await tap('重新加载')
  await tap('提交')
  await flush(1500)
  // Without a text at the start, the comparison below would also succeed if nothing had ever been
  // stored.
  expect(before).toBeTruthy()
  expect(await skills()).toBe(before)
})

const picture = '/pages-vq/static/shifu/sfz1.png'
const application = {
  isSpecial: 1,
  header: picture,
  name: '苏阿姨',
  phone: '13800000002',
  identity: '320599198804120017',
  xianCode: '320508',
  xueli: '高中',
  experience: '八年家政',
  positiveldentity: picture,
  negativeldentity: picture,
  wtSidList: [{ id: '101' }],
}

test('any change to an unpaid application is offered again after leaving', async () => {
  await openApp('/pages/tabbar/home', { as: 16 })
  // `isSpecial: 0` stands after the spread and so replaces the 1 of the shared application.
  await (await otherUsers().logIn(16)).request('vqapp/shifurenzheng/addShenfenzheng', { ...application, isSpecial: 0 })
  await openApp('/pages-vq/master/settled?isSpecial=0')
  // This single choice is the only change before leaving, and it must be enough for the page to
  // offer the draft.
  await tap('女')
  await back()
  await openApp('/pages-vq/master/settled?isSpecial=0')
  expect(screenText()).toContain('检测到您上次有未填写完成的师傅入驻信息')
  await tap('继续编辑')
})

test('a housekeeping master gets their own record, however the page was opened', async () => {
  const su = await otherUsers().logIn(2)
  const { data } = await su.request('vqapp/shifurenzheng/addShenfenzheng', application)
  const { orderNumber } = data
  const { data: order } = await su.request('vqapp/shifuorder/zhifushifujiedan', { orderNumber, paymentMethod: 3 })
  await fetch('/phone/pay', { method: 'POST', body: JSON.stringify({ order, provider: 'alipay' }) })
  await flush(16_000)
  // The application was made with `isSpecial: 1`, but the page is opened with 0. The name from the
  // application must appear nevertheless.
  await openApp('/pages-vq/master/index', { as: 2, query: { isSpecial: 0 } })
  await tap('修改资料')
  await flush(500)
  const fields = [...document.querySelectorAll<HTMLInputElement>('.page:last-of-type .van-field__control')]
  expect(fields.map(({ value }) => value)).toContain('苏阿姨')
})
