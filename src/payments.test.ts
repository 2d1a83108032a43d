import { afterEach, expect, test, vi } from 'vitest'
import type { Query } from '@/platform/addresses'
import { currentPage, reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { placeOrder } from '../backend/shared/money/orders'
import type { Person } from '../backend/shared/request/people'
import { dayText } from '../backend/shared/time/times'
import { openApp, others, pass, screenText, tap, type, withLostAnswers } from '../test/app'
import { idOf, of, rows, table, type Row } from '../test/records'

/** How often money has left somebody, and how much was bought with it. */
const counted = () => ({
  charges:
    rows('phone_bills').filter(({ paidBy }) => paidBy).length +
    rows('purse_entries').filter(({ kind }) => kind === 'out').length,
  bought: rows('orders').filter(({ paidAt }) => paidAt).length,
})

type Step = string | [field: string, text: string]
interface Case {
  as: number
  page: string
  query?(): Query
  /** What is tapped and typed before the ways to pay are there. */
  steps?: Step[]
  /** The same when something else is wanted after the lost answer. */
  others?: Step[]
  button?: string
  /** The way whose answer gets lost, and the one that is tried after a restart. */
  ways: [first: string, then: string]
}
const altar = () => {
  const hall = String(of(1, 'hall_members', ({ kind }) => kind === 'memorial').hallId)
  return { type: 1, types: 0, num: 1, citangID: hall, jstId: hall }
}
const coins = { as: 1, page: '/pages-pmz/aboutPerson/giftpay', button: '确认支付' }
const offering = { as: 1, page: '/pages-kvr/zor/jisi/shangpin', query: altar, button: '支付￥3' }
const need = {
  as: 1,
  page: '/pages-frs/entrepreneur/pay',
  query: () => ({ businessType: 2, caId: idOf(1, 'business_needs') }),
}
const cases: Record<string, Case> = {
  'Pimzel, coins': { ...coins, query: () => ({ goldAmount: '100', price: '10' }), ways: ['支付宝', '微信'] },
  'Pimzel, coins from the wallet': {
    ...coins,
    query: () => ({ goldAmount: '500', price: '50' }),
    ways: ['钱包', '支付宝'],
  },
  'Pimzel, the wallet': {
    as: 1,
    page: '/pages-pmz/aboutPerson/balanceRecharge',
    steps: [['请输入充值金额', '12']],
    others: [['请输入充值金额', '50']],
    button: '确认充值',
    ways: ['支付宝', '微信'],
  },
  'Pimzel, an article': {
    as: 2,
    page: '/pages-pmz/aboutPerson/askmepay',
    query: () => ({
      newobj: {
        articleId: idOf(11, 'articles', ({ details }) => (details as Row).cents),
        title: '一年级前的暑假',
        price: 5,
      },
    }),
    button: '确认支付',
    ways: ['微信', '支付宝'],
  },
  'Kelvaro, an offering': {
    ...offering,
    steps: ['福橘￥3', '去付款 ￥3'],
    others: ['平安果￥3', '去付款 ￥3'],
    ways: ['微信支付', '支付宝支付'],
  },
  'Kelvaro, from vouchers': { ...offering, steps: ['平安果￥3', '去付款 ￥3'], ways: ['代金券支付', '微信支付'] },
  'Kelvaro, from gold coins, twice': {
    ...offering,
    steps: ['福橘￥3', '去付款 ￥3'],
    ways: ['金币支付', '金币支付'],
  },
  'services, the balance': {
    as: 1,
    page: '/pages-vq/user/chongzhi',
    steps: [['请输入金额', '10']],
    others: [['请输入金额', '20']],
    ways: ['支付宝', '微信支付'],
  },
  'services, work that was done': {
    as: 1,
    page: '/pages-vq/xuqiu/pay',
    query: () => ({ orderid: idOf(1, 'demand_orders', ({ state }) => state === 'billed'), feiyong: '360' }),
    // What is left there wouldn't reach again.
    ways: ['余额支付', '余额支付'],
  },
  'services, a position on top': {
    as: 3,
    page: '/pages-vq/management/chongzhi',
    query: () => ({ type: 3, id: idOf(3, 'positions') }),
    others: ['15天'],
    ways: ['微信支付', '支付宝'],
  },
  'services, a company’s listing': {
    as: 5,
    page: '/pages-vq/management/pay',
    query: () => ({ businessType: 1, caId: idOf(5, 'companies') }),
    others: ['一年'],
    ways: ['支付宝', '账户转账'],
  },
  'services, questions to the assistant': {
    as: 1,
    page: '/pages-vq/article/zhifu',
    query() {
      const quota = { area: 'vq', day: dayText(Date.now()), free: 0, paid: 0, last: '' }
      table('ai_quotas').add({ ...quota, personId: of(1, 'people').id } as object as never)
      return { price: '1' }
    },
    ways: ['余额支付', '余额支付'],
  },
  'business, an advertisement': {
    as: 19,
    page: '/pages-frs/home/guanggFufei',
    query: () => ({ adsPublishId: idOf(19, 'business_ads') }),
    others: ['30天'],
    ways: ['支付宝', '微信支付'],
  },
  'business, its place on top': {
    as: 19,
    page: '/pages-frs/home/guanggFufei',
    query: () => ({ adsPublishId: idOf(19, 'business_ads'), type2: 2 }),
    others: ['3天'],
    ways: ['微信支付', '支付宝'],
  },
  'business, questions to the assistant': {
    as: 1,
    page: '/pages-frs/boss/zhifu',
    query: () => ({ price: '1.00' }),
    ways: ['支付宝', '微信支付'],
  },
  'business, a need': { ...need, others: ['90天'], ways: ['支付宝', '开心币支付'] },
  'business, a need from coins': { ...need, ways: ['开心币支付', '微信支付'] },
  'services, recruiting days': {
    as: 1,
    page: '/pages-vq/enterprise/ctr',
    query: () => ({ statusid: String(rows('positions')[0].postId) }),
    others: ['30天'],
    ways: ['余额支付', '支付宝'],
  },
  'Lunetta, a membership': {
    as: 14,
    page: '/pages-lnq/mine/member/member',
    steps: ['充值即表示阅读并同意', '去支付'],
    others: ['黄金会员', '充值即表示阅读并同意', '去支付'],
    button: '确认支付',
    ways: ['支付宝支付', '支付宝支付'],
  },
  'Lunetta, a membership from coins': {
    as: 14,
    page: '/pages-lnq/mine/member/member',
    steps: ['铂金会员', '充值即表示阅读并同意', '去支付', '金币支付'],
    button: '确认支付',
    ways: ['金币支付', '支付宝支付'],
  },
  'Lunetta, leads for a matchmaker': {
    as: 14,
    page: '/pages-lnq/yuelao/addMessage/addMessage',
    steps: ['女', '选择地区', '确定', '1条9.9元'],
    others: ['男', '选择地区', '确定', '1条9.9元'],
    button: '支付',
    ways: ['支付宝支付', '支付宝支付'],
  },
  'Zuvira, a home visit': {
    as: 2,
    page: '/pages-qf/searchdoctor/pay',
    query() {
      const { id, orderType, cents } = of(2, 'cares', ({ state }) => state === 'waiting')
      table('cares').change(String(id), { state: 'accepted' } as object)
      return { id: String(id), identity: String(orderType), upServiceMoney: String(Number(cents) / 100) }
    },
    ways: ['微信支付', '支付宝'],
  },
  'the host, a real name': {
    as: 16,
    page: '/pages/seting/pay',
    query() {
      const { id: personId } = of(16, 'people')
      const { id: adsId } = table('identities').add({ personId, status: 0 } as object as never)
      return { adsId, payMoney: '9.90' }
    },
    ways: ['支付宝', '微信支付'],
  },
  'education, a think tank': {
    as: 3,
    page: '/pages-dvq/home/fufei',
    query: () => ({ thinkTankId: rows('think_tanks')[0].id }) as Query,
    others: ['30天'],
    ways: ['支付宝', '微信支付'],
  },
}

const FOUND = '支付成功，没有重复扣款'
const CHANGED = '现在的内容与上次不同'
async function begin({ page, steps = [] }: Case, query?: Query) {
  await openApp(page, { query })
  for (const step of steps) {
    // Some pages hear of an earlier payment before they offer another one.
    if (screenText().includes(FOUND)) return
    await (typeof step === 'string' ? tap(step) : type(...step))
  }
}
/** Chooses a way to pay and goes as far as it leads: over the payment app or the pay password, if it asks. */
async function pay(way: string, button = '立即支付') {
  if (screenText().includes(CHANGED)) return
  const ways = [...document.querySelectorAll<HTMLElement>('.radio-cell')]
  ways.findLast(({ textContent }) => textContent.includes(way))!.click()
  await pass()
  // Who is about to transfer money hears it before.
  if (screenText().includes(FOUND)) return
  await tap(button)
  await complete()
}
async function complete() {
  if (screenText().includes('模拟支付，')) await tap('确认支付')
  for (const digit of '202612') if (document.querySelector('.pay-password')) await tap(digit)
  await pass(500)
}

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

afterEach(() => reLaunch('/pages/login/login'))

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

test.each(['Kelvaro, from vouchers', 'Kelvaro, from gold coins, twice'])(
  '%s: what the line brings after its payer has tried again takes nothing more',
  async (name) => {
    const one = cases[name]
    await openApp('/pages/login/login', { as: one.as })
    const [query, { charges }] = [one.query?.(), counted()]
    await begin(one, query)
    const { fetch } = globalThis
    const late: (() => Promise<unknown>)[] = []
    globalThis.fetch = async (url, options) => {
      if (!late.length && !String(options?.body).includes('202612')) return fetch(url, options)
      late.push(() => fetch(url, { ...options, signal: null }))
      throw new TypeError('lost')
    }
    await pay(one.ways[0], one.button).finally(() => (globalThis.fetch = fetch))
    expect(counted().charges).toBe(charges)
    await begin(one, query)
    await pay(one.ways[1], one.button)
    for (const arrive of late) await arrive()
    expect(counted().charges).toBe(charges + 1)
  },
)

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
  expect(screenText()).toContain('之前的内容已提交成功')
  await tap('不用了')
  expect(sent()).toBe(before + 1)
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
  const { charges } = counted()
  for (const times of [1, 2]) {
    const query = one.query!()
    for (const { id } of rows('ai_quotas')) table('ai_quotas').change(String(id), { free: 0, paid: 0 } as object)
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

test('what an earlier version of the app has left is asked about, and taken once', async () => {
  const one = cases['services, the balance']
  await openApp('/pages/login/login', { as: one.as })
  const { charges } = counted()
  await begin(one)
  await withoutAnswer(() => pay('支付宝'))
  const [{ terms: _, words: __, ...begun }] = (storage.get('begunPayments') || []).slice(-1)
  storage.set('begunPayments', [{ ...begun, thing: 'recharge 10' }])
  await begin(one)
  await pay('支付宝')
  expect(screenText()).toContain('要再买一次吗？')
  await tap('不用了')
  expect(counted().charges).toBe(charges + 1)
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
