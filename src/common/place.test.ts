import { expect, test, vi } from 'vitest'
import { flush, openApp, screenText, tap } from '../../test/app'
import { choosePlace } from './place'

test('without a location, the phone keeps the place that the user has chosen', async () => {
  await openApp('/pages-lnq/tabbar/index', { as: 1 })
  await tap('未定位')
  await tap('杭州市')
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((_, lost) => lost!({} as never))
  await tap('开启')
  await tap('允许')
  expect(screenText()).toContain('定位失败')
  await tap('取消')
  await openApp('/pages-lnq/tabbar/index')
  expect(document.querySelector('.city')!.textContent).toMatch(/^杭州\s*$/)
})

test("places can be chosen while the phone's question about the location is open", async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation(() => {})
  void choosePlace()
  await flush(8000)
  expect(document.querySelector('.place-chooser .place')).not.toBeNull()
  await tap('返回')
})
