/*
 * Runs the home-service order endpoints as a customer, a master and a company owner would, and
 * checks what each of them sees, pays and is told. An order typically goes from unpaid to open
 * once the deposit is paid, then to a provider, and ends with a payment, a rating or a refund. The
 * tests share the backend and the two logged-in users, which are created anew before each test
 * together with a fake clock. Deadlines are reached by advancing that clock, so timers in the
 * backend do the work that a test then observes through further requests. Some tests also write to
 * the stores directly, to reach states that would take many requests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { bills } from '../../phone/payments'
import { seededPerson } from '../../seed/people'
import { ledger } from '../../shared/money/ledger'
import { not, oneOf, transaction } from '../../shared/store'
import { cpuTimeOf, openBackends } from '../../testing'
import { categoryNamed } from '../categories'
import { companies, HOUSEKEEPING, REPAIR } from '../companies'
import { masters } from '../masters'
import { demandOrders } from './order'

/**
 * In milliseconds, the unit in which the fake clock is advanced.
 */
const HOUR = 3600_000
/**
 * The payment password for deposits and bills paid from the balance. The seeded customer is
 * expected to have it already, while the test with a fresh account has to set it first.
 */
const PASSWORD = '202612'
/**
 * The basis of nearly all orders here. With the clock at 16:00 Chinese time on the 23rd, the visit
 * starts 16 hours after the beginning of a test. Ordering with the same values again leads to the
 * same order while that order is open, so tests that need several orders at once vary the time
 * slot or the service.
 */
const form = {
  name: '苏婉清',
  phone: '13800000002',
  address: '江苏省苏州市姑苏区平江路128号',
  pickerText: '3幢502室',
  weidu: 31.3169,
  jingdu: 120.6353,
  xianc: '320508',
  appointmentTime: '2026-12-24 08:00-10:00',
  typeid: '301',
}

let backends: ReturnType<typeof openBackends>
/**
 * Derived from the login helper, so the functions below follow its return type without a second
 * definition.
 */
type Member = Awaited<ReturnType<typeof backends.logIn>>
/** 林知远 is a customer with a balance, 周大勇 a repair master. Some tests also log in 吴海涛, who owns a repair company. */
let [lin, zhou]: Member[] = []
// The fake clock has to be installed before the backend opens, so that dates and timers created
// while it opens already belong to it. 08:00 UTC is 16:00 in China, the time zone of the visits.
beforeEach(async () => {
  vi.useFakeTimers({ now: new Date('2026-12-23T08:00:00Z') })
  backends = openBackends()
  ;[lin, zhou] = [await backends.logIn(1), await backends.logIn(4)]
})
// The app closes while the fake clock is still installed, so a timer that it cancels here is
// cancelled on the clock it was created with.
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

/**
 * Returns undefined if the backend refuses the order and sends no data, which some tests use as
 * the sign of a refusal. The id may be that of an existing order, as ordering the same visit twice
 * doesn't add one.
 */
async function order(change = {}) {
  const { data } = await lin.request('vqapp/waiterOrder/createWaiterOrder', { ...form, ...change })
  return data?.orderid
}
/**
 * Pays the deposit of 20 yuan from the customer's balance. The whole answer is returned, since
 * paying twice or too late differs only in its message.
 */
const payDeposit = (orderid: string) =>
  lin.request('vqapp/member/fuwudingjin', { orderid, paytype: 'yue', paypassword: PASSWORD, paymoney: '20' })
/** Accepts an order as a master, who pays for the customer's phone number. */
async function acceptByZhou(id: string) {
  // Taking the order reserves it for 15 minutes, and paying the bill created next reveals the
  // phone number and the flat. The answer isn't checked, so this also works for an order that the
  // master has already taken, as in the first test.
  await zhou.request('vqapp/waiterOrderJieDan/waiterjiedan', { orderid: id })
  const { data: orderNumber } = await zhou.order('vqapp/enterOrder/createOrder', { type: '1', params: { woId: id } })
  const { data } = await zhou.request('vqapp/enterOrder/payWaiterOrder', { orderNumber, payType: '3' })
  await backends.payOnPhone(data)
}
/**
 * Type 0 asks for the view of the customer and 1 for that of the master. The two differ, for
 * example in the text about a refund.
 */
const detail = async (user: Member, orderId: string, type: 0 | 1) =>
  (await user.request('vqapp/waiterOrder/detailWaiterOrder', { orderId, type })).data
/**
 * An order held by a company or a nanny arrives as waiterOrder, others as orderinfo. The numbers
 * seen in these tests: 1 open, 5 taken by a master who hasn't paid for the phone number, 8
 * accepted by a company, 2 phone number paid for or worker sent, 6 amount requested, 3 completed,
 * 4 rated, 7 cancelled or refunded.
 */
const status = async (orderId: string) => {
  const { orderinfo, waiterOrder } = await detail(lin, orderId, 0)
  return (orderinfo ?? waiterOrder).woStatus
}
/**
 * In yuan, as a number, so that tests can compare it with an earlier balance plus or minus the
 * amounts paid.
 */
const balance = async (user: Member) => Number((await user.request('vqapp/member/selectMember')).data.money)

test('masters see no flat number before they accept an order, also if the address contains it', async () => {
  // The customer has typed building and flat into the address field and used the field for the
  // flat for a remark, so hiding that second field alone wouldn't be enough.
  const id = await order({ address: form.address + '3幢2单元601', pickerText: '门口有狗' })
  await payDeposit(id)
  // Collects the answers from before and after the master takes the order, as taking it alone
  // mustn't reveal the flat. The search uses a word that occurs only in the hidden part of the
  // address.
  const seen = [
    await zhou.request('vqapp/waiterOrderJieDan/jiedandating', { isSpecial: 0 }),
    await detail(zhou, id, 1),
    await zhou.request('vqapp/waiterOrderJieDan/waiterjiedan', { orderid: id }),
    await zhou.request('GET vqapp/waiterOrderJieDan/waterOrderlist', { isSpecial: 0, status: 0, search: '单元' }),
    await detail(zhou, id, 1),
  ]
  // Without this check, the next one would also pass if the answers didn't contain the order at
  // all.
  expect(JSON.stringify(seen)).toContain(form.address)
  expect(JSON.stringify(seen)).not.toMatch(/单元601|门口有狗/)
  await acceptByZhou(id)
  // After the payment both fields are shown, here joined with a space. The ordinary flat numbers
  // in the other tests follow the address without one.
  expect((await detail(zhou, id, 1)).orderinfo.woAddress).toBe(form.address + '3幢2单元601 门口有狗')
})

