/*
 * Describes purchases throughout the app as data, and plays them on the screen under network
 * faults. A test opens a case with `openPayment` and pays with `pay`, which hands over to
 * `completePayment` for the last confirmation. `onBadConnection` replaces the global `fetch` while
 * such work runs, and puts its late requests into a list that `deliver` sends afterwards.
 * `countPayments` reads the backend's tables, so a test can tell what was really charged and
 * bought, whatever the screen says.
 */
import { isGuest } from '@/common/session'
import type { Query } from '@/platform/page-urls'
import { dayText } from '../backend/shared/time/times'
import { flush, openApp, screenText, tap, type } from './app'
import { idOf, recordOf, rows, table, type Row } from './records'

/**
 * Counts whole tables, not one user or case, so only the difference between two calls shows what a
 * payment has added. Charges are bills with a payer plus outgoing purse entries.
 */
export const countPayments = () => ({
  charges:
    rows('phone_bills').filter(({ paidBy }) => paidBy).length +
    rows('purse_entries').filter(({ kind }) => kind === 'out').length,
  bought: rows('orders').filter(({ paidAt }) => paidAt).length,
})

/**
 * A string is tapped. A pair is typed into a field, or selected if the field opens a picker.
 */
type Step = string | [field: string, text: string]
export interface Case {
  as: number
  page: string
  /**
   * A function, because it looks up records when a test runs. Some cases also change the tables
   * here, so a second call can give another result: keep the first one to open the same purchase
   * again.
   */
  query?(): Query
  /** Taps and inputs before the payment. */
  steps?: Step[]
  /** Taps and inputs that select something else to buy, instead of `steps`. */
  otherSteps?: Step[]
  /**
   * Has to be the button's whole text, because `tap` compares it exactly. `pay` has a default for
   * cases without it.
   */
  button?: string
  /** The payment method whose response is lost, and the one that is tried after a restart. */
  methods: [first: string, then: string]
}
const altar = () => {
  const hall = String(recordOf(1, 'hall_members', ({ kind }) => kind === 'memorial').hallId)
  return { type: 1, types: 0, num: 1, citangID: hall, jstId: hall }
}
/**
 * Like the two constants below, this holds what several cases have in common. Each case adds at
 * least its `methods`.
 */
