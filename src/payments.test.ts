/*
 * Drives purchases through the app's screens and compares the backend's counts before and after,
 * to show that one purchase is charged once. Most tests break the first attempt by a lost, late or
 * cut-off request, then open the page again and expect a notice of the earlier payment before
 * anything more can be charged. Others let a second phone or a direct change of the tables
 * overtake the open page. The app's memory of attempts lives in storage under `paymentAttempts`,
 * so it outlasts reopening and logging in again within a test and is removed after it. Expected
 * counts are relative to a baseline that each test reads itself.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { broadcast } from '@/common/handover'
import type { Query } from '@/platform/page-urls'
import { currentPage, reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { completeByPlatform, placeOrder } from '../backend/shared/money/orders'
import { ledger } from '../backend/shared/money/ledger'
import { userIdIn, type Person } from '../backend/shared/request/people'
import { dayText } from '../backend/shared/time/times'
import { back, flush, openApp, otherUsers, screenText, tap, type, withLostResponses } from '../test/app'
import {
  openPayment,
  cases,
  coins,
  completePayment,
  countPayments,
  deliver,
  onBadConnection,
  PAID_BEFORE,
  pay,
} from '../test/payments'
import { addPictures } from '../test/pictures'
import { recordOf, rows, table } from '../test/records'

/**
 * Adds to the funds of the person behind login number `as`, so that tests which pay from the
 * balance don't fail for lack of money. It has to run after `recordOf` can find that person, and
 * it leaves `countPayments` to be read afterwards as the baseline.
 */
const fillBalance = (as: number) => void ledger('vq').add(String(recordOf(as, 'people').id), 500_00, '订单收入')

/** Runs `work` on a connection that loses all responses after money has been charged. */
function withoutResponse(work: () => Promise<void>, fault: 'lost' | 'closed' = 'lost') {
  // The baseline is read anew on each call. Responses pass until the count exceeds it, and from
  // then on every response is hit, including those to later questions about the payment's status.
  // A charge made before the call therefore doesn't trigger the fault.
  const { charges } = countPayments()
  return onBadConnection(
    (_url, _body, isDone) => (isDone && countPayments().charges > charges ? fault : undefined),
    work,
  )
}

// Restoring the mocks also undoes a shifted `Date.now` and a slowed `fetch`. Without the removal
// from storage, an attempt left by one test would bring up its notice in the next. The promise is
// returned so that the next test waits for the login page.
afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllEnvs()
  storage.remove('paymentAttempts')
  return reLaunch('/pages/login/login')
})

test.each(Object.entries(cases))('%s: a lost response, another method after a restart, one charge', async (_, one) => {
  const { as, methods: ways, button } = one
  await openApp('/pages/login/login', { as })
  const query = one.query?.()
  const { charges, bought } = countPayments()
  // Both counters must rise by exactly one with the first payment, and the same object is compared
  // again at the end: the second attempt may report the purchase, but not add to it.
  const once = { charges: charges + 1, bought: bought + 1 }
  await openPayment(one, query)
  await withoutResponse(() => pay(ways[0], button))
  expect(screenText()).toContain('不会重复扣款')
  expect(countPayments()).toEqual(once)

  await openPayment(one, query)
  // Paying with a different method shows that the earlier payment is recognised by what is bought
  // and not by how it was paid.
  await pay(ways[1], button)
  expect(screenText()).toContain(PAID_BEFORE)
  await tap('知道了')
  expect(screenText()).toMatch(/支付成功|充值成功|购买成功|创建成功/)
  expect(countPayments()).toEqual(once)
})

/**
 * Only cases with `otherSteps` offer a second choice on the same page, which the next test needs.
 */
