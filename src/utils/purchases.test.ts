import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { actionSheet, confirm } from '@/platform/dialogs'
import { storage } from '@/platform/storage'
import type { Numbers } from './client'
import { explain, isFromApp, orderOnce, payOnce, settledBy, spendOnce, UNCLEAR, type Way } from './purchases'
import { dice } from '../../test/dice'

vi.mock('@/platform/dialogs', () => ({
  toast: vi.fn(),
  hideLoading: vi.fn(),
  actionSheet: vi.fn(),
  confirm: vi.fn(),
}))
vi.mock('@/platform/payment', () => ({
  fateOf: (bill: string, number: string) => town.fateOf(bill, number),
  requestPayment: (provider: string, bill: string, number: string) => town.payInApp(provider, bill, number),
}))

const LOST = { errMsg: 'request:fail' }
const refuse = (msg: string): never => {
  throw { code: 500, msg }
}
interface Order {
  id: string
  payer: string
  thing: string
  terms: string
  isPaid?: boolean
  waits?: boolean
}
/** What was taken from somebody, and whether they know: from their balance, or since they have read so. */
interface Taken {
  payer: string
  thing: string
  terms: string
  known?: 'seen' | 'read'
}

/**
 * A backend with payment apps, behind a line that loses answers and brings calls late. `knowsNumbers`: it does a call once by
 * its number, and never does one that was closed. Others have words of their own for an order that is paid.
 */
class Town {
  readonly taken: Taken[] = []
  private readonly orders: Order[] = []
  private readonly done = new Map<string, unknown>()
  private readonly closed = new Set<string>()
  private late: (() => unknown)[] = []
  isCalm = false
  fault = ''
  /** Hears that the app was closed in the middle of all. */
  left = () => {}

  constructor(
    private readonly luck: ReturnType<typeof dice>,
    readonly knowsNumbers: boolean,
  ) {}

  private take({ payer, thing, terms }: Taken) {
    const unread = this.taken.filter((one) => one.payer === payer && one.thing === thing && !one.known)
    if (unread.length) this.fault = `${payer} pays twice for ${thing}: ${terms}`
    this.taken.push({ payer, thing, terms })
  }
  private leave(): Promise<never> {
    this.left()
    return new Promise(() => {})
  }
  private async travel<T>(work: () => T): Promise<T> {
    const { luck, isCalm, knowsNumbers } = this
    if (!isCalm && luck.chance(0.02)) return this.leave()
    if (isCalm || luck.chance(0.6)) return work()
    if (luck.chance(0.5)) this.arrive([work])
    else if (knowsNumbers && luck.chance(0.8)) this.late.push(work)
    throw LOST
  }
  call<T>({ number = '', closes = '' }: Numbers, work: () => T): Promise<T> {
    if (!this.knowsNumbers) return this.travel(work)
    return this.travel(() => {
      if (closes) this.closed.add(closes)
      if (this.done.has(number)) return this.done.get(number) as T
      if (this.closed.has(number)) refuse('这次操作已取消')
      const answer = work()
      if (number) this.done.set(number, answer)
      return answer
    })
  }
  /** The line brings what it had kept. */
  arrive(late = this.late.splice(0)) {
    for (const work of late) {
      try {
        work()
      } catch {
        // Nobody hears the refusal.
      }
    }
  }

  /** A backend that knows numbers gives the order that it has for just the same, as long as that isn't paid. */
  order(payer: string, thing: string, terms: string): Order {
    const isSame = (one: Order) => one.payer === payer && one.thing === thing && one.terms === terms && !one.isPaid
    const known = this.knowsNumbers && this.orders.find(isSame)
    if (known) return known
    this.orders.push({ id: String(this.orders.length + 1), payer, thing, terms })
    return this.orders.at(-1)!
  }
  private unpaid(id: string): Order {
    const order = this.orders.find((order) => order.id === id)!
    if (order.isPaid) refuse(this.knowsNumbers ? '订单已支付' : this.luck.among(['订单已经支付', '订单状态异常']))
    return order
  }
  billFor = (id: string) => `bill ${this.unpaid(id).id}`
  payFromPurse(id: string, password?: string) {
    const order = this.unpaid(id)
    if (password !== 'right') refuse('支付密码错误')
    this.take(order)
    order.isPaid = true
  }
  spend(payer: string, thing: string, terms: string, password?: string): string {
    if (password !== 'right') refuse('支付密码错误')
    const order = this.order(payer, thing, terms)
    this.payFromPurse(order.id, password)
    return order.id
  }

