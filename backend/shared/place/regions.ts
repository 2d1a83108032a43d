import { areaList } from '@vant/area-data'
import { between } from '../store'

const { province_list: provinces, city_list: cities, county_list: districts } = areaList

/**
 * Returns the names of the province, the city and the district with this code. Names that the code doesn't specify are
 * empty.
 */
export function namesOf(code: string) {
  if (code.length > 6) return { province: '', city: '', district: '' }
  const province = provinces[code.slice(0, 2) + '0000'] ?? ''
  const city = cities[code.slice(0, 4) + '00'] ?? ''
  return { province, city, district: districts[code] ?? '' }
}

export const codesOf = (code: string) => [code.slice(0, 2) + '0000', code.slice(0, 4) + '00', code]

export const cityCode = (name: unknown) => Object.keys(cities).find((code) => cities[code] === name)

/** Matches records in a province, a city or a district, by their six-digit codes. */
export function inRegion(code: string) {
  const start = code.replace(/(00){1,2}$/, '')
  return between(start.padEnd(6, '0'), start.padEnd(6, '9'))
}

/** Returns a district's code and names. For a city, returns its first district. */
export function addressOf(code: string) {
  const adcode = districts[code]
    ? code
    : (Object.keys(districts).find((district) => district.startsWith(code.slice(0, 4))) ?? code)
  const { province, city, district } = namesOf(adcode)
  // Cities such as Beijing are also provinces: write them only once.
  const formatted_address = (province === city ? '' : province) + city + district
  return { adcode, province, city, district, formatted_address }
}