test('an order with a master works from the deposit to the rating', async () => {
  // The reference for the later checks: 20 less after the deposit, and 180 less once the bill is
  // paid and the deposit returned.
  const before = await balance(lin)
  const id = await order()
  // A function, because the list has to be read both before and after the deposit is paid. Unpaid
  // orders aren't offered to masters.
  const hall = () => zhou.request('vqapp/waiterOrderJieDan/jiedandating', { isSpecial: 0 })
  expect((await hall()).data.map(({ woId }: { woId: string }) => woId)).not.toContain(id)
  // Ordering again instead of paying updates the unpaid order.
  expect(await order({ pickerText: '3幢503室' })).toBe(id)
  await payDeposit(id)
  // Ordering again after a lost response doesn't charge the deposit twice.
  expect(await order({ pickerText: '3幢503室' })).toBe(id)
  expect(await payDeposit(id)).toMatchObject({ msg: '订单已支付' })
  expect(await balance(lin)).toBe(before - 20)

  // An open order shows its address without the flat, and of the phone number only the last two
  // digits.
  const row = (await hall()).data.find(({ woId }: { woId: string }) => woId === id)
  expect(row).toMatchObject({ woStatus: 1, woMphone: '*********02', woAddress: form.address })

  const grab = { orderid: id, isSpecial: 0 }
  expect(await zhou.request('vqapp/waiterOrderJieDan/waiterjiedan', grab)).toMatchObject({ code: 0 })
  const unlock = { type: '1', role: '2', params: { woId: id, score: 1 } }
  // Creates the bill for the phone number. The countdown is exactly 15 minutes because the fake
  // clock stands still between the requests.
  const bill = await zhou.order('vqapp/enterOrder/createOrder', unlock)
  expect(bill.map).toEqual({ days: 0, hours: 0, minutes: 15, seconds: 0 })
  expect(JSON.stringify(await detail(zhou, id, 1))).not.toContain(form.phone)
  // A master can search for the customer's name, but a search for the start of the phone number
  // must find nothing while the number is hidden, since a hit would confirm its digits.
  const isFound = async (search: string) => {
    const { data } = await zhou.request('vqapp/waiterOrderJieDan/waterOrderlist', { isSpecial: 0, search })
    return data.some(({ woId }: { woId: string }) => woId === id)
  }
  expect([await isFound(form.name), await isFound('1380')]).toEqual([true, false])
  const { data } = await zhou.request('vqapp/enterOrder/payWaiterOrder', { orderNumber: bill.data, payType: '3' })
  await backends.payOnPhone(data)
  const { orderinfo } = await detail(zhou, id, 1)
  // The flat is 503 and not 502, because ordering again before paying changed the order.
  expect(orderinfo).toMatchObject({ woStatus: 2, woMphone: form.phone, woAddress: form.address + '3幢503室' })
  expect(await detail(lin, id, 0)).toMatchObject({ waiter_info: { wrealname: '周大勇', wphone: '13800000004' } })

  // Once a master has accepted, the customer can change the remark, but not the place.
  const elsewhere = { weidu: 39.9, jingdu: 116.4, xianc: '110101' }
  await order({ pickerText: '3幢503室', remark: '带梯子', ...elsewhere, paidOrder: 'change' })
  expect(await detail(zhou, id, 1)).toMatchObject({ orderinfo: { woContent: '带梯子', woCounty: '姑苏区' } })
  expect(JSON.stringify(await zhou.request('vqapp/message/searchByMid'))).toContain('客户修改了')

  // 1 means that the customer pays in cash and 3 that they pay in the app. 2 confirms that the
  // cash has arrived, which is up to the provider, so the customer's attempt below is refused.
  const choose = (user: Member, offlinePayment: number) =>
    user.request('vqapp/member/offlinePaymentApplication', { worderid: id, offlinePayment })
  // The same request has two effects: before the customer has chosen how to pay, it only marks the
  // service as started, and afterwards it submits the amount due.
  const amount = { orderid: id, woRealmoney: '180' }
  expect(await zhou.request('vqapp/waiterOrderJieDan/wanChengDaiZhiFuZhuangTai', amount)).toMatchObject({
    msg: '服务已开始',
  })
  expect(await choose(lin, 2)).not.toMatchObject({ code: 0 })
  // From here on the master's amounts count. The loop below depends on its order, as the last
  // valid amount, 180, replaces 1800 and is what the customer owes.
  await choose(lin, 3)
  for (const [woRealmoney, reason] of [
    ['0', '请输入正确的金额'],
    ['-1', '请输入正确的金额'],
    // The master enters a wrong amount first and then corrects it.
    ['1800', '已提交付款金额'],
    ['180', '已提交付款金额'],
  ])
    expect(
      await zhou.request('vqapp/waiterOrderJieDan/wanChengDaiZhiFuZhuangTai', { orderid: id, woRealmoney }),
    ).toMatchObject({ msg: reason })

  for (const user of [lin, zhou])
    expect(await user.request('vj/logout', { cancel: 1 })).toMatchObject({
      msg: '您有进行中的上门服务订单，完成后才能注销账号',
    })
  // Read just before the customer pays, so the difference is the payment alone. The master paid
  // for the phone number on the phone, not from this balance.
  const earned = await balance(zhou)
  const pay = { worderid: id, paytype: 'yue', paypassword: PASSWORD, paymoney: '180' }
  expect(await lin.request('vqapp/member/payWaiterOrder', { ...pay, paypassword: '111111' })).toMatchObject({
    msg: '支付密码错误',
  })
  // The customer's app may still show the amount from before the correction. The answer then
  // contains the current amount, and nothing is charged.
  expect(await lin.request('vqapp/member/payWaiterOrder', { ...pay, paymoney: '1800' })).toMatchObject({
    map: { money: '180.00' },
  })
  // Sent twice, as after a lost response. The balances below show that only one payment counts:
  // the customer loses 20, gets 20 back and pays 180, and the master receives 180 once.
  await lin.request('vqapp/member/payWaiterOrder', pay)
  await lin.request('vqapp/member/payWaiterOrder', pay)
  // The customer gets the deposit back.
  expect([await status(id), await balance(lin), await balance(zhou)]).toEqual([3, before - 180, earned + 180])
  // The filter of this list doesn't use the numbers of woStatus: filter 4 finds this order, whose
  // woStatus is 3.
  const { data: completed } = await zhou.request('vqapp/waiterOrderJieDan/waterOrderlist', { isSpecial: 0, status: 4 })
  expect(completed).toContainEqual(expect.objectContaining({ woId: id, woStatus: 3 }))

  await lin.request('vqapp/waiterServiceEvaluate/save', { orderId: id, score: 4 })
  expect(await detail(zhou, id, 1)).toMatchObject({
    orderinfo: { woStatus: 4 },
    waiter_service_evaluate: { score: 4 },
  })
  // Repeating the same rating succeeds again, so a resent request looks normal to the customer,
  // but a different score can't replace the first one.
  const rate = (score: number) => lin.request('vqapp/waiterServiceEvaluate/save', { orderId: id, score })
  expect([(await rate(4)).msg, (await rate(1)).msg]).toEqual(['评价成功', '订单已评价'])
})

