import { afterEach, expect, test, vi } from 'vitest'
import type { Query } from '@/platform/addresses'
import { currentPage, reLaunch } from '@/platform/navigation'
import { placeOrder } from '../backend/shared/money/orders'
import { purse } from '../backend/shared/money/purse'
import { idOn, type Person } from '../backend/shared/request/people'
import { dayText } from '../backend/shared/time/times'
import { openApp, others, pass, screenText, tap, type, withLostAnswers } from '../test/app'
import { arrive, begin, cases, CHANGED, coins, complete, counted, FOUND, onBadLine, pay } from '../test/payments'
import { of, rows, table } from '../test/records'

const fillPurse = (as: number) => void purse('vq').add(String(of(as, 'people').id), 500_00, '订单收入')

/** From the moment in which money has left, no answer arrives any more. */
async function withoutAnswer(work: () => Promise<void>) {
  const { fetch } = globalThis
  const { charges } = counted()
  globalThis.fetch = async (...call) => {
    const answer = await fetch(...call)
    if (counted().charges > charges) throw new TypeError('lost')
    return answer
  }
  await work().finally(() => (globalThis.fetch = fetch))
}

afterEach(() => {
  vi.restoreAllMocks()
  return reLaunch('/pages/login/login')
})

test.each(Object.entries(cases))('%s: a lost answer, another way after a restart, one charge', async (_name, one) => {
  const { as, ways, button } = one
  await openApp('/pages/login/login', { as })
  const query = one.query?.()
  const { charges, bought } = counted()
  const once = { charges: charges + 1, bought: bought + 1 }
  await begin(one, query)
  await withoutAnswer(() => pay(ways[0], button))
  expect(screenText()).toContain('不会重复扣款')
  expect(counted()).toEqual(once)

  await begin(one, query)
  if (!screenText().includes(FOUND)) await pay(ways[1], button)
  expect(screenText()).toContain(FOUND)
  expect(counted()).toEqual(once)
})

const changeable = Object.entries(cases).filter(([, { others }]) => others)
test.each(changeable)('%s: who wants something else after a lost answer reads what was paid', async (_name, one) => {
  const { as, ways, button, others: steps } = one
  await openApp('/pages/login/login', { as })
  const query = one.query?.()
  const { charges, bought } = counted()
  await begin(one, query)
  await withoutAnswer(() => pay(ways[0], button))

  for (const choice of ['取消', '另外购买']) {
    await begin({ ...one, steps }, query)
    await pay(ways[1], button)
    expect(screenText()).toContain(CHANGED)
    expect(screenText()).not.toContain(FOUND)
    expect(counted()).toEqual({ charges: charges + 1, bought: bought + 1 })
    await tap(choice)
  }
  if (screenText().includes('模拟支付，')) await complete()
  else if (screenText().includes('支付方式')) await pay(ways[0], button)
  expect(counted()).toEqual({ charges: charges + 2, bought: bought + 2 })
})

/** Everything from the first call that would take money on comes late. */
const freeze = (work: () => Promise<void>) => {
  let isFrozen = false
  return onBadLine((_url, body) => ((isFrozen ||= body.includes('202612')) ? 'late' : undefined), work)
}
const wrongPassword = { password: '111111' }
const late: Record<string, [name: string, ...tries: { way?: string; password?: string; isLost?: boolean }[]]> = {
  'vouchers, a wrong password, vouchers': ['Kelvaro, from vouchers', wrongPassword, {}],
  'coins, a wrong password, coins': ['Kelvaro, from gold coins, twice', wrongPassword, {}],
  'coins, an order that gets lost, Alipay': [
    'Kelvaro, from gold coins, twice',
    { way: '支付宝支付', isLost: true },
    { way: '支付宝支付' },
  ],
  'a balance, another term': ['services, recruiting days', {}],
}
test.each(Object.entries(late))('what arrives late takes nothing more: %s', async (_name, [name, ...tries]) => {
  const one = cases[name]
  await openApp('/pages/login/login', { as: one.as })
  fillPurse(one.as)
  const [query, { charges }] = [one.query?.(), counted()]
  await begin(one, query)
  await freeze(() => pay(one.ways[0], one.button))
  expect(counted().charges).toBe(charges)
  for (const { way = one.ways[0], password, isLost } of tries) {
    await begin({ ...one, steps: one.others ?? one.steps }, query)
    const isOrder = (url: string) => isLost && url.includes('addItemOrder')
    await onBadLine(
      (url) => (isOrder(url) ? 'lost' : undefined),
      () => pay(way, one.button, password),
    )
  }
  expect(counted().charges).toBe(charges + 1)
  await arrive()
  expect(counted().charges).toBe(charges + 1)
})

