/*
 * Plays random sequences of actions on home service orders against the real routes and checks the
 * money after each step. The test keeps its own account of what everybody should own in
 * `expected`, which only `pay` changes, and compares it with the ledger. A deposit isn't booked
 * there but subtracted while the order is unfinished. The three users, their balances and the fake
 * clock are shared by all orders of a run, so an error in one order would also show in later ones.
 */
import { visitDays, type OrderState } from 'records/vq/demand'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { seededRandom } from '../../../test/random'
import { seededPerson } from '../../seed/people'
import { ledger } from '../../shared/money/ledger'
import { openBackends } from '../../testing'
import { companies, REPAIR } from '../companies'
import { UNLOCK_CENTS } from './master'
import { demandOrders } from './order'
import { DEPOSIT } from './payment'
import { providersOf } from './providers'

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
const finalStates: OrderState[] = ['ended', 'rated', 'cancelled']
/**
 * `SEED` selects the sequence of random choices and `ORDERS` its length. Run a failure again with
 * the same values to follow its steps.
 */
const { SEED = '1', ORDERS = '80' } = process.env

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  // The fake clock must be in place before the backends open. Timers set earlier would run in real
  // time, and `wait` couldn't advance them.
  vi.useFakeTimers({ now: new Date('2026-12-23T08:00:00Z') })
  backends = openBackends()
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

