/*
 * Answers lookups of provinces, cities and districts for the region pickers. The region lists hold
 * pairs of code and name, which the small entry functions turn into the named fields of the
 * responses. `cityLists` works with bare codes instead, so its results go through `city`, which
 * looks up the name.
 */
import { cities } from 'records/cities'
import { cityLists } from '../shared/place/city-lists'
import { citiesOf, districtsOf, provinces } from '../shared/place/region-lists'
import { area } from '../shared/request/area'

const { publicRoute, route } = area('frs')

const provinceEntry = ([provinceId, province]: string[]) => ({ provinceId, province })
/**
 * The first two digits of a city's code identify its province: 440300 belongs to 440000.
 */
const cityEntry = ([cityId, city]: string[]) => ({ cityId, city, provinceId: cityId.slice(0, 2) + '0000' })
const city = (code: string) => cityEntry([code, cities[code]])
/** Lists of cities. Each mini-app has its own recently chosen ones. */
const lists = { frs: cityLists('frs'), zvra: cityLists('zvra') }
/**
 * Any other source, also a missing one, means the lists of `frs`.
 */
const listsOf = (source: unknown) => (source === 'zvra' ? lists.zvra : lists.frs)

for (const source of ['frs', 'zvra'] as const) {
  // Computed once at the start, as it doesn't depend on the request.
  const provincesList = lists[source].provinces.map(provinceEntry)
  publicRoute(`GET cities/selectCitiesListByInitialEntry/${source}`, () => ({ provincesList }))
}
publicRoute('GET cities/selectCitiesListByProvinces', ({ me, data }) => {
  const result = listsOf(data.source).citiesIn(String(data.pCode), me)
  // An array holds the cities of a province. Otherwise the result has popular and recently visited
  // cities, which go into separate fields.
  if (Array.isArray(result)) return result.map(city)
  return { hotCitys: result.hot.map(city), recentVisitList: result.visited.map(city) }
})
publicRoute('GET cities/cearchCities', ({ data }) => lists.frs.search(data.cStr).map(city))
route('POST cities/clinkRecord', ({ me, data }) => listsOf(data.source).visit(me, data.cityId))

publicRoute('GET provinces/list', () => provinces.map(provinceEntry))
// Without a province, every known city is returned.
publicRoute('GET cities/list', ({ data }) =>
  data.provinceId ? citiesOf(data.provinceId).map(cityEntry) : Object.keys(cities).map(city),
)
publicRoute('GET areas/list', ({ data }) => districtsOf(data.cityId).map(([areaId, area]) => ({ areaId, area })))
