/*
 * Checks the customer service, withdrawals, addresses and invoices against the shared test
 * backend. Most tests act through the pages, while the one about addresses and withdrawals also
 * sends requests as two users, to show that the backend refuses them without help from the page.
 * The last test delays a single request to see what happens to a question whose page is closed in
 * the meantime.
 */
import { expect, test, vi } from 'vitest'
import { currentPage, navigateTo } from '@/platform/navigation'
import { back, flush, openApp, otherUsers, screenText, tap, type, valueOf } from '../../../test/app'

test('an order is sent to the customer service as a card, which opens it', async () => {
  await openApp('/pages-vq/user/service', { as: 1 })
  await flush(500)
  await tap('发订单给客服')
  await tap('Novaru订单问题')
  await flush(500)
  await tap('发送')
  await flush(1000)
  expect(screenText()).toContain('发送成功！')
  document.querySelector<HTMLElement>('.service-thread em')!.click()
  await flush(1000)
  expect(screenText()).toContain('上门地址')
})

test('a home visit of the medical mini-app can be sent as a card, too', async () => {
  await openApp('/pages-vq/user/service', { as: 1 })
  await flush(500)
  await tap('发订单给客服')
  await tap('Zuvira订单问题')
  await flush(500)
  await tap('发送')
  await flush(1000)
  ;[...document.querySelectorAll<HTMLElement>('.service-thread em')].at(-1)!.click()
  await flush(1000)
  // This card leads to a page of the other mini-app, not to an order page of this one.
  expect(currentPage().route).toBe('/pages-qf/home/orderStatus')
})

test("the staff's answer about a role appears, and links to it", async () => {
  await openApp('/pages-vq/user/service', { as: 16 })
  await type('请尽量详细描述您的问题。', '我想入驻做师傅')
  await tap('发送')
  await flush(9000)
  await flush(5000)
  await tap('上门师傅入驻')
  await flush(500)
  expect(screenText()).toContain('师傅入驻')
})

test('an address belongs to its user, and a withdrawal needs the pay password', async () => {
  await openApp('/pages-vq/user/tixian', { as: 1 })
  await type('请输入金额', '32')
  await tap('立即提现')
  for (const digit of '202612') await tap(digit)
  await flush(1500)
  const [lin, su] = [await otherUsers().logIn(1), await otherUsers().logIn(2)]
  const { map } = await lin.request('vqapp/memberMoneyRecord/searchByMidZhangDan', { type: 4 })
  // Top-ups don't count as income.
  expect(map).toMatchObject({ money: '400.00', shouru: '0.00' })
  expect(await lin.request('vqapp/member/yongHuYuTiXian', { type: 0, money: '1', mima: '000000' })).toMatchObject({
    msg: '支付密码错误',
  })
  const invoice = { ttlx: 1, type: 1, fptt: '林知远' }
  expect(await lin.request('vqapp/invoice/addInvoice', invoice)).toMatchObject({ msg: '请上传付费凭证' })
  // Takes the id out of the first user's address, so that the second user can try to delete and to
  // overwrite exactly this record. Both must fail.
  const [{ id, ...address }] = (await lin.request('vqapp/address/get')).data
  expect(await su.request('vqapp/address/del', { id })).not.toMatchObject({ code: 0 })
  expect(await su.request('vqapp/address/save', { ...address, id })).not.toMatchObject({ code: 0 })
})

test('an address without a name stays without one', async () => {
  await openApp('/pages-vq/user/address/address', { as: 1 })
  const edit = async () => {
    await tap('编辑')
    await flush(500)
  }
  await edit()
  await type('名称', '')
  await tap('保存')
  await flush(1500)
  await edit()
  // The form is opened again after saving, so an empty name must come back empty and not be filled
  // with another value.
  expect(valueOf('名称')).toBe('')
})

test('a question leaves its field when it arrives after its page was closed and opened again', async () => {
  const [page, field] = ['/pages-vq/user/service', '请尽量详细描述您的问题。']
  const askAndLeave = async () => {
    await openApp(page, { as: 1 })
    await type(field, '怎么开发票？')
    // Keeps the `fetch` from before the spy. The delayed function has to call this one, as the
    // global name then refers to the spy itself.
    const { fetch } = globalThis
    // Delays only the next request, which is the question, by 5 seconds. The page is left long
    // before that.
    vi.spyOn(globalThis, 'fetch').mockImplementationOnce(async (...request) => {
      await new Promise((resolve) => setTimeout(resolve, 5000))
      return fetch(...request)
    })
    await tap('发送')
    await back()
  }
  await askAndLeave()
  await navigateTo(page)
  await flush(400)
  // The question is still on its way here, so the page shows it as unsent text. It has arrived
  // after the longer flush, and then belongs to the thread instead of the field.
  expect(valueOf(field)).toBe('怎么开发票？')
  await flush(6000)
  expect(valueOf(field)).toBe('')
  expect(screenText()).toContain('怎么开发票？')
  vi.restoreAllMocks()

  // This time the question arrives while the page is closed, so the field must be empty as soon as
  // the page opens.
  await askAndLeave()
  // Further requests would take too long.
  vi.mocked(fetch).mockImplementationOnce(() => new Promise(() => {}))
  await flush(6000)
  vi.restoreAllMocks()
  await navigateTo(page)
  await flush(400)
  expect(valueOf(field)).toBe('')
})
