/*
 * Plays thousands of random purchases through `payOnce` and looks for double charges, false
 * successes and purchases that can't be completed. `Backend` records the real charges while it
 * loses, delays or refuses requests. `tryToBuy` acts as the user and compares each dialog and
 * success with those charges. Both note a bug in a `foundBug` field, because an error thrown
 * inside a callback could be swallowed by the code under test. After twelve random steps, the
 * connection becomes reliable, and each item must then be obtainable.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { errorMessage, isReported } from '@/common/responses'
import { confirm } from '@/platform/dialogs'
import { storage } from '@/platform/storage'
import { isPaymentAppError, payOnce, toastOutcome, type Method, type PaymentResponse, type Purchase } from './purchases'
import { seededRandom } from '../../test/random'

vi.mock('@/platform/dialogs', () => ({ toast: vi.fn(), hideLoading: vi.fn(), confirm: vi.fn() }))
// These mocks look up `backend` at each call, as every round replaces it.
vi.mock('@/platform/payment', () => ({
  closePayment: (bill: string) => backend.closePayment(bill),
  requestPayment: (provider: string, bill: string) => backend.payInApp(provider, bill),
}))
vi.mock('./client', () => ({ closeRequest: (key: string) => backend.closeRequest(key) }))

const [HOUR, DAY] = [3600_000, 24 * 3600_000]
const LOST = { errMsg: 'request:fail' }
const refusal = (msg: string, map?: object) => ({ code: 500, msg, map })
const loggedIn = () => Boolean(storage.get('userid'))

interface Order {
  id: string
  payer: string
  thing: string
  choice: string
  isPaid?: boolean
  /** The number of earlier charges when the payment began to wait for a parent's approval. */
  waitingSince?: number
}
/** A completed payment. `isKnown`: the user has read about it, or seen it in the balance. */
interface Charge extends Order {
  /**
   * A second charge for the same item is a bug only while an earlier one lacks this mark.
   */
  isKnown?: boolean
}

/** Simulates a backend with payment apps, on a connection that loses responses and delivers requests late. */
class Backend {
  readonly charges: Charge[] = []
  private readonly orders: Order[] = []
  private readonly bills = new Map<string, { order: Order; isPaid?: boolean; isClosed?: boolean }>()
  private readonly responses = new Map<string, { response: PaymentResponse; at: number }>()
  /**
   * Keys of cancelled requests. A request that arrives later with such a key must not take money.
   */
  private readonly closedKeys = new Set<string>()
  private delayed: (() => unknown)[] = []
  /** Whether the user has used up the paid questions and has to pay for new ones. */
  isUsedUp = false
  /**
   * Turns off the failures that go through `chance`, for the purchases at the end of a round.
   */
  isReliable = false
  foundBug = ''
  /** Called when the user closes the app. */
  close = () => {}

  constructor(
    private readonly random: ReturnType<typeof seededRandom>,
    private readonly hasKeys: boolean,
  ) {}

  private chance(probability: number) {
    return !this.isReliable && this.random.chance(probability)
  }
  /**
   * Local calls go to the payment app, so they need no login, but they can get lost as well.
   */
  private async send<T>(work: () => T, { isLocal = false } = {}): Promise<T> {
    if (!isLocal && this.chance(0.02)) storage.remove('userid')
    if (!isLocal && !loggedIn()) throw { code: 401, msg: '请先登录' }
    if (this.chance(0.03)) {
      if (this.random.chance(0.5)) this.deliver([work])
      this.close()
      // Never settles, as code in a closed app doesn't continue. `tryToBuy` ends through `close`
      // instead.
      return new Promise(() => {})
    }
    if (!this.chance(0.35)) return work()
    // Of 100 lost requests, about 50 are processed at once. With keys, about 35 of the others
    // arrive later and 15 never do. Without keys none is delayed, as the app couldn't cancel it.
    if (this.random.chance(0.5)) this.deliver([work])
    else if (this.hasKeys && this.random.chance(0.7)) this.delayed.push(work)
    throw LOST
  }
  /**
   * `splice` empties the queue first, so each delayed request is delivered once.
   */
  deliver(requests = this.delayed.splice(0)) {
    for (const work of requests) {
      try {
        work()
      } catch {
        // The app doesn't receive the response, so a refusal has no effect.
      }
    }
  }