test('two phones that order the same visit create one order, but another time is another visit', async () => {
  const before = await balance(lin)
  // The requests run concurrently and differ in flat and remark. As contact, service and time are
  // the same, they must still end in one order.
  const [one, two] = await Promise.all([order(), order({ pickerText: '3幢503室', remark: '带梯子' })])
  expect(two).toBe(one)
  const answers = await Promise.all([payDeposit(one), payDeposit(two)])
  // Either payment may come first, so the messages are sorted before they are compared. One
  // succeeds, the other learns that the order is paid, and the balance falls by 20 instead of 40.
  expect(answers.map(({ msg }) => msg).toSorted()).toEqual(['支付成功', '订单已支付'])
  expect(await balance(lin)).toBe(before - 20)
  const later = await order({ appointmentTime: '2026-12-24 16:00-18:00' })
  expect(later).not.toBe(one)
  expect(await payDeposit(later)).toMatchObject({ code: 0 })
})

test('a customer who orders again after paying chooses whether to change the order or place another one', async () => {
  // Returns all data instead of just the id, because isPaid tells the app to ask the customer what
  // to do with the paid order.
  const send = async (change = {}) =>
    (await lin.request('vqapp/waiterOrder/createWaiterOrder', { ...form, ...change })).data
  const { orderid: paid } = await send()
  await payDeposit(paid)
  // The first change differs from the paid order only in the flat, the second in both contact and
  // flat. One difference alone still counts as possibly the same visit, while both together make a
  // new order.
  const [neighbour, other] = [{ pickerText: '3幢503室' }, { name: '林知远', pickerText: '5幢101室' }]
  const infoOf = async (id: string) => (await detail(lin, id, 0)).orderinfo
  // Until the customer has chosen, each of these requests only reports the paid order. The check
  // after the loop makes sure that none of the changes was applied.
  for (const change of [{}, { remark: '带梯子' }, { name: '苏女士' }, neighbour])
    expect(await send(change)).toMatchObject({ orderid: paid, isPaid: true })
  expect(await infoOf(paid)).toMatchObject({ woMname: form.name, woContent: '', woAddress: form.address + '3幢502室' })

  // Another contact in another flat is another visit.
  const { orderid: second, isPaid } = await send(other)
  expect([second === paid, isPaid]).toEqual([false, undefined])
  // The second order isn't paid yet, so it is changed instead of adding a third one.
  expect(await send({ ...neighbour, paidOrder: 'keep' })).toEqual({ orderid: second, fuwufei: '20.00' })
  expect(await payDeposit(second)).toMatchObject({ code: 0 })
  // Now both orders are paid, so there is no unpaid one left to change, and keeping them leads to
  // a third.
  expect((await send({ paidOrder: 'keep' })).orderid).not.toBe(second)

  // Both paid orders are for the same time and service. The request has the contact and flat of
  // the first one, which is therefore changed, while the second keeps its empty remark and flat
  // 503.
  expect(await send({ remark: '带梯子', paidOrder: 'change' })).toMatchObject({ orderid: paid, isPaid: true })
  expect([await infoOf(paid), await infoOf(second)]).toMatchObject([
    { woContent: '带梯子', woAddress: form.address + '3幢502室' },
    { woContent: '', woAddress: form.address + '3幢503室' },
  ])
})

test('an order ends a week after its visit with a refund, unless there is something to pay', async () => {
  const [before, wu] = [await balance(lin), await backends.logIn(6)]
  // Each order gets a slot of its own, as a second order for the same visit would return the first
  // one.
  const begin = async (slot: string, change = {}) => {
    const id = await order({ appointmentTime: `2026-12-24 ${slot}`, ...change })
    await payDeposit(id)
    return id as string
  }
  const unlocked = async (slot: string) => {
    const id = await begin(slot)
    await acceptByZhou(id)
    return id
  }
  const slots = ['08:00-10:00', '10:00-12:00', '12:00-14:00']
  // Three orders whose phone number the master has paid for: one where nothing happens afterwards,
  // one where the customer says they pay in cash, and one with an amount to pay in the app.
  const [missed, paidInCash, billed] = [await unlocked(slots[0]), await unlocked(slots[1]), await unlocked(slots[2])]
  const choose = (worderid: string, offlinePayment: number) =>
    lin.request('vqapp/member/offlinePaymentApplication', { worderid, offlinePayment })
  await choose(paidInCash, 1)
  await choose(billed, 3)
  await zhou.request('vqapp/waiterOrderJieDan/wanChengDaiZhiFuZhuangTai', { orderid: billed, woRealmoney: '180' })
  // In the company's district. The company accepts this order but never sends a worker, so it
  // stays at status 8.
  const company = await begin('16:00-18:00', { xianc: '330108' })
  await wu.request('vqapp/maintain/acceptOrder', { woId: company })

  const orderIds = [missed, paidInCash, billed, company]
  const states = async () => {
    const statuses = []
    for (const id of orderIds) statuses.push(await status(id))
    return statuses
  }
  // Leads to 16:00 on the 30th, less than a week after the visits on the 24th. All four orders are
  // unchanged and their deposits, 80 in total, are still held.
  await vi.advanceTimersByTimeAsync(7 * 24 * HOUR)
  expect([await states(), await balance(lin)]).toEqual([[2, 2, 6, 8], before - 80])
  // Leads to January 1st, 16:00. The cash order counts as completed, the two without a payment are
  // refunded, and the billed one stays. Three deposits are back, so 20 of the 80 remain held.
  await vi.advanceTimersByTimeAsync(2 * 24 * HOUR)
  expect([await states(), await balance(lin)]).toEqual([[7, 3, 6, 7], before - 20])
  // The customer and the master get different texts, because the deposit returns to the customer's
  // balance.
  expect((await detail(lin, missed, 0)).orderinfo.refund).toBe('上门时间已过一周，服务仍未完成，定金已退回余额')
  // The master can still call the customer, for example about work that wasn't paid.
  expect((await detail(zhou, missed, 1)).orderinfo).toMatchObject({
    refund: '上门时间已过一周，服务仍未完成，定金已退还客户',
    woMphone: form.phone,
  })
  // Everyone involved is told, and the newest message comes first. The week after the visit ends
  // on December 31st, and the orders are ended at 09:00 the next morning.
  for (const user of [lin, zhou, wu]) {
    const { data } = await user.request('vqapp/message/searchByMid')
    expect(data[0]).toMatchObject({ text: expect.stringContaining('上门时间已过一周'), time: '2027-01-01 09:00' })
  }

  // The customer has paid in cash although the master had asked for a payment in the app.
  await zhou.request('vqapp/member/offlinePaymentApplication', { worderid: billed, offlinePayment: 2 })
  expect([await status(billed), await balance(lin)]).toEqual([3, before])
})

