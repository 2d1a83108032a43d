import { areaList } from '@vant/area-data'
import type { Region } from 'contract/lnq/profiles'
import { namesOf, inRegion } from '../shared/place/regions'
import { citiesOf, districtsOf, provinces } from '../shared/place/region-lists'
import { area } from '../shared/request/area'

const { publicRoute } = area('lnq')

/** Provinces that consist of one city. */
const MUNICIPALITIES = ['11', '12', '31', '50']
/** Hong Kong and Macao. */
const WITHOUT_CITIES = ['81', '82']

const splitCode = (code: string) => [code.slice(0, 2), code.slice(2, 4), code.slice(4)]

function citiesIn(provinceCode: string): Region[] {
  const [province] = splitCode(provinceCode)
  if (WITHOUT_CITIES.includes(province)) return []
  const districts = (code: string): Region[] =>
    districtsOf(code).map(([code, name]) => ({ code, name, city: splitCode(code)[1], area: splitCode(code)[2] }))
  const cities = citiesOf(provinceCode)
  // The list has a second city for the counties of Chongqing. The app shows both as one.
  const isOneCity = MUNICIPALITIES.includes(province)
  return (isOneCity ? cities.slice(0, 1) : cities).map(([code, name]) => ({
    code,
    name,
    city: splitCode(code)[1],
    children: isOneCity ? cities.flatMap(([code]) => districts(code)) : districts(code),
  }))
}
const tree: Region[] = provinces.map(([code, name]) => ({
  code,
  name,
  province: splitCode(code)[0],
  children: citiesIn(code),
}))
publicRoute('GET region/getRegion', () => tree)

/** Joins two-digit codes to a six-digit one. Returns an empty string if the region doesn't exist. */
export function codeOf(province: unknown, city: unknown, district: unknown): string {
  const [first, second, third] = [province, city, district].map((part) => String(part || '00'))
  const code = first + (second === '00' && MUNICIPALITIES.includes(first) ? '01' : second) + third
  const { province_list, city_list, county_list } = areaList
  return province_list[code] || city_list[code] || county_list[code] ? code : ''
}
/** Splits a six-digit code into two-digit ones. Parts that aren't chosen are empty. */
export function placeOf(code: string) {
  const [province, city, region] = splitCode(code).map((part) => (part === '00' ? '' : part))
  return { province, city, region }
}

/** Returns names such as "江苏省苏州市姑苏区". */
export function placeName(code: string) {
  const { province, city, district } = namesOf(code)
  // Leave out cities that repeat the province's name or are only groups of counties.
  return province + (city === province || /^县$|直辖县/.test(city) ? '' : city) + district
}

/** Returns a condition for users who live in a region. */
export function livesIn(code: string) {
  const [province, , district] = splitCode(code)
  const isWhole = district === '00' && [...MUNICIPALITIES, ...WITHOUT_CITIES].includes(province)
  return inRegion(isWhole ? province + '0000' : code)
}
