import { expect, test, vi } from 'vitest'
import { openApp, screenText, tap } from '../../test/app'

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