test('customers get their deposit back and pay only the agreed amount, whatever anybody does', async () => {
  const { chance, oneOf } = seededRandom(Number(SEED))
  const { balance, add } = ledger('vq')
  const logIn = async (position: number) => {
    const { id } = seededPerson(position)
    // The balance is far above the prices used here, so that payments don't fail for lack of
    // money.
    add(id, 1_000_000_000, '余额充值')
    const { request, order } = await backends.logIn(position)
    return { id, order, send: (path: string, data: object) => request('vqapp/' + path, data) }
  }
  type User = Awaited<ReturnType<typeof logIn>>
  const [customer, master, company] = [await logIn(1), await logIn(4), await logIn(6)]
  // A thousand orders take about a century.
  companies.change(companies.first({ personId: company.id, businessType: REPAIR })!.id, { listedUntil: Date.now() * 9 })
  // The order customer, master, company is also that of `expected` and `indexOf`, so the three
  // must change together.
  const balances = () => [customer, master, company].map(({ id }) => balance(id))
  /** What the users should have if no deposit is held. */
  const expected = balances()
  const indexOf = (personId: string) => [customer, master, company].findIndex(({ id }) => id === personId)
  async function pay(user: User, path: string, data: object, cents: number, receiver = '') {
    const method = { paytype: 'yue', paypassword: '202612', payType: 1, password: '202612' }
    // Refused payments are a normal outcome of random steps. They must leave the balances alone,
    // so `expected` changes only after a success.
    if ((await user.send(path, { ...data, ...method })).msg !== '支付成功') return
    expected[indexOf(user.id)] -= cents
    if (receiver) expected[indexOf(receiver)] += cents
  }
  const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)

  for (let count = 0; count < Number(ORDERS); count++) {
    const provider = oneOf([master, company])
    // The days come from the fake clock, which earlier orders have moved forward.
    const { day, slots } = oneOf(visitDays(Date.now()))
    const form = {
      name: '林知远',
      phone: '13800000001',
      address: '平江路128号',
      weidu: 31.3169,
      jingdu: 120.6353,
      xianc: provider === master ? '320508' : '330108',
      // Painting can take weeks, air conditioners can't.
      typeid: oneOf(['501', '301']),
      appointmentTime: `${day} ${oneOf(slots)}`,
    }
    const { data } = await customer.send('waiterOrder/createWaiterOrder', form)
    const id: string = data.orderid
    const ids = { orderId: id, orderid: id, worderid: id, woId: id }
    const current = () => demandOrders.get(id)!

    const cancel = () => customer.send('waiterOrder/deleteWaiterOrder', ids)
    // The amount and the receiver are read before the request is sent, so they are those of the
    // order as the customer sees it when paying.
    const payService = () => pay(customer, 'member/payWaiterOrder', ids, current().cents, current().providerPerson)
    const choosePayment = (user: User) =>
      user.send('member/offlinePaymentApplication', { ...ids, offlinePayment: oneOf([1, 2, 3]) })
    async function unlockNumber() {
      const order = { type: '1', params: { woId: id } }
      const { data: orderNumber } = await master.order('vqapp/enterOrder/createOrder', order)
      // Sometimes the order is cancelled or time passes between placing the purchase and paying
      // for it, so that the payment meets a changed order.
      if (chance(0.3)) await oneOf([cancel, () => wait(16 * MINUTE)])()
      await pay(master, 'enterOrder/payWaiterOrder', { orderNumber }, UNLOCK_CENTS)
    }
    const orderAgain = () =>
      customer.send('waiterOrder/createWaiterOrder', { ...form, paidOrder: oneOf([undefined, 'change', 'keep']) })
    // Actions are drawn without regard to the order's state. Many are therefore out of turn, and
    // the backend has to refuse them without moving money.
    const actions = {
      customer: [
        cancel,
        orderAgain,
        payService,
        () => choosePayment(customer),
        () => customer.send('waiterServiceEvaluate/save', { ...ids, score: 4 }),
      ],
      master: [
        () => master.send('waiterOrderJieDan/waiterjiedan', ids),
        unlockNumber,
        () => master.send('waiterOrder/deleteWaiterOrderShiFu', { ...ids, cancelType: oneOf([1, 2]) }),
        () => master.send('waiterOrderJieDan/wanChengDaiZhiFuZhuangTai', { ...ids, woRealmoney: 180 }),
        () => choosePayment(master),
      ],
      company: [
        () => company.send('maintain/acceptOrder', ids),
        () => company.send('maintain/returnOrder', ids),
        () => company.send('maintain/updOrder', { ...ids, woStatus: oneOf([2, 6]), woSendmoney: 240 }),
        () => choosePayment(company),
      ],
      time: [MINUTE, 16 * MINUTE, DAY, 8 * DAY].map((ms) => () => wait(ms)),
    }

    // The cost is given as 0 because the deposit isn't spent. The check below subtracts it as
    // `held` until the order reaches a final state.
    await pay(customer, 'member/fuwudingjin', ids, 0)
    // Later states are rarely reached by chance, so most orders begin there.
    const state = oneOf<OrderState>(['open', provider === master ? 'online' : 'accepted', 'serving', 'cash', 'billed'])
    const { id: providerId, isSpecial } = providersOf(provider.id)[0]
    // Writes the state directly instead of taking the usual steps. The provider's fields and the
    // price must be set along with it, as later actions rely on them.
    if (state !== 'open')
      demandOrders.change(id, { state, providerId, providerPerson: provider.id, isSpecial, cents: 9000 })
    const steps: string[] = [state]
    for (let step = 0; step < 20; step++) {
      // One step in ten lets time pass; the others belong to the customer or to the provider
      // chosen for this order.
      const who = chance(0.1) ? 'time' : oneOf(['customer', provider === master ? 'master' : 'company'] as const)
      const { state: before } = current()
      await oneOf<() => unknown>(actions[who])()
      const { state } = current()
      steps.push(`${who}: ${state}`)
      // A finished order may only stay as it is or become rated. It can't be reopened.
      if (finalStates.includes(before)) expect([before, 'rated'], steps.join('\n')).toContain(state)
      const [ofCustomer, ...others] = expected
      // For a fee of 9000, the customer is 2000 below `expected` before paying. Afterwards
      // `expected` has dropped by 9000 and nothing is held.
      const held = finalStates.includes(state) ? 0 : DEPOSIT
      expect(balances(), steps.join('\n')).toEqual([ofCustomer - held, ...others])
    }
    // No order may stay open forever. After 130 days it must have ended by itself or end with the
    // payment that follows.
    if (!finalStates.includes(current().state)) await wait(130 * DAY)
    await payService()
    expect(finalStates, steps.join('\n')).toContain(current().state)
  }
})
