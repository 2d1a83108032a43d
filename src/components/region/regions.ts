/*
 * Loads lists of provinces, cities and districts as `Place` objects from the backend that belongs
 * to an area. `regions` is the way in: `loadRegions` picks a `Source` by area, and the form of the
 * parent code decides which of its methods runs. Callers share two caches, `cache` for lists by
 * area and parent, and `tree` for the whole dating tree, from which the dating lists are cut. Both
 * hold promises instead of results, so that simultaneous callers wait for one request, and both
 * drop a failed one so that a later call tries again. `regionIn` is independent of loading and
 * copies a chosen region into differently named fields.
 */
import type { Region as DatingRegion, RegionCache } from 'contract/lnq/profiles'
import { rowsOf } from '@/common/responses'
import type { Area } from 'records/mini-apps'
import { storage } from '@/platform/storage'
import { getRegion } from '@/utils/api-lnq'
import { requset, requsetFrs, requsetKvr } from '@/utils/requset'

export interface Region {
  /** The `names`, separated by "-", or "全国" for the whole country. */
  label: string
  names: string[]
  /** The codes of the `names`, such as "320500". */
  codes: string[]
  /** The last one of the `codes`, or '' for the whole country. */
  cityCode: string
}
export interface Place {
  name: string
  code: string
}

/**
 * The fields to fill, in the order of the region's levels. Levels beyond the end of a list are
 * left out.
 */
export interface RegionFields<Field extends string> {
  names?: Field[]
  codes?: Field[]
}
/**
 * Pairs fields and levels by position: the fields ['p', 'c'] with the names ['江苏省'] give { p:
 * '江苏省', c: '' }. Missing levels become '' so that merging the result also clears an earlier,
 * deeper choice. A field in both lists gets the code, because the later pair wins.
 */
export function regionIn<Field extends string>(
  { names = [], codes = [] }: RegionFields<Field>,
  region: Pick<Region, 'names' | 'codes'>,
) {
  const pairs = names.map((field, level) => [field, region.names[level] ?? ''])
  pairs.push(...codes.map((field, level) => [field, region.codes[level] ?? '']))
  return Object.fromEntries(pairs) as Record<Field, string>
}

interface Source {
  provinces(): Promise<Place[]>
  cities(province: string): Promise<Place[]>
  districts(city: string): Promise<Place[]>
}
const toPlace = (name: string, code: string): Place => ({ name, code })

const services: Source = {
  async provinces() {
    const { rows } = rowsOf(await requset({ url: 'dailishang/province', method: 'GET' }))
    return rows.map(({ province, provinceid }) => toPlace(province, provinceid))
  },
  async cities(provincesId) {
    const { rows } = rowsOf(await requset({ url: 'dailishang/cities', data: { provincesId } }))
    return rows.map(({ city, cityid }) => toPlace(city, cityid))
  },
  async districts(citiesId) {
    const { rows } = rowsOf(await requset({ url: 'dailishang/areas', data: { citiesId } }))
    return rows.map(({ area, areaid }) => toPlace(area, areaid))
  },
}
const familyRoots: Source = {
  async provinces() {
    const { rows } = rowsOf(await requsetKvr({ url: 'dailishang/province', method: 'GET' }))
    return rows.map(({ province, provinceid }) => toPlace(province, provinceid))
  },
  async cities(provincesId) {
    const { rows } = rowsOf(await requsetKvr({ url: 'dailishang/cities', method: 'GET', data: { provincesId } }))
    return rows.map(({ city, cityid }) => toPlace(city, cityid))
  },
  async districts(citiesId) {
    const { rows } = rowsOf(await requsetKvr({ url: 'dailishang/areas', method: 'GET', data: { citiesId } }))
    return rows.map(({ area, areaid }) => toPlace(area, areaid))
  },
}
/**
 * These rows spell their ids with a capital "I", unlike those of the other two sources, so the
 * mappings can't be shared.
 */
const business: Source = {
  async provinces() {
    const { rows } = rowsOf(await requsetFrs({ url: 'provinces/list', method: 'GET' }))
    return rows.map(({ province, provinceId }) => toPlace(province, provinceId))
  },
  async cities(provinceId) {
    const { rows } = rowsOf(await requsetFrs({ url: 'cities/list', method: 'GET', data: { provinceId } }))
    return rows.map(({ city, cityId }) => toPlace(city, cityId))
  },
  async districts(cityId) {
    const { rows } = rowsOf(await requsetFrs({ url: 'areas/list', method: 'GET', data: { cityId } }))
    return rows.map(({ area, areaId }) => toPlace(area, areaId))
  },
}
/** The dating backend returns all regions at once. They are stored for later starts. */
const TREE = 'EDIT_PERSONAL_PROFILE_REGION_DATA_V1'
/**
 * Undefined before the first call and again after a failure.
 */