const HOURS = 3600_000
/** Time goes by, and the phone was put away. */
async function later(hours: number) {
  const { now } = Date
  vi.spyOn(Date, 'now').mockImplementation(() => now() + hours * HOURS)
  await pass()
}
test.each(['services, recruiting days', 'business, a need', 'Lunetta, a membership'])(
  '%s: a question hears what is true now, whatever was asked before',
  async (name) => {
    const one = cases[name]
    const own = one.ways[name === 'business, a need' ? 1 : 0]
    await openApp('/pages/login/login', { as: one.as })
    fillPurse(one.as)
    const [query, { charges }] = [one.query?.(), counted()]
    const bills = rows('phone_bills').length
    await begin(one, query)
    const hasBill = () => rows('phone_bills').length > bills
    await onBadLine(
      (_url, _body, isDone) => (isDone && hasBill() ? 'lost' : undefined),
      () => pay('支付宝', one.button),
    )
    await begin(one, query)
    await withoutAnswer(() => pay(own, one.button))
    expect(counted().charges).toBe(charges + 1)
    await begin({ ...one, steps: one.others }, query)
    await pay('支付宝', one.button)
    expect(screenText()).toContain(CHANGED)
    await tap('取消')
    await later(2)
    await begin(one, query)
    await pay(own, one.button)
    expect(screenText()).toContain('要再买一次吗？')
    await tap('不用了')
    expect(counted().charges).toBe(charges + 1)
  },
)

test('an order that is paid in other words is never paid twice unasked', async () => {
  const one = cases['Pimzel, coins from the wallet']
  await openApp('/pages/login/login', { as: one.as })
  const query = { goldAmount: '500', price: '50' }
  const saying = async (words: string, work: () => Promise<void>) => {
    const { fetch } = globalThis
    globalThis.fetch = async (...call) => {
      const answer = await fetch(...call)
      const text = await answer.clone().text()
      return text.includes('订单已支付') ? new Response(text.replaceAll('订单已支付', words), answer) : answer
    }
    await work().finally(() => (globalThis.fetch = fetch))
  }
  const { charges } = counted()
  await openApp(one.page, { query })
  await withoutAnswer(() => pay('钱包', one.button))
  await saying('订单状态异常', async () => {
    await openApp(one.page, { query })
    await pay('钱包', one.button)
    expect(screenText()).toContain('请先核对余额是否已扣')
    await tap('先不支付')
  })
  await saying('订单已经支付', async () => {
    await openApp(one.page, { query })
    await pay('钱包', one.button)
    expect(screenText()).toContain(FOUND)
  })
  expect(counted().charges).toBe(charges + 1)
})

test('whoever taps again at once reads the success, however long ago the first try was given up', async () => {
  const one = cases['services, the balance']
  await openApp('/pages/login/login', { as: one.as })
  const { charges } = counted()
  await begin(one)
  await pay('支付宝', '立即支付')
  expect(counted().charges).toBe(charges + 1)
  await begin(one)
  await tap('支付宝')
  await tap('立即支付')
  await tap('模拟支付失败')
  await later(24)
  await begin(one)
  await withoutAnswer(() => pay('支付宝'))
  await pass(20_000)
  await begin(one)
  await pay('支付宝')
  expect(screenText()).toContain(FOUND)
  expect(counted().charges).toBe(charges + 2)
})

test('a course is had once, and never offered again', async () => {
  const one = cases['education, a course']
  await openApp('/pages/login/login', { as: 2 })
  const [query, { charges }] = [one.query!(), counted()]
  await begin(one, query)
  await withoutAnswer(() => pay('支付宝', one.button))
  await later(2)
  await begin(one, query)
  await pay('微信支付', one.button)
  expect(screenText()).toContain(FOUND)
  expect(counted().charges).toBe(charges + 1)
})

test('the same fruit for another place on the altar is the same purchase', async () => {
  const one = cases['Kelvaro, an offering']
  await openApp('/pages/login/login', { as: one.as })
  const [query, { charges }] = [one.query!(), counted()]
  await begin(one, query)
  await withoutAnswer(() => pay('支付宝支付', one.button))
  await begin(one, { ...query, num: 2 } as Query)
  await pay('支付宝支付', one.button)
  expect(screenText()).toContain(FOUND)
  expect(counted().charges).toBe(charges + 1)
})

