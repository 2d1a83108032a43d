import { areaList } from '@vant/area-data'
import { between } from '../store'

const { province_list: provinces, city_list: cities, county_list: districts } = areaList

interface Position {
  latitude: number
  longitude: number
}

/** Centres of large cities, by city code. */
const centres: Record<string, [latitude: number, longitude: number]> = {
  110100: [39.9042, 116.4074],
  120100: [39.0842, 117.2009],
  210100: [41.8057, 123.4315],
  310100: [31.2304, 121.4737],
  320100: [32.0603, 118.7969],
  320500: [31.2989, 120.5853],
  330100: [30.2741, 120.1551],
  350100: [26.0745, 119.2965],
  370100: [36.6512, 117.1201],
  410100: [34.7466, 113.6254],
  420100: [30.5928, 114.3055],
  430100: [28.2282, 112.9388],
  440100: [23.1291, 113.2644],
  440300: [22.5431, 114.0579],
  500100: [29.563, 106.5516],
  510100: [30.5728, 104.0668],
  530100: [25.0389, 102.7183],
  610100: [34.3416, 108.9398],
}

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

const EARTH = 6371
export function distanceInKm(from: Position, to: Position): number {
  const [lat1, lat2, lng1, lng2] = [from.latitude, to.latitude, from.longitude, to.longitude].map(
    (degrees) => (degrees * Math.PI) / 180,
  )
  const half = (angle: number) => Math.sin(angle / 2) ** 2
  return 2 * EARTH * Math.asin(Math.sqrt(half(lat1 - lat2) + Math.cos(lat1) * Math.cos(lat2) * half(lng1 - lng2)))
}

export function nearestCity({ latitude, longitude }: Position): string {
  const distance = ([lat, lng]: [number, number]) => (lat - latitude) ** 2 + (lng - longitude) ** 2
  return Object.entries(centres).sort(([, a], [, b]) => distance(a) - distance(b))[0][0]
}

/** Returns a region in the format of the map service. For a city, returns its first district. */
export function addressOf(code: string) {
  const adcode = districts[code]
    ? code
    : (Object.keys(districts).find((district) => district.startsWith(code.slice(0, 4))) ?? code)
  const { province, city, district } = namesOf(adcode)
  const [latitude, longitude] = centres[adcode.slice(0, 4) + '00'] ?? [0, 0]
  // Cities such as Beijing are also provinces: write them only once.
  const formatted_address = (province === city ? '' : province) + city + district
  return { adcode, province, city, district, formatted_address, location: `${longitude},${latitude}` }
}

/**
 * Returns the smallest region that an address names, converted by `addressOf`. Returns `undefined` if the address names
 * neither a province nor a city.
 */
export function findRegion(address: string) {
  const named = (list: Record<string, string>, start: string) =>
    Object.keys(list).filter((code) => code.startsWith(start) && address.includes(list[code]))
  const [province = ''] = named(provinces, '')
  const [city = ''] = named(cities, province.slice(0, 2))
  const [district] = named(districts, (city || province).replace(/0+$/, '').padEnd(city ? 4 : 2, '0'))
  const code = district || city || province
  return code ? addressOf(code) : undefined
}