let tree: Promise<DatingRegion[]> | undefined
async function loadTree(): Promise<DatingRegion[]> {
  // `Object` turns a missing entry into {}, so that reading `data` can't throw.
  const stored: Partial<RegionCache> = Object(storage.get(TREE))
  // Requested even if a stored tree exists. The answer then serves the next start, while this
  // session keeps the stored tree.
  const request = getRegion().then(({ data }) => {
    storage.set(TREE, { ts: Date.now(), data } satisfies RegionCache)
    return data
  })
  // Other versions may have stored another format.
  if (!Array.isArray(stored.data)) return request
  // Nobody awaits the request once the stored tree is returned, so a failure would otherwise be an
  // unhandled rejection.
  request.catch(() => undefined)
  return stored.data
}
export function datingTree() {
  tree ??= loadTree()
  // Resets the variable after a failure. The caller still gets the rejected promise and sees the
  // error.
  tree.catch(() => (tree = undefined))
  return tree
}
/** By province code: what is shown instead of a city, for example in Beijing. */
export const CITY_LEVELS: Record<string, string | undefined> = {
  110000: '市辖区',
  120000: '市辖区',
  310000: '市辖区',
  500000: '市辖区',
  810000: '特别行政区',
  820000: '特别行政区',
}
const childrenIn = (regions: DatingRegion[], parent: string) =>
  regions.find(({ code }) => code === parent)?.children ?? []
function citiesIn(regions: DatingRegion[], province: string): Place[] {
  const cities = childrenIn(regions, province)
  const level = CITY_LEVELS[province]
  // In the provinces of `CITY_LEVELS`, one entry replaces the cities. Without data below '810000'
  // its code is '8100': the full code ends in '0000', so `loadRegions` would take it for a
  // province again.
  if (!level) return cities.map(({ name, code }) => toPlace(name, code))
  // The backend may have no data below a special administrative region.
  return [toPlace(level, cities[0]?.code ?? province.slice(0, 4))]
}
const dating: Source = {
  provinces: async () => (await datingTree()).map(({ name, code }) => toPlace(name, code)),
  cities: async (province) => citiesIn(await datingTree(), province),
  // A city code doesn't say where its province is in the tree, so the cities of all provinces are
  // searched as one list.
  districts: async (city) =>
    childrenIn(
      (await datingTree()).flatMap(({ children }) => children ?? []),
      city,
    ).map(({ name, code }) => toPlace(name, code)),
}
const sources: Record<Area, Source> = {
  vq: services,
  vj: services,
  pmz: services,
  kvr: familyRoots,
  frs: business,
  dvq: business,
  zvra: business,
  lnq: dating,
}
const cache = new Map<string, Promise<Place[]>>()

/** Returns all provinces, or the cities or districts below `parent`. Loaded lists are cached. */
export function regions(area: Area, parent = ''): Promise<Place[]> {
  // Areas are letters and parents are digits, so keys can't collide: 'vq' holds the provinces,
  // 'vq320000' the cities below that code.
  const key = area + parent
  if (!cache.has(key)) {
    const list = loadRegions(area, parent)
    cache.set(key, list)
    // A rejected promise left in the map would make this list fail until the app restarts.
    list.catch(() => cache.delete(key))
  }
  // Still present even if loading fails, as the deletion runs asynchronously. Callers share the
  // array, so they must not change it.
  return cache.get(key)!
}

/**
 * The code tells the level: '' asks for provinces, '320000' for cities and '320500' for districts.
 */
async function loadRegions(area: Area, parent: string): Promise<Place[]> {
  const { provinces, cities, districts } = sources[area]
  if (!parent) return provinces()
  const places = await (parent.endsWith('0000') ? cities(parent) : districts(parent))
  // Official lists also contain "市辖区" in ordinary provinces, where it is no place to live in.
  const isMunicipality = CITY_LEVELS[parent.slice(0, 2) + '0000']
  // For '320500' the lookup uses '320000', which isn't in `CITY_LEVELS`, so "市辖区" is dropped. For
  // '110000' it is kept.
  return isMunicipality ? places : places.filter(({ name }) => name !== '市辖区')
}