const changeable = Object.entries(cases).filter(([, { otherSteps: others }]) => others)
test.each(changeable)(
  '%s: a lost response, then another choice, which is paid after reading of the first',
  async (_, one) => {
    const { as, methods: ways, button, otherSteps: steps } = one
    await openApp('/pages/login/login', { as })
    fillBalance(as)
    const query = one.query?.()
    const { charges, bought } = countPayments()
    await openPayment(one, query)
    await withoutResponse(() => pay(ways[0], button))

    // The query stays the same and only the steps differ, so the app first has to report the
    // earlier payment. Reading the notice charges nothing, hence still one more than at the start;
    // the next `pay` buys the other choice and makes it two.
    await openPayment({ ...one, steps }, query)
    await pay(ways[0], button)
    expect(screenText()).toContain(PAID_BEFORE)
    await tap('知道了')
    expect(countPayments()).toEqual({ charges: charges + 1, bought: bought + 1 })
    await pay(ways[0], button)
    expect(countPayments()).toEqual({ charges: charges + 2, bought: bought + 2 })
  },
)

test.each(['Lunetta, a membership', 'Pimzel, coins', 'Pimzel, the wallet'])(
  '%s: the app is closed after the payment, before its success is shown; one charge',
  async (name) => {
    const one = cases[name]
    await openApp('/pages/login/login', { as: one.as })
    const [query, { charges }] = [one.query?.(), countPayments()]
    await openPayment(one, query)
    // True for the app's first request after the charge, before the backend handles it. Calls to
    // `/phone/` are left out because they belong to the simulated phone, which must finish the
    // payment before the app is closed.
    const isPaid = (url: string, isDone: boolean) =>
      !isDone && !url.includes('/phone/') && countPayments().charges > charges
    await onBadConnection(
      (url, _body, isDone) => (isPaid(url, isDone) ? 'closed' : undefined),
      () => pay(one.methods[0], one.button),
    )
    // Makes sure that the app really closed too early; had the success been shown, the notice
    // expected below would have no reason to appear.
    expect(screenText()).not.toMatch(/支付成功|充值成功/)
    await openPayment(one, query)
    await pay(one.methods[0], one.button)
    expect(screenText()).toContain(PAID_BEFORE)
    await tap('知道了')
    expect(countPayments().charges).toBe(charges + 1)
  },
)

test.each([
  ['services, recruiting days', '余额支付'],
  ['Pimzel, coins from the wallet', '钱包'],
  ['Kelvaro, from vouchers', '代金券支付'],
  ['Lunetta, a membership from coins', '金币支付'],
])('%s: a lost response and the end of the login; one charge', async (name, method) => {
  const one = cases[name]
  await openApp('/pages/login/login', { as: one.as })
  fillBalance(one.as)
  const [query, { charges }] = [one.query?.(), countPayments()]
  await openPayment(one, query)
  await withoutResponse(() => pay(method, one.button))
  expect(countPayments().charges).toBe(charges + 1)

  // The session ends while the app requests the payment's status.
  await openPayment(one, query)
  // Removing the rows logs everyone out on the backend while the app still believes in its login.
  // Returning undefined adds no connection fault, so the request itself goes through and is
  // answered as one without a session.
  const endLogin = () => {
    for (const { id } of rows('sessions')) table('sessions').remove({ id } as object)
    return undefined
  }
  await onBadConnection(
    (url) => (url.includes('requests/close') ? endLogin() : undefined),
    () => pay(method, one.button),
  )
  expect(screenText()).toContain('登录状态已失效')
  // The end of the login must win over the dialog about an unclear result, which would otherwise
  // cover the way back to the login page.
  expect(screenText()).not.toContain('支付结果不明')
  await tap('确定')

  // The attempt has to survive the new login. If it were dropped with the session, the next `pay`
  // would charge a second time instead of showing the notice.
  await openApp('/pages/login/login', { as: one.as })
  await openPayment(one, query)
  await pay(method, one.button)
  expect(screenText()).toContain(PAID_BEFORE)
  await tap('知道了')
  expect(countPayments().charges).toBe(charges + 1)
})

