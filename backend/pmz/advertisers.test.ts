/*
 * Checks the approval of advertisers and the issue of invoices through the routes of a backend, as
 * different logged-in people. Requests that need a review are sent first, then the faked clock is
 * moved by `REVIEW`, and the stored record is read again to see the decision. A second person
 * shows that records stay with their owner, whatever ids a request contains.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { addPaper } from '../shared/request/papers'
import { seededPerson } from '../seed/people'
import { openBackends } from '../testing'

let backends: ReturnType<typeof openBackends>
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  backends = openBackends()
})
afterEach(() => {
  backends.app.close()
  vi.useRealTimers()
})

/**
 * Moving the clock by this many ms is enough for a waiting review to be decided.
 */
const REVIEW = 60_000
/**
 * Registers three pictures as uploads of this person. The position is part of the address, so two
 * people never share a picture.
 */
const licencesOf = (position: number) =>
  ['a', 'b', 'c'].map((name) => {
    const address = `/uploads/papers/${name.repeat(30)}${String(position).padStart(2, '0')}.jpg`
    addPaper(address, seededPerson(position))
    return address
  })
async function caller(position: number) {
  const { request, map } = await backends.logIn(position)
  return {
    call: (path: string, data: object | string = {}) => request('pmz/' + path, data as object),
    id: map.pmzUserId,
  }
}
/**
 * `site` is left empty on purpose: the answer must contain the names that belong to the codes in
 * `area`.
 */
const company = {
  enterpriseName: '苏记绘本馆',
  name: '苏记',
  advType: '102',
  site: '',
  area: '320000,320500,320505',
  phone: '12800000002',
  email: 'su@example.cn',
}

/**
 * The invoice picture contains this text in percent-encoded form, so the tests look for a part of
 * it instead of the whole value.
 */
const PAYMENT_RECORD = expect.stringContaining(encodeURIComponent('付款记录'))

test('a company is approved with three licences, and only its owner can change it', async () => {
  const [su, other] = [await caller(2), await caller(4)]
  const [first, second, third] = licencesOf(2)
  const apply = (zizhi: string) => su.call('pmzAdvertiserEnter/save', { ...company, zizhi, mid: su.id })
  expect((await apply([first, second].join())).message).toContain('至少三张')
  // The third picture was uploaded by someone else and doesn't count, which leaves two.
  expect((await apply([first, second, licencesOf(4)[0]].join())).message).toContain('至少三张')
  const zizhi = [first, second, third].join()
  expect((await apply(zizhi)).code).toBe('200')
  const record = async () => (await su.call('pmzAdvertiserEnter/selectList', { mid: su.id })).data[0]
  const { id } = await record()
  expect(await record()).toMatchObject({ auditType: 0, site: '江苏省-苏州市-虎丘区', area: company.area, zizhi })
  const change = { ...company, id, zizhi, name: '改了', auditType: 0 }
  // Naming the owner's id in the request doesn't help, as the login decides who is asking.
  expect((await other.call('pmzAdvertiserEnter/update', { ...change, userId: su.id })).code).toBe(500)
  // The application can still be corrected while it waits, and the review then approves the
  // corrected name.
  expect((await su.call('pmzAdvertiserEnter/update', { ...change, userId: su.id })).code).toBe('200')
  await vi.advanceTimersByTimeAsync(REVIEW)
  expect(await record()).toMatchObject({ auditType: 1, name: '改了', balance: '0.00' })
  expect((await other.call('pmzAdvertiserEnter/selectList', { mid: su.id })).data).toEqual([])
})

test('an invoice needs a proven payment; otherwise it is refused immediately', async () => {
  const { call, id: userId } = await caller(2)
  const request = { type: 1, status: '2', userId, title: '苏记绘本馆', taxNumber: '' }
  expect((await call('pmzInvoice/save', request)).message).toBe('请填写税号')
  // Type 2 gets past the check of the tax number and fails at the missing proof of payment.
  expect((await call('pmzInvoice/save', { ...request, type: 2 })).message).toBe('请上传付费凭证')
  const [payImg] = licencesOf(2)
  await call('pmzInvoice/save', { ...request, title: '苏婉清', taxNumber: '91320505MA1XK3Q27T', payImg })
  const list = async () => (await call('pmzInvoice/list')).data
  // Status 2 means waiting here, with no picture yet; after the review it is 1.
  expect(await list()).toMatchObject([{ status: 2, invoiceImg: '' }])
  await vi.advanceTimersByTimeAsync(REVIEW)
  expect(await list()).toMatchObject([{ status: 1, title: '苏婉清', invoiceImg: PAYMENT_RECORD }])
})

test('an invoice for a shop order is only visible to the user, and issued again after a correction', async () => {
  const [su, other] = [await caller(2), await caller(4)]
  const invoice = { type: 1, title: '苏记绘本馆', consigneeNumber: '91320505MA1XK3Q27T', shopOrderId: '77' }
  const found = async ({ call }: typeof su) =>
    (await call('pmzShopOrderInvoice/selectList', { shopOrderId: '77' })).data
  await su.call('pmzShopOrderInvoice/save', invoice)
  await vi.advanceTimersByTimeAsync(REVIEW)
  expect(await found(su)).toMatchObject([{ title: '苏记绘本馆', invoiceImg: PAYMENT_RECORD }])
  expect(await found(other)).toEqual([])
  expect((await other.call('pmzShopOrderInvoice/update', invoice)).code).toBe(500)
  // A correction withdraws the issued picture. The clock isn't moved afterwards, so the new review
  // is still open and the picture is null.
  await su.call('pmzShopOrderInvoice/update', { ...invoice, type: 0, title: '苏婉清' })
  expect(await found(su)).toMatchObject([{ type: 0, title: '苏婉清', invoiceImg: null }])
})
