import PlaceChooser from '@/platform/PlaceChooser.vue'
import { openSheet } from '@/platform/sheets'
import { getPosition, type Position } from '@/platform/location'
import { request } from '@/platform/network'
import { confirm, withLoading } from '@/platform/dialogs'
import { askPermission, openAppSettings, permissionState } from '@/platform/permissions'
import { globalData } from './global-data'

const MAP_SERVICE: string = import.meta.env.VITE_MAP_SERVICE || location.origin + '/phone/map'
const MAP_KEY: string = import.meta.env.VITE_MAP_KEY ?? ''

interface Geocode {
  adcode: string
  province: string
  city: string
  district: string
  formatted_address: string
  location: string
}

export interface Place extends Position {
  name: string
  address: string
  /** Province, city and district. */
  names: [string, string, string]
  /** Six-digit codes of the province, city and district. */
  codes: [string, string, string]
}

const requestMap = async <T>(path: string, data: object) =>
  (await request<T>({ url: MAP_SERVICE + path, data: { key: MAP_KEY, ...data } })).data

export const extractAndPadCodes = ({ adcode }: Pick<Geocode, 'adcode'>) => ({
  paddedProvinceCode: adcode.slice(0, 2).padEnd(6, '0'),
  paddedCityCode: adcode.slice(0, 4).padEnd(6, '0'),
})

export async function geocode(address: string) {
  if (!address) throw new Error('地址不能为空')
  const { geocodes } = await requestMap<{ geocodes?: Geocode[] }>('/v3/geocode/geo', { address })
  const result = geocodes?.[0]
  if (!result) throw new Error('未找到匹配的地址')
  const { adcode, city, province, district, formatted_address } = result
  return { geocode: result, ...extractAndPadCodes(result), adcode, city, province, district, formatted_address }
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
  const request = requestMap<{ regeocode?: Geocode }>('/v3/geocode/regeo', { location: textOf(position) })
  const result = (await request.catch(() => undefined))?.regeocode
  if (!result?.adcode) return { position }
  const { adcode, province, city, district, formatted_address } = result
  const { paddedProvinceCode, paddedCityCode } = extractAndPadCodes({ adcode })
  // For municipalities such as Shanghai, which are also provinces, the city may be empty.
  const name = city || province
  const place = {
    ...position,
    name,
    address: formatted_address,
    names: [province, name, district],
    codes: [paddedProvinceCode, paddedCityCode, adcode],
  } satisfies Place
  return { position, place }
}
async function showLocationError(isMapUnavailable: boolean) {
  const title = '定位失败'
  const mapErrorText = '地图服务暂时没有回应，请稍后重试，或手动选择城市。'
  if (isMapUnavailable) return confirm({ title, text: mapErrorText, confirmText: '知道了', cancelText: '' })
  const text = '请开启定位权限后重试，或手动选择城市。'
  if (await confirm({ title, text, confirmText: '去授权' })) await openAppSettings()
}

const textOf = ({ latitude, longitude }: Position) => `${longitude},${latitude}`

interface SearchResult {
  name: string
  address: string
  adcode: string
  pname: string
  cityname: string
  adname: string
  location: string
}

/** How long the list of places waits for the phone's location, in ms. */
const LOCATION_WAIT_MS = 8000
export async function choosePlace(): Promise<Place | undefined> {
  const currentLocation = getPosition().then((position) => position && textOf(position))
  const endOfWait = new Promise<undefined>((resolve) => setTimeout(resolve, LOCATION_WAIT_MS))
  async function find(keywords: string) {
    const location = await Promise.race([currentLocation, endOfWait])
    return (await requestMap<{ pois: SearchResult[] }>('/v3/place/text', { keywords, location })).pois
  }
  const result = await openSheet<SearchResult | null>(PlaceChooser, { find }, { from: 'full', dismissValue: null })
  if (!result) return
  const { name, address, adcode, pname, cityname, adname } = result
  const [longitude, latitude] = result.location.split(',').map(Number)
  const { paddedProvinceCode, paddedCityCode } = extractAndPadCodes({ adcode })
  return {
    name,
    address,
    latitude,
    longitude,
    names: [pname, cityname || pname, adname],
    codes: [paddedProvinceCode, paddedCityCode, adcode],
  }
}