test.each(['services, recruiting days', 'Kelvaro, from vouchers', 'Kelvaro, from gold coins, twice'])(
  '%s: a payment that arrives late takes nothing more',
  async (name) => {
    const one = cases[name]
    await openApp('/pages/login/login', { as: one.as })
    fillBalance(one.as)
    const [query, { charges }] = [one.query?.(), countPayments()]
    await openPayment(one, query)
    // Holds back the requests that carry the password, so the first payment reaches the backend
    // only at `deliver()`, after the second one was made. Whichever of them is charged, the total
    // may rise by one only.
    await onBadConnection(
      (_url, body) => (body.includes('202612') ? 'late' : undefined),
      () => pay(one.methods[0], one.button),
    )
    await openPayment(one, query)
    await pay(one.methods[0], one.button)
    await deliver()
    expect(countPayments().charges).toBe(charges + 1)
  },
)

test('an order that was paid on another phone is no success, and its page closes', async () => {
  const { page } = cases['services, work that was done']
  await openApp('/pages/login/login', { as: 1 })
  fillBalance(1)
  const orderid = String(recordOf(1, 'demand_orders').id)
  // The 36000 cents must agree with the 360 that the page and the other phone's bill use, since a
  // differing price is refused, as a later test shows.
  table('demand_orders').change(orderid, { state: 'billed', cents: 36000 } as object)
  const { charges } = countPayments()
  await openApp(page, { query: { orderid, feiyong: '360' } })
  // The same account logs in a second time, outside the app, and pays from the balance. The page
  // was opened earlier and still offers the order as unpaid.
  const lin = await otherUsers().logIn(1)
  const bill = { worderid: orderid, paymoney: '360', paytype: 'yue', paypassword: '202612' }
  expect(await lin.request('vqapp/member/payWaiterOrder', bill)).toMatchObject({ code: 0 })
  await pay('支付宝')
  expect(screenText()).toContain('订单已支付')
  expect(screenText()).not.toContain('支付成功')
  // The message stays for a moment before the page closes, so the route is compared only after two
  // seconds. The single charge counted below is the other phone's.
  await flush(2000)
  expect(currentPage().route).not.toBe(page)
  expect(countPayments().charges).toBe(charges + 1)
})

test('Lunetta’s payment page closes if another phone has paid its order', async () => {
  const one = cases['Lunetta, a membership']
  await openApp('/pages/login/login', { as: one.as })
  await openPayment(one)
  const { route, query } = currentPage()
  await tap('支付宝支付')
  await tap('确认支付')
  // Completes the order on the backend while the payment app is already open, so that the
  // confirmation which follows comes too late.
  completeByPlatform(String(query.orderId))
  await completePayment()
  expect(screenText()).toContain('订单已支付')
  await flush(2000)
  expect(currentPage().route).not.toBe(route)
})

test('the payment app stays closed if the user leaves the page before the bill arrives', async () => {
  const one = cases['Lunetta, a membership']
  await openApp('/pages/login/login', { as: one.as })
  await openPayment(one)
  // The original has to be taken before the spy replaces it, or the replacement would call itself
  // without end. The delay of one second leaves time to go back before the bill arrives, and the
  // five seconds flushed below are enough for it to arrive.
  const { fetch } = globalThis
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    await new Promise((resolve) => setTimeout(resolve, 1000))
    return fetch(...request)
  })
  await tap('确认支付')
  await back()
  await flush(5000)
  expect(screenText()).not.toContain('模拟支付')
})

/** Moves the clock forward, as if the app had been in the background. */
async function later(hours: number) {
  // `now` is taken first because the replacement calls it. Only `Date.now` jumps, by 7,200,000 ms
  // for two hours; timers that are still waiting don't run early because of it.
  const { now } = Date
  vi.spyOn(Date, 'now').mockImplementation(() => now() + hours * 3600_000)
  await flush()
}