export const coins = { as: 1, page: '/pages-pmz/aboutPerson/giftpay', button: '确认支付' }
const offering = { as: 1, page: '/pages-kvr/zor/jisi/shangpin', query: altar, button: '支付￥3' }
const need = {
  as: 1,
  page: '/pages-frs/entrepreneur/pay',
  query: () => ({ businessType: 2, caId: idOf(1, 'business_needs') }),
}
export const cases: Record<string, Case> = {
  'Pimzel, coins': { ...coins, query: () => ({ goldAmount: '100', price: '10' }), methods: ['支付宝', '微信'] },
  'Pimzel, coins from the wallet': {
    ...coins,
    query: () => ({ goldAmount: '500', price: '50' }),
    methods: ['钱包', '支付宝'],
  },
  'Pimzel, the wallet': {
    as: 1,
    page: '/pages-pmz/aboutPerson/balanceRecharge',
    steps: [['请输入充值金额', '12']],
    otherSteps: [['请输入充值金额', '50']],
    button: '确认充值',
    methods: ['支付宝', '微信'],
  },
  'Pimzel, an article': {
    as: 2,
    page: '/pages-pmz/aboutPerson/askmepay',
    // Takes an article of user 11 with a price, as user 2 is the one who pays. Articles whose
    // `cents` are missing or 0 are passed over.
    query: () => ({
      newobj: {
        articleId: idOf(11, 'articles', ({ details }) => (details as Row).cents),
        title: '一年级前的暑假',
        price: 5,
      },
    }),
    button: '确认支付',
    methods: ['微信', '支付宝'],
  },
  'Kelvaro, an offering': {
    ...offering,
    steps: ['福橘￥3', '去付款 ￥3'],
    otherSteps: ['平安果￥3', '去付款 ￥3'],
    methods: ['微信支付', '支付宝支付'],
  },
  'Kelvaro, from vouchers': { ...offering, steps: ['平安果￥3', '去付款 ￥3'], methods: ['代金券支付', '微信支付'] },
  'Kelvaro, from gold coins, twice': {
    ...offering,
    steps: ['福橘￥3', '去付款 ￥3'],
    methods: ['金币支付', '金币支付'],
  },
  'services, the balance': {
    as: 1,
    page: '/pages-vq/user/chongzhi',
    steps: [['请输入金额', '10']],
    otherSteps: [['请输入金额', '20']],
    methods: ['支付宝', '微信支付'],
  },
  'services, work that was done': {
    as: 1,
    page: '/pages-vq/xuqiu/pay',
    query: () => ({ orderid: idOf(1, 'demand_orders', ({ state }) => state === 'billed'), feiyong: '360' }),
    // The balance is too low for a second payment, but the app must still report the first one.
    methods: ['余额支付', '余额支付'],
  },
  'services, a position on top': {
    as: 3,
    page: '/pages-vq/management/chongzhi',
    query: () => ({ type: 3, id: idOf(3, 'positions') }),
    otherSteps: ['15天'],
    methods: ['微信支付', '支付宝'],
  },
  'services, a company’s listing': {
    as: 5,
    page: '/pages-vq/management/pay',
    query: () => ({ businessType: 1, caId: idOf(5, 'companies') }),
    otherSteps: ['一年'],
    methods: ['支付宝', '账户转账'],
  },
  'services, questions to the assistant': {
    as: 1,
    page: '/pages-vq/article/zhifu',
    query() {
      // Today's quota has no free and no paid questions left. The day comes from the test's
      // simulated clock.
      const quota = { area: 'vq', day: dayText(Date.now()), free: 0, paid: 0, last: '' }
      table('ai_quotas').add({ ...quota, personId: recordOf(1, 'people').id } as object as never)
      return { price: '1' }
    },
    methods: ['余额支付', '余额支付'],
  },
  'business, an advertisement': {
    as: 19,
    page: '/pages-frs/home/guanggFufei',
    query: () => ({ adsPublishId: idOf(19, 'business_ads') }),
    otherSteps: ['30天'],
    methods: ['支付宝', '微信支付'],
  },
  'business, its place on top': {
    as: 19,
    page: '/pages-frs/home/guanggFufei',
    query: () => ({ adsPublishId: idOf(19, 'business_ads'), type2: 2 }),
    otherSteps: ['3天'],
    methods: ['微信支付', '支付宝'],
  },
  'business, questions to the assistant': {
    as: 1,
    page: '/pages-frs/boss/zhifu',
    query: () => ({ price: '1.00' }),
    methods: ['支付宝', '微信支付'],
  },
  'business, a need': { ...need, otherSteps: ['90天'], methods: ['支付宝', '开心币支付'] },
  'business, a need from coins': { ...need, methods: ['开心币支付', '微信支付'] },
  'services, recruiting days': {
    as: 1,
    page: '/pages-vq/enterprise/ctr',
    query: () => ({ statusid: String(rows('positions')[0].postId) }),
    otherSteps: ['30天'],
    methods: ['余额支付', '支付宝'],
  },
  'Lunetta, a membership': {
    as: 14,
    page: '/pages-lnq/mine/member/member',
    steps: ['铂金会员', '充值即表示阅读并同意', '去支付'],
    otherSteps: ['黄金会员', '充值即表示阅读并同意', '去支付'],
    button: '确认支付',
    methods: ['支付宝支付', '支付宝支付'],
  },
  'Lunetta, a membership from coins': {
    as: 14,
    page: '/pages-lnq/mine/member/member',
    steps: ['铂金会员', '充值即表示阅读并同意', '去支付', '金币支付'],
    button: '确认支付',
    methods: ['金币支付', '支付宝支付'],
  },
  'Lunetta, leads for a matchmaker': {
    as: 14,
    page: '/pages-lnq/yuelao/addMessage/addMessage',
    steps: ['女', '选择地区', '确定', '1条9.9元'],
    otherSteps: ['男', '选择地区', '确定', '1条9.9元'],
    button: '支付',
    methods: ['支付宝支付', '支付宝支付'],
  },
  'Zuvira, a home visit': {
    as: 2,
    page: '/pages-qf/searchdoctor/pay',
    query() {
      // Takes a visit that is still waiting and accepts it before the page opens. The next call no
      // longer finds this one in the state `waiting`.
      const { id, orderType, cents } = recordOf(2, 'cares', ({ state }) => state === 'waiting')
      table('cares').change(String(id), { state: 'accepted' } as object)
      return { id: String(id), identity: String(orderType), upServiceMoney: String(Number(cents) / 100) }
    },
    methods: ['微信支付', '支付宝'],
  },
  'the host, a real name': {
    as: 16,
    page: '/pages/seting/pay',
    query() {
      const { id: personId } = recordOf(16, 'people')
      // Each call adds a new identity record, and the page gets the id of that record.
      const { id: adsId } = table('identities').add({ personId, status: 0 } as object as never)
      return { adsId, payMoney: '9.90' }
    },
    methods: ['支付宝', '微信支付'],
  },
  'education, a course': {
    as: 3,
    page: '/pages-dvq/teachers/pay',
    query() {
      // Skips free courses. The price is passed with two decimals: 1990 cents become `19.90`.
      const { id, cents } = rows('education_courses').find(({ cents }) => Number(cents) > 0)!
      return { id: String(id), payMoney: (Number(cents) / 100).toFixed(2) }
    },
    methods: ['支付宝', '微信支付'],
  },
  'education, a think tank': {
    as: 3,
    page: '/pages-dvq/home/fufei',
    query: () => ({ thinkTankId: rows('think_tanks')[0].id }) as Query,
    otherSteps: ['30天'],
    methods: ['支付宝', '微信支付'],
  },
}

