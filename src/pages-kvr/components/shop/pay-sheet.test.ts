import { expect, test, vi } from 'vitest'
import { openApp, pass, screenText, tap } from '../../../../test/app'
import { plain } from '../../../../test/plain'

/** Another host's backend, which does a call as often as it comes. */
vi.mock('@/platform/network', async (real) => ({ ...(await real<object>()), knowsNumbers: () => false }))

let [purse, asked, lost] = [100, 0, false]
/** What else leaves the purse meanwhile. */
let other = 0
const at = plain({
  paths: {
    'GET vj/userInfo': () => ({ id: 10, username: '13800000001', nickname: '林晓', zhifupassword: 'x' }),
    'GET qpapi/JST/queryItem': () => [{ id: 1, name: '福橘', price: 3, icon: 'a.png' }],
    'POST qpapi/user/userXinxi': () => ({ userRole: 7, isYY: 0 }),
    'POST qpapi/serverinfo/searchOne2': () => ({ autoMin: 1, autoCash: 0 }),
    'POST qpapi/tgy/tgyMoneySum': () => {
      if (lost) throw new TypeError('lost')
      return { jbMoney: purse, voucher: 0 }
    },
    'GET qpapi/ct/queryBuilding': () => [
      { itemId: 2, name: '山水木堂', price: 18, state: 0, architecturalDisplay: { building: '' } },
    ],
    'POST qpapi/ct/addItemOrderBuilding': () => Response.json({ code: 200, msg: '' }),
    'POST qpapi/JST/addItemOrder'({ password }) {
      if (!password) return Response.json({ code: 400, msg: '密码错误' })
      asked++
      if (lost) {
        purse -= other
        throw new TypeError('lost')
      }
      purse -= 3
      return Response.json({ code: 200, map: { order: 9 } })
    },
  },
})

async function pay(price = 3) {
  await tap(`支付￥${price}`)
  for (const digit of '202612') if (document.querySelector('.pay-password')) await tap(digit)
  await pass(500)
}

test.each([
  ['the money has gone', 3, '没有重复扣款', 1],
  ['it is still there', 0, '支付成功', 2],
  ['nobody can tell', 5, '请先核对余额', 1],
])('a backend that knows no numbers: %s', async (_what, gone, words, times) => {
  ;[purse, asked, other] = [100, 0, gone]
  const query = { type: 1, types: 0, num: 1, citangID: '7', jstId: String(gone) }
  await openApp('/pages-kvr/zor/jisi/shangpin', { as: 1, at, query })
  for (const step of ['福橘￥3', '去付款 ￥3', '金币支付￥100.00']) await tap(step)
  lost = true
  await pay()
  lost = false
  expect(screenText()).toContain('不会重复扣款')
  await pay()
  expect([screenText(), asked]).toEqual([expect.stringContaining(words), times])
})

test('a purse that answers no more than that it has paid has paid', async () => {
  await openApp('/pages-kvr/zor/jisi/jianzhulist', { as: 1, at, query: { type: '2', id: '7' } })
  await tap('购买')
  await tap('金币支付')
  await pay(18)
  expect(screenText()).toContain('支付成功')
  expect(screenText()).not.toContain('请选择支付方式')
})