test('a top-up that a parent approves an hour later is credited', async () => {
  await openApp('/pages-pmz/aboutPerson/iosbalanceRecharge', { as: 1 })
  await tap('100')
  await tap('确定')
  await tap('模拟购买失败')
  await tap('确定')
  document.querySelector<HTMLElement>('.sheet .van-popup__close-icon')!.click()
  await flush(500)
  expect(screenText()).toContain('取消支付')
  // Read after the failed purchase, so the one unit expected at the end can only come from the
  // approval.
  const { bought } = countPayments()
  await openApp('/pages-pmz/aboutPerson/iosbalanceRecharge')
  const order = String(rows('orders').at(-1)!.id)
  await flush(1000)
  // Plays the approval by reporting the purchase directly, without a tap in the app. It names the
  // newest order, which is the one the failed purchase left behind, so that the credit can be
  // matched to it.
  await fetch('/phone/app-store', { method: 'POST', body: JSON.stringify({ product: 'iosyue4', order }) })
  await openApp('/pages-pmz/aboutPerson/iosbalanceRecharge')
  expect(countPayments().bought).toBe(bought + 1)
})

test('after a lost response, withdrawing another amount reports that the first one was submitted', async () => {
  const sent = () => rows('purse_entries').filter(({ kind }) => kind === 'withdrawal').length
  const withdraw = async (amount: string) => {
    await type('请输入金额', amount)
    await tap('立即提现')
    // The password is entered on an on-screen keypad, one tap for each digit, and the withdrawal
    // is sent after the last.
    for (const digit of '202612') await tap(digit)
    await flush(500)
  }
  await openApp('/pages-vq/user/tixian', { as: 1 })
  const before = sent()
  await withLostResponses(() => withdraw('20'))
  await flush(20_000)
  await withdraw('15')
  // The notice has to name 20, the amount that went through, although 15 was just entered. The `s`
  // flag lets the pattern reach across line breaks. Declining then leaves one withdrawal, so 15
  // was not sent.
  expect(screenText()).toMatch(/上次的内容已提交成功.*提现20元/s)
  await tap('不用了')
  expect(sent()).toBe(before + 1)
})

test('hours after a lost response, withdrawing the same amount asks whether to repeat it', async () => {
  const sent = () => rows('purse_entries').filter(({ kind }) => kind === 'withdrawal').length
  const withdraw = async () => {
    await type('请输入金额', '30')
    await tap('立即提现')
    for (const digit of '202612') await tap(digit)
    await flush(500)
  }
  await openApp('/pages-vq/user/tixian', { as: 1 })
  fillBalance(1)
  const before = sent()
  // Only the answer to the withdrawal itself is lost, after the backend has stored it. All other
  // requests work, unlike in the test above.
  await onBadConnection((url, _body, isDone) => (isDone && url.includes('TiXian') ? 'lost' : undefined), withdraw)
  await flush(20_000)
  await later(2)
  await withdraw()
  expect(screenText()).toContain('已提交过同样的内容')
  expect(sent()).toBe(before + 1)
  await tap('再提交一份')
  // Comparing both values at once makes a failure show the count together with what the screen
  // said.
  expect([sent(), screenText()]).toEqual([before + 2, expect.stringContaining('提现申请已提交')])
})

test('a user can buy the same again on purpose', async () => {
  const [one, query] = [coins, { goldAmount: '1000', price: '100' }]
  await openApp('/pages/login/login', { as: one.as })
  const { charges } = countPayments()
  // Without a fault, a finished purchase must leave nothing behind that would hold up the next:
  // the count is one higher after the first round and two after the second, with no notice to
  // answer.
  for (const times of [1, 2]) {
    await openApp(one.page, { query })
    await pay('支付宝', one.button)
    expect(countPayments().charges).toBe(charges + times)
  }
})

/**
 * Fills in the order form and submits it, but leaves the payment to the caller. The address
 * arrives by broadcast, in place of the page where users pick it, and `pickerText` becomes the
 * order's `door`. A draft left by an earlier call is discarded first, otherwise its values would
 * mix with the new ones.
 */
