/*
 * Tests memberships through the HTTP routes of a running backend: buying a grade with coins and
 * money, the order in which several grades run out, and the right to write to teachers. `buyer`
 * logs in a test user and bundles the calls that the tests share. The tests change coin balances
 * and memberships directly where going through a purchase would add nothing. The second one also
 * moves the clock and has to restore it at its end.
 */
import type { GradePrice } from 'contract/lnq/membership'
import { expect, test, vi } from 'vitest'
import { findPerson } from '../shared/request/people'
import { openBackends } from '../testing'
import { addMembership } from './membership'
import { coins } from './orders'

const { logIn, payOnPhone } = openBackends()

async function buyer(position: number) {
  const member = await logIn(position)
  const call = (path: string, data = {}) => member.request('lnqapi/' + path, data)
  const { userId } = (await call('user/getMyInfo')).data
  return {
    call,
    personId: findPerson(userId)!.id,
    grade: async () => (await call('vip/myVipInfo')).data?.gradeId,
    // Looks up the `costId` by its code and returns the order id, or undefined if the purchase was
    // refused, as there is no `data` then.
    async order(costCode: string, price: string) {
      const prices: GradePrice[] = (await call('vip/vipPrice')).data
      const { costId } = prices.find((one) => one.costCode === costCode)!
      return (await call('vip/buyVip', { costId, agree: true, price })).data?.order.orderId
    },
    pay: (orderId: string, payType: number) => call('order/pay', { orderId, payType }),
  }
}

test('coins pay their part only together with the rest', async () => {
  const { call, order, pay, grade, personId } = await buyer(13)
  // The price must equal the one shown, so "1" gives no order.
  expect(await order('GOLD_VIP_FEE', '1')).toBeUndefined()
  const orderId = await order('GOLD_VIP_FEE', '199.00')
  expect(await call('user/coinCount', { orderId })).toMatchObject({ code: 5000 })

  coins.add(personId, 500, 'test')
  // A coin is worth 10 cents: 500 coins cover 5000 of the 19900 cents, which leaves 14900.
  expect((await call('user/coinCount', { orderId })).data).toEqual({ coinNum: 500, rmb: '149.00' })
  // Type 4 pays in coins alone, and 500 coins aren't enough for that.
  expect(await pay(orderId, 4)).toMatchObject({ code: 5000 })
  const both = (await pay(orderId, 5)).data.alipayString
  // Spend the coins before the payment is confirmed, so that the payment fails.
  coins.take(personId, 100, 'test')
  // The bill was made out for 500 coins, but 400 are left, so taking them fails and the membership
  // isn't granted.
  expect((await payOnPhone(both).catch(() => ({ paid: false }))).paid).toBe(false)
  expect(await grade()).toBeUndefined()

  // Now 400 coins cover 4000 cents, and 15900 remain for the phone payment.
  expect(await payOnPhone((await pay(orderId, 6)).data.prepayId)).toMatchObject({ cents: 15900, paid: true })
  expect(await grade()).toBe(1)
  expect(coins.balance(personId)).toBe(0)
  expect((await call(`order/getById/${orderId}`)).data).toMatchObject({ status: 2 })
  // Another user can't read the order.
  expect(await (await buyer(4)).call(`order/getById/${orderId}`)).toMatchObject({ code: 500 })
})

test('a higher grade runs first, and the rest of the lower one follows', async () => {
  const { order, pay, grade } = await buyer(4)
  for (const [costCode, price] of [
    ['GOLD_VIP_FEE', '199.00'],
    ['DIAMOND_VIP_FEE', '899.00'],
  ] as const)
    await payOnPhone((await pay(await order(costCode, price), 1)).data.alipayString)
  expect(await grade()).toBe(3)
  const now = Date.now()
  // After 366 days the 365 days of grade 3 are used up, and one day of grade 1 as well, so 364
  // days of it are left.
  vi.setSystemTime(now + 366 * 86_400_000)
  expect(await grade()).toBe(1)
  // Both years together last 730 days, so nothing is left after 731.
  vi.setSystemTime(now + 731 * 86_400_000)
  expect(await grade()).toBeUndefined()
  vi.useRealTimers()
})

test('users only get a random teacher to whom they may write', async () => {
  const { call, personId } = await buyer(20)
  const randomTeacher = async () => (await call('teacher/randomTeacher')).data
  addMembership(personId, 1)
  expect(await randomTeacher()).toEqual([])
  addMembership(personId, 2)
  // The teacher is drawn at random, so a single draw could be a permitted one by chance.
  for (let time = 0; time < 10; time++) {
    const { userId: recvId } = await randomTeacher()
    const message = { tmpId: `question ${time}`, recvId, content: '我们合适吗？', type: 0 }
    expect((await call('message/private/send', message)).code).toBe(200)
  }
})