test('what Apple sells inside the app is bought once, too, and redeemed whatever is bought next', async () => {
  const topUp = async (amount: string) => {
    await openApp('/pages-pmz/aboutPerson/iosbalanceRecharge')
    await tap(amount)
    await tap('确定')
    if (screenText().includes('确认购买')) await tap('确认购买')
  }
  await openApp('/pages/login/login', { as: 1 })
  const purchases = () => rows('app_store_purchases').length
  const before = purchases()
  const losing = async (work: () => Promise<void>) => {
    const { fetch } = globalThis
    const sold = purchases()
    globalThis.fetch = async (...call) => {
      const answer = await fetch(...call)
      if (purchases() > sold) throw new TypeError('lost')
      return answer
    }
    await work().finally(() => (globalThis.fetch = fetch))
    expect(screenText()).toContain('网络异常')
  }
  const { bought } = counted()
  await losing(() => topUp('10'))
  await topUp('10')
  expect(screenText()).toContain(FOUND)
  expect([purchases(), counted().bought]).toEqual([before + 1, bought + 1])

  await losing(() => topUp('10'))
  await topUp('50')
  expect(screenText()).toMatch(/充值 ¥10.*还没有支付/s)
  await tap('另外购买')
  await tap('确认购买')
  expect(screenText()).toContain('充值成功')
  expect([purchases(), counted().bought]).toEqual([before + 3, bought + 3])
})

test('what a parent allows an hour later fills the wallet', async () => {
  await openApp('/pages-pmz/aboutPerson/iosbalanceRecharge', { as: 1 })
  await tap('100')
  await tap('确定')
  await tap('模拟购买失败')
  await tap('确定')
  document.querySelector<HTMLElement>('.sheet .van-popup__close-icon')!.click()
  await pass(500)
  expect(screenText()).toContain('取消支付')
  const { bought } = counted()
  await openApp('/pages-pmz/aboutPerson/iosbalanceRecharge')
  const order = String(rows('orders').at(-1)!.id)
  await pass(1000)
  await fetch('/phone/app-store', { method: 'POST', body: JSON.stringify({ product: 'iosyue4', order }) })
  await openApp('/pages-pmz/aboutPerson/iosbalanceRecharge')
  expect(counted().bought).toBe(bought + 1)
})

test('whoever withdraws another amount after a lost answer hears that the first one is on its way', async () => {
  const sent = () => rows('purse_entries').filter(({ kind }) => kind === 'withdrawal').length
  const withdraw = async (amount: string) => {
    await type('请输入金额', amount)
    await tap('立即提现')
    for (const digit of '202612') await tap(digit)
    await pass(500)
  }
  await openApp('/pages-vq/user/tixian', { as: 1 })
  const before = sent()
  await withLostAnswers(() => withdraw('20'))
  // It has been paid out by now: the next one would be, too.
  await pass(20_000)
  await withdraw('15')
  expect(screenText()).toContain('上次的内容已提交成功')
  await tap('不用了')
  expect(sent()).toBe(before + 1)
})

test('whoever withdraws the same hours after a lost answer reads when it was done, and chooses', async () => {
  const sent = () => rows('purse_entries').filter(({ kind }) => kind === 'withdrawal').length
  const withdraw = async () => {
    await type('请输入金额', '30')
    await tap('立即提现')
    for (const digit of '202612') await tap(digit)
    await pass(500)
  }
  await openApp('/pages-vq/user/tixian', { as: 1 })
  fillPurse(1)
  const before = sent()
  await onBadLine((url, _body, isDone) => (isDone && url.includes('TiXian') ? 'lost' : undefined), withdraw)
  await pass(20_000)
  await later(2)
  await withdraw()
  expect(screenText()).toContain('已提交过同样的内容')
  expect(sent()).toBe(before + 1)
  await tap('再提交一份')
  expect([sent(), screenText()]).toEqual([before + 2, expect.stringContaining('提现申请已提交')])
})

test('who buys the same again on purpose pays again', async () => {
  const [one, query] = [coins, { goldAmount: '1000', price: '100' }]
  await openApp('/pages/login/login', { as: one.as })
  const { charges } = counted()
  for (const times of [1, 2]) {
    await openApp(one.page, { query })
    await pay('支付宝', one.button)
    expect(counted().charges).toBe(charges + times)
  }
})

test('who saw long ago that it went through can buy the same again', async () => {
  const query = { goldAmount: '2000', price: '200' }
  await openApp('/pages/login/login', { as: 1 })
  const { charges } = counted()
  await openApp(coins.page, { query })
  await withoutAnswer(() => pay('支付宝', coins.button))
  const later = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 2 * 3600_000)
  await openApp(coins.page, { query })
  await pay('微信', coins.button)
  await tap('再买一次')
  later.mockRestore()
  await tap('确认支付')
  expect(counted().charges).toBe(charges + 2)
})