async function orderVisit(pickerText: string, slot = '20:00-22:00', house = '128号') {
  await openApp('/pages-vq/xuqiu/dingdan', { query: { id: '301', name: '空调维修' } })
  if (screenText().includes('重新填写')) await tap('重新填写')
  const address = `江苏省苏州市姑苏区平江路${house}`
  const place = { address, xianc: '320508', longitude: 120.6353, latitude: 31.3169, addressInfo: pickerText }
  broadcast('smaddress', { ...place, name: '林知远', phone: '13800000001' } as never)
  await flush()
  document.querySelector<HTMLElement>('[placeholder="请选择上门时间"]')!.click()
  await flush(500)
  await tap(slot)
  await tap('确定')
  await tap('立即下单并支付')
}
/**
 * Only open orders count, so a cancelled visit drops out and `at(-1)` is the newest one still
 * standing.
 */
const visits = () => rows('demand_orders').filter(({ vcId, state }) => vcId === '301' && state === 'open')

test('a doctor who requests a fee again after it was paid is asked whether to repeat it', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const { personId, providerId, sessionId } = recordOf(
    1,
    'cares',
    ({ state, isVisit }) => state === 'serving' && !isVisit,
  )
  const phone = String(rows('people').find(({ id }) => id === providerId)!.phone)
  const patient = await otherUsers().logIn(1)
  const query = { author: userIdIn('frs', String(personId)), shenfen: '2', toshenfen: '1' }
  // The last two digits of the phone number serve as the login number: one that ends in 07 logs in
  // as 7.
  await openApp('/pages-qf/doctor/liaotian', { as: Number(phone.slice(-2)), query })
  const ask = async () => {
    await tap('追加咨询费')
    await type('请输入金额', '25')
    await tap('确认提交')
  }
  await onBadConnection((url, _body, isDone) => (isDone && url.includes('addMoney') ? 'lost' : undefined), ask)
  const order = { money: '25', role: '11', type: '11', params: { sessionId } }
  // The patient pays the first fee from another session, in three steps: create the order, fetch
  // its bill, and hand that bill to the simulated payment app. The doctor's chat stays open
  // meanwhile and hasn't learned that its request succeeded.
  const { data: orderNumber } = await patient.request('zvra/EnterOrder/createOrder', order)
  const { data } = await patient.request('zvra/EnterOrder/payEnterOrder', { payType: '3', orderNumber })
  await fetch('/phone/pay', { method: 'POST', body: JSON.stringify({ order: data.payinfo, provider: 'alipay' }) })
  await tap('取消')
  await ask()
  expect(screenText()).toMatch(/:\d\d\s*已提交过同样的内容/)
  await tap('再提交一份')
  expect((await patient.request('zvra/chatSession/isPayAddMoney', { sessionId })).data).toBe(0)
})

test('a visit that was paid before a lost response can be corrected without paying again', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const [{ charges }, before] = [countPayments(), visits().length]
  await orderVisit('3幢502室')
  await withoutResponse(() => pay('支付宝', '确定'))
  await orderVisit('3幢503室')
  expect(screenText()).toContain('平江路128号')
  // Changes the order that is already paid. The charges and the open visits are each up by one
  // only, while `door` has the text of the second form.
  await tap('修改原订单')
  expect(screenText()).toContain('订单已修改')
  expect([countPayments().charges, visits().length]).toEqual([charges + 1, before + 1])
  expect(visits().at(-1)).toMatchObject({ door: '3幢503室' })
})

test('an order that was changed after a lost response is sent without a question', async () => {
  await openApp('/pages/login/login', { as: 1 })
  // `orderVisit` stops before the payment, so what gets lost is the answer to the order itself. As
  // nothing is paid yet, the corrected form may replace it without asking the user.
  await withLostResponses(() => orderVisit('3幢502室', '16:00-18:00', '130号'))
  await type('请输入具体地址', '3幢504室')
  await tap('立即下单并支付')
  await pay('支付宝', '确定')
  expect(screenText()).toContain('支付成功')
  expect(visits().at(-1)).toMatchObject({ door: '3幢504室' })
})

