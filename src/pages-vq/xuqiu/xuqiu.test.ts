/*
 * Follows orders for a home service from the form through the deposit to acceptance, change or
 * cancellation. Most tests open the form, let fill() complete it and submit it; they differ in
 * what then goes wrong or is chosen. Another login plays the same customer's second phone or the
 * master, while rows, table and recordOf reach into the backend's records directly. Records can
 * outlast a test, so some tests remove their orders to keep the form from asking about them later.
 */
import { expect, test } from 'vitest'
import { visitDays } from 'records/vq/demand'
import { currentPage, navigateTo, reLaunch } from '@/platform/navigation'
import { back, flush, openApp, otherUsers, screenText, tap, type, withoutNetwork } from '../../../test/app'
import { idOf, recordOf, rows, table } from '../../../test/records'

const query = { id: '301', name: '空调维修' }
/**
 * Counts the open pages, which shows whether a page has closed itself.
 */
const pages = () => document.querySelectorAll('.page').length

/**
 * Fills in the open form with contact, address and time. The last matching field is clicked
 * because lower pages can contain the same placeholder.
 */
async function fill() {
  await type('请输入姓名', '林知远')
  await type('请输入手机号码', '13800000001')
  ;[...document.querySelectorAll<HTMLElement>('[placeholder="请选择上门地址"]')].at(-1)!.click()
  await flush(500)
  await tap('平江路')
  ;[...document.querySelectorAll<HTMLElement>('[placeholder="请选择上门时间"]')].at(-1)!.click()
  await flush(500)
  // Confirming without a time slot must be refused and leave the picker open, since the slot is
  // tapped right after it.
  await tap('确定')
  expect(screenText()).toContain('请选择预约时间')
  await tap('20:00-22:00')
  await tap('确定')
}

test('an order survives a network error, is paid once, and shows who has accepted it', async () => {
  await openApp('/pages-vq/xuqiu/dingdan', { query, as: 1 })
  await fill()
  // The failed attempt must leave the form filled in, because it is submitted again below without
  // typing anything.
  await withoutNetwork(async () => {
    await tap('立即下单并支付')
    expect(screenText()).toContain('网络异常，请重试')
  })
  await tap('立即下单并支付')
  expect(screenText()).toContain('定金 ¥20.00')
  // Cancelling the payment keeps the input.
  await tap('取消')
  await back()
  await openApp('/pages-vq/xuqiu/dingdan', { query })
  await tap('继续编辑')
  await tap('立即下单并支付')
  await tap('余额支付')
  await tap('确定')
  for (const digit of '202612') await tap(digit)
  expect(screenText()).toContain('支付成功')
  await flush(1500)

  const lin = await otherUsers().logIn(1)
  const { data } = await lin.request('vqapp/waiterOrder/list', { ostate: 1 })
  // The form was submitted three times, once without a network and once after a cancelled payment,
  // yet there may be only one order.
  expect(data.records).toHaveLength(1)
  const [{ woId: id }] = data.records

  await openApp('/pages-vq/xuqiu/orderDetail', { query: { id } })
  expect(screenText()).toContain('等待抢单中...')
  const wei = await otherUsers().logIn(4)
  await wei.request('vqapp/waiterOrderJieDan/waiterjiedan', { orderid: id })
  // The detail page stays open and untouched while the master accepts, so it has to notice the
  // change by itself.
  await flush(1000)
  expect(screenText()).toContain('订单师傅处理中')
  await tap('取消订单')
  // Counted before confirming, because the page closes on its own after the refund has been shown.
  const before = pages()
  await tap('确认')
  expect(screenText()).toContain('定金已退回余额')
  await flush(1500)
  expect(pages()).toBe(before - 1)
})

test('a customer can cancel a long service whose master has not come, instead of choosing how to pay', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const id = idOf(1, 'demand_orders')
  // The list of days is computed as of two days ago, 2 × 24 × 3600000 = 172800000 ms before now,
  // and its first day becomes the day of the visit.
  const [{ day }] = visitDays(Date.now() - 2 * 24 * 3600_000)
  const painting = { vcId: '501', state: 'serving', isSpecial: 0, visit: `${day} 08:00-10:00` }
  // Writes the state straight into the record, which spares the steps of accepting and paying. The
  // page is opened only afterwards, so it loads the changed order.
  table('demand_orders').change(id, painting as object)
  await reLaunch('/pages-vq/xuqiu/orderDetail', { id })
  await flush(500)
  expect(screenText()).toMatch(/取消订单\s*线下支付\s*线上支付/)
  await tap('取消订单')
  await tap('确认')
  expect(recordOf(1, 'demand_orders').state).toBe('cancelled')
})

