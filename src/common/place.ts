import { comparable, regionMatch, streetIn, withRegion, type RegionNames } from 'records/addresses'
import { splitFlat, withDoor } from 'records/flat-numbers'
import { distanceInKm, isRough, roundToCentre } from 'records/positions'
import PlaceChooser from '@/platform/PlaceChooser.vue'
import { openSheet } from '@/platform/sheets'
import { getPosition, openMap, searchMap, type Position } from '@/platform/location'
import { request } from '@/platform/network'
import { confirm, withLoading } from '@/platform/dialogs'
import { askPermission, openAppSettings, permissionState } from '@/platform/permissions'
import { globalData } from './global-data'

const MAP_SERVICE: string = import.meta.env.VITE_MAP_SERVICE || location.origin + '/phone/map'
const MAP_KEY: string = import.meta.env.VITE_MAP_KEY ?? ''

/** The map service writes empty values as empty lists. */
type Text = string | []
const asText = (value?: Text) => (typeof value === 'string' ? value : '')

interface Region {
  adcode: string
  province: string
  /** Empty for municipalities such as Shanghai, and for counties that belong to no city. */
  city: Text
  district: Text
}
interface Geocode extends Region {
  formatted_address: string
  location: string
  /** What was found, such as "区县" or "门牌号". */
  level?: Text
}

export interface Place extends Position {
  name: string
  address: string
  /** Province, city and district. */
  names: RegionNames
  /** Six-digit codes of the province, city and district. */
  codes: [string, string, string]
  /** City and district, as the title of a typed address. */
  region?: string
}

const NOTHING_FOUND = '30001'
async function requestMap<T>(path: string, data: object): Promise<Partial<T>> {
  const response = (await request({ url: MAP_SERVICE + path, data: { key: MAP_KEY, ...data } })).data
  const { status, info, infocode } = Object(response)
  if (status !== '1' && infocode !== NOTHING_FOUND) throw new Error(info)
  return Object(response)
}

export const extractAndPadCodes = ({ adcode }: Pick<Geocode, 'adcode'>) => ({
  paddedProvinceCode: adcode.slice(0, 2).padEnd(6, '0'),
  paddedCityCode: adcode.slice(0, 4).padEnd(6, '0'),
})

export async function geocode(address: string) {
  if (!address) throw new Error('地址不能为空')
  const { geocodes } = await requestMap<{ geocodes?: Geocode[] }>('/v3/geocode/geo', { address })
  const result = geocodes?.[0]
  if (!result) throw new Error('未找到匹配的地址')
  const { adcode, province, formatted_address } = result
  const [city, district] = [asText(result.city), asText(result.district)]
  return { geocode: result, ...extractAndPadCodes(result), adcode, city, province, district, formatted_address }
}

function regionOf({ adcode, province, city, district }: Region): Pick<Place, 'names' | 'codes'> {
  const { paddedProvinceCode, paddedCityCode } = extractAndPadCodes({ adcode })
  const cityName = asText(city) || (province.endsWith('市') ? province : asText(district))
  return {
    names: [province, cityName, asText(district)],
    codes: [paddedProvinceCode, paddedCityCode, adcode],
  }
}

/**
 * Returns the city where the phone is, or `undefined` if that is unknown. With `ask`, asks for the location permission
 * and shows errors: set it only after a tap.
 */
export async function currentCity({ ask: canAsk = false } = {}): Promise<Place | undefined> {
  if (!canAsk) return permissionState('location') === 'granted' ? (await locate()).place : undefined
  if (!(await askPermission('location'))) return
  const { position, place } = await withLoading(locate())
  if (!place) void showLocationError(Boolean(position))
  return place
}
async function locate(): Promise<{ position?: Position; place?: Place }> {
  const position = await getPosition()
  if (!position) return {}
  globalData.currentLocation = position
  return { position, place: await placeAt(position).catch(() => undefined) }
}
async function placeAt(position: Position): Promise<Place | undefined> {
  type Response = { regeocode: { formatted_address: Text; addressComponent: Region } }
  const { regeocode } = await requestMap<Response>('/v3/geocode/regeo', { location: textOf(position) })
  // Outside China, all values are empty.
  if (!regeocode?.addressComponent.adcode.length) return
  const region = regionOf(regeocode.addressComponent)
  return { ...position, ...region, name: region.names[1], address: asText(regeocode.formatted_address) }
}
async function showLocationError(hasPosition: boolean) {
  const title = '定位失败'
  const unknownCityText = '没有识别出您所在的城市，请稍后重试，或手动选择城市。'
  if (hasPosition) return confirm({ title, text: unknownCityText, confirmText: '知道了', cancelText: '' })
  const text = '请开启定位权限后重试，或手动选择城市。'
  if (await confirm({ title, text, confirmText: '去授权' })) await openAppSettings()
}