  private takeMoney(order: Order, isByParent = false) {
    const { payer, thing, choice, waitingSince = 0 } = order
    // The choice doesn't matter for normal payments: if 3天 was charged without the user's
    // knowledge, a charge for 30天 is a bug, too.
    const forSameItem = (charges: Charge[]) => charges.filter((one) => one.payer === payer && one.thing === thing)
    // A parent can approve late, after other payments. Then only a second charge for the same choice is a bug.
    const isChargedTwice = isByParent
      ? forSameItem(this.charges.slice(waitingSince)).some((charge) => charge.choice === choice)
      : forSameItem(this.charges).some(({ isKnown }) => !isKnown)
    if (isChargedTwice) this.foundBug = `charged twice for ${thing} ${choice}`
    if (thing === 'questions') this.isUsedUp = false
    order.isPaid = true
    // A copy, so that `isKnown` belongs to the charge and not to the order.
    this.charges.push({ ...order })
  }
  /**
   * Simulates a payment on another phone. The user knows about it, so a later purchase of the same
   * item is no double charge.
   */
  payElsewhere() {
    const order = this.orders.findLast(({ isPaid, thing }) => !isPaid && thing !== 'coins')
    if (!order) return
    order.isPaid = true
    this.charges.push({ ...order, isKnown: true })
  }

  /** Creates an order, or finds an earlier one for the same purchase, and returns its id. */
  order = (payer: string, thing: string, choice: string) => this.send(() => this.orderFor(payer, thing, choice).id)
  private orderFor(payer: string, thing: string, choice: string): Order {
    const isSame = (one: Order) => one.payer === payer && one.thing === thing && one.choice === choice
    // A bill keeps its order even after payment, so paying it again is refused. For other things,
    // a paid order is never reused, and backends without keys create a new order each time.
    const known = this.orders.find((one) => isSame(one) && (thing === 'bill' || (this.hasKeys && !one.isPaid)))
    if (known) return known
    const order = { id: String(this.orders.length + 1), payer, thing, choice }
    this.orders.push(order)
    return order
  }
  private unpaid(id: string): Order {
    const order = this.orders.find((order) => order.id === id)!
    if (order.isPaid) throw refusal('订单已支付', { isPaid: true })
    return order
  }

  charge(key: string, work: () => PaymentResponse) {
    return this.send(() => {
      // Checked on delivery, not on sending, so that a delayed charge fails once the app has
      // cancelled it.
      if (this.hasKeys && this.closedKeys.has(key)) throw refusal('这次操作已取消')
      const response = work()
      this.responses.set(key, { response, at: Date.now() })
      return response
    })
  }
  payFromBalance(id: string, password?: string): PaymentResponse {
    const order = this.unpaid(id)
    // Wallet payments report a wrong password as a success with the refusal in `data`. Other
    // things throw it.
    const isPimzel = order.thing === 'wallet'
    if (password !== 'right') {
      if (isPimzel) return { code: 200, data: { code: '91004', msg: '支付密码错误' } }
      throw refusal('支付密码错误')
    }
    // Code 70001 says nothing about the money: it is taken in half of these cases, so the app must
    // treat the outcome as unclear.
    const isBroken = isPimzel && this.chance(0.1)
    if (!isBroken || this.random.chance(0.5)) this.takeMoney(order)
    return { code: 200, data: isPimzel ? { code: isBroken ? '70001' : '', msg: '' } : null, map: { order: id } }
  }
  orderAndPay(payer: string, thing: string, choice: string, password?: string) {
    return this.payFromBalance(this.orderFor(payer, thing, choice).id, password)
  }
  closeRequest(key: string) {
    return this.send(() => {
      if (!this.hasKeys) return undefined
      const processed = this.responses.get(key)
      // Responses are forgotten after a day. A paid request would then look unprocessed, which is
      // why `closeAttempt` doesn't ask about keys that old.
      if (processed && Date.now() - processed.at < DAY) return { isDone: true, response: processed.response }
      this.closedKeys.add(key)
      return { isDone: false }
    })
  }