test.each(['修改原订单', '再下一单'])('after ordering the same again, the customer chooses "%s"', async (choice) => {
  await openApp('/pages-vq/xuqiu/dingdan', { query, as: 1 })
  await fill()
  await tap('立即下单并支付')
  const { id, visit } = rows('demand_orders').at(-1)!
  const orderid = String(id)
  const phone = await otherUsers().logIn(1)
  // Pays the deposit on the other phone while this one still shows its payment popup. After the
  // popup is cancelled, the form is still open for an order that is in fact paid, so submitting
  // again has to ask what is meant.
  await phone.request('vqapp/member/fuwudingjin', { orderid, paytype: 'yue', paypassword: '202612', paymoney: '20' })
  await tap('取消')
  // The remark tells the two outcomes apart: it reaches the old order only if that order is
  // changed.
  await type('请输入详细信息', '带梯子')
  const before = rows('demand_orders').length
  await tap('立即下单并支付')
  await tap(choice)
  const isNew = choice === '再下一单'
  // Number(isNew) is 1 or 0, so 5 orders would become 6 after ordering again and stay 5 after a
  // change.
  expect(rows('demand_orders')).toHaveLength(before + Number(isNew))
  expect(table('demand_orders').get(orderid)).toMatchObject({ remark: isNew ? '' : '带梯子' })
  expect(screenText()).toContain(isNew ? '定金 ¥20.00' : '订单已修改')
  await flush(1500)
  // A new order still needs its deposit, so the form stays open; a changed one is already paid,
  // and the form closes.
  expect(currentPage().route === '/pages-vq/xuqiu/dingdan').toBe(isNew)
  // Both orders have the same visit, so this removes the original and a possible second one before
  // the next run.
  table('demand_orders').remove({ visit } as object)
})

test('the payment of a deposit closes if another phone has paid it', async () => {
  await openApp('/pages-vq/xuqiu/dingdan', { query, as: 1 })
  await fill()
  await tap('立即下单并支付')
  const orderid = String(rows('demand_orders').at(-1)!.id)
  const phone = await otherUsers().logIn(1)
  const deposit = { orderid, paytype: 'yue', paypassword: '202612', paymoney: '20' }
  // Makes sure that the other phone's payment succeeded; otherwise the message below could have
  // another cause.
  expect(await phone.request('vqapp/member/fuwudingjin', deposit)).toMatchObject({ code: 0 })
  await tap('余额支付')
  await tap('确定')
  for (const digit of '202612') await tap(digit)
  expect(screenText()).toContain('订单已支付')
  expect(screenText()).not.toContain('请选择支付方式')
  await flush(1500)
  expect(currentPage().route).not.toBe('/pages-vq/xuqiu/dingdan')
  await openApp('/pages-vq/xuqiu/dingdan', { query })
  // Once the order is paid, its saved input must not be offered for further editing.
  expect(screenText()).not.toContain('继续编辑')
})

test.each([{ choosers: [] }, { choosers: ['/pages-vq/xuqiu/type'] }, { choosers: ['/pages-vq/xuqiu/sousuo'] }])(
  'after paying for a service from $choosers, the customer is back at the services',
  async ({ choosers }) => {
    await openApp('/pages/tabbar/home', { as: 1 })
    // Otherwise the form asks whether to change the previous order.
    table('demand_orders').remove({ vcId: query.id } as object)
    // Opens the pages one after another to build the stack that a customer would have. Paying must
    // then remove the form and a chooser, if there is one, but not the list of services.
    for (const url of ['/pages-vq/tabbar/index', ...choosers]) await navigateTo(url)
    await navigateTo('/pages-vq/xuqiu/dingdan', query)
    await flush(500)
    await fill()
    await tap('立即下单并支付')
    await tap('支付宝')
    await tap('确定')
    await tap('确认支付')
    await flush(1500)
    expect(currentPage().route).toBe('/pages-vq/tabbar/index')
  },
)

test('without money, a new user tops up before setting a pay password, and chooses how to pay', async () => {
  await openApp('/pages-vq/xuqiu/dingdan', { query, as: 16 })
  await fill()
  await tap('立即下单并支付')
  const isChosen = () => document.querySelector('.method-rows [aria-checked=true]') !== null
  await tap('确定')
  // Confirming without a choice must not silently pick a method.
  expect(isChosen()).toBe(false)
  await tap('余额支付')
  await tap('确定')
  expect(screenText()).toContain('余额不足！')
  await tap('去充值')
  // Exactly the deposit of 20, so the balance is just enough afterwards.
  await type('请输入金额', '20')
  await tap('立即支付')
  await tap('确认支付')
  await flush(1500)
  // The choice of the balance has to survive the detour to the top-up, so that confirming leads
  // straight on to the pay password.
  expect(isChosen()).toBe(true)
  await tap('确定')
  expect(screenText()).toContain('请设置支付密码')
})