test('a refunded visit is no payment for the next one', async () => {
  await openApp('/pages/login/login', { as: 1 })
  fillBalance(1)
  const { charges } = countPayments()
  // `entries()` yields the index as `times`, starting at 0, so the expected count after the third
  // round is charges + 2 + 1. A refund doesn't lower the number of charges.
  for (const [times, way] of ['支付宝', '余额支付', '余额支付'].entries()) {
    await orderVisit('3幢502室', '18:00-20:00')
    await withoutResponse(() => pay(way, '确定'))
    // The notice may still speak of the visit refunded in the round before. Reading it must not
    // pass for payment of the new visit, so the user pays again, once more without a response.
    if (screenText().includes(PAID_BEFORE)) {
      await tap('知道了')
      await withoutResponse(() => pay(way, '确定'))
    }
    expect(countPayments().charges).toBe(charges + times + 1)
    const lin = await otherUsers().logIn(1)
    // Deletes the visit from another phone, so the app under test isn't told that its payment was
    // returned.
    await lin.request('vqapp/waiterOrder/deleteWaiterOrder', { orderId: visits().at(-1)!.id })
  }
})

test('a second fee of a doctor can be paid after reading that the first one is', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const { id, sessionId } = recordOf(1, 'cares', ({ state, isVisit }) => state === 'serving' && !isVisit)
  const { charges } = countPayments()
  const payFee = async () => {
    const query = { id: sessionId, upServiceMoney: '20', identity: 11 } as Query
    await openApp('/pages-qf/searchdoctor/pay', { query })
    await pay('支付宝')
  }
  const askFee = () => table('cares').change(String(id), { extraFee: 2000, isExtraPaid: false } as object)
  askFee()
  await withoutResponse(payFee)
  // The same fee of 2000 cents falls due again under the same session, so both payments look alike
  // to the page. The notice about the first must therefore not end in a success, because the
  // second is still owed.
  askFee()
  await payFee()
  await tap('知道了')
  expect(screenText()).not.toContain('支付成功')
  expect(countPayments().charges).toBe(charges + 1)
  await pay('支付宝')
  expect([screenText(), countPayments().charges]).toEqual([expect.stringContaining('支付成功'), charges + 2])
})

test('used-up questions to the assistant can be bought after reading that the last ones are paid', async () => {
  const one = cases['services, questions to the assistant']
  await openApp('/pages/login/login', { as: one.as })
  fillBalance(one.as)
  const [query, { charges }] = [one.query!(), countPayments()]
  await openPayment(one, query)
  await withoutResponse(() => pay('余额支付'))
  // Sets every quota to nothing left for today, as if the bought questions had been asked. The
  // page then has a reason to sell again, and reading the notice must leave that possible.
  const none = { day: dayText(Date.now()), free: 0, paid: 0 }
  for (const { id } of rows('ai_quotas')) table('ai_quotas').change(String(id), none as object)
  await openPayment(one, query)
  await pay('余额支付')
  await tap('知道了')
  expect(countPayments().charges).toBe(charges + 1)
  await pay('余额支付')
  expect(countPayments().charges).toBe(charges + 2)
})