  createBill = (id: string) =>
    this.send(() => {
      const bill = `bill ${this.bills.size + 1}`
      this.bills.set(bill, { order: this.unpaid(id) })
      return bill
    })
  closePayment(name: string) {
    return this.send(
      () => {
        const bill = this.bills.get(name)!
        // A payment that waits for a parent can't be closed, so the bill stays open.
        if (bill.order.waitingSince !== undefined) return bill.order.isPaid ? 'paid' : 'waiting'
        bill.isClosed = true
        return bill.isPaid ? 'paid' : 'unpaid'
      },
      { isLocal: true },
    )
  }
  async payInApp(provider: string, name: string) {
    const bill = this.bills.get(name)!
    const { order } = bill
    const pay = () => {
      // A repeated delivery of the same bill must not take money again.
      if (bill.isPaid) return
      if (order.isPaid || bill.isClosed) throw { errMsg: 'requestPayment:fail' }
      this.takeMoney(order)
      bill.isPaid = true
    }
    if (this.chance(0.05)) this.payElsewhere()
    if (this.chance(0.2)) throw { errMsg: 'requestPayment:fail cancel' }
    if (provider !== 'appleiap') return this.send(pay, { isLocal: true })
    // Keeps the first count if the user tries again. Charges made since then are the ones a late
    // approval is compared with.
    order.waitingSince ??= this.charges.length
    if (order.isPaid) return
    if (!this.chance(0.5)) return this.takeMoney(order)
    // The approval comes with a later delivery, while the app sees only a failure now. An order
    // that has been paid by then isn't charged again.
    this.delayed.push(() => order.isPaid || this.takeMoney(order, true))
    throw { errMsg: 'requestPayment:fail' }
  }
}
let backend: Backend

const THINGS = ['days', 'coins', 'offering', 'wallet', 'bill', 'questions'] as const
interface Scenario {
  payer: string
  thing: (typeof THINGS)[number]
  choice: string
  method: 'app' | 'balance'
  password: 'right' | 'wrong'
}

/** Buys something the way its mini-app does. */
function buy({ payer, thing, choice, method, password }: Scenario, showSuccess: (order: string) => unknown) {
  const isBill = thing === 'bill'
  const purchase: Purchase = { area: 'vq', thing, choice: isBill ? undefined : choice, label: choice, isBill }
  // Questions can be bought again once they are used up, even if an earlier purchase is known.
  if (thing === 'questions') purchase.isDue = async () => backend.isUsedUp
  // Here one request creates and pays the order. The order number stays empty until the response
  // names it in `map`.
  const isOneRequest = thing === 'offering' && method === 'balance'
  const makeOrder = async () => (isOneRequest ? '' : backend.order(payer, thing, isBill ? '' : choice))
  const provider = thing === 'coins' ? 'appleiap' : 'alipay'
  const charge = (order: string, key: string, enteredPassword?: string) =>
    backend.charge(key, () =>
      order
        ? backend.payFromBalance(order, enteredPassword)
        : backend.orderAndPay(payer, thing, choice, enteredPassword),
    )
  const methods: Record<Scenario['method'], Method<string>> = {
    app: { provider, loadPaymentData: backend.createBill },
    balance: { askPassword: async () => password, charge },
  }
  // Coins are sold only through the payment app, whatever method the scenario names.
  return payOnce(purchase, makeOrder, methods[thing === 'coins' ? 'app' : method], (order, response) =>
    showSuccess((response?.map as { order?: string } | undefined)?.order ?? order),
  )
}

/**
 * Returns whether the user has seen a success. Without one, the user may have been charged or not.
 */