  private billed = (bill: string) => this.orders.find(({ id }) => `bill ${id}` === bill)!
  async fateOf(bill: string, number: string) {
    const order = this.billed(bill)
    return this.travel(() => {
      if (!order.waits) this.closed.add(number)
      return order.isPaid ? 'paid' : order.waits ? 'waiting' : 'unpaid'
    })
  }
  async payInApp(provider: string, bill: string, number: string) {
    const { luck, isCalm } = this
    const order = this.billed(bill)
    const charge = () => {
      if (order.isPaid || this.closed.has(number)) return
      this.take(order)
      order.isPaid = true
    }
    if (!isCalm && luck.chance(0.2)) throw { errMsg: 'requestPayment:fail cancel' }
    // A parent agrees when they like, whatever has been bought meanwhile.
    order.waits = provider === 'appleiap'
    if (order.waits && !isCalm && luck.chance(0.5)) {
      this.late.push(() => {
        if (!order.isPaid) this.taken.push({ ...order })
        order.isPaid = true
      })
      throw { errMsg: 'requestPayment:fail' }
    }
    if (order.waits) {
      charge()
      if (!isCalm && luck.chance(0.3)) throw LOST
      return
    }
    // Who closes the app there may have paid all the same.
    if (!isCalm && luck.chance(0.1)) {
      this.late.push(charge)
      return this.leave()
    }
    await this.travel(charge)
    if (!order.isPaid) throw { errMsg: 'requestPayment:fail' }
  }
}
let town: Town

const THINGS = ['till', 'coins', 'shop', 'wallet'] as const
interface Wish {
  payer: string
  thing: (typeof THINGS)[number]
  terms: string
  way: 'app' | 'purse'
  password: 'right' | 'wrong'
}
/**
 * As pages pay: at a till; for coins, which only Apple sells; in a shop that orders and takes with one call; and into a
 * wallet, where nothing is ordered before.
 */
async function buy({ payer, thing, terms, way, password }: Wish): Promise<void> {
  storage.set('userid', { vqUserId: payer })
  const wish = { area: 'vq', thing, terms: { terms }, words: terms } as const
  const askPassword = async () => password
  const app = { provider: thing === 'coins' ? 'appleiap' : 'alipay' } as const
  if (thing === 'till' || thing === 'coins') {
    const ask = (id: string, numbers: Numbers) => town.call(numbers, () => town.billFor(id))
    const make = () => town.call({}, () => town.order(payer, thing, terms).id)
    const id = await orderOnce({ ...wish, make, ask })
    const order = { area: 'vq', thing: id, ask } as const
    // Who stands at the till taps again there, and looks at what they type.
    const pay = (way: Way) =>
      payOnce(order, way).catch((failure) => {
        if (failure instanceof Error || settledBy(failure)) throw failure
        return payOnce(order, { ...way, askPassword: async () => 'right' })
      })
    if (way === 'app' || thing === 'coins') return pay({ ...app, charge: (numbers) => ask(id, numbers) })
    const charge = async (numbers: Numbers, digits?: string) => {
      await town.call(numbers, () => town.payFromPurse(id, digits))
      return ''
    }
    return pay({ askPassword, charge })
  }
  if (thing === 'wallet') {
    const charge = (numbers: Numbers) => town.call(numbers, () => town.billFor(town.order(payer, thing, terms).id))
    return payOnce(wish, { ...app, charge })
  }
  const again = async (said: string, numbers: Numbers) => {
    if (!town.knowsNumbers) throw UNCLEAR
    return town.call(numbers, () => town.spend(payer, thing, said))
  }
  if (way === 'app') {
    const make = () => town.call({}, () => town.order(payer, thing, terms).id)
    const id = await orderOnce({ ...wish, make, again })
    return payOnce({ ...wish, again }, { ...app, charge: async () => `bill ${id}` })
  }
  const send = (numbers: Numbers, digits?: string) => town.call(numbers, () => town.spend(payer, thing, terms, digits))
  await spendOnce({ ...wish, said: terms, askPassword, again, send })
}

