import { expect, test, vi } from 'vitest'
import { back, openApp, others, pass, screenText, tap } from '../../../test/app'

test('a master takes an order from the hall, pays for the number and asks for the money', async () => {
  vi.setSystemTime(new Date('2026-12-23T02:00:00Z'))
  await openApp('/pages-vq/master/index', { as: 4 })
  await tap('抢单信息')
  await pass(500)
  const [card] = document.querySelectorAll<HTMLElement>('.order-card')
  card.click()
  await pass(500)
  await tap('立即抢单')
  await pass(1000)
  await back()
  await tap('接单列表')
  await tap('已接单')
  document.querySelector<HTMLElement>('.page:last-of-type .order-card')!.click()
  await pass(500)
  await tap('点击获取电话')
  await pass(500)
  await tap('积分支付')
  expect(screenText()).toContain('80积分')
  await tap('立即支付')
  await pass(1500)
  expect(screenText()).toContain('退单')

  const zhou = await others().logIn(4)
  const { data } = await zhou.ask('vqapp/waiterOrderJieDan/waterOrderlist', { isSpecial: 0, status: 2 })
  const [{ woId: worderid, woMphone }] = data
  expect(woMphone).toMatch(/^1\d{10}$/)
  expect(worderid).toBeTruthy()
})