async function tryToBuy(scenario: Scenario, random: ReturnType<typeof seededRandom>): Promise<boolean> {
  const { payer, thing, choice } = scenario
  storage.set('userid', { vqUserId: payer })
  const chargesSoFar = () => backend.charges.filter((charge) => charge.payer === payer && charge.thing === thing)
  // Payments that a dialog has mentioned during this try. A success for them may follow, although
  // they are already known.
  const idsInDialogs = new Set<string>()
  let foundBug = ''
  let hasSeenSuccess = false
  vi.mocked(confirm).mockImplementation(async ({ title, text, confirmText }) => {
    if (!loggedIn()) foundBug = `“${title}” covers the login page`
    const isUnclear = title === '支付结果不明'
    // A dialog about an earlier payment has to name a choice that was really charged. “支付结果不明”
    // claims nothing, so it can't be false, and it informs the user about all charges for the
    // item.
    const paid = chargesSoFar().filter(({ choice }) => isUnclear || text.includes(choice))
    if (!isUnclear && !paid.length) foundBug = `“${title}” for nothing: ${text}`
    // The dialog has told the user about these payments.
    for (const charge of paid) {
      charge.isKnown = true
      idsInDialogs.add(charge.id)
    }
    if (!backend.isReliable && random.chance(0.1)) return undefined
    // On a reliable connection the user always agrees, so that the final purchases can go through.
    return confirmText === '知道了' || backend.isReliable || random.chance(0.5)
  })
  async function showSuccess(order: string) {
    const paidOrders = chargesSoFar().map(({ id }) => id)
    if (!paidOrders.includes(order)) return (foundBug = `a success for the unpaid order ${order}`)
    // Some pages load data before they show the success, and the user may close the app in the meantime.
    if (!backend.isReliable && random.chance(0.1)) return new Promise(() => backend.close())
    if (!backend.isReliable && random.chance(0.05)) storage.remove('userid')
    // A success that appears after the logout doesn't count as seen, so the charge stays unknown.
    if (!loggedIn()) return
    const charge = chargesSoFar().find(({ id }) => id === order)!
    if (charge.isKnown && !idsInDialogs.has(order)) foundBug = `an old success for order ${order}`
    if (thing !== 'bill' && charge.choice !== choice) foundBug = `a success for ${charge.choice} instead of ${choice}`
    if (thing === 'questions' && backend.isUsedUp) foundBug = 'a success, but questions are still to be paid'
    charge.isKnown = true
    hasSeenSuccess = true
  }
  // Ends the try if the app closes, as `paying` may then stay pending forever.
  const appClosed = new Promise<void>((resolve) => (backend.close = resolve))
  const paying = buy(scenario, showSuccess).catch((error) => {
    // Refusals and connection failures are plain objects. A real `Error` is a defect in the
    // program or the simulation and fails the test.
    if (error instanceof Error) throw error
    if (!loggedIn() && !isReported(error)) foundBug = `${errorMessage(error)} covers the login page`
    // “settled” counts only if this user was really charged for the item.
    if (!isPaymentAppError(error) && toastOutcome(error) === 'settled') hasSeenSuccess = chargesSoFar().length > 0
  })
  await Promise.race([paying, appClosed])
  if (backend.foundBug || foundBug) throw new Error(backend.foundBug || foundBug)
  return hasSeenSuccess
}

// Only the date is faked. Promises and `setImmediate` have to run normally.
beforeAll(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterAll(() => void vi.useRealTimers())

/**
 * A failure names its seed. `SEED=17 ROUNDS=1` repeats round 17 alone.
 */
const { SEED = '1', ROUNDS = '3000' } = process.env
test('users are never charged twice by mistake, see no false success, and can always buy', async () => {
  for (let seed = Number(SEED); seed < Number(SEED) + Number(ROUNDS); seed++) {
    const random = seededRandom(seed)
    const steps: string[] = []
    backend = new Backend(random, random.chance(0.7))
    localStorage.clear()
    // Mocks store every call, so thousands of rounds would fill the memory.
    vi.clearAllMocks()
    await new Promise(setImmediate)
    try {
      for (let step = 0; step < 12; step++) {
        if (random.chance(0.2)) backend.deliver()
        // Two hours stay within the 24-hour lifetime of the keys, and the two days below exceed
        // it.
        if (random.chance(0.1)) vi.setSystemTime(Date.now() + 2 * HOUR)
        if (random.chance(0.1)) {
          // Delivers the delayed requests first, as none is delayed for days.
          backend.deliver()
          vi.setSystemTime(Date.now() + 2 * DAY)
        }
        if (random.chance(0.1)) backend.payElsewhere()
        if (random.chance(0.2)) backend.isUsedUp = true
        const scenario: Scenario = {
          payer: random.oneOf(['林', '林', '林', '苏']),
          thing: random.oneOf(THINGS),
          choice: random.oneOf(['3天', '30天']),
          method: random.oneOf(['app', 'balance']),
          password: random.oneOf(['right', 'right', 'wrong']),
        }
        steps.push(Object.values(scenario).join(' '))
        steps.push(String(await tryToBuy(scenario, random)))
      }
      // Requests that are still delayed have to arrive before the final purchases, which expect no
      // more surprises.
      backend.deliver()
      backend.isReliable = true
      for (const thing of THINGS) {
        const scenario: Scenario = { payer: '林', thing, choice: '3天', method: 'balance', password: 'right' }
        steps.push(`finally ${thing}`)
        // Allows five tries, as the first ones may end with the outcome of an earlier attempt.
        for (let tries = 0; !(await tryToBuy(scenario, random)); tries++)
          if (tries > 3) throw new Error(`Could not buy ${thing}`)
      }
    } catch (error) {
      throw new Error(`SEED=${seed}: ${(error as Error).message ?? JSON.stringify(error)}\n${steps.join('\n')}`, {
        cause: error,
      })
    }
  }
  // Failures are thrown as errors, so the test makes no `expect` assertions.
  expect.assertions(0)
})