test('a hall takes the text that was corrected after a lost response; another clan gets its own', async () => {
  const build = async (name: string, content: string) => {
    await openApp('/pages-kvr/quib/jiazu/chuangjiancitang')
    if (screenText().includes('重新填写')) await tap('重新填写')
    await type('家族祠堂名称氏祠堂', name)
    await type('家族祠堂地址', '江苏省')
    await type('家族祠堂简介', content)
    await finish()
  }
  const finish = async () => {
    await tap('完成 ￥1')
    await completePayment()
  }
  await openApp('/pages/login/login', { as: 1 })
  fillBalance(1)
  const halls = () => rows('ancestral_halls').map(({ name, content }) => `${String(name)} ${String(content)}`)
  const [{ charges }, before] = [countPayments(), halls()]
  await withoutResponse(() => build('林', '林氏一族'))
  // Same clan, corrected text: the paid hall takes over the new content, so there is one charge
  // and one new hall, and the first wording is gone.
  await build('林', '林氏一族，世居平江')
  expect(screenText()).toMatch(/林氏祠堂 ¥1/)
  await tap('知道了')
  expect([countPayments().charges, halls()]).toEqual([charges + 1, [...before, '林 林氏一族，世居平江']])

  await withoutResponse(() => build('林', '另一支'))
  // Here the name differs too, so the paid hall must keep “另一支”, and the new clan has to pay for
  // its own through `finish`. Together with the first hall that makes three charges.
  await build('周', '周氏一族')
  await tap('知道了')
  expect(halls().slice(-1)).toEqual(['林 另一支'])
  await finish()
  expect(halls().slice(-2)).toEqual(['林 另一支', '周 周氏一族'])
  expect(countPayments().charges).toBe(charges + 3)
})

test('a purchase from Apple is charged once and credited', async () => {
  const topUp = async (amount: string) => {
    await openApp('/pages-pmz/aboutPerson/iosbalanceRecharge')
    await tap(amount)
    await tap('确定')
    if (screenText().includes('确认购买')) await tap('确认购买')
  }
  await openApp('/pages/login/login', { as: 1 })
  const sold = () => rows('app_store_purchases').length
  const [before, { bought }] = [sold(), countPayments()]
  await onBadConnection(
    () => (sold() > before ? 'lost' : undefined),
    () => topUp('10'),
  )
  await topUp('10')
  expect(screenText()).toContain(PAID_BEFORE)
  await tap('知道了')
  expect(screenText()).toContain('充值成功')
  expect([sold(), countPayments().bought]).toEqual([before + 1, bought + 1])
})

test('users aren’t shown where to transfer a matchmaker’s fee that they have paid', async () => {
  await openApp('/pages/login/login', { as: 13 })
  const person = recordOf(13, 'people') as unknown as Person
  // Application and order are created directly on the backend, so the test starts at the payment
  // page without going through the form.
  const application = { personId: person.id, state: 'unpaid', orderId: '', name: '', answers: {} }
  const { id: applicationId } = table('matchmaker_applications').add(application as object as never)
  const { id: orderId } = placeOrder('lnq', 'matchmaker fee', { applicationId }, person)
  const { charges } = countPayments()
  await openApp('/pages-lnq/mine/yuelaoApply/scanPayment', { query: { orderId } })
  await withoutResponse(() => pay('支付宝支付', '确认支付'))
  // Switching to a transfer by code must bring up the notice first. If the account were shown, the
  // user could send money for a fee that is already paid, and the app couldn't hold that back.
  await pay('扫码支付', '确认支付')
  expect(screenText()).toContain(PAID_BEFORE)
  expect(screenText()).not.toContain('收款账户')
  await tap('知道了')
  await flush(5000)
  expect([currentPage().route, countPayments().charges]).toEqual(['/pages/tabbar/home', charges + 1])
})

test('a transfer for a listing that another phone has paid is returned, also if its proof was lost', async () => {
  const one = cases['services, a company’s listing']
  await openApp('/pages/login/login', { as: one.as })
  const query = one.query!() as { businessType: number; caId: string }
  const prove = async () => {
    await openPayment(one, query)
    await tap('账户转账')
    await addPictures()
    await tap('立即支付')
    await flush(500)
  }
  // Holds back both the proof of the transfer and the request that closes the attempt, so the app
  // can't tell how it ended and the order stays unpaid on the backend.
  await onBadConnection((url, body) => (/payWaiterOrder|requests.close/.test(url + body) ? 'late' : undefined), prove)
  expect(screenText()).toContain('不会重复扣款')

  const phone = await otherUsers().logIn(one.as)
  const order = String(rows('orders').at(-1)!.id)
  const { data } = await phone.request('vqapp/enterOrder/payWaiterOrder', { payType: '3', orderNumber: order })
  await fetch('/phone/pay', { method: 'POST', body: JSON.stringify({ order: data, provider: 'alipay' }) })
  // Read after the other phone has paid, so the unchanged count at the end means that the second
  // proof bought nothing, even half a minute later.
  const { bought } = countPayments()
  await prove()
  expect(screenText()).toContain('转账将原路退回')
  await flush(30_000)
  expect(countPayments().bought).toBe(bought)
})