/** Fills in who comes where, and goes on to the deposit. */
async function orderVisit(pickerText: string, slot = '20:00-22:00', house = '128号') {
  await openApp('/pages-vq/xuqiu/dingdan', { query: { id: '301', name: '空调维修' } })
  if (screenText().includes('重新填写')) await tap('重新填写')
  const page = currentPage().instance as unknown as { fillForm(form: object): void }
  const place = { address: `江苏省苏州市姑苏区平江路${house}`, xianc: '320508', jingdu: 120.6353, weidu: 31.3169 }
  page.fillForm({ ...place, name: '林知远', phone: '13800000001', pickerText })
  document.querySelector<HTMLElement>('[placeholder="请选择上门时间"]')!.click()
  await pass(500)
  await tap(slot)
  await tap('确定')
  await tap('立即下单并支付')
}
const visits = () => rows('demand_orders').filter(({ vcId, state }) => vcId === '301' && state === 'open')

test('a visit is ordered and paid once, also when its door is corrected after the lost answer', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const [{ charges }, before] = [counted(), visits().length]
  await orderVisit('3幢502室')
  await withoutAnswer(() => pay('支付宝', '确定'))
  expect(screenText()).toContain('不会重复扣款')
  await orderVisit('3幢503室')
  await pay('微信支付', '确定')
  expect(screenText()).toContain(FOUND)
  expect([counted().charges, visits().length]).toEqual([charges + 1, before + 1])
  expect(visits().at(-1)).toMatchObject({ door: '3幢503室' })
})

test('a visit that is paid moves to another house, or another master comes at another time', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const [{ charges }, before] = [counted(), visits().length]
  await orderVisit('', '16:00-18:00')
  await withoutAnswer(() => pay('支付宝', '确定'))
  await orderVisit('', '16:00-18:00', '130号')
  await pay('支付宝', '确定')
  expect(screenText()).toContain('平江路128号')
  await tap('改约：先取消上次的预约')
  await withoutAnswer(complete)
  expect(visits().slice(before)).toMatchObject([{ address: '江苏省苏州市姑苏区平江路130号' }])

  await orderVisit('', '14:00-16:00', '130号')
  await pay('支付宝', '确定')
  await tap('另外购买')
  await complete()
  expect([counted().charges, visits().length]).toEqual([charges + 3, before + 2])
})

test('what a doctor asks for anew is another debt', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const { id, sessionId } = of(1, 'cares', ({ state, isVisit }) => state === 'serving' && !isVisit)
  const { charges } = counted()
  for (const [times, fee] of [20, 30, 30].entries()) {
    table('cares').change(String(id), { extraFee: fee * 100, isExtraPaid: false } as object)
    const payFee = async () => {
      const query = { id: sessionId, upServiceMoney: String(fee), identity: 11 } as Query
      await openApp('/pages-qf/searchdoctor/pay', { query })
      await pay('支付宝')
    }
    await withoutAnswer(payFee)
    expect(counted().charges).toBe(charges + times + 1)
  }
})

test('a doctor who asks for the same again after it was paid reads when that was, and chooses', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const { personId, providerId, sessionId } = of(1, 'cares', ({ state, isVisit }) => state === 'serving' && !isVisit)
  const phone = String(rows('people').find(({ id }) => id === providerId)!.phone)
  const patient = await others().logIn(1)
  const query = { author: idOn('frs', String(personId)), shenfen: '2', toshenfen: '1' }
  await openApp('/pages-qf/doctor/liaotian', { as: Number(phone.slice(-2)), query })
  const ask = async () => {
    await tap('追加咨询费')
    await type('请输入金额', '25')
    await tap('确认提交')
  }
  await onBadLine((url, _body, isDone) => (isDone && url.includes('addMoney') ? 'lost' : undefined), ask)
  const order = { money: '25', role: '11', type: '11', params: { sessionId } }
  const { data: orderNumber } = await patient.ask('zvra/EnterOrder/createOrder', order)
  const { data } = await patient.ask('zvra/EnterOrder/payEnterOrder', { payType: '3', orderNumber })
  await fetch('/phone/pay', { method: 'POST', body: JSON.stringify({ order: data.payinfo, provider: 'alipay' }) })
  await tap('取消')
  await later(1)
  await ask()
  expect(screenText()).toContain('已提交过同样的内容')
  await tap('再提交一份')
  expect((await patient.ask('zvra/chatSession/isPayAddMoney', { sessionId })).data).toBe(0)
})

