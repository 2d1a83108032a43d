import { areaList } from '@vant/area-data'
import { CITY, comparable, DISTRICT, regionMatch, type RegionNames } from 'records/addresses'
import { namesOf } from './regions'

/**
 * Returns the names for the map service. Cities such as Beijing are also provinces, and some counties belong to no
 * city.
 */
export function regionNames(code: string): RegionNames {
  const { province, city, district } = namesOf(code)
  if (!/直辖县|^县$/.test(city)) return [province, city, district]
  return [province, province.endsWith('市') ? province : district, district]
}

const allDistricts = Object.entries(areaList.county_list)
  .filter(([, name]) => name !== '其它区')
  .map(([code]) => ({ code, names: regionNames(code) }))
/** Some development zones are in the list twice, the second time with an older code such as "320590". */
const districts = allDistricts.filter(({ code, names: [, , name] }) => {
  const isSame = (other: (typeof allDistricts)[number]) =>
    other.code !== code &&
    other.code.startsWith(code.slice(0, 4)) &&
    Boolean(regionMatch(comparable(name), other.names, true) & DISTRICT)
  return code[4] !== '9' || !allDistricts.some(isSame)
})

/**
 * Returns the codes of the districts in which an address can lie, the most likely first. With a city's code, looks only
 * there, also if the address names no region. Without one, returns nothing for such an address.
 */
export function findDistricts(address: string, cityCode = ''): string[] {
  const text = comparable(address)
  const rate = (isInCity: boolean) =>
    districts
      .filter(({ code }) => !isInCity || code.startsWith(cityCode.slice(0, 4)))
      .map(({ code, names }) => ({ code, city: names[1], match: regionMatch(text, names, isInCity) }))
      .sort((a, b) => b.match - a.match)
  const everywhere = rate(false)
  const found = cityCode ? rate(true) : everywhere
  if (!found.length) return []
  const [{ match: best }] = found
  const [{ match: bestAnywhere, city }] = everywhere
  if (best & DISTRICT) return found.filter(({ match }) => match === best).map(({ code }) => code)
  // A single short name, such as "南京" in "南京人家", can be a part of another one.
  const isCertain = ![0, DISTRICT, CITY].includes(bestAnywhere) || address.includes(city)
  const isElsewhere = bestAnywhere > best && isCertain
  if (cityCode) return isElsewhere ? [] : found.map(({ code }) => code)
  return found.filter(({ match }) => match >= CITY).map(({ code }) => code)
}
