import { areaList } from '@vant/area-data'
import type { Region } from 'contract/lnq/profiles'
import { namesOf, within } from '../shared/place/regions'
import { citiesOf, districtsOf, provinces } from '../shared/place/region-lists'
import { area } from '../shared/request/area'

const { open } = area('lnq')

/** Beijing, Tianjin, Shanghai and Chongqing are province and city in one; in Hong Kong and Macao nobody names a city. */
const MUNICIPALITIES = ['11', '12', '31', '50']
const WITHOUT_CITIES = ['81', '82']

const parts = (code: string) => [code.slice(0, 2), code.slice(2, 4), code.slice(4)]

function citiesIn(provinceCode: string): Region[] {
  const [province] = parts(provinceCode)
  if (WITHOUT_CITIES.includes(province)) return []
  const districts = (code: string): Region[] =>
    districtsOf(code).map(([code, name]) => ({ code, name, city: parts(code)[1], area: parts(code)[2] }))
  const all = citiesOf(provinceCode)
  // Chongqing's counties have a city code of their own, but nobody would look for them there.
  const isOneCity = MUNICIPALITIES.includes(province)
  return (isOneCity ? all.slice(0, 1) : all).map(([code, name]) => ({
    code,
    name,
    city: parts(code)[1],
    children: isOneCity ? all.flatMap(([code]) => districts(code)) : districts(code),
  }))
}
const tree: Region[] = provinces.map(([code, name]) => ({
  code,
  name,
  province: parts(code)[0],
  children: citiesIn(code),
}))
open('GET region/getRegion', () => tree)

/** The six digits of a province, a city in it and a district in that; the empty text where there is no such place. */
export function codeOf(province: unknown, city: unknown, district: unknown): string {
  const [first, second, third] = [province, city, district].map((part) => String(part || '00'))
  const code = first + (second === '00' && MUNICIPALITIES.includes(first) ? '01' : second) + third
  const { province_list, city_list, county_list } = areaList
  return province_list[code] || city_list[code] || county_list[code] ? code : ''
}
/** The same place in codes of two digits, as pages have it; empty where nothing is chosen. */
export function placeIn(code: string) {
  const [province, city, region] = parts(code).map((part) => (part === '00' ? '' : part))
  return { province, city, region }
}

/** "江苏省苏州市姑苏区" */
export function placeName(code: string) {
  const { province, city, district } = namesOf(code)
  // Municipalities are written once, and what only gathers districts isn't written.
  return province + (city === province || /^县$|直辖县/.test(city) ? '' : city) + district
}

/** Finds who lives in a province, a city or a district. */
export function livingIn(code: string) {
  const [province, , district] = parts(code)
  const isWhole = district === '00' && [...MUNICIPALITIES, ...WITHOUT_CITIES].includes(province)
  return within(isWhole ? province + '0000' : code)
}
