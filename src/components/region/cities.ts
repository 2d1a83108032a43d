import type { BusinessCity, CitySource } from 'contract/frs/regions'
import type { City } from 'contract/vq/regions'
import { miniApps, type Area } from 'records/mini-apps'
import { dataOf } from '@/common/responses'
import { broadcast } from '@/common/handover'
import type { TreeNode } from '@/components/pick/tree'
import { navigateBack } from '@/platform/navigation'
import { requset, requsetFrs } from '@/utils/requset'

/** A city as its backend sends it, but always with `cityid`. */
export type CityRow = City & Partial<BusinessCity>
declare module '@/common/handover' {
  interface Events {
    /** The city that was chosen for the tabs of a mini-app. */
    city: CityRow
    /** The chosen city for a list of job positions. */
    citysx: CityRow
  }
}
/** The choice that removes the filter by city. */
export const WHOLE_COUNTRY: CityRow = { city: '全国', cityid: '' }
export interface Province {
  name: string
  code: string
}
export interface CityGroup {
  title: string
  rows: CityRow[]
}

const services = {
  provinces: async () => dataOf(await requset({ url: 'cities/selectCitiesListByInitialEntry', method: 'GET' })),
  cities: async (pCode: string) =>
    dataOf(await requset({ url: 'cities/selectCitiesListByProvinces', method: 'GET', data: { pCode } })),
  search: async (cStr: string) => dataOf(await requset({ url: 'cities/cearchCities', method: 'GET', data: { cStr } })),
  saveRecent: (row: CityRow) => requset({ url: 'cities/clinkRecord', data: row }),
}
/** In the business backend, each mini-app has its own list of recent cities. */
const business = (source: CitySource) => ({
  provinces: async () =>
    dataOf(await requsetFrs({ url: `cities/selectCitiesListByInitialEntry/${source}`, method: 'GET' })),
  cities: async (pCode: string) =>
    dataOf(await requsetFrs({ url: 'cities/selectCitiesListByProvinces', method: 'GET', data: { pCode, source } })),
  search: async (cStr: string) =>
    dataOf(await requsetFrs({ url: 'cities/cearchCities', method: 'GET', data: { cStr } })),
  saveRecent: (row: CityRow) => requsetFrs({ url: 'cities/clinkRecord', data: { ...(row as BusinessCity), source } }),
})
const sources = { vq: services, frs: business('frs'), zvra: business('zvra') } satisfies Partial<Record<Area, object>>
export type CityArea = keyof typeof sources

/** Converts cities to a common format, as the business backend names their ids differently. */
const citiesFrom = (rows?: (City | BusinessCity)[] | null): CityRow[] =>
  (rows ?? []).map((row) => ({ ...row, cityid: 'cityId' in row ? row.cityId : row.cityid }))

/** The first entry isn't a province, but contains recent and popular cities. */
export async function loadProvinces(area: CityArea): Promise<Province[]> {
  const data = await sources[area].provinces()
  return (data?.provincesList ?? []).map((row) => ({
    name: row.province,
    code: 'provinceId' in row ? row.provinceId : row.provinceid,
  }))
}

export async function loadCities(area: CityArea, { name, code }: Province): Promise<CityGroup[]> {
  const data = await sources[area].cities(code)
  if (!data || Array.isArray(data)) return [{ title: name, rows: citiesFrom(data) }]
  return [
    { title: '最近访问', rows: citiesFrom(data.recentVisitList) },
    { title: '热门城市', rows: citiesFrom(data.hotCitys) },
  ]
}

/** Provinces with their cities, for a `tree-chooser`. `whole` adds the whole country as the first choice. */
export async function cityTree(area: CityArea, { whole = false } = {}): Promise<TreeNode[]> {
  return (await loadProvinces(area)).map((province, index) => ({
    id: province.code,
    name: province.name,
    contains: (cityCode) => String(cityCode).slice(0, 2) === province.code.slice(0, 2),
    async children() {
      const rows = (await loadCities(area, province)).flatMap(({ rows }) => rows)
      if (whole && !index) rows.unshift(WHOLE_COUNTRY)
      const names = new Map(rows.map(({ city, cityid }) => [cityid, city]))
      return [...names].map(([id, name]) => ({ id, name }))
    },
  }))
}

/** Returns all cities from the app's own data, not from a backend. */
export async function allCities(): Promise<CityRow[]> {
  const { cities } = await import('records/cities')
  return Object.entries(cities).map(([cityid, city]) => ({ cityid, city }))
}

export const searchCities = async (area: CityArea, text: string) => citiesFrom(await sources[area].search(text))

export function addRecentCity(area: CityArea, row: CityRow) {
  sources[area].saveRecent(row).catch(() => undefined)
}

/** Passes the chosen city to the page that asked for it, and closes `pages` pages to return there. */
export function returnCity(row: CityRow, { shaixuan }: Record<string, string>, pages: number) {
  broadcast(shaixuan === '1' ? 'citysx' : 'city', row)
  navigateBack(pages)
}

export const searchPageOf = (area: CityArea) => `/${miniApps[area].pages}/Address/address`