/** The map service accepts at most six decimals. */
const textOf = ({ latitude, longitude }: Position) => `${longitude.toFixed(6)},${latitude.toFixed(6)}`
function positionIn(location: string): Position {
  const [longitude, latitude] = location.split(',').map(Number)
  return { latitude, longitude }
}

interface PlaceRow {
  name: string
  /** The street, without the region. */
  address: Text
  adcode: string
  pname: string
  cityname: Text
  adname: Text
  location: string
}
async function findPlaces(path: 'text' | 'around', data: object): Promise<Place[]> {
  const { pois = [] } = await requestMap<{ pois: PlaceRow[] }>(`/v3/place/${path}`, data)
  return pois.map(({ name, address, location, adcode, pname, cityname, adname }) => {
    const region = regionOf({ adcode, province: pname, city: cityname, district: adname })
    // Villages and sights often have no street.
    const street = asText(address) || name
    return { ...positionIn(location), ...region, name, address: withRegion(street, region.names) }
  })
}

/** What the map service finds exactly. Of everything else, it returns the centre. */
const EXACT = /兴趣点|门牌号|单元号|路口|站/
/** Offers the typed address itself, in each region in which it can lie. */
async function findAddresses(text: string, city?: string): Promise<Place[]> {
  // The map service needs no flat number.
  const address = splitFlat(text).address || text
  const { geocodes = [] } = await requestMap<{ geocodes: Geocode[] }>('/v3/geocode/geo', { address, city })
  return geocodes
    .filter(({ adcode, location }) => !String(adcode).endsWith('0000') && location.length)
    .map((geocode) => {
      const region = regionOf(geocode)
      const { latitude, longitude } = positionIn(geocode.location)
      const position = EXACT.test(asText(geocode.level))
        ? { latitude, longitude }
        : { latitude: roundToCentre(latitude), longitude: roundToCentre(longitude) }
      const address = withRegion(text, region.names)
      const name = streetIn(text, region.names) || address
      return { ...position, ...region, name, address, region: [...new Set(region.names.slice(1))].join('') }
    })
}

/** Farther away, the map service's order says more than the distance. */
const NEAR_KM = 100
/** Sorts regions in which a typed address can lie: first those that it names, then those near the phone. */
function likeliestFirst(places: Place[], address: string, here?: Place): Place[] {
  const rate = (place: Place) => ({
    place,
    match: regionMatch(comparable(address), place.names, place.codes[1] === here?.codes[1]),
    distance: here ? Math.min(distanceInKm(here, place), NEAR_KM) : 0,
  })
  const unique = new Map(places.map((place) => [place.codes[2], place]))
  return [...unique.values()]
    .map(rate)
    .sort((a, b) => b.match - a.match || a.distance - b.distance)
    .map(({ place }) => place)
}

/** Finds places by their name. Their address gets the typed flat number. */
async function findNamedPlaces(text: string, city?: string): Promise<Place[]> {
  const { address: keywords, flat } = splitFlat(text)
  const places = await findPlaces('text', { keywords: keywords || text, city })
  if (!flat) return places
  return places.map(({ name, address, ...place }) => {
    const street = address.includes(name) ? address : address + name
    return { ...place, name, address: withDoor(street, flat) }
  })
}

async function search(text: string, here?: Place): Promise<Place[]> {
  const city = here?.codes[1]
  const searches = [findNamedPlaces(text, city), findAddresses(text), city ? findAddresses(text, city) : []]
  const results = await Promise.allSettled(searches)
  const [places, ...addresses] = results.map((result) => (result.status === 'fulfilled' ? result.value : []))
  const failure = results.find((result) => result.status === 'rejected')
  if (failure && !results.some((result) => result.status === 'fulfilled' && result.value.length)) throw failure.reason
  const isNamed = ({ name }: Place) => name.includes(text)
  return [
    ...places.filter(isNamed),
    ...likeliestFirst(addresses.flat(), text, here),
    ...places.filter((place) => !isNamed(place)),
  ]
}

/** Shows a place on the phone's map. If only its region's centre is known, searches for the address. */
export function showOnMap({ address, name, ...position }: Position & { address: string; name: string }) {
  if (isRough(position)) searchMap(splitFlat(address).address)
  else openMap({ ...position, name })
}

/** How long the list of places waits for the phone's location, in ms. */
const LOCATION_WAIT_MS = 8000
/** The map service's largest radius, in metres. */
const MAX_RADIUS = 50_000
export async function choosePlace(): Promise<Place | undefined> {
  const endOfWait = new Promise<undefined>((resolve) => setTimeout(resolve, LOCATION_WAIT_MS))
  const position = Promise.race([getPosition(), endOfWait])
  const here = Promise.race([position.then((found) => found && placeAt(found)).catch(() => undefined), endOfWait])
  async function find(text: string) {
    if (text) return search(text, await here)
    const centre = await position
    return centre ? findPlaces('around', { location: textOf(centre), radius: MAX_RADIUS }) : []
  }
  return (await openSheet<Place | null>(PlaceChooser, { find }, { from: 'full', dismissValue: null })) ?? undefined
}