/** What somebody reads at the end is known to them. Nothing reads as a success that wasn't paid. */
async function live(wish: Wish, luck: ReturnType<typeof dice>): Promise<boolean> {
  const { payer, thing, terms } = wish
  /** Of which they haven't read, first what they don't know of at all. */
  const own = () =>
    town.taken
      .filter((one) => one.payer === payer && one.thing === thing && one.known !== 'read')
      .sort((one, two) => Number(Boolean(one.known)) - Number(Boolean(two.known)))
  vi.mocked(actionSheet).mockImplementation(async (_items, more) => {
    const paid = own().find((one) => more!.note!.includes(one.terms))
    if (!paid || paid.terms === terms) throw new Error(`Asked about ${more!.note} in vain`)
    const isWanted = town.isCalm || luck.chance(0.5)
    // Who hasn't chosen is asked again.
    if (isWanted) paid.known = 'read'
    return isWanted ? 0 : -1
  })
  vi.mocked(confirm).mockImplementation(async ({ title }) => {
    const isWanted = town.isCalm || luck.chance(0.5)
    // Who pays without knowing has looked at their balance.
    if (isWanted && title === '支付结果不明') own().forEach((one) => (one.known = 'seen'))
    else if (isWanted) own().find((one) => one.terms === terms)!.known = 'read'
    return isWanted
  })
  const left = new Promise<string>((resolve) => (town.left = () => resolve('left')))
  const bought = buy(wish).then(
    () => 'paid',
    (failure) => {
      if (failure instanceof Error) throw failure
      return isFromApp(failure) ? 'failed' : explain(failure)
    },
  )
  const outcome = await Promise.race([bought, left])
  if (town.fault) throw new Error(town.fault)
  if (outcome !== 'paid') return false
  const paid = own().find((one) => one.terms === terms)
  if (!paid) throw new Error(`${payer} reads that ${thing} is paid: ${terms}`)
  paid.known = 'read'
  return true
}

beforeAll(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterAll(() => void vi.useRealTimers())

const { SEED = '1', WALKS = '3000' } = process.env
test('whatever gets lost, comes late or changes: nobody pays twice unasked, nothing unpaid is a success, all can be had', async () => {
  for (let seed = Number(SEED); seed < Number(SEED) + Number(WALKS); seed++) {
    const luck = dice(seed)
    const steps: string[] = []
    town = new Town(luck, luck.chance(0.7))
    localStorage.clear()
    // Mocks and the window remember each call until somebody rests.
    vi.clearAllMocks()
    await new Promise(setImmediate)
    try {
      for (let step = 0; step < 12; step++) {
        if (luck.chance(0.2)) town.arrive()
        if (luck.chance(0.1)) vi.setSystemTime(Date.now() + 2 * 3600_000)
        const wish: Wish = {
          payer: luck.among(['林', '林', '林', '苏']),
          thing: luck.among(THINGS),
          terms: luck.among(['3天', '30天']),
          way: luck.among(['app', 'purse']),
          password: luck.among(['right', 'right', 'wrong']),
        }
        steps.push(Object.values(wish).join(' '))
        steps.push(String(await live(wish, luck)))
      }
      town.arrive()
      town.isCalm = true
      for (const thing of THINGS) {
        const wish: Wish = { payer: '林', thing, terms: '3天', way: 'purse', password: 'right' }
        steps.push(`at last ${thing}`)
        const before = town.taken.length
        for (let tries = 0; !(await live(wish, luck)); tries++) if (tries > 3) throw new Error(`No way to ${thing}`)
        steps.push(String(town.taken.length - before))
      }
    } catch (failure) {
      throw new Error(`SEED=${seed}: ${(failure as Error).message ?? JSON.stringify(failure)}\n${steps.join('\n')}`, {
        cause: failure,
      })
    }
  }
  expect.assertions(0)
})
