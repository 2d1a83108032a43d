/*
 * Tests payments, one-time proofs, text messages and address search through the HTTP and socket
 * interface of one backend. The tests share that backend and its data, so they use separate order
 * ids and devices.
 */
import { expect, test, vi } from 'vitest'
import { createBackend } from '../app'
import { isNumberConfirmed, onPaid, createPayment, refundPayment, sendSms, wechatUser } from '.'

const backend = createBackend(':memory:')
/**
 * The device cookie matters for /phone/wechat, which answers 400 if it finds no device.
 */
const post = (path: string, data: object, cookie = 'device=d1') =>
  backend.fetch(new Request('http://app' + path, { method: 'POST', headers: { cookie }, body: JSON.stringify(data) }))

test('a payment is credited once, and not at all if the backend refuses it', async () => {
  const payments: string[] = []
  onPaid('test', (orderId, { provider, cents }) => {
    if (orderId === 'gone') throw new Error('no such order')
    payments.push(`${orderId} ${provider} ${cents}`)
  })
  const order = createPayment({ kind: 'test', orderId: '7', subject: '课程', cents: 9900 })
  // Two requests pay the same bill. The later one finds `paidBy` set, skips the handler and still
  // answers 200, so the handler runs once.
  const answers = await Promise.all([1, 2].map(() => post('/phone/pay', { order, provider: 'wxpay' })))
  expect(answers.map(({ status }) => status)).toEqual([200, 200])
  expect(payments).toEqual(['7 wxpay 9900'])
  // A refunded payment must not be reported as paid.
  refundPayment('test', '7')
  expect((await post('/phone/pay', { order, provider: 'wxpay' })).status).toBe(409)

  const free = createPayment({ kind: 'test', orderId: '8', subject: '课程', cents: 9900 })
  for (const provider of [undefined, '', 'nobody'])
    expect((await post('/phone/pay', { order: free, provider })).status).toBe(404)
  expect(payments).toHaveLength(1)

  vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  const gone = createPayment({ kind: 'test', orderId: 'gone', subject: '课程', cents: 1 })
  expect((await post('/phone/pay', { order: gone, provider: 'alipay' })).status).toBe(500)
  // `paidBy` was set before the handler threw. That the bill is unpaid shows that the transaction
  // has undone the change.
  const bill = await backend.fetch(new Request(`http://app/phone/pay?order=${gone}`))
  expect(await bill.json()).toMatchObject({ paid: false })
})

test("a carrier's token is valid for one number and can be used once", async () => {
  const prove = async () => (await post('/phone/carrier', { number: '13800000002' })).json()
  const proof = await prove()
  // The openid belongs to the other number, so the check stops before it redeems the token. That
  // is why the next line can still succeed.
  expect(isNumberConfirmed('13800000001', proof.access_token, proof.openid)).toBe(false)
  expect(isNumberConfirmed('13800000002', proof.access_token, proof.openid)).toBe(true)
  expect(isNumberConfirmed('13800000002', proof.access_token, proof.openid)).toBe(false)

  const { code } = await (await post('/phone/wechat', {})).json()
  expect(wechatUser(code)).toBeTruthy()
  expect(wechatUser(code)).toBeUndefined()
})

test('an SMS waits for an unreachable phone, and arrives once', () => {
  const open = (isAlive = true) => {
    const texts: string[] = []
    // A dead connection accepts texts but leaves `arrived` uncalled, so the backend has to keep
    // them for the next connection.
    const ping = (arrived: () => void) => isAlive && arrived()
    const handlers = backend.connect('/phone/inbox', '', 'd2', { send: (text) => texts.push(text), ping, close() {} })
    return { texts, handlers }
  }
  sendSms('d2', '1234')
  const dead = open(false)
  sendSms('d2', '5678')
  expect(dead.texts).toHaveLength(2)
  // The first live connection gets both texts again and confirms them, which leaves nothing for
  // the one after it.
  expect(open().texts).toHaveLength(2)
  expect(open().texts).toHaveLength(0)
})

test('the map service finds addresses of up to 200 characters', async () => {
  const find = async (street: string) => {
    const address = encodeURIComponent('江苏省苏州市姑苏区' + street)
    return (await backend.fetch(new Request(`http://app/phone/map/v3/geocode/geo?address=${address}`))).json()
  }
  // The prefix has 9 characters: with 191 more the address has exactly 200 and is accepted, with
  // 192 it has 201 and is refused.
  expect(await find('路'.repeat(191))).toMatchObject({ status: '1', count: '1' })
  expect(await find('路'.repeat(192))).toMatchObject({ status: '0' })
})
