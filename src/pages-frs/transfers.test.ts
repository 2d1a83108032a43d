/*
 * Checks how the payment page reacts when the same need has already been paid for: once by an
 * earlier attempt whose answer got lost, once by a second phone. Both tests log in first and look
 * up the need of user 1.
 */
import { expect, test } from 'vitest'
import { openApp, otherUsers, screenText, tap, withLostResponses } from '../../test/app'
import { addPictures } from '../../test/pictures'
import { idOf } from '../../test/records'

const PAY = '/pages-frs/entrepreneur/pay'

test('closing the question about an earlier payment shows the payment codes, not an error', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const query = { businessType: 2, caId: idOf(1, 'business_needs') }
  await openApp(PAY, { query })
  await tap('立即支付')
  // The page never gets the answer to this payment, so on its next opening it has to discover that
  // the payment succeeded.
  await withLostResponses(() => tap('确认支付'))
  await openApp(PAY, { query })
  await tap('90天')
  await tap('扫码支付')
  expect(screenText()).toContain('上次已支付成功')
  await tap('知道了')
  expect(screenText()).not.toContain('加载失败')
  expect(document.querySelector('[alt$="收款码"]')).not.toBeNull()
})

test('a transfer for a need that another phone pays in the meantime is returned', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const companyId = idOf(1, 'business_needs')
  await openApp(PAY, { query: { businessType: 2, caId: companyId } })
  await tap('账户转账')
  expect(screenText()).toContain('账户号码')

  // The other phone pays after this page has shown the account, so the transfer submitted below
  // comes too late.
  const phone = await otherUsers().logIn(1)
  const order = { type: '2', params: { dateChoice: '30天', companyId } }
  const { data: orderNumber } = await phone.order('vaxienterorder/createOrder', order)
  await phone.request('vaxienterorder/payEnterOrder', { payType: '5', orderNumber })
  await tap('下一步')
  await addPictures()
  await tap('提交')
  expect(screenText()).toContain('转账将原路退回')
})
