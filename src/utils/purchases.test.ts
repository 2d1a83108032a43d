import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { errorMessage, isReported } from '@/common/responses'
import { confirm } from '@/platform/dialogs'
import { storage } from '@/platform/storage'
import { isPaymentAppError, payOnce, toastOutcome, type Method, type PaymentResponse, type Purchase } from './purchases'
import { dice } from '../../test/dice'

vi.mock('@/platform/dialogs', () => ({ toast: vi.fn(), hideLoading: vi.fn(), confirm: vi.fn() }))
vi.mock('@/platform/payment', () => ({
  closeBill: (bill: string) => backend.closeBill(bill),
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
  /** The number of charges when Apple began to wait for a parent. */
  waitingSince?: number
}
/** A completed payment. `isKnown`: the user has read about it, or seen it in the balance. */
interface Charge extends Order {
  isKnown?: boolean
}

/** Simulates a backend with payment apps, on a connection that loses responses and delivers requests late. */
class Backend {
  readonly charges: Charge[] = []
  private readonly orders: Order[] = []
  private readonly bills = new Map<string, { order: Order; isPaid?: boolean; isClosed?: boolean }>()
  private readonly responses = new Map<string, { response: PaymentResponse; at: number }>()
  private readonly closed = new Set<string>()
  private late: (() => unknown)[] = []
  /** Whether the user has used up the paid questions and has to pay for new ones. */
  isUsedUp = false
  /** Turns off all faults. */
  isCalm = false
  fault = ''
  /** Called when the user closes the app. */
  close = () => {}

  constructor(
    private readonly luck: ReturnType<typeof dice>,
    private readonly hasKeys: boolean,
  ) {}

  private chance(part: number) {
    return !this.isCalm && this.luck.chance(part)
  }
  private async send<T>(work: () => T, { isLocal = false } = {}): Promise<T> {
    if (!isLocal && this.chance(0.02)) storage.remove('userid')
    if (!isLocal && !loggedIn()) throw { code: 401, msg: '请先登录' }
    if (this.chance(0.03)) {
      if (this.luck.chance(0.5)) this.deliver([work])
      this.close()
      return new Promise(() => {})
    }
    if (!this.chance(0.35)) return work()
    if (this.luck.chance(0.5)) this.deliver([work])
    else if (this.hasKeys && this.luck.chance(0.7)) this.late.push(work)
    throw LOST
  }
  deliver(late = this.late.splice(0)) {
    for (const work of late) {
      try {
        work()
      } catch {
        // The app doesn't receive the response, so a refusal has no effect.
      }
    }
  }

  private take(order: Order, isByParent = false) {
    const { payer, thing, choice, waitingSince = 0 } = order
    const same = (charges: Charge[]) => charges.filter((one) => one.payer === payer && one.thing === thing)
    // A parent can approve a payment late, after other payments. Only a second charge for the same choice is a fault.
    const isTwice = isByParent
      ? same(this.charges.slice(waitingSince)).some((charge) => charge.choice === choice)
      : same(this.charges).some(({ isKnown }) => !isKnown)
    if (isTwice) this.fault = `charged twice for ${thing} ${choice}`
    if (thing === 'questions') this.isUsedUp = false
    order.isPaid = true
    this.charges.push({ ...order })
  }
  /** Pays one of the user's orders on another phone, which shows the success. */
  payElsewhere() {
    const order = this.orders.findLast(({ isPaid, thing }) => !isPaid && thing !== 'coins')
    if (!order) return
    order.isPaid = true
    this.charges.push({ ...order, isKnown: true })
  }

  /** Returns the existing unpaid order for the same purchase, for example from another phone. */
  order = (payer: string, thing: string, choice: string) => this.send(() => this.orderFor(payer, thing, choice).id)
  private orderFor(payer: string, thing: string, choice: string): Order {
    const isSame = (one: Order) => one.payer === payer && one.thing === thing && one.choice === choice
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
      if (this.hasKeys && this.closed.has(key)) throw refusal('这次操作已取消')
      const response = work()
      this.responses.set(key, { response, at: Date.now() })
      return response
    })
  }
  payFromBalance(id: string, password?: string): PaymentResponse {
    const order = this.unpaid(id)
    const isPimzel = order.thing === 'wallet'
    if (password !== 'right') {
      if (isPimzel) return { code: 200, data: { code: '91004', msg: '支付密码错误' } }
      throw refusal('支付密码错误')
    }
    const isBroken = isPimzel && this.chance(0.1)
    if (!isBroken || this.luck.chance(0.5)) this.take(order)
    return { code: 200, data: isPimzel ? { code: isBroken ? '70001' : '', msg: '' } : null, map: { order: id } }
  }
  orderAndPay(payer: string, thing: string, choice: string, password?: string) {
    return this.payFromBalance(this.orderFor(payer, thing, choice).id, password)
  }
  closeRequest(key: string) {
    return this.send(() => {
      if (!this.hasKeys) return undefined
      const done = this.responses.get(key)
      if (done && Date.now() - done.at < DAY) return { isDone: true, response: done.response }
      this.closed.add(key)
      return { isDone: false }
    })
  }

  bill = (id: string) =>
    this.send(() => {
      const bill = `bill ${this.bills.size + 1}`
      this.bills.set(bill, { order: this.unpaid(id) })
      return bill
    })
  closeBill(name: string) {
    return this.send(
      () => {
        const bill = this.bills.get(name)!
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
      if (bill.isPaid) return
      if (order.isPaid || bill.isClosed) throw { errMsg: 'requestPayment:fail' }
      this.take(order)
      bill.isPaid = true
    }
    if (this.chance(0.05)) this.payElsewhere()
    if (this.chance(0.2)) throw { errMsg: 'requestPayment:fail cancel' }
    if (provider !== 'appleiap') return this.send(pay, { isLocal: true })
    order.waitingSince ??= this.charges.length
    if (order.isPaid) return
    if (!this.chance(0.5)) return this.take(order)
    this.late.push(() => order.isPaid || this.take(order, true))
    throw { errMsg: 'requestPayment:fail' }
  }
}
let backend: Backend

const THINGS = ['days', 'coins', 'offering', 'wallet', 'bill', 'questions'] as const
interface Wish {
  payer: string
  thing: (typeof THINGS)[number]
  choice: string
  method: 'app' | 'balance'
  password: 'right' | 'wrong'
}

/**
 * Buys something as its mini-app does: coins only from Apple, offerings with a single request, and questions only if
 * none are left.
 */
function buy({ payer, thing, choice, method, password }: Wish, showSuccess: (order: string) => unknown) {
  const isBill = thing === 'bill'
  const purchase: Purchase = { area: 'vq', thing, choice: isBill ? undefined : choice, label: choice, isBill }
  if (thing === 'questions') purchase.isDue = async () => backend.isUsedUp
  const isOneRequest = thing === 'offering' && method === 'balance'
  const makeOrder = async () => (isOneRequest ? '' : backend.order(payer, thing, isBill ? '' : choice))
  const provider = thing === 'coins' ? 'appleiap' : 'alipay'
  const charge = (order: string, key: string, digits?: string) =>
    backend.charge(key, () =>
      order ? backend.payFromBalance(order, digits) : backend.orderAndPay(payer, thing, choice, digits),
    )
  const methods: Record<Wish['method'], Method<string>> = {
    app: { provider, loadBill: backend.bill },
    balance: { askPassword: async () => password, charge },
  }
  return payOnce(purchase, makeOrder, methods[thing === 'coins' ? 'app' : method], (order, response) =>
    showSuccess((response?.map as { order?: string } | undefined)?.order ?? order),
  )
}

/** Tries to buy something. Returns whether a success was shown. */
async function live(purchase: Wish, luck: ReturnType<typeof dice>): Promise<boolean> {
  const { payer, thing, choice } = purchase
  storage.set('userid', { vqUserId: payer })
  const own = () => backend.charges.filter((charge) => charge.payer === payer && charge.thing === thing)
  const told = new Set<string>()
  let fault = ''
  let isRead = false
  vi.mocked(confirm).mockImplementation(async ({ title, text, confirmText }) => {
    if (!loggedIn()) fault = `“${title}” covers the login page`
    const isUnclear = title === '支付结果不明'
    const paid = own().filter(({ choice }) => isUnclear || text.includes(choice))
    if (!isUnclear && !paid.length) fault = `“${title}” for nothing: ${text}`
    // The dialog names these payments or asks to check the balance, so the user knows about them now.
    for (const charge of paid) {
      charge.isKnown = true
      told.add(charge.id)
    }
    if (!backend.isCalm && luck.chance(0.1)) return undefined
    return confirmText === '知道了' || backend.isCalm || luck.chance(0.5)
  })
  async function showSuccess(order: string) {
    const known = own().map(({ id }) => id)
    if (!known.includes(order)) return (fault = `a success for the unpaid order ${order}`)
    // Some pages load data before they show the success, and the user may close the app in the meantime.
    if (!backend.isCalm && luck.chance(0.1)) return new Promise(() => backend.close())
    if (!backend.isCalm && luck.chance(0.05)) storage.remove('userid')
    if (!loggedIn()) return
    const charge = own().find(({ id }) => id === order)!
    if (charge.isKnown && !told.has(order)) fault = `an old success for order ${order}`
    if (thing !== 'bill' && charge.choice !== choice) fault = `a success for ${charge.choice} instead of ${choice}`
    if (thing === 'questions' && backend.isUsedUp) fault = 'a success, but questions are still to be paid'
    charge.isKnown = true
    isRead = true
  }
  const closed = new Promise<void>((resolve) => (backend.close = resolve))
  const paying = buy(purchase, showSuccess).catch((error) => {
    if (error instanceof Error) throw error
    if (!loggedIn() && !isReported(error)) fault = `${errorMessage(error)} covers the login page`
    if (!isPaymentAppError(error) && toastOutcome(error) === 'settled') isRead = own().length > 0
  })
  await Promise.race([paying, closed])
  if (backend.fault || fault) throw new Error(backend.fault || fault)
  return isRead
}

beforeAll(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterAll(() => void vi.useRealTimers())

const { SEED = '1', WALKS = '3000' } = process.env
test('users are never charged twice unless they choose so, read no false success, and can always buy', async () => {
  for (let seed = Number(SEED); seed < Number(SEED) + Number(WALKS); seed++) {
    const luck = dice(seed)
    const steps: string[] = []
    backend = new Backend(luck, luck.chance(0.7))
    localStorage.clear()
    // Mocks store every call, so thousands of rounds would fill the memory.
    vi.clearAllMocks()
    await new Promise(setImmediate)
    try {
      for (let step = 0; step < 12; step++) {
        if (luck.chance(0.2)) backend.deliver()
        if (luck.chance(0.1)) vi.setSystemTime(Date.now() + 2 * HOUR)
        if (luck.chance(0.1)) {
          // No request is delayed for days, so the late ones arrive first.
          backend.deliver()
          vi.setSystemTime(Date.now() + 2 * DAY)
        }
        if (luck.chance(0.1)) backend.payElsewhere()
        if (luck.chance(0.2)) backend.isUsedUp = true
        const purchase: Wish = {
          payer: luck.among(['林', '林', '林', '苏']),
          thing: luck.among(THINGS),
          choice: luck.among(['3天', '30天']),
          method: luck.among(['app', 'balance']),
          password: luck.among(['right', 'right', 'wrong']),
        }
        steps.push(Object.values(purchase).join(' '))
        steps.push(String(await live(purchase, luck)))
      }
      backend.deliver()
      backend.isCalm = true
      for (const thing of THINGS) {
        const purchase: Wish = { payer: '林', thing, choice: '3天', method: 'balance', password: 'right' }
        steps.push(`finally ${thing}`)
        for (let tries = 0; !(await live(purchase, luck)); tries++)
          if (tries > 3) throw new Error(`No way to buy ${thing}`)
      }
    } catch (error) {
      throw new Error(`SEED=${seed}: ${(error as Error).message ?? JSON.stringify(error)}\n${steps.join('\n')}`, {
        cause: error,
      })
    }
  }
  expect.assertions(0)
})