/**
 * `pay` stops when this text is on the screen, and leaves the answer to the test.
 */
export const PAID_BEFORE = '上次已支付成功'
/**
 * Doesn't log in the user of `as`, and doesn't call the case's own `query`: the caller does both.
 * To play `otherSteps`, pass them as `steps`.
 */
export async function openPayment({ page, steps = [] }: Case, query?: Query) {
  await openApp(page, { query })
  // Stops for a guest, because `tap` and `type` throw if they don't find their text on the screen.
  for (const step of steps) {
    // The session may have expired while the page was loading.
    if (isGuest()) return
    await (typeof step === 'string' ? tap(step) : type(...step))
  }
}
/** Chooses a payment method and pays: in the payment app, or with the pay password if it is asked for. */
export async function pay(method: string, button = '立即支付', password = '202612') {
  const methods = [...document.querySelectorAll<HTMLElement>('.radio-cell')]
  // Part of the label is enough: `微信` also finds `微信支付`. If several cells match, the last one in
  // the document is clicked; if none does, this throws.
  methods.findLast(({ textContent }) => textContent.includes(method))!.click()
  await flush()
  // For bank transfers, the dialog about an earlier payment appears as soon as the method is selected.
  if (screenText().includes(PAID_BEFORE)) return
  await tap(button)
  await completePayment(password)
}
export async function completePayment(password = '202612') {
  if (screenText().includes('模拟支付，')) await tap('确认支付')
  // Looks for the password field before each digit, so nothing is tapped if no password is asked
  // for, or once the field has closed.
  for (const digit of password) if (document.querySelector('.pay-password')) await tap(digit)
  await flush(500)
}

/** What happens to a request: its response is lost, it arrives late, or the user closes the app. */
type Fault = 'lost' | 'late' | 'closed' | undefined
/**
 * Outlives `onBadConnection`, so that a test can restart the app before the requests arrive.
 */
const delayedRequests: (() => Promise<unknown>)[] = []
/**
 * Runs `work` on a bad connection. `faultOf` chooses a fault before each request is sent, and again after its response.
 * "late" is only possible before, "lost" only after.
 */
export async function onBadConnection(
  faultOf: (url: string, body: string, isDone: boolean) => Fault,
  work: () => Promise<void>,
) {
  // Late requests also use this `fetch`, so `faultOf` isn't asked again when they are delivered.
  const { fetch } = globalThis
  let isClosed = false
  const close = () => {
    isClosed = true
    // A promise that never settles stops the calling code for good, without running its `catch` or
    // `finally`, as if the app had ended. `work` itself must not wait for such a request, or it
    // never finishes.
    return new Promise<never>(() => {})
  }
  globalThis.fetch = async (address, options) => {
    // Once closed, the app can't reach the backend with later requests either.
    if (isClosed) return close()
    const [url, body] = [String(address), String(options?.body)]
    const fault = faultOf(url, body, false)
    if (fault === 'closed') return close()
    if (fault === 'late') {
      // Drops the app's abort signal, because a request that the app has given up must still be
      // able to arrive.
      delayedRequests.push(() => fetch(address, { ...options, signal: null }))
      throw new TypeError('late')
    }
    // From here on, the backend has answered. With "lost" or "closed", a payment may therefore be
    // done although the app never learns of it.
    const response = await fetch(address, options)
    const after = faultOf(url, body, true)
    if (after === 'closed') return close()
    if (after === 'lost') throw new TypeError('lost')
    return response
  }
  try {
    await work()
    // Waits until the closed app's code has stopped at its next request.
    if (isClosed) await flush(30_000)
  } finally {
    // Also runs if `work` throws, so that the faults don't affect later tests.
    globalThis.fetch = fetch
  }
}
export async function deliver() {
  // Empties the list first, so that another call doesn't send the same requests again. They are
  // sent one after another in their original order.
  for (const request of delayedRequests.splice(0)) await request()
}
