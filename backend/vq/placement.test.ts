/*
 * Checks when a top place can be bought, using the order and payment routes rather than calling
 * the rules directly. Each test sets the period in which a position or service is shown, then buys
 * through `buyer`, whose result is the refusal text or undefined after payment. Paid days stay
 * booked within a test, so the order of the purchases matters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { seededPerson } from '../seed/people'
import { DAY } from '../shared/time/paid-periods'
import { openBackends } from '../testing'
import { companies } from './companies'
import { positions } from './positions'
import { houseServices } from './services'

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  // Only `Date` is faked, so real timers keep running for the requests. The clock is set before
  // the backends open, and it stands at 10:00 in UTC+8.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-23T02:00:00Z') })
  backends = openBackends()
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

const midnight = (day: string) => Date.parse(`${day}T00:00:00+08:00`)

async function buyer(position: number, type: string, item: object) {
  const { request, order } = await backends.logIn(position)
  /** Returns the refusal, or nothing if the days are paid. */
  return async (days: number, startTime = '') => {
    // An empty start time stays empty instead of becoming ' 00:00:00'.
    const params = { ...item, days, startTime: startTime && `${startTime} 00:00:00` }
    const { data: orderNumber, msg } = await order('vqapp/enterOrder/createOrder', { type, params })
    if (!orderNumber) return msg
    const { data } = await request('vqapp/enterOrder/payWaiterOrder', { payType: '3', orderNumber })
    expect((await backends.payOnPhone(data)).paid).toBe(true)
  }
}

test('a position can only be pinned on days on which it is shown', async () => {
  const { id } = positions.first({ personId: seededPerson(3).id })!
  // The position is shown from the 2nd to the last millisecond of the 11th. A start on the 10th
  // therefore leaves two days, and one on the 12th leaves none.
  positions.change(id, { startsAt: midnight('2027-01-02'), endsAt: midnight('2027-01-12') - 1 })
  const pin = await buyer(3, '3', { zwId: id })
  expect(await pin(3)).toBe('该职位2027-01-02才开始展示，请预约置顶日期')
  expect(await pin(3, '2027-01-10')).toBe('该内容届时只展示2天，请减少置顶天数')
  expect(await pin(3, '2027-01-12')).toBe('该内容届时展示不足1天，请选择其他日期')
  expect(await pin(3, '2027-01-09')).toBeUndefined()
  // The booked days would move beyond the last day of the position.
  expect(await pin(3, '2027-01-07')).toBe('已预约的置顶会顺延到展示结束之后，请选择其他日期')
  // Seven days from the 2nd end with the 8th, just before the booking on the 9th, so nothing has
  // to move.
  expect(await pin(7, '2027-01-02')).toBeUndefined()
})

test('a service can only be pinned while its company is listed', async () => {
  const { id: fwId, cid } = houseServices.first({ personId: seededPerson(6).id })!
  const pin = await buyer(6, '4', { fwId })
  companies.change(cid, { listedUntil: Date.now() - 1 })
  expect(await pin(1)).toBe('该内容届时展示不足1天，请先续费')
  companies.change(cid, { listedUntil: Date.now() + 5 * DAY })
  expect(await pin(3)).toBeUndefined()
  // Three of the five listed days are already pinned, which leaves two.
  expect(await pin(3)).toBe('该内容届时只展示2天，请减少置顶天数')
})