test("ending a hundred old orders doesn't block others, however many are open in the city", async () => {
  // A real order serves as the template, so the copies have all the fields the store needs. The
  // second call to order returns the same order, since it is still unpaid.
  const template = demandOrders.get(await order())!
  const id = await order()
  await payDeposit(id)
  // Read after the payment, so that the copies which end have a deposit to return, like real paid
  // orders.
  const { deposit } = demandOrders.get(id)!
  // Adds the 2100 orders in one transaction. Without an id of their own, they don't overwrite the
  // template.
  transaction(() => {
    const add = (count: number, change: object) => {
      for (let n = 0; n < count; n++) demandOrders.add({ ...template, id: undefined, ...change })
    }
    add(2000, { state: 'open' })
    // With a visit on December 1st, more than a week ago, these orders are due the next time the
    // backend looks for old ones, which happens within the 24 hours below.
    add(100, { state: 'cash', visit: '2026-12-01 08:00-10:00', deposit })
  })
  // Measures CPU time rather than elapsed time, as the clock is fake.
  const effort = await cpuTimeOf(() => vi.advanceTimersByTimeAsync(24 * HOUR))
  expect(demandOrders.count({ state: 'cash' })).toBe(0)
  // In ms. It takes much longer if the open orders are read for each order that ends.
  expect(effort).toBeLessThan(600)
})

test('a nanny who has begun can still be paid in the app weeks later, but cash ends the order after a week', async () => {
  const he = await backends.logIn(5)
  // Shanghai and a care service, which the seeded nanny can accept. The other fields come from the
  // common form.
  const nanny = { address: '上海市徐汇区漕溪北路88号', xianc: '310104', typeid: '203' }
  const begin = async (slot: string) => {
    const id = await order({ ...nanny, appointmentTime: `2026-12-24 ${slot}` })
    await payDeposit(id)
    await he.request('vqapp/house/acceptOrder', { woId: id })
    // Marks the work as begun. That makes the difference to the company order in the test above,
    // which was accepted but not begun and was refunded after a week.
    await he.request('vqapp/house/updOrder', { woId: id, woStatus: 2 })
    return id as string
  }
  const [id, paidInCash] = [await begin('08:00-10:00'), await begin('10:00-12:00')]
  await lin.request('vqapp/member/offlinePaymentApplication', { worderid: paidInCash, offlinePayment: 1 })
  // Leads to January 4th, more than a week after the visits. The first order is still open for an
  // amount, while the one paid in cash has ended as completed.
  await vi.advanceTimersByTimeAsync(12 * 24 * HOUR)
  await he.request('vqapp/house/updOrder', { woId: id, woStatus: 6, woSendmoney: '6000' })
  expect((await detail(lin, id, 0)).waiterOrder).toMatchObject({ woStatus: 6, woSendmoney: '6000.00' })
  expect(await status(paidInCash)).toBe(3)
})

