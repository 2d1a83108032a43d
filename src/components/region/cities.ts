import type { Area } from 'records/mini-apps'
import { succeeded } from '@/common/answers'
import type { Body } from '@/utils/client'
import { requset, requsetFrs } from '@/utils/requset'

/** A city as its backend tells it; the pages hand it on whole. */
export interface CityRow {
  city: string
  [field: string]: unknown
}
export interface Province {
  name: string
  code: string
}
export interface CityGroup {
  title: string
  rows: CityRow[]
}

/** The business backend keeps the last cities apart by mini-app. */
const sources = {
  vq: { request: requset, code: 'provinceid', path: '', more: {} },
  frs: { request: requsetFrs, code: 'provinceId', path: '/frs', more: { source: 'frs' } },
  zvra: { request: requsetFrs, code: 'provinceId', path: '/zvra', more: { source: 'zvra' } },
} satisfies Partial<Record<Area, object>>
export type CityArea = keyof typeof sources

async function read<T>(answer: Promise<Body<T>>): Promise<T> {
  const body = await answer
  if (!succeeded(body)) throw body
  return body.data
}

/** The first entry stands for the last and the hot cities. */
export async function provincesOf(area: CityArea): Promise<Province[]> {
  const { request, code, path } = sources[area]
  const url = 'cities/selectCitiesListByInitialEntry' + path
  const { provincesList } = await read(request<{ provincesList: Record<string, string>[] }>({ url, method: 'GET' }))
  return provincesList.map((row) => ({ name: row.province, code: row[code] }))
}

export async function askCities(area: CityArea, { name, code }: Province): Promise<CityGroup[]> {
  const { request, more } = sources[area]
  const data = { pCode: code, ...more }
  const url = 'cities/selectCitiesListByProvinces'
  const found = await read(
    request<CityRow[] | { recentVisitList: CityRow[]; hotCitys: CityRow[] }>({ url, method: 'GET', data }),
  )
  if (Array.isArray(found)) return [{ title: name, rows: found }]
  return [
    { title: '最近访问', rows: found.recentVisitList },
    { title: '热门城市', rows: found.hotCitys },
  ]
}

export const searchCities = (area: CityArea, cStr: string): Promise<CityRow[]> =>
  read(sources[area].request<CityRow[]>({ url: 'cities/cearchCities', method: 'GET', data: { cStr } }))

/** The backend remembers it among the last cities; nobody waits for that. */
export function keepCity(area: CityArea, row: CityRow) {
  const { request, more } = sources[area]
  request({ url: 'cities/clinkRecord', data: { ...row, ...more } }).catch(() => undefined)
}