test('nobody is shown where to transfer a matchmaker’s fee that has been paid', async () => {
  await openApp('/pages/login/login', { as: 13 })
  const person = of(13, 'people') as unknown as Person
  const application = { personId: person.id, state: 'unpaid', orderId: '', name: '', answers: {} }
  const { id: applicationId } = table('matchmaker_applications').add(application as object as never)
  const { id: orderId } = placeOrder('lnq', 'matchmaker fee', { applicationId }, person)
  const { charges } = counted()
  await openApp('/pages-lnq/mine/yuelaoApply/scanPayment', { query: { orderId } })
  await withoutAnswer(() => pay('支付宝支付', '确认支付'))
  await pay('扫码支付', '确认支付')
  expect(screenText()).toContain('支付成功')
  expect(screenText()).not.toContain('收款账户')
  await pass(5000)
  expect([currentPage().route, counted().charges]).toEqual(['/pages/tabbar/home', charges + 1])
})

test('questions to the assistant that are used up are bought anew, whatever got no answer before', async () => {
  const one = cases['services, questions to the assistant']
  await openApp('/pages/login/login', { as: one.as })
  fillPurse(one.as)
  const { charges } = counted()
  for (const times of [1, 2]) {
    const query = one.query!()
    const none = { day: dayText(Date.now()), free: 0, paid: 0 }
    for (const { id } of rows('ai_quotas')) table('ai_quotas').change(String(id), none as object)
    await begin(one, query)
    await withoutAnswer(() => pay('余额支付'))
    expect(counted().charges).toBe(charges + times)
  }
  // Where they can't be counted nobody knows whether any are owed.
  const { fetch } = globalThis
  globalThis.fetch = async (url, options) =>
    String(url).includes('searchAiNum') ? Response.json({ code: 500, msg: '系统异常' }) : fetch(url, options)
  await begin(one)
  await pay('余额支付').finally(() => (globalThis.fetch = fetch))
  expect(screenText()).toContain('不会重复扣款')
  expect(counted().charges).toBe(charges + 2)
})

test('what was paid and given back meanwhile is no payment for the next order', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const { charges } = counted()
  for (const way of ['支付宝', '余额支付']) {
    await orderVisit('3幢502室', '18:00-20:00')
    await withoutAnswer(() => pay(way, '确定'))
    const lin = await others().logIn(1)
    await lin.ask('vqapp/waiterOrder/deleteWaiterOrder', { orderId: visits().at(-1)!.id })
  }
  const before = visits().length
  await orderVisit('3幢502室', '18:00-20:00')
  await pay('支付宝', '确定')
  expect([counted().charges, visits().length]).toEqual([charges + 3, before + 1])
})

test('a text that is corrected after a lost answer goes into the hall that was built; another clan gets its own', async () => {
  const build = async (name: string, content: string) => {
    await openApp('/pages-kvr/quib/jiazu/chuangjiancitang')
    const page = currentPage().instance as unknown as { form: object }
    page.form = { name, addr: '320000-320500-320508', content }
    await pass()
    await tap('完成 ￥1')
    for (const digit of '202612') if (document.querySelector('.pay-password')) await tap(digit)
    await pass(500)
  }
  await openApp('/pages/login/login', { as: 1 })
  const halls = () => rows('ancestral_halls').map(({ name, content }) => `${String(name)} ${String(content)}`)
  const [{ charges }, before] = [counted(), halls()]
  await withoutAnswer(() => build('林', '林氏一族'))
  await build('林', '林氏一族，世居平江')
  expect(screenText()).toMatch(/林氏祠堂 ¥1.*还没有支付/s)
  await tap('更正已建的祠堂')
  expect([counted().charges, halls()]).toEqual([charges + 1, [...before, '林 林氏一族，世居平江']])

  await withoutAnswer(() => build('林', '另一支'))
  await build('周', '周氏一族')
  await tap('另外购买')
  for (const digit of '202612') await tap(digit)
  await pass(500)
  expect(counted().charges).toBe(charges + 3)
  expect(halls().slice(-2)).toEqual(['林 另一支', '周 周氏一族'])
})

test('who wants another number of a gift after a lost answer reads how many were paid', async () => {
  const buy = async (number: number) => {
    const newobj = {
      current: '1',
      number,
      giftName: '玫瑰',
      giftImg: '',
      renqizhi: 1,
      earnings: 0.1,
      price: number / 10,
    }
    await openApp(coins.page, { query: { newobj } })
    await pay('钱包', coins.button)
  }
  await openApp('/pages/login/login', { as: 1 })
  const { charges } = counted()
  await withoutAnswer(() => buy(1))
  await buy(2)
  expect(screenText()).toMatch(/玫瑰 × 1 ¥0.1.*还没有支付/s)
  expect(counted().charges).toBe(charges + 1)
})