test('a price that was changed while the payment app is open is shown, and nothing is charged', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const id = String(recordOf(1, 'demand_orders').id)
  table('demand_orders').change(id, { state: 'billed', cents: 36000 } as object)
  const { charges } = countPayments()
  await openApp(cases['services, work that was done'].page, { query: { orderid: id, feiyong: '360' } })
  await tap('支付宝')
  await tap('立即支付')
  // The change falls between opening the payment app and confirming. The bill still says 360, so
  // the confirmation has to be refused and the page has to show 380.00 instead.
  table('demand_orders').change(id, { cents: 38000 } as object)
  await tap('确认支付')
  expect(screenText()).toMatch(/价格已变为380.00元/)
  expect(screenText()).toContain('￥380.00')
  expect(countPayments().charges).toBe(charges)
})

test.each(['services, a position on top', 'business, its place on top'])(
  '%s: it starts immediately, also on a phone outside China',
  async (name) => {
    vi.stubEnv('TZ', 'America/New_York')
    const one = cases[name]
    await openApp('/pages/login/login', { as: one.as })
    await openPayment(one, one.query!())
    await pay('支付宝')
    const { startTime } = rows('orders').at(-1)!.params as { startTime: string }
    // `startTime` is read as China's time, whatever the phone's zone. At 12:00 there, a start of
    // 11:50 gives 10, and anything within half a minute passes. Formatted in New York's summer
    // time it would read 23:50 of the day before and give 730.
    const minutes = (Date.now() - Date.parse(startTime.replace(' ', 'T') + '+08:00')) / 60_000
    expect(minutes).toBeCloseTo(10, 0)
  },
)

test('a fee that was paid on another phone is no longer asked for', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const { id, providerId, type } = recordOf(1, 'cares', (care) => care.state === 'serving' && !care.isVisit)
  table('cares').change(String(id), { extraFee: 2000, isExtraPaid: false } as object)
  const query = { author: userIdIn('frs', String(providerId)), shenfen: '1', toshenfen: Number(type) === 1 ? '2' : '3' }
  await openApp('/pages-qf/doctor/liaotian', { query })
  expect(screenText()).toContain('去支付')
  table('cares').change(String(id), { isExtraPaid: true } as object)
  // The page isn't opened again: it has to notice the payment by itself within six seconds.
  await flush(6000)
  expect(screenText()).not.toContain('去支付')
})

test('the fee of an identity check is not taken twice while the check runs', async () => {
  const one = cases['the host, a real name']
  await openApp('/pages/login/login', { as: one.as })
  const [query, { charges }] = [one.query!(), countPayments()]
  await openPayment(one, query)
  const phone = await otherUsers().logIn(one.as)
  const params = { payMethod: '3', id: query.adsId }
  const order = { money: '9.90', role: '12', type: '12', params }
  const { data: orderNumber } = await phone.request('vj/enterorder/createOrder', order)
  const { data } = await phone.request('vj/enterorder/payEnterOrder', { payType: '3', orderNumber })
  // The other phone pays for the same `adsId` after the page was opened, so the page still offers
  // the payment. The attempt that follows must be answered with the running check, and the one
  // charge counted is this one.
  await fetch('/phone/pay', { method: 'POST', body: JSON.stringify({ order: data.payinfo, provider: 'alipay' }) })
  await pay('微信支付', one.button)
  expect(screenText()).toContain('正在审核中')
  expect(countPayments().charges).toBe(charges + 1)
})
