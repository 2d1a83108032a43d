/*
 * Checks region lists, the names and codes of places, and the recovery from unusable stored
 * regions, with the app opened first in each test.
 */
import { expect, test, vi } from 'vitest'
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

// The three values are valid JSON but hold no regions, so parsing without an error is not enough
// to accept a stored copy.
test.each(['{"data":null}', '[]', '"text"'])('regions are loaded again if %s is stored', async (stored) => {
  await openApp('/pages/login/login', { as: 1 })
  localStorage.setItem('EDIT_PERSONAL_PROFILE_REGION_DATA_V1', stored)
  // The import below then evaluates the module anew, so that regions held by an already loaded
  // copy can't hide the stored value.
  vi.resetModules()
  const { regions } = await import('@/components/region/regions')
  expect((await regions('lnq')).map(({ name }) => name)).toContain('江苏省')
})
