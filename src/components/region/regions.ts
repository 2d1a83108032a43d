import { rowsOf } from '@/common/answers'
import type { Area } from 'records/mini-apps'
import { requset, requsetFrs, requsetKvr } from '@/utils/requset'

export interface Region {
  /** Province, city and district joined by "-". */
  label: string
  names: string[]
  /** Six digits each, in the same order. */
  codes: string[]
  /** The last of them. */
  cityCode: string
}
export interface Place {
  name: string
  code: string
}

/** The fields in which a form keeps the names and codes of province, city and district. */
export interface RegionFields<Field extends string> {
  names?: Field[]
  codes?: Field[]
}
export function regionIn<Field extends string>(
  { names = [], codes = [] }: RegionFields<Field>,
  region: Pick<Region, 'names' | 'codes'>,
) {
  const pairs = names.map((field, level) => [field, region.names[level] ?? ''])
  pairs.push(...codes.map((field, level) => [field, region.codes[level] ?? '']))
  return Object.fromEntries(pairs) as Record<Field, string>
}

type Row = Record<string, string>
const LEVELS = ['province', 'city', 'area']

/** Each backend has its own paths and words for the same three levels. */
const services = {
  request: requset,
  paths: ['dailishang/province', 'dailishang/cities', 'dailishang/areas'],
  parents: ['', 'provincesId', 'citiesId'],
  codes: ['provinceid', 'cityid', 'areaid'],
}
const business = {
  request: requsetFrs,
  paths: ['provinces/list', 'cities/list', 'areas/list'],
  parents: ['', 'provinceId', 'cityId'],
  codes: ['provinceId', 'cityId', 'areaId'],
}
const sources: Record<Area, typeof services> = {
  vq: services,
  vj: services,
  pmz: services,
  kvr: { ...services, request: requsetKvr },
  frs: business,
  dvq: business,
  zvra: business,
  // Its own codes are the pairs of digits of these.
  lnq: business,
}
const kept = new Map<string, Promise<Place[]>>()

/** The provinces, or what lies below a province or a city. Asked for once. */
export function regions(area: Area, parent = ''): Promise<Place[]> {
  const key = area + parent
  if (!kept.has(key)) {
    const list = read(area, parent)
    kept.set(key, list)
    list.catch(() => kept.delete(key))
  }
  return kept.get(key)!
}

async function read(area: Area, parent: string): Promise<Place[]> {
  const { request, paths, parents, codes } = sources[area]
  const level = !parent ? 0 : parent.endsWith('0000') ? 1 : 2
  // The services backend takes the province of a list only from a body.
  const method = level && request === requset ? 'POST' : 'GET'
  const answer = await request<Row[]>({ url: paths[level], method, data: level ? { [parents[level]]: parent } : {} })
  return rowsOf(answer).rows.map((row) => ({ name: row[LEVELS[level]], code: row[codes[level]] }))
}
