import { expect, test, vi } from 'vitest'
import { flush, openApp, screenText, tap } from '../../../../test/app'
import { stubBackend } from '../../../../test/stub-backend'

/** Simulates a backend without support for idempotency keys. */
vi.mock('@/platform/network', async (real) => ({ ...(await real<object>()), isOwnOrigin: () => false }))

let [paymentCount, isLost] = [0, false]
const at = stubBackend({
  paths: {
    'GET vj/userInfo': () => ({ id: 10, username: '13800000001', nickname: '林晓', zhifupassword: 'x' }),
    'GET qpapi/JST/queryItem': () => [{ id: 1, name: '福橘', price: 3, icon: 'a.png' }],
    'POST qpapi/user/userXinxi': () => ({ userRole: 7, isYY: 0 }),
    'POST qpapi/serverinfo/searchOne2': () => ({ autoMin: 1, autoCash: 0 }),
    'POST qpapi/tgy/tgyMoneySum': () => ({ jbMoney: 100, voucher: 0 }),
    'GET qpapi/ct/queryBuilding': () => [
      { itemId: 2, name: '山水木堂', price: 18, state: 0, architecturalDisplay: { building: '' } },
    ],
    'POST qpapi/ct/addItemOrderBuilding': () => Response.json({ code: 200, msg: '' }),
    'POST qpapi/JST/addItemOrder'({ password }) {
      if (!password) return Response.json({ code: 400, msg: '密码错误' })
      paymentCount++
      if (isLost) throw new TypeError('lost')
      return Response.json({ code: 200, map: { order: 9 } })
    },
  },
})

async function pay(price = 3) {
  await tap(`支付￥${price}`)
  for (const digit of '202612') if (document.querySelector('.pay-password')) await tap(digit)
  await flush(500)
}

test('without idempotency keys nothing is paid again before the user has checked their balance', async () => {
  const query = { type: 1, types: 0, num: 1, citangID: '7', jstId: '7' }
  await openApp('/pages-kvr/zor/jisi/shangpin', { as: 1, at, query })
  for (const step of ['福橘￥3', '去付款 ￥3', '金币支付￥100.00']) await tap(step)
  isLost = true
  await pay()
  isLost = false
  expect(screenText()).toContain('请先核对余额')
  await pay()
  await tap('先不支付')
  expect(paymentCount).toBe(1)
  await pay()
  await tap('重新支付')
  for (const digit of '202612') await tap(digit)
  await flush(500)
  expect([screenText(), paymentCount]).toEqual([expect.stringContaining('支付成功'), 2])
})

test('a payment without further data in its response counts as paid', async () => {
  await openApp('/pages-kvr/zor/jisi/jianzhulist', { as: 1, at, query: { type: '2', id: '7' } })
  await tap('购买')
  await tap('金币支付')
  await pay(18)
  expect(screenText()).toContain('支付成功')
  expect(screenText()).not.toContain('请选择支付方式')
})
