import type { Body } from '@/utils/client'
import { miniApps, type Area } from 'records/mini-apps'
import { dataOf } from '@/common/answers'
import { tell } from '@/common/handover'
import type { TreeNode } from '@/components/pick/tree'
import { navigateBack } from '@/platform/navigation'
import { requset, requsetFrs } from '@/utils/requset'

/** A city as its backend tells it; the pages hand it on whole. */
export interface CityRow {
  city: string
  /** Six digits; the first two are the province's. */
  cityid: string
  [field: string]: unknown
}
declare module '@/common/handover' {
  interface Events {
    /** The city that was chosen for a mini-app's home. */
    city: CityRow
    /** The same for a list of positions. */
    citysx: CityRow
  }
}
/** Narrows nothing down. */
export const WHOLE_COUNTRY: CityRow = { city: '全国', cityid: '' }
export interface Province {
  name: string
  code: string
}
export interface CityGroup {
  title: string
  rows: CityRow[]
}

/** The business backend writes codes differently, and keeps the last cities apart by mini-app. */
const sources = {
  vq: { request: requset, id: 'id', path: '', more: {}, all: 'cities/cearchCities' },
  frs: { request: requsetFrs, id: 'Id', path: '/frs', more: { source: 'frs' }, all: 'cities/list' },
  zvra: { request: requsetFrs, id: 'Id', path: '/zvra', more: { source: 'zvra' }, all: 'cities/list' },
} satisfies Partial<Record<Area, object>>
export type CityArea = keyof typeof sources

async function ask<T>(area: CityArea, url: string, data: object = {}): Promise<T> {
  return dataOf((await sources[area].request<unknown>({ url, method: 'GET', data })) as Body<T>)
}
type Sent = Record<string, string>
const read = (area: CityArea, rows: Sent[] | null | undefined): CityRow[] =>
  (rows || []).map((row) => ({ ...row, city: row.city, cityid: String(row['city' + sources[area].id]) }))

/** The first entry stands for the last and the hot cities. */
export async function provincesOf(area: CityArea): Promise<Province[]> {
  const { id, path } = sources[area]
  const found = await ask<{ provincesList?: Sent[] } | null>(area, 'cities/selectCitiesListByInitialEntry' + path)
  return (found?.provincesList ?? []).map((row) => ({ name: row.province, code: row['province' + id] }))
}

export async function askCities(area: CityArea, { name, code }: Province): Promise<CityGroup[]> {
  const found = await ask<Sent[] | { recentVisitList?: Sent[]; hotCitys?: Sent[] } | null>(
    area,
    'cities/selectCitiesListByProvinces',
    { pCode: code, ...sources[area].more },
  )
  if (!found || Array.isArray(found)) return [{ title: name, rows: read(area, found) }]
  return [
    { title: '最近访问', rows: read(area, found.recentVisitList) },
    { title: '热门城市', rows: read(area, found.hotCitys) },
  ]
}

/** Provinces with their cities, for a `tree-chooser`; on request with the whole country as the first choice. */
export async function cityTree(area: CityArea, { whole = false } = {}): Promise<TreeNode[]> {
  return (await provincesOf(area)).map((province, place) => ({
    id: province.code,
    name: province.name,
    async children() {
      const rows = (await askCities(area, province)).flatMap(({ rows }) => rows)
      if (whole && !place) rows.unshift(WHOLE_COUNTRY)
      const names = new Map(rows.map(({ city, cityid }) => [cityid, city]))
      return [...names].map(([id, name]) => ({ id, name }))
    },
  }))
}

export const allCities = async (area: CityArea) => read(area, await ask(area, sources[area].all, { cStr: '' }))

export const searchCities = async (area: CityArea, cStr: string) =>
  read(area, await ask(area, 'cities/cearchCities', { cStr }))

/** The backend remembers it among the last cities; nobody waits for that. */
export function keepCity(area: CityArea, row: CityRow) {
  const { request, more } = sources[area]
  request<unknown>({ url: 'cities/clinkRecord', data: { ...row, ...more } }).catch(() => undefined)
}

/** Hands the chosen city to whoever opened the city page, and leaves that page and its search. */
export function leaveWith(row: CityRow, { shaixuan }: Record<string, string>, pages: number) {
  tell(shaixuan === '1' ? 'citysx' : 'city', row)
  navigateBack(pages)
}

export const searchPage = (area: CityArea) => `/${miniApps[area].pages}/Address/address`
