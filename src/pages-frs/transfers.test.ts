import { expect, test } from 'vitest'
import { openApp, screenText, tap, withLostResponses } from '../../test/app'
import { idOf } from '../../test/records'

const PAY = '/pages-frs/entrepreneur/pay'

test('closing the question about an earlier payment shows the payment codes, not an error', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const query = { businessType: 2, caId: idOf(1, 'business_needs') }
  await openApp(PAY, { query })
  await tap('立即支付')
  await withLostResponses(() => tap('确认支付'))
  await openApp(PAY, { query })
  await tap('90天')
  await tap('扫码支付')
  expect(screenText()).toContain('上次已支付成功')
  await tap('知道了')
  expect(screenText()).not.toContain('加载失败')
  expect(document.querySelector('[alt$="收款码"]')).not.toBeNull()
})
