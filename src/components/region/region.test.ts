/*
 * Tests the pickers for regions and cities, and the functions that load their data, against a
 * simulated backend. The tests confirm or search on the screen and compare the names and codes
 * that come back, since a mismatch between the two would store a wrong place. The backend is
 * connected once for the file, and a test that replaces it connects the usual one again.
 */
import { expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { openComponent } from '../../../test/component'
import { flush, screenText, tap, type, withoutNetwork } from '../../../test/app'
import { stubBackend } from '../../../test/stub-backend'
import { connectBackend } from '../../../test/world'
import { partsOf } from '../pick/tree'
import { cityTree } from './cities'
import CityPicker from './CityPicker.vue'
import mpvueCityPicker from './mpvueCityPicker.vue'
import { regions } from './regions'

connectBackend()

/** Without a page, as a sheet closes when its page isn't on top. */
const cityPicker = defineComponent({ provide: { page: undefined }, render: () => h(mpvueCityPicker) })

test.each(['vq', 'frs'] as const)('%s: names and codes match, also after a quick confirmation', async (area) => {
  const onConfirm = vi.fn()
  await openComponent(cityPicker, { show: true, area, value: '江苏省-苏州市-吴中区', onOnConfirm: onConfirm })
  const option = (name: string) =>
    [...document.querySelectorAll<HTMLElement>('.van-picker-column__item')].find((item) => item.textContent === name)!
  // Waits for nothing more than the given value to be selected, so the next steps start from a
  // filled picker.
  expect(option('吴中区').className).toContain('selected')
  option('北京市').click()
  // Confirms right after the province has changed. The result must have the first city and
  // district of 北京市, not those of the old province.
  await tap('确定')
  expect(onConfirm).toHaveBeenCalledExactlyOnceWith({
    label: '北京市-北京市-东城区',
    names: ['北京市', '北京市', '东城区'],
    codes: ['110000', '110100', '110101'],
    cityCode: '110101',
  })
})

test('市辖区 is only offered as the city of a municipality', async () => {
  // Answers every province with a 市辖区 whose code is 100 higher, such as 110100 for 110000.
  // Provinces other than 110000 also get a real city.
  connectBackend(
    stubBackend({
      paths: {
        'POST vqapp/dailishang/cities': ({ provincesId }) => [
          { cityid: Number(provincesId) + 100, city: '市辖区' },
          ...(provincesId === '110000' ? [] : [{ cityid: 320500, city: '苏州市' }]),
        ],
        'POST vqapp/dailishang/areas': () => [
          { areaid: 320501, area: '市辖区' },
          { areaid: 320508, area: '姑苏区' },
        ],
      },
    }),
  )
  // A province's code returns its cities, a city's code its districts.
  const names = async (parent: string) => (await regions('pmz', parent)).map(({ name }) => name)
  expect(await names('110000')).toEqual(['市辖区'])
  // 市辖区 was sent here too, but is dropped next to a real city. Among districts it is dropped as
  // well.
  expect(await names('320000')).toEqual(['苏州市'])
  expect(await names('320500')).toEqual(['姑苏区'])
  connectBackend()
})

test('if a province is enough, the other levels are optional', async () => {
  const onConfirm = vi.fn()
  // The value can also consist of codes. With `partial`, the missing district stays empty instead
  // of being filled with the first one.
  await openComponent(cityPicker, {
    show: true,
    area: 'lnq',
    partial: true,
    value: '320000-320500',
    onOnConfirm: onConfirm,
  })
  await tap('确定')
  expect(onConfirm.mock.lastCall![0]).toMatchObject({ label: '江苏省-苏州市', cityCode: '320500' })
  await openComponent(cityPicker, {
    show: true,
    area: 'lnq',
    partial: true,
    value: '310000',
    onOnConfirm: onConfirm,
  })
  await tap('确定')
  // `cityCode` is the code of the last chosen level, here the province itself.
  expect(onConfirm.mock.lastCall![0]).toMatchObject({ names: ['上海市'], cityCode: '310000' })
})

test('with two levels, the choice ends with the city', async () => {
  const onConfirm = vi.fn()
  await openComponent(cityPicker, {
    show: true,
    area: 'frs',
    levels: 2,
    value: '江苏省-苏州市',
    onOnConfirm: onConfirm,
  })
  await tap('确定')
  // With two levels the last code is the city's, and the label has no district.
  expect(onConfirm.mock.lastCall![0]).toMatchObject({ label: '江苏省-苏州市', cityCode: '320500' })
})

test('a city is found by its name, also offline', async () => {
  const onPick = vi.fn()
  // Only the opening is offline, so the cities shown afterwards can't depend on a request made
  // then.
  await withoutNetwork(() => openComponent(CityPicker, { show: true, onPick }))
  expect(screenText()).toContain('热门城市')
  await type('搜索城市名', '昆')
  await tap('昆明市')
  expect(onPick.mock.lastCall![0]).toEqual({ city: '昆明市', cityid: '530100' })
})

test.each(['vq', 'frs', 'zvra'] as const)('%s: provinces contain their cities', async (area) => {
  const provinces = await cityTree(area)
  const jiangsu = provinces.find(({ name }) => name === '江苏省')!
  // Replaces the loader by its result, because `partsOf` returns an empty list for children that
  // are still a function.
  jiangsu.children = await (jiangsu.children as () => Promise<[]>)()
  // The backends name the id differently, but the tree must have the same node for each of them.
  expect(partsOf(jiangsu)).toContainEqual({ id: '320500', name: '苏州市' })
  await flush()
})
