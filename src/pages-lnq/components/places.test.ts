import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { regions } from '@/components/region/regions'
import { regionCodeOf, loadPlaces } from './place-field.vue'

test('Hong Kong is a special administrative region whose city has no code', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const [region] = await regions('lnq', '810000')
  expect(region.name).toBe('特别行政区')
  expect(await regions('lnq', region.code)).toEqual([])
  const place = { province: '81', city: '00', region: '' }
  expect((await loadPlaces(place)).map(({ name }) => name)).toEqual(['香港特别行政区', '特别行政区'])
  expect(regionCodeOf(place)).toBe('810000')
  expect((await loadPlaces({ province: '11', city: '01', region: '05' })).map(({ name }) => name)).toEqual([
    '北京市',
    '市辖区',
    '朝阳区',
  ])
})
