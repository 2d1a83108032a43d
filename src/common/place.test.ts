/*
 * Tests the choice of a place, partly by calling `choosePlace` directly and partly through the
 * forms and the city page that use it. Most tests replace the phone's geolocation, so that it
 * succeeds, fails or never answers, because the position decides in which city a typed address is
 * searched and which district comes first. The expected texts join a place's title and its full
 * address, as the chooser shows them. The forms must also keep the flat number apart from the
 * street and from the user's own notes.
 */
import type { AddressEntry } from 'contract/vq/addresses'
import { expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { flush, openApp, otherUsers, screenText, tap, type, valueOf } from '../../test/app'
import { choosePlace } from './place'

test('without a location, the phone keeps the place that the user has chosen', async () => {
  await openApp('/pages-lnq/tabbar/index', { as: 1 })
  await tap('未定位')
  await tap('杭州市')
  // Calls the error callback, so there is no position and `currentCity` shows the error instead of
  // returning a place.
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((_, lost) => lost!({} as never))
  await tap('开启')
  await tap('允许')
  expect(screenText()).toContain('定位失败')
  await tap('取消')
  // The city chosen by hand must survive both the failed attempt and the reopening of the page.
  await openApp('/pages-lnq/tabbar/index')
  expect(document.querySelector('.city')!.textContent).toMatch(/^杭州\s*$/)
})

const SEARCH = '搜索地点，或输入详细地址'
const placesShown = () =>
  [...document.querySelectorAll('.place-chooser .place')].map(({ textContent }) => textContent!.trim())

test("addresses can be chosen while the phone's question about the location is open", async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  // Calls neither callback, like a permission question that nobody answers.
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation(() => {})
  const chosen = choosePlace()
  await type(SEARCH, '徐州市云龙区和平路57号')
  // A search waits for the phone's region, but at most the 8000 ms of `LOCATION_WAIT_MS`. After
  // that it runs without a city.
  await flush(8000)
  expect(placesShown()).toEqual(['徐州市云龙区江苏省徐州市云龙区和平路57号'])
  await tap(placesShown()[0])
  const centre = { latitude: 34.25, longitude: 117.25 }
  expect(await chosen).toMatchObject({ name: '和平路57号', address: '江苏省徐州市云龙区和平路57号', ...centre })
})

test('a typed address is offered in the districts near the phone, and its flat number is moved', async () => {
  // The text below names no city, so this position has to put its own district first.
  const coords = { latitude: 34.25, longitude: 117.25 }
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((tell) => tell({ coords } as never))
  await openApp('/pages-vq/xuqiu/dingdan', { as: 1, query: { id: '301', name: '空调维修' } })
  await type('具体地址', '门口有狗')
  await tap('上门地址')
  expect(screenText()).toContain('请输入地址')
  await type(SEARCH, '和平路57号3单元201')
  await flush(300)
  const [first, second] = placesShown()
  // The flat number is left out only of the request to the map service. The offered address is
  // built from the whole typed text.
  expect(first).toContain('江苏省徐州市云龙区和平路57号3单元201')
  expect(second).toContain('江苏省徐州市')
  await tap(first)
  expect(valueOf('上门地址')).toBe('江苏省徐州市云龙区和平路57号')
  // The form puts the flat number before the note that was already there, and the street address
  // goes without it.
  expect(valueOf('具体地址')).toBe('3单元201 门口有狗')
})