test('deleting the account returns the deposit of an open order, unless it would go to the deleted balance', async () => {
  const he = await backends.logIn(16)
  // The first deposit is paid from the balance, so this account needs money and a payment password
  // first.
  ledger('vq').add(seededPerson(16).id, 2000, '余额充值')
  await he.request('vj/setPayPassword', { password: PASSWORD, confirmPassword: PASSWORD })
  // Returns the id for cancelling and the data of the payment. For a payment through Alipay this
  // is the text that the phone pays with and under which the bill is found.
  const begin = async (remark: string, paytype: string) => {
    const { data } = await he.request('vqapp/waiterOrder/createWaiterOrder', { ...form, remark })
    const payment = { orderid: data.orderid, paytype, paypassword: PASSWORD, paymoney: data.fuwufei }
    return { orderId: data.orderid, text: (await he.request('vqapp/member/fuwudingjin', payment)).data }
  }
  const { orderId } = await begin('水管漏水', 'yue')
  // A refund of this order would go to the balance that is deleted with the account, so the
  // customer has to cancel the order before.
  expect(await he.request('vj/logout', { cancel: 1 })).toMatchObject({
    msg: '您有等待接单的上门服务订单，请先取消，定金会退回余额',
  })
  await he.request('vqapp/waiterOrder/deleteWaiterOrder', { orderId })

  // The push message about new orders disappears with the last open one, so open orders from the
  // seed or other tests' data would keep it alive.
  demandOrders.remove({ state: 'open' })
  await zhou.request('vj/realTimeArea/add', { latitude: 31.3, longitude: 120.6, areaId: '320508', cid: 'test' })
  const { frames } = backends.open('phone/inbox', '')
  const { text } = await begin('换水龙头', 'alipay')
  expect(await backends.payOnPhone(text)).toMatchObject({ paid: true })
  // This deposit was paid outside the balance, so deleting the account doesn't have to wait. The
  // bill is marked as returned instead.
  expect(await he.request('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })
  expect(bills.get(text)).toMatchObject({ returned: true })
  // The master's push message about the order disappears.
  expect(frames).toMatchObject([{ title: '新订单' }, { kind: 'over' }])
})

test('a master keeps a finished order and its rating when the customer deletes the account', async () => {
  const customer = await backends.logIn(16)
  const { data } = await customer.request('vqapp/waiterOrder/createWaiterOrder', { ...form, remark: '水管漏水' })
  const id = data.orderid as string
  const { id: providerPerson } = seededPerson(4)
  const { id: providerId } = masters.first({ personId: providerPerson })!
  // Sets the final state directly instead of going through all requests. The provider is stored
  // twice, as a person and as a master record, and both have to belong to the same user. The 18000
  // cents appear below as 180.00.
  demandOrders.change(id, { state: 'rated', providerPerson, providerId, cents: 18000, score: 4, ratedAt: Date.now() })
  expect(await customer.request('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })

  // This name hides the order function in the whole test, including the lines above, so calling
  // that function anywhere in here would throw.
  const order = {
    woMname: '已注销用户',
    appointmentTime: form.appointmentTime,
    woRealmoney: '180.00',
    woContent: '水管漏水',
  }
  const details = await detail(zhou, id, 1)
  expect(details).toMatchObject({ orderinfo: order, waiter_service_evaluate: { score: 4 } })
  // What the master did and earned stays visible, but the phone number, address and flat of the
  // deleted customer must be gone.
  for (const deleted of [form.phone, form.address, form.pickerText])
    expect(JSON.stringify(details)).not.toContain(deleted)
  expect((await zhou.request('vqapp/waiterOrderJieDan/waterOrderlist', { isSpecial: 0 })).data).toContainEqual(
    expect.objectContaining(order),
  )
})

test('if a master and a company accept an order at the same time, one gets it and the other the reason', async () => {
  const wu = await backends.logIn(6)
  // The order is in Hangzhou, like 吴海涛's company. 周大勇 works in another city.
  const id = await order({ address: '浙江省杭州市滨江区江南大道228号', xianc: '330108' })
  await payDeposit(id)
  // Refused because of the district. Once the company has the order, the same request gets another
  // reason below: that someone was faster.
  expect(await zhou.request('vqapp/waiterOrderJieDan/waiterjiedan', { orderid: id })).toMatchObject({
    msg: '您不能接此订单',
  })
  // The owner's company does repairs, so the request for housekeeping companies can't accept a
  // repair order, although the same user may do so through the other one.
  expect(await wu.request('vqapp/house/acceptOrder', { woId: id })).not.toMatchObject({ code: 0 })
  expect(await wu.request('vqapp/maintain/acceptOrder', { woId: id })).toMatchObject({ msg: '接单成功' })
  expect(await zhou.request('vqapp/waiterOrderJieDan/waiterjiedan', { orderid: id })).toMatchObject({
    msg: '来晚了一步，订单已被接走',
  })
  // If it is too late to cancel, the customer gets another message than a provider.
  expect(await lin.request('vqapp/waiterOrder/deleteWaiterOrder', { orderId: id })).toMatchObject({
    msg: '订单已有人接，对方会电话联系您',
  })
  expect(await wu.request('vqapp/maintain/getWOInfo', { id })).toMatchObject({
    data: { waiterOrder: { woStatus: 8, woMphone: form.phone } },
  })
  expect(await detail(lin, id, 0)).toMatchObject({ company: { fullName: '匠到家维修安装有限公司' } })
  // Being the customer or a master isn't enough to change the progress of an order that a company
  // holds.
  for (const user of [zhou, lin])
    expect(await user.request('vqapp/maintain/updOrder', { woId: id, woStatus: 2 })).not.toMatchObject({ code: 0 })

  // Sending the worker comes before the amount. The amount is returned with two decimals, 80.50
  // for 80.5.
  await wu.request('vqapp/maintain/updOrder', { woId: id, woStatus: 2 })
  await wu.request('vqapp/maintain/updOrder', { woId: id, woStatus: 6, woSendmoney: '80.5', woRealmoney: '80.5' })
  expect(await detail(lin, id, 0)).toMatchObject({ waiterOrder: { woStatus: 6, woSendmoney: '80.50' } })
})

test('a returned order is offered again, and one without a provider ends with a refund', async () => {
  const before = await balance(lin)
  const id = await order()
  await payDeposit(id)
  await zhou.request('vqapp/waiterOrderJieDan/waiterjiedan', { orderid: id })
  expect(await status(id)).toBe(5)
  // The 15 minutes for paying for the phone number pass without a payment. The order becomes open
  // again, but the same master can't take it a second time.
  await vi.advanceTimersByTimeAsync(15 * 60_000)
  expect(await status(id)).toBe(1)
  expect(JSON.stringify(await zhou.request('vqapp/message/searchByMid'))).toContain('您未在15分钟内获取客户电话')
  expect(await zhou.request('vqapp/waiterOrderJieDan/waiterjiedan', { orderid: id })).toMatchObject({
    msg: '订单已重新发布，您不能再接',
  })
  // Now it is the afternoon of the 24th and the visit has passed without a provider. Such an order
  // is refunded within the day instead of after a week.
  await vi.advanceTimersByTimeAsync(24 * HOUR)
  expect([await status(id), await balance(lin)]).toEqual([7, before])

  // The time in the common form is over by now, so the order is refused and the next one needs a
  // later date.
  expect(await order()).toBeUndefined()
  const other = await order({ appointmentTime: '2026-12-26 08:00-10:00' })
  await payDeposit(other)
  // Only the customer can cancel through this request. The refusal leaves the order open for the
  // successful cancellation after it.
  expect(await zhou.request('vqapp/waiterOrder/deleteWaiterOrder', { orderId: other })).not.toMatchObject({ code: 0 })
  expect(await lin.request('vqapp/waiterOrder/deleteWaiterOrder', { orderId: other })).toMatchObject({
    msg: '订单已取消，定金已退回余额',
  })
  expect(await balance(lin)).toBe(before)
})

test('companies see no phone number and flat before they accept an order, and can return five a day', async () => {
  const wu = await backends.logIn(6)
  const list = (search?: string) => wu.request('vqapp/maintain/getWaiterOrderList', { type: 5, search })
  const accept = (woId: string) => wu.request('vqapp/maintain/acceptOrder', { woId })
  // Six visits for a limit of five returns. They are on the 25th, so that the last order is still
  // open after the test has moved on by a day.
  const slots = ['08:00-10:00', '10:00-12:00', '12:00-14:00', '14:00-16:00', '16:00-18:00', '18:00-20:00']
  const ids: string[] = []
  for (const slot of slots) {
    ids.push(await order({ xianc: '330108', appointmentTime: `2026-12-25 ${slot}` }))
    await payDeposit(ids.at(-1)!)
  }
  const last = ids.pop()!
  const idsIn = ({ data }: { data: { woId: string }[] }) => data.map(({ woId }) => woId)
  for (const id of ids) {
    const seen = JSON.stringify([await list(), await wu.request('vqapp/maintain/getWOInfo', { id })])
    expect(seen).toContain(form.address)
    expect(seen).not.toMatch(/13800000002|502室/)
    // As for masters, the name can be searched, while the phone number finds nothing until the
    // order is accepted. Afterwards the search finds just that order, so those returned earlier
    // are hidden again.
    expect([idsIn(await list('苏婉清')), idsIn(await list('1380'))]).toEqual([expect.arrayContaining([id]), []])
    expect(await accept(id)).toMatchObject({ code: 0 })
    expect(idsIn(await list('1380'))).toEqual([id])
    expect(await wu.request('vqapp/maintain/getWOInfo', { id })).toMatchObject({
      data: { waiterOrder: { woMphone: form.phone, woAddress: form.address + '3幢502室' } },
    })
    // The request with which masters return orders does the same.
    if (id === ids[0]) await wu.request('vqapp/waiterOrder/deleteWaiterOrderShiFu', { orderid: id, cancelType: 2 })
    else await wu.request('vqapp/maintain/returnOrder', { woId: id })
    // A returned order is offered again a few seconds later, so this lets each return finish
    // before the next order is accepted.
    await vi.advanceTimersByTimeAsync(10_000)
  }
  expect(await accept(last)).toMatchObject({ msg: '您的企业今天已退回5个订单，请明天再接单' })
  // The returns count per day, so the next day the company can accept the order that was just
  // refused.
  await vi.advanceTimersByTimeAsync(24 * HOUR)
  expect(await accept(last)).toMatchObject({ code: 0 })
})

test("a user's companies can accept 20 orders a day, and one more for each customer who has rated one", async () => {
  const wu = await backends.logIn(6)
  const { id: providerPerson } = seededPerson(6)
  // Orders from the seed would count towards the limit, and the test needs to start at zero.
  demandOrders.remove({ providerPerson })
  // Gives the same owner a second company of another kind, to check that the limit belongs to the
  // user and isn't doubled by a second company.
  const { id: _company, ...company } = companies.first({ personId: providerPerson })!
  companies.add({ ...company, businessType: HOUSEKEEPING })
  const paid = await order({ xianc: '330108' })
  await payDeposit(paid)
  const { id: _order, ...open } = demandOrders.get(paid)!
  // Adds a copy of the paid order and accepts it. Ordering through the app would return the
  // existing order for the same visit.
  const accept = async (root = 'maintain', change = {}) =>
    (await wu.request(`vqapp/${root}/acceptOrder`, { woId: demandOrders.add({ ...open, ...change }).id })).msg
  const clean = () => accept('house', { vcId: '101' })
  const refusal = (count: number) =>
    `您的企业24小时内已接${count}个订单，请明天再接。每多一位客户评价订单，您每天可多接一个`

  // Owners can't raise the limit by rating their own companies.
  expect(await accept('maintain', { personId: providerPerson })).toBe('还没有人接单')
  const accepted = []
  // Ten rounds with one repair and one cleaning order make 20, the limit for both companies
  // together. After that, both are refused with the same count.
  for (let count = 0; count < 10; count++) accepted.push(await accept(), await clean())
  expect(new Set(accepted)).toEqual(new Set(['接单成功']))
  expect([await accept(), await clean()]).toEqual([refusal(20), refusal(20)])

  // A second rating by the same customer changes nothing, as owners could order from themselves with another account.
  for (const { id } of demandOrders.find({ providerPerson, isSpecial: REPAIR }, { limit: 2 })) {
    // The order is begun and the cash confirmed, because it has to have ended before the customer
    // can rate it.
    await wu.request('vqapp/maintain/updOrder', { woId: id, woStatus: 2 })
    await wu.request('vqapp/member/offlinePaymentApplication', { worderid: id, offlinePayment: 2 })
    expect(demandOrders.get(id)!.state).toBe('ended')
    await lin.request('vqapp/waiterServiceEvaluate/save', { orderId: id, score: 1 })
  }
  // Two ratings by one customer raise the limit from 20 to 21, not 22. Even the lowest score
  // counts.
  expect([await accept(), await accept()]).toEqual(['接单成功', refusal(21)])
  // The earlier orders are now more than 24 hours old and no longer count. The new one needs a
  // later visit, since that of the template has passed.
  await vi.advanceTimersByTimeAsync(24 * HOUR)
  expect(await accept('maintain', { visit: '2026-12-26 08:00-10:00' })).toBe('接单成功')
})

test.each([false, true])('a company can return an order, worker sent: %s', async (isSent) => {
  const wu = await backends.logIn(6)
  const id = await order({ xianc: '330108' })
  await payDeposit(id)
  await wu.request('vqapp/maintain/acceptOrder', { woId: id })
  // Covers both states from which a company can return an order: just accepted, and with a worker
  // on the way.
  if (isSent) await wu.request('vqapp/maintain/updOrder', { woId: id, woStatus: 2 })
  await wu.request('vqapp/maintain/returnOrder', { woId: id })
  // For a few seconds the customer sees the order as returned by the provider, which is cancelType
  // 2. Ten seconds later it is open again and offered to masters.
  expect((await detail(lin, id, 0)).waiterOrder).toMatchObject({ woStatus: 7, cancelType: 2 })
  await vi.advanceTimersByTimeAsync(10_000)
  expect((await detail(lin, id, 0)).orderinfo).toMatchObject({ woStatus: 1, isWaiterShow: 1 })
})

test('a customer can cancel a long service in the first week, and the master keeps the phone number', async () => {
  const before = await balance(lin)
  // Service ids as the app sends them. REPAIR hides the imported constant of the same name, which
  // is a kind of business.
  const [PAINTING, REPAIR] = ['501', '301']
  const begin = async (typeid: string, slot = '08:00-10:00') => {
    const id = await order({ typeid, appointmentTime: `2026-12-24 ${slot}` })
    await payDeposit(id)
    await acceptByZhou(id)
    return id as string
  }
  // The first and the last order have the same time slot but stay separate, because they are for
  // different services.
  const orderIds = [await begin(PAINTING), await begin(PAINTING, '10:00-12:00'), await begin(REPAIR)]
  const canCancel = async () => {
    const shown = []
    for (const id of orderIds) shown.push((await detail(lin, id, 0)).orderinfo.canCancel)
    return shown
  }
  const cancel = (orderId: string) => lin.request('vqapp/waiterOrder/deleteWaiterOrder', { orderId })
  expect([await canCancel(), (await cancel(orderIds[0])).code]).toEqual([[false, false, false], 500])
  // Leads to 10:00 on the 24th, when the visits have begun. The painting orders can now be
  // cancelled, the repair order still can't.
  await vi.advanceTimersByTimeAsync(18 * HOUR)
  expect(await canCancel()).toEqual([true, true, false])
  expect(await cancel(orderIds[2])).not.toMatchObject({ code: 0 })
  // A second tap gets the same answer, but the money only once: of three deposits, 60 in total, 20
  // come back, which leaves 40.
  for (let taps = 0; taps < 2; taps++)
    expect(await cancel(orderIds[0])).toMatchObject({ msg: '订单已取消，定金已退回余额' })
  expect(await balance(lin)).toBe(before - 40)
  expect((await detail(zhou, orderIds[0], 1)).orderinfo).toMatchObject({
    woStatus: 7,
    woMphone: form.phone,
    woAddress: form.address + form.pickerText,
  })
  for (const user of [lin, zhou])
    expect(JSON.stringify(await user.request('vqapp/message/searchByMid'))).toContain('墙面粉刷订单已取消')
  // A week after the start of its visit, the other painting order can no longer be cancelled
  // either.
  await vi.advanceTimersByTimeAsync(7 * 24 * HOUR)
  expect(await cancel(orderIds[1])).not.toMatchObject({ code: 0 })
})

test('a time slot can be booked until half an hour before its end', async () => {
  const appointmentTime = '2026-12-23 20:00-22:00'
  // The slot ends at 22:00, so 21:29 is the last minute in which it can be booked. Setting the
  // time moves the clock without running timers.
  vi.setSystemTime('2026-12-23T21:29:00+08:00')
  const id = await order({ appointmentTime })
  expect(await payDeposit(id)).toMatchObject({ code: 0 })
  expect(await status(id)).toBe(1)
  // Created in time but not paid. The payment one minute later is refused, so the deadline applies
  // to paying as well as to ordering.
  const unpaid = await order({ appointmentTime, typeid: '302' })
  // Masters see the whole text.
  for (const text of [`${appointmentTime} 加微信`, `(加微信)${appointmentTime}`])
    expect(await order({ appointmentTime: text, typeid: '303' })).toBeUndefined()
  vi.setSystemTime('2026-12-23T21:30:00+08:00')
  expect(await payDeposit(unpaid)).toMatchObject({ msg: '该上门时间已过，请重新选择' })
  expect(await order({ appointmentTime, typeid: '303' })).toBeUndefined()
})

test('masters only take care work that they have chosen, but all other services of their kind', async () => {
  // Service ids for the requests, not the imported constant of the same name. Each stands for
  // another kind of work.
  const [NANNY, CLEANING, REPAIR] = ['201', '101', '301']
  const { id: masterId } = masters.first({ personId: seededPerson(4).id })!
  const accepted = async (typeid: string) => {
    const id = await order({ typeid })
    await payDeposit(id)
    return (await zhou.request('vqapp/waiterOrderJieDan/waiterjiedan', { orderid: id })).code === 0
  }
  // Replaces the list of what the master does with a single cleaning service. Care and repair
  // orders are refused from then on.
  masters.change(masterId, { wtSidList: [categoryNamed('擦玻璃')] })
  expect([await accepted(CLEANING), await accepted(NANNY), await accepted(REPAIR)]).toEqual([true, false, false])
  masters.change(masterId, { wtSidList: [categoryNamed('月嫂')] })
  // Ordering the nanny again returns the order from above, which is paid and still open, so the
  // master gets the very order that was refused before.
  expect(await accepted(NANNY)).toBe(true)
})

test("after a customer has called a master off, the order isn't offered to others", async () => {
  const before = await balance(lin)
  const id = await order()
  await payDeposit(id)
  await acceptByZhou(id)
  // Customers sometimes choose how to pay before the master has come.
  await lin.request('vqapp/member/offlinePaymentApplication', { worderid: id, offlinePayment: 3 })
  // Type 1 says that the customer called the master off, type 2 that the master gives the order
  // back.
  await zhou.request('vqapp/waiterOrder/deleteWaiterOrderShiFu', { orderid: id, cancelType: 1 })
  // An order that is offered again would be open long before a minute has passed. This one stays
  // cancelled, with the deposit returned.
  await vi.advanceTimersByTimeAsync(60_000)
  expect([(await detail(lin, id, 0)).orderinfo, await balance(lin)]).toMatchObject([
    { woStatus: 7, cancelType: 1 },
    before,
  ])
  expect(JSON.stringify(await lin.request('vqapp/message/searchByMid'))).toContain('如仍需要，请重新下单')
})

test.each([
  [1, 'the customer'],
  [2, 'the master'],
])('a customer whose master takes cash and leaves knows whom to ask for it, reason %i: %s', async (cancelType) => {
  const id = await order()
  await payDeposit(id)
  await acceptByZhou(id)
  // The customer has said that they pay in cash, so the money may already be with the master.
  // Whoever ends the order, the message has to name the master and the phone number.
  await lin.request('vqapp/member/offlinePaymentApplication', { worderid: id, offlinePayment: 1 })
  await zhou.request('vqapp/waiterOrder/deleteWaiterOrderShiFu', { orderid: id, cancelType })
  expect(JSON.stringify(await lin.request('vqapp/message/searchByMid'))).toContain('周大勇（13800000004）')
})

test('customers know who comes and who came, and 30 days longer than the master has an account', async () => {
  const notices = async () => JSON.stringify(await lin.request('vqapp/message/searchByMid'))
  const id = await order()
  await payDeposit(id)
  const steps = [
    () => acceptByZhou(id),
    () => lin.request('vqapp/member/offlinePaymentApplication', { worderid: id, offlinePayment: 3 }),
    () => zhou.request('vqapp/waiterOrderJieDan/wanChengDaiZhiFuZhuangTai', { orderid: id, woRealmoney: '180' }),
    () => zhou.request('vqapp/member/offlinePaymentApplication', { worderid: id, offlinePayment: 2 }),
  ]
  const named = []
  for (const step of steps) {
    await step()
    // Splitting the text at the name gives one part more than there are occurrences.
    named.push((await notices()).split('师傅周大勇（13800000004）').length - 1)
  }
  // Accepting adds the first message with the master's name. The customer's own choice adds none,
  // while the master's amount and the confirmation of the cash add one each.
  expect(named).toEqual([1, 1, 2, 3])

  const wu = await backends.logIn(6)
  const other = await order({ xianc: '330108' })
  await payDeposit(other)
  await wu.request('vqapp/maintain/acceptOrder', { woId: other })
  expect(await notices()).toMatch(/匠到家维修安装有限公司（\d+）已接您的空调维修订单/)

  const { id: personId } = seededPerson(4)
  // Orders in progress would prevent the master from deleting the account. The ended one stays,
  // since its messages are what is checked.
  demandOrders.remove({ providerPerson: personId, state: not(oneOf(['ended'])) })
  expect(await zhou.request('vj/logout', { cancel: 1 })).toMatchObject({ code: 200 })
  await vi.advanceTimersByTimeAsync(29 * 24 * HOUR)
  expect(await notices()).toContain('周大勇（13800000004）')
  // 31 days after the deletion, name and number are gone from the customer's messages. The
  // company's name is still there, so the messages themselves haven't simply expired.
  await vi.advanceTimersByTimeAsync(2 * 24 * HOUR)
  expect(await notices()).not.toMatch(/周大勇|13800000004/)
  expect(await notices()).toContain('匠到家')
})

test("possible providers are notified of an order once, and master and customer of each other's steps", async () => {
  // Registers a phone and connects its inbox. The returned function empties the list of frames, so
  // each call gives only what has arrived since the last one, and an empty result proves that
  // nothing was sent.
  const pushesTo = async (user: Member, cid: string) => {
    await user.request('vj/realTimeArea/add', { latitude: 31.3, longitude: 120.6, areaId: '320508', cid })
    const { frames } = backends.open('phone/inbox', '', cid)
    return () => frames.splice(0).map(({ kind, payload, aloud, about }) => payload ?? { kind, aloud, about })
  }
  const [toLin, toZhou] = [await pushesTo(lin, 'phone of lin'), await pushesTo(zhou, 'phone of zhou')]
  // The message about new orders disappears when no order is left, which needs a start without
  // other open ones.
  demandOrders.remove({ state: 'open' })
  const [id, other] = [await order(), await order({ appointmentTime: '2026-12-24 14:00-16:00' })]
  await payDeposit(other)
  // Drops the message about the first order, so the check below covers the second one alone.
  toZhou()
  await payDeposit(id)
  expect([toLin(), toZhou()]).toEqual([[], [{ type: '1', isSpecial: 0 }]])
  // The app also asks for these messages.
  for (const type of [1, 4, 8]) await zhou.request('vqapp/appMessage', { type, orderId: id, isSpecial: 0 })
  await zhou.request('vqapp/waiterOrderJieDan/waiterjiedan', { orderid: id })
  // Taking the order isn't announced to the customer yet. That happens when the master has paid
  // for the phone number.
  expect([toLin(), toZhou()]).toEqual([[], []])
  // The push message about new orders disappears with the last one.
  await lin.request('vqapp/waiterOrder/deleteWaiterOrder', { orderId: other })
  const over = { kind: 'over', about: expect.stringContaining('new orders') }
  expect([toLin(), toZhou()]).toEqual([[], [over]])

  const details = { type: '8', orderId: id, isSpecial: 0 }
  await acceptByZhou(id)
  expect([toLin(), toZhou()]).toEqual([[details], []])
  await zhou.request('vqapp/waiterOrder/deleteWaiterOrderShiFu', { orderid: id, cancelType: 2 })
  await vi.advanceTimersByTimeAsync(10_000)
  // The message about the return replaces the one that named the master.
  expect(toLin()).toEqual([details])
  // The customer's own change makes the message about the earlier state obsolete.
  await lin.request('vqapp/waiterOrder/deleteWaiterOrder', { orderId: id })
  // The master's list was last emptied before the return, so this also shows that an order he gave
  // back isn't announced to him again.
  expect([toLin(), toZhou()]).toEqual([[{ kind: 'over', about: `${id} customer` }], []])

  const next = await order({ appointmentTime: '2026-12-24 10:00-12:00' })
  await payDeposit(next)
  await zhou.request('vqapp/waiterOrderJieDan/jiedandating', { isSpecial: 0 })
  // Opening the list of orders makes the message about new ones obsolete, so it is followed by its
  // removal.
  expect(toZhou()).toEqual([{ type: '1', isSpecial: 0 }, over])
  await zhou.request('vqapp/waiterOrderJieDan/waiterjiedan', { orderid: next })
  await lin.request('vqapp/waiterOrder/deleteWaiterOrder', { orderId: next })
  // The master had taken the order and learns of the cancellation. The customer's list isn't
  // checked here.
  expect(toZhou()).toEqual([{ type: '4', orderId: next, isSpecial: 0 }])
})

test('a master is notified of ten changes a day to each order, read or not', async () => {
  // Creates the order on the first call for a slot and changes the paid one on later calls. The
  // slot keeps the two orders apart.
  const change = async (slot: string, remark: string) =>
    order({ appointmentTime: `2026-12-24 ${slot}`, remark, paidOrder: 'change' })
  const slots = ['08:00-10:00', '10:00-12:00']
  for (const slot of slots) {
    const id = await change(slot, '')
    await payDeposit(id)
    await acceptByZhou(id)
  }
  // Twelve different remarks, so each call is a real change. Ten of them reach the master, and the
  // one to the other order still gets through, as each order has its own limit.
  for (let count = 0; count < 12; count++) await change(slots[0], `${count}号楼`)
  await change(slots[1], '5号楼')
  const { data } = await zhou.request('vqapp/message/searchByMid')
  const changes = (slot: string) =>
    data.filter(({ text }: { text: string }) => text.startsWith('客户修改了') && text.includes(slot)).length
  expect(slots.map(changes)).toEqual([10, 1])
})

test('an order that was given back notifies other masters, also later if their phone is offline', async () => {
  const id = await order()
  await payDeposit(id)
  await zhou.request('vqapp/waiterOrderJieDan/waiterjiedan', { orderid: id })
  const other = await backends.logIn(2)
  // Makes the second user a master with the same district and services, so the order also suits
  // them. Without the copied id, the store adds a new record.
  masters.add({ ...masters.first({ personId: seededPerson(4).id })!, id: undefined, personId: seededPerson(2).id })
  // The phone is registered but not connected, so the message about the order can't be delivered
  // when it is given back.
  await other.request('vj/realTimeArea/add', { latitude: 31.3, longitude: 120.6, areaId: '320508', cid: 'pocket' })
  const { data: orderNumber } = await zhou.order('vqapp/enterOrder/createOrder', { type: '1', params: { woId: id } })
  // Gives the order back at once by ending the bill, instead of waiting for the 15 minutes to
  // pass.
  await zhou.request('vqapp/enterOrder/endOrder', { orderNumber })
  const inbox = backends.open('phone/inbox', '', 'pocket')
  // The phone reports that it shows no messages, and receives the one it has missed.
  inbox.send({ shown: [] })
  expect(inbox.frames).toMatchObject([{ title: '新订单' }])
})

test('masters are notified of all orders, except after the customer has cancelled five in a day', async () => {
  const { frames } = backends.open('phone/inbox', '')
  await zhou.request('vj/realTimeArea/add', { latitude: 31.3, longitude: 120.6, areaId: '320508', cid: 'test' })
  // Counts and removes the frames. Those that take a message back have another title and are left
  // out.
  const notified = () => frames.splice(0).filter(({ title }) => title === '新订单').length
  // One order after another, as the same form would return the existing order while it is still
  // open.
  const times = async (count: number, step: (orderId: string) => unknown) => {
    for (let n = 0; n < count; n++) {
      const orderId = await order()
      await payDeposit(orderId)
      await step(orderId)
    }
  }
  // The master ends these orders because the customer called him off. All six are announced, and
  // they don't count as cancellations by the customer below.
  await times(6, async (orderid) => {
    await acceptByZhou(orderid)
    await zhou.request('vqapp/waiterOrder/deleteWaiterOrderShiFu', { orderid, cancelType: 1 })
  })
  expect(notified()).toBe(6)
  await times(8, (orderId) => lin.request('vqapp/waiterOrder/deleteWaiterOrder', { orderId }))
  // The first five of the eight orders are announced. By the sixth, the customer has cancelled
  // five, so the remaining three stay silent.
  expect(notified()).toBe(5)
})