test('the flat number belongs to the place that was chosen last', async () => {
  async function choose(text: string, place: string) {
    await type(SEARCH, text)
    await flush(300)
    await tap(place)
  }
  await openApp('/pages-vq/xuqiu/dingdan', { as: 1, query: { id: '301', name: '空调维修' } })
  const lin = await otherUsers().logIn(1)
  const { data: entries } = await lin.request('GET vqapp/address/get')
  // Here 502 is the flat number and the rest is a note. Choosing another place must replace the
  // first and keep the second.
  const data = { ...entries.find(({ title }: AddressEntry) => title === '家'), addressInfo: '502 门口有狗' }
  await lin.request('vqapp/address/save', data)
  await tap('地址')
  await tap('家')
  expect(valueOf('具体地址')).toBe('502 门口有狗')
  // The app restarts and restores the draft.
  await flush(1000)
  await openApp('/pages-vq/xuqiu/dingdan', { query: { id: '301', name: '空调维修' } })
  await tap('继续编辑')
  await tap('上门地址')
  await choose('平江路128号5幢101', '平江路江苏省苏州市姑苏区平江路128号5幢101')
  expect(valueOf('上门地址')).toBe('江苏省苏州市姑苏区平江路128号')
  // 502 is gone although the page was reopened in between, so the restored draft must still know
  // which part was the flat number.
  expect(valueOf('具体地址')).toBe('5幢101 门口有狗')
  await tap('上门地址')
  await choose('观前街', '观前街江苏省苏州市姑苏区观前街51号')
  // The new place was typed without a flat number, so the previous one is removed and nothing
  // takes its place.
  expect(valueOf('具体地址')).toBe('门口有狗')

  // The same rule holds for a saved address opened for editing, where no place has been chosen on
  // the page yet.
  await openApp('/pages-vq/user/address/addressManage', { as: 1, query: { type: 'edit', data } })
  expect(valueOf('门牌号')).toBe('502 门口有狗')
  await tap('地址')
  await choose('观前街', '观前街江苏省苏州市姑苏区观前街51号')
  expect(valueOf('门牌号')).toBe('门口有狗')
})

test('a village without a street keeps its name in the address', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  const region = { adcode: '330523', pname: '浙江省', cityname: '湖州市', adname: '安吉县' }
  // The empty list is how the map service writes a missing street. `findPlaces` then uses the
  // name, which gives 浙江省湖州市安吉县 followed by 余村.
  const village = { ...region, name: '余村', address: [], location: '119.5832,30.5231' }
  // Taken before `fetch` is replaced. Otherwise the fallback for other requests would call the
  // mock itself again.
  const local = fetch
  const map = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    const isSearch = String(url).includes('/v3/place/')
    return isSearch ? Response.json({ status: '1', pois: [village] }) : local(url, options)
  })
  const chosen = choosePlace()
  await type(SEARCH, '余村')
  await flush(300)
  await tap('余村浙江省湖州市安吉县余村')
  map.mockRestore()
  expect(await chosen).toMatchObject({ name: '余村', address: '浙江省湖州市安吉县余村' })
})

test('abroad, typed addresses need a city', async () => {
  // A position outside China. The map service has no region for it, so the search gets no city to
  // fall back on.
  const coords = { latitude: 48.85, longitude: 2.35 }
  vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((tell) => tell({ coords } as never))
  await openApp('/pages/tabbar/home', { as: 1 })
  void choosePlace()
  await type(SEARCH, '东方雅苑')
  await flush(300)
  expect(screenText()).toContain('没有找到“东方雅苑”，请写上所在的城市和区县')
  await type(SEARCH, '徐州泉山区东方雅苑')
  await flush(300)
  // The typed city is enough without 市: the result has the full names, and the province is added.
  expect(placesShown()).toEqual(['徐州市泉山区江苏省徐州市泉山区东方雅苑'])
})

test('without the permission, the app never asks for the location', async () => {
  // Clears calls recorded by earlier tests, which would make the last check fail.
  const getCurrentPosition = vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockReset()
  // A stored refusal, so the list must open without a position.
  storage.set('permission:location', 'denied')
  await openApp('/pages-vq/xuqiu/dingdan', { as: 1, query: { id: '301', name: '空调维修' } })
  await tap('上门地址')
  expect(screenText()).toContain('请输入地址')
  expect(getCurrentPosition).not.toHaveBeenCalled()
})
